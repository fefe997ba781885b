/** A distance as it was typed, cut to one decimal; 0 for what is none. */
export function kilometersIn(text: string): number {
  const [whole, decimals = ''] = text.split('.');
  return Math.abs(Number(`${whole || 0}.${decimals[0] ?? 0}`)) || 0;
}
