import { WorkStatus } from '../../src/app/core/orders/work-order.ts';
import type { AtmCase } from '../../src/app/ops/frame/case-record.ts';
import { ORVB_CUSTOM_ID } from '../../src/app/ops/frame/service-channel.ts';
import { records } from '../records.ts';
import { createdAt, dayOf, hour, momentOf, seededAt, timeOf } from './days.ts';
import { pictures } from './files.ts';
import { sites } from './kl-banks.ts';
import { caseTypes, subTypesOf } from './kl-case-types.ts';
import { machinesAt } from './kl-machines.ts';
import { makerCorp, stations, type Station } from './kl-staff.ts';
import { newStamp, pastOf, type Stepped } from './kl-steps.ts';
import { userName } from './work-rows.ts';

/** The names that the app gets beside the ids and codes. */
export type CaseNames =
  | 'workTypeAllName'
  | 'workStatusName'
  | 'monitorStatusName'
  | 'customName'
  | 'serviceBranchName'
  | 'deviceBranchName'
  | 'brandName'
  | 'modelName'
  | 'trafficName'
  | 'engineerNames'
  | 'creatorName'
  | 'serials'
  | 'serialNoWarranty'
  | 'hasCasePartReplace';

/**
 * A CASE as the server keeps it. Its states: 50 open, 70 open and the engineer has arrived,
 * 90 closed, 110 cancelled.
 */
export interface Case extends Stepped, Omit<AtmCase, CaseNames | 'modTime'> {
  workCode: string;
  workTypeName: string;
  customId: string;
  serviceBranch: string;
  /** The site's id. */
  deviceBranch: string;
  modelId: string;
  serial: string;
  deviceCode: string;
  /** Ids of users. */
  engineers: string;
  creator: string;
  sysCreateTime: string;
  monitored: boolean;
  /** Closed, but its photos are still to come or to be audited. */
  photosMissing: boolean;
  /** File ids of the engineers' faces at their arrival. */
  faces: string[];
  /** The number of the bank's own man who was there with them. */
  escort: string;
}

const { TO_SIGN, IN_SERVICE, CLOSED, CANCELED } = WorkStatus;

/** How far the seeded ones have come. */
const stages: readonly Partial<Case>[] = [
  { workStatus: TO_SIGN },
  { workStatus: IN_SERVICE },
  { workStatus: CLOSED, hasAudit: 10, photosMissing: true },
  { workStatus: TO_SIGN, monitored: true },
  { workStatus: CLOSED, hasAudit: 10 },
  { workStatus: CANCELED, hasAudit: 10 },
  { workStatus: CLOSED, hasAudit: 20 },
];

const requests = [
  '出钞模块卡钞，重启无效',
  '读卡器不读卡',
  '存款模块报 3021',
  '屏幕黑屏，请尽快处理',
];

/** At both stations whose people are told at the start, machines get another banknote reader. */
const retrofits = [43, 57];

/** Each stage is found at both of these stations. */
export const cases = records<Case>(() => Array.from({ length: 180 }, (_, index) => seed(index)));

