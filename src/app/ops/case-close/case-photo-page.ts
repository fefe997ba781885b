import { Component, computed, inject } from '@angular/core';
import { FormGroup, FormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonList } from '@ionic/angular/ion-list';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { text } from '../../core/forms/form-fields';
import { live } from '../../core/forms/live';
import { pageLeave } from '../../core/pages/leave-page';
import { MessageService } from '../../core/pages/message.service';
import { once } from '../../core/pages/once';
import { Overlays } from '../../core/pages/overlays';
import { onPageOpen } from '../../core/pages/page-open';
import { PageRecord } from '../../core/records/page-record';
import { onTopic } from '../../core/records/topics';
import { nowTrue } from '../../core/sending/delivery';
import { submission } from '../../core/sending/submission';
import { path, Server, type CallOptions } from '../../core/server/server';
import { KlFileUpload } from '../../shared/attachments/kl-file-upload';
import { PhotoArrivedLate } from '../../shared/attachments/stored-photos';
import { EntryDraft } from '../../shared/forms/entry-draft';
import { PageHeader } from '../../shared/pages/page-header';
import { RecordLoading } from '../../shared/pages/record-loading';
import { SelectRow } from '../../shared/rows/select-row';
import { TextAreaRow } from '../../shared/rows/text-area-row';
import { CaseSteps } from '../case-steps/case-steps';
import { PhotoUrls } from '../frame/photo-urls';
import { CasePhotoHead } from './case-photo-head';
import {
  checkAnswers,
  hasReasons,
  initAnswers,
  isAsked,
  leavesNothingOut,
  mayUpload,
  photoKinds,
  type PhotoKind,
} from './photo-kinds';
import type { CasePhoto, CasePhotoState, DemoPhotos, NoPhotoReason } from './photo-state';

const root = '/api/wendro/kl/atmcase-pic';

const yesOrNo = [
  { value: '10', label: '是' },
  { value: '20', label: '否' },
];

const replaceTypes = ['正常更换', '硬件升级换下', '硬件升级换上'].map((label, value) => ({
  value: `${value}`,
  label,
}));

const sentWell = '提交成功';

interface Sent extends NoPhotoReason {
  ycaseId: string;
}

