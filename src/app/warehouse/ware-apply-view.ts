import { Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { MessageService } from '../core/pages/message.service';
import { once } from '../core/pages/once';
import { onPageOpen, type PageQuery } from '../core/pages/page-open';
import { PageRecord } from '../core/records/page-record';
import { onTopic, publish } from '../core/records/topics';
import { Access } from '../core/session/access';
import { UserService } from '../core/session/user.service';
import { Facts } from '../shared/cards/facts';
import { WareApplyItem } from '../shared/cards/ware-apply-item';
import { CardTabs } from '../shared/pages/card-tabs';
import { PageHeader } from '../shared/pages/page-header';
import { RecordLoading } from '../shared/pages/record-loading';
import { WareApplyTopics, type WareApplyInfo } from './ware-apply';
import {
  consignRows,
  mayCancel,
  mayEdit,
  mayReceive,
  reviewRows,
  tabsOf,
} from './ware-apply-state';
import { WareApplyService } from './ware-apply.service';
import { WareLine } from './ware-line';

/** A request for spare parts; how far it has come decides which tabs and actions there are. */
@Component({
  selector: 'app-wware-apply-view',
  imports: [
    CardTabs,
    Facts,
    IonButton,
    IonCard,
    IonContent,
    IonFooter,
    IonToolbar,
    PageHeader,
    RecordLoading,
    WareApplyItem,
    WareLine,
  ],
  template: `
    <ion-header pageTitle="物料申请详情" />
    <ion-content>
      <app-record-loading [record]="info" />
      @if (shown(); as shown) {
        <ion-card><vek-ware-apply-item [wareApply]="shown.apply" /></ion-card>
        <ion-card>
          <app-card-tabs
            [selected]="shown.tab"
            [tabs]="shown.tabs"
            (selectedChange)="selectedTab.set($event)"
          />
          @switch (shown.tab) {
            @case ('applylist') {
              @for (ware of shown.lines; track $index) {
                <app-ware-line [place]="$index + 1" [ware]="ware" />
              }
            }
            @case ('apvinfo') {
              <app-facts [rows]="shown.review" />
            }
            @case ('consigninfo') {
              <app-facts [rows]="shown.consign" />
            }
            @case ('receivelist') {
              @for (ware of shown.sent; track ware.id) {
                <app-ware-line
                  [place]="$index + 1"
                  [receivable]="isCurrent() && mayReceive(ware, shown.apply, user())"
                  [sent]="ware"
                  [ware]="ware"
                  (receive)="receive(shown.apply.id, ware.id)"
                  (view)="signInfo(ware.id)"
                />
              }
              <p>提醒:若申请明细在签收明细中缺失，表示库房缺货，没有实际发货</p>
            }
          }
        </ion-card>
      }
    </ion-content>
    @if (shown(); as shown) {
      @if (isCurrent() && (shown.mayCancel || shown.mayEdit)) {
        <ion-footer>
          <ion-toolbar>
            <div class="actions">
              @if (shown.mayCancel) {
                <ion-button fill="outline" (click)="wareApplyCancel(shown.apply.id)">
                  取消申请
                </ion-button>
              }
              @if (shown.mayEdit) {
                <ion-button (click)="wareApplyEdit(shown.apply.id)">修改申请</ion-button>
              }
            </div>
          </ion-toolbar>
        </ion-footer>
      }
    }
  `,
  styles: `
    p {
      margin: 0 var(--space-4);
      padding: var(--space-3) 0 var(--space-4);
      color: var(--text-muted);
      font-size: var(--text-sm);
      line-height: 1.45;
    }

    app-ware-line + p {
      border-top: 1px solid var(--ion-border-color);
    }
  `,
})
export class WareApplyView {
  private readonly service = inject(WareApplyService);
  private readonly messages = inject(MessageService);
  private readonly nav = inject(NavController);
  private readonly access = inject(Access);
  private readonly userInfo = inject(UserService).userInfo;
  private id = '';

  protected readonly info = new PageRecord<WareApplyInfo>((options) =>
    this.service.getApply(this.id, options),
  );
  /** Until the record is there anew, what has just been done would still be offered. */
  protected readonly isCurrent = signal(true);
  protected readonly selectedTab = signal('applylist');
  protected readonly mayReceive = mayReceive;
  protected readonly user = computed(() => ({
    userId: this.userInfo().userId,
    can: (right: string) => this.access.can(right),
  }));

  protected readonly shown = computed(() => {
    const info = this.info.data();
    const apply = info?.wareApplyDto;
    if (!apply) return undefined;
    const tabs = tabsOf(apply);
    const tab = tabs.find(({ value }) => value === this.selectedTab()) ?? tabs[0];
    return {
      apply,
      tabs,
      tab: tab.value,
      lines: info.wareApplyDetailList ?? [],
      sent: info.wareApplyReceiveDetailDtoList ?? [],
      review: reviewRows(apply, () => this.open('/wendro/work-detail', { workId: apply.workId })),
      consign: consignRows(apply),
      mayCancel: mayCancel(apply, this.user()),
      mayEdit: mayEdit(apply, this.user()),
    };
  });

  constructor() {
    onPageOpen(({ id = '' }) => {
      this.id = id;
      this.selectedTab.set('applylist');
      this.isCurrent.set(true);
      void this.info.open();
    });
    onTopic(WareApplyTopics.ViewPageChanged, () => void this.renew());
  }

  private async renew(): Promise<void> {
    this.isCurrent.set(false);
    await this.info.reload({ needed: true });
    this.isCurrent.set(true);
  }

  protected readonly wareApplyCancel = once(async (id: string) => {
    if (!(await this.messages.presentConfirm('确定取消该物料申请单吗?'))) return;
    const reply = await this.service.cancel(id);
    if (reply) void this.messages.presentToast('取消申请成功！');
    // After a refusal too: someone was faster.
    publish(WareApplyTopics.ViewPageChanged);
  });

  protected wareApplyEdit(id: string): void {
    this.open('/wms/ware-apply-edit', { id });
  }

  protected receive(mainId: string, detailIdList: string): void {
    this.open('/wms/ware-apply-receive', { mainId, detailIdList });
  }

  protected signInfo(id: string): void {
    this.open('/wms/ware-apply-signinfo', { id });
  }

  private open(page: string, queryParams: PageQuery): void {
    void this.nav.navigateForward(page, { queryParams });
  }
}
