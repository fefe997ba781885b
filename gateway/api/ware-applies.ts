import type { Pager } from '../../src/app/core/server/server-reply.ts';
import { WmsRight } from '../../src/app/core/session/right-codes.ts';
import {
  selectOptions,
  WareApplyStatus,
  type WareApplyQuery,
  type WareReceipt,
  type WorkWareItemLink,
} from '../../src/app/warehouse/ware-apply.ts';
import { pageOf } from '../records.ts';
import { get, post, refuse, type Session } from '../router.ts';
import { hour, startOf } from '../world/days.ts';
import { demandersOf } from '../world/demanders.ts';
import { depots } from '../world/depots.ts';
import { files } from '../world/files.ts';
import { contains } from '../world/matching.ts';
import { balanceIn, storeWare } from '../world/stock.ts';
import { belongsTo, users } from '../world/users.ts';
import {
  newWareApply,
  placeOf,
  sentWares,
  wareApplies,
  waresFor,
  type WareApply,
} from '../world/ware-applies.ts';
import { areaName, dtoOf, receiptOf, signStatus } from '../world/ware-rows.ts';
import { wares } from '../world/wares.ts';
import { allowStep, readWork } from '../world/work-steps.ts';
import type { Work } from '../world/works.ts';

const root = '/api/wms/ware-apply';
const status = WareApplyStatus;

/** An order's requests; without one, those that the user has made or receives. */
post<WareApplyQuery & Pager>(`${root}/query`, ({ session, body }) => {
  const { userId } = session.user;
  const workId = body.workId && readWork(session, body.workId).workId;
  const found = wareApplies
    .filter((apply) =>
      workId ? apply.workId === workId : [apply.requester, apply.receiver].includes(userId),
    )
    .filter((apply) => fits(apply, body))
    .sort((one, other) => other.requestTime - one.requestTime);
  const { list, total } = pageOf(found, body);
  return { list: list.map(dtoOf), total };
});

function fits(apply: WareApply, query: Partial<WareApplyQuery>): boolean {
  const dto = dtoOf(apply);
  const is = (code: number, wanted?: number | null) => (wanted ?? code) === code;
  const { requestTimeStart: start, requestTimeEnd: end } = query;
  return (
    contains(dto.formCode, query.formCode) &&
    contains(dto.checkWorkCode, query.checkWorkCode) &&
    contains(dto.workCode, query.workCode) &&
    contains(dto.customCorpName, query.customCorpName) &&
    (!query.demanderCorp || dto.demanderCorp === `${query.demanderCorp}`) &&
    is(apply.requestStatus, query.requestStatus) &&
    is(apply.consignStatus, query.consignStatus) &&
    is(signStatus(apply), query.signStatus) &&
    (!start || apply.requestTime >= startOf(start)) &&
    (!end || apply.requestTime < startOf(end) + 24 * hour)
  );
}

/** The demanders for whose orders parts are requested, as far as the caller may know them. */
post('/api/wms/define-demander-corp/list', ({ session }) => {
  const ids = new Set(wareApplies.map((apply) => dtoOf(apply).demanderCorp));
  return demandersOf(session)
    .filter(({ corpId }) => ids.has(corpId))
    .map(({ corpId, shortName }) => ({ demanderCorp: corpId, demanderCorpName: shortName }));
});

get(`${root}/view/:id`, ({ session, path }) => {
  const apply = readApply(session, path['id']);
  return {
    wareApplyDto: dtoOf(apply),
    wareApplyDetailList: apply.lines,
    wareApplyReceiveDetailDtoList: sentWares
      .filter(({ applyId }) => applyId === apply.id)
      .map(receiptOf),
  };
});

get(`${root}/receive-detail/:id`, ({ session, path }) => {
  const ware = sentWares.find(({ id }) => id === path['id']) ?? refuse('签收记录不存在！');
  readApply(session, ware.applyId);
  return receiptOf(ware);
});

get(`${root}/addInit/:workId`, ({ session, path }) => {
  const { work } = allowStep(session, path['workId'], 'requestParts');
  const { userId } = session.user;
  const start = { ...placeOf(work.serviceBranch), requester: userId };
  return {
    ...dtoOf(newWareApply('', work, start)),
    id: undefined,
    workWareItemLinkDtoList: linksOf(work, start.receiveDepotId),
  };
});

get(`${root}/get-depot-ware`, ({ session, query }) =>
  linksOf(readWork(session, query['workId']), depotOf(session, query['receiveDepotId']).id),
);

get('/api/wms/define-depot/:id', ({ session, path }) => {
  const { id, name, contactId, address, district } = depotOf(session, path['id']);
  const contact = users.find(({ userId }) => userId === contactId);
  const contactName = contact?.userName;
  const region = areaName(district);
  return {
    id,
    name,
    contactId,
    contactName,
    contactPhone: contact?.mobile,
    address,
    district,
    region,
  };
});

interface Entered {
  id: string;
  workId: string;
  receiveDepotId: string;
  receiver: string;
  receiverPhone: string;
  receiveAddress: string;
  receiveDistrict: string;
  requestNote: string | null;
  wareApplyDetailDtoList: WorkWareItemLink[];
}

post<Entered>(`${root}/add`, ({ session, body }) => {
  const step = allowStep(session, body.workId, 'requestParts');
  const entered = enteredIn(session, step.work, body);
  const requester = session.user.userId;
  const id = `${wareApplies.length + 1}`;
  const apply = newWareApply(id, step.work, { ...entered, requester });
  wareApplies.push(apply);
  step.take({ wareConfirmTime: step.work.wareConfirmTime || Date.now() }, apply.formCode);
});

