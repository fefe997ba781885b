/** What the work gives, or undefined when it takes longer than so many milliseconds. */
export function withTimeout<Result>(
  work: Promise<Result>,
  time: number,
): Promise<Result | undefined> {
  const late = new Promise<undefined>((resolve) => setTimeout(resolve, time, undefined));
  return Promise.race([work, late]);
}

/** Waits until a page that has just opened has drawn its first rows, which nothing may hold up. */
export function afterPaint(): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve, 300));
}

/** Waits until the phone has nothing to do for the user. */
export function whenIdle(): Promise<void> {
  return new Promise((resolve) => {
    // Not every phone tells when it is idle.
    if ('requestIdleCallback' in window) requestIdleCallback(() => resolve());
    else setTimeout(resolve, 50);
  });
}
