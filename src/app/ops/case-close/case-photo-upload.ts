import { Component, computed, inject, input, type OnInit } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { MessageService } from '../../core/pages/message.service';
import { once } from '../../core/pages/once';
import { overlayClose } from '../../core/pages/overlays';
import { Server } from '../../core/server/server';
import { FormCheck } from '../../shared/forms/form-check';
import { SubmitFooter } from '../../shared/forms/submit-footer';
import { ModalHeader } from '../../shared/pages/modal-header';
import { CasePhotos } from '../frame/case-photos';
import { CasePhotoHead } from './case-photo-head';
import { PhotoGroups } from './photo-groups';
import { photoKinds } from './photo-kinds';
import type { CasePhoto, CasePicDefineDto, PhotoCase } from './photo-state';

const root = '/api/wendro/kl/atmcase-pic';

/** Takes the photos of one kind. */
@Component({
  selector: 'app-upload',
  imports: [CasePhotoHead, CasePhotos, IonCard, IonContent, IonList, ModalHeader, SubmitFooter],
  template: `
    <ion-header modalTitle="上传CASE照片" confirmText="" (cancelled)="close()" />
    <ion-content>
      <ion-card>
        <app-case-photo-head [define]="casePicDefine()" [serial]="serial()" [work]="work()" />
      </ion-card>
      <ion-list inset class="form">
        @for (group of photos.names(); track group) {
          <app-case-photos
            store="evidence"
            [about]="{
              workCode: workCode(),
              serial: serial(),
              photoType: photoType(),
              delPhotoIds: '',
            }"
            [control]="photos.of(group)"
            [least]="least()"
            [name]="photoTypeName()"
          />
        }
      </ion-list>
    </ion-content>
    <ion-footer [submit]="uploadSubmit" />
  `,
  styles: `
    /* Taking photos is what this is for. */
    app-case-photos ::ng-deep ion-item ion-button {
      --color: var(--ion-color-primary);
    }
  `,
})
export class CasePhotoUpload implements OnInit {
  private readonly server = inject(Server);
  private readonly messages = inject(MessageService);
  private readonly check = inject(FormCheck);

  readonly work = input<PhotoCase>({});
  readonly mainId = input('');
  readonly casePicDefine = input<CasePicDefineDto>({});
  readonly serial = input('');
  readonly photoType = input(0);
  /** How many are wanted. */
  readonly least = input(0);
  readonly close = overlayClose<true>();

  protected readonly workCode = computed(() => this.work().workCode ?? '');
  protected readonly photoTypeName = computed(
    () => photoKinds.find(({ photoType }) => photoType === this.photoType())?.name ?? '',
  );
  protected readonly photos = new PhotoGroups(async (options) => {
    const photoType = this.photoType();
    const reply = await this.server.post<CasePhoto[] | null>(
      `${root}/listCasePhotoIdByMachineCode`,
      { ycaseId: this.workCode(), photoType, machineCode: this.serial() },
      options,
    );
    return (reply && (reply.data ?? []))
      ?.filter((photo) => photo.photoType === photoType)
      .map(({ fileId }) => ({ fileId, group: this.photoTypeName() }));
  });

  ngOnInit(): void {
    this.photos.open([this.photoTypeName()]);
  }

  /** The photos are there by now: whether they are enough is for the server to say. */
  protected readonly uploadSubmit = once(async () => {
    if (!(await this.check.passes(this.photos.form))) return;
    const { photoNum } = this.casePicDefine();
    const reply = await this.server.post<{ tipmsg?: string } | null>(
      `${root}/uploadSubmit`,
      {
        mainId: this.mainId(),
        photoType: this.photoType(),
        photoNum,
        uploadNum: this.photos.of(this.photoTypeName()).value?.length ?? 0,
        ycaseId: this.workCode(),
      },
      { tell: true },
    );
    const { tipmsg } = reply?.data ?? {};
    if (tipmsg === 'OK') this.close(true);
    else if (tipmsg) await this.messages.presentToast(tipmsg);
  });
}
