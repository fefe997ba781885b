/*
 * Passes an order down the line: from the demander to a service company, on to a branch and then
 * to engineers. Each handler first has allowStep check the step, then looks the receiver up in the
 * server's own lists, and calls take with the id to store and the name to show. Assigning also
 * leaves messages for the engineers.
 */
import { post, refuse, type Session } from '../router.ts';
import { branches } from '../world/branches.ts';
import { messages, toAssigned } from '../world/messages.ts';
import { serviceCorps } from '../world/service-corps.ts';
import { allowStep } from '../world/work-steps.ts';
import { branchEngineers } from './engineers.ts';

const transfer = '/api/wendro/work-transfer';

/** From the demander to a service company. */
post<{ workId: string; serviceCorp: string }>(
  `${transfer}/custom/dispatch`,
  ({ session, body }) => {
    const dispatch = allowStep(session, body.workId, 'dispatch');
    // The id is turned into text before comparing, so 12 matches "12". A missing one becomes
    // "undefined", and a disabled company isn't found even if its id is right.
    const corp = serviceCorps.find(
      ({ serviceCorp, enabled }) => serviceCorp === `${body.serviceCorp}` && enabled === 'Y',
    );
    if (!corp) refuse('请选择服务商！');
    dispatch.take({ serviceCorp: corp.serviceCorp }, corp.serviceCorpName);
  },
);

interface ToBranch {
  workId: string;
  serviceBranch: string;
}

/** From the company to one of its branches, and from there to another. */
post<ToBranch>(`${transfer}/service/handle`, ({ session, body }) =>
  handTo(session, body, 'handle'),
);
post<ToBranch>(`${transfer}/service/turn/handle`, ({ session, body }) =>
  handTo(session, body, 'turnHandle'),
);

/**
 * Both ways of handing over differ just in the step that allowStep checks. The branch must be
 * enabled and belong to the caller's own company.
 */
function handTo(session: Session, body: Partial<ToBranch>, key: 'handle' | 'turnHandle') {
  const step = allowStep(session, body.workId, key);
  const branch = branches.find(
    ({ branchId, corpId, enabled }) =>
      branchId === `${body.serviceBranch}` && corpId === session.corpId && enabled === 'Y',
  );
  if (!branch) refuse('请选择本企业的服务网点！');
  step.take({ serviceBranch: branch.branchId }, branch.branchName);
}

/** From the branch to its engineers, of whom one claims the order. */
post<{ workId: string; assignEngineerList: { userId: string }[] }>(
  '/api/wendro/work-assign/assign',
  ({ session, body }) => {
    const { assignEngineerList = [] } = body;
    const assignment = allowStep(session, body.workId, 'assign');
    if (!assignEngineerList.length) refuse('请先选择工程师！');
    const offered = branchEngineers(session);
    // One engineer outside the offered list refuses the whole assignment, so no part of it is
    // stored.
    const engineers = assignEngineerList.map(
      ({ userId }) =>
        offered.find((one) => one.userId === userId) ?? refuse('只能选择本企业的工程师！'),
    );
    assignment.take(
      { assignEngineerList: engineers.map(({ userId }) => ({ userId })) },
      engineers.map(({ userName }) => userName).join('，'),
    );
    // Comes after take, so an assignment that is refused announces nothing.
    messages.push(...toAssigned(assignment.work, Date.now()));
  },
);
