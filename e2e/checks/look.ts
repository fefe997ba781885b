export function look(): string[] {
  const found: string[] = [];
  const parentOf = (element: Element): Element | null =>
    element.assignedSlot ??
    element.parentElement ??
    ((element.getRootNode() as ShadowRoot).host || null);
  const within = (element: Element | null, outer: Element): boolean => {
    for (let one = element; one; one = parentOf(one)) if (one === outer) return true;
    return false;
  };
  /** The innermost element at a point, through all shadow roots. */
  const at = (x: number, y: number): Element | null => {
    let hit = document.elementFromPoint(x, y);
    while (hit?.shadowRoot) {
      const inner = hit.shadowRoot.elementFromPoint(x, y);
      if (!inner || inner === hit) break;
      hit = inner;
    }
    return hit;
  };
  const everything = (root: Document | ShadowRoot | Element): Element[] =>
    [...root.querySelectorAll('*')].flatMap((one) => [
      one,
      ...(one.shadowRoot ? everything(one.shadowRoot) : []),
    ]);
  const named = (element: Element) => {
    const label = (one?: Element | null) => one?.getAttribute('aria-label');
    const own =
      label(element) ||
      label(element.shadowRoot?.querySelector('button')) ||
      element.textContent ||
      '';
    return `<${element.localName}> ${own.trim().replace(/\s+/g, ' ').slice(0, 30)}`;
  };
  const inView = ({ left, right, top, bottom, width, height }: DOMRect) =>
    width > 0 && height > 0 && right > 0 && left < innerWidth && bottom > 0 && top < innerHeight;

  // What stands in front: the other pages and whatever an overlay covers don't count.
  const overlays = [
    ...document.querySelectorAll(
      'ion-modal, ion-popover, ion-alert, ion-action-sheet, ion-picker-legacy',
    ),
  ].filter((one) => !one.classList.contains('overlay-hidden') && one.checkVisibility());
  const front: Element | undefined = overlays.at(-1);
  const pages = [...document.querySelectorAll('.ion-page')].filter((one) => one.checkVisibility());
  const root = front ?? pages[0] ?? document.body;
  const elements = everything(root).filter(
    (one) =>
      one.checkVisibility({ opacityProperty: true, visibilityProperty: true }) &&
      !one.closest('.ion-page-hidden, ion-refresher, app-map, app-track-map'),
  );

  const disabled = (element: Element) => {
    for (let one: Element | null = element; one; one = parentOf(one)) {
      if (one.matches('[disabled], [aria-disabled="true"], .button-disabled, .input-disabled')) {
        return true;
      }
    }
    return false;
  };

  const measure = document.createElement('canvas').getContext('2d');
  const segmenter = new Intl.Segmenter('zh', { granularity: 'word' });
  for (const element of elements) {
    const box = element.getBoundingClientRect();
    const style = getComputedStyle(element);

    if (element instanceof HTMLImageElement && element.complete && !element.naturalWidth) {
      found.push(`missing picture ${element.getAttribute('src') ?? ''}`);
    }
    if (element.localName === 'ion-icon' && !element.shadowRoot?.querySelector('svg')) {
      found.push(`missing icon ${named(element)}`);
    }

    // Sideways
    const scrolls = /auto|scroll/.test(style.overflowX) && !element.matches('.calendar-body');
    if (
      scrolls &&
      element.scrollWidth > element.clientWidth + 1 &&
      !element.closest('app-slides')
    ) {
      found.push(
        `scrolls sideways ${named(element)} ${element.scrollWidth}>${element.clientWidth}`,
      );
    }

    if (element instanceof HTMLInputElement || element instanceof HTMLTextAreaElement) {
      const shown = element.value || element.placeholder;
      const hidden = element.value && element.type === 'password';
      if (measure && element instanceof HTMLInputElement && shown && !hidden && inView(box)) {
        measure.font = getComputedStyle(element, element.value ? null : '::placeholder').font;
        const room =
          element.clientWidth - parseFloat(style.paddingLeft) - parseFloat(style.paddingRight);
        const needed = measure.measureText(shown).width;
        // What is typed can be scrolled by a few pixels.
        if (needed > room + (element.value ? 5 : 1)) {
          found.push(`cut off "${shown}" ${Math.round(needed)}>${Math.round(room)}`);
        }
      }
      continue;
    }

    // Texts
    const texts = [...element.childNodes].filter(
      (one) => one.nodeType === Node.TEXT_NODE && one.textContent?.trim(),
    );
    if (texts.length && !/^(style|script)$/.test(element.localName) && inView(box)) {
      const range = document.createRange();
      range.selectNodeContents(element);
      const rects = texts.flatMap((text) => {
        range.selectNode(text);
        return [...range.getClientRects()];
      });
      const words = texts.map(({ textContent }) => textContent?.trim()).join(' ');
      const isLabel =
        element.matches('dt, .label-text') ||
        element.closest('button:not(.form-row), ion-button, ion-segment-button');
      for (const text of texts) {
        const content = text.textContent ?? '';
        // The browser's dictionary only knows the other word for an order.
        const parts = isLabel ? [...segmenter.segment(content.replaceAll('工单', '订单'))] : [];
        // Dates, times, phone and serial numbers; a longer one may need two lines.
        const numbers = [...content.matchAll(/[\w:-]*\d[\w:-]*/g)]
          .map(({ 0: segment, index }) => ({ segment, index }))
          .filter(({ segment }) => segment.length <= 20);
        for (const { segment, index } of [...parts, ...numbers]) {
          range.setStart(text, index);
          range.setEnd(text, index + segment.length);
          const lines = new Set([...range.getClientRects()].map(({ top }) => top));
          if (lines.size > 1) found.push(`breaks within "${segment}"`);
        }
      }
      // The text of a button stands in its shadow.
      const holder = (texts[0] as Text).assignedSlot ?? element;
      const edges = {
        left: Math.min(...rects.map(({ left }) => left)),
        right: Math.max(...rects.map(({ right }) => right)),
        top: Math.min(...rects.map(({ top }) => top)),
        bottom: Math.max(...rects.map(({ bottom }) => bottom)),
      };
      let [x, y] = [true, true];
      for (let one: Element | null = holder; one && (x || y); one = parentOf(one)) {
        const { overflowX, overflowY, display } = getComputedStyle(one);
        if (display === 'inline') continue;
        const frame = one.getBoundingClientRect();
        if (/auto|scroll/.test(overflowX)) x = false;
        if (/auto|scroll/.test(overflowY)) y = false;
        const cutX = edges.right > frame.right + 1 || edges.left < frame.left - 1;
        // The letters are lower than their line.
        const air = parseFloat(style.fontSize) / 4;
        const cutY = edges.bottom - air > frame.bottom || edges.top + air < frame.top;
        if (
          (x && /hidden|clip/.test(overflowX) && cutX) ||
          (y && /hidden|clip/.test(overflowY) && cutY)
        ) {
          found.push(`cut off "${words.slice(0, 40)}"`);
          break;
        }
      }
      if (x && (edges.right > innerWidth + 1 || edges.left < -1)) {
        found.push(`beyond the screen "${words.slice(0, 40)}"`);
      }
    }

    // Fingers
    const tappable =
      element.matches(
        'button, a[href], [role="button"], ion-button, ion-chip, ion-checkbox, ion-radio, ion-segment-button, ion-tab-button, ion-back-button, .tap',
      ) && !(element.getRootNode() instanceof ShadowRoot);
    if (!tappable || !inView(box) || disabled(element)) continue;
    const [x, y] = [box.left + box.width / 2, box.top + box.height / 2];
    if (x < 0 || x > innerWidth || y < 0 || y > innerHeight) continue;
    // Scrolled out of its frame, and in reach by scrolling.
    let away = false;
    for (let one = parentOf(element); one && !away; one = parentOf(one)) {
      if (!/auto|scroll/.test(getComputedStyle(one).overflowY)) continue;
      const frame = one.getBoundingClientRect();
      away = y < frame.top || y > frame.bottom;
    }
    if (away) continue;
    const row = element.closest('ion-item') ?? element;
    const reaches = (dx: number, dy: number) => {
      const [toX, toY] = [x + dx, y + dy];
      if (toX < 0 || toX >= innerWidth || toY < 0 || toY >= innerHeight) return true;
      const hit = at(toX, toY);
      return (
        within(hit, element) || (element.matches('ion-checkbox, ion-radio') && within(hit, row))
      );
    };
    if (!reaches(0, 0)) {
      const hit = at(x, y);
      const cover =
        hit &&
        ['ion-header', 'ion-footer', 'ion-fab', 'ion-tab-bar'].find((name) => {
          for (let one: Element | null = hit; one; one = parentOf(one))
            if (one.localName === name) return true;
          return false;
        });
      if (cover) found.push(`covered by ${cover}: ${named(element)}`);
      continue;
    }
    // What reaches into the next one's area is large enough.
    const high = box.height >= 43.5 || (reaches(0, -21) && reaches(0, 21));
    const wide = box.width >= 24 || (reaches(-12, 0) && reaches(12, 0));
    if (!high || !wide) {
      found.push(
        `small for a finger ${Math.round(box.width)}x${Math.round(box.height)} ${named(element)}`,
      );
    }
  }
  return found;
}
