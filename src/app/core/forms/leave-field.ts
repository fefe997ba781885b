/**
 * Leaves the field in which the user is typing. Some fields correct their text then, and a tap on a button
 * doesn't always leave them.
 */
export function leaveField(): void {
  document.querySelector<HTMLElement>(':is(input, textarea):focus')?.blur();
}
