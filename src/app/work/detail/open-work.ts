import { computed, inject, Service, signal } from '@angular/core';
import { Access } from '../../core/access';
import { path, Server } from '../../core/server';
import { UserService } from '../../core/user.service';
import { claimDataItemIdList, workDetailDataItemIdList } from '../config/config-items';
import { DataConfigService, type ServiceConfig } from '../config/data-config.service';
import { WmsConfigItem, WmsConfigService } from '../config/wms-config.service';
import type { WorkDetail } from '../work-record';
import type { WorkContext } from './work-context';

/** The order that the detail page shows, and what its demander has switched on. */
@Service({ autoProvided: false })
export class OpenWork {
  private readonly server = inject(Server);
  private readonly dataConfigService = inject(DataConfigService);
  private readonly wmsConfig = inject(WmsConfigService);
  private readonly userService = inject(UserService);
  private readonly access = inject(Access);

  readonly workId = signal('');
  /** Undefined until it has been loaded. */
  readonly work = signal<WorkDetail | undefined>(undefined);
  readonly isLoading = signal(false);
  /** Undefined until it has come: then each load asks again. */
  private readonly configItem = signal<ServiceConfig | undefined>(undefined);
  private readonly wareApplyConfig = signal(false);
  private readonly wareReplaceCount = signal(0);
  private loads = 0;

  readonly context = computed((): WorkContext => {
    const configItem = this.configItem();
    return {
      userId: this.userService.userInfo().userId,
      corpId: this.userService.currentCorp().corpId,
      can: (right) => this.access.can(right),
      isOn: (item) => !!configItem?.isOn(item),
      wareApplyConfig: this.wareApplyConfig(),
      wareReplaceCount: this.wareReplaceCount(),
    };
  });

  /** One that is open already stays in view while it is loaded again. */
  open(workId: string): void {
    if (workId !== this.workId()) {
      this.workId.set(workId);
      this.work.set(undefined);
      this.configItem.set(undefined);
      this.wareApplyConfig.set(false);
      this.wareReplaceCount.set(0);
    }
    void this.loadData({ busy: false });
  }

  /** Only the reply to the newest request counts. */
  async loadData({ busy = true } = {}): Promise<void> {
    const load = ++this.loads;
    const workId = this.workId();
    this.isLoading.set(true);
    if (!this.configItem()) void this.findConfigItem();
    const reply = await this.server.get<WorkDetail>(
      path`/api/wendro/work-request/detail/${workId}`,
      // While there is nothing to see yet, the page has a spinner of its own.
      { busy: busy && !!this.work() },
    );
    if (load !== this.loads) return;
    this.isLoading.set(false);
    if (!reply?.data) return;
    this.work.set(reply.data);
    void this.findWareConfig(reply.data);
    void this.countReplacedWares(workId);
  }

  /** Changes the order on the page alone, until it is loaded again. */
  change(workId: string, changes: Partial<WorkDetail>): void {
    this.work.update((work) => (work?.workId === workId ? { ...work, ...changes } : work));
  }

  private async findConfigItem(): Promise<void> {
    const workId = this.workId();
    const itemIdList = [...workDetailDataItemIdList, ...claimDataItemIdList];
    const configItem = await this.dataConfigService.getDemanderConfigData(workId, itemIdList);
    if (configItem && workId === this.workId()) this.configItem.set(configItem);
  }

  private async findWareConfig({ workId, demanderCorp }: WorkDetail): Promise<void> {
    const { WORK_ALLOW_WARE_APPLY } = WmsConfigItem;
    const isOn = await this.wmsConfig.getConfigValueByDemander(demanderCorp, WORK_ALLOW_WARE_APPLY);
    if (isOn !== undefined && workId === this.workId()) this.wareApplyConfig.set(isOn);
  }

  private async countReplacedWares(workId: string): Promise<void> {
    const reply = await this.server.get<unknown[] | null>(
      path`/api/wendro/work-ware/replace/list/${workId}`,
    );
    if (reply && workId === this.workId()) this.wareReplaceCount.set(reply.data?.length ?? 0);
  }
}
