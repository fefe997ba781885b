import type { AbstractControl } from '@angular/forms';

/** The file ids that the server has of a field now; undefined when they can't be had. */
type List = () => Promise<readonly string[] | undefined>;

/**
 * For photos that belong to a record as soon as they are uploaded: with the list of what is there, one
 * whose answer got lost isn't stored twice.
 */
export const storedPhotos = new WeakMap<AbstractControl, List>();
