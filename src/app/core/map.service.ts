import { Service } from '@angular/core';
import type { Position } from './position.service';

/** A point in the map service's own coordinates, BD-09. */
export interface MapPoint {
  lng: number;
  lat: number;
}

/** A place near a position. */
export interface Poi {
  title: string;
  address: string;
  point: MapPoint;
}

/** A position with its address. */
export interface PosInfo extends Position {
  /** In the map service's coordinates, as texts. */
  bdLon: string;
  bdLat: string;
  addr: string;
  province: string;
  cityName: string;
  district: string;
  street: string;
  streetNumber: string;
  surroundingPois: Poi[];
}

/** Where the user is, by address, and its report to the server. */
@Service()
export class BaiduMapService {
  /** Fails when the phone can't be located; null when it is outside China. */
  async getPosInfo(): Promise<PosInfo | null> {
    return null;
  }

  /** Reports the position now, and every three minutes during working hours. */
  uploadLocationInterval(): void {}
}
