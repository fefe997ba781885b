import { WmsRight } from '../core/session/right-codes';
import { localDate, Utils } from '../core/texts/utils';
import type { Fact } from '../shared/cards/facts';
import { WareApplyStatus, type WareApplyDto, type WareApplyReceiveDetail } from './ware-apply';

const { REQUEST_WAIT_APPROVE, REQUEST_NOT_APPROVED } = WareApplyStatus;
const { CONSIGN_WAIT_CONSIGN, CONSIGN_CONSIGNED, THIDR_PARTY_APPROVED } = WareApplyStatus;

/** Who looks at a request. */
export interface Viewer {
  userId?: string;
  can(right: string): boolean;
}

/** Codes may come as texts. */
function isIn(code: number | string, ...states: number[]): boolean {
  return states.includes(Number(code));
}

function isUser(id: string, { userId }: Viewer): boolean {
  return !!userId && `${id}` === userId;
}

/** What there is to see of a request by now. */
export function tabsOf({ requestStatus, consignStatus, thirdPartyApproveStatus }: WareApplyDto) {
  return [
    { value: 'applylist', name: '申请明细', show: true },
    { value: 'apvinfo', name: '审核信息', show: !isIn(requestStatus, REQUEST_WAIT_APPROVE) },
    { value: 'consigninfo', name: '发货信息', show: isIn(consignStatus, CONSIGN_CONSIGNED) },
    {
      value: 'receivelist',
      name: '签收明细',
      show: isIn(thirdPartyApproveStatus, THIDR_PARTY_APPROVED),
    },
  ].filter(({ show }) => show);
}

export function mayCancel(apply: WareApplyDto, viewer: Viewer): boolean {
  return (
    isIn(apply.requestStatus, REQUEST_WAIT_APPROVE, REQUEST_NOT_APPROVED) &&
    isIn(apply.consignStatus, CONSIGN_WAIT_CONSIGN) &&
    isUser(apply.requester, viewer) &&
    viewer.can(WmsRight.WARE_APPLY_ADD)
  );
}

export function mayEdit(apply: WareApplyDto, viewer: Viewer): boolean {
  return (
    isIn(apply.requestStatus, REQUEST_NOT_APPROVED) &&
    isUser(apply.requester, viewer) &&
    viewer.can(WmsRight.WARE_APPLY_ADD)
  );
}

export function mayReceive(
  { signed, qty }: WareApplyReceiveDetail,
  { receiver }: WareApplyDto,
  viewer: Viewer,
): boolean {
  return (
    signed !== 'Y' && qty > 0 && isUser(receiver, viewer) && viewer.can(WmsRight.WARE_APPLY_RECEIVE)
  );
}

export function reviewRows(apply: WareApplyDto, openWork: () => void): Fact[] {
  return [
    { label: '申请单号', value: apply.formCode },
    { label: '服务商工单号', value: apply.workCode, open: openWork },
    { label: '委托单号', value: apply.checkWorkCode },
    { label: '申请人', value: apply.requesterName },
    { label: '申请时间', value: dayText(apply.requestTime) },
    { label: '申请原因', value: apply.requestNote },
    { label: '审核状态', value: apply.requestStatusName },
    { label: '审核人', value: apply.approverName },
    { label: '审核时间', value: dayText(apply.approveTime) },
    { label: '审核意见', value: apply.approveNote },
  ];
}

export function consignRows(apply: WareApplyDto): Fact[] {
  const rows: Fact[] = [
    { label: '发货仓库', value: apply.consignWarehouse },
    { label: '发货说明', value: apply.consignNote },
    { label: '行政区划', value: apply.consignAreaName },
    { label: '发货地址', value: apply.consignAddress },
    { label: '运输方式', value: apply.transportTypeName },
    { label: '运输公司名称', value: apply.expressCorpName },
    { label: '运单号', value: apply.expressNo },
  ];
  return [
    { label: '发货状态', value: apply.consignStatusName },
    ...rows.filter(({ value }) => value),
  ];
}

/** "yyyy-MM-dd"; empty for what hasn't happened. */
export function dayText(time?: number | string): string {
  return time ? Utils.fmtYMD(localDate(time)) : '';
}
