import { WorkStatus } from '../../src/app/core/orders/work-order.ts';
import type { WorkDetail } from '../../src/app/work/work-record.ts';
import { records } from '../records.ts';
import { branches } from './branches.ts';
import { customers, deviceBranches } from './customers.ts';
import { createdAt, dayOf, hour, seededAt } from './days.ts';
import { devices } from './devices.ts';
import { photo, pictures } from './files.ts';
import { care, finish, historyOf, visit } from './work-past.ts';
import { pickSubject } from './work-subjects.ts';

/** The names that the app gets beside the ids and codes. */
export type Derived =
  | 'workTypeName'
  | 'workSysType'
  | 'workStatusName'
  | 'demanderCorpName'
  | 'customCorpName'
  | 'deviceBranchName'
  | 'serviceBranchName'
  | 'engineerName'
  | 'engineerNames';

/** A work order as the server keeps it. */
export interface Work extends Omit<WorkDetail, Derived | 'isAttention'> {
  /** Codes of `workSources` and `workPriorities`. */
  source: number;
  priority?: number;
  deviceNum?: number;
  /** What the service company charges for each device. */
  basicServiceFee?: number;
  /** Whether the finish has all the pictures that it needs: 1 yes, 2 no. */
  filesStatus?: number;
  /** The users who follow it. */
  followers: string[];
}

const { TO_DISPATCH, TO_HANDLE, TO_ASSIGN, TO_CLAIM, TO_SIGN, TO_SERVICE } = WorkStatus;
const { IN_SERVICE, TO_EVALUATE, CLOSED, RETURNED, CANCELED } = WorkStatus;

const newer = [
  [TO_CLAIM, TO_SIGN, CLOSED, IN_SERVICE, TO_ASSIGN, TO_EVALUATE, TO_HANDLE],
  [TO_SERVICE, TO_DISPATCH, CLOSED, RETURNED, TO_SIGN, CANCELED],
].flat();
const older = [CLOSED, CLOSED, TO_EVALUATE, CLOSED, RETURNED, CLOSED, CANCELED];

/** The pattern's next orders of 李伟 for the rural bank: one in each state that waits for somebody. */
const rural = [
  [451, TO_DISPATCH],
  [469, TO_HANDLE],
  [487, TO_ASSIGN],
  [505, TO_CLAIM],
  [523, TO_SIGN],
  [703, TO_SERVICE],
  [721, IN_SERVICE],
  [739, TO_EVALUATE],
];

/** Ten orders a day: most of the newer ones are under way, the older ones over. */
export const works = records<Work>(() => [
  ...Array.from({ length: 420 }, (_, index) =>
    seed(index, pick(index < 130 ? newer : older, index)),
  ),
  ...rural.map(([index, workStatus]) => seed(index, workStatus)),
]);

function seed(index: number, workStatus: number): Work {
  const createTime = createdAt(index);
  /** A moment of the eight hours that followed, as far as they are over. */
  const later = (share: number) =>
    Math.round(createTime + share * Math.min(seededAt - createTime, 8 * hour));
  const reached = (status: number) => workStatus >= status && workStatus <= CLOSED;
  const isRemote = workStatus === TO_SERVICE || (reached(TO_EVALUATE) && index % 6 === 5);
  const work = { ...request(index, createTime, isRemote), workStatus };

  const { corpId, branchId, engineerIds } = pick(branches.slice(0, 3), Math.floor(index / 3));
  const engineer = pick(engineerIds, Math.floor(index / 9));
  if (reached(TO_HANDLE) || workStatus === RETURNED) work.serviceCorp = corpId;
  if (reached(TO_HANDLE) && corpId === '3' && index % 4 === 1) {
    Object.assign(work, { source: 2, creator: '1003' });
  }
  if (reached(TO_ASSIGN)) work.serviceBranch = branchId;
  if (reached(TO_CLAIM)) {
    const assigned = index % 2 ? engineerIds : [engineer];
    work.assignEngineerList = assigned.map((userId) => ({ userId }));
  }
  if (reached(TO_SIGN)) work.engineer = engineer;
  for (const traces of [visit, finish, care]) Object.assign(work, traces(work, index, later));
  work.workOperateList = historyOf(work, later);
  return work;
}

function request(index: number, createTime: number, isRemote: boolean): Work {
  const branch = pick(deviceBranches, index * 3);
  const [deposits, pays] = devices.filter(({ deviceBranch }) => deviceBranch === branch.branchId);
  const device = index % 2 ? deposits : pays;
  const { workType, serviceRequest, faultType } = pickSubject(index, isRemote);
  const [customer] = customers.filter(({ customId }) => customId === branch.customId);
  const number = dayOf(createTime).replaceAll('-', '') + `${10 - (index % 10)}`.padStart(4, '0');
  return {
    workId: `${90000 - index}`,
    workCode: `GD${number}`,
    checkWorkCode: `WT${number.slice(2)}`,
    workType,
    workStatus: TO_DISPATCH,
    createTime,
    creator: customer.demanderCorp === '1' ? '1005' : '1006',
    source: 1,
    serviceMode: isRemote ? 2 : 1,
    isSupplement: 'N',
    demanderCorp: customer.demanderCorp,
    customId: customer.customId,
    customCorp: customer.customCorp,
    deviceBranch: branch.branchId,
    contactName: branch.contactName,
    contactPhone: branch.contactPhone,
    address: branch.address,
    district: branch.district,
    deviceId: device.deviceId,
    serial: device.serial,
    smallClass: device.smallClass,
    specification: device.specification,
    brand: device.brand,
    model: device.model,
    productCode: `ZN-${device.smallClass}`,
    productName: '智能柜台系列',
    deviceDescription: index % 4 ? undefined : '左侧第二台，屏幕下方贴有“2号机”标签',
    zone: branch.district === '330114' ? 2 : 1,
    faultTime: faultType ? createTime - hour / 2 : undefined,
    faultCode: faultType && index % 2 ? '2510' : '',
    faultType,
    serviceRequest,
    fileList: index % 3 ? [pictures.machine, pictures.module].map(photo) : [],
    priority: (index % 3) + 1,
    requireSolveTime: createTime + 6 * hour,
    warrantyMode: index % 5 ? 10 : 20,
    followers: index % 16 ? [] : ['1001', '1003', '1005'],
  };
}

function pick<Value>(values: readonly Value[], index: number): Value {
  return values[index % values.length];
}
