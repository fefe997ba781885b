import { inject, Service } from '@angular/core';
import type { AttachmentFile } from '../../core/files/file';
import { Overlays } from '../../core/pages/overlays';

export type ShownFile = Pick<AttachmentFile, 'type' | 'url'>;

/** Shows pictures and videos full-screen. */
@Service()
export class PhotoViewer {
  private readonly overlays = inject(Overlays);

  previewPhoto(url: string): Promise<void> {
    return this.show([{ type: 'image/', url }]);
  }

  /** Starts with one of the files; the user swipes to the others. */
  async show(files: readonly ShownFile[], currentIndex = 0): Promise<void> {
    const { ImageViewer } = await import('./image-viewer');
    const options = { cssClass: 'modal-full-screen' };
    await this.overlays.openModal(ImageViewer, { files, currentIndex }, options);
  }
}