get(`${root}/edit/:id`, ({ session, path }) => {
  const apply = refusedApply(session, path['id']);
  return {
    wareApplyDto: dtoOf(apply),
    wareApplyDetailList: apply.lines,
    workWareItemLinkDtoList: linksOf(readWork(session, apply.workId), apply.receiveDepotId),
  };
});

post<Entered>(`${root}/editSubmit`, ({ session, body }) => {
  const apply = refusedApply(session, body.id);
  const entered = enteredIn(session, readWork(session, apply.workId), body);
  Object.assign(apply, entered, { requestStatus: status.REQUEST_WAIT_APPROVE });
});

get(`${root}/cancel/:id`, ({ session, path }) => {
  const apply = ownApply(session, path['id']);
  const open: number[] = [status.REQUEST_WAIT_APPROVE, status.REQUEST_NOT_APPROVED];
  const waits = apply.consignStatus === status.CONSIGN_WAIT_CONSIGN;
  if (!waits || !open.includes(apply.requestStatus)) refuseState(apply);
  apply.requestStatus = status.REQUEST_CANCEL;
});

post<WareReceipt>(`${root}/receive`, ({ session, body }) => {
  const { note, detailIdList = [], fileIdList = [] } = body;
  if (!session.rights.includes(WmsRight.WARE_APPLY_RECEIVE)) refuse('您没有物料收货的权限！');
  const apply = readApply(session, body.mainId);
  const { userId } = session.user;
  if (apply.receiver !== userId) refuse('只有收货人才能签收！');

  const ids = [detailIdList].flat();
  const arrived = sentWares.filter((one) => one.applyId === apply.id && ids.includes(one.id));
  if (!arrived.length || arrived.length < ids.length) refuse('签收记录不存在！');
  if (arrived.some(({ signer }) => signer)) refuse('已签收！');
  const { id: condition } =
    selectOptions.wareStatusList.find(({ id }) => `${id}` === body.status) ??
    refuse('物料状态:为必填项');
  if (condition !== 1 && !note?.trim()) refuse('特殊情况描述:为必填项');
  if (condition !== 1 && !fileIdList.length) refuse('请上传照片！');
  if (!fileIdList.every((id) => files.some(({ fileId }) => fileId === id))) refuse('照片不存在！');

  const signed = { signer: userId, signTime: Date.now(), status: condition, note: note ?? '' };
  for (const one of arrived) {
    Object.assign(one, { ...signed, fileIdList });
    const ware = wares.find(({ code }) => code === one.code);
    // From now on the engineer can fit it into the machine.
    if (ware && condition === 1) {
      const { receiveDepotId: depotId, workId } = apply;
      storeWare({ depotId, ware, quantity: one.qty, sn: one.sn, workId });
    }
  }
});

/** A request, for its people and for those who take part in the order. */
function readApply(session: Session, id?: string): WareApply {
  const apply = wareApplies.find((one) => one.id === `${id}`) ?? refuse('物料申请不存在！');
  const isTheirs = [apply.requester, apply.receiver].includes(session.user.userId);
  if (!isTheirs) readWork(session, apply.workId);
  return apply;
}

/** For changes, which only the requester makes. */
function ownApply(session: Session, id?: string): WareApply {
  const apply = readApply(session, id);
  if (!session.rights.includes(WmsRight.WARE_APPLY_ADD)) refuse('您没有物料申请的权限！');
  if (apply.requester !== session.user.userId) refuse('只有申请人才能进行此操作！');
  return apply;
}

function refusedApply(session: Session, id?: string): WareApply {
  const apply = ownApply(session, id);
  if (apply.requestStatus !== status.REQUEST_NOT_APPROVED) refuseState(apply);
  return apply;
}

function refuseState(apply: WareApply): never {
  const { requestStatusName, consignStatusName } = dtoOf(apply);
  refuse(`该申请现在是“${requestStatusName}，${consignStatusName}”，不能进行此操作！`);
}

function depotOf({ corpId }: Session, depotId?: string) {
  const depot = depots.find((one) => one.id === depotId && one.corpId === corpId);
  return depot ?? refuse('库房不存在！');
}

/** The wares of an order, with what a depot has of them. */
function linksOf(work: Work, depotId: string) {
  return waresFor(work).map(({ wareId, wareName, code }) => ({
    wareId,
    wareName,
    code,
    depotBalance: balanceIn(depotId, wareId),
  }));
}

/** What the user has entered, once it is in order. */
function enteredIn(session: Session, work: Work, body: Partial<Entered>): Partial<WareApply> {
  const { receiver = '', receiverPhone = '', receiveAddress = '', receiveDistrict = '' } = body;
  const { id: receiveDepotId } = depotOf(session, body.receiveDepotId);
  const isColleague = users.some(
    (user) => user.userId === receiver && belongsTo(session.corpId, user),
  );
  if (!isColleague) refuse('收货人:为必填项');
  if (!receiverPhone || !receiveAddress || !receiveDistrict) refuse('收货信息不完整！');

  const offered = waresFor(work);
  const lines = (body.wareApplyDetailDtoList ?? []).map(({ code, qty }) => {
    const ware = offered.find((one) => one.code === code);
    if (!ware || !Number.isInteger(qty) || qty < 1) refuse('申请的物料清单有误，请重新选择！');
    return { wareName: ware.wareName, code, qty };
  });
  if (!lines.length) refuse('申请的物料清单不能为空！');
  const requestNote = body.requestNote ?? '';
  if (lines.some(({ qty }) => qty > 1) && !requestNote.trim()) {
    refuse('申请的物料明细中存在申请数量大于1的，此时申请理由必填！');
  }
  const place = { receiveDepotId, receiver, receiverPhone, receiveAddress, receiveDistrict };
  return { ...place, requestNote, lines };
}
