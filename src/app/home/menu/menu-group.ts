import { Component, computed, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { MessageService } from '../../core/message.service';
import { onPageOpen, onPageReturn, type PageQuery } from '../../core/page-open';
import type { Indicator } from '../../core/paged-list';
import { StartupService } from '../../core/startup.service';
import { CaseService } from '../../ops/frame/case.service';
import { RepairService } from '../../ops/frame/repair.service';
import { ServiceChannel } from '../../ops/frame/service-channel';
import { PageHeader } from '../../shared/page-header';
import { WendroService } from '../../work/wendro.service';
import { MenuEntries, menuHeading } from './menu-entries';
import { kindsOf } from './menu-kinds';

/** A bank for which the maker has an area of its own. */
export interface MenuBank {
  serviceId: string;
  customId: string;
}

/**
 * Splits a list between the platform's own orders and the maker's repair requests and CASEs; for a
 * bank, which the route names, between the latter two.
 */
@Component({
  selector: 'app-wendro-menu-group, app-kl-orvb-menu-group',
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
  private readonly startup = inject(StartupService);
  private readonly messages = inject(MessageService);
  private readonly nav = inject(NavController);

  private readonly bank = inject(ActivatedRoute).snapshot.data['bank'] as MenuBank | undefined;
  /** Describes the list; each kind's own page gets it too. */
  private readonly list = signal<PageQuery>({});
  private readonly kinds = computed(() => kindsOf[this.list()['key'] ?? ''] ?? {});

  protected readonly entries = computed(() => {
    const { work, repair, atmCase } = this.kinds();
    return [
      {
        name: '单次收费类',
        kind: this.bank ? undefined : (work ?? ''),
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
    // The workbench's own numbers follow each step by themselves.
    if (this.bank) onPageReturn(() => void this.refreshCounts());
  }

  protected async doRefresh(pull: Indicator): Promise<void> {
    if (!(await this.refreshCounts())) this.messages.tellLost();
    await pull.target.complete();
  }

  private async refreshCounts(): Promise<boolean> {
    // Without the corporation the server would count none.
    if (!(await this.startup.isCorpKnown())) return false;
    const services = [...(this.bank ? [] : [this.wendro]), this.caseService, this.repairService];
    return (await Promise.all(services.map((counts) => counts.refreshCount()))).every(Boolean);
  }

  private goToSingleCharge(): void {
    const isForSupplementFiles = String(this.list()['key'] === 'modFile');
    this.open('/wendro/work-list', { ...this.list(), isForSupplementFiles });
  }

  private goToAtmRepair(): void {
    const serviceId = this.bank?.serviceId ?? Object.values(ServiceChannel).join();
    this.open('/kl/work/repair-list', { ...this.list(), serviceId });
  }

  private goToAtmCase(): void {
    if (this.list()['key'] === 'modFile') this.open('/kl/work/case-pic/list');
    else this.open('/kl/work/case-list', { ...this.list(), customId: this.bank?.customId });
  }

  private open(page: string, queryParams: PageQuery = {}): void {
    void this.nav.navigateForward(page, { queryParams });
  }
}
