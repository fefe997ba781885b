import { Component, computed, inject } from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { FormValidators } from '../../../core/forms/form-validators';
import { live } from '../../../core/forms/live';
import { TrafficType } from '../../../core/orders/work-order';
import { once } from '../../../core/pages/once';
import { onPageOpen } from '../../../core/pages/page-open';
import { PageRecord } from '../../../core/records/page-record';
import { submission } from '../../../core/sending/submission';
import { localDate } from '../../../core/texts/utils';
import { CameraFileControl } from '../../../shared/attachments/camera-file';
import { Facts } from '../../../shared/cards/facts';
import { enter, EntryDraft } from '../../../shared/forms/entry-draft';
import { FormCheck } from '../../../shared/forms/form-check';
import { formNeeds } from '../../../shared/forms/form-waits';
import { preset } from '../../../shared/forms/preset';
import { SubmitFooter } from '../../../shared/forms/submit-footer';
import { PageHeader } from '../../../shared/pages/page-header';
import { RecordLoading } from '../../../shared/pages/record-loading';
import { DateTimeRow } from '../../../shared/rows/date-time-row';
import { PickerRow } from '../../../shared/rows/picker-row';
import { ReadRow } from '../../../shared/rows/read-row';
import { SelectRow } from '../../../shared/rows/select-row';
import { TextAreaRow } from '../../../shared/rows/text-area-row';
import { ConfigItem, signDataItemIdList } from '../../config/config-items';
import { DataConfigService, neededConfig } from '../../config/data-config.service';
import { WorkSelectorService } from '../../pickers/work-selector.service';
import { WorkSteps } from '../../work-steps';
import { timeText } from '../../work-texts';
import { requestFacts } from '../action-facts';
import { arrivalChecks, noteChecks, TAXI } from './arrival-checks';

const { required, rule } = FormValidators;

/** An engineer, or one of his helpers, arrives at the site. */
@Component({
  selector: 'app-wendro-work-sign',
  imports: [
    CameraFileControl,
    DateTimeRow,
    Facts,
    IonCard,
    IonContent,
    IonList,
    PageHeader,
    PickerRow,
    ReactiveFormsModule,
    ReadRow,
    RecordLoading,
    SelectRow,
    SubmitFooter,
    TextAreaRow,
  ],
  template: `
    <ion-header pageTitle="签到" />
    <ion-content>
      <app-record-loading [record]="work" />
      @if (work.data(); as data) {
        <ion-card><app-facts [rows]="rows()" /></ion-card>
        <ion-list inset class="form">
          <app-select-row
            label="交通工具"
            required
            hint="请选择交通工具"
            [control]="fields.traffic"
            [options]="traffics"
          />
          @if (traffic() === TAXI) {
            <app-text-area-row
              label="交通说明"
              hint=""
              [control]="fields.trafficNote"
              [max]="200"
            />
          }
          <app-read-row label="出发时间" required [value]="timeText(data.goTime)" />
          <app-date-time-row
            label="到达时间"
            required
            hint="请选择到达时间"
            [control]="fields.signTime"
          />
          <app-picker-row
            label="定位"
            hint=""
            [control]="fields.signAddress"
            [required]="needsAddress()"
            (pick)="openAddressSelector()"
          />
          <vek-camera-file itemName="人脸签到" [formControl]="fields.fileIdList" />
        </ion-list>
      }
    </ion-content>
    <ion-footer [ready]="!!work.data()" [submit]="signSubmit" />
  `,
})
export class WorkSign {
  private readonly steps = inject(WorkSteps);
  private readonly check = inject(FormCheck);
  private readonly selectors = inject(WorkSelectorService);
  private readonly dataConfigService = inject(DataConfigService);

  private workId = '';
  protected readonly work = new PageRecord(
    (options) => this.steps.load(this.workId, options),
    ({ goTime, currentTime }) => {
      preset(this.fields.goTime, timeText(goTime));
      preset(this.fields.signTime, timeText(currentTime));
    },
  );
  /** What the demander wants to know. */
  private readonly config = neededConfig();
  protected readonly needsAddress = computed(
    () => !!this.config.value()?.isOn(ConfigItem.SIGN_REQUIRE_SIGN_ADDRESS),
  );

  /** In the order in which a submit names what is missing. */
  private readonly form = inject(NonNullableFormBuilder).group({
    traffic: [null as number | null, rule('请选择交通工具！')],
    trafficNote: ['', noteChecks],
    goTime: ['', required('出发时间')],
    signTime: ['', [required('到达时间'), ...arrivalChecks]],
    signAddress: ['', rule('签到地址为必填项', (text) => !text && this.needsAddress())],
    lon: '',
    lat: '',
    fileIdList: [[] as string[]],
  });
  protected readonly fields = this.form.controls;
  private readonly draft = new EntryDraft(this.form);
  protected readonly traffic = computed(() => live(this.fields.traffic).value);

  protected readonly TAXI = TAXI;
  protected readonly timeText = timeText;
  protected readonly traffics = Object.entries(TrafficType).map(([value, label = '']) => ({
    value: Number(value),
    label,
  }));

  protected readonly rows = computed(() => {
    const work = this.work.data();
    return [
      ...requestFacts(work),
      { label: '预约时间', value: timeText(work?.bookTimeEnd) },
      { label: '详细地址', value: work?.address },
    ];
  });

  constructor() {
    formNeeds(this.form, () => this.config.isThere());
    onPageOpen(({ workId = '' }) => {
      this.workId = workId;
      void this.draft.restore(`sign ${workId}`);
      this.config.open((options) =>
        this.dataConfigService.getDemanderConfigData(workId, signDataItemIdList, options),
      );
      void this.work.open();
    });
  }

  protected readonly openAddressSelector = once(async () => {
    const mayType = this.work.data()?.isSupplement === 'Y';
    const chosen = await this.selectors.createAddressSelector(mayType);
    if (!chosen) return;
    const { address: signAddress, longitude: lon, latitude: lat } = chosen;
    enter(this.form, { signAddress, lon, lat });
  });

  protected readonly signSubmit = submission(this.draft, {
    check: () => {
      const { trafficNote, signAddress } = this.fields;
      if (!trafficNote.value.trim()) trafficNote.setValue('');
      const unlocated = () => !signAddress.value && '未定位签到地点，确定提交吗？';
      return this.check.passes(this.form, unlocated);
    },
    read: () => {
      const entered = this.form.getRawValue();
      return {
        workId: this.workId,
        traffic: entered.traffic,
        trafficNote: entered.trafficNote,
        goTime: localDate(entered.goTime).toISOString(),
        signTime: localDate(entered.signTime).toISOString(),
        signImg: entered.fileIdList.at(0),
        signAddress: entered.signAddress || undefined,
        lon: entered.lon || undefined,
        lat: entered.lat || undefined,
      };
    },
    send: (arrival, options) =>
      this.steps.send('/api/wendro/work-sign/engineer/sign', arrival, options),
    // There may be other arrivals: of helpers, or of an earlier visit.
    proof: () =>
      this.steps.proof(this.workId, ({ workSignList = [] }, sent: { signTime: string }) =>
        workSignList.some(({ signTime }) => signTime === Date.parse(sent.signTime)),
      ),
    next: ({ workId }) => this.steps.showResult(workId, 'sign'),
  });
}
