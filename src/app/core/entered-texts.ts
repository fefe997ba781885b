/** "a1，b2" becomes "A1,B2". */
export function normalSerials(text: string | null): string {
  return (text ?? '').replace(/，/g, ',').toUpperCase();
}

/** An empty text counts as one serial number. */
export function serialsIn(text: string | null): string[] {
  return (text ?? '').trim().split(',');
}

/** Cuts a typed amount to two decimals, without its sign; whatever is no number becomes 0. */
export function amountIn(text: string | null): number {
  // By its text, since 1.15 * 100 is a little less than 115.
  return Number(Math.abs(Number(text)).toFixed(10).slice(0, -8)) || 0;
}
