import { Component, computed, inject, signal } from '@angular/core';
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
import { total } from '../../core/counters';
import { MessageService } from '../../core/message.service';
import { onPageOpen, type PageQuery } from '../../core/page-open';
import type { Indicator } from '../../core/paged-list';
import { CaseService, type CaseCount } from '../../ops/frame/case.service';
import { RepairService, type RepairCount } from '../../ops/frame/repair.service';
import { ServiceChannel } from '../../ops/frame/service-channel';
import { PageHeader } from '../../shared/page-header';
import { WendroService, type WorkCount } from '../wendro.service';

/** The numbers of a list by kind; an empty name stands for a kind that is listed without one. */
interface Kinds {
  work?: keyof WorkCount;
  repair?: keyof RepairCount | '';
  atmCase?: keyof CaseCount | '';
  /** Whether the title shows the sum. */
  total?: boolean;
}

const uncounted: Kinds = { repair: '', atmCase: '' };

const kindsOf: Record<string, Kinds | undefined> = {
  serviceTodo: {
    work: 'serviceTodoNum',
    repair: 'serviceTodoNum',
    atmCase: 'serviceTodoNum',
    total: true,
  },
  attention: { work: 'attentionNum' },
  support: { work: 'supportNum' },
  dispatch: { work: 'toDispatchNum', total: true },
  handle: { work: 'toHandleNum', total: true },
  assign: { work: 'toAssignNum', repair: 'toAssignNum', total: true },
  cliam: { work: 'toClaimNum', repair: 'toClaimNum', total: true },
  sign: { work: 'toSignNum', repair: 'toSignNum', atmCase: 'toSignNum', total: true },
  service: { work: 'toServiceNum', repair: 'toServiceNum', atmCase: 'toServiceNum', total: true },
  workFee: { work: 'toFillFeeNum', total: true },
  workReject: { work: 'rejectNum' },
  evaluate: { work: 'toEvaluateNum', total: true },
  all: uncounted,
  today: uncounted,
  finished: uncounted,
  recall: uncounted,
  returned: { repair: '' },
  modFile: { work: 'modFileSingleFeeNum', atmCase: 'modFileAtmCaseNum' },
};

/** Splits a list between the platform's own orders and the maker's repair requests and CASEs. */
@Component({
  selector: 'app-wendro-menu-group',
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
        @for (entry of entries(); track entry.name) {
          <ion-item button detail (click)="entry.open()">
            <ion-icon slot="start" color="primary" [icon]="layersOutline" />
            <ion-label>{{ entry.name }}</ion-label>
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
  protected readonly layersOutline = layersOutline;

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

  protected readonly heading = computed(() => {
    const counted = this.entries().filter(({ kind }) => kind);
    const sum = total(counted.map(({ count }) => count));
    const shown = this.kinds().total && sum !== undefined;
    return `${this.list()['title'] ?? ''}\u00a0${shown ? `(${sum})` : ''}`;
  });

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
