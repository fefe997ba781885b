import { Component, inject } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { FileService } from '../../core/files/file.service';
import { live } from '../../core/forms/live';
import { DbService } from '../../core/inbox/db.service';
import { MessageService } from '../../core/pages/message.service';
import { once } from '../../core/pages/once';
import { Overlays } from '../../core/pages/overlays';
import { CameraService } from '../../platform/camera';
import { chooseFiles } from '../../platform/files';
import { NativeService } from '../../platform/native.service';
import { CameraFileControl } from '../../shared/attachments/camera-file';
import { PageHeader } from '../../shared/pages/page-header';
import {
  BarcodeScannerService,
  type ScanOption,
} from '../../shared/scanner/barcode-scanner.service';
import { ScanButton } from '../../shared/scanner/scan-button';
import { ModalDemo } from './modal-demo';

const sampleFiles = ['268404731659920317745081', '268404731659920317745082'];
const testPhone = '10086';
const nameParts = { firstName: '伟', lastName: '李', middleInitial: 'W' };

/** Tries the phone's facilities and the services behind them; each button shows or logs what came of it. */
@Component({
  selector: 'app-develop',
  imports: [
    CameraFileControl,
    IonButton,
    IonContent,
    IonList,
    PageHeader,
    ReactiveFormsModule,
    ScanButton,
  ],
  template: `
    <ion-header pageTitle="开发者测试" />
    <ion-content>
      <ion-list inset class="form">
        <vek-camera-file itemName="附件单选" [formControl]="fileId" />
        <p>{{ live(fileId).value.join() }}</p>
        <vek-camera-file itemName="附件多选" multiple [formControl]="fileIds" />
        <p>{{ live(fileIds).value.join() }}</p>
      </ion-list>
      <div class="actions stack">
        @for (trial of trials; track trial.name) {
          <ion-button fill="outline" (click)="trial.run()">{{ trial.name }}</ion-button>
        }
        <ion-button
          fill="outline"
          kl-qr-scanner
          (onCancel)="tell($event)"
          (onScanned)="messageService.presentAlert($event)"
        >
          扫码1
        </ion-button>
        <ion-button
          fill="outline"
          kl-qr-scanner
          [option]="option"
          (onCancel)="tell($event)"
          (onScanned)="messageService.presentAlert($event)"
        >
          扫码2(option)
        </ion-button>
      </div>
    </ion-content>
  `,
  styles: `
    p {
      margin: 0;
      padding: 0 var(--space-4) var(--space-3);
      color: var(--text-muted);
      font-size: var(--text-sm);
      overflow-wrap: anywhere;
    }
  `,
})
export class DevelopPage {
  private readonly overlays = inject(Overlays);
  private readonly dbService = inject(DbService);
  private readonly cameraService = inject(CameraService);
  private readonly fileService = inject(FileService);
  private readonly native = inject(NativeService);
  private readonly scanner = inject(BarcodeScannerService);
  protected readonly messageService = inject(MessageService);

  protected readonly fileId = new FormControl(sampleFiles.slice(0, 1), { nonNullable: true });
  protected readonly fileIds = new FormControl(sampleFiles, { nonNullable: true });
  protected readonly live = live;
  protected readonly option: ScanOption = { formats: ['CODE_128', 'QR_CODE'] };

  protected readonly trials = [
    {
      name: '文件上传',
      run: async () => console.log(await this.fileService.uploadBase64(samplePicture())),
    },
    { name: '选择文件', run: () => void this.uploadFile() },
    {
      name: 'modal',
      run: async () => console.log(await this.overlays.openModal(ModalDemo, nameParts)),
    },
    {
      name: '查询DB消息',
      run: async () => this.tell(await this.dbService.executeSql('SELECT * FROM message')),
    },
    { name: '选择照片', run: async () => console.log(await this.cameraService.choosePicture()) },
    { name: '拍照', run: async () => console.log(await this.cameraService.takePicture()) },
    { name: 'loading', run: () => this.messageService.showLoading() },
    { name: '打电话', run: () => this.native.callPhone(testPhone) },
    { name: 'barCodesScanner', run: async () => this.tell({ text: await this.scanner.scan() }) },
  ].map(({ name, run }) => ({ name, run: once(async () => run()) }));

  private async uploadFile(): Promise<void> {
    const [file] = await chooseFiles({ accept: '', multiple: false });
    if (file) console.log(file, await this.fileService.upload(file));
  }

  protected tell(result: object): Promise<void> {
    return this.messageService.presentAlert(JSON.stringify(result));
  }
}

function samplePicture(): string {
  const canvas = Object.assign(document.createElement('canvas'), { width: 1024, height: 1024 });
  canvas.getContext('2d')?.fillRect(256, 256, 512, 512);
  return canvas.toDataURL();
}
