// Used by the gateway and the browser tests too: imports of types alone.
import type { Address, MapPoint, Poi } from './map-kit';

/** Province, city, district and its centre, as maps name them. */
export const districts: readonly [string, string, string, number, number][] = [
  ['浙江省', '杭州市', '上城区', 120.196, 30.259],
  ['浙江省', '杭州市', '拱墅区', 120.148, 30.325],
  ['浙江省', '杭州市', '西湖区', 120.136, 30.265],
  ['浙江省', '杭州市', '滨江区', 120.218, 30.214],
  ['浙江省', '杭州市', '萧山区', 120.271, 30.19],
  ['浙江省', '杭州市', '余杭区', 119.984, 30.279],
  ['浙江省', '杭州市', '临平区', 120.306, 30.425],
  ['浙江省', '杭州市', '钱塘区', 120.369, 30.305],
  ['浙江省', '宁波市', '鄞州区', 121.553, 29.824],
  ['浙江省', '绍兴市', '越城区', 120.588, 30.056],
  ['江苏省', '南京市', '鼓楼区', 118.776, 32.072],
  ['上海市', '上海市', '浦东新区', 121.551, 31.227],
  ['北京市', '北京市', '朝阳区', 116.449, 39.927],
  ['广东省', '深圳市', '福田区', 114.062, 22.529],
  ['湖北省', '武汉市', '武昌区', 114.323, 30.56],
  ['四川省', '成都市', '锦江区', 104.09, 30.663],
];

const streets = ['解放路', '庆春路', '文晖路', '建国路', '人民路', '和平路', '学院路'];
const kinds = [
  '东海银行{}支行',
  '{}地铁站',
  '{}社区服务中心',
  '{}邮政支局',
  '江南农商银行{}分理处',
  '{}小学',
  '{}农贸市场',
  '{}公园',
];

/** The size of a block of houses in degrees, about 200 metres. */
export const block = { lng: 0.0022, lat: 0.0018 };
const knownWithin = 40_000;

/** Metres from one point to another, to the east and to the north. */
export function offset(from: MapPoint, to: MapPoint): [east: number, north: number] {
  const degree = 111_320;
  const east = (to.lng - from.lng) * degree * Math.cos((from.lat * Math.PI) / 180);
  return [east, (to.lat - from.lat) * degree];
}

/** The streets around a point: those to the east have names, those to the north have none. */
export function streetsAround({ lng, lat }: MapPoint) {
  const steps = [-5, -4, -3, -2, -1, 0, 1, 2, 3, 4, 5];
  const row = Math.round(lat / block.lat);
  const column = Math.round(lng / block.lng);
  return {
    eastward: steps.map((step) => ({
      name: pick(streets, row + step),
      point: { lng, lat: (row + step) * block.lat },
    })),
    northward: steps.map((step) => ({ lng: (column + step) * block.lng, lat })),
  };
}

/** Undefined far from every known district. */
export function addressAt(point: MapPoint): Address | undefined {
  const [nearest] = districts
    .map(([province, cityName, district, lng, lat]) => ({
      area: { province, cityName, district },
      distance: Math.hypot(...offset(point, { lng, lat })),
    }))
    .sort((one, other) => one.distance - other.distance);
  if (nearest.distance > knownWithin) return undefined;
  const { province, cityName, district } = nearest.area;
  const city = cityName + district;
  const [street, streetNumber] = streetAt(point);
  return {
    addr: (province === cityName ? '' : province) + city + street + streetNumber,
    province,
    cityName,
    district,
    street,
    streetNumber,
    surroundingPois: placesAround(point).map((place) => ({
      ...place,
      address: city + streetAt(place.point).join(''),
    })),
  };
}

/** One place stands in each block. */
export function placesAround(point: MapPoint): Omit<Poi, 'address'>[] {
  const row = Math.floor(point.lat / block.lat);
  const column = Math.floor(point.lng / block.lng);
  const steps = [-3, -2, -1, 0, 1, 2, 3];
  return steps
    .flatMap((up) => steps.map((right) => placeIn(row + up, column + right)))
    .filter((place) => Math.hypot(...offset(point, place.point)) <= 500);
}

function placeIn(row: number, column: number): Omit<Poi, 'address'> {
  const point = { lng: (column + 0.4) * block.lng, lat: (row + 0.3) * block.lat };
  const [street] = streetAt(point);
  return { title: pick(kinds, row * 3 + column).replace('{}', street), point };
}

function streetAt({ lng, lat }: MapPoint): [name: string, number: string] {
  const along = (lng / block.lng) % 25;
  return [pick(streets, Math.round(lat / block.lat)), `${Math.floor(along * 8) + 1}号`];
}

function pick<Value>(values: readonly Value[], index: number): Value {
  return values[index % values.length];
}
