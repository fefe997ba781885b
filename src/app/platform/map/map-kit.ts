import { Capacitor } from '@capacitor/core';
import { environment } from '../../../environments/environment';

/** A point in the map service's own coordinates, BD-09. */
export interface MapPoint {
  lng: number;
  lat: number;
}

/** A place near a point. */
export interface Poi {
  title: string;
  address: string;
  point: MapPoint;
}

export interface Address {
  /** All of it in one text. */
  addr: string;
  province: string;
  cityName: string;
  district: string;
  street: string;
  streetNumber: string;
  /** At most 30 within 500 metres. */
  surroundingPois: Poi[];
}

/** Moves the map to the point, and its marker too when there is a label, even an empty one. */
export type ShowOnMap = (point: MapPoint, label?: string) => void;

/** A place on the way, with its label; a tap on it opens what is told of it. */
export interface TrackMark {
  point: MapPoint;
  label: string;
  info: HTMLElement;
}

/** Shows the places and the line through them, in place of those before. */
export type ShowTrack = (marks: readonly TrackMark[]) => void;

export interface MapKit {
  /** Undefined where no address is known. */
  addressOf(point: MapPoint): Promise<Address | undefined>;
  /** Makes a map in the element, which has its size by then. */
  draw(area: HTMLElement, options: { controls: boolean }): Promise<ShowOnMap>;
  /** Makes a map of the way that somebody went; it shows the whole country at first. */
  drawTrack(area: HTMLElement): Promise<ShowTrack>;
}

/** The map service, or a drawn stand-in for a browser without its key. */
export function loadMapKit(): Promise<MapKit> {
  return environment.map_key || Capacitor.isNativePlatform()
    ? import('./map-service')
    : import('./drawn-map');
}
