import { Component, computed, inject } from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import type { AttachmentFile, FileRecord } from '../../../core/files/file';
import { FormValidators } from '../../../core/forms/form-validators';
import { once } from '../../../core/pages/once';
import { onPageOpen } from '../../../core/pages/page-open';
import { keepLoading } from '../../../core/records/keep-loading';
import { PageRecord } from '../../../core/records/page-record';
import { submission } from '../../../core/sending/submission';
import { type CallOptions, path, Server } from '../../../core/server/server';
import { UserService } from '../../../core/session/user.service';
import { localDate, Utils } from '../../../core/texts/utils';
import { FileUpload } from '../../../shared/attachments/file-upload';
import { Facts } from '../../../shared/cards/facts';
import { enter, EntryDraft } from '../../../shared/forms/entry-draft';
import { FormCheck } from '../../../shared/forms/form-check';
import { formNeeds, underWay } from '../../../shared/forms/form-waits';
import { preset } from '../../../shared/forms/preset';
import { SubmitFooter } from '../../../shared/forms/submit-footer';
import { PageHeader } from '../../../shared/pages/page-header';
import { RecordLoading } from '../../../shared/pages/record-loading';
import { DateTimeRow } from '../../../shared/rows/date-time-row';
import { PickerRow } from '../../../shared/rows/picker-row';
import { TextRow } from '../../../shared/rows/text-row';
import { ConfigItem, engineerGoDataItemIdList } from '../../config/config-items';
import { DataConfigService, neededConfig } from '../../config/data-config.service';
import { WorkSelectorService } from '../../pickers/work-selector.service';
import { findFile } from '../../work-files';
import { WorkSteps } from '../../work-steps';
import { requestFacts } from '../action-facts';
import { kilometersIn } from './kilometers';

const { rule } = FormValidators;

/** The engineer's last way to the site, if he has been there. */
interface LastGo {
  kilometers?: number | null;
  fileInfo?: FileRecord | null;
}

/** The engineer leaves for the site. */
@Component({
  selector: 'app-to-set-out',
  imports: [
    DateTimeRow,
    Facts,
    FileUpload,
    IonCard,
    IonContent,
    IonList,
    PageHeader,
    PickerRow,
    ReactiveFormsModule,
    RecordLoading,
    SubmitFooter,
    TextRow,
  ],
  template: `
    <ion-header pageTitle="出发" />
    <ion-content>
      <app-record-loading [record]="work" />
      @if (work.data()) {
        <ion-card><app-facts [rows]="rows()" /></ion-card>
        <ion-list inset class="form">
          <app-date-time-row
            label="出发时间"
            required
            hint="请选择出发时间"
            [control]="fields.goTime"
          />
          <app-picker-row
            label="出发地址"
            hint=""
            [control]="fields.goAddress"
            [required]="isOn('GO_REQUIRE_GO_ADDRESS')"
            (pick)="openAddressSelector()"
          />
          <app-text-row
            label="单程公里数"
            hint="请输入单程公里数"
            keyboard="decimal"
            [control]="fields.kilometers"
            [required]="isOn('GO_REQUIRE_KMS')"
            (ionBlur)="checkKilometers()"
          />
          <div>
            <vek-file-upload
              itemName="公里数图"
              [formControl]="fields.fileList"
              [least]="isOn('GO_NEED_NAVIGATION_ROUTE') ? 1 : 0"
              [multiple]="false"
              [required]="isOn('GO_NEED_NAVIGATION_ROUTE')"
            />
          </div>
          <p>注：导航路线出发地址需是[我的位置]</p>
        </ion-list>
      }
    </ion-content>
    <ion-footer [ready]="!!work.data()" [submit]="setOutSubmit" />
  `,
  styles: `
    p {
      margin: 0;
      padding: 0 var(--space-4) var(--space-4);
      color: var(--text-muted);
      font-size: var(--text-sm);
    }
  `,
})
export class ToSetOut {
  private readonly server = inject(Server);
  private readonly steps = inject(WorkSteps);
  private readonly check = inject(FormCheck);
  private readonly selectors = inject(WorkSelectorService);
  private readonly dataConfigService = inject(DataConfigService);
  private readonly users = inject(UserService);

