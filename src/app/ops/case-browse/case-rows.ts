import type { ViewFile } from '../../core/files/file';
import { toMinute } from '../../core/texts/utils';
import { breakable } from '../../shared/cards/breakable';
import type { Fact } from '../../shared/cards/facts';
import type { InfoItem } from '../../shared/cards/info-card';
import type { TimelineEntry } from '../../shared/cards/timeline';
import type { AtmCase, CaseTrace } from '../frame/case-record';

/** What is kept beside a CASE, and shown with it. */
export interface CaseRegisters {
  orvbMediaList: readonly unknown[] | null | undefined;
  orvbPartList: readonly unknown[] | null | undefined;
  faceIdentImageList: ViewFile[];
}

/** The texts "true" and "false" of the server; it has no others. */
const yesOrNo = new Map<unknown, string>([
  ['true', '是'],
  ['false', '否'],
]);

/** In groups of rows that belong together; `open` leads to a page about the CASE. */
export function caseRows(
  work: AtmCase,
  { orvbMediaList, orvbPartList, faceIdentImageList }: CaseRegisters,
  open: (page: string) => void,
): Fact[][] {
  const hasParts = yesOrNo.get(work.hasCasePartReplace);
  const viewParts = () => open('kl-part/list-view');
  return [
    [
      { label: '服务站', value: work.serviceBranchName },
      { label: '品牌', value: work.brandName },
      { label: '型号', value: work.modelName },
      { label: '出厂序列号', value: breakable(work.serial) },
      { label: '终端号', value: breakable(work.deviceCode) },
      { label: '保修情况', value: work.warrantyName },
      { label: '服务请求', value: work.serviceRequest },
      { label: '预约时间', value: work.bookTime },
      { label: '交通工具', value: work.trafficName },
      { label: '工程师', value: breakable(work.engineerNames) },
      { label: '故障时间', value: toMinute(work.faultTime) },
      { label: '故障代码', value: work.faultCode },
    ],
    [
      { label: '交通工具', value: work.trafficName, show: !!work.traffic },
      { label: '交通说明', value: work.trafficNote, show: !!work.trafficNote },
      { label: '预计出发时间', value: toMinute(work.caseBelongCreateTime) },
      { label: '预计到达时间', value: toMinute(work.planArriveTime) },
      { label: '预计完成时间', value: toMinute(work.planEndTime) },
      { label: '实际出发时间', value: work.goTime },
      { label: '实际到达时间', value: work.signTime },
      { label: '服务开始时间', value: work.startTime },
      { label: '服务完成时间', value: toMinute(work.endTime) },
      { label: '系统关闭时间', value: toMinute(work.finishTime) },
    ],
    [
      { label: '处理结果', value: work.dealResult },
      { label: '关闭原因', value: work.finishDescription },
      { label: '是否同时巡检', value: work.inspectionRequired },
      { label: '建立人', value: work.creatorName },
      { label: '是否要求跟单', value: work.traceRequired },
      {
        label: '是否有备件更换',
        value: hasParts,
        show: !!hasParts,
        tap: hasParts === '是' ? viewParts : undefined,
      },
      { label: '是否有版本登记', value: yesOrNo.get(work.hasCaseResistVersion) },
      {
        label: 'Orvb介质交接',
        value: '[查看]',
        show: !!orvbMediaList?.length,
        open: () => open('orvb-media/list-view'),
      },
      {
        label: 'Orvb维修登记',
        value: '[查看]',
        show: !!orvbPartList?.length,
        open: () => open('orvb-part/list-view'),
      },
      { label: '人脸签到', files: faceIdentImageList, show: faceIdentImageList.length > 0 },
    ],
  ];
}

/** Which CASE it is, for the card at the top. */
export function caseItems(work: AtmCase): InfoItem[] {
  const { workCode, customName } = work;
  return [
    { icon: 'code', text: workCode, show: !!workCode },
    { icon: 'time', text: toMinute(work.sysCreateTime), show: !!workCode },
    { icon: 'customer', text: customName, where: true, show: !!customName },
    { icon: 'deviceBranch', text: work.deviceBranchName, where: true, show: !!customName },
  ];
}

export function caseTraceEntries(traces?: readonly CaseTrace[] | null): TimelineEntry[] {
  return (traces ?? []).map(({ tracetype, tracedesc, tracedatetime = '', oppeoplename = '' }) => ({
    heading: tracetype,
    text: tracedesc,
    foot: `${tracedatetime} ${oppeoplename}`,
  }));
}
