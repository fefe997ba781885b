import { booleanAttribute, Component, computed, inject, input } from '@angular/core';
import { type FormControl, ReactiveFormsModule } from '@angular/forms';
import type { CameraFile } from '../../core/files/file';
import { KlCameraFile } from '../../shared/attachments/kl-camera-file';
import { lineBelow } from '../../shared/rows/form-row';
import { PhotoUrls } from './photo-urls';

interface PhotoStore {
  upload: string;
  /** May hold the number of the CASE. */
  remove: string;
  show: string;
  serviceId?: string;
  /** 0 is the back camera, without it the front one opens. */
  cameraDirection?: number;
}

/** Where the server keeps the photos of a CASE, by what they show. */
const stores = {
  face: {
    upload: 'file/upload/uploadFaceImgBase64',
    remove: 'file/delQmxCaseImg',
    show: 'file/showQmxCaseImg',
  },
  /** The machine at the terminal `deviceCode`, for the bank. */
  device: {
    upload: 'file/uploadPhoto',
    remove: 'file/delPhoto',
    show: 'file/viewPhoto',
    cameraDirection: 0,
  },
  /** A signed paper about the machine `deviceModel`, `serial`. */
  receipt: {
    upload: 'file/uploadReceiptPhoto',
    remove: 'file/delReceiptPhoto',
    show: 'repair/viewFaultRepairPic',
    serviceId: '2',
    cameraDirection: 0,
  },
  /** For the audit: what `photoType` says, of the machine `serial`. */
  evidence: {
    upload: 'atmcase-pic/uploadCasePic',
    remove: 'atmcase-pic/delCasePic/workCode/:workCode',
    show: 'atmcase-pic/viewCasePic',
    cameraDirection: 0,
  },
} satisfies Record<string, PhotoStore>;

/**
 * Photos that go to a CASE as soon as they are taken:
 * `<app-case-photos store="face" name="人脸签到" [about]="{ workCode }" [control]="fields.faces" />`
 */
@Component({
  selector: 'app-case-photos',
  imports: [KlCameraFile, ReactiveFormsModule],
  template: `
    <kl-camera-file
      multiple
      [cameraDirection]="place().cameraDirection"
      [deleteUrl]="deleteUrl()"
      [formControl]="control()"
      [itemName]="name()"
      [jsonData]="jsonData()"
      [least]="least()"
      [quality]="95"
      [required]="required()"
      [showImageUrl]="photoUrls.of(place().show, place().serviceId)"
      [targetHeight]="1920"
      [targetWidth]="1920"
      [uploadUrl]="root + place().upload"
    />
  `,
  styles: lineBelow,
})
export class CasePhotos {
  readonly store = input.required<keyof typeof stores>();
  readonly name = input.required<string>();
  /** Takes records or file ids; the user's changes leave file ids. */
  readonly control = input.required<FormControl<(CameraFile | string)[] | null>>();
  /** Sent beside each photo: what it belongs to. */
  readonly about = input.required<{ workCode: string } & Record<string, string | number>>();
  readonly least = input(0);
  readonly required = input(false, { transform: booleanAttribute });

  protected readonly photoUrls = inject(PhotoUrls);
  protected readonly root = '/api/wendro/kl/';
  protected readonly place = computed((): PhotoStore => stores[this.store()]);
  protected readonly deleteUrl = computed(() => {
    const code = encodeURIComponent(this.about().workCode);
    return this.root + this.place().remove.replace(':workCode', code);
  });
  protected readonly jsonData = computed(() => JSON.stringify(this.about()));
}
