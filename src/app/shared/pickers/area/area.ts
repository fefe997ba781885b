// Used by the gateway too: records and plain functions, no imports.

/** An administrative area. */
export interface Area {
  value: string;
  label: string;
}

/** An area with all that lie in it. */
export interface AreaNode extends Area {
  children?: AreaNode[];
}

export interface AreaOption extends Area {
  hasChildren: boolean;
}

/** Where an area lies; the levels below it are empty. */
export interface AreaPath {
  provinceCode: string;
  provinceName: string;
  cityCode: string;
  cityName: string;
  districtCode: string;
  districtName: string;
}

/** From areas that lie in each other, the province first. */
export function areaPath([province, city, district]: readonly (Area | undefined)[]): AreaPath {
  return {
    provinceCode: province?.value ?? '',
    provinceName: province?.label ?? '',
    cityCode: city?.value ?? '',
    cityName: city?.label ?? '',
    districtCode: district?.value ?? '',
    districtName: district?.label ?? '',
  };
}

/** The code of a path's deepest area; empty when there is none. */
export function areaCode({ districtCode, cityCode, provinceCode }: AreaPath): string {
  return districtCode || cityCode || provinceCode;
}

/** The areas of a path, the province first. */
export function areasOf(path: AreaPath): Area[] {
  return [
    { value: path.provinceCode, label: path.provinceName },
    { value: path.cityCode, label: path.cityName },
    { value: path.districtCode, label: path.districtName },
  ].filter(({ value }) => value);
}
