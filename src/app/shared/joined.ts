/** "恒信 | HX-6820"; the line stands also beside a name that isn't known. */
export function joined(...names: (string | undefined)[]): string {
  return names.map((name) => name ?? '').join(' | ');
}
