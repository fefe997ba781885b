/** The phone is online again, the user pulls a page down or returns to one, or `tryNow` was called. */
const signs = ['online', 'ionRefresh', 'ionViewWillEnter', 'app-try-now'];

const firstPause = 5_000;
/** The app doesn't start before it has what all pages need, so that is asked for again sooner. */
const firstPauseForAll = 1_000;
const longestPause = 120_000;

/** Whether the user is on the page of that address; 'everywhere' stands for all pages. */
export function isOn(page: string): boolean {
  return page === 'everywhere' || page === location.href;
}

/**
 * Resolves when a lost call is worth another try: at one of the signs, or after a pause that grows with
 * the `tries` so far, but only while the user is on the `page` that needs the answer.
 */
export function nextTry(tries: number, page = location.href): Promise<void> {
  return new Promise((resolve) => {
    const go = () => {
      if (!isOn(page)) return;
      clearTimeout(timer);
      for (const sign of signs) removeEventListener(sign, go, true);
      resolve();
    };
    const pause = (page === 'everywhere' ? firstPauseForAll : firstPause) * 2 ** (tries - 1);
    const timer = setTimeout(go, Math.min(pause, longestPause));
    // Ionic's event of a page doesn't bubble.
    for (const sign of signs) addEventListener(sign, go, true);
  });
}

/** Makes all lost calls again at once, since the user needs the answers now. */
export function tryNow(): void {
  dispatchEvent(new Event('app-try-now'));
}
