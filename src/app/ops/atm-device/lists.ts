import { breakable } from '../../shared/cards/breakable';
import { joined } from '../../shared/cards/joined';
import { ReplaceType, RETROFIT } from '../case-registers/kl-part/part-replace';
import { hasCasePage, type AtmCase } from '../frame/case-record';
import type {
  AtmDevice,
  AtmPartReplace,
  InstallRecord,
  MaintainPmEntry,
  UpdateRecord,
} from './atm-device';
import type { AtmList } from './list-page';

export const devices: AtmList<AtmDevice> = {
  title: '设备信息',
  endpoint: 'queryDevice',
  cardOf: (device) => ({
    heading: device.deviceModelName,
    items: [
      { icon: 'serial', text: joined(device.serial, device.deviceCode), wide: true },
      { icon: 'time', text: device.installDate },
      { icon: 'customer', text: device.bankName },
      { icon: 'deviceBranch', text: device.branchName, where: true, wide: true },
    ],
  }),
  pageOf: ({ serial, deviceModel }) => ({
    path: '/kl/device/device-detail',
    queryParams: { serial, deviceModel },
  }),
};

export const installRecords: AtmList<InstallRecord> = {
  title: '安装记录',
  endpoint: 'listInstallRecord',
  cardOf: (record) => ({
    heading: record.recordId,
    facts: [
      [
        { label: '初验日期:', value: record.initialDate },
        { label: '安装日期:', value: record.installDate },
        { label: '网点名称:', value: record.branchName },
        { label: '网点地址:', value: record.branchAddress },
        { label: '网点编号:', value: record.branchCode },
        { label: '分行编号:', value: record.zone },
      ],
      [
        { label: '子网掩码:', value: record.netmask },
        { label: '柜员机IP:', value: record.atmIp },
        { label: '前置机IP:', value: record.hostIp },
        { label: '网关IP:', value: record.gateway },
        { label: '前置机端口:', value: record.hostPort },
        { label: 'ATM端口:', value: record.atmPort },
      ],
      [
        { label: '安装结果:', value: record.installResult },
        { label: '工程师:', value: record.engineerName },
        { label: '日期:', value: record.engineerSignDate },
        { label: '用户意见:', value: record.userComment },
        { label: '用户签名:', value: record.userSign },
        { label: '日期:', value: record.userSignDate },
        { label: '联系电话:', value: record.userTel, dials: true },
        { label: '备注:', value: record.remark },
      ],
    ],
  }),
};

export const updateRecords: AtmList<UpdateRecord> = {
  title: '升级记录 ',
  endpoint: 'listUpdateRecord',
  cardOf: (record) => ({
    heading: record.updateType,
    facts: [
      [
        { label: '更新时间:', value: record.updateTime },
        // Without a value beside it the line has the whole width.
        { label: '--更新后记录的版本信息--', html: '' },
        { label: '软件版本:', value: record.softVersion },
        { label: 'SP版本:', value: record.spSoftVersion },
        { label: 'BV版本:', value: record.bvSoftVersion },
        { label: '其他版本:', value: record.otherSoftVersion },
      ],
    ],
  }),
};

export const recentCases: AtmList<AtmCase> = {
  title: '最近CASE列表',
  endpoint: 'listRecentCase',
  cardOf: (work) => ({
    heading: work.workTypeName,
    facts: [
      [
        { label: 'CASE编号:', value: work.workCode },
        { label: 'CASE状态:', value: work.workStatusName },
        { label: '监控状态:', value: work.monitorStatusName },
        { label: '建立日期:', value: work.sysCreateTime },
        { label: '服务站:', value: work.serviceBranchName },
        { label: '客户名称:', value: work.customName },
        { label: '网点名称:', value: work.deviceBranchName },
        { label: '机器型号:', value: work.modelName },
        { label: '制造号:', value: breakable(work.serial) },
        { label: '终端号:', value: breakable(work.deviceCode) },
        { label: '工程师:', value: breakable(work.engineerNames) },
      ],
    ],
  }),
  pageOf: ({ workCode }) =>
    hasCasePage(workCode) ? { path: '/kl/work/case-detail', queryParams: { workCode } } : undefined,
};

export const recentPartReplaces: AtmList<AtmPartReplace> = {
  title: '最近备件更换列表',
  endpoint: 'listRecentPartReplace',
  cardOf: (part) => ({
    heading: part.replaceTypeName,
    facts: [
      [
        { label: '机器型号:', value: part.machineTypeName },
        { label: '机器制造号:', value: part.machineCode },
        ...flagOf(part),
        { label: '备件名称:', value: part.zcodeName },
        { label: '备件更换时间:', value: part.replaceTime },
        { label: '数量:', value: part.quantity },
        { label: '备注:', value: part.replaceDesc },
        { label: '异常说明:', value: part.exceptionDesc },
      ],
    ],
  }),
  pageOf: (part) => ({ path: '/kl/device/view-part-replace', queryParams: part }),
};

/** The answer to what was asked besides the type of the replacement, if anything was. */
function flagOf({ caseType, replaceType, isLeftBank, aloneUpConfirmResult }: AtmPartReplace) {
  if (caseType === RETROFIT) {
    if (replaceType !== ReplaceType.REMOVED) return [];
    return [{ label: '换下备件留置给银行：', value: isLeftBank === 1 ? '是' : '否' }];
  }
  if (replaceType !== ReplaceType.FITTED) return [];
  return [{ label: '硬件只换上不换下：', value: aloneUpConfirmResult === 'Y' ? '是' : '否' }];
}

const kinds: Record<string, { name: string; page: string } | undefined> = {
  maintain: { name: '维护', page: 'maintain-detail' },
  pm: { name: 'PM', page: 'pm-detail' },
};

export const maintainPm: AtmList<MaintainPmEntry> = {
  title: '维护PM记录',
  endpoint: 'listMaintainPm',
  cardOf: ({ type = '', time, faultDesc }) => ({
    heading: kinds[type]?.name,
    items: [
      { icon: 'time', text: time, wide: true },
      { icon: 'request', text: faultDesc, wide: true, show: type === 'maintain' },
    ],
  }),
  pageOf: ({ type = '', recordId }) => {
    const kind = kinds[type];
    return kind && { path: `/kl/device/${kind.page}`, queryParams: { recordId } };
  },
};
