import { environment } from '../../../environments/environment';
import { loadScript } from '../script';
import type { Address, MapPoint, Poi, ShowOnMap, ShowTrack } from './map-kit';

/** What is used of the map service's script. */
interface MapScript {
  Map: new (area: HTMLElement) => {
    addControl(control: object): void;
    addOverlay(marker: object): void;
    /** A place is a point or its name. */
    centerAndZoom(place: MapPoint | string, zoom: number): void;
    clearOverlays(): void;
    enableScrollWheelZoom(): void;
    panTo(point: MapPoint): void;
    setViewport(points: MapPoint[]): void;
  };
  Point: new (lng: number, lat: number) => MapPoint;
  Size: new (width: number, height: number) => object;
  Symbol: new (shape: unknown, style: object) => object;
  Marker: new (
    point: MapPoint,
    options: object,
  ) => {
    addEventListener(event: 'click', run: () => void): void;
    openInfoWindow(window: object): void;
    setLabel(label: object): void;
  };
  InfoWindow: new (content: HTMLElement) => object;
  Polyline: new (points: MapPoint[], look: object) => object;
  Label: new (text: string, options: object) => object;
  Geocoder: new () => {
    getLocation(point: MapPoint, done: (found: Found | null) => void, options: object): void;
  };
  NavigationControl: new () => object;
  ScaleControl: new () => object;
  OverviewMapControl: new () => object;
  MapTypeControl: new () => object;
}

interface Found {
  address: string;
  addressComponents: Record<'province' | 'city' | 'district' | 'street' | 'streetNumber', string>;
  surroundingPois: Poi[];
}

declare const BMap: MapScript;
declare const BMap_Symbol_SHAPE_POINT: unknown;

/** A lost request to the service is never answered. */
const patience = 10_000;

let loading: Promise<void> | undefined;

export async function addressOf({ lng, lat }: MapPoint): Promise<Address | undefined> {
  await load();
  const found = await new Promise<Found | null>((resolve) => {
    setTimeout(() => resolve(null), patience);
    const options = { poiRadius: 500, numPois: 30 };
    new BMap.Geocoder().getLocation(new BMap.Point(lng, lat), resolve, options);
  });
  if (!found) return undefined;
  const { address, addressComponents, surroundingPois } = found;
  const { province, city, district, street, streetNumber } = addressComponents;
  return {
    addr: address,
    province,
    cityName: city,
    district,
    street,
    streetNumber,
    surroundingPois,
  };
}

export async function draw(
  area: HTMLElement,
  { controls }: { controls: boolean },
): Promise<ShowOnMap> {
  const map = await mapIn(area, controls);
  let shown = false;
  return ({ lng, lat }, label) => {
    const point = new BMap.Point(lng, lat);
    // Later points leave the zoom as the user has set it.
    if (shown) map.panTo(point);
    else map.centerAndZoom(point, 18);
    shown = true;
    map.clearOverlays();
    if (label === undefined) return;
    const look = { scale: 1, fillColor: 'red', fillOpacity: 0.8 };
    const marker = new BMap.Marker(point, {
      icon: new BMap.Symbol(BMap_Symbol_SHAPE_POINT, look),
    });
    if (label) marker.setLabel(new BMap.Label(label, { offset: new BMap.Size(20, -10) }));
    map.addOverlay(marker);
  };
}

export async function drawTrack(area: HTMLElement): Promise<ShowTrack> {
  const map = await mapIn(area, true);
  map.centerAndZoom('中国', 5);
  return (marks) => {
    map.clearOverlays();
    if (!marks.length) return;
    const points = marks.map(({ point }) => new BMap.Point(point.lng, point.lat));
    for (const [index, { label, info }] of marks.entries()) {
      const marker = new BMap.Marker(points[index], { enableDragging: true });
      marker.setLabel(new BMap.Label(label, { offset: new BMap.Size(0, 25) }));
      marker.addEventListener('click', () => marker.openInfoWindow(new BMap.InfoWindow(info)));
      map.addOverlay(marker);
    }
    const look = { strokeColor: 'blue', strokeWeight: 8, strokeOpacity: 1 };
    map.addOverlay(new BMap.Polyline(points, look));
    map.setViewport(points);
  };
}

async function mapIn(area: HTMLElement, controls: boolean) {
  await load();
  const map = new BMap.Map(area);
  map.enableScrollWheelZoom();
  if (controls) {
    map.addControl(new BMap.NavigationControl());
    map.addControl(new BMap.ScaleControl());
    map.addControl(new BMap.OverviewMapControl());
    map.addControl(new BMap.MapTypeControl());
  }
  return map;
}

function load(): Promise<void> {
  loading ??= new Promise<void>((resolve, reject) => {
    // The script loads a second one, and calls this when that has come.
    Object.assign(window, { mapLoaded: resolve });
    setTimeout(() => reject(new Error('no map service')), patience);
    const query = `v=2.0&ak=${environment.map_key}&callback=mapLoaded`;
    loadScript(`https://api.map.baidu.com/api?${query}`).catch(reject);
  }).catch((error) => {
    loading = undefined;
    throw error;
  });
  return loading;
}
