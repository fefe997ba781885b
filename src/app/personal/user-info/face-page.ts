import { Component, inject } from '@angular/core';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { ellipsisHorizontal } from 'ionicons/icons';
import { FileService } from '../../core/files/file.service';
import { once } from '../../core/pages/once';
import { tryTwice } from '../../core/sending/delivery';
import { Server, type CallOptions } from '../../core/server/server';
import { UserService } from '../../core/session/user.service';
import { CameraService } from '../../platform/camera';
import { PageHeader } from '../../shared/pages/page-header';
import { PhotoViewer } from '../../shared/viewers/photo-viewer';

/** The user's portrait at its full size, and how it is replaced. */
@Component({
  selector: 'app-query-big-face-img',
  imports: [IonButton, IonButtons, IonContent, IonIcon, PageHeader],
  template: `
    <ion-header pageTitle="个人头像">
      <ion-buttons slot="end">
        <ion-button aria-label="更多" (click)="presentActionSheet()">
          <ion-icon slot="icon-only" [icon]="ellipsisHorizontal" />
        </ion-button>
      </ion-buttons>
    </ion-header>
    <ion-content>
      @if (user().faceImgBigUrl; as face) {
        <button aria-label="查看头像" (click)="previewImg(face)">
          <img alt="" [src]="face" />
        </button>
      }
    </ion-content>
  `,
  styles: `
    button {
      display: block;
      width: 100%;
      background: none;
    }

    img {
      display: block;
      width: 100%;
      max-height: 100vw;
      object-fit: contain;
    }
  `,
})
export class FacePage {
  private readonly actionSheets = inject(ActionSheetController);
  private readonly cameraService = inject(CameraService);
  private readonly fileService = inject(FileService);
  private readonly viewer = inject(PhotoViewer);
  private readonly server = inject(Server);
  private readonly userService = inject(UserService);

  protected readonly user = this.userService.userInfo;
  protected readonly ellipsisHorizontal = ellipsisHorizontal;

  protected previewImg(address: string): void {
    void this.viewer.previewPhoto(address);
  }

  protected readonly presentActionSheet = once(async () => {
    const { faceImgBig } = this.user();
    const isStored = !!faceImgBig && faceImgBig !== '0';
    const sheet = await this.actionSheets.create({
      buttons: [
        { text: '拍照', role: 'take' },
        { text: '从相册中选取', role: 'choose' },
        // The app's own drawing is nothing to keep.
        ...(isStored ? [{ text: '保存图片', role: 'save' }] : []),
        { text: '取消', role: 'cancel' },
      ],
    });
    const closed = sheet.onDidDismiss();
    await sheet.present();
    const { role } = await closed;
    // Not awaited: older phones don't tell that the user has chosen nothing.
    if (role === 'take') void this.upload(this.cameraService.takePicture());
    if (role === 'choose') void this.upload(this.cameraService.choosePicture());
    if (role === 'save' && isStored) await this.fileService.download(faceImgBig);
  });

  /** Counts the user's choices: one that arrives late doesn't replace a later one. */
  private choices = 0;
  private stored = 0;

  private async upload(taken: Promise<string | undefined>): Promise<void> {
    const photo = await taken;
    if (!photo) return;
    const choice = ++this.choices;
    const files = await this.fileService.uploadFace(photo);
    if (!files) return;
    const store = async (options: CallOptions) => {
      if (choice < this.stored) return undefined;
      this.stored = choice;
      return this.server.post('/api/uas/account/face', files, options);
    };
    if (await tryTwice(store, { busy: true })) await this.userService.init();
  }
}
