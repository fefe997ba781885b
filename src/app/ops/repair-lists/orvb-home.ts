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
import { total } from '../../core/counters';
import { MessageService } from '../../core/message.service';
import { onPageReturn } from '../../core/page-open';
import type { Indicator } from '../../core/paged-list';
import { WendroRight } from '../../core/right-codes';
import { UserService } from '../../core/user.service';
import { workRouterOf } from '../../core/work-router';
import { PageHeader } from '../../shared/page-header';
import { Tiles, type Tile, type TileGroup } from '../../shared/tiles';
import { OrvbCaseService } from './orvb-case.service';
import { OrvbRepairService } from './orvb-repair.service';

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
      <app-tiles [groups]="groups()" (opened)="open($event)" />
    </ion-content>
  `,
})
export class OrvbHome {
  private readonly repairService = inject(OrvbRepairService);
  private readonly caseService = inject(OrvbCaseService);
  private readonly userService = inject(UserService);
  private readonly messages = inject(MessageService);
  private readonly nav = inject(NavController);

  protected readonly groups = computed((): TileGroup[] => {
    const repair = this.repairService.repairCount();
    const atmCase = this.caseService.caseCount();
    return [
      {
        name: '工单处理',
        tiles: [
          {
            name: '派单',
            icon: personAddOutline,
            list: 'assign',
            rights: [WendroRight.WORK_ASSIGN],
            count: repair.toAssignNum,
          },
          {
            name: '接单',
            icon: handLeftOutline,
            list: 'cliam',
            rights: [WendroRight.WORK_CLAIM],
            count: repair.toClaimNum,
          },
          {
            name: '签到',
            icon: locationOutline,
            list: 'sign',
            rights: [WendroRight.WORK_SIGN],
            count: total([repair.toSignNum, atmCase.toSignNum]),
          },
          {
            name: '服务中',
            icon: buildOutline,
            list: 'service',
            rights: [WendroRight.WORK_LOCAL_FINISH, WendroRight.WORK_REMOTE_FINISH],
            count: total([repair.toServiceNum, atmCase.toServiceNum]),
          },
          {
            name: '补录失败',
            icon: alertCircleOutline,
            page: '/kl/orvb/bxsend-create-fail/list',
            rights: [WendroRight.IS_KL_INTEGRATING],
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
            count: total([repair.serviceTodoNum, atmCase.serviceTodoNum]),
          },
          { name: '服务完成', icon: checkmarkDoneOutline, list: 'finished' },
          { name: '已退单', icon: returnDownBackOutline, list: 'returned' },
          { name: '已撤单', icon: arrowUndoOutline, list: 'recall' },
        ],
      },
    ];
  });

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
    const queryParams = list ? { ...workRouterOf(list) } : {};
    void this.nav.navigateForward(page, { queryParams });
  }
}
