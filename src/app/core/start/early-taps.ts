/** In milliseconds: nobody sees something new and taps on it sooner. */
const reaction = 400;

/**
 * On a slow phone users tap again when nothing seems to happen. The second tap must not act on what has
 * come up under the finger meanwhile: choose there, close it, or send its form.
 */
export function dropEarlyTaps(): void {
  let seenFrom = 0;
  const comeUp = ({ target, timeStamp }: Event) => {
    if (target instanceof Element && target.matches('ion-toast, ion-loading')) return;
    seenFrom = timeStamp + reaction;
  };
  addEventListener('ionViewWillEnter', comeUp, true);
  addEventListener('willPresent', comeUp, true);
  addEventListener(
    'click',
    (tap) => {
      if (tap.timeStamp >= seenFrom) return;
      tap.preventDefault();
      tap.stopImmediatePropagation();
    },
    true,
  );
}
