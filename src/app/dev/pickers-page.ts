import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Overlays } from '../core/pages/overlays';
import { UserService } from '../core/session/user.service';
import { PageHeader } from '../shared/pages/page-header';
import { CityPicker } from '../shared/pickers/area/city-picker';
import { CityPickerService } from '../shared/pickers/area/city-picker.service';
import { CorpUserPicker } from '../shared/pickers/corp-user-picker';
import { DepotPicker } from '../shared/pickers/depot-picker';
import { EngineerPicker } from '../shared/pickers/engineer-picker';
import { ItemMultiplePicker } from '../shared/pickers/item-multiple-picker';
import { ItemSinglePicker } from '../shared/pickers/item-single-picker';
import { ModalAnimations } from '../shared/pickers/modal-animations';
import { ServiceBranchPicker } from '../shared/pickers/service-branch-picker';
import { Trials } from './trials';

@Component({
  selector: 'app-dev-pickers',
  imports: [IonContent, PageHeader, Trials],
  template: `
    <ion-header pageTitle="选择控件" />
    <ion-content>
      <app-trials [trials]="pickers" />
    </ion-content>
  `,
})
export class PickersPage {
  private readonly overlays = inject(Overlays);
  private readonly user = inject(UserService);
  private readonly cities = inject(CityPickerService);

  protected readonly pickers = [
    {
      name: '服务网点',
      open: () =>
        this.overlays.openModal(ServiceBranchPicker, {
          serviceCorp: this.user.currentCorp().corpId,
          selectedServiceBranch: { branchId: '31', branchName: '杭州城东服务站' },
        }),
    },
    {
      name: '工程师',
      open: () =>
        this.overlays.openModal(EngineerPicker, {
          forAll: '1',
          engineers: [{ userId: '1002', userName: '陈志强' }],
          exceptEngineerIds: ['1001'],
        }),
    },
    {
      name: '人员',
      open: () => this.overlays.openModal(CorpUserPicker),
    },
    {
      name: '我的服务网点',
      open: () =>
        this.overlays.openModal(ServiceBranchPicker, { userId: this.user.userInfo().userId }),
    },
    {
      name: '库房',
      open: () =>
        this.overlays.openModal(DepotPicker, { tmpDepotId: '502', tmpDepotName: '杭州城东备件库' }),
    },
    { name: '地区', open: () => this.overlays.openModal(CityPicker) },
    {
      name: '地区（到城市）',
      open: () => this.overlays.openModal(CityPicker, { code: '330102', level: 2 }),
    },
    { name: '行政区划', open: () => this.cities.openCityPicker() },
    { name: '行政区划（已选）', open: () => this.cities.openCityPicker('330102') },
    {
      name: '单选列表',
      open: () =>
        this.overlays.openModal(ItemSinglePicker, {
          httpParams: { url: '/api/wms/define-depot/match', method: 'post' },
          pickerName: '库房',
          selectCode: '502',
        }),
    },
    {
      name: '多选列表',
      open: () =>
        this.overlays.openModal(ItemMultiplePicker, {
          url: '/api/uas/protocol/list',
          pickerName: '协议',
        }),
    },
    {
      name: '右侧滑入',
      open: () =>
        this.overlays.openModal(
          CityPicker,
          {},
          {
            cssClass: 'modal-right-fullHeight',
            enterAnimation: ModalAnimations.slideInRightAnimation,
            leaveAnimation: ModalAnimations.slideOutRightAnimation,
          },
        ),
    },
    {
      name: '菜单',
      open: () =>
        this.overlays.openModal(
          CityPicker,
          {},
          {
            cssClass: 'modal-eighty-screen',
            enterAnimation: ModalAnimations.menuEnterAnimation,
            leaveAnimation: ModalAnimations.menuLeaveAnimation,
          },
        ),
    },
  ];
}
