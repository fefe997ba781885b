import { booleanAttribute, Component, inject, input } from '@angular/core';
import type { AttachmentFile } from '../../core/files/file';
import { FileService, type Background } from '../../core/files/file.service';
import { dataURLtoBlob } from '../../platform/pictures';
import { lineBelow } from '../rows/form-row';
import { AttachmentControl, type Chosen } from './attachment-control';
import { AttachmentRow } from './attachment-row';

/** Pictures from the phone's file chooser; the form holds them as `AttachmentFile` records. */
@Component({
  selector: 'vek-file-upload',
  imports: [AttachmentRow],
  template: `<app-attachment-row [control]="this" />`,
  styles: lineBelow,
})
export class FileUpload extends AttachmentControl<AttachmentFile> {
  readonly multiple = input(true, { transform: booleanAttribute });
  readonly accept = input('image/*');
  private readonly fileService = inject(FileService);

  override choose() {
    return this.attachFiles({ accept: this.accept(), multiple: true }, (file, background) =>
      this.fileService.upload(file, background),
    );
  }

  protected override async resend(
    { url = '', name = '' }: Chosen['picture'],
    background: Background,
  ) {
    const photo = await dataURLtoBlob(url);
    return this.fileService.upload(new File([photo], name, { type: photo.type }), background);
  }

  protected fileOf(file: AttachmentFile) {
    return file;
  }

  protected entryOf(file: AttachmentFile) {
    return file;
  }

  protected deleteOnServer(fileId: string) {
    return this.fileService.delete(fileId);
  }
}
