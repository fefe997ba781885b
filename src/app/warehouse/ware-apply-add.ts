import { Component, computed, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { chevronUp } from 'ionicons/icons';
import { WorkTopics } from '../core/orders/work-order';
import { MessageService } from '../core/pages/message.service';
import { once } from '../core/pages/once';
import { asPage, Overlays } from '../core/pages/overlays';
import { onPageOpen } from '../core/pages/page-open';
import { Needed } from '../core/records/needed';
import { PageRecord } from '../core/records/page-record';
import { publish } from '../core/records/topics';
import { FormDraft } from '../core/sending/form-draft';
import { submission } from '../core/sending/submission';
import { enter } from '../shared/forms/entry-draft';
import { FormCheck } from '../shared/forms/form-check';
import { formNeeds } from '../shared/forms/form-waits';
import { PageHeader } from '../shared/pages/page-header';
import { RecordLoading } from '../shared/pages/record-loading';
import { CityPickerService } from '../shared/pickers/area/city-picker.service';
import { DepotPicker, type Depot } from '../shared/pickers/depot-picker';
import { PickerRow } from '../shared/rows/picker-row';
import { TextAreaRow } from '../shared/rows/text-area-row';
import { TextRow } from '../shared/rows/text-row';
import { FilterEngineerPicker } from '../work/lists/filter-engineer-picker';
import { WareApplyTopics } from './ware-apply';
import { WareApplyChecked } from './ware-apply-checked';
import { WareApplyDraft, type WareApplyEntries } from './ware-apply-draft';
import { WareApplyService } from './ware-apply.service';
import { WareRow } from './ware-row';

const nothing = () => undefined;

const ways = {
  add: {
    title: '新建物料申请',
    load: 'getInitData',
    read: 'newApply',
    send: 'addApply',
    proof: 'isAdded',
    changes: WorkTopics.WorkDetailPageChanged,
    done: '物料申请成功！',
    next: (workId: string) => ['/wendro/work-detail', { workId }] as const,
  },
  edit: {
    title: '修改物料申请',
    load: 'getEdited',
    read: 'editedApply',
    send: 'editApply',
    proof: 'isEdited',
    changes: WareApplyTopics.ViewPageChanged,
    done: '物料申请修改成功等待审核！',
    next: (id: string) => ['/wms/ware-apply-view', { id }] as const,
  },
} as const;

/** Asks the warehouse for the spare parts of an order, or changes what wasn't approved. */
@Component({
  selector: 'app-ware-apply-add',
  imports: [
    IonButton,
    IonCard,
    IonContent,
    IonFooter,
    IonIcon,
    IonLabel,
    IonList,
    IonListHeader,
    IonToolbar,
    PageHeader,
    PickerRow,
    RecordLoading,
    TextAreaRow,
    TextRow,
    WareRow,
  ],
  template: `
    <ion-header [pageTitle]="way.title" />
    <ion-content>
      <app-record-loading [record]="opened" />
      @if (opened.data(); as draft) {
        @let fields = draft.form.controls;
        <ion-list inset class="form">
          <app-picker-row
            label="收货库房"
            required
            hint="请选择库房"
            name="name"
            [control]="fields.receiveDepot"
            (pick)="chooseDepot(draft)"
          />
          <app-picker-row
            label="收货人"
            required
            hint="请选择收货人"
            name="userName"
            [control]="fields.receiver"
            (pick)="selectEngineer(draft)"
          />
          <app-text-row
            label="联系电话"
            required
            hint="请输入联系电话"
            keyboard="tel"
            [control]="fields.receiverPhone"
            (keydown.enter)="submit()"
          />
          <app-picker-row
            label="行政区划"
            required
            hint=""
            name="locate"
            [control]="fields.receiveDistrict"
            (pick)="selectDistrict(draft)"
          />
          <app-text-area-row
            label="详细地址"
            required
            hint="请输入详细地址"
            [control]="fields.receiveAddress"
            [lines]="2"
          />
          <app-text-area-row
            label="申请原因"
            hint="请输入申请原因，申请的物料明细中存在申请数量大于1时，申请理由必填"
            [control]="fields.requestNote"
            [max]="200"
          />
        </ion-list>
        <ion-card>
          <ion-list-header><ion-label>可申请物料列表</ion-label></ion-list-header>
          @for (ware of draft.wares(); track $index) {
            <app-ware-row
              [place]="$index + 1"
              [ware]="ware"
              (changed)="draft.setWareNumber($event, $index)"
            />
          }
          @if (!draft.wares()) {
            <p>无</p>
          }
        </ion-card>
      }
    </ion-content>
    @if (opened.data(); as draft) {
      <ion-footer>
        <ion-toolbar>
          <div class="actions">
            <button type="button" class="chosen" (click)="openCheckedPage(draft)">
              @if (draft.checkNum(); as checkNum) {
                已选物料 <b>{{ checkNum }}</b>
              } @else {
                暂未选物料
              }
              <ion-icon [icon]="chevronUp" />
            </button>
            <ion-button [disabled]="submit.busy()" (click)="submit()">提交</ion-button>
          </div>
        </ion-toolbar>
      </ion-footer>
    }
  `,
  styles: `
    p {
      margin: 0;
      padding: var(--space-3) var(--space-4) var(--space-4);
      color: var(--text-muted);
    }

    .chosen {
      flex: 1;
      min-height: 48px;
      padding: 0 var(--space-1);
      background: none;
      color: var(--ion-text-color);
      font-size: var(--text-md);
      text-align: start;
    }

    .chosen ion-icon {
      margin-inline-start: var(--space-1);
      color: var(--ion-color-primary);
      vertical-align: -2px;
    }
  `,
})
export class WareApplyAdd {
  private readonly service = inject(WareApplyService);
  private readonly messages = inject(MessageService);
  private readonly overlays = inject(Overlays);
  private readonly cityPicker = inject(CityPickerService);
  private readonly check = inject(FormCheck);
  private readonly nav = inject(NavController);

  protected readonly way = ways[inject(ActivatedRoute).snapshot.data['edits'] ? 'edit' : 'add'];
  /** The order that needs the parts, or the request that is changed. */
  private id = '';
  protected readonly opened = new PageRecord(
    (options) => this.service[this.way.load](this.id, options),
    (draft, kept?: WareApplyEntries) => this.begin(draft, kept),
  );
  /**
   * What another depot brings with it. Until that has come, address and wares still belong to the one
   * before; they stay when the server doesn't tell.
   */
  private readonly place = new Needed<() => unknown>(
    () => this.messages.presentToast('未能获取该库房的收货信息，请核对收货人和地址'),
    (take) => take(),
  );
  private readonly stock = new Needed<() => unknown>(nothing, (take) => take());
  private readonly hasOffer = computed(() => !!this.place.value() && !!this.stock.value());
  private readonly background = new FormDraft(() => this.opened.data()?.entries());
  protected readonly chevronUp = chevronUp;

  constructor() {
    onPageOpen(({ workId = '', id = '' }) => {
      this.id = id || workId;
      const kept = this.background.open(`parts request ${this.way.send} ${this.id}`);
      for (const part of [this.place, this.stock]) part.open(async () => nothing);
      void this.opened.open({ kept });
    });
  }

  private begin(draft: WareApplyDraft, kept?: WareApplyEntries): void {
    for (const part of [this.place, this.stock]) formNeeds(draft.form, () => part.isThere());
    if (!kept) return;
    const depot = kept.fields['receiveDepot'];
    // What belongs to the depot may have changed meanwhile.
    if (depot) this.applyDepot(draft, depot as Depot);
    draft.restore(kept);
  }

  protected readonly chooseDepot = once(async (draft: WareApplyDraft) => {
    const { id, name } = draft.form.controls.receiveDepot.value ?? {};
    const inputs = { tmpDepotId: id, tmpDepotName: name };
    const depot = await this.overlays.openModal(DepotPicker, inputs);
    if (depot) this.applyDepot(draft, depot);
  });

  private applyDepot(draft: WareApplyDraft, depot: Depot): void {
    draft.setDepot(depot);
    this.place.open(async (options) => {
      const reply = await this.service.getDepot(depot.id, { ...options, tell: true });
      return reply && (() => reply.data && draft.setPlace(reply.data));
    });
    this.stock.open(async (options) => {
      const telling = { ...options, tell: true };
      const reply = await this.service.getDepotWare(draft.workId, depot.id, telling);
      return reply && (() => draft.setWares(reply.data));
    });
  }

  protected readonly selectEngineer = once(async ({ form }: WareApplyDraft) => {
    const serviceBranch = form.value.receiveDepot?.id;
    if (!serviceBranch) return this.messages.presentToast('请先选择收货库房！');
    const engineer = await this.overlays.openModal(FilterEngineerPicker, { serviceBranch }, asPage);
    if (!engineer) return;
    enter(form, { receiver: engineer, receiverPhone: engineer.mobile });
  });

  protected readonly selectDistrict = once(async ({ form }: WareApplyDraft) => {
    const { areaCode } = form.value.receiveDistrict ?? {};
    const area = await this.cityPicker.openCityPicker(areaCode);
    if (area) enter(form, { receiveDistrict: area });
  });

  protected readonly openCheckedPage = once(async (draft: WareApplyDraft) => {
    const options = { cssClass: 'modal-half-screen' };
    if (await this.overlays.openModal(WareApplyChecked, { draft }, options)) {
      await this.submit();
    }
  });

  protected readonly submit = submission(this.background, {
    check: async () => {
      const draft = this.opened.data();
      const isSeen = this.hasOffer();
      if (!draft || !(await this.check.passes(draft.form))) return false;
      const failure = isSeen ? draft.wareFailure() : '收货信息和物料已更新，请核对后再提交';
      if (failure) void this.messages.presentToast(failure);
      return !failure;
    },
    read: () => this.opened.data()?.[this.way.read]() ?? {},
    send: (apply, options) => this.service[this.way.send](apply, options),
    proof: () => this.service[this.way.proof](this.id),
    // Somebody may have been faster.
    failed: () => publish(this.way.changes),
    taken: () => publish(this.way.changes),
    next: () => {
      void this.messages.presentToast(this.way.done);
      const [page, queryParams] = this.way.next(this.id);
      // In place of this page, so that "back" doesn't lead to the sent form.
      return this.nav.navigateForward(page, { queryParams, replaceUrl: true });
    },
  });
}
