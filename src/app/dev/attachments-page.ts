import { Component, computed, inject, signal } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import type { AttachmentFile, CameraFile, ViewFile } from '../core/files/file';
import { fileUrl } from '../core/files/file-url';
import { live } from '../core/forms/live';
import { Overlays } from '../core/pages/overlays';
import { CameraFileControl } from '../shared/attachments/camera-file';
import { FileUpload } from '../shared/attachments/file-upload';
import { KlCameraFile } from '../shared/attachments/kl-camera-file';
import { KlFileUpload } from '../shared/attachments/kl-file-upload';
import { PageHeader } from '../shared/pages/page-header';
import { SignaturePad, type SignaturePadResult } from '../shared/signature/signature-pad';
import { ImageCut } from '../shared/viewers/image-cut';

@Component({
  selector: 'app-attachments',
  imports: [
    CameraFileControl,
    FileUpload,
    IonButton,
    IonContent,
    IonList,
    KlCameraFile,
    KlFileUpload,
    PageHeader,
    ReactiveFormsModule,
  ],
  template: `
    <ion-header pageTitle="附件与签名" />
    <ion-content>
      <ion-list inset class="form" [formGroup]="form">
        <vek-file-upload itemName="报修附件" required formControlName="files" />
        <vek-file-upload itemName="回收物料照片" [multiple]="false" formControlName="single" />
        <vek-camera-file itemName="人脸签到" formControlName="face" />
        <kl-camera-file
          itemName="机器照片"
          multiple
          uploadUrl="/api/file/demo/upload"
          deleteUrl="/api/file/delFile"
          jsonData='{"workCode":"YC260714000286"}'
          [showImageUrl]="showImageUrl"
          [cameraDirection]="0"
          formControlName="photos"
        />
        <kl-file-upload
          itemName="单据图片"
          uploadUrl="/api/file/demo/upload"
          deleteUrl="/api/file/delFile"
          formControlName="receipts"
        />
      </ion-list>
      <ion-list inset>
        <vek-file-upload itemName="完成附件" [formControl]="stored" />
      </ion-list>
      <div class="actions">
        <ion-button (click)="sign()">客户签名</ion-button>
        <ion-button fill="outline" (click)="cut()">裁剪头像</ion-button>
      </div>
      @if (picture()) {
        <img alt="结果" [src]="picture()" />
      }
      <pre>{{ values() }}</pre>
    </ion-content>
  `,
  styles: `
    pre,
    img {
      max-width: 100%;
      padding: var(--space-4);
      white-space: pre-wrap;
      overflow-wrap: anywhere;
    }
  `,
})
export class AttachmentsPage {
  private readonly overlays = inject(Overlays);
  protected readonly showImageUrl = fileUrl('');
  protected readonly picture = signal('');
  private readonly signed = signal<SignaturePadResult | undefined>(undefined);

  protected readonly form = new FormGroup({
    files: new FormControl<AttachmentFile[]>([]),
    single: new FormControl<AttachmentFile[]>(stored('4')),
    face: new FormControl<string[]>([]),
    photos: new FormControl<(CameraFile | string)[]>([]),
    receipts: new FormControl<ViewFile[]>(stored('3')),
  });
  protected readonly stored = new FormControl({ value: stored('1', '2', '6'), disabled: true });

  /** The pictures themselves would fill the page. */
  protected readonly values = computed(() =>
    JSON.stringify(
      { ...live(this.form).value, signature: this.signed() },
      (key, value) => (key === 'url' || key === 'signatureBase64Img' ? undefined : value),
      1,
    ),
  );

  protected async sign(): Promise<void> {
    const { signatureStatus = '', signatureDescription = '' } = this.signed() ?? {};
    const result = await this.overlays.openModal(SignaturePad, {
      signatureBase64Img: this.signed()?.signatureBase64Img ?? '',
      signatureStatus,
      signatureDescription,
    });
    if (!result) return;
    this.signed.set(result);
    this.picture.set(result.signatureBase64Img);
  }

  protected async cut(): Promise<void> {
    const imgBase64 = stored('1')[0].url;
    const cut = await this.overlays.openModal(ImageCut, { imgBase64 });
    if (cut) this.picture.set(cut.dataUrl);
  }
}

/** Pictures of the demo world. */
function stored(...lastDigits: string[]): AttachmentFile[] {
  return lastDigits
    .map((digit) => `26840473165992031774508${digit}`)
    .map((id) => ({ id, type: 'image/', url: fileUrl(id) }));
}
