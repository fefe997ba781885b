import { inject, Service } from '@angular/core';
import { Server, type CallOptions } from '../../core/server/server';
import type { TextMap } from './options';
import type { DeviceModel } from './picker-records';

/** The types in which one of several sub-types must be chosen. */
export function hasSubTypes(workType?: string | null): boolean {
  return ['硬件改造', '维护', '安装'].includes(workType ?? '');
}

/** A state of the warranty. */
export interface WarrantyStatus {
  id: string;
  name: string;
}

export interface SoftVersion {
  versionId: string;
  versionName: string;
}

/** The four kinds of software on a machine, by the names of the fields that hold a version. */
export const softwareNames = {
  softVersion: '软件版本',
  spSoftVersion: 'SP版本',
  bvSoftVersion: 'BV版本',
  otherSoftVersion: '其他软件版本',
} as const;

export type Software = keyof typeof softwareNames;
export const softwares = Object.keys(softwareNames) as Software[];
export type SoftVersionLists = Partial<Record<Software, SoftVersion[] | null>>;

/** What a new CASE begins with. */
export interface CaseBase {
  currentTime?: string;
  userId?: string;
  engineerName?: string;
  warrantyMap?: TextMap | null;
}

/** In which form a server path takes its fields. */
type Form = 'postForm' | 'postParts';

const root = '/api/wendro/kl/work-baseinfo';

/** What the forms of a CASE offer for choice. */
@Service()
export class CaseLookups {
  private readonly server = inject(Server);

  listCaseType(options?: CallOptions) {
    return this.server.get<string[] | null>(`${root}/listCaseType`, options);
  }

  /** The names of a type's sub-types by their ids. */
  listCaseSubType(workType: string, form: Form = 'postForm', options?: CallOptions) {
    return this.server[form]<TextMap | null>(`${root}/listCaseSubType`, { workType }, options);
  }

  /** The means of travel by their codes. */
  listTraffic(options?: CallOptions) {
    return this.server.get<TextMap | null>(`${root}/listTraffic`, options);
  }

  listWarrantyStatus(serviceBranchName: string, options?: CallOptions) {
    const url = `${root}/listWarrantyStatus`;
    return this.server.postForm<WarrantyStatus[] | null>(url, { serviceBranchName }, options);
  }

  findCaseBase(options?: CallOptions) {
    return this.server.get<CaseBase | null>(`${root}/findCaseBase`, options);
  }

  /** Who of a station's engineers comes first in a CASE. */
  findEngineer(serviceBranchName: string, options?: CallOptions) {
    const url = `${root}/findEngineer`;
    return this.server.postForm<CaseBase | null>(url, { serviceBranchName }, options);
  }

  listSoftVersion(
    customId: string,
    modelId: string,
    form: Form = 'postForm',
    options?: CallOptions,
  ) {
    const url = `${root}/listSoftVersion`;
    return this.server[form]<SoftVersionLists | null>(url, { customId, modelId }, options);
  }

  /** The first of several machines, which are joined by commas, stands for all. */
  findDevice(deviceModel: string, serials: string, options?: CallOptions) {
    const [serial] = serials.split(',', 1);
    const url = `${root}/findDevice`;
    return this.server.post<{ warrantyStatus?: string } | null>(
      url,
      { deviceModel, serial },
      options,
    );
  }

  listDeviceModel(options?: CallOptions) {
    return this.server.get<DeviceModel[] | null>(`${root}/listDeviceModel`, options);
  }
}
