import { computed, effect, inject, untracked } from '@angular/core';
import { distinctUntilChanged, filter, map } from 'rxjs';
import { Needed } from '../../core/records/needed';
import { Server, type CallOptions } from '../../core/server/server';
import type { Page } from '../../core/server/server-reply';
import { UserService } from '../../core/session/user.service';
import { toMinute } from '../../core/texts/utils';
import { EntryDraft, entriesIn } from '../../shared/forms/entry-draft';
import { formNeeds, underWay } from '../../shared/forms/form-waits';
import { preset } from '../../shared/forms/preset';
import type { Option } from '../../shared/rows/option';
import type { CaseBase, WarrantyStatus } from '../frame/case-lookups';
import type { ServiceBranch } from '../frame/picker-records';
import type { CaseChange, CaseField } from './case-fields';
import { CaseForm } from './case-form';
import {
  changeTraffic,
  newCase,
  ofServiceBranch,
  proposedWarranty,
  warrantyChoice,
} from './case-rules';
import { newCaseChecks } from './new-case';

/** What an engineer's work order tells of the CASE that it becomes. */
interface WorkOrderCasePreset {
  workOrderId?: string;
  isNewBranch?: string;
  serviceBranch?: string;
  serviceBranchName?: string;
  customId?: string;
  customName?: string;
  deviceBranchName?: string;
  serviceRequest?: string;
  bookTime?: string;
  ifBook?: string;
  workType?: string;
  modelId?: string;
  modelName?: string;
  deviceCode?: string;
  serial?: string;
  faultTime?: string;
  reportTime?: string;
  currentTime?: string;
}

const root = '/api/wendro/kl/work-baseinfo';

/** A new CASE while the user fills it in. */
export class NewCaseForm extends CaseForm {
  private readonly server = inject(Server);
  private readonly userInfo = inject(UserService).userInfo;
  readonly draft = new EntryDraft(this.form);

  /** The state of the machines' warranty, and all states that there are. */
  private readonly warranty = new Needed<{ state: string; states: WarrantyStatus[] }>(
    { state: '', states: [] },
    () => this.proposeWarranty(),
  );
  private readonly workType = computed(() => this.entered().workType);
  private readonly machines = computed(() => {
    const { modelId, serials } = this.entered();
    return modelId && serials && `${modelId} ${serials}`;
  });
  private readonly warrantyChoice = computed(() => {
    const { state = '', states = [] } = (this.machines() && this.warranty.value()) || {};
    return warrantyChoice(this.workType(), state, states);
  });
  readonly warrantyNameList = computed((): Option<string>[] =>
    this.warrantyChoice().offered.map(({ id, name }) => ({ value: id, label: name })),
  );
  /** Only while machines are being installed. */
  readonly mayChooseWarranty = computed(() => !!proposedWarranty(this.workType()));

  private readonly order = new Needed<WorkOrderCasePreset>({}, (order) => this.begin(order));
  /** Whose CASE it is, and when it begins. */
  private readonly base = new Needed<CaseBase>({}, ({ currentTime, userId, engineerName }) => {
    const now = toMinute(currentTime);
    this.fill({
      engineerId: userId,
      engineerName,
      currentTime: now,
      faultTime: now,
      reportTime: now,
      planGoTime: now,
      planArriveTime: now,
    });
  });

  constructor() {
    super(newCase, newCaseChecks);
    formNeeds(this.form, async () => (await this.order.isThere()) && this.base.isThere());
    formNeeds(this.form, async () => !this.machines() || this.warranty.isThere());
    // At once: the form may be on its way already when the order tells of its machines.
    this.form.valueChanges
      .pipe(map(this.machines), distinctUntilChanged(), filter(Boolean))
      .subscribe(() => this.warranty.open((options) => this.findWarranty(options)));
    effect(() => {
      this.warrantyChoice();
      untracked(() => this.proposeWarranty());
    });
  }

  /** Begins with what was kept of the form; the server proposes the rest. */
  open(workOrderId = ''): void {
    const restored = this.draft.restore(`case-add ${workOrderId}`, {
      initial: { traffic: 'A', softUpdate: 'N' },
      isNew: !workOrderId,
    });
    this.order.open(async (options) => {
      await restored;
      if (!workOrderId) return {};
      const url = '/api/wendro/kl/atmcase/findWorkOrderById';
      const reply = await this.server.postForm<WorkOrderCasePreset | null>(
        url,
        { workOrderId },
        options,
      );
      return reply && (reply.data ?? {});
    });
  }

  /** Loads the stations; a single one is chosen at once. */
  private async initServiceBranchList(): Promise<void> {
    const query = { pageNum: 1, pageSize: 20 };
    const reply = await this.server.post<Page<ServiceBranch>>(`${root}/queryServiceBranch`, query);
    const branches = reply?.data?.list ?? [];
    if (branches.length !== 1 || this.values.serviceBranch) return;
    const [{ branchId, branchName }] = branches;
    // Entered as the user's choice, so that the draft keeps it with what depends on it.
    this.choose({ serviceBranch: branchId, serviceBranchName: branchName });
  }

