import { HttpParams } from '@angular/common/http';
import { tryTwice } from '../../core/sending/delivery';
import type { CallOptions, Server } from '../../core/server/server';
import { hasArrived, type AtmCase } from './case-record';

/** Why something can't be done yet, and the page where it can be mended. */
export interface Obstacle {
  message?: string;
  page?: string;
  /** Stays until the user has read it. */
  isDialog?: true;
}

/** Asks the server before a page opens: null when it may, undefined when the answer is missing. */
export type CaseCheck = (server: Server, work: AtmCase) => Promise<Obstacle | null | undefined>;

/** Refuses with a reason. */
export const partReplaceCheck: CaseCheck = async (server, { workCode = '' }) => {
  const url = '/api/wendro/kl/atmcase/checkYjCase';
  const reply = await server.postForm<string | null>(url, { workCode }, { tell: true });
  if (!reply) return undefined;
  return reply.data ? { message: reply.data, isDialog: true } : null;
};

/** What the server answers to each question before a CASE is closed. */
export interface CheckResult {
  returnCode?: number;
  message?: string;
}

interface CloseCheck {
  endpoint: string;
  body: (workCode: string) => object;
  judge: (answer: CheckResult, work: AtmCase) => Obstacle | false;
}

const asForm = (workCode: string) => new HttpParams({ fromObject: { workCode } });

/** In the order in which they count, whichever answer comes first. */
const closeChecks: readonly CloseCheck[] = [
  {
    endpoint: 'atmcase/checkCaseStatusWoResult',
    body: asForm,
    judge: ({ returnCode, message }) => returnCode === 2 && { message },
  },
  {
    endpoint: 'atmcase/checkFaceSignForCloseCase',
    body: asForm,
    judge: ({ returnCode, message }, work) => {
      if (returnCode === 3 || returnCode === 4) return { message };
      if (returnCode === 2) return { message, page: 'case-sign' };
      return !hasArrived(work) && { message: '请先点到达再关CASE。', page: 'case-sign' };
    },
  },
  {
    endpoint: 'atmcase/checkEscortSignInForCloseCase',
    body: asForm,
    judge: ({ returnCode, message }) => returnCode !== 1 && { message },
  },
  {
    endpoint: 'orvb/media/checkMediaByClose',
    body: (workCode) => ({ workCode, bankModeFlag: 'N' }),
    judge: ({ returnCode, message }) => returnCode !== 1 && { message, page: 'orvb-media/list' },
  },
];

/** Asks all questions at once, and gives up the rest as soon as the answers decide or one gets lost twice. */
export const closeCheck: CaseCheck = (server, { workCode = '', ...work }) => {
  const others = new AbortController();
  const answers: CheckResult[] = [];
  return new Promise((decide) => {
    closeChecks.forEach(async ({ endpoint, body }, index) => {
      const url = `/api/wendro/kl/${endpoint}`;
      const ask = (options: CallOptions) =>
        server.post<CheckResult | null>(url, body(workCode), { ...options, signal: others.signal });
      const reply = await tryTwice(ask, { tell: true });
      if (reply) answers[index] = reply.data ?? {};
      const obstacle = closeObstacle(answers, work);
      if (reply && obstacle === undefined) return;
      decide(reply && obstacle);
      others.abort();
    });
  });
};

/** The first thing that keeps a CASE from being closed; undefined as long as an answer before it is missing. */
export function closeObstacle(
  answers: readonly (CheckResult | undefined)[],
  work: AtmCase,
): Obstacle | null | undefined {
  for (const [index, { judge }] of closeChecks.entries()) {
    const answer = answers[index];
    if (!answer) return undefined;
    const obstacle = judge(answer, work);
    if (obstacle) return obstacle;
  }
  return null;
}
