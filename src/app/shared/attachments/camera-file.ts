import { booleanAttribute, Component, inject, input } from '@angular/core';
import type { AttachmentFile } from '../../core/files/file';
import { fileUrl } from '../../core/files/file-url';
import { FileService, type Background } from '../../core/files/file.service';
import { CameraService } from '../../platform/camera';
import { lineBelow } from '../rows/form-row';
import { AttachmentControl, type Chosen } from './attachment-control';
import { AttachmentRow } from './attachment-row';

/** Photos from the front camera; the form holds their file ids. */
@Component({
  selector: 'vek-camera-file',
  imports: [AttachmentRow],
  template: `<app-attachment-row [control]="this" />`,
  styles: lineBelow,
})
export class CameraFileControl extends AttachmentControl<string> {
  readonly multiple = input(false, { transform: booleanAttribute });
  private readonly cameraService = inject(CameraService);
  private readonly fileService = inject(FileService);

  override choose() {
    return this.attachPhoto(this.cameraService.takePicture(), (photo, background) =>
      this.fileService.uploadBase64(photo, background),
    );
  }

  protected override resend({ url = '' }: Chosen['picture'], background: Background) {
    return this.fileService.uploadBase64(url, background);
  }

  protected fileOf(id: string) {
    return { id, type: 'image/', url: fileUrl(id) };
  }

  protected entryOf({ id }: AttachmentFile) {
    return id;
  }

  protected deleteOnServer(fileId: string) {
    return this.fileService.delete(fileId);
  }
}
