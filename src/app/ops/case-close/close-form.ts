import { computed, inject, Service, signal } from '@angular/core';
import type { AbstractControl } from '@angular/forms';
import { live } from '../../core/forms/live';
import { MessageService } from '../../core/pages/message.service';
import { afterPaint } from '../../core/pages/waiting';
import { loadedAhead } from '../../core/records/load-ahead';
import { askLater, Needed } from '../../core/records/needed';
import { PageRecord } from '../../core/records/page-record';
import { FormDraft } from '../../core/sending/form-draft';
import { path, Server, type CallOptions } from '../../core/server/server';
import { enter, entriesIn, type Entries } from '../../shared/forms/entry-draft';
import { formNeeds } from '../../shared/forms/form-waits';
import { fillIn } from '../../shared/forms/preset';
import type { TextMap } from '../frame/options';
import { tellOthersChanges } from '../frame/others-changes';
import { closeAsks, noAsks } from './close-asks';
import type { CaseFinishData, TraceRule } from './close-data';
import { changesOf } from './close-failures';
import { closeFields, initForm } from './close-fields';
import { loadCloseData } from './load-close-data';
import { initMachineList, type MachineProperty } from './machine-property';
import { PhotoGroups } from './photo-groups';

const root = '/api/wendro/kl';

/** What the user has entered himself, to be put back: the rest comes anew. */
interface CloseDraft {
  entered: Entries;
  /** The answers for each machine by its key. */
  machines: Record<string, Entries>;
}

/** What an engineer reports of a CASE to close it. */
@Service({ autoProvided: false })
export class CloseForm {
  private readonly server = inject(Server);
  private readonly messages = inject(MessageService);
  private readonly loadData = loadedAhead(loadCloseData);

  workCode = '';
  readonly record = new PageRecord(
    (options) => this.loadData(this.server, this.workCode, options),
    (data, kept?: CloseDraft) => this.begin(data, kept),
  );
  /** What the server asks for, once it stands in the form. */
  readonly caseDto = signal<CaseFinishData | undefined>(undefined);
  readonly work = computed(() => this.caseDto()?.caseFinishDto ?? {});
  readonly asks = computed(() => {
    const data = this.caseDto();
    return data ? closeAsks(data) : noAsks;
  });

  readonly form = closeFields(() => this.asks());
  readonly machinePropertyList = signal<readonly MachineProperty[]>([]);
  /** What the form holds, for the template. */
  readonly entered = computed(() => live(this.form).getRawValue());
  readonly ifShowModNote = computed(() => changesOf(this.entered(), this.work()).length > 0);

  readonly traceRules = new Needed<readonly TraceRule[]>([]);
  private readonly manMade = new Needed<TextMap>({}, () => this.presetManMade());
  readonly manMadeMap = computed(() => this.manMade.value() ?? {});
  readonly dealWayMap = signal<TextMap>({});
  private readonly appType = new Needed('');
  readonly showManMade = computed(() => {
    const appType = this.appType.value();
    const isFault = !!appType && appType === this.caseDto()?.appTypeFault;
    return isFault && Object.keys(this.manMadeMap()).length > 0;
  });

  /** Photos of the machines, by terminal number. */
  readonly devicePhotos = new PhotoGroups(async (options) => {
    const url = root + path`/atmcase/listPic/${this.workCode}`;
    const reply = await this.server.get<{ atmCode?: string; fileId: string }[] | null>(
      url,
      options,
    );
    return reply && (reply.data ?? []).map(({ atmCode, fileId }) => ({ fileId, group: atmCode }));
  });
  /** Photos of signed papers, by the machines' serial numbers. */
  readonly receiptPhotos = new PhotoGroups(async (options) => {
    const reply = await this.server.post<{ deviceCode?: string; fileId: string }[] | null>(
      `${root}/repair/listFaultRepairPic`,
      { businessId: this.workCode, serviceId: 2 },
      options,
    );
    return (
      reply && (reply.data ?? []).map(({ deviceCode, fileId }) => ({ fileId, group: deviceCode }))
    );
  });

  readonly draft = new FormDraft<CloseDraft>(() => this.caseDto() && this.toDraft());

  constructor() {
    this.form.controls.needOrvbImage.valueChanges.subscribe((answer) =>
      this.devicePhotos.allowChanges(answer === '是'),
    );
    for (const need of [this.traceRules, this.manMade, this.appType]) {
      formNeeds(this.form, () => need.isThere());
    }
    this.manMade.open(askLater((options) => this.listManMade(options)));
    void afterPaint().then(() => this.listDealWay());
  }

  open(workCode: string): Promise<void> {
    const kept = this.draft.open(`case-finish ${workCode}`);
    this.workCode = workCode;
    this.caseDto.set(undefined);
    return this.record.open({ kept });
  }

