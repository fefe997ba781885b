import { Component, computed, inject } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import type { CameraFile } from '../../core/files/file';
import { FormValidators } from '../../core/forms/form-validators';
import { MessageService } from '../../core/pages/message.service';
import { onTopic } from '../../core/records/topics';
import { submission } from '../../core/sending/submission';
import { Server } from '../../core/server/server';
import { toMinute } from '../../core/texts/utils';
import { PhotoArrivedLate, storedPhotos } from '../../shared/attachments/stored-photos';
import { Facts } from '../../shared/cards/facts';
import { FormCheck } from '../../shared/forms/form-check';
import { SubmitFooter } from '../../shared/forms/submit-footer';
import { PageHeader } from '../../shared/pages/page-header';
import { RecordLoading } from '../../shared/pages/record-loading';
import { DateTimeRow } from '../../shared/rows/date-time-row';
import { TextRow } from '../../shared/rows/text-row';
import { CasePhotos } from '../frame/case-photos';
import { hasArrived, type AtmCase } from '../frame/case-record';
import { PhotoUrls } from '../frame/photo-urls';
import { caseFacts } from './case-facts';
import { CaseStepForm } from './case-step-form';
import { CaseSteps, root } from './case-steps';

const { getLengthByte, rule } = FormValidators;

interface CaseSignInfo extends AtmCase {
  currentTime?: string;
  /** "Y": the number of the bank's own man is asked for, as the other flag asks for the face. */
  signEscortFlag?: string;
  faceIdentFlag?: string;
  imageList?: { fileId: string }[] | null;
}

/** 0: done, 1: now photos of the CASE are wanted, else there is a message why not. */
interface SignResult {
  returnCode?: number;
  message?: string;
}

type Photos = (CameraFile | string)[] | null;

/** The engineer has arrived at the site of a CASE. */
@Component({
  selector: 'app-case-sign',
  imports: [
    CasePhotos,
    DateTimeRow,
    Facts,
    IonCard,
    IonContent,
    IonList,
    PageHeader,
    RecordLoading,
    SubmitFooter,
    TextRow,
  ],
  template: `
    <ion-header pageTitle="签到" />
    <ion-content>
      <app-record-loading [record]="step.record" />
      @if (step.data(); as work) {
        <ion-card><app-facts [rows]="rows()" /></ion-card>
        <ion-list inset class="form">
          @if (work.signEscortFlag === 'Y') {
            <app-text-row
              label="陪同人员统一认证号"
              long
              hint="例如100000001"
              [control]="fields.escort"
            />
          }
          <app-date-time-row
            label="签到时间"
            required
            hint="请选择签到时间"
            [control]="fields.signTime"
          />
          @if (work.faceIdentFlag === 'Y') {
            <app-case-photos
              store="face"
              name="人脸签到"
              required
              [about]="{ workCode: step.workCode() }"
              [control]="fields.fileList"
              [least]="1"
            />
          }
        </ion-list>
      }
    </ion-content>
    @if (step.data()) {
      <ion-footer [submit]="signSubmit" />
    }
  `,
})
export class CaseSign {
  private readonly server = inject(Server);
  private readonly steps = inject(CaseSteps);
  private readonly check = inject(FormCheck);
  private readonly messages = inject(MessageService);
  private readonly photoUrls = inject(PhotoUrls);

  /** In the order in which a submit names what is missing. */
  private readonly form = new FormGroup({
    escort: new FormControl<string | null>(
      null,
      rule(' 陪同人员统一认证号长度不能超过12！', (escort: string | null) => {
        return this.asks('signEscortFlag') && getLengthByte(escort) > 12;
      }),
    ),
    fileList: new FormControl<Photos>(null, [
      rule(' 人脸识别图片不能为空，请上传一张！', (photos: Photos) => {
        return this.asks('faceIdentFlag') && !photos?.length;
      }),
      rule(' 人脸识别图片只需要上传一张！', (photos: Photos) => {
        return this.asks('faceIdentFlag') && (photos?.length ?? 0) > 1;
      }),
    ]),
    signTime: new FormControl<string | null>(null, rule(' 请选择签到时间！')),
  });
  protected readonly fields = this.form.controls;

  protected readonly step = new CaseStepForm<CaseSignInfo>(
    'sign',
    this.form,
    ({ currentTime = '', imageList }) => ({
      // A day alone says nothing of the arrival.
      signTime: currentTime.length > 10 ? toMinute(currentTime) : null,
      fileList: this.photoUrls
        .files('file/showQmxCaseImg', imageList)
        .map(({ id, url }) => ({ fileId: id, url })),
    }),
  );
  protected readonly rows = computed(() => {
    const work = this.step.data();
    return caseFacts(work, { label: '工程师', value: work?.engineerNames });
  });

  constructor() {
    storedPhotos.set(this.fields.fileList, () => this.listPhotos());
    onTopic(PhotoArrivedLate, () => void this.showPhotos());
  }

  private async listPhotos(): Promise<string[] | undefined> {
    const reply = await this.steps.prepare<CaseSignInfo>('sign', this.step.workCode());
    return reply && (reply.data?.imageList ?? []).map(({ fileId }) => fileId);
  }

  private async showPhotos(): Promise<void> {
    const photos = await this.listPhotos();
    const { fileList } = this.fields;
    // Setting it would drop those that are still on their way.
    const isNews = photos && photos.length !== (fileList.value?.length ?? 0);
    if (isNews) fileList.setValue(photos);
  }

  private asks(flag: 'signEscortFlag' | 'faceIdentFlag'): boolean {
    return this.step?.data()?.[flag] === 'Y';
  }

  protected readonly signSubmit = submission(this.step.draft, {
    check: () => this.check.passes(this.form),
    read: () => {
      const { escort, signTime } = this.form.getRawValue();
      return { workCode: this.step.workCode(), escort: escort ?? undefined, signTime };
    },
    send: async (body, options) => {
      const reply = await this.server.post<SignResult | null>(`${root}/signSubmit`, body, options);
      this.steps.changed();
      const { returnCode = 2, message } = reply?.data ?? {};
      if (returnCode === 0) return true;
      if (returnCode === 1) return 'photos';
      if (message) void this.messages.presentToast(message);
      return undefined;
    },
    // The photo is taken beside the form.
    proof: () => this.steps.proof(this.step.workCode(), ({ caseDto }) => hasArrived(caseDto ?? {})),
    // The answer about a photo may have got lost: the server knows which are there.
    failed: () => this.showPhotos(),
    next: ({ workCode }, result) =>
      result === 'photos'
        ? this.steps.goOn('case-pic/detail', { workCode })
        : this.steps.showResult(workCode, 'sign'),
  });
}
