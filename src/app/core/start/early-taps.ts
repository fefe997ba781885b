/** In milliseconds: nobody sees something new and taps on it sooner. */
const reaction = 400;

/** Tells of a tap whether one of these events has only just happened. Messages come and go by themselves. */
function justAfter(...events: string[]): (tap: Event) => boolean {
  let end = 0;
  for (const event of events) {
    addEventListener(
      event,
      ({ target, timeStamp }) => {
        const isMessage = target instanceof Element && target.matches('ion-toast, ion-loading');
        if (!isMessage) end = timeStamp + reaction;
      },
      true,
    );
  }
  return (tap) => tap.timeStamp < end;
}

/**
 * On a slow phone users tap again when nothing seems to happen. The second tap must not act on what has
 * come up under the finger meanwhile: choose there, close it, or send its form. Nor must it leave the page
 * whose back arrow stands where that of a dialog was.
 */
export function dropEarlyTaps(): void {
  const isNew = justAfter('ionViewWillEnter', 'willPresent');
  const isUncovered = justAfter('didDismiss');
  addEventListener(
    'click',
    (tap) => {
      const isBack = tap.target instanceof Element && tap.target.closest('ion-back-button');
      if (!isNew(tap) && !(isBack && isUncovered(tap))) return;
      tap.preventDefault();
      tap.stopImmediatePropagation();
    },
    true,
  );
}
