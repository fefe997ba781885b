import type { FormControl } from '@angular/forms';
import type { AttachmentFile } from '../../core/files/file';

type Pictures = FormControl<AttachmentFile[]>;
type Unsent = readonly Omit<AttachmentFile, 'id'>[];

/** The pictures of a field that have yet to reach the server, as its row knows them. */
export const unsent = new WeakMap<object, Unsent>();
/** Those that a kept form has brought back, until the row offers to send them again. */
export const broughtBack = new WeakMap<object, Unsent>();

/** What a form keeps of a field: also pictures without an id, which have yet to reach the server. */
export function picturesToKeep(control: Pictures): AttachmentFile[] {
  const others = unsent.get(control) ?? broughtBack.get(control) ?? [];
  return [
    ...control.value,
    ...others.filter(({ url }) => url).map((picture) => ({ ...picture, id: '' })),
  ];
}

/** Call it once the field holds again what was kept. */
export function bringBack(control: Pictures): void {
  const others = control.value.filter(({ id }) => !id);
  if (!others.length) return;
  broughtBack.set(control, others);
  control.setValue(control.value.filter(({ id }) => id));
}
