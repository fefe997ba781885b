import { Component, computed, effect, inject, signal } from '@angular/core';
import { NonNullableFormBuilder } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { locationOutline } from 'ionicons/icons';
import { FormValidators } from '../../core/form-validators';
import { pageLeave } from '../../core/leave-page';
import { live } from '../../core/live';
import { BaiduMapService } from '../../core/map.service';
import { MessageService } from '../../core/message.service';
import { once } from '../../core/once';
import { onPageOpen } from '../../core/page-open';
import { PageRecord } from '../../core/page-record';
import { path, Server } from '../../core/server';
import { publish } from '../../core/topics';
import { FormCheck } from '../../shared/form-check';
import { PageHeader } from '../../shared/page-header';
import { areaPath, type AreaPath } from '../../shared/pickers/area/area';
import { CityPickerService } from '../../shared/pickers/area/city-picker.service';
import { RecordLoading } from '../../shared/record-loading';
import { PickerRow } from '../../shared/rows/picker-row';
import { TextAreaRow } from '../../shared/rows/text-area-row';
import { UserAddressChanged, type UserAddress } from './user-address';

const { rule } = FormValidators;

/** One postal address: a new one, or one that is changed or deleted. */
@Component({
  selector: 'my-user-address-form',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonIcon,
    IonItem,
    IonList,
    IonToggle,
    PageHeader,
    PickerRow,
    RecordLoading,
    TextAreaRow,
  ],
  template: `
    <ion-header [pageTitle]="isNew ? '添加新地址' : '编辑地址'">
      <ion-buttons slot="end">
        <ion-button strong (click)="save()">保存</ion-button>
      </ion-buttons>
    </ion-header>
    <ion-content>
      @if (!isNew) {
        <app-record-loading [record]="address" />
      }
      @if (isNew || address.data()) {
        <ion-list inset class="form">
          <app-picker-row
            label="选择地区"
            hint=""
            [control]="form.controls.area"
            [text]="areaNames()"
            (pick)="presentModal()"
          />
          <app-text-area-row
            label="详细地址"
            hint="如道路、门牌、小区、楼栋号、单元室等"
            [control]="form.controls.detail"
          >
            <ion-button slot="end" fill="clear" aria-label="定位" (click)="getLocation()">
              <ion-icon slot="icon-only" [icon]="locationOutline" />
            </ion-button>
          </app-text-area-row>
          <ion-item lines="none">
            <ion-toggle
              [checked]="isDefault() === '1'"
              (ionChange)="isDefault.set($event.detail.checked ? '1' : '')"
            >
              设为默认地址
            </ion-toggle>
          </ion-item>
        </ion-list>
        @if (!isNew) {
          <div class="actions">
            <ion-button fill="clear" color="danger" (click)="deleteAction()">删除地址</ion-button>
          </div>
        }
      }
    </ion-content>
  `,
})
export class AddressForm {
  private readonly leave = pageLeave();
  private readonly server = inject(Server);
  private readonly messages = inject(MessageService);
  private readonly cityPicker = inject(CityPickerService);
  private readonly map = inject(BaiduMapService);
  private readonly check = inject(FormCheck);

  protected readonly isNew = !!inject(ActivatedRoute).snapshot.data['isNew'];
  private addrId = '';
  protected readonly address = new PageRecord<UserAddress>((options) =>
    this.server.get(path`/api/uas/address/${this.addrId}`, options),
  );

  protected readonly form = inject(NonNullableFormBuilder).group({
    area: [areaPath([]), rule('所在地区不能为空！', (area: AreaPath) => !area.districtCode)],
    detail: [
      '',
      [
        rule('详细地址不能为空！'),
        rule('详细地址长度需要在1-30个字符之间！', (detail: string) => detail?.length > 30),
      ],
    ],
  });
  /** "1", or as the server has it. */
  protected readonly isDefault = signal('');

  protected readonly areaNames = computed(() => {
    const { provinceName, cityName, districtName } = live(this.form.controls.area).value;
    return provinceName + cityName + districtName;
  });
  protected readonly locationOutline = locationOutline;

  constructor() {
    onPageOpen(({ addrId = '' }) => {
      this.addrId = addrId;
      if (addrId) void this.address.open();
    });
    effect(() => {
      const address = this.address.data();
      if (address) this.fill(address);
    });
  }

  private fill(address: UserAddress): void {
    const area = {
      provinceCode: address.province,
      provinceName: address.provinceName,
      cityCode: address.city,
      cityName: address.cityName,
      districtCode: address.district,
      districtName: address.districtName,
    };
    this.form.setValue({ area, detail: address.detail });
    this.isDefault.set(address.isDefault ?? '');
  }

  protected readonly presentModal = once(async () => {
    const { area } = this.form.controls;
    const chosen = await this.cityPicker.pickArea(area.value);
    if (chosen) area.setValue(chosen);
  });

  protected readonly getLocation = once(() => this.messages.loadingWhile(this.locate()));

  private async locate(): Promise<void> {
    const here = await this.map.getPosInfo().catch(() => null);
    if (!here) return this.messages.presentToast('获取定位失败，请检查GPS是否正常开启。');
    const { province: provinceName, cityName, district: districtName, street, streetNumber } = here;
    const names = { provinceName, cityName, districtName };
    const reply = await this.server.post<AreaPath>('/api/uas/area/get', names, { tell: true });
    if (!reply?.data) return;
    this.form.setValue({ area: reply.data, detail: districtName + street + streetNumber });
  }

  protected readonly save = once(async () => {
    // Without the record it would lose what isn't shown.
    if (!this.isNew && !this.address.data()) return;
    if (!(await this.check.passes(this.form))) return;
    const { area, detail } = this.form.getRawValue();
    const address = {
      province: area.provinceCode,
      city: area.cityCode,
      district: area.districtCode,
      detail,
      isDefault: this.isDefault(),
    };
    const found = () => this.find(address);
    const changed = { addrId: this.addrId, ...address };
    const reply = this.isNew
      ? await this.server.post('/api/uas/address/add', address, { busy: true, found })
      : await this.server.post('/api/uas/address/update', changed, { busy: true });
    if (reply) await this.showList();
  });

  /** The same address a second time is of no use to anybody. */
  private async find({ district, detail }: Pick<UserAddress, 'district' | 'detail'>) {
    const reply = await this.server.get<UserAddress[]>('/api/uas/address/list');
    if (!reply) return undefined;
    const same = (one: UserAddress) => one.district === district && one.detail === detail;
    return reply.data?.find(same) ?? null;
  }

  protected readonly deleteAction = once(async () => {
    if (!(await this.messages.presentConfirm('确定要删除该地址吗？'))) return;
    if (await this.server.delete(path`/api/uas/address/${this.addrId}`, { busy: true }))
      await this.showList();
  });

  private async showList(): Promise<void> {
    await this.leave('/my/user-info/user-address');
    publish(UserAddressChanged);
  }
}