  /**
   * After a refusal, loads the CASE as somebody else has left it, and tells the user what has changed. What he
   * has entered stays. Gives whether the CASE can still be closed.
   */
  async renew(): Promise<boolean> {
    const { workCode } = this;
    const data = (await loadCloseData(this.server, workCode))?.data;
    const seen = this.caseDto();
    if (!seen || !data || workCode !== this.workCode) return false;
    const known = initForm(seen, this.asks());
    if (subjectOf(data) === subjectOf(seen)) {
      this.caseDto.set(data);
      this.takePartReplace();
      // Otherwise he would have to give a reason for what he hasn't changed himself.
      fillIn(this.form, { serviceRequest: this.work().serviceRequest });
    } else {
      const { goTime, signTime, startTime, endTime } = this.form.getRawValue();
      const { entered, machines } = this.toDraft();
      const times = { goTime, signTime, startTime, endTime };
      this.begin(data, { entered: { ...times, ...entered }, machines });
      void this.messages.presentAlert('CASE的类型或设备已被他人修改，请核对后再提交');
    }
    tellOthersChanges(this.form, known, initForm(data, this.asks()));
    return true;
  }

  /** Where the server knows of replaced parts, there is nothing to choose. */
  private takePartReplace(): void {
    if (this.work().isPartReplace === 'Y') this.form.controls.isPartReplace.setValue('Y');
  }

  private begin(data: CaseFinishData, kept?: CloseDraft): void {
    const machines = initMachineList(data);
    this.caseDto.set(data);
    this.machinePropertyList.set(machines);
    const { needOrvbImage, needReceiptPic } = this.form.controls;
    this.form.reset(initForm(data, this.asks()));
    enter(this.form, kept?.entered ?? {});
    this.takePartReplace();
    for (const { comKey, answers } of machines) enter(answers, kept?.machines[comKey] ?? {});
    allow(needOrvbImage, !data.mustUploadOrvbImageFlag);
    allow(needReceiptPic, !data.mustUploadReceiptPicFlag);

    const { deviceCode } = this.work();
    this.devicePhotos.open(deviceCode ? deviceCode.split(',') : []);
    this.devicePhotos.allowChanges(needOrvbImage.value === '是');
    this.receiptPhotos.open(machines.map(({ serial }) => serial));
    this.traceRules.open((needed) => this.initTraceRule(needed));
    this.presetManMade();
    this.appType.open(askLater((options) => this.findAppTypeAndSerType(options)));
  }

  private async initTraceRule(options: CallOptions) {
    const { workTypeName = '' } = this.work();
    const reply = await this.server.postParts<TraceRule[] | null>(
      `${root}/work-baseinfo/listTraceRule`,
      { workTypeName, traceRequired: this.asks().traceRules },
      options,
    );
    return reply && (reply.data ?? []);
  }

  private async findAppTypeAndSerType(options: CallOptions) {
    const { workTypeName = '', workSubType = '' } = this.work();
    const reply = await this.server.postParts<string | null>(
      `${root}/atmcase/findAppTypeAndSerType`,
      { workType: workTypeName, workSubType: `${workSubType}` },
      options,
    );
    return reply && (reply.data?.split(',')[0] ?? '');
  }

  private async listManMade(options: CallOptions) {
    const url = `${root}/work-baseinfo/listManMade`;
    const reply = await this.server.get<TextMap | null>(url, options);
    return reply && (reply.data ?? {});
  }

  private presetManMade(): void {
    const { manMade } = this.form.controls;
    if (this.manMadeMap()['0'] && !manMade.value) manMade.setValue('0');
  }

  private async listDealWay(): Promise<void> {
    const url = `${root}/work-baseinfo/listDealWay`;
    const reply = await this.server.get<TextMap | null>(url, { needed: true });
    this.dealWayMap.set(reply?.data ?? {});
  }

  private toDraft(): CloseDraft {
    const machines = this.machinePropertyList().map(({ comKey, answers }) => {
      return [comKey, entriesIn(answers)] as const;
    });
    return { entered: entriesIn(this.form), machines: Object.fromEntries(machines) };
  }
}

/** What the rows of the form are made for: the type of the CASE and its machines. */
function subjectOf({ caseFinishDto: work = {}, deviceInfoMap = {} }: CaseFinishData = {}): string {
  return [work.workTypeAllName, work.deviceCode, ...Object.keys(deviceInfoMap)].join();
}

/** Where the server has decided, there is nothing to choose. */
function allow(control: AbstractControl, isAllowed: boolean): void {
  if (isAllowed) control.enable({ emitEvent: false });
  else control.disable({ emitEvent: false });
}
