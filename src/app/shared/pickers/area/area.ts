// Used by the gateway too: records alone, no imports.

/** An administrative area with all that lie in it. */
export interface AreaNode {
  value: string;
  label: string;
  children?: AreaNode[];
}

/** An administrative area alone. */
export interface AreaOption {
  value: string;
  label: string;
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
