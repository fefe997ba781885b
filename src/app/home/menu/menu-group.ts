import { Component, computed, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonNote } from '@ionic/angular/ion-note';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { NavController } from '@ionic/angular/nav-controller';
import { layersOutline } from 'ionicons/icons';
import { countsOf, workListOf, type WorkKind } from '../../core/orders/work-router';
import { MessageService } from '../../core/pages/message.service';
import { onPageOpen, onPageReturn, type PageQuery } from '../../core/pages/page-open';
import { total } from '../../core/records/counters';
import type { Indicator } from '../../core/records/paged-list';
import { CaseService } from '../../ops/frame/case.service';
import { RepairService } from '../../ops/frame/repair.service';
import { ServiceChannel } from '../../ops/frame/service-channel';
import { PageHeader } from '../../shared/pages/page-header';
import { WendroService } from '../../work/wendro.service';

/** A bank for which the maker has an area of its own. */
export interface MenuBank {
  serviceId: string;
  customId: string;
}

const names: Record<WorkKind, string> = {
  work: '单次收费类',
  repair: 'ATM 报修单',
  atmCase: 'ATM CASE',
};

/**
 * Splits a list between the platform's own orders and the maker's repair requests and CASEs; for a
 * bank, which the route names, between the latter two.
 */
@Component({
  selector: 'app-wendro-menu-group, app-kl-orvb-menu-group',
  imports: [
    IonContent,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonNote,
    IonRefresher,
    IonRefresherContent,
    PageHeader,
  ],
  template: `
    <ion-header [pageTitle]="heading()" />
    <ion-content>
      <ion-refresher slot="fixed" (ionRefresh)="doRefresh($event)">
        <ion-refresher-content />
      </ion-refresher>
      <ion-list inset>
        @for (entry of entries(); track entry.kind) {
          <ion-item button detail (click)="open[entry.kind]()">
            <ion-icon slot="start" color="primary" [icon]="layersOutline" />
            <ion-label>{{ names[entry.kind] }}</ion-label>
            <ion-note slot="end">{{ entry.count }}</ion-note>
          </ion-item>
        }
      </ion-list>
    </ion-content>
  `,
})
export class MenuGroup {
  private readonly wendro = inject(WendroService);
  private readonly caseService = inject(CaseService);
  private readonly repairService = inject(RepairService);
  private readonly messages = inject(MessageService);
  private readonly nav = inject(NavController);

  private readonly bank = inject(ActivatedRoute).snapshot.data['bank'] as MenuBank | undefined;
  /** Describes the list; each kind's own page gets it too. */
  private readonly list = signal<PageQuery>({});

  protected readonly names = names;
  protected readonly layersOutline = layersOutline;
  protected readonly entries = computed(() =>
    countsOf(this.list()['key'], {
      work: this.bank ? undefined : this.wendro.workCount(),
      repair: this.repairService.repairCount(),
      atmCase: this.caseService.caseCount(),
    }),
  );
  protected readonly heading = computed(() => {
    const { key, title = '' } = this.list();
    const sum = total(this.entries().map(({ count }) => count));
    const isShown = sum !== undefined && !workListOf(key).withoutTotal;
    return `${title}\u00a0${isShown ? `(${sum})` : ''}`;
  });

  constructor() {
    onPageOpen((query) => this.list.set(query));
    // After a reload, neither the workbench nor the bank's home has counted yet.
    const counted = this.bank ? this.caseService.caseCount() : this.wendro.workCount();
    if (!Object.keys(counted).length) void this.refreshCounts();
    // Nothing else renews the numbers of a bank.
    if (this.bank) onPageReturn(() => void this.refreshCounts());
  }

  protected async doRefresh(pull: Indicator): Promise<void> {
    if (!(await this.refreshCounts())) this.messages.tellLost();
    await pull.target.complete();
  }

  private async refreshCounts(): Promise<boolean> {
    const services = [...(this.bank ? [] : [this.wendro]), this.caseService, this.repairService];
    return (await Promise.all(services.map((counts) => counts.refreshCount()))).every(Boolean);
  }

  protected readonly open: Record<WorkKind, () => void> = {
    work: () => {
      const isForSupplementFiles = String(this.list()['key'] === 'modFile');
      this.goTo('/wendro/work-list', { ...this.list(), isForSupplementFiles });
    },
    repair: () => {
      const serviceId = this.bank?.serviceId ?? Object.values(ServiceChannel).join();
      this.goTo('/kl/work/repair-list', { ...this.list(), serviceId });
    },
    atmCase: () => {
      if (this.list()['key'] === 'modFile') this.goTo('/kl/work/case-pic/list');
      else this.goTo('/kl/work/case-list', { ...this.list(), customId: this.bank?.customId });
    },
  };

  private goTo(page: string, queryParams: PageQuery = {}): void {
    void this.nav.navigateForward(page, { queryParams });
  }
}
