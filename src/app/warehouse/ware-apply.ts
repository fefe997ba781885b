// Used by the gateway too: records and constants alone.
import type { FileRecord } from '../core/files/file';

/** How far a request for spare parts has come: four states that change on their own. */
export const WareApplyStatus = {
  REQUEST_WAIT_APPROVE: 0,
  REQUEST_APPROVED: 1,
  REQUEST_NOT_APPROVED: 2,
  REQUEST_CANCEL: 100,

  THIDR_PARTY_WAIT_APPROVE: 0,
  THIDR_PARTY_APPROVED: 1,
  THIDR_PARTY_NOT_APPROVED: 2,

  CONSIGN_WAIT_CONSIGN: 10,
  CONSIGN_CONSIGNED: 20,
  CONSIGN_EXCEPTION: 99,
} as const;

export interface StatusOption {
  id: number;
  name: string;
}

/** The states as texts, in the order in which they are offered. */
export const selectOptions = {
  requestStatusList: [
    { id: 0, name: '待客服审核' },
    { id: 1, name: '审核通过' },
    { id: 2, name: '审核不通过' },
    { id: 100, name: '取消申请' },
  ],
  thirdPartyApproveStatusList: [
    { id: 0, name: '待审核' },
    { id: 1, name: '审核通过' },
    { id: 2, name: '审核不通过' },
  ],
  consignStatusList: [
    { id: 10, name: '待发货' },
    { id: 20, name: '已发货' },
    { id: 99, name: '发货异常' },
  ],
  signStatusList: [
    { id: 1, name: '未签收' },
    { id: 2, name: '部分签收' },
    { id: 3, name: '全部签收' },
  ],
  typeList: [{ id: 10, name: '按工单申请' }],
  /** In which condition a ware has arrived. */
  wareStatusList: [
    { id: 1, name: '良品' },
    { id: 2, name: '待修' },
    { id: 99, name: '漏发' },
  ],
} satisfies Record<string, StatusOption[]>;

export const WareApplyTopics = {
  ListPageChanged: 'wms:topic-wms-ware-apply-list-page-changed',
  ViewPageChanged: 'wms:topic-wms-ware-apply-view-page-changed',
} as const;

/** A request for the spare parts of a work order; each state comes with its text. */
export interface WareApplyDto {
  id: string;
  formCode: string;
  typeName: string;
  workId: string;
  /** The service company's number of the order, and the demander's. */
  workCode: string;
  checkWorkCode: string;
  demanderCorp: string;
  demanderCorpName: string;
  customCorpName?: string;
  /** A user id, as is `receiver`. */
  requester: string;
  requesterName: string;
  requestTime: number | string;
  requestNote?: string | null;
  requestStatus: number | string;
  requestStatusName: string;
  thirdPartyApproveStatus: number | string;

  approverName?: string;
  approveTime?: number | string;
  approveNote?: string;

  consignStatus: number | string;
  consignStatusName: string;
  consignWarehouse?: string;
  consignNote?: string;
  consignAreaName?: string;
  consignAddress?: string;
  transportTypeName?: string;
  expressCorpName?: string;
  expressNo?: string;

  signStatusName: string;
  receiveDepotId: string;
  receiveDepotName: string;
  receiver: string;
  receiverName: string;
  receiverPhone: string;
  receiveAddress: string;
  /** An area code. */
  receiveDistrict: string;
  receiveDistrictName: string;
}

/** A line of a request. */
export interface WareApplyDetail {
  wareName: string;
  code?: string;
  qty: number;
}

/** One item that was sent, to be signed for. */
export interface WareApplyReceiveDetail extends WareApplyDetail {
  id: string;
  sn?: string;
  /** "Y" once it has been signed for. */
  signed?: string;
  signedName?: string;
  /** The condition in which it arrived. */
  statusName?: string;
  signerName?: string;
  signTime?: number | string;
  note?: string | null;
  fileIdList?: string[] | null;
  fileList?: FileRecord[] | null;
}

/** A request with its lines and with what has been sent. */
export interface WareApplyInfo {
  wareApplyDto: WareApplyDto;
  wareApplyDetailList?: WareApplyDetail[] | null;
  wareApplyReceiveDetailDtoList?: WareApplyReceiveDetail[] | null;
}

/** A ware that a work order may ask for. What else the server says of it goes back as it came. */
export interface WorkWareItemLink {
  wareName: string;
  code?: string;
  /** What the receiving depot has of it. */
  depotBalance?: number;
  /** How many are asked for. */
  qty: number;
}

/** Whom and where a depot receives. */
export interface DepotDetail {
  contactId?: string;
  contactName?: string;
  contactPhone?: string;
  address?: string;
  district?: string;
  region?: string;
}

/** What the server prepares of a new request. */
export type PreparedWareApply = Partial<WareApplyDto> & {
  workWareItemLinkDtoList?: WorkWareItemLink[] | null;
};

/** The fields by which a list of requests is narrowed; whatever is absent restricts nothing. */
export interface WareApplyQuery {
  workId?: string;
  formCode?: string;
  checkWorkCode?: string;
  workCode?: string;
  /** 0: all. */
  demanderCorp?: string | number;
  customCorpName?: string;
  requestStatus?: number | null;
  consignStatus?: number | null;
  signStatus?: number | null;
  /** "yyyy-MM-dd" */
  requestTimeStart?: string;
  requestTimeEnd?: string;
}

/** The user's answer to what has arrived. */
export interface WareReceipt {
  mainId: string;
  /** One id, or several. */
  detailIdList: string | string[];
  /** An id of `wareStatusList`, as text. */
  status: string;
  note: string | null;
  fileIdList: string[];
}
