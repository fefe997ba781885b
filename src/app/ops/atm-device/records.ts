import type { PageQuery } from '../../core/pages/page-open';
import { ReplaceType } from '../case-registers/kl-part/part-replace';
import type { AtmDeviceArchive, AtmPartReplace, MaintainRecord, PmRecord } from './atm-device';
import type { AtmRecord } from './record-page';

export const archive: AtmRecord<AtmDeviceArchive> = {
  title: '设备档案',
  endpoint: 'findDeviceArchive',
  factsOf: ({ earlyWarnInfoDto: versions, ...device }) => [
    [
      { label: '客户名称', value: device.bankName },
      { label: '网点名称', value: device.branchName },
      { label: '监控设备品牌', value: device.monitorBrand },
    ],
    [
      { label: '装机日期', value: device.installDate },
      { label: '开通日期', value: device.openDate },
      { label: '原厂商到保日期', value: device.origManuArrivalDate },
      { label: '委保到期日期', value: device.warrantyExpireDate },
      { label: '实际厂商到保日', value: device.actualManuArrivalDate },
      { label: '采购年度', value: device.purchaseYear },
    ],
    [
      { label: '照明灯管情况', value: device.lightingLamp },
      { label: '照明灯管情况备注', value: device.lightingLampNote },
    ],
    [
      { label: '软件版本', value: versions?.softVersion },
      { label: 'SP版本', value: versions?.spVersion },
      { label: 'BV版本', value: versions?.bvVersion },
      { label: '其他版本', value: versions?.otherVersion },
      { label: '当前纸币环流功能状态', value: device.moneyCirculate },
    ],
    [{ label: '备注', html: device.remark ?? '' }],
  ],
};

/** A replaced part as the list hands it on: in an address every value is a text. */
export const partReplace: AtmRecord<PageQuery & Partial<Record<keyof AtmPartReplace, string>>> = {
  title: '备件更换详情',
  factsOf: (part) => {
    const isOf = (type: number) => part.replaceType === `${type}`;
    const removed = [
      { label: '换下备件带回库房', value: part.downDepotName },
      { label: '换下备件编号', value: part.oldPartId },
      { label: '换下备件条形码', value: part.oldBarcode },
    ];
    const fitted = [
      { label: '换上备件更换来源', value: part.useSourceName },
      { label: '换上备件来源库房', value: part.upDepotName },
      { label: '换上备件状态', value: part.statusName },
      { label: '换上备件编号', value: part.newPartId },
      { label: '换上备件条形码', value: part.newBarcode },
    ];
    return [
      [
        { label: '硬件CASE编号', value: part.ycaseId },
        { label: '机器型号', value: part.machineTypeName },
        { label: '机器制作号', value: part.machineCode },
        { label: '备件更换类型', value: part.replaceTypeName },
        { label: '备件名称', value: part.zcodeName },
        { label: '备件更换时间', value: part.replaceTime },
      ],
      ...(isOf(ReplaceType.FITTED) ? [] : [removed]),
      ...(isOf(ReplaceType.REMOVED) ? [] : [fitted]),
      [
        { label: '数量', value: part.quantity },
        { label: '备注', value: part.replaceDesc },
        { label: '异常说明', value: part.exceptionDesc },
      ],
    ];
  },
};

export const maintenance: AtmRecord<MaintainRecord> = {
  title: '查看维护明细',
  endpoint: 'viewMaintainDetail',
  factsOf: (record) => [
    [
      { label: '记录编号', value: record.recordId },
      { label: '故障发生日期', value: record.faultDate },
      { label: '保修状态', value: record.warrantyStatus },
      { label: '报修时间', value: record.reportDatetime },
      { label: '现场时间', value: record.localeDateTime },
      { label: '修复时间', value: record.repairDateTime },
    ],
    [
      { label: '故障类型', value: record.faultType },
      { label: '故障模块', value: record.faultModeName },
      { label: '故障代码', value: record.faultCode },
      { label: '故障描述', value: record.faultDesc },
    ],
    [
      ...versionFacts(record),
      { label: '当前纸币环流功能状态', value: record.moneyCirculate },
      { label: '处理步骤', value: record.processStep },
      { label: '处理结果', value: record.processResult },
    ],
    signFacts(record),
  ],
};

export const pm: AtmRecord<PmRecord> = {
  title: '查看PM明细',
  endpoint: 'viewPmDetail',
  factsOf: (record) => [
    [
      { label: '记录编号', value: record.pmId },
      { label: '保修状态', value: record.warrantyStatus },
      { label: 'PM标准', value: record.pmNorm },
      { label: '开始时间', value: record.beginTime },
      { label: '完成时间', value: record.endTime },
    ],
    versionFacts(record),
    signFacts(record),
  ],
};

function versionFacts(record: MaintainRecord | PmRecord) {
  return [
    { label: '软件版本', value: record.softVersion },
    { label: 'SP版本', value: record.spSoftVersion },
    { label: 'BV版本', value: record.bvSoftVersion },
    { label: '其他版本', value: record.otherSoftVersion },
  ];
}

function signFacts(record: MaintainRecord | PmRecord) {
  return [
    { label: '工程师', value: record.engineerName },
    { label: '日期', value: record.engineerSignDate },
    { label: '用户意见', value: record.userComment },
    { label: '用户签名', value: record.userSign },
    { label: '用户联系电话', value: record.userTel, dials: true },
    { label: '日期', value: record.userSignDate },
    { label: '备注', value: record.remark },
  ];
}
