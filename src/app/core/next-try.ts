/** The phone is online again; the user pulls a page down; he needs at once what got lost. */
const signs = ['online', 'ionRefresh', 'app-try-now'];

/** Resolves when a call that got lost is worth another try: at one of the signs, at the latest after a while. */
export function nextTry(): Promise<void> {
  return new Promise((resolve) => {
    const go = () => {
      clearTimeout(timer);
      for (const sign of signs) removeEventListener(sign, go);
      resolve();
    };
    const timer = setTimeout(go, 15_000);
    for (const sign of signs) addEventListener(sign, go);
  });
}

export function tryNow(): void {
  dispatchEvent(new Event('app-try-now'));
}
