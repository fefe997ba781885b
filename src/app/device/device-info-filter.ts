import { Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { refreshOutline } from 'ionicons/icons';
import { MessageService } from '../core/pages/message.service';
import { once } from '../core/pages/once';
import { onPageOpen } from '../core/pages/page-open';
import { DateRange } from '../shared/filter/date-range';
import { PageHeader } from '../shared/pages/page-header';
import type { CustomCorp, DemanderCorp } from '../work/pickers/picker-records';
import { WorkSelectorService } from '../work/pickers/work-selector.service';
import { CriterionRow } from './criterion-row';
import type { DeviceArchiveQuery } from './device-archive';
import { DeviceInfoTrans } from './device-info-trans';

/** The empty values of a criterion that is taken back; a class takes brand and model with it. */
const noModel = { brandId: null, brandName: '', modelId: null, modelName: '' };
const noClass = {
  ...noModel,
  largeClassId: null,
  largeClassName: null,
  smallClassId: null,
  smallClassName: null,
};
const noCustomer = { customId: null };
const noDemander = { ...noClass, ...noCustomer, demanderCorp: null };

/** Finds machines in the archive. */
@Component({
  selector: 'app-device-info-filter',
  imports: [
    CriterionRow,
    DateRange,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonIcon,
    IonInput,
    IonItem,
    IonList,
    IonToolbar,
    PageHeader,
  ],
  template: `
    @let query = device();
    <ion-header pageTitle="">
      <ion-buttons slot="end">
        <ion-button aria-label="重置" (click)="reset()">
          <ion-icon slot="icon-only" [icon]="refreshOutline" />
        </ion-button>
      </ion-buttons>
    </ion-header>
    <ion-content>
      <ion-list inset class="form">
        <app-criterion-row
          label="委托商"
          [value]="demanderCorpInfo()?.name"
          (pick)="openDemanderCorpSelector()"
          (cleared)="cancelDemander()"
        />
        <app-criterion-row
          label="设备类型"
          [value]="className()"
          (pick)="openDeviceClassSelector()"
          (cleared)="change(noClass)"
        />
        <app-criterion-row
          label="品牌型号"
          [value]="modelName()"
          (pick)="openDeviceBrandSelector()"
          (cleared)="change(noModel)"
        />
        <app-criterion-row
          label="客户名称"
          [value]="customCorpInfo()?.name"
          (pick)="openCustomSelector()"
          (cleared)="cancelCustom()"
        />
        @if (branchName(); as name) {
          <app-criterion-row
            label="设备网点"
            [fixed]="true"
            [value]="name"
            (cleared)="cancelBranch()"
          />
        }
        <ion-item>
          <ion-input
            label="出厂序列号"
            placeholder="可输入出厂序列号"
            [maxlength]="50"
            [value]="query.serial"
            (ionInput)="change({ serial: $event.detail.value ?? '' })"
          />
        </ion-item>
        <app-date-range
          label="保修到期日"
          [start]="query.warrantyEndDateStart"
          [end]="query.warrantyEndDateEnd"
          (startChange)="change({ warrantyEndDateStart: $event ?? undefined })"
          (endChange)="change({ warrantyEndDateEnd: $event ?? undefined })"
        />
      </ion-list>
    </ion-content>
    <ion-footer>
      <ion-toolbar>
        <div class="actions"><ion-button (click)="formSubmit()">查询</ion-button></div>
      </ion-toolbar>
    </ion-footer>
  `,
})
export class DeviceInfoFilter {
  private readonly corpSelectorService = inject(WorkSelectorService);
  private readonly messages = inject(MessageService);
  private readonly nav = inject(NavController);
  private readonly trans = inject(DeviceInfoTrans);

  protected readonly device = signal<DeviceArchiveQuery>({});
  protected readonly demanderCorpInfo = signal<DemanderCorp | undefined>(undefined);
  protected readonly customCorpInfo = signal<CustomCorp | undefined>(undefined);
  protected readonly branchName = signal('');

  protected readonly className = computed(() => {
    const { largeClassName, smallClassName } = this.device();
    return [largeClassName, smallClassName].filter(Boolean).join(' ');
  });
  protected readonly modelName = computed(() => {
    const { brandName, modelName } = this.device();
    return [brandName, modelName].filter(Boolean).join(' ');
  });
  protected readonly noClass = noClass;
  protected readonly noModel = noModel;
  protected readonly refreshOutline = refreshOutline;

  constructor() {
    // From a branch the user comes to its machines.
    onPageOpen(({ branchId, branchName = branchId }) => {
      this.reset();
      if (!branchId) return;
      this.change({ branchId });
      this.branchName.set(branchName ?? '');
    });
  }

  protected change(part: DeviceArchiveQuery): void {
    this.device.update((query) => ({ ...query, ...part }));
  }

  protected cancelCustom(): void {
    this.customCorpInfo.set(undefined);
    this.change(noCustomer);
  }

  protected cancelDemander(): void {
    this.demanderCorpInfo.set(undefined);
    this.customCorpInfo.set(undefined);
    this.change(noDemander);
  }

  protected cancelBranch(): void {
    this.branchName.set('');
    this.change({ branchId: null });
  }

  protected reset(): void {
    this.demanderCorpInfo.set(undefined);
    this.customCorpInfo.set(undefined);
    this.branchName.set('');
    this.device.set({});
  }

  protected readonly openDemanderCorpSelector = once(async () => {
    const demander = await this.corpSelectorService.createDemanderSelector(this.demanderCorpInfo());
    if (!demander) return;
    this.demanderCorpInfo.set(demander);
    this.change({ demanderCorp: demander.id });
  });

  protected readonly openDeviceClassSelector = once(async () => {
    const corpId = this.demanderCorpInfo()?.id;
    if (!corpId) return this.messages.presentToast('请先选择委托商！');
    const { largeClassId, largeClassName } = this.device();
    const chosen = await this.corpSelectorService.createDeviceClassSelector(
      { largeClassId: largeClassId ?? undefined, largeClassName: largeClassName ?? undefined },
      { corpId, canChooseHeader: true },
    );
    if (!chosen) return;
    // A large class may have been chosen alone.
    const { smallClassId = '', smallClassName } = chosen;
    this.change({
      ...chosen,
      smallClassId: smallClassId || undefined,
      smallClassName: smallClassId ? smallClassName : undefined,
    });
  });

  protected readonly openDeviceBrandSelector = once(async () => {
    const { smallClassId, brandId, modelId, modelName } = this.device();
    if (!smallClassId) return this.messages.presentToast('请先选择设备小类！');
    const chosen = await this.corpSelectorService.createDeviceBrandQuerySelector(
      {
        smallClassId,
        demanderCorp: this.demanderCorpInfo()?.id,
        brandId: brandId ?? undefined,
        modelId: modelId ?? undefined,
        modelName,
      },
      { canChooseHeader: true },
    );
    if (!chosen) return;
    const { brandId: brand, brandName, modelId: model, modelName: name } = chosen;
    this.change({
      brandId: brand,
      brandName,
      modelId: model || undefined,
      modelName: model ? name : undefined,
    });
  });

  protected readonly openCustomSelector = once(async () => {
    const demanderCorp = this.demanderCorpInfo()?.id;
    if (!demanderCorp) return this.messages.presentToast('请先选择委托商！');
    const customer = await this.corpSelectorService.createCustomerSelector(
      { ...this.customCorpInfo(), demanderCorp },
      { isForQuery: true },
    );
    if (!customer) return;
    this.customCorpInfo.set(customer);
    this.change({ customId: customer.customId });
  });

  protected readonly formSubmit = once(async () => {
    const { warrantyEndDateStart: start, warrantyEndDateEnd: end } = this.device();
    if (start && end && start > end) {
      return this.messages.presentToast('起始日期不能大于结束日期！');
    }
    this.trans.query = this.device();
    await this.nav.navigateForward('/device/device-list');
  });
}
