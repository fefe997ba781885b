/** Ionic's own names for parts of its elements. */
const names: Record<string, string> = {
  back: '返回',
  reset: '清空',
  'search text': '搜索',
  'Show year picker': '选择年月',
  'Hide year picker': '选择日期',
  'Previous month': '上个月',
  'Next month': '下个月',
  'Select a year': '年',
  'Select a month': '月',
  'Select an hour': '时',
  'Select a minute': '分',
};

function translate(element: HTMLElement): void {
  for (const part of (element.shadowRoot ?? element).querySelectorAll('[aria-label]')) {
    const name = `${part.ariaLabel}`;
    part.ariaLabel = names[name] ?? name.replace('Today, ', '今天，');
  }
}

function dialogIn(modal: Element | null): Element | null | undefined {
  return modal?.shadowRoot?.querySelector('[role=dialog]');
}

function nameDialog(dialog: Element | null | undefined): void {
  if (dialog) Object.assign(dialog, { role: 'dialog', ariaLabel: dialog.ariaLabel ?? '请选择' });
}

/** What is corrected after each drawing of an Ionic element, for users of a screen reader. */
const corrections: Record<string, (element: HTMLElement) => void> = {
  // An icon without a name is decoration.
  'ion-icon': (icon) => (icon.ariaHidden = `${!icon.ariaLabel}`),
  'ion-spinner': (spinner) => (spinner.ariaLabel ??= '加载中'),
  'ion-title': (title) => {
    Object.assign(title, { role: 'heading', ariaLevel: '1' });
    const dialog = dialogIn(title.closest('ion-modal'));
    if (dialog && title.textContent) dialog.ariaLabel = title.textContent;
  },
  // Where no title says what it is
  'ion-modal': (modal) => nameDialog(dialogIn(modal)),
  'ion-popover': (popover) => nameDialog(popover),
  'ion-action-sheet': (sheet) => nameDialog(sheet),
  'ion-loading': (overlay) => (overlay.ariaLabel ??= '加载中'),
  // The rows of a form and the choices of a group aren't the entries of a list.
  'ion-list': (list) =>
    (list.matches('.form') || list.querySelector(':scope > ion-radio-group')) &&
    list.removeAttribute('role'),
  'ion-item': (item) => item.closest('.form') && item.removeAttribute('role'),
  'ion-back-button': translate,
  'ion-button': translate,
  'ion-datetime': translate,
  'ion-input': translate,
  'ion-searchbar': translate,
};

export function correctForScreenReaders(): void {
  for (const [name, correct] of Object.entries(corrections)) {
    void customElements.whenDefined(name).then(() => {
      // `whenDefined` doesn't give the class in older web views.
      const { prototype } = customElements.get(name) as CustomElementConstructor;
      const { componentDidRender } = prototype;
      prototype.componentDidRender = function (this: HTMLElement) {
        componentDidRender?.call(this);
        correct(this);
      };
    });
  }
}
