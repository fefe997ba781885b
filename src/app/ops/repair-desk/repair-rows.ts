import { FormValidators } from '../../core/forms/form-validators';
import { localDate, Utils } from '../../core/texts/utils';
import { breakable } from '../../shared/cards/breakable';
import type { Fact } from '../../shared/cards/facts';
import type { TimelineEntry } from '../../shared/cards/timeline';
import { hasCasePage } from '../frame/case-record';
import type {
  EarlyWarning,
  RepairBug,
  RepairDto,
  RepairTrace,
  WorkOrderDto,
} from '../frame/repair-record';
import { ServiceChannel } from '../frame/service-channel';

/** Where a request is shown: on its own page, beside the form of its dispatch, with a work order. */
export type RepairPlace = 'request' | 'dispatch' | 'order';

/** What a tap on a row does. */
export interface RepairRowActions {
  openRepair: () => void;
  openCase: () => void;
}

type Rows = (repair: RepairDto, place: RepairPlace, actions: RepairRowActions) => Fact[][];

/** A request of the bank that has a repair system of its own. */
const bankRows: Rows = (repair, place, { openRepair, openCase }) => {
  const { appTypeName = '', serTypeName, bxReceiveCreate: received, caseId = '' } = repair;
  // The request's own page says the same at its top.
  const beside = place !== 'request';
  const { appTypeAndStatusName = '', appTypeAndStatus2Name = '' } = repair;
  const sameStatus = `${repair.appStatus ?? ''}` === `${repair.appStatus2 ?? ''}`;
  return [
    [
      {
        label: '报修单号',
        value: repair.id,
        open: place === 'order' ? openRepair : undefined,
        show: beside,
      },
      { label: 'Kelvo工单状态', value: repair.bxAppStatusName, show: beside },
      { label: '银行工单号', value: repair.appNo },
      { label: '工单类型', value: serTypeName ? `${appTypeName}(${serTypeName})` : appTypeName },
      {
        label: 'QMX工单状态',
        value: sameStatus
          ? appTypeAndStatusName
          : `${appTypeAndStatusName} [${appTypeAndStatus2Name}]`,
      },
      whenSet({ label: 'Orvb报修终端号', value: received?.devID }),
      whenSet({ label: '设备品牌', value: received?.brandClass }),
      whenSet({ label: '设备型号', value: received?.modelClass }),
      whenSet({ label: '摆放地点', value: received?.location }),
    ],
    [
      { label: '报修客户', value: repair.bankName, show: beside },
      { label: '网点名称', value: repair.branchName, show: beside },
      { label: '服务站', value: repair.depotName },
      {
        label: place === 'dispatch' ? '设备所在行政区划' : '行政区划',
        value: repair.adminValue,
      },
      { label: '是否自动工单', value: repair.autoCreateName },
      { label: '要求服务商处理时间', value: repair.displayRequirerTime },
    ],
    [
      { label: '产品系列', value: repair.seriesName },
      { label: '设备档案终端号', value: breakable(repair.num) },
      { label: '机器型号', value: repair.deviceTypeName },
      { label: '制造号', value: breakable(repair.deviceCode) },
      { label: '保修情况', value: repair.bxdate },
    ],
    [
      { label: '故障时间', value: repair.faultTime },
      { label: '报修时间', value: repair.reportTime },
      { label: '报修人', value: repair.reportPeople },
      phone('报修人联系电话', repair.reportTel),
      phone('其他联系电话', repair.lxTel),
    ],
    [
      { label: '服务主管', value: repair.managerName },
      phone('服务主管电话', repair.managerPhone),
      { label: '服务工程师', value: repair.engineerName },
      phone('服务工程师电话', repair.engineerPhone),
      { label: '到达时间', value: repair.displayArriveTime },
    ],
    [
      { label: '是否电话处理完成', value: repair.remoteFlagName },
      note('退单原因', repair.retReasonName, place === 'dispatch'),
      { label: '是否有催单', value: repair.supervisedName },
      { label: '是否行外补单', value: repair.facaddedName },
      { label: '人脸识别', value: repair.faceidentFlagName },
      { label: '陪同人员签到', value: repair.signEscortName },
    ],
    [
      note('工单描述', repair.contentAndAddDesc, true),
      note('处理情况', repair.dealNote, place === 'dispatch'),
      {
        label: '相关CASE',
        value: caseId,
        open: hasCasePage(caseId) ? openCase : undefined,
        show: !!caseId && !beside,
      },
    ],
  ];
};

