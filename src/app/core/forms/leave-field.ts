/** A tap on a button doesn't always leave the field, which may have its text to bring into form. */
export function leaveField(): void {
  document.querySelector<HTMLElement>(':is(input, textarea):focus')?.blur();
}
