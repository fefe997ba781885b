import { Component, computed, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { MessageService } from '../../core/message.service';
import { onPageOpen, onPageReturn, type PageQuery } from '../../core/page-open';
import type { Indicator } from '../../core/paged-list';
import { PageHeader } from '../../shared/page-header';
import { MenuEntries, menuHeading } from '../../work/lists/menu-entries';
import { kindsOf } from '../../work/lists/menu-kinds';
import { ORVB_CUSTOM_ID, ServiceChannel } from '../frame/service-channel';
import { OrvbCaseService } from './orvb-case.service';
import { OrvbRepairService } from './orvb-repair.service';

/** Splits a list of the bank between its repair requests and its CASEs. */
@Component({
  selector: 'app-kl-orvb-menu-group',
  imports: [MenuEntries, PageHeader],
  template: `
    <ion-header [pageTitle]="heading()" />
    <ion-content [menuEntries]="entries()" (pulled)="doRefresh($event)" />
  `,
})
export class OrvbMenuGroup {
  private readonly repairService = inject(OrvbRepairService);
  private readonly caseService = inject(OrvbCaseService);
  private readonly messages = inject(MessageService);
  private readonly nav = inject(NavController);

  /** Describes the list; the pages of both kinds get it too. */
  private readonly list = signal<PageQuery>({});
  private readonly kinds = computed(() => kindsOf[this.list()['key'] ?? ''] ?? {});

  protected readonly entries = computed(() => {
    const { repair, atmCase } = this.kinds();
    return [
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
    // After a reload of the app nothing has been counted yet.
    void this.refreshCounts();
    onPageReturn(() => void this.refreshCounts());
  }

  private async refreshCounts(): Promise<boolean> {
    const services = [this.caseService, this.repairService];
    return (await Promise.all(services.map((counts) => counts.refreshCount()))).every(Boolean);
  }

  protected async doRefresh(pull: Indicator): Promise<void> {
    if (!(await this.refreshCounts())) this.messages.tellLost();
    await pull.target.complete();
  }

  private goToAtmRepair(): void {
    this.open('/kl/work/repair-list', { ...this.list(), serviceId: ServiceChannel.ORVB });
  }

  private goToAtmCase(): void {
    this.open('/kl/work/case-list', { ...this.list(), customId: ORVB_CUSTOM_ID });
  }

  private open(page: string, queryParams: PageQuery): void {
    void this.nav.navigateForward(page, { queryParams });
  }
}
