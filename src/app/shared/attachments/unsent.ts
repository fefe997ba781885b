import { type AbstractControl, FormGroup } from '@angular/forms';
import type { AttachmentFile } from '../../core/files/file';

type Unsent = Omit<AttachmentFile, 'id'>;

/** The pictures of each field that aren't on the server yet. */
export const unsent = new WeakMap<AbstractControl, readonly Unsent[]>();

/**
 * What is kept of a form or a field, with the pictures that aren't on the server yet: these have no id. When
 * they are put back, the field's row sends them.
 */
export function toKeep<Value>(part: AbstractControl<Value>): Value;
export function toKeep(part: AbstractControl<unknown>): unknown {
  if (part instanceof FormGroup) {
    const fields = Object.entries<AbstractControl<unknown>>(part.controls);
    return Object.fromEntries(fields.map(([name, field]) => [name, toKeep(field)]));
  }
  const others = (unsent.get(part) ?? []).filter(({ url }) => url);
  if (!others.length) return part.value;
  const stored = (part.value ?? []) as readonly unknown[];
  return [...stored, ...others.map((picture) => ({ ...picture, id: '' }))];
}

/** Whether an entry of a field is such a picture. */
export function isUnsent(entry: unknown): entry is AttachmentFile {
  const { id, url } = entry as Partial<AttachmentFile>;
  return id === '' && !!url?.startsWith('data:');
}
