import type { FormControl } from '@angular/forms';
import type { AttachmentFile } from '../../core/files/file';

type Pictures = FormControl<AttachmentFile[]>;
type Unsent = readonly Omit<AttachmentFile, 'id'>[];

/** The pictures of each field that aren't on the server yet. */
export const unsent = new WeakMap<object, Unsent>();
/** Such pictures that came back with a kept form, until the field's row takes them over. */
export const broughtBack = new WeakMap<object, Unsent>();

/** What a form keeps of a field, with the pictures that aren't on the server yet: these have no id. */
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
