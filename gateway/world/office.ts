import { WorkStatus } from '../../src/app/core/orders/work-order.ts';
import { WareApplyStatus } from '../../src/app/warehouse/ware-apply.ts';
import { refuse } from '../router.ts';
import { joinApplies, verifications } from './corp-applies.ts';
import { findCorp, join } from './corps.ts';
import { momentOf } from './days.ts';
import { cases } from './kl-cases.ts';
import { media } from './kl-orvb-registers.ts';
import { partReplaces } from './kl-part-replaces.ts';
import { users } from './users.ts';
import {
  answered,
  piecesOf,
  sentWares,
  shipped,
  wareApplies,
  type WareApply,
} from './ware-applies.ts';
import { dtoOf } from './ware-rows.ts';
import { operation, type OperationKey } from './work-operations.ts';
import { namesOf } from './work-rows.ts';
import { works, type Work } from './works.ts';

/** What people who don't use the app have to decide: one entry for each kind. */
export const matters: Record<string, Matter> = {
  finishCheck: matter({
    name: '完成信息审核',
    waiting: () => finished(({ finishCheckStatus }) => finishCheckStatus === 1),
    tell: tellWork,
    decisions: {
      通过: (work) => check(work, 'checkFinish', { finishCheckStatus: 2 }, '通过'),
      不通过: (work) => check(work, 'checkFinish', { finishCheckStatus: 3 }, '不通过'),
    },
  }),
  feeCheck: matter({
    name: '工单费用审核',
    waiting: () => finished(({ feeCheckStatus }) => feeCheckStatus === 1),
    tell: tellWork,
    decisions: {
      通过: (work) => check(work, 'checkFees', { feeCheckStatus: 2 }, '通过'),
      不通过: (work) => check(work, 'checkFees', { feeCheckStatus: 3 }, '不通过'),
    },
  }),
  wareReview: matter({
    name: '物料申请审核',
    waiting: () => requests(({ requestStatus }) => requestStatus === REQUEST_WAIT_APPROVE),
    tell: tellRequest,
    decisions: {
      通过: (apply) => Object.assign(apply, answered(true)),
      不通过: (apply) => Object.assign(apply, answered(false)),
    },
  }),
  wareConsign: matter({
    name: '物料发货',
    waiting: () =>
      requests(({ requestStatus, consignStatus }) => {
        return requestStatus === REQUEST_APPROVED && consignStatus === CONSIGN_WAIT_CONSIGN;
      }),
    tell: tellRequest,
    decisions: {
      发货: (apply) => {
        const pieces = piecesOf(apply);
        if (!pieces.length) refuse('中心库没有所申请的物料！');
        sentWares.push(...pieces);
        Object.assign(apply, shipped(apply));
      },
      异常: (apply) => Object.assign(apply, { consignStatus: CONSIGN_EXCEPTION }),
    },
  }),
  caseAudit: matter({
    name: 'CASE审核',
    waiting: () =>
      cases
        .filter(({ workStatus, hasAudit }) => workStatus === WorkStatus.CLOSED && hasAudit !== 20)
        .sort(({ finishTime: one = '' }, { finishTime = '' }) => finishTime.localeCompare(one)),
    tell: ({ workCode, workTypeName, finishTime }) => ({
      id: workCode,
      title: workCode,
      text: `${workTypeName} ${finishTime}`,
    }),
    // What is audited needs no more photos.
    decisions: { 通过: (one) => Object.assign(one, { hasAudit: 20, photosMissing: false }) },
  }),
  partReview: matter({
    name: '备件更换审核',
    waiting: () =>
      partReplaces
        .filter(({ audited }) => !audited)
        .sort(({ replaceTime: one = '' }, { replaceTime = '' }) => replaceTime.localeCompare(one)),
    tell: ({ id, partName = '', workCode, replaceTime }) => ({
      id,
      title: partName,
      text: `${workCode} ${replaceTime}`,
    }),
    decisions: { 通过: (row) => Object.assign(row, { audited: true }) },
  }),
  mediaReceipt: matter({
    name: '行方确认介质交接',
    waiting: () => media.filter(({ confirmed, isReplaceMedia }) => !confirmed && isReplaceMedia),
    tell: ({ replaceId, medName = '', medSN, caseId }) => ({
      id: `${replaceId}`,
      title: medName,
      text: `${caseId} ${medSN}`,
    }),
    decisions: { 确认: (row) => Object.assign(row, { confirmed: true }) },
  }),
  corpJoin: matter({
    name: '加入企业申请',
    waiting: () => joinApplies,
    tell: ({ corpId, userId, userName, account, applyNote }) => ({
      id: `${corpId}-${userId}`,
      title: userName,
      text: `${findCorp(corpId).shortName} ${account} ${applyNote}`,
    }),
    decisions: {
      通过: (apply) => {
        const user = users.find(({ userId }) => userId === apply.userId);
        if (user) join(user, findCorp(apply.corpId), apply.userName);
        settle(joinApplies, apply);
      },
      不通过: (apply) => settle(joinApplies, apply),
    },
  }),
  corpVerify: matter({
    name: '企业认证审核',
    waiting: () => verifications,
    tell: ({ corpId, corpName, creditCode, larName }) => ({
      id: corpId,
      title: corpName,
      text: `${creditCode} ${larName}`,
    }),
    decisions: {
      通过: (applied) => {
        findCorp(applied.corpId).verify = 1;
        settle(verifications, applied);
      },
      不通过: (applied) => {
        findCorp(applied.corpId).verifyAppStatus = 0;
        settle(verifications, applied);
      },
    },
  }),
};

