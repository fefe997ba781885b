import {
  AuditResult,
  TrafficType,
  WorkStatus,
  WorkStatusGroups,
  WorkSysType,
} from '../../core/orders/work-order';
import { WendroRight } from '../../core/session/right-codes';
import type { Fact } from '../../shared/cards/facts';
import { ConfigItem } from '../config/config-items';
import { zones } from '../form/work-options';
import { listFiles, listFiles2, listSignatureFile } from '../work-files';
import type { WorkDetail } from '../work-record';
import { nameWithin, requestText, timeText } from '../work-texts';
import { mainAction } from './main-action';
import type { WorkActions } from './work-actions';
import { isAssigned, isEngineer, isOfCorp, wareApply, type WorkContext } from './work-context';

const { TO_ASSIGN, TO_CLAIM, TO_SIGN, IN_SERVICE, TO_EVALUATE, CLOSED } = WorkStatus;

/** What the properties tab shows, in its order. */
export function propertyRows(work: WorkDetail, context: WorkContext, actions: WorkActions): Fact[] {
  const { workStatus, goList = [], workSignList = [], fileGroupList = [] } = work;
  const archived = work.deviceId === '0' ? undefined : work.deviceId;
  const maintain = work.workSysType === WorkSysType.MAINTAIN;
  const engineer = isEngineer(work, context);
  const claimed = workStatus > TO_CLAIM;
  const served = workStatus > IN_SERVICE;
  const finished = workStatus === TO_EVALUATE || workStatus === CLOSED;
  const choosesHelpers = engineer && (workStatus === TO_SIGN || workStatus === IN_SERVICE);
  const bookingTimeChange = !!mainAction(work, context)?.bookingTimeChange;
  const helpers = (work.togetherEngineerList ?? []).map(({ engineerName }) => engineerName).join();
  const kilometers = goList.map((way) => way.kilometers).join('/');
  const showFinishFile = !!work.finishFileList?.length || !fileGroupList.length;
  const signed = work.signatureStatus === AuditResult.PASS || work.signatureStatus === '';

  const rows: Fact[] = [
    { label: '是否补建工单', value: '是', show: work.isSupplement === 'Y' },
    { label: '服务商工单号', value: work.workCode },
    { label: '委托单号', value: work.checkWorkCode },
    { label: '委托商', value: work.demanderCorpName },
    { label: '设备类型', value: nameWithin(work.largeClassName, work.smallClassName) },
    { label: '设备规格', value: work.specificationName },
    { label: '品牌型号', value: nameWithin(work.brandName, work.modelName) },
    {
      label: '出厂序列号',
      value: work.serial,
      open: archived ? () => actions.serialDetail(archived) : undefined,
    },
    {
      label: '产品编号',
      value: work.productCode,
      show: context.isOn(ConfigItem.WORK_SHOW_PRODUCT_CODE),
    },
    {
      label: '产品名称',
      value: work.productName,
      show: context.isOn(ConfigItem.WORK_SHOW_PRODUCT_NAME),
    },
    { label: '设备描述', value: work.deviceDescription },
    {
      label: '分布',
      value: zones.find(({ value }) => value === work.zone)?.label ?? work.zoneName,
    },
    { label: '故障时间', value: timeText(work.faultTime), show: maintain },
    { label: '故障代码', value: work.faultCode, show: maintain && !!work.faultCode },
    { label: '紧急程度', value: work.priorityName },
    { label: '要求完成时间', value: timeText(work.requireSolveTime) },
    { label: '服务请求', value: requestText(work) },
    { label: '解决方案', value: work.solution },
    { label: '维保方式', value: work.warrantyModeName },
    { label: '人天', value: work.manDay, show: work.warrantyMode === 30 && !!work.manDay },
    { label: '工单来源', value: work.sourceName },
    { label: '服务模式', value: work.serviceModeName },
    {
      label: '接单时间',
      places: [
        {
          time: timeText(work.acceptTime),
          viewAddress: () => actions.viewAddress('接单地址', work.acceptAddress),
        },
      ],
      show: claimed,
    },
    {
      label: '接单地址',
      value: work.acceptAddress,
      required: context.isOn(ConfigItem.CLAIM_REQUIRE_ADDRESS),
      tap: actions.openAddressSelector,
      show:
        workStatus === TO_CLAIM && isAssigned(work, context) && context.can(WendroRight.WORK_CLAIM),
    },
    { label: '工程师', value: work.engineerName, show: claimed },
    {
      label: '协同工程师',
      value: helpers,
      hint: '请选择协同工程师',
      tap: actions.selectTogetherEngineer,
      show: choosesHelpers,
    },
    {
      label: '协同工程师',
      value: helpers,
      show: engineer ? served : workStatus >= TO_SIGN,
    },
    { label: '外部协同人员', value: work.helpNames, show: !!work.helpNames },
    {
      label: '电话确认时间',
      value: timeText(work.phoneConfirmTime),
      show: workStatus >= TO_ASSIGN && context.isOn(ConfigItem.WORK_REQUIRE_PHONE_CONFIRM),
    },
    {
      label: '备件确认时间',
      value: timeText(work.wareConfirmTime),
      show: claimed && wareApply(work, context),
    },
    {
      label: '预约时间',
      value: timeText(work.bookTimeEnd),
      hint: '请选择预约时间',
      tap: bookingTimeChange ? actions.changeBookTime : undefined,
    },
    {
      label: '出发时间',
      places: goList.map(({ goTime }, index) => ({
        time: timeText(goTime),
        viewAddress: () => actions.viewAddress('出发地址', work.goAddress, index + 1),
      })),
      show: goList.length > 0,
    },
    {
      label: '到达时间',
      places: workSignList.map(({ operator, signerName, signTime }, index) => ({
        name: operator === work.engineer ? undefined : signerName,
        time: timeText(signTime),
        viewAddress: () => actions.viewAddress('签到地址', work.signAddress, index + 1),
      })),
      show: workSignList.length > 0,
    },
    {
      label: '交通工具',
      value: TrafficType[Number(work.traffic)],
      show: !!work.traffic,
    },
    { label: '交通说明', value: work.trafficNote, show: !!work.trafficNote },
    {
      label: goList.length > 1 ? `${goList.length}次单程公里数` : '单程公里数',
      value: kilometers,
      show: goList.length > 0,
    },
    { label: '总公里数', value: work.totalKilometers, show: goList.length > 0 },
    { label: '服务开始时间', value: timeText(work.startTime), show: served },
    {
      label: '服务完成时间',
      places: [
        {
          time: timeText(work.endTime),
          viewAddress: () => actions.viewAddress('完成地址', work.finishAddress),
        },
      ],
      show: served,
    },
    { label: '是否解决', value: work.solveName, show: served },
    { label: '服务项目', value: work.serviceItemName, show: served },
    { label: '完成情况', value: work.finishDescription, show: served },
    {
      label: '工单费用',
      value: '[查看]',
      open: actions.workFeeDetail,
      show: served && !!work.workFeeDto,
    },
    {
      label: '费用录入完成',
      value: work.workFeeStatusName,
      flaw: work.feeCheckStatus === 3 ? '[审核不通过]' : undefined,
      show: served && work.serviceMode === 1,
    },
    { label: '报修附件', files: listFiles(work.fileList) },
    {
      label: '完成附件',
      files: listFiles(work.finishFileList),
      show: finished && showFinishFile,
    },
    ...fileGroupList.map(({ groupName, fileList }) => ({
      label: groupName,
      files: listFiles2(fileList),
      show: finished && !showFinishFile,
    })),
    {
      label: '客户满意度',
      value: work.satisfactionName,
      show: served && isOfCorp(work, context),
    },
    { label: '客户签名', files: listSignatureFile(work.signature), show: finished && signed },
    {
      label: '客户签名',
      value: unsigned[work.signatureStatus ?? ''],
      show: finished && !signed,
    },
    ...(work.customFieldDataList ?? []).map(({ fieldName, fieldValue }) => ({
      label: fieldName,
      value: fieldValue,
    })),
    {
      label: '物料申请',
      value: '[查看]',
      open: actions.wareApplyList,
      show: context.wareApplyConfig,
    },
    {
      label: '更换记录',
      value: context.wareReplaceCount === 0 ? '无' : context.wareReplaceCount,
      tap: actions.showWareReplaceList,
      show: !isOpen(workStatus),
    },
  ];
  return rows;
}

/** Why there is no signature. */
const unsigned: Record<string, string | undefined> = {
  [AuditResult.REFUSE]: '无签名',
  [AuditResult.SUPPLEMENT]: '补签',
};

function isOpen(workStatus: number): boolean {
  return WorkStatusGroups.todoExceptServiceWorkStatusList.some((status) => status === workStatus);
}
