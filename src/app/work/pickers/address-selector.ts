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
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { createOutline, refreshOutline } from 'ionicons/icons';
import { MessageService } from '../../core/pages/message.service';
import { once } from '../../core/pages/once';
import { overlayClose, Overlays } from '../../core/pages/overlays';
import { BaiduMapService, type MapPoint, type PosInfo } from '../../core/place/map.service';
import { MapView } from '../../shared/map/map-view';
import { ModalHeader } from '../../shared/pages/modal-header';
import { PickList } from '../../shared/pickers/pick-list';
import { AddressEdit } from './address-edit';
import type { AddressInfo } from './picker-records';

/** After so many failed retries the address may be typed, at once where the phone isn't to be located. */
const maxRetries = 3;

/** Chooses the address where the user is, a place nearby or, where allowed, any text. */
@Component({
  selector: 'app-address-selector',
  imports: [
    IonButton,
    IonContent,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    MapView,
    ModalHeader,
    PickList,
  ],
  template: `
    <ion-header modalTitle [ready]="!!address()" (cancelled)="close()" (confirmed)="ok()" />
    <ion-content [scrollY]="false">
      <app-map [point]="point()" [center]="defaultCenter" />
      <section>
        <ion-list inset>
          <ion-item>
            <ion-label>{{ address() || status() }}</ion-label>
            @if (canEdit()) {
              <ion-button slot="end" fill="clear" aria-label="修改地址" (click)="editAddress()">
                <ion-icon slot="icon-only" [icon]="createOutline" />
              </ion-button>
            }
            <ion-button slot="end" fill="clear" (click)="getPosOnMap()">
              <ion-icon slot="start" [icon]="refreshOutline" />重新定位
            </ion-button>
          </ion-item>
        </ion-list>
        <app-pick-list
          key="point"
          name="text"
          [rows]="surroundingPois()"
          [picked]="{ point: point() }"
          (pick)="selectOtherPoint($event)"
        />
      </section>
    </ion-content>
  `,
  styles: `
    app-map {
      height: 40%;
    }

    section {
      height: 60%;
      overflow-y: auto;
    }

    ion-button {
      min-height: 44px;
      margin: 0;
    }
  `,
})
export class AddressSelector implements OnInit {
  private readonly map = inject(BaiduMapService);
  private readonly messages = inject(MessageService);
  private readonly overlays = inject(Overlays);

  /** Whether the address may be typed from the start. */
  readonly canEditAddress = input(false);
  readonly close = overlayClose<AddressInfo>();

  protected readonly canEdit = linkedSignal(this.canEditAddress);
  private readonly typed = signal('');
  /** The address of the position or of a place near it. If no position is found, a typed address stays. */
  private readonly located = signal('');
  protected readonly address = computed(() => this.typed() || this.located());
  /** Stands where the address is missing. */
  protected readonly status = signal('获取中。。。');

  /** Where the phone was last; choosing a place nearby doesn't change that. */
  private readonly here = signal<PosInfo | undefined>(undefined);
  protected readonly surroundingPois = computed(() =>
    (this.here()?.surroundingPois ?? []).map(({ address, title, point }) => ({
      address: address + title,
      text: `${address}-${title}`,
      point,
    })),
  );
  /** Where the marker stands. */
  protected readonly point = signal<MapPoint | undefined>(undefined);
  protected readonly defaultCenter = { lng: 114.02597366, lat: 22.5460525 };
  private retryCount = 0;

  protected readonly createOutline = createOutline;
  protected readonly refreshOutline = refreshOutline;

  ngOnInit(): void {
    void this.getPosOnMap();
  }

  protected readonly getPosOnMap = once(async () => {
    // What the user enters or chooses meanwhile stays.
    const [typed, located] = [this.typed(), this.located()];
    const isFree = () => this.located() === located;
    try {
      const here = await this.messages.loadingWhile(this.map.getPosInfo());
      if (!here) throw new Error('no position');
      this.here.set(here);
      if (this.typed() === typed) this.typed.set('');
      if (!isFree()) return;
      this.point.set({ lng: Number(here.bdLon), lat: Number(here.bdLat) });
      this.located.set(here.addr);
    } catch (failure) {
      if (isFree()) this.located.set('');
      this.explainFailure((failure as { code?: number }).code === 1);
    }
  });

  private explainFailure(refused: boolean): void {
    const advice = refused ? '获取定位失败，请检查GPS是否正常开启。' : adviceAfter(this.retryCount);
    void this.messages.presentToast(advice, 2000, 'bottom');
    const typing = refused || this.retryCount >= maxRetries;
    if (typing) this.canEdit.set(true);
    if (refused) return this.status.set('获取失败，请打开定位');
    this.status.set(typing ? '获取失败，请填写详细地址' : '获取失败，请重新定位');
    this.retryCount++;
  }

  protected selectOtherPoint({ address, point }: { address: string; point: MapPoint }): void {
    this.typed.set('');
    this.located.set(address);
    this.point.set(point);
  }

  protected readonly editAddress = once(async () => {
    const address = await this.overlays.openModal(
      AddressEdit,
      { addressPre: this.address() },
      { cssClass: 'modal-center-box', backdropDismiss: false },
    );
    if (address) this.typed.set(address);
  });

  protected ok(): void {
    // A place that was never found has no coordinates.
    const { bdLon: longitude = '', bdLat: latitude = '' } = this.here() ?? {};
    this.close({ address: this.address(), longitude, latitude });
  }
}

function adviceAfter(retries: number): string {
  if (!retries) return '获取定位失败，请点击[重新定位]重试。';
  if (retries < maxRetries) return `第${retries}次重试失败，请再次重试，最多${maxRetries}次。`;
  return `${retries > maxRetries ? '' : `第${retries}次`}重试失败，请填写详细地址。`;
}