function seed(index: number): Case {
  const created = createdAt(index);
  const later = (share: number) => created + share * Math.min(seededAt - created, 6 * hour);
  const station = stationAt(index);
  const site = siteAt(station, index, index % 2 === 0);
  // One in five is about two machines, which are of one model.
  const [machine, ...others] = machinesAt(site.branchId);
  const other = others.find(({ deviceModel }) => deviceModel === machine.deviceModel);
  const chosen = index % 5 || !other ? [machine] : [machine, other];

  // The older ones are closed.
  const stage = stages[index < 84 ? index % 7 : 6];
  const { workStatus = TO_SIGN } = stage;
  const isRetrofit = retrofits.includes(index);
  const type = index % 4 ? index % caseTypes.length : 0;
  const { name } = caseTypes[isRetrofit ? 4 : type];
  const hasSubTypes = Object.keys(subTypesOf(name)).length > 0;
  const [first, second] = station.engineers;
  const team = index % 4 === 3 ? [first, second] : [index % 5 === 4 ? second : first];
  const arrived = workStatus === IN_SERVICE || workStatus === CLOSED;
  const closed = workStatus === CLOSED;
  const isFault = name === '维护';
  const engineer = userName(team[0]);
  const creator = index % 3 ? first : station.manager;
  const finishDescription = isFault ? '更换部件后测试正常' : `${name}已完成，机器运行正常`;

  return {
    corpId: makerCorp,
    modTime: newStamp(),
    workCode: `YC${dayOf(created).replaceAll('-', '')}${`${180 - index}`.padStart(4, '0')}`,
    workTypeName: name,
    workSubType: hasSubTypes ? 1 + (isRetrofit ? 0 : index % 2) : undefined,
    monitored: false,
    hasAudit: 0,
    photosMissing: false,
    faces: arrived && isOrvb(site.bankCode) ? [pictures.face] : [],
    escort: arrived && isOrvb(site.bankCode) ? '980045210' : '',
    customId: site.bankCode,
    serviceBranch: station.branchId,
    deviceBranch: site.branchId,
    modelId: machine.deviceModel,
    serial: chosen.map(({ serial }) => serial).join(),
    deviceCode: chosen.map(({ deviceCode }) => deviceCode ?? '无').join(),
    warrantyName: machine.warrantyStatus,
    serviceRequest: isFault ? requests[index % requests.length] : name,
    faultTime: timeOf(created - hour),
    faultCode: isFault ? '3021' : '',
    reportTime: timeOf(created - hour / 2),
    traffic: index % 9 ? 'A' : 'C',
    trafficNote: '',
    engineers: team.join(),
    creator,
    sysCreateTime: momentOf(created),
    caseBelongCreateTime: timeOf(created + hour / 2),
    planArriveTime: timeOf(created + hour),
    planEndTime: timeOf(created + 4 * hour),
    goTime: arrived ? timeOf(later(0.1)) : '',
    signTime: arrived ? timeOf(later(0.2)) : '',
    startTime: closed ? timeOf(later(0.25)) : '',
    endTime: closed ? timeOf(later(0.6)) : '',
    finishTime: closed ? timeOf(later(0.7)) : '',
    dealResult: closed && isFault ? '已修复' : '',
    finishDescription: closed ? finishDescription : '',
    inspectionRequired: '否',
    traceRequired: index % 6 ? '否' : '是',
    hasCaseResistVersion: 'false',
    softUpdate: name === '软件升级' ? 'Y' : 'N',
    softVersion: machine.softVersion,
    spSoftVersion: machine.spSoftVersion,
    bvSoftVersion: machine.bvSoftVersion,
    otherSoftVersion: machine.otherSoftVersion,
    ...stage,
    workStatus,
    traces: pastOf(
      later,
      [workStatus === CANCELED, '取消CASE', engineer, 0.3, '原因：客户取消'],
      [closed, '关闭CASE', engineer, 0.7, finishDescription],
      [arrived, '签到', engineer, 0.2],
      [!!stage.monitored, '设置监控', userName(station.manager), 0.1],
      [true, '新建CASE', userName(creator), 0],
    ),
  };
}

/** Whether a customer is the bank with the repair system of its own, which asks for more than others. */
export function isOrvb(customId: string): boolean {
  return customId.startsWith(ORVB_CUSTOM_ID);
}

/** Mostly the two whose people are told at the start, by turns. */
export function stationAt(index: number): Station {
  return stations[[0, 3, 1 + (index % (stations.length - 1))][index % 3]];
}

/** One of the station's sites: of the bank that has its own repair system, or of another. */
export function siteAt({ branchId }: Station, index: number, ofOrvb: boolean) {
  const near = sites.filter(
    ({ serviceBranch, bankCode }) => serviceBranch === branchId && isOrvb(bankCode) === ofOrvb,
  );
  const [any] = sites.filter(({ serviceBranch }) => serviceBranch === branchId);
  return near.length ? near[index % near.length] : any;
}