  private workId = '';
  protected readonly work = new PageRecord(
    (options) => this.steps.load(this.workId, options),
    ({ currentTime }) => {
      if (currentTime) preset(this.fields.goTime, Utils.fmtYMDHMS(new Date(currentTime)));
    },
  );
  /** What the demander wants to know. */
  private readonly config = neededConfig();

  /** In the order in which a submit names what is missing. */
  private readonly form = inject(NonNullableFormBuilder).group({
    goTime: ['', rule('请选择出发时间！')],
    goAddress: [
      '',
      rule('未定位到出发地址！', (text) => !text && this.isOn('GO_REQUIRE_GO_ADDRESS')),
    ],
    lon: '',
    lat: '',
    kilometers: [
      '',
      rule(
        '请填写单程公里数！',
        (text: string) => !kilometersIn(text) && this.isOn('GO_REQUIRE_KMS'),
      ),
    ],
    fileList: [
      [] as AttachmentFile[],
      rule(
        '请上传导航路线截图！',
        (files: AttachmentFile[]) => !files.length && this.isOn('GO_NEED_NAVIGATION_ROUTE'),
      ),
    ],
  });
  protected readonly fields = this.form.controls;
  private readonly draft = new EntryDraft(this.form);

  protected readonly rows = computed(() => {
    const work = this.work.data();
    return [
      ...requestFacts(work),
      { label: '详细地址', value: work?.address },
      { label: '工程师', value: work?.engineerName },
    ];
  });

  constructor() {
    formNeeds(this.form, () => this.config.isThere());
    onPageOpen(({ workId = '' }) => {
      this.workId = workId;
      void this.draft.restore(`set out ${workId}`);
      this.config.open((options) =>
        this.dataConfigService.getDemanderConfigData(workId, engineerGoDataItemIdList, options),
      );
      void this.work.open();
      void underWay(
        this.form,
        keepLoading((options) => this.findLastGo(workId, options)),
      );
    });
  }

  protected isOn(item: keyof typeof ConfigItem): boolean {
    return !!this.config.value()?.isOn(ConfigItem[item]);
  }

  /** Proposes the same way as last time. */
  private async findLastGo(workId: string, options: CallOptions): Promise<void> {
    const reply = await this.server.get<LastGo | null>(
      path`/api/wendro/work-engineer-go/lastGo/${workId}`,
      options,
    );
    if (!reply?.data || workId !== this.workId) return;
    const { kilometers, fileInfo } = reply.data;
    preset(this.fields.kilometers, `${kilometers ?? ''}`);
    if (fileInfo) preset(this.fields.fileList, [findFile(fileInfo)]);
  }

  protected readonly openAddressSelector = once(async () => {
    const mayType = this.work.data()?.isSupplement === 'Y';
    const chosen = await this.selectors.createAddressSelector(mayType);
    if (!chosen) return;
    const { address: goAddress, longitude: lon, latitude: lat } = chosen;
    enter(this.form, { goAddress, lon, lat });
  });

  protected checkKilometers(): void {
    const { kilometers } = this.fields;
    kilometers.setValue(`${kilometersIn(kilometers.value)}`);
  }

  protected readonly setOutSubmit = submission(this.draft, {
    check: () => this.check.passes(this.form),
    read: () => {
      const { goTime, goAddress, kilometers, lon, lat, fileList } = this.form.getRawValue();
      return {
        workId: this.workId,
        goTime: localDate(goTime).toISOString(),
        goAddress: goAddress || undefined,
        kilometers: kilometers ? kilometersIn(kilometers) : undefined,
        lon: lon || undefined,
        lat: lat || undefined,
        fileId: fileList.at(0)?.id ?? null,
        userId: this.users.userId(),
      };
    },
    send: (way, options) =>
      this.steps.send('/api/wendro/work-engineer-go/engineer/go', way, options),
    proof: () => this.steps.proof(this.workId, ({ goTime }) => !!goTime),
    next: ({ workId }) => this.steps.showResult(workId, 'setOut'),
  });
}
