import { WorkStatus } from '../../src/app/core/orders/work-order.ts';
import {
  WareApplyStatus,
  type WareApplyDetail,
  type WareApplyDto,
} from '../../src/app/warehouse/ware-apply.ts';
import { records } from '../records.ts';
import { dayOf, hour, seededAt } from './days.ts';
import { depots } from './depots.ts';
import { pictures } from './files.ts';
import { balanceIn } from './stock.ts';
import { users } from './users.ts';
import type { Derived } from './ware-rows.ts';
import { wares, type Ware } from './wares.ts';
import { works, type Work } from './works.ts';

/** A request for spare parts as the server keeps it. */
export interface WareApply extends Omit<WareApplyDto, Derived> {
  requestTime: number;
  requestStatus: number;
  thirdPartyApproveStatus: number;
  consignStatus: number;
  lines: WareApplyDetail[];
}

const status = WareApplyStatus;

/** Which parts suit a fault, by pieces of their names. */
const suited: Record<string, string | undefined> = {
  存款模块: '传送皮带 传感器 清洁片 废钞箱',
  显示屏: '显示屏 触摸屏 工控机 网线',
  凭条打印机: '凭条 清洁',
  读卡器: '读卡 密码键盘 清洁',
};

/** The parts for which an order may ask. */
export function waresFor({ brand = '', faultType = '' }: Work): Ware[] {
  const names = suited[faultType]?.split(' ');
  return wares
    .filter(({ brandId }) => !brandId || brandId === brand)
    .filter(({ wareName }) => !names || names.some((name) => wareName.includes(name)));
}

/** The states in which the seeded requests stand, the newest first. */
const stages: ((apply: WareApply) => Partial<WareApply>)[] = [
  ({ requestTime }) => answered(false, requestTime),
  () => ({}),
  ({ requestTime }) => answered(true, requestTime),
  (apply) => ({ ...answered(true, apply.requestTime), ...shipped(apply) }),
  () => ({ requestStatus: status.REQUEST_CANCEL }),
];

/** One for each repair on site that has been done for the bank. */
export const wareApplies = records<WareApply>(() =>
  works
    .filter(({ workStatus, serviceMode, faultType, serviceCorp, demanderCorp }) => {
      const served = workStatus >= WorkStatus.IN_SERVICE && workStatus <= WorkStatus.CLOSED;
      return (
        served && serviceMode === 1 && faultType && serviceCorp === '3' && demanderCorp === '1'
      );
    })
    .map((work, index) => {
      const lines = waresFor(work)
        .slice(0, 2)
        .map(({ wareName, code }, place) => ({ wareName, code, qty: place ? 1 : 2 }));
      const apply = newWareApply(`${index + 1}`, work, {
        ...placeOf(work.serviceBranch),
        requester: work.engineer,
        requestTime: Math.min(work.createTime + hour, seededAt),
        requestNote: '两台设备同时故障，现场无备件',
        lines,
      });
      return { ...apply, ...stages[index % stages.length](apply) };
    }),
);

/** What was sent on a request, each piece of it to be signed for. */
export interface SentWare {
  id: string;
  applyId: string;
  wareName: string;
  code: string;
  sn: string;
  qty: number;
  /** The condition in which it arrived, an id of `wareStatusList`; absent until it is signed for. */
  status?: number;
  signer?: string;
  signTime?: number;
  note?: string;
  fileIdList: string[];
}

/** The wares that were sent: some requests are signed for whole, of others only the first piece. */
export const sentWares = records<SentWare>(() => {
  const sent: SentWare[] = [];
  const shippedApplies = wareApplies.filter(
    ({ consignStatus }) => consignStatus === status.CONSIGN_CONSIGNED,
  );
  shippedApplies.forEach((apply, index) => {
    const pieces = piecesOf(apply, sent.length);
    pieces.slice(0, index % 2 ? undefined : 1).forEach((ware, place) => {
      const signed = {
        signer: apply.receiver,
        signTime: Math.min(apply.requestTime + 20 * hour, seededAt),
      };
      const broken = { status: 2, note: '外壳破裂，接口松动', fileIdList: [pictures.part] };
      Object.assign(ware, signed, place ? { status: 1 } : broken);
    });
    sent.push(...pieces);
  });
  return sent;
});

/** A request as it is right after the engineer has sent it. */
export function newWareApply(id: string, work: Work, entered: Partial<WareApply>): WareApply {
  const { requester = '', requestTime = Date.now() } = entered;
  return {
    id,
    formCode: `SQ${dayOf(requestTime).slice(2).replaceAll('-', '')}${id.padStart(4, '0')}`,
    workId: work.workId,
    requester,
    requestTime,
    requestStatus: status.REQUEST_WAIT_APPROVE,
    thirdPartyApproveStatus: status.THIDR_PARTY_WAIT_APPROVE,
    consignStatus: status.CONSIGN_WAIT_CONSIGN,
    receiveDepotId: '',
    receiver: requester,
    receiverPhone: users.find(({ userId }) => userId === requester)?.mobile ?? '',
    receiveAddress: '',
    receiveDistrict: '',
    lines: [],
    ...entered,
  };
}

/** The office's answer to a request. */
export function answered(approved: boolean, approveTime = Date.now()): Partial<WareApply> {
  return {
    requestStatus: approved ? status.REQUEST_APPROVED : status.REQUEST_NOT_APPROVED,
    approverName: '王芳',
    approveTime,
    approveNote: approved ? '同意' : '请补充第二台设备的故障照片',
  };
}

/** What a request tells once the demander has agreed and the wares are on their way. */
export function shipped({ id, receiveDepotId }: WareApply): Partial<WareApply> {
  const central = depots.find((depot) => depot.id === centralOf(receiveDepotId));
  return {
    thirdPartyApproveStatus: status.THIDR_PARTY_APPROVED,
    consignStatus: status.CONSIGN_CONSIGNED,
    consignWarehouse: central?.name,
    consignNote: '随箱附装箱单',
    consignAreaName: '浙江省杭州市上城区',
    consignAddress: central?.address,
    transportTypeName: '快递',
    expressCorpName: '东海快运',
    expressNo: `YD2607145562${id.padStart(2, '0')}`,
  };
}

/** What the central store has of the request; pieces with a serial number are signed for one by one. */
export function piecesOf(apply: WareApply, before = sentWares.length): SentWare[] {
  const pieces = apply.lines.flatMap(({ wareName, code = '', qty }) => {
    const ware = wares.find((one) => one.code === code);
    if (!ware || !balanceIn(centralOf(apply.receiveDepotId), ware.wareId)) return [];
    const each = { applyId: apply.id, wareName, code, fileIdList: [] };
    return ware.serial
      ? Array.from({ length: qty }, (_, place) => ({
          ...each,
          sn: `${code.slice(3)}${apply.id.padStart(3, '0')}${place + 1}`,
          qty: 1,
        }))
      : [{ ...each, sn: '', qty }];
  });
  return pieces.map((piece, index) => ({ id: `${before + index + 1}`, ...piece }));
}

/** The store from which a company's others are filled. */
function centralOf(depotId: string): string {
  return depots.find(({ id }) => id === depotId)?.corpId === '4' ? '507' : '501';
}

/** Where a station's own depot receives; many have none. */
export function placeOf(serviceBranch?: string) {
  const depot = depots.find(({ branchId }) => branchId === serviceBranch);
  return {
    receiveDepotId: depot?.id ?? '',
    receiveAddress: depot?.address ?? '',
    receiveDistrict: depot?.district ?? '',
  };
}
