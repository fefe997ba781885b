import {
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  signal,
  type OnInit,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonCard } from '@ionic/angular/ion-card';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { MessageService } from '../../core/pages/message.service';
import { once } from '../../core/pages/once';
import { asPage, overlayClose, Overlays } from '../../core/pages/overlays';
import { PagedList } from '../../core/records/paged-list';
import { Server, type CallOptions } from '../../core/server/server';
import type { Page } from '../../core/server/server-reply';
import { NumberInput } from '../../shared/controls/number-input';
import { PagedContent } from '../../shared/lists/paged-content';
import { ModalHeader } from '../../shared/pages/modal-header';
import { DepotPicker } from '../../shared/pickers/depot-picker';
import { ModalAnimations } from '../../shared/pickers/modal-animations';
import { WmsConfigItem, WmsConfigService } from '../config/wms-config.service';
import { StockFilter } from './stock-filter';
import type { WareFilter, WarePart, WareRealtime } from './ware-records';

/** Whose stock is offered. */
const sources = {
  /** What has come in for the order. */
  '1': '/api/wms/ware-realtime/good-ware/work-apply',
  /** What any order may take from the depot. */
  '2': '/api/wms/ware-realtime/good-ware/depot/work-can-use',
  /** The depot's stock, where parts aren't requested for single orders. */
  '3': '/api/wms/ware-realtime/depot-query',
};

/** Chooses a part from stock, and how many of it. */
@Component({
  selector: 'app-ware-selector',
  imports: [
    IonButton,
    IonButtons,
    IonCard,
    IonItem,
    IonLabel,
    IonRefresherContent,
    IonSegment,
    IonSegmentButton,
    ModalHeader,
    NumberInput,
    PagedContent,
  ],
  template: `
    <ion-header confirmText="" [modalTitle]="title()" (cancelled)="close()">
      <ion-buttons slot="end">
        <ion-button (click)="showFilter()">筛选</ion-button>
      </ion-buttons>
      <ion-item button detail lines="none" (click)="chooseDepot()">
        <ion-label><span>所在库房：</span>{{ depot().name }}</ion-label>
      </ion-item>
    </ion-header>
    <ion-content [pagedList]="wares">
      <ion-refresher-content pullingText="下拉刷新" refreshingText="加载中..." />
      @if (applyType() !== '3') {
        <ion-segment
          [swipeGesture]="false"
          [value]="applyType()"
          (ionChange)="applyTypeChange($event.detail.value === '1' ? '1' : '2')"
        >
          <ion-segment-button value="1"><ion-label>工单申请</ion-label></ion-segment-button>
          <ion-segment-button value="2"><ion-label>库房</ion-label></ion-segment-button>
        </ion-segment>
      }
      @for (ware of wareList(); track ware.row) {
        @let chosen = ware.row === checked()?.row;
        <ion-card [class.on]="chosen" (click)="checkCard(ware.row)">
          <article class="record">
            <header>
              <h2>
                {{ ware.row.wareName }}
                <small>{{ ware.row.brandName }} {{ ware.row.modelName }}</small>
              </h2>
              @if (chosen) {
                <ion-button (click)="addWare()">添加</ion-button>
              }
            </header>
            @if (ware.row.specName) {
              <span class="wide">物料规格：{{ ware.row.specName }}</span>
            }
            <span class="wide">物料状态：{{ ware.row.statusName }}</span>
            <span class="wide">序列号：{{ ware.row.sn }}</span>
            <span class="wide">入库日期：{{ ware.row.incomeTime }}</span>
            <footer>
              <span>
                可用数量：<b>{{ ware.balance }}</b>
              </span>
              <vek-number-input
                [maxNumber]="ware.balance"
                [number]="chosen ? checked()?.quantity : 0"
                (click)="$event.stopPropagation()"
                (complete)="setPartNumber(ware.row, $event)"
              />
            </footer>
          </article>
        </ion-card>
      }
    </ion-content>
  `,
  styles: `
    ion-header ion-item {
      --min-height: 44px;
      border-top: 0.55px solid var(--ion-border-color);

      span {
        color: var(--text-muted);
      }
    }

    ion-segment {
      background: var(--ion-item-background);
    }

    .on {
      outline: 2px solid var(--ion-color-primary);
      outline-offset: -2px;
    }

    small {
      display: inline-block;
      color: var(--text-muted);
      font-size: var(--text-sm);
      font-weight: 400;
      word-spacing: 0;
    }

    header ion-button {
      --border-radius: var(--radius-control);
      min-width: 72px;
      min-height: 44px;
      margin: -8px -6px -8px 0;
      font-weight: 600;
    }

    footer {
      display: flex;
      align-items: center;
      justify-content: space-between;
      margin-top: calc(-1 * var(--space-2));
    }

    b {
      color: var(--ion-text-color);
      font-size: var(--text-lg);
    }
  `,
})
export class WareSelector implements OnInit {
  private readonly server = inject(Server);
  private readonly messages = inject(MessageService);
  private readonly overlays = inject(Overlays);
  private readonly wmsConfig = inject(WmsConfigService);

