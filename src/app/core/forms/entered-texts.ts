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
  // Cut as text, since the number 524288.07 is a little less than that and would become 524288.06.
  const cut = text?.replace(/(\.\d\d)\d+/, '$1');
  return Math.abs(Number(cut)) || 0;
}
