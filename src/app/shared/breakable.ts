/** Joined numbers break behind their commas: a space of no width stands there. */
export function breakable(text: string | number | null | undefined): string {
  return `${text ?? ''}`.replace(/,/g, ',\u200b');
}
