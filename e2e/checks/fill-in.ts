declare global {
  interface Window {
    /** Angular's own, in development builds. */
    ng: {
      getComponent(element: Element): object | null;
      applyChanges(component: object): void;
    };
  }
}

/**
 * Runs in the page: goes through the rows of the form in front, and of the forms that they open, and
 * chooses something in each. Gives the texts that were old until their component was drawn anew.
 */
export async function fillIn(): Promise<string[]> {
  type Overlay = HTMLElement & { dismiss(): Promise<boolean> };
  const { line, ng } = window;
  const found = new Set<string>();

  const visible = <Kind extends Element = HTMLElement>(selector: string, within: ParentNode) =>
    [...within.querySelectorAll<Kind>(selector)].filter((one) => one.checkVisibility());
  const overlays = () => visible<Overlay>('ion-modal, ion-alert, ion-popover', document);
  const screen = () => overlays().at(-1) ?? visible('.ion-page', document).at(-1) ?? document.body;

  const frames = async (count: number, until: () => boolean) => {
    while (count-- > 0 && !until()) await new Promise(requestAnimationFrame);
  };
  /** Until nothing has been asked for some frames. */
  const settled = async () => {
    for (let calm = 0; calm < 3; calm++) {
      await new Promise(requestAnimationFrame);
      if (line.open || document.querySelector('ion-loading')) calm = -1;
    }
  };

  const texts = (within: Element) => {
    const nodes = document.createTreeWalker(within, NodeFilter.SHOW_TEXT);
    const all: string[] = [];
    while (nodes.nextNode()) all.push(nodes.currentNode.textContent?.trim() ?? '');
    return all.filter(Boolean);
  };
  const drawAnew = () => {
    const front = screen();
    const before = texts(front);
    for (const element of [front, ...front.querySelectorAll('*')]) {
      const component = ng.getComponent(element);
      if (component) ng.applyChanges(component);
    }
    const after = texts(front);
    for (const text of after.filter((one) => !before.includes(one)))
      found.add(`shows "${text}" late`);
    for (const text of before.filter((one) => !after.includes(one)))
      found.add(`still shows "${text}"`);
  };

  const tap = async (button?: HTMLElement) => {
    button?.click();
    await settled();
    drawAnew();
  };
  const rowsOf = (within: ParentNode) => [
    ...visible('button.form-row:not([disabled]), .form ion-item.ion-activatable', within),
    ...visible('ion-button', within).filter(({ textContent }) => textContent?.trim() === '筛选'),
  ];
  const confirm = (overlay: Overlay) =>
    visible(
      'ion-header ion-buttons[slot=end] ion-button:not(.button-disabled), .alert-button, ion-footer ion-button',
      overlay,
    ).at(-1);

  /** In a list, the last entry is mostly another one than the present choice. */
  const choose = async (overlay: Overlay) => {
    for (let level = 0; level < 4 && overlay.isConnected; level++) {
      const choices = visible('ion-radio, ion-checkbox, .alert-radio, ion-chip, ion-item', overlay);
      await tap(choices.at(-1));
    }
    if (overlay.isConnected) await tap(confirm(overlay));
  };

  const fill = async (form: ParentNode, depth: number) => {
    const done = new Set<string>();
    for (;;) {
      const labelOf = (row: HTMLElement) =>
        (row.querySelector('.label-text, ion-label') ?? row).textContent ?? '';
      const row = rowsOf(form).find((one) => !done.has(labelOf(one)));
      if (!row) return;
      done.add(labelOf(row));
      const below = overlays();
      row.click();
      const opened = () => overlays().find((one) => !below.includes(one));
      await frames(60, () => !!opened());
      const overlay = opened();
      if (!overlay) continue;
      await settled();
      if (depth && overlay.querySelector('app-select-row, app-picker-row')) {
        await fill(overlay, depth - 1);
        await tap(confirm(overlay));
      } else {
        await choose(overlay);
      }
      await frames(300, () => {
        for (const one of overlays()) if (!below.includes(one)) void one.dismiss();
        return !opened();
      });
      await settled();
      drawAnew();
    }
  };

  await fill(screen(), 1);
  return [...found];
}
