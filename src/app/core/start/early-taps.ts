/** In milliseconds: nobody sees something new and taps on it sooner. */
const reaction = 400;
/** In pixels: a finger hits the same place no better. */
const finger = 40;

/**
 * On a slow phone users tap again when nothing seems to happen. The second tap must not act on what stands
 * under the finger since then: choose there, send a form that has only just opened, or leave the page below
 * a dialog too.
 */
export function dropEarlyTaps(): void {
  let seenFrom = 0;
  let last = { clientX: -finger, clientY: -finger };
  const change = ({ target, timeStamp }: Event) => {
    // Messages come and go by themselves.
    const isMessage = target instanceof Element && target.matches('ion-toast, ion-loading');
    if (!isMessage) seenFrom = timeStamp + reaction;
  };
  for (const event of ['ionViewWillEnter', 'willPresent', 'didDismiss']) {
    addEventListener(event, change, true);
  }
  addEventListener(
    'click',
    (tap) => {
      const isAgain = Math.hypot(tap.clientX - last.clientX, tap.clientY - last.clientY) < finger;
      last = tap;
      if (!isAgain || tap.timeStamp >= seenFrom) return;
      tap.preventDefault();
      tap.stopImmediatePropagation();
    },
    true,
  );
}
