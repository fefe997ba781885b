import { wgs84ToBd09 } from '../../src/app/core/place/map-coordinates.ts';
import { addressAt, block } from '../../src/app/platform/map/town.ts';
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

/** From crossing to crossing, counted in blocks to the east and to the north. */
const way = [
  [0, 0],
  [0, 1],
  [1, 1],
  [1, 2],
  [2, 2],
  [2, 4],
];

/** Two engineers were on their way today. */
export function seededTracks() {
  const now = Date.now();
  const midnight = startOf(dayOf(now));
  const starts = [
    { userId: '1001', column: 54_630, row: 16_804 },
    { userId: '1002', column: 54_633, row: 16_809 },
  ];
  return starts.flatMap(({ userId, column, row }) =>
    way.map(([east, north], index) => ({
      userId,
      posTime: Math.round(midnight + ((index + 1) / 8) * (now - midnight)),
      ...positionAt((column + east) * block.lng, (row + north) * block.lat),
    })),
  );
}

function positionAt(lng: number, lat: number): Position {
  // The map's shift is the same all over a town.
  const [shiftedLng, shiftedLat] = wgs84ToBd09(lng, lat);
  return {
    lon: Number((2 * lng - shiftedLng).toFixed(6)),
    lat: Number((2 * lat - shiftedLat).toFixed(6)),
    bdLon: `${lng}`,
    bdLat: `${lat}`,
    radius: 30,
    addr: addressAt({ lng, lat })?.addr ?? '',
    client: 'Android',
  };
}
