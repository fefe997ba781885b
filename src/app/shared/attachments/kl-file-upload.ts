import { Component, inject, input, signal } from '@angular/core';
import type { ViewFile } from '../../core/files/file';
import { KlFileService } from '../../core/files/file.service';
import { lineBelow } from '../rows/form-row';
import { AttachmentControl } from './attachment-control';
import { AttachmentRow } from './attachment-row';

/** Pictures and videos of the maker's module: the screen names the paths on the server. */
@Component({
  selector: 'kl-file-upload',
  imports: [AttachmentRow],
  template: `<app-attachment-row [control]="this" />`,
  styles: lineBelow,
})
export class KlFileUpload extends AttachmentControl<ViewFile> {
  readonly multiple = signal(true);
  readonly accept = input('image/*');
  readonly uploadUrl = input('');
  readonly deleteUrl = input('');
  /** Sent beside every file. */
  readonly jsonData = input('');
  override readonly thumbnails = /^(image|video)\//;
  private readonly fileService = inject(KlFileService);

  override choose() {
    return this.attachFiles({ accept: this.accept(), multiple: false }, (file, background) =>
      this.fileService.upload(file, this.jsonData(), this.uploadUrl(), background),
    );
  }

  override async remove(file: ViewFile) {
    this.drop(file);
    await this.deleteOnServer(file.id);
  }

  protected fileOf(file: ViewFile) {
    return file;
  }

  protected entryOf(file: ViewFile) {
    return file;
  }

  protected deleteOnServer(fileId: string) {
    return this.fileService.delete(this.deleteUrl(), fileId);
  }
}
