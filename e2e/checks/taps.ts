/**
 * Runs in the page: taps each button of the screen in front twice, while no answer comes.
 * Gives what was sent twice, and which dialogs opened twice.
 */
export async function tapTwice(): Promise<string[]> {
  type Overlay = HTMLElement & { dismiss(): Promise<boolean> };
  const { line } = window;
  const address = location.href;
  const found: string[] = [];

  const visible = <Kind extends Element>(selector: string, within: ParentNode = document) =>
    [...within.querySelectorAll<Kind>(selector)].filter((one) => one.checkVisibility());
  const screen = () => visible('.ion-page').at(-1);
  const name = screen()?.localName;
  const frames = async (count: number, until = () => false) => {
    while (count-- > 0 && !until()) await new Promise(requestAnimationFrame);
  };
  const isBack = () => location.href === address && screen()?.localName === name;
  const overlays = () =>
    visible<Overlay>('ion-modal, ion-alert, ion-popover, ion-action-sheet, ion-loading');

  line.fault = 'dead';
  for (let index = 0; index < 8; index++) {
    const buttons = visible<HTMLElement>(
      ':is(ion-button, ion-item.ion-activatable, button, .tap):not([disabled])',
      screen(),
    );
    const button = buttons[index];
    if (!button) break;
    const label = button.ariaLabel ?? button.textContent?.trim().slice(0, 20);
    button.scrollIntoView({ block: 'center' });
    const { x, y, width, height } = button.getBoundingClientRect();
    line.sent = [];
    // A finger's second tap hits what lies there by then, which may be something else.
    for (let tap = 0; tap < 2; tap++) {
      const hit = document.elementFromPoint(x + width / 2, y + height / 2);
      if (hit instanceof HTMLElement) hit.click();
      await frames(4);
    }
    // One call may begin to wait while another one still does.
    const opened = overlays()
      .filter(({ localName }) => localName !== 'ion-loading')
      // One that the tap before has opened late is another one.
      .map((one) => one.querySelector('.ion-page')?.localName ?? `${one.textContent}`.slice(0, 40));
    const all = [...line.sent, ...opened];
    const twice = all.filter((one, place) => all.indexOf(one) !== place);
    if (twice.length) found.push(`"${label}": ${twice[0]}`);

    // Back to the screen as it was.
    await frames(300, () => {
      line.release();
      for (const toast of document.querySelectorAll('ion-toast')) toast.remove();
      for (const overlay of overlays()) void overlay.dismiss();
      return !line.open && !overlays().length;
    });
    if (isBack()) continue;
    history.pushState({}, '', address);
    dispatchEvent(new PopStateEvent('popstate'));
    await frames(120, isBack);
    // The tutorial, for one, is shown but once.
    if (!isBack()) break;
  }
  line.fault = undefined;
  line.release();
  return found;
}