/** Takes a decided record from those that wait. */
function settle<Row>(rows: Row[], row: Row): void {
  rows.splice(rows.indexOf(row), 1);
}

const { REQUEST_WAIT_APPROVE, REQUEST_APPROVED } = WareApplyStatus;
const { CONSIGN_WAIT_CONSIGN, CONSIGN_EXCEPTION } = WareApplyStatus;

/** Newest first. */
function requests(wait: (apply: WareApply) => boolean): WareApply[] {
  return wareApplies.filter(wait).sort((one, other) => other.requestTime - one.requestTime);
}

function tellRequest(apply: WareApply): Pending {
  const { id, formCode, requesterName, demanderCorpName } = dtoOf(apply);
  const time = momentOf(apply.requestTime).slice(5, 16);
  return { id, title: formCode, text: `${demanderCorpName} ${requesterName} ${time}` };
}

/** A record that waits. */
interface Pending {
  id: string;
  title: string;
  text: string;
}

interface Matter {
  name: string;
  decisions: string[];
  waiting(): Pending[];
  decide(id?: string, decision?: string): void;
}

function matter<Row>(kind: {
  name: string;
  /** In the order in which the page lists them. */
  waiting: () => Row[];
  tell: (row: Row) => Pending;
  decisions: Record<string, (row: Row) => void>;
}): Matter {
  return {
    name: kind.name,
    decisions: Object.keys(kind.decisions),
    waiting: () => kind.waiting().map(kind.tell),
    decide(id, decision = '') {
      const row = kind.waiting().find((one) => kind.tell(one).id === id);
      if (!row || !Object.hasOwn(kind.decisions, decision)) refuse('已处理！');
      kind.decisions[decision](row);
    },
  };
}

/** The latest first. */
function finished(waits: (work: Work) => boolean): Work[] {
  return works.filter(waits).sort(({ endTime: one = 0 }, { endTime: other = 0 }) => other - one);
}

function tellWork(work: Work): Pending {
  const { demanderCorpName, engineerName } = namesOf(work);
  return {
    id: work.workId,
    title: work.checkWorkCode,
    text: `${demanderCorpName} ${engineerName} ${momentOf(work.endTime ?? 0).slice(5, 16)}`,
  };
}

function check(work: Work, key: OperationKey, result: Partial<Work>, told: string): void {
  const entry = operation(key, Date.now(), '后台', told);
  Object.assign(work, result, { workOperateList: [entry, ...(work.workOperateList ?? [])] });
}
