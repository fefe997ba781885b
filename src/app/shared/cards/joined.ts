/** "恒信 | HX-6820"; the line is there also when a name is missing. */
export function joined(...names: (string | undefined)[]): string {
  return names.map((name) => name ?? '').join(' | ');
}
