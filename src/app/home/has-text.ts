/**
 * Whether one of the texts contains what the user typed, or copied with blanks around it. Until he chooses a
 * word, an iPhone's Chinese keyboard puts thin spaces between the letters.
 */
export function hasText(typed: string, texts: readonly (string | undefined)[]): boolean {
  const letters = typed.replace(/\u2006/g, '').trim();
  return texts.some((text) => text?.includes(letters));
}
