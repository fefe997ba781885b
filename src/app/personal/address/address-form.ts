import { Component, computed, inject } from '@angular/core';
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
import { FormValidators } from '../../core/forms/form-validators';
import { live } from '../../core/forms/live';
import { pageLeave } from '../../core/pages/leave-page';
import { MessageService } from '../../core/pages/message.service';
import { once } from '../../core/pages/once';
import { onPageOpen } from '../../core/pages/page-open';
import { BaiduMapService } from '../../core/place/map.service';
import { PageRecord } from '../../core/records/page-record';
import { publish } from '../../core/records/topics';
import { Deliveries } from '../../core/sending/deliveries';
import { hasAll, newIn, nowTrue, type Proof } from '../../core/sending/delivery';
import { submission } from '../../core/sending/submission';
import { path, Server, type CallOptions } from '../../core/server/server';
import { enter, EntryDraft } from '../../shared/forms/entry-draft';
import { FormCheck } from '../../shared/forms/form-check';
import { fillIn } from '../../shared/forms/preset';
import { PageHeader } from '../../shared/pages/page-header';
import { RecordLoading } from '../../shared/pages/record-loading';
import { areaPath, type AreaPath } from '../../shared/pickers/area/area';
import { CityPickerService } from '../../shared/pickers/area/city-picker.service';
import { PickerRow } from '../../shared/rows/picker-row';
import { TextAreaRow } from '../../shared/rows/text-area-row';
import { UserAddressChanged, type UserAddress } from './user-address';

const { atMost, rule } = FormValidators;

const root = '/api/uas/address';
const listPage = '/my/user-info/user-address';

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
              [checked]="live(form.controls.isDefault).value === '1'"
              (ionChange)="setDefault($event.detail.checked)"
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
  private readonly deliveries = inject(Deliveries);
  private readonly messages = inject(MessageService);
  private readonly cityPicker = inject(CityPickerService);
  private readonly map = inject(BaiduMapService);
  private readonly check = inject(FormCheck);

  protected readonly isNew = !!inject(ActivatedRoute).snapshot.data['isNew'];
  private addrId = '';
  protected readonly address = new PageRecord(
    (options) => this.server.get<UserAddress>(root + path`/${this.addrId}`, options),
    (address) => this.fill(address),
  );

  protected readonly form = inject(NonNullableFormBuilder).group({
    area: [areaPath([]), rule('所在地区不能为空！', (area: AreaPath) => !area.districtCode)],
    detail: ['', [rule('详细地址不能为空！'), atMost(30, '详细地址长度需要在1-30个字符之间！')]],
    /** "1", or as the server has it. */
    isDefault: '',
  });
  private readonly draft = new EntryDraft(this.form);
  protected readonly live = live;

  protected readonly areaNames = computed(() => {
    const { provinceName, cityName, districtName } = live(this.form.controls.area).value;
    return provinceName + cityName + districtName;
  });
  protected readonly locationOutline = locationOutline;

  constructor() {
    onPageOpen(({ addrId = '' }) => {
      this.addrId = addrId;
      void this.draft.restore(`address ${addrId}`, { isNew: !addrId });
      if (addrId) void this.address.open();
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
    fillIn(this.form, { area, detail: address.detail, isDefault: address.isDefault });
  }

  protected setDefault(isDefault: boolean): void {
    enter(this.form, { isDefault: isDefault ? '1' : '' });
  }

  protected readonly presentModal = once(async () => {
    const area = await this.cityPicker.pickArea(this.form.getRawValue().area);
    if (area) enter(this.form, { area });
  });

  protected readonly getLocation = once(() => this.messages.loadingWhile(this.locate()));

  private async locate(): Promise<void> {
    const before = this.form.value;
    const here = await this.map.getPosInfo().catch(() => null);
    if (!here) return this.messages.presentToast('获取定位失败，请检查GPS是否正常开启。');
    const { province: provinceName, cityName, district: districtName, street, streetNumber } = here;
    const names = { provinceName, cityName, districtName };
    const reply = await this.server.post<AreaPath>('/api/uas/area/get', names, { tell: true });
    // Whoever didn't want to wait has typed his address meanwhile.
    if (!reply?.data || before !== this.form.value) return;
    enter(this.form, { area: reply.data, detail: districtName + street + streetNumber });
  }

  protected readonly save = submission(this.draft, {
    // Without its record the address would lose what isn't shown.
    check: async () =>
      (this.isNew || !!this.address.data()) && (await this.check.passes(this.form)),
    read: () => {
      const { area, detail, isDefault } = this.form.getRawValue();
      const { provinceCode: province, cityCode: city, districtCode: district } = area;
      return { province, city, district, detail, isDefault };
    },
    send: async (address, options) => {
      const [action, body] = this.isNew
        ? ['add', address]
        : ['update', { addrId: this.addrId, ...address }];
      return (await this.server.post(`${root}/${action}`, body, options)) && true;
    },
    proof: () => (this.isNew ? this.isAdded : this.isChanged),
    // The address may have been deleted on another phone.
    failed: () => publish(UserAddressChanged),
    taken: () => publish(UserAddressChanged),
    next: () => this.leave(listPage),
  });

  private readonly isAdded: Proof<UserAddress, true, unknown> = newIn(
    (_, options) => this.list(options),
    ({ addrIdStr }) => addrIdStr,
    ({ district, detail }, sent) => district === sent.district && detail === sent.detail,
  );
  private readonly isChanged: Proof<object, true, unknown> = nowTrue(async (sent, options) => {
    const address = (await this.list(options))?.find(({ addrIdStr }) => addrIdStr === this.addrId);
    return address && hasAll(address, sent);
  });

  private async list(options: CallOptions): Promise<UserAddress[] | undefined> {
    const reply = await this.server.get<UserAddress[]>(`${root}/list`, options);
    return reply && (reply.data ?? []);
  }

  protected readonly deleteAction = once(async () => {
    if (!(await this.messages.presentConfirm('确定要删除该地址吗？'))) return;
    const { addrId } = this;
    const address = root + path`/${addrId}`;
    const isDeleted = await this.deliveries.run(
      address,
      {},
      async (_, options) => (await this.server.delete(address, options)) && true,
      nowTrue(async (_, options) =>
        (await this.list(options))?.every(({ addrIdStr }) => addrIdStr !== addrId),
      ),
    );
    if (!isDeleted) return;
    this.draft.current.drop();
    publish(UserAddressChanged);
    await this.leave(listPage);
  });
}
