import { computed, Directive, input } from '@angular/core';
import { fileUrl } from '../../core/files/file-url';

/** A picture of the server, with a drawing where there is none: `<img alt="" none="…" [fileId]="logoImg" />` */
@Directive({
  selector: 'img[fileId]',
  host: { '[src]': 'address()', '[attr.data-broken]': 'broken()' },
})
export class FileImage {
  /** "0" or empty: there is no picture. */
  readonly fileId = input.required<string | undefined>();
  readonly none = input.required<string>();
  /** Shown while the picture doesn't load. */
  readonly broken = input('assets/icon/my/corp/image-load-fail.svg');

  protected readonly address = computed(() => {
    const fileId = this.fileId();
    return fileId && fileId !== '0' ? fileUrl(fileId) : this.none();
  });
}
