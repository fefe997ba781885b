import { inject, signal } from '@angular/core';
import { withTimeout } from '../../../core/pages/waiting';
import { BaiduMapService } from '../../../core/place/map.service';
import { PagedList } from '../../../core/records/paged-list';
import { Server } from '../../../core/server/server';
import type { Page } from '../../../core/server/server-reply';
import { type AreaPath, areasOf } from '../../../shared/pickers/area/area';
import { CityPickerService } from '../../../shared/pickers/area/city-picker.service';

/** How long the list waits for the phone's position, in milliseconds. */
const patience = 5000;

/** A station of a service company. */
export interface ServiceBranchInfo {
  branchId: string;
  branchName: string;
  typeName: string;
  /** The area to which it belongs. */
  region: string;
  contactName: string;
  contactPhone: string;
  address: string;
}

/** Service branches: at first those where the phone is, until the user searches or chooses an area. */
export class BranchDirectory extends PagedList<ServiceBranchInfo> {
  private readonly server = inject(Server);
  private readonly map = inject(BaiduMapService);
  private readonly cityPicker = inject(CityPickerService);

  /** Names the area whose branches are listed. */
  readonly locate = signal('');
  readonly filter = signal<{ areaCode?: string; mobileFilter?: string }>({});

  /** `base`: what every query holds, such as the company. */
  constructor(base: () => object) {
    super((pager, options) => {
      const query = { ...base(), enabled: 'Y', ...this.filter(), ...pager };
      const address = '/api/wendro/service-branch/query';
      return this.server.post<Page<ServiceBranchInfo>>(address, query, options);
    }, 'empty page');
  }

  async locationServiceBranchList(): Promise<void> {
    const filter = {};
    this.filter.set(filter);
    this.locate.set('');
    this.clear();
    this.waiting.set(true);
    const areas = await this.findAreas();
    // The user may have searched by himself meanwhile.
    if (filter === this.filter()) {
      const names = areas.map(({ label }) => label).join(' > ');
      await this.restart({ areaCode: areas.at(-1)?.value }, names);
    }
  }

  /** In all areas. */
  search(mobileFilter: string): Promise<void> {
    return this.restart({ areaCode: '', mobileFilter }, '');
  }

  /** `name`: how the chosen area is written. */
  async chooseArea(name: 'locate' | 'locateDetail'): Promise<void> {
    const area = await this.cityPicker.openCityPicker('', '选择网点区域');
    if (area) await this.restart({ areaCode: area.areaCode }, area[name]);
  }

  private restart(filter: object, locate: string): Promise<void> {
    this.filter.update((before) => ({ ...before, ...filter }));
    this.locate.set(locate);
    return this.reload({ clear: true, tell: true });
  }

  /** The areas in which the phone is, the province first; none when it can't be located. */
  private async findAreas() {
    const here = await withTimeout(this.map.getPosInfo(), patience).catch(() => null);
    if (!here) return [];
    const { province: provinceName, cityName, district: districtName } = here;
    const names = { provinceName, cityName, districtName };
    const reply = await this.server.post<AreaPath | null>('/api/uas/area/get', names, {
      needed: true,
      tell: true,
    });
    return reply?.data ? areasOf(reply.data) : [];
  }
}
