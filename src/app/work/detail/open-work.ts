import { computed, inject, Service, signal } from '@angular/core';
import { withTimeout } from '../../core/pages/waiting';
import { Needed } from '../../core/records/needed';
import { PageRecord } from '../../core/records/page-record';
import { tryNow } from '../../core/server/next-try';
import type { CallOptions } from '../../core/server/server';
import { Access } from '../../core/session/access';
import { UserService } from '../../core/session/user.service';
import { claimDataItemIdList, workDetailDataItemIdList } from '../config/config-items';
import { DataConfigService, neededConfig } from '../config/data-config.service';
import { WmsConfigItem, WmsConfigService } from '../config/wms-config.service';
import { WareReplaceService } from '../parts-fees/ware-replace.service';
import type { WorkDetail } from '../work-record';
import { WorkSteps } from '../work-steps';
import type { WorkContext } from './work-context';

/** On a bad line the user goes on after this time with what he sees. */
const patience = 5_000;

/** The order that the detail page shows, and what its demander has switched on. */
@Service({ autoProvided: false })
export class OpenWork {
  private readonly steps = inject(WorkSteps);
  private readonly dataConfigService = inject(DataConfigService);
  private readonly wmsConfig = inject(WmsConfigService);
  private readonly replaces = inject(WareReplaceService);
  private readonly userService = inject(UserService);
  private readonly access = inject(Access);

  readonly workId = signal('');
  private readonly record = new PageRecord((options) => this.load(options));
  private renewal?: Promise<void>;
  /** Undefined until it has been loaded. */
  readonly work = this.record.data.asReadonly();
  readonly isLoading = this.record.isLoading.asReadonly();
  /** What the order's demander has switched on. */
  readonly config = neededConfig();
  private readonly wareApplyConfig = new Needed(false);
  private readonly wareReplaceCount = signal<number | undefined>(undefined);

  /**
   * Whether it is known what is switched on; what got lost counts as off. Before that no action is offered:
   * a late one would push the others from under the finger.
   */
  readonly isSettled = computed(() => this.config.isSettled() && this.wareApplyConfig.isSettled());

  readonly context = computed((): WorkContext => {
    const config = this.config.value();
    return {
      userId: this.userService.userId(),
      corpId: this.userService.corpId(),
      can: (right) => this.access.can(right),
      isOn: (item) => !!config?.isOn(item),
      wareApplyConfig: !!this.wareApplyConfig.value(),
      wareReplaceCount: this.wareReplaceCount(),
    };
  });

  /** An order that is already open stays in view while it is loaded again. */
  open(workId: string): void {
    if (workId === this.workId()) return void this.loadData();
    this.workId.set(workId);
    const items = [...workDetailDataItemIdList, ...claimDataItemIdList];
    this.config.open((options) =>
      this.dataConfigService.getDemanderConfigData(workId, items, options),
    );
    this.wareReplaceCount.set(undefined);
    void this.record.open();
  }

  /** Loads the order anew. When one is in view already, this goes on until there is an answer. */
  loadData(options: CallOptions = { needed: !!this.work() }): Promise<void> {
    return this.record.reload(options);
  }

  /** The user pulls. */
  refresh(): Promise<void> {
    void this.config.renew();
    void this.wareApplyConfig.renew();
    return this.loadData({ tell: true });
  }

  /** Loads the order anew, but only waits a few seconds. Gives true, for `whileHere`. */
  async renew(): Promise<true> {
    tryNow();
    this.renewal ??= this.loadData().finally(() => (this.renewal = undefined));
    await withTimeout(this.renewal, patience);
    return true;
  }

  private async load(options: CallOptions): Promise<{ data?: WorkDetail | null } | undefined> {
    const reply = await this.steps.load(this.workId(), options);
    if (!reply?.data) return reply;
    const before = this.work();
    if (!before) this.findWareConfig(reply.data);
    void this.countReplacedWares(reply.data.workId);
    // The server doesn't have the address yet that was picked to claim the order: it stays until then.
    const stands = before?.workStatus === reply.data.workStatus;
    const picked = stands ? before?.acceptAddress : undefined;
    const acceptAddress = reply.data.acceptAddress || picked;
    // A later answer may lack `workFollowList`: the known one stays.
    const { workFollowList = before?.workFollowList } = reply.data;
    return { data: { ...reply.data, acceptAddress, workFollowList } };
  }

  /** Changes the order on the page alone, until it is loaded again. */
  change(workId: string, changes: Partial<WorkDetail>): void {
    this.record.data.update((work) => (work?.workId === workId ? { ...work, ...changes } : work));
  }

  private findWareConfig({ demanderCorp }: WorkDetail): void {
    const { WORK_ALLOW_WARE_APPLY } = WmsConfigItem;
    this.wareApplyConfig.open((options) =>
      this.wmsConfig.getConfigValueByDemander(demanderCorp, WORK_ALLOW_WARE_APPLY, options),
    );
  }

  private async countReplacedWares(workId: string): Promise<void> {
    const list = await this.replaces.list(workId);
    if (list && workId === this.workId()) this.wareReplaceCount.set(list.length);
  }
}
