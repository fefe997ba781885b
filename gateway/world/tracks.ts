import { wgs84ToBd09 } from '../../src/app/core/map-coordinates.ts';
import { addressAt } from '../../src/app/platform/map/town.ts';
import { dayOf, startOf } from './days.ts';

/** Where a phone was. */
export interface Position {
  lon: number;
  lat: number;
  /** In the map service's coordinates. */
  bdLon: string;
  bdLat: string;
  /** The accuracy in metres. */
  radius: number;
  addr: string;
  /** "Android", "IOS" or "Web". */
  client: string;
}

/** Corners of the way through the streets, in degrees from where it begins. */
const corners = [
  [0, 0],
  [0, 0.0012],
  [0.0014, 0.0012],
  [0.0014, 0.0028],
  [0.0028, 0.0028],
  [0.0028, 0.0052],
];

/** Two engineers were on their way today. */
export function seededTracks() {
  const now = Date.now();
  const midnight = startOf(dayOf(now));
  const starts = [
    { userId: '1001', lon: 120.1766, lat: 30.2466 },
    { userId: '1002', lon: 120.1976, lat: 30.2516 },
  ];
  return starts.flatMap(({ userId, lon, lat }) =>
    corners.map(([east, north], index) => ({
      userId,
      posTime: Math.round(midnight + ((index + 1) / 8) * (now - midnight)),
      ...positionAt(lon + east, lat + north),
    })),
  );
}

function positionAt(longitude: number, latitude: number): Position {
  const lon = Number(longitude.toFixed(6));
  const lat = Number(latitude.toFixed(6));
  const [lng, bdLat] = wgs84ToBd09(lon, lat);
  const addr = addressAt({ lng, lat: bdLat })?.addr ?? '';
  return { lon, lat, bdLon: `${lng}`, bdLat: `${bdLat}`, radius: 30, addr, client: 'Android' };
}
