import { Component, inject, input, signal, type OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { overlayClose } from '../../core/pages/overlays';
import { BaiduMapService } from '../../core/place/map.service';
import type { MapPoint } from '../../platform/map/map-kit';
import { MapView } from './map-view';

/** Shows where an engineer signed in; without a position, where the user is. */
@Component({
  selector: 'vek-baidu-map',
  imports: [IonButton, IonButtons, IonContent, IonHeader, IonToolbar, MapView],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><ion-button (click)="close()">关闭</ion-button></ion-buttons>
      </ion-toolbar>
    </ion-header>
    <ion-content [scrollY]="false">
      <app-map id="map_container" controls label="签到位置" [point]="point()" />
    </ion-content>
  `,
})
export class BaiduMap implements OnInit {
  /** In the map service's coordinates. */
  readonly lon = input<string | number>();
  readonly lat = input<string | number>();
  readonly close = overlayClose<never>();

  private readonly map = inject(BaiduMapService);
  protected readonly point = signal<MapPoint | undefined>(undefined);

  async ngOnInit(): Promise<void> {
    const given = mapPoint(this.lon(), this.lat());
    if (given) return this.point.set(given);
    const here = await this.map.getPosInfo().catch(console.error);
    this.point.set(mapPoint(here?.bdLon, here?.bdLat));
  }
}

function mapPoint(lon?: string | number, lat?: string | number): MapPoint | undefined {
  return Number(lon) && Number(lat) ? { lng: Number(lon), lat: Number(lat) } : undefined;
}
