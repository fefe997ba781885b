/** What is put right after each drawing of an Ionic element, for those who have the screen read to them. */
const corrections: Record<string, (element: HTMLElement) => void> = {
  // Without a name it only decorates.
  'ion-icon': (icon) => (icon.ariaHidden = `${!icon.ariaLabel}`),
  'ion-spinner': (spinner) => (spinner.ariaLabel ??= '加载中'),
  // The rows of a form aren't the entries of a list.
  'ion-list': (list) => list.matches('.form') && (list.role = null),
  'ion-item': (item) => item.closest('.form') && (item.role = null),
};

export function correctSpokenElements(): void {
  for (const [name, correct] of Object.entries(corrections)) {
    void customElements.whenDefined(name).then(({ prototype }) => {
      prototype.componentDidRender = function (this: HTMLElement) {
        correct(this);
      };
    });
  }
}
