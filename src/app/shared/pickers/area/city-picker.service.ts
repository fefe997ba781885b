import { inject, Service } from '@angular/core';
import { Overlays } from '../../../core/pages/overlays';
import { areaCode, type AreaPath } from './area';
import { CityPicker } from './city-picker';
import { CityPickerTwo } from './city-picker-two';

/** What a form keeps of a chosen area; all of it is empty when none was chosen. */
export interface AreaSelection {
  areaCode: string;
  /** "浙江省杭州市上城区" */
  locate: string;
  /** "浙江省 > 杭州市 > 上城区" */
  locateDetail: string;
}

@Service()
export class CityPickerService {
  private readonly overlays = inject(Overlays);

  /** From the provinces down to a city (level 2) or its district; undefined when the user cancels. */
  pickArea(chosen: AreaPath, level: 2 | 3 = 3): Promise<AreaPath | undefined> {
    const inputs = { code: areaCode(chosen), level };
    return this.overlays.openModal(CityPicker, inputs, { cssClass: 'modal-eighty-screen' });
  }

  /** Undefined when the user cancels. */
  async openCityPicker(code = '', title = ''): Promise<AreaSelection | undefined> {
    const area = await this.overlays.openModal(CityPickerTwo, {
      title: title || '选择行政区划',
      code,
    });
    if (!area) return undefined;
    const names = [area.provinceName, area.cityName, area.districtName].filter(Boolean);
    return {
      areaCode: areaCode(area),
      locate: names.join(''),
      locateDetail: names.join(' > '),
    };
  }
}
