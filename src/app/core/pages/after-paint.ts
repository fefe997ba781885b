/** For what a screen can wait for: it must not hold up the rows that the user sees first. */
export function afterPaint(run: () => void): void {
  setTimeout(run, 300);
}
