import { Component, computed, effect, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { NavController } from '@ionic/angular/nav-controller';
import {
  albumsOutline,
  alertCircleOutline,
  arrowUndoOutline,
  buildOutline,
  checkmarkDoneOutline,
  handLeftOutline,
  locationOutline,
  personAddOutline,
  returnDownBackOutline,
  syncOutline,
  todayOutline,
} from 'ionicons/icons';
import { ChosenList } from '../../core/orders/chosen-list';
import { MessageService } from '../../core/pages/message.service';
import { onPageReturn } from '../../core/pages/page-open';
import type { Indicator } from '../../core/records/paged-list';
import { WendroRight } from '../../core/session/right-codes';
import { UserService } from '../../core/session/user.service';
import { Tiles, type Tile, type TileGroup } from '../../shared/cards/tiles';
import { PageHeader } from '../../shared/pages/page-header';
import { OrvbCaseService } from './orvb-case.service';
import { OrvbRepairService } from './orvb-repair.service';

const {
  IS_KL_INTEGRATING,
  WORK_ASSIGN,
  WORK_CLAIM,
  WORK_LOCAL_FINISH,
  WORK_REMOTE_FINISH,
  WORK_SIGN,
} = WendroRight;

/** The ways to the requests and CASEs of the bank that has a repair system of its own. */
@Component({
  selector: 'app-kl-orvb-home',
  imports: [IonContent, IonRefresher, IonRefresherContent, PageHeader, Tiles],
  template: `
    <ion-header pageTitle="Orvb报修" />
    <ion-content>
      <ion-refresher slot="fixed" (ionRefresh)="doRefresh($event)">
        <ion-refresher-content />
      </ion-refresher>
      <app-tiles [groups]="groups()" [numbers]="numbers()" (opened)="open($event)" />
    </ion-content>
  `,
})
export class OrvbHome {
  private readonly repairService = inject(OrvbRepairService);
  private readonly caseService = inject(OrvbCaseService);
  private readonly userService = inject(UserService);
  private readonly messages = inject(MessageService);
  private readonly nav = inject(NavController);
  private readonly chosenList = inject(ChosenList);

  protected readonly groups = computed((): TileGroup[] => [
    {
      name: '工单处理',
      tiles: [
        { name: '派单', icon: personAddOutline, list: 'assign', rights: [WORK_ASSIGN] },
        { name: '接单', icon: handLeftOutline, list: 'cliam', rights: [WORK_CLAIM] },
        { name: '签到', icon: locationOutline, list: 'sign', rights: [WORK_SIGN] },
        {
          name: '服务中',
          icon: buildOutline,
          list: 'service',
          rights: [WORK_LOCAL_FINISH, WORK_REMOTE_FINISH],
        },
        {
          name: '补录失败',
          icon: alertCircleOutline,
          page: '/kl/orvb/bxsend-create-fail/list',
          rights: [IS_KL_INTEGRATING],
        },
      ],
    },
    {
      name: '工单查询',
      tiles: [
        { name: '全部', icon: albumsOutline, list: 'all' },
        { name: '今日工单', icon: todayOutline, list: 'today' },
        {
          name: '处理中',
          icon: syncOutline,
          list: 'serviceTodo',
          show: this.userService.currentCorp().serviceProvider === 'Y',
        },
        { name: '服务完成', icon: checkmarkDoneOutline, list: 'finished' },
        { name: '已退单', icon: returnDownBackOutline, list: 'returned' },
        { name: '已撤单', icon: arrowUndoOutline, list: 'recall' },
      ],
    },
  ]);
  protected readonly numbers = computed(() => ({
    repair: this.repairService.repairCount(),
    atmCase: this.caseService.caseCount(),
  }));

  constructor() {
    this.repairService.clearCount();
    this.caseService.clearCount();
    effect(() => {
      if (this.userService.isKlIntegrating()) void this.refreshCounts();
    });
    onPageReturn(() => void this.refreshCounts());
  }

  private async refreshCounts(): Promise<boolean> {
    const services = this.userService.isKlIntegrating()
      ? [this.caseService, this.repairService]
      : [];
    return (await Promise.all(services.map((counts) => counts.refreshCount()))).every(Boolean);
  }

  protected async doRefresh(pull: Indicator): Promise<void> {
    if (!(await this.refreshCounts())) this.messages.tellLost();
    await pull.target.complete();
  }

  protected open({ list, page = '/kl/orvb/menu-group' }: Tile): void {
    void this.nav.navigateForward(page, {
      queryParams: list && this.chosenList.getWorkRouter(list),
    });
  }
}