/** A request that was reported online. */
const onlineRows: Rows = (repair, place, { openRepair }) => {
  const beside = place !== 'request';
  // Beside a work order, rows without a value are shown too.
  const later = place === 'order' ? (row: Fact) => row : whenSet;
  return [
    [
      {
        label: '报修单号',
        value: repair.id,
        open: place === 'order' ? openRepair : undefined,
        show: beside,
      },
      { label: '工单状态', value: repair.bxAppStatusName, show: beside },
      { label: '工单类型', value: `${repair.appTypeName ?? ''} ${repair.serTypeName ?? ''}` },
      { label: '报修客户', value: repair.bankName, show: beside },
      { label: '网点名称', value: repair.branchName, show: beside },
      { ...phone('网点座机', repair.branchTel, place === 'request'), show: place !== 'order' },
      { label: '网点管机员', value: repair.contactsName, show: place !== 'order' },
      { ...phone('网点管理员电话', repair.contactsPhone), show: place !== 'order' },
      { label: '服务站', value: repair.depotName, show: place === 'order' },
    ],
    [
      { label: '设备终端号', value: breakable(repair.num) },
      { label: '产品系列', value: repair.seriesName },
      { label: '机器型号', value: repair.deviceTypeName },
      { label: '制造号', value: breakable(repair.deviceCode) },
    ],
    [
      { label: '故障时间', value: repair.faultTime },
      { label: '报修时间', value: repair.reportTime },
      { label: '报修人', value: repair.reportPeople },
      phone('报修人联系电话', repair.reportTel),
    ],
    [
      { label: '服务主管', value: repair.managerName },
      phone('服务主管电话', repair.managerPhone),
      later({ label: '服务工程师', value: repair.engineerName }),
      later(phone('服务工程师电话', repair.engineerPhone)),
      later({ label: '到达时间', value: repair.displayArriveTime }),
    ],
    [
      { label: '是否电话处理完成', value: repair.remoteFlagName },
      later({ label: '处理开始时间', value: repair.displayBeginWorkTime }),
      later({ label: '处理完成时间', value: repair.displayEndWorkTime }),
    ],
    [
      {
        ...note('退单原因', repair.retReasonName),
        show: place === 'order' && !!repair.retReasonName,
      },
      note('工单描述', repair.contentAndAddDesc, true),
      note('处理情况', repair.dealNote, beside),
    ],
  ];
};

const channelRows: Record<string, Rows | undefined> = {
  [ServiceChannel.ORVB]: bankRows,
  [ServiceChannel.ONLINE_REPAIR]: onlineRows,
};

/** What is known of a request, in groups of rows that belong together. */
export function repairRows(
  repair: RepairDto,
  place: RepairPlace,
  actions: RepairRowActions,
): Fact[][] {
  return channelRows[`${repair.serviceId}`]?.(repair, place, actions) ?? [];
}

export function bugRows(bugs?: readonly RepairBug[] | null): Fact[][] {
  return (bugs ?? []).map(({ smallClassAndModuleEventName, remark }, index) => [
    { label: '序号', value: index + 1, warns: true },
    { label: '模块/事件(故障模块)', value: smallClassAndModuleEventName, warns: true },
    { label: '备注', value: remark, warns: true },
  ]);
}

export function traceEntries(traces?: readonly RepairTrace[] | null): TimelineEntry[] {
  return (traces ?? []).map((trace) => ({
    heading: trace.type,
    text: trace.content,
    foot: `${trace.operatorName || trace.operator || ''}\u00a0\u00a0${trace.operateTime ?? ''}`,
  }));
}

/** When a work order was dispatched; what is no time stays as it came. */
export function sentAt({ sendTime }: WorkOrderDto): string | undefined {
  return FormValidators.isValidDate(sendTime)
    ? Utils.fmtYMDHMS(localDate(sendTime ?? ''))
    : sendTime;
}

export function warningRows(warning: EarlyWarning): Fact[] {
  return [
    { label: '上次PM', value: warning.lastpm, warns: true },
    { label: '预设条码', value: warning.defaultbarcode, warns: true },
    { label: '预设二维码', value: warning.defaultbar2status, warns: true },
    { label: '软件版本', value: warning.softversion, warns: true },
    { label: 'SP版本', value: warning.spversion, warns: true },
    { label: 'BV版本', value: warning.bvversion, warns: true },
    { label: '其他版本', value: warning.otherversion, warns: true },
  ];
}

function whenSet(row: Fact): Fact {
  return { ...row, show: !!row.value };
}

function phone(label: string, number?: string, dials = true): Fact {
  return { label, value: number, dials };
}

/** The server's markup. */
function note(label: string, markup?: string, always = false): Fact {
  return { label, html: markup ?? '', show: always || !!markup };
}
