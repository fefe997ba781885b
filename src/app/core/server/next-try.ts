/** The phone is online again; the user pulls a page down, or returns to one; he needs at once what got lost. */
const signs = ['online', 'ionRefresh', 'ionViewWillEnter', 'app-try-now'];

const firstPause = 5_000;
const longestPause = 120_000;

/**
 * Resolves when what got lost is worth another try: at one of the signs, at the latest after a while
 * that grows with the `tries` so far. As long as the user is on another page than the one that asked,
 * it waits; `page` is that one's address, null for what all pages need.
 */
export function nextTry(tries = 1, page: string | null = location.href): Promise<void> {
  return new Promise((resolve) => {
    const go = () => {
      if (page !== null && page !== location.href) return;
      clearTimeout(timer);
      for (const sign of signs) removeEventListener(sign, go, true);
      resolve();
    };
    const timer = setTimeout(go, Math.min(firstPause * 2 ** (tries - 1), longestPause));
    // Ionic's event of a page doesn't bubble.
    for (const sign of signs) addEventListener(sign, go, true);
  });
}

export function tryNow(): void {
  dispatchEvent(new Event('app-try-now'));
}
