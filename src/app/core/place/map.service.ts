import { inject, Service } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { environment } from '../../../environments/environment';
import { localStore } from '../../platform/local-store';
import { loadMapKit, type Address, type Poi } from '../../platform/map/map-kit';
import { Server } from '../server/server';
import { TokenService } from '../server/token.service';
import { distance, outOfChina, wgs84ToBd09 } from './map-coordinates';
import { GeoLocationService, type Position } from './position.service';

export type { MapPoint } from '../../platform/map/map-kit';

/** A position with its address and the places around it, the nearest first. */
export interface PosInfo extends Position, Address {
  /** In the map service's coordinates, as texts. */
  bdLon: string;
  bdLat: string;
}

const reportEvery = 180_000;

/** Where the user is, by address, and its report to the server. */
@Service()
export class BaiduMapService {
  private readonly geoLocation = inject(GeoLocationService);
  private readonly server = inject(Server);
  private readonly tokens = inject(TokenService);
  private readonly client = clientOf(inject(Platform));
  private timer?: ReturnType<typeof setInterval>;

  /** Fails when the phone can't be located; null when a browser's fixed position is no use. */
  async getPosInfo(): Promise<PosInfo | null> {
    if (this.client !== 'Web') return locate(await this.geoLocation.getCurrentPosition());
    const { lon, lat } = environment.fixedBrowserPosition;
    return outOfChina(lon, lat) ? null : locate({ lon, lat, radius: 0 });
  }

  /** Reports the position now, and every three minutes during working hours. */
  uploadLocationInterval(): void {
    clearInterval(this.timer);
    this.timer = setInterval(() => {
      const hour = new Date().getHours();
      if (hour >= 7 && hour < 21) void this.uploadLocation();
    }, reportEvery);
    void this.uploadLocation();
  }

  /** When the user signs out. */
  stopUploading(): void {
    clearInterval(this.timer);
  }

  private async uploadLocation(): Promise<void> {
    // Without a session the server would refuse the report, and the user would be told.
    if (!this.tokens.get().token) return;
    const { session } = this.tokens;
    const here = await this.getPosInfo().catch(() => null);
    // Another user may have signed in meanwhile.
    if (!here || session !== this.tokens.session || outOfChina(here.lon, here.lat)) return;
    const { lon, lat, addr, bdLon, bdLat, radius } = here;
    const { client } = this;
    const place = { lon, lat, addr, bdLon, bdLat, radius, client };
    void this.server.post('/api/pos/position/upload', place, { quiet: true });
    const stored = { lon, lat, bdLon, bdLat, time: new Date() };
    for (const [name, value] of Object.entries(stored)) {
      localStore.set(`current_pos_${name}`, `${value}`);
    }
  }
}

/** A phone's own browser counts as the phone. */
function clientOf(platform: Platform): 'Android' | 'IOS' | 'Web' {
  if (platform.is('android')) return 'Android';
  return platform.is('ios') ? 'IOS' : 'Web';
}

async function locate({ lon, lat, radius }: Position): Promise<PosInfo> {
  const [bdLon, bdLat] = wgs84ToBd09(lon, lat);
  const kit = await loadMapKit();
  const address = await kit.addressOf({ lng: bdLon, lat: bdLat });
  if (!address) throw new Error('getLocation error');
  const away = ({ point }: Poi) => distance([bdLon, bdLat], [point.lng, point.lat]);
  address.surroundingPois.sort((one, other) => away(one) - away(other));
  return { ...address, lon, lat, radius, bdLon: `${bdLon}`, bdLat: `${bdLat}` };
}
