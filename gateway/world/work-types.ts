import { records } from '../records.ts';

/** What a work order can be about; `sysType` is the platform's own kind. */
export interface WorkType {
  id: string;
  name: string;
  sysType: number;
}

export const workTypes = records<WorkType>(() => [
  { id: '101', name: 'ATM维修', sysType: 1 },
  { id: '102', name: '巡检', sysType: 2 },
  { id: '103', name: '安装', sysType: 3 },
  { id: '104', name: '咨询', sysType: 4 },
  { id: '105', name: '投诉', sysType: 5 },
  { id: '107', name: '培训', sysType: 7 },
  { id: '108', name: '送货', sysType: 8 },
]);
