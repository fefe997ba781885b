import type { AbstractControl } from '@angular/forms';

/** The file ids that the server now has for a field; undefined when they can't be loaded. */
type List = () => Promise<readonly string[] | undefined>;

/**
 * For fields whose photos belong to a record as soon as they are uploaded: the list shows whether a photo
 * has arrived whose answer got lost, so that none is stored twice.
 */
export const storedPhotos = new WeakMap<AbstractControl, List>();

/** Published when such a photo arrives after its page was left: the record may be open once more by then. */
export const PhotoArrivedLate = 'photo-arrived-late';