  readonly workId = input.required<string>();
  readonly demanderCorp = input('');
  readonly depotId = input('');
  readonly depotName = input('');
  /** The parts that were chosen before: there are that many fewer. */
  readonly replaceList = input<readonly WarePart[]>([]);
  readonly title = input('');
  readonly close = overlayClose<WarePart>();

  protected readonly depot = linkedSignal(() => ({ id: this.depotId(), name: this.depotName() }));
  protected readonly applyType = signal<keyof typeof sources>('3');
  private isSourceKnown = false;
  private params: WareFilter | { enabled: 'Y' } = { enabled: 'Y' };

  protected readonly wares = new PagedList<WareRealtime>(async (pager, options) => {
    if (!this.isSourceKnown && pager.pageNum === 1) await this.findSource(options);
    const query = {
      workId: this.workId(),
      depotId: this.depot().id,
      minType: 100,
      status: 1,
      ...this.params,
      ...pager,
    };
    const source = sources[this.applyType()];
    const reply = await this.server.post<Page<WareRealtime> | WareRealtime[] | null>(
      source,
      query,
      options,
    );
    return reply && { data: Array.isArray(reply.data) ? { list: reply.data } : reply.data };
  });
  /** What is left of each row. */
  protected readonly wareList = computed(() =>
    this.wares
      .rows()
      .map((row) => ({ row, balance: row.availBalance - this.chosenOf(row) }))
      .filter(({ balance }) => balance >= 1),
  );
  protected readonly checked = signal<{ row: WareRealtime; quantity: number } | undefined>(
    undefined,
  );

  ngOnInit(): void {
    this.reload();
  }

  private reload(): void {
    this.checked.set(undefined);
    void this.wares.reload({ clear: true, tell: true });
  }

  /** After a refusal the depot's stock is offered, and the next loading asks again. */
  private async findSource(options: CallOptions): Promise<void> {
    const item = WmsConfigItem.WORK_ALLOW_WARE_APPLY;
    const isOn = await this.wmsConfig.getConfigValueByDemander(this.demanderCorp(), item, options);
    if (isOn === undefined || this.isSourceKnown) return;
    this.isSourceKnown = true;
    this.applyType.set(isOn ? '1' : '3');
  }

  private chosenOf({ bookId, sid }: WareRealtime): number {
    return this.replaceList()
      .filter((part) => (bookId && part.bookId === bookId) || (sid && part.sid === sid))
      .reduce((sum, { quantity }) => sum + quantity, 0);
  }

  protected applyTypeChange(applyType: '1' | '2'): void {
    this.applyType.set(applyType);
    this.reload();
  }

  protected readonly chooseDepot = once(async () => {
    const { id, name } = this.depot();
    const depot = await this.overlays.openModal(
      DepotPicker,
      { tmpDepotId: id, tmpDepotName: name },
      asPage,
    );
    if (depot) this.depot.set(depot);
    // Even if the user keeps the depot, since its stock may have changed.
    this.reload();
  });

  protected readonly showFilter = once(async () => {
    const params = await this.overlays.openModal(
      StockFilter,
      {},
      {
        cssClass: 'modal-right-fullHeight',
        enterAnimation: ModalAnimations.slideInRightAnimation,
        leaveAnimation: ModalAnimations.slideOutRightAnimation,
      },
    );
    if (!params) return;
    this.params = params;
    this.reload();
  });

  protected checkCard(row: WareRealtime): void {
    if (row !== this.checked()?.row) this.checked.set({ row, quantity: 1 });
  }

  /** Sets the quantity. The first tap on a stepper also chooses its card, with at least one piece. */
  protected setPartNumber(row: WareRealtime, quantity: number): void {
    const isChecked = row === this.checked()?.row;
    this.checked.set({ row, quantity: isChecked ? quantity : Math.max(1, quantity) });
  }

  protected addWare(): void {
    const checked = this.checked();
    if (!checked) return;
    const { row, quantity } = checked;
    if (quantity < 1) void this.messages.presentToast('数量不得为0');
    else this.close({ ...row, quantity, workId: this.workId() });
  }
}
