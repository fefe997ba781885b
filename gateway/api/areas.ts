import {
  areaPath,
  type AreaNode,
  type AreaOption,
} from '../../src/app/shared/pickers/area/area.ts';
import { get, post } from '../router.ts';
import { areasNamed, areasTo, provinces } from '../world/areas.ts';

get('/api/uas/area/list', () => provinces);

get('/api/uas/area/province/list', () => options(provinces));

get('/api/uas/area/city/list/:code', ({ path }) => options(childrenOf(path['code'])));

get('/api/uas/area/district/list/:code', ({ path }) => options(childrenOf(path['code'])));

get('/api/uas/area/:code', ({ path }) => areaPath(areasTo(path['code'] ?? '')));

interface Place {
  areaCode: string;
  provinceName: string;
  cityName: string;
  districtName: string;
}

post<Place>('/api/uas/area/get', ({ body }) => {
  const { areaCode, provinceName = '', cityName = '', districtName = '' } = body;
  return areaPath(
    areaCode ? areasTo(areaCode) : areasNamed([provinceName, cityName, districtName]),
  );
});

function childrenOf(code = ''): AreaNode[] {
  return areasTo(code).at(-1)?.children ?? [];
}

function options(areas: AreaNode[]): AreaOption[] {
  return areas.map(({ value, label, children }) => ({
    value,
    label,
    hasChildren: !!children?.length,
  }));
}
