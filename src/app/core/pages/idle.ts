/** Waits until the phone has nothing to do for the user. */
export function idle(): Promise<void> {
  return new Promise((go) => {
    // Not every phone tells when it is idle.
    if ('requestIdleCallback' in window) requestIdleCallback(() => go());
    else setTimeout(go, 50);
  });
}
