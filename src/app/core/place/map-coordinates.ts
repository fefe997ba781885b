// Used by the gateway too: plain functions, no imports.

/** [longitude, latitude] in degrees. */
export type LonLat = [lon: number, lat: number];

/** Half the axis of the ellipsoid in metres, and its eccentricity squared. */
const a = 6378245;
const ee = 0.006693421622965943;
const xPi = (Math.PI * 3000) / 180;

/** Whether a point lies outside the box around China. */
export function outOfChina(lon: number, lat: number): boolean {
  return !(lon > 73.66 && lon < 135.05 && lat > 3.86 && lat < 53.55);
}

/** Metres between two points of one town. */
export function distance([lon, lat]: LonLat, [otherLon, otherLat]: LonLat): number {
  const degree = 111_320;
  const east = (otherLon - lon) * Math.cos((lat * Math.PI) / 180);
  return degree * Math.hypot(east, otherLat - lat);
}

/** From what phones report to what the map service uses. */
export function wgs84ToBd09(lon: number, lat: number): LonLat {
  return gcj02ToBd09(...wgsToGcj(lon, lat));
}

export function bd09ToWgs84(lon: number, lat: number): LonLat {
  return gcj02ToWgs84(...bd09ToGcj02(lon, lat));
}

/** To the country's official system, whose streets are shifted. */
export function wgsToGcj(lon: number, lat: number): LonLat {
  const [dLon, dLat] = shift(lon, lat);
  return [lon + dLon, lat + dLat];
}

export function gcj02ToWgs84(lon: number, lat: number): LonLat {
  if (outOfChina(lon, lat)) return [lon, lat];
  const [dLon, dLat] = shift(lon, lat);
  return [lon - dLon, lat - dLat];
}

export function gcj02ToBd09(lon: number, lat: number): LonLat {
  const z = Math.hypot(lon, lat) + 0.00002 * Math.sin(lat * xPi);
  const theta = Math.atan2(lat, lon) + 0.000003 * Math.cos(lon * xPi);
  return [z * Math.cos(theta) + 0.0065, z * Math.sin(theta) + 0.006];
}

export function bd09ToGcj02(lon: number, lat: number): LonLat {
  const x = lon - 0.0065;
  const y = lat - 0.006;
  const z = Math.hypot(x, y) - 0.00002 * Math.sin(y * xPi);
  const theta = Math.atan2(y, x) - 0.000003 * Math.cos(x * xPi);
  return [z * Math.cos(theta), z * Math.sin(theta)];
}

function shift(lon: number, lat: number): LonLat {
  const radLat = (lat / 180) * Math.PI;
  const magic = 1 - ee * Math.sin(radLat) ** 2;
  const sqrtMagic = Math.sqrt(magic);
  const dLon = transFormLng(lon - 105, lat - 35);
  const dLat = transFormLat(lon - 105, lat - 35);
  return [
    (dLon * 180) / ((a / sqrtMagic) * Math.cos(radLat) * Math.PI),
    (dLat * 180) / (((a * (1 - ee)) / (magic * sqrtMagic)) * Math.PI),
  ];
}

function transFormLat(x: number, y: number): number {
  return (
    -100 +
    2 * x +
    3 * y +
    0.2 * y * y +
    0.1 * x * y +
    0.2 * Math.sqrt(Math.abs(x)) +
    waves(x, [20, 6], [20, 2]) +
    waves(y, [20, 1], [40, 1 / 3]) +
    waves(y, [160, 1 / 12], [320, 1 / 30])
  );
}

function transFormLng(x: number, y: number): number {
  return (
    300 +
    x +
    2 * y +
    0.1 * x * x +
    0.1 * x * y +
    0.1 * Math.sqrt(Math.abs(x)) +
    waves(x, [20, 6], [20, 2]) +
    waves(x, [20, 1], [40, 1 / 3]) +
    waves(x, [150, 1 / 12], [300, 1 / 30])
  );
}

function waves(at: number, ...terms: [height: number, frequency: number][]): number {
  return terms.reduce(
    (sum, [height, frequency]) => sum + (2 / 3) * height * Math.sin(at * frequency * Math.PI),
    0,
  );
}
