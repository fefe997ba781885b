/** Lets joined numbers break behind their commas, by a space of no width. */
export function breakable(text: string | number | null | undefined): string {
  return `${text ?? ''}`.replace(/,/g, ',\u200b');
}