/** The photos of a CASE for its audit: those that are there, and why others won't come. */
@Component({
  selector: 'app-detail',
  imports: [
    CasePhotoHead,
    FormsModule,
    IonButton,
    IonCard,
    IonContent,
    IonFooter,
    IonList,
    IonToolbar,
    KlFileUpload,
    PageHeader,
    RecordLoading,
    SelectRow,
    TextAreaRow,
  ],
  template: `
    <ion-header pageTitle="CASE照片" />
    <ion-content>
      <app-record-loading [record]="state" />
      @if (state.data(); as state) {
        @let answers = this.answers();
        <ion-card>
          <app-case-photo-head
            [define]="state.casePicDefineDto ?? {}"
            [work]="state.caseDto ?? {}"
          />
        </ion-card>

        <ion-list inset class="form">
          <app-select-row
            label="本次是否上传设备照片"
            [control]="fields.ifUpload"
            [options]="yesOrNo"
          />
          @if (answers.ifUpload === '20') {
            <app-text-area-row
              class="due"
              label="不上传设备照片原因"
              required
              hint="请输入不上传设备照片原因"
              [control]="fields.reason"
            />
          }
          <app-select-row
            label="是否有备件更换"
            required
            [control]="fields.hasPartReplace"
            [options]="yesOrNo"
          />
          @if (answers.hasPartReplace === '10') {
            <app-select-row
              label="备件更换类型"
              required
              [control]="fields.partReplaceType"
              [options]="replaceTypes"
            />
          }
          @for (kind of partKinds; track kind.name) {
            @if (isAsked(kind, state, answers)) {
              <app-select-row
                required
                [control]="fields[kind.ifUpload]"
                [label]="'是否上传' + kind.name"
                [options]="yesOrNo"
              />
            }
            @if (answers[kind.ifUpload] === '20') {
              <app-text-area-row
                class="due"
                required
                [control]="fields[kind.reason]"
                [hint]="'请输入不上传' + kind.name + '原因'"
                [label]="'不上传' + kind.name + '原因'"
              />
            }
          }
        </ion-list>

        @if (samples().length) {
          <ion-card>
            <h3>样图</h3>
            <div class="samples">
              @for (sample of samples(); track sample.name) {
                <figure>
                  <figcaption>{{ sample.name }}</figcaption>
                  <kl-file-upload disabled itemName="" [ngModel]="sample.files" />
                </figure>
              }
            </div>
          </ion-card>
        }

        <ion-card>
          @for (row of rows(); track row.kind.name) {
            <section>
              <header>
                <h3>{{ row.kind.name }}</h3>
                @if (row.supply) {
                  <ion-button
                    [fill]="row.kind === next() ? 'solid' : 'outline'"
                    (click)="row.supply($event)"
                  >
                    上传
                  </ion-button>
                }
              </header>
              <kl-file-upload
                disabled
                itemName=""
                [least]="row.least"
                [ngModel]="row.files"
                [supply]="row.supply"
              />
            </section>
          }
        </ion-card>
      }
    </ion-content>
    <ion-footer>
      <ion-toolbar>
        <div class="actions">
          <ion-button [fill]="next() === 'home' ? 'solid' : 'outline'" (click)="goHome()">
            返回主页
          </ion-button>
          @if (state.data()) {
            <ion-button
              [disabled]="checkData.busy()"
              [fill]="next() === 'submit' ? 'solid' : 'outline'"
              (click)="checkData()"
            >
              不上传照片提交
            </ion-button>
          }
        </div>
      </ion-toolbar>
    </ion-footer>
  `,
  styles: `
    h3 {
      flex: 1;
      margin: 0;
      font-size: var(--text-md);
      font-weight: 600;
    }

    /* The examples share a row as long as they fit. */
    ion-card > h3 {
      padding: 14px var(--space-4) 0;
    }

    .samples {
      display: flex;
      flex-wrap: wrap;
      gap: 0 var(--space-4);
      padding: var(--space-2) var(--space-4) 0;
    }

    figure {
      margin: 0;
    }

    figcaption {
      padding-bottom: var(--space-1);
      color: var(--text-muted);
      font-size: var(--text-xs);
    }

    .samples ::ng-deep .thumbs {
      gap: var(--space-2);
      padding-inline: 0;
    }

    section + section {
      border-top: 1px solid var(--ion-border-color);
    }

    section header {
      display: flex;
      align-items: center;
      min-height: 60px;
      padding-inline: var(--space-4);
    }

    section ion-button {
      --border-radius: var(--radius-control);
      min-width: 88px;
      min-height: 44px;
      margin: 0;
      font-size: var(--text-md);
      font-weight: 600;
    }

    /* The longer label gets the more room. */
    .actions ion-button:last-child:not(:first-child) {
      flex-grow: 1.6;
    }

    .due:not(.missing) ::ng-deep ion-textarea {
      --placeholder-color: var(--state-engineer);
      --placeholder-opacity: 1;
    }
  `,
})
export class CasePhotoPage {
  private readonly server = inject(Server);
  private readonly messages = inject(MessageService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly leave = pageLeave();
  private readonly steps = inject(CaseSteps);
  private readonly photoUrls = inject(PhotoUrls);

  private workCode = '';
  protected readonly state = new PageRecord(
    (options) => this.loadState(this.workCode, options),
    (state) => this.fillIn(state),
  );
  private readonly demoPhotos = new PageRecord<DemoPhotos>((options) => {
    const mainId = this.state.data()?.casePicDefineDto?.mainIdStr ?? '';
    return this.server.postParts(
      `${root}/listDemoPhotoId`,
      { workCode: this.workCode, mainId },
      options,
    );
  });
  private readonly casePhotos: PageRecord<CasePhoto[]> = new PageRecord<CasePhoto[]>(
    async (options) => {
      const reply = await this.server.get<CasePhoto[] | null>(
        root + path`/listCasePhotoId/${this.workCode}`,
        options,
      );
      // When the server doesn't tell, the known photos stay.
      return { data: reply ? (reply.data ?? []) : (this.casePhotos.data() ?? []) };
    },
  );

  private readonly form = new FormGroup({
    ifUpload: text(),
    reason: text(),
    hasPartReplace: text(),
    partReplaceType: text(),
    ifUploadUpPart: text(),
    upPartReason: text(),
    ifUploadDownPart: text(),
    downPartReason: text(),
  });
  protected readonly fields = this.form.controls;
  private readonly draft = new EntryDraft(this.form);
  protected readonly answers = computed((): NoPhotoReason => live(this.form).getRawValue());

  protected readonly samples = computed(() => {
    const { casePicDefineDetailDtoList = [], partReplacePicDefineDetailDtoList = [] } =
      this.demoPhotos.data() ?? {};
    return photoKinds
      .map(({ sample: name, part }) => {
        const photos = part
          ? partReplacePicDefineDetailDtoList.filter((one) => one.uploadType === part.uploadType)
          : casePicDefineDetailDtoList;
        return { name, files: this.photoUrls.files('atmcase-pic/viewDemoPhoto', photos) };
      })
      .filter(({ files }) => files.length);
  });

  /** Each kind with its photos, and how many are wanted. */
  protected readonly rows = computed(() => {
    const state = this.state.data() ?? {};
    const answers = this.answers();
    return photoKinds.map((kind) => {
      const isOpen = mayUpload(kind, state, answers);
      const wanted = kind.part ? 1 : (state.casePicDefineDto?.photoNum ?? 0);
      const isWanted = isOpen && answers[kind.ifUpload] === '10' && !!this.casePhotos.data();
      const files = this.photoUrls.files('atmcase-pic/viewCasePic', this.photosOf(kind));
      const supply = (tap: Event) => this.chooseSerial(kind, tap);
      return { kind, least: isWanted ? wanted : 0, files, supply: isOpen ? supply : undefined };
    });
  });
  /** The button that stands out: the upload of a kind that still lacks photos, the submit, or the way home. */
  protected readonly next = computed(() => {
    const missing = this.rows().find(({ files, least }) => files.length < least);
    if (missing) return missing.kind;
    if (!leavesNothingOut(this.state.data() ?? {}, this.answers())) return 'submit';
    return this.casePhotos.data() && 'home';
  });

  protected readonly partKinds = photoKinds.filter(({ part }) => part);
  protected readonly isAsked = isAsked;
  protected readonly yesOrNo = yesOrNo;
  protected readonly replaceTypes = replaceTypes;

  constructor() {
    onPageOpen(({ workCode = '' }) => {
      this.workCode = workCode;
      void this.state.open();
    });
    onTopic(PhotoArrivedLate, () => void this.casePhotos.reload());
  }

  private loadState(workCode: string, options?: CallOptions) {
    const url = root + path`/listCasePhoto/${workCode}`;
    return this.server.get<CasePhotoState>(url, options);
  }

  private fillIn(state: CasePhotoState): void {
    void this.draft.restore(`case-pic ${this.workCode}`, { initial: { ...initAnswers(state) } });
    void this.demoPhotos.open();
    void this.casePhotos.open();
  }

  private photosOf({ photoType }: PhotoKind): CasePhoto[] {
    return (this.casePhotos.data() ?? []).filter((photo) => photo.photoType === photoType);
  }

  /** Photos of parts belong to the CASE as a whole, those of the machine to one of its machines. */
  protected readonly chooseSerial = once(async (kind: PhotoKind, event: Event) => {
    const { serial = '' } = this.state.data()?.caseDto ?? {};
    const serialList = serial.split(',');
    if (kind.part || serialList.length === 1) return this.uploadPhoto(kind, serial);
    const { SerialChoosePopover } = await import('../../shared/popovers/serial-choose-popover');
    const chosen = await this.overlays.openPopover(SerialChoosePopover, { serialList }, { event });
    if (chosen) await this.uploadPhoto(kind, chosen);
  });

  private async uploadPhoto({ photoType, name }: PhotoKind, serial: string): Promise<void> {
    const { caseDto = {}, casePicDefineDto = {} } = this.state.data() ?? {};
    const { CasePhotoUpload } = await import('./case-photo-upload');
    const isComplete = await this.overlays.openModal(CasePhotoUpload, {
      work: caseDto,
      mainId: casePicDefineDto.mainIdStr ?? '',
      casePicDefine: casePicDefineDto,
      serial,
      photoType,
      least: this.rows().find(({ kind }) => kind.name === name)?.least,
    });
    // The workbench counts the CASEs whose photos are missing.
    if (isComplete) this.steps.changed();
    void this.casePhotos.reload();
  }

  protected readonly checkData = submission(this.draft, {
    check: async () => {
      // The user has to know which photos would be deleted.
      if (!this.casePhotos.data()) {
        await this.messages.loadingWhile(this.casePhotos.reload({ tell: true }));
      }
      const { failure } = this.failures();
      if (failure) void this.messages.presentToast(failure);
      return !!this.casePhotos.data() && !failure;
    },
    read: (): Sent => ({ ...this.form.getRawValue(), ycaseId: this.workCode }),
    confirm: async () => {
      const { warning } = this.failures();
      return !warning || this.messages.presentConfirm(warning);
    },
    send: async (body, options) => {
      const reply = await this.server.post(`${root}/addNoPhotoReason`, body, options);
      this.steps.changed();
      return reply && (reply.msg || sentWell);
    },
    proof: () =>
      nowTrue(async (sent: Sent, options) => {
        const reply = await this.loadState(sent.ycaseId, options);
        return reply && hasReasons(reply.data ?? {}, sent);
      }, sentWell),
    next: async (_, told) => {
      void this.messages.presentToast(told);
      await this.leave();
    },
  });

  private failures() {
    const count = (kind: PhotoKind) => this.photosOf(kind).length;
    return checkAnswers(this.state.data() ?? {}, this.form.getRawValue(), count);
  }

  protected goHome(): Promise<boolean> {
    return this.nav.navigateBack('/home/wendro');
  }
}