  /** With what is known of the work order, if it is about one. */
  private begin(order: WorkOrderCasePreset): void {
    const { workOrderId, serviceBranchName = '' } = order;
    this.base.open(async (options) => {
      const reply = workOrderId
        ? await this.lookups.findEngineer(serviceBranchName, options)
        : await this.lookups.findCaseBase(options);
      if (reply) return reply.data ?? {};
      // Nobody can choose the first engineer: when the server doesn't tell, it is the user.
      const { userId, userName: engineerName } = this.userInfo();
      return { userId, engineerName };
    });
    if (!workOrderId) {
      void underWay(this.fields.serviceBranch, this.initServiceBranchList());
      return;
    }
    const now = toMinute(order.currentTime);
    const reported = toMinute(order.reportTime) || now;
    this.fill({
      workOrderId,
      isNewBranch: order.isNewBranch,
      serviceBranch: order.serviceBranch,
      serviceBranchName,
      customId: order.customId,
      bankCode: order.customId,
      bankName: order.customName,
      deviceBranchName: order.deviceBranchName,
      serviceRequest: order.serviceRequest,
      ifBook: order.ifBook,
      bookTime: toMinute(order.bookTime),
      workType: order.workType,
      modelId: order.modelId,
      modelName: order.modelName,
      deviceCodes: order.deviceCode,
      serials: order.serial,
      currentTime: now,
      planGoTime: now,
      planArriveTime: now,
      faultTime: toMinute(order.faultTime) || reported,
      reportTime: reported,
    });
    if (order.workType === '软件升级') this.fill({ softUpdate: 'Y' });
    if (!this.journey) void underWay(this.fields.traffic, this.findIfExistCase());
  }

  private async findWarranty(options: CallOptions) {
    const { modelId, serials, serviceBranchName } = this.values;
    const device = await this.lookups.findDevice(modelId ?? '', serials ?? '', options);
    const reply =
      device && (await this.lookups.listWarrantyStatus(serviceBranchName ?? '', options));
    const state = device?.data?.warrantyStatus ?? '';
    return reply && { state, states: reply.data ?? [] };
  }

  private proposeWarranty(): void {
    const { chosen } = this.warrantyChoice();
    const { warrantyName } = this.fields;
    if (this.mayChooseWarranty()) preset(warrantyName, chosen);
    else warrantyName.reset(chosen);
  }

  /** Leaves alone whatever the user has entered himself by now. */
  private fill(change: Partial<Record<CaseField, string | null>>): void {
    for (const [name, value] of Object.entries(change)) {
      if (value) preset(this.fields[name as CaseField], value);
    }
  }

  override workTypeChange(): void {
    const { bankCode, workType } = this.values;
    if (!bankCode) {
      this.fields.workType.reset();
      void this.messages.presentToast('请先选择客户名称！');
      return;
    }
    super.workTypeChange();
    if (workType === '设备交接') {
      void this.messages.presentToast(
        '该CASE类型只适用于从其他维保商交接过来的设备，其他设备请选择安装类型！',
      );
    }
  }

  override softUpdateChange(): void {
    if (this.values.softUpdate === 'Y' && !this.values.bankCode) {
      this.fields.softUpdate.setValue('N');
      void this.messages.presentToast('请先选择客户名称！');
    }
    super.softUpdateChange();
  }

  ifBookChange(): void {
    if (this.values.ifBook !== 'Y') this.choose({ bookTime: null });
  }

  override trafficChange(): void {
    this.choose(changeTraffic(this.values, this.values.currentTime));
  }

  async openServiceBranchSelector(): Promise<void> {
    const { serviceBranch, serviceBranchName } = this.values;
    const chosen = await this.selectors.createServiceBranchSelector({
      branchId: serviceBranch ?? '',
      branchName: serviceBranchName ?? '',
    });
    if (!chosen) return;
    const change: CaseChange = chosen.branchId === serviceBranch ? {} : ofServiceBranch;
    this.choose({
      ...change,
      serviceBranch: chosen.branchId,
      serviceBranchName: chosen.branchName,
    });
  }

  /** If the site has another open CASE, the engineer is there already. */
  private async findIfExistCase(): Promise<void> {
    const { bankCode, deviceBranchName: branchName } = this.values;
    if (!bankCode?.trim() || !branchName) return;
    const { journey } = this;
    const fields = { bankCode: bankCode.trim(), branchName };
    const reply = await this.server.postForm<boolean>(`${root}/ifExistCase`, fields);
    // By now the user may have chosen another site, or said how he travels.
    const isPresent = branchName === this.fields.deviceBranchName.value;
    if (reply?.data !== true || !isPresent || journey !== this.journey) return;
    this.choose({ traffic: 'H' });
    this.trafficChange();
  }

  /** What the user himself has said of his way to the site. */
  private get journey(): string {
    const { traffic, trafficNote, planGoTime, planArriveTime } = entriesIn(this.form);
    return [traffic, trafficNote, planGoTime, planArriveTime].filter(Boolean).join();
  }

  protected override siteChosen(): void {
    void underWay(this.fields.traffic, this.findIfExistCase());
  }
}
