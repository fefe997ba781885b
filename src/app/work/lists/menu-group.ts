import { Component, computed, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { MessageService } from '../../core/message.service';
import { onPageOpen, type PageQuery } from '../../core/page-open';
import type { Indicator } from '../../core/paged-list';
import { CaseService } from '../../ops/frame/case.service';
import { RepairService } from '../../ops/frame/repair.service';
import { ServiceChannel } from '../../ops/frame/service-channel';
import { PageHeader } from '../../shared/page-header';
import { WendroService } from '../wendro.service';
import { MenuEntries, menuHeading } from './menu-entries';
import { kindsOf } from './menu-kinds';

/** Splits a list between the platform's own orders and the maker's repair requests and CASEs. */
@Component({
  selector: 'app-wendro-menu-group',
  imports: [MenuEntries, PageHeader],
  template: `
    <ion-header [pageTitle]="heading()" />
    <ion-content [menuEntries]="entries()" (pulled)="doRefresh($event)" />
  `,
})
export class MenuGroup {
  private readonly wendro = inject(WendroService);
  private readonly caseService = inject(CaseService);
  private readonly repairService = inject(RepairService);
  private readonly messages = inject(MessageService);
  private readonly nav = inject(NavController);

  /** Describes the list; each kind's own page gets it too. */
  private readonly list = signal<PageQuery>({});
  private readonly kinds = computed(() => kindsOf[this.list()['key'] ?? ''] ?? {});

  protected readonly entries = computed(() => {
    const { work, repair, atmCase } = this.kinds();
    return [
      {
        name: '单次收费类',
        kind: work ?? '',
        count: work && this.wendro.workCount()[work],
        open: () => this.goToSingleCharge(),
      },
      {
        name: 'ATM 报修单',
        kind: repair,
        count: repair ? this.repairService.repairCount()[repair] : undefined,
        open: () => this.goToAtmRepair(),
      },
      {
        name: 'ATM CASE',
        kind: atmCase,
        count: atmCase ? this.caseService.caseCount()[atmCase] : undefined,
        open: () => this.goToAtmCase(),
      },
    ].filter(({ kind }) => kind !== undefined);
  });

  protected readonly heading = computed(() =>
    menuHeading(this.list()['title'], this.entries(), this.kinds().total),
  );

  constructor() {
    onPageOpen((query) => this.list.set(query));
    // Opened without the workbench, as by a reload, which has counted nothing yet.
    if (!this.wendro.workRouter.key) void this.refreshCounts();
  }

  protected async doRefresh(pull: Indicator): Promise<void> {
    if (!(await this.refreshCounts())) this.messages.tellLost();
    await pull.target.complete();
  }

  private async refreshCounts(): Promise<boolean> {
    const services = [this.wendro, this.caseService, this.repairService];
    return (await Promise.all(services.map((counts) => counts.refreshCount()))).every(Boolean);
  }

  private goToSingleCharge(): void {
    const isForSupplementFiles = String(this.list()['key'] === 'modFile');
    this.open('/wendro/work-list', { ...this.list(), isForSupplementFiles });
  }

  private goToAtmRepair(): void {
    this.open('/kl/work/repair-list', {
      ...this.list(),
      serviceId: Object.values(ServiceChannel).join(),
    });
  }

  private goToAtmCase(): void {
    if (this.list()['key'] === 'modFile') this.open('/kl/work/case-pic/list');
    else this.open('/kl/work/case-list', this.list());
  }

  private open(page: string, queryParams: PageQuery = {}): void {
    void this.nav.navigateForward(page, { queryParams });
  }
}
