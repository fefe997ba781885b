import { Component, effect, input, signal } from '@angular/core';
import { loadMapKit, type ShowTrack } from '../../platform/map/map-kit';
import { onSized } from '../../shared/map/on-sized';
import type { TrackPoint } from './track-point';

/** A map of the way that somebody went. */
@Component({
  selector: 'app-track-map',
  template: '',
  styles: `
    :host {
      display: grid;
      position: relative;
      place-items: center;
      height: 100%;
      overflow: hidden;
      color: var(--text-muted);
    }

    :host ::ng-deep .track-info {
      color: var(--ion-text-color);
      font-size: var(--text-sm);
      line-height: 1.5;
    }
  `,
})
export class TrackMap {
  readonly points = input<readonly TrackPoint[]>([]);
  private readonly show = signal<ShowTrack | undefined>(undefined);

  constructor() {
    onSized(async (area) => {
      const kit = await loadMapKit();
      const show = await kit.drawTrack(area);
      this.show.set(show);
    });
    effect(() => {
      const marks = this.points().map((point, index) => ({
        point: { lng: Number(point.bdLon), lat: Number(point.bdLat) },
        label: `定位${index}`,
        info: infoOf(point),
      }));
      this.show()?.(marks);
    });
  }
}

/** The map service's windows take markup, so the server's texts go in as text. */
function infoOf({ posTime, lon, lat, addr }: TrackPoint): HTMLElement {
  const info = document.createElement('div');
  info.className = 'track-info';
  const title = document.createElement('strong');
  title.textContent = '定位信息';
  const lines = [`时间：${posTime}`, `经度：${lon}`, `纬度：${lat}`, `地址：${addr}`].map((text) =>
    Object.assign(document.createElement('div'), { textContent: text }),
  );
  info.append(title, ...lines);
  return info;
}
