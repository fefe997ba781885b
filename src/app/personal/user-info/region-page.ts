import { Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonNote } from '@ionic/angular/ion-note';
import { locationOutline } from 'ionicons/icons';
import { pageLeave } from '../../core/pages/leave-page';
import { once } from '../../core/pages/once';
import { BaiduMapService } from '../../core/place/map.service';
import { tryTwice } from '../../core/sending/delivery';
import { Server, type CallOptions } from '../../core/server/server';
import { UserService } from '../../core/session/user.service';
import { PageHeader } from '../../shared/pages/page-header';
import { areaPath, type AreaPath } from '../../shared/pickers/area/area';
import { CityPickerService } from '../../shared/pickers/area/city-picker.service';

/** What the server has stored of a region. */
interface StoredRegion {
  areaCode: string;
  areaNames: string;
}

/** Where the user is at home: the place where he stands, or one that he picks. */
@Component({
  selector: 'app-select-region',
  imports: [IonContent, IonIcon, IonItem, IonLabel, IonList, IonListHeader, IonNote, PageHeader],
  template: `
    <ion-header pageTitle="选择地区" />
    <ion-content>
      <ion-list-header><ion-label>定位到的位置</ion-label></ion-list-header>
      <ion-list inset>
        <ion-item button [detail]="false" (click)="locationSubmit()">
          <ion-icon slot="start" color="primary" [icon]="locationOutline" />
          <ion-label>{{ located() }}</ion-label>
        </ion-item>
      </ion-list>
      <ion-list inset>
        <ion-item button detail (click)="presentModal()">
          <ion-label>更改地区</ion-label>
          <ion-note slot="end">{{ shown() }}</ion-note>
        </ion-item>
      </ion-list>
    </ion-content>
  `,
})
export class RegionPage {
  private readonly leave = pageLeave();
  private readonly cityPicker = inject(CityPickerService);
  private readonly server = inject(Server);
  private readonly userService = inject(UserService);
  private readonly map = inject(BaiduMapService);

  private readonly position = signal<AreaPath>(areaPath([]));
  private readonly cityInfo = signal<AreaPath>(areaPath([]));
  protected readonly located = computed(() => namesOf(this.position()).join(' '));
  protected readonly shown = computed(() => namesOf(this.cityInfo()).join(''));
  protected readonly locationOutline = locationOutline;

  constructor() {
    void this.locate();
    void this.loadData();
  }

  private async locate(): Promise<void> {
    const here = await this.map.getPosInfo().catch(() => null);
    if (!here) return;
    const { province: provinceName, cityName, district: districtName } = here;
    this.position.set({ ...areaPath([]), provinceName, cityName, districtName });
  }

  private async loadData(): Promise<void> {
    const before = this.cityInfo();
    const options = { needed: true, tell: true };
    const reply = await this.server.get<AreaPath>('/api/uas/account/region', options);
    // The user may have picked another one meanwhile.
    if (reply?.data && before === this.cityInfo()) this.cityInfo.set(reply.data);
  }

  protected readonly locationSubmit = once(async () => {
    const { provinceName, cityName, districtName } = this.position();
    if (!districtName) return;
    this.cityInfo.set(this.position());
    await this.selectRegionSubmit({ provinceName, cityName, districtName, selectType: 1 });
  });

  protected readonly presentModal = once(async () => {
    const cityInfo = await this.cityPicker.pickArea(this.cityInfo());
    if (!cityInfo) return;
    this.cityInfo.set(cityInfo);
    const { provinceCode, cityCode, districtCode } = cityInfo;
    if (!districtCode) return;
    await this.selectRegionSubmit({ provinceCode, cityCode, districtCode, selectType: 2 });
  });

  private async selectRegionSubmit(region: object): Promise<void> {
    const path = '/api/uas/account/updateRegion';
    const store = (options: CallOptions) => this.server.post<StoredRegion>(path, region, options);
    const reply = await tryTwice(store, { busy: true });
    if (!reply?.data) return;
    const { areaCode: regionCode, areaNames: regionName } = reply.data;
    const { provinceName, cityName } = this.cityInfo();
    this.userService.change({ regionCode, regionName, provinceName, cityName });
    await this.leave();
  }
}

function namesOf({ provinceName, cityName, districtName }: AreaPath): string[] {
  return [provinceName, cityName, districtName].filter(Boolean);
}
