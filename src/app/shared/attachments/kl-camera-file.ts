import { booleanAttribute, Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { attachOutline, cameraOutline } from 'ionicons/icons';
import type { AttachmentFile, CameraFile } from '../../core/files/file';
import { KlFileService, type Background } from '../../core/files/file.service';
import { withTimeout } from '../../core/pages/waiting';
import { publish } from '../../core/records/topics';
import { KlCameraService } from '../../platform/camera';
import { dataURLtoBlob } from '../../platform/pictures';
import { lineBelow } from '../rows/form-row';
import { AttachmentControl, type Chosen } from './attachment-control';
import { AttachmentRow } from './attachment-row';
import { PhotoArrivedLate, storedPhotos } from './stored-photos';

/** How long a look at the server may take before a photo is sent again. */
const lookTime = 20_000;

/**
 * Photos of the maker's module, from the camera or the album: the screen names the paths on the
 * server. It takes `CameraFile` records or file ids, and reports file ids.
 */
@Component({
  selector: 'kl-camera-file',
  imports: [AttachmentRow, IonButton, IonIcon],
  template: `
    <app-attachment-row [control]="this">
      @if (!readOnly() && allowCamera()) {
        <ion-button slot="end" fill="clear" aria-label="拍照" (click)="takePhoto()">
          <ion-icon slot="icon-only" [icon]="cameraOutline" />
        </ion-button>
      }
      @if (!readOnly() && allowPhotoAlbum()) {
        <ion-button slot="end" fill="clear" aria-label="相册" (click)="choosePhoto()">
          <ion-icon slot="icon-only" [icon]="attachOutline" />
        </ion-button>
      }
    </app-attachment-row>
  `,
  styles: [
    lineBelow,
    `
      ion-button {
        --color: var(--text-muted);
        --padding-start: 8px;
        --padding-end: 8px;
        min-height: 44px;
        margin: 0;
      }
      ion-button:last-of-type {
        margin-inline-end: -10px;
      }
      ion-icon {
        font-size: 28px;
      }
    `,
  ],
})
export class KlCameraFile extends AttachmentControl<CameraFile | string> {
  readonly multiple = input(false, { transform: booleanAttribute });
  readonly uploadUrl = input('');
  readonly deleteUrl = input('');
  /** Sent beside every photo. */
  readonly jsonData = input('');
  /** The address of a photo, up to its file id. */
  readonly showImageUrl = input('');
  readonly targetWidth = input<number>();
  readonly targetHeight = input<number>();
  readonly quality = input<number>();
  /** 0 is the back camera, anything else the front one. */
  readonly cameraDirection = input<number>();
  /** Whether a photo of the album may be cropped. */
  readonly allowEdit = input(false, { transform: booleanAttribute });
  readonly allowCamera = input(true, { transform: booleanAttribute });
  readonly allowPhotoAlbum = input(true, { transform: booleanAttribute });

  protected readonly cameraOutline = cameraOutline;
  protected readonly attachOutline = attachOutline;
  private readonly cameraService = inject(KlCameraService);
  private readonly fileService = inject(KlFileService);
  private readonly deleting = new Set<string>();
  /** For each photo that may have arrived without an answer: the file ids that were there before it. */
  private readonly before = new Map<string, readonly string[]>();

  protected override take() {
    return this.allowCamera() ? this.takePhoto() : this.choosePhoto();
  }

  protected takePhoto() {
    const photo = this.cameraService.takePicture(
      this.targetWidth(),
      this.targetHeight(),
      this.cameraDirection(),
      this.quality(),
    );
    return this.attachPhoto(photo, this.upload);
  }

  protected choosePhoto() {
    const photo = this.cameraService.choosePicture(
      this.targetWidth(),
      this.targetHeight(),
      this.quality(),
      this.allowEdit(),
    );
    return this.attachPhoto(photo, this.upload);
  }

  /** The photo stays in the list until the server has deleted it. */
  override async remove(file: AttachmentFile) {
    if (this.deleting.has(file.id)) return;
    this.deleting.add(file.id);
    if (await this.deleteOnServer(file.id)) this.drop(file);
    this.deleting.delete(file.id);
  }

  protected override resend({ url = '' }: Chosen['picture'], background: Background) {
    // The photo may have arrived before the app was ended: any that the server has can be this one.
    this.before.set(url, []);
    return this.upload(url, background);
  }

  protected fileOf(photo: CameraFile | string) {
    const { fileId: id, url } =
      typeof photo === 'string'
        ? { fileId: photo, url: this.showImageUrl() + encodeURIComponent(photo) }
        : photo;
    return { id, type: 'image/', url };
  }

  protected entryOf({ id }: AttachmentFile) {
    return id;
  }

  protected override changeLate(file: AttachmentFile): void {
    super.changeLate(file);
    publish(PhotoArrivedLate);
  }

  protected deleteOnServer(fileId: string) {
    return this.fileService.delete(this.deleteUrl(), fileId);
  }

  private readonly upload = async (photo: string, background: Background) => {
    const found = async () => {
      const before = this.before.get(photo);
      if (before) return this.find(photo, before);
      this.before.set(
        photo,
        this.files().map(({ id }) => id),
      );
      return null;
    };
    const [address, about] = [this.uploadUrl(), this.jsonData()];
    const id = await this.fileService.uploadBase64(address, photo, about, background, found);
    if (id !== undefined) this.before.delete(photo);
    return id;
  };

  /** An earlier try may have arrived without an answer: its size tells it from the photos of others. */
  private async find(photo: string, before: readonly string[]) {
    const control = this.inForm?.control;
    const list = control && storedPhotos.get(control);
    if (!list) return null;
    const stored = await withTimeout(list(), lookTime);
    if (!stored) return undefined;
    const others = stored.filter((id) => !before.includes(id));
    const look = (id: string) => withTimeout(sizeOf(this.fileOf(id).url), lookTime);
    const sizes = await Promise.all(others.map(look));
    const fileId = others[sizes.indexOf(await sizeOf(photo))];
    if (fileId) return { fileId };
    // A photo whose size isn't known may be this one.
    return sizes.includes(undefined) ? undefined : null;
  }
}

async function sizeOf(address: string): Promise<number | undefined> {
  const picture = await dataURLtoBlob(address).catch(console.warn);
  return picture?.size;
}
