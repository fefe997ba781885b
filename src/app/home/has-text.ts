/** Whether one of the texts contains what the user typed. */
export function hasText(typed: string, texts: readonly (string | undefined)[]): boolean {
  return texts.some((text) => text?.includes(typed));
}
