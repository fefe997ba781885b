import { computed, Directive, input, linkedSignal } from '@angular/core';
import { fileUrl } from '../core/file.service';

/** A picture of the server, with a drawing where there is none: `<img alt="" none="…" [fileId]="logoImg" />` */
@Directive({
  selector: 'img[fileId]',
  host: { '[src]': 'address()', '(error)': 'isBroken.set(true)' },
})
export class FileImage {
  /** "0" or empty: there is no picture. */
  readonly fileId = input.required<string | undefined>();
  readonly none = input.required<string>();
  /** Stands there when the picture doesn't load. */
  readonly broken = input('assets/icon/my/corp/image-load-fail.svg');

  protected readonly isBroken = linkedSignal({ source: this.fileId, computation: () => false });
  protected readonly address = computed(() => {
    const fileId = this.fileId();
    if (!fileId || fileId === '0') return this.none();
    return this.isBroken() ? this.broken() : fileUrl(fileId);
  });
}
