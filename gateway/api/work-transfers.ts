/*
 * Lets an engineer claim an order, sends orders a step back with a reason, and records delays. The
 * steps back are rows of one table, from which a loop makes a route each, so they share their
 * checks and differ in reasons and in what the order loses. The reason lists served to the app
 * come from the same arrays that the checks use.
 */
import { ConfigItem, ConfigItemValue } from '../../src/app/work/config/config-items.ts';
import { get, post, refuse, type Session } from '../router.ts';
import { timeOf } from '../world/days.ts';
import { configValue } from '../world/service-config.ts';
import type { OperationKey } from '../world/work-operations.ts';
import { customReasons, serviceReasons } from '../world/work-reasons.ts';
import { allowStep, readWork, stateOf } from '../world/work-steps.ts';
import type { Work } from '../world/works.ts';

const root = '/api/wendro/work-transfer';

/** Whether the order still is where the app saw it last. */
post<{ workId: string; workStatus: number }>(`${root}/work/check`, ({ session, body }) => {
  const work = readWork(session, body.workId);
  if (work.workStatus !== body.workStatus) refuse(`${stateOf(work)}，不能进行此操作！`);
});

post<{ workId: string; address: string }>(`${root}/engineer/claim`, ({ session, body }) => {
  const { address = '' } = body;
  const claim = allowStep(session, body.workId, 'claim');
  const { demanderCorp } = claim.work;
  const needsAddress = configValue(demanderCorp, ConfigItem.CLAIM_REQUIRE_ADDRESS);
  // An empty address is refused only where the demander's setting asks for one; otherwise it is
  // stored as it is.
  if (!address && needsAddress === ConfigItemValue.ALLOW) refuse('未定位接单地址，请定位！');
  const { userId } = session.user;
  claim.take({ engineer: userId, acceptTime: Date.now(), acceptAddress: address }, address);
});

interface Reasoned {
  workId: string;
  /** "0": another one, told in the note. */
  reasonId: string;
  note: string;
}

/** The steps back and aside, each with its list of reasons and what the order loses. */
const stepsBack: {
  url: string;
  key: OperationKey;
  reasons: typeof serviceReasons;
  type: number;
  changes?: (work: Work, session: Session) => Partial<Work>;
}[] = [
  { url: 'custom/recall', key: 'recallRequest', reasons: customReasons, type: 1 },
  { url: 'service/return', key: 'returnToDemander', reasons: serviceReasons, type: 1 },
  {
    url: 'service/assign/return',
    key: 'returnToCompany',
    reasons: serviceReasons,
    type: 5,
    changes: () => ({ serviceBranch: undefined }),
  },
  {
    url: 'service/assign/recall',
    key: 'recallAssignment',
    reasons: serviceReasons,
    type: 2,
    changes: () => ({ assignEngineerList: [] }),
  },
  {
    url: 'engineer/assign/refuse',
    key: 'refuseAssignment',
    reasons: serviceReasons,
    type: 3,
    // Only the user who refuses is taken out: if b refuses an order offered to a and b, it stays
    // offered to a.
    changes: ({ assignEngineerList = [] }, { user }) => ({
      assignEngineerList: assignEngineerList.filter(({ userId }) => userId !== user.userId),
    }),
  },
  {
    url: 'engineer/assign/return',
    key: 'returnAssignment',
    reasons: serviceReasons,
    type: 4,
    // The next engineer starts afresh; the ways and arrivals so far stay on record.
    changes: () => ({
      engineer: undefined,
      assignEngineerList: [],
      togetherEngineerList: [],
      acceptTime: undefined,
      acceptAddress: undefined,
      phoneConfirmTime: undefined,
      wareConfirmTime: undefined,
      goTime: undefined,
      startTime: undefined,
    }),
  },
];

// A new step back needs just a row in the table; the checks below then hold for it too.
for (const { url, key, reasons, type, changes } of stepsBack) {
  post<Reasoned>(`${root}/${url}`, ({ session, body }) => {
    const { reasonId, note = '' } = body;
    const step = allowStep(session, body.workId, key);
    // Id and type must both match, so a reason of another step is refused like an unknown one.
    const reason = reasons.find((one) => one.id === reasonId && one.type === type)?.name;
    if (!reason && reasonId !== '0') refuse('请选择原因！');
    // Reached without a reason only for "0", which then needs a note. A listed reason may stand
    // alone; with a note, the two are joined by a comma.
    if (!reason && !note) refuse('请填写原因详述！');
    const told = [reason, note].filter(Boolean).join('，');
    step.take(changes?.(step.work, session) ?? {}, `原因：${told}`);
  });
}

// The type in the path is text and the stored one is compared as text too. An unknown type gives
// an empty list.
get('/api/wendro/service-reason/list/:type', ({ path }) =>
  serviceReasons.filter(({ type }) => `${type}` === path['type']),
);
get('/api/wendro/custom-reason/list/:type', ({ path }) =>
  customReasons.filter(({ type }) => `${type}` === path['type']),
);

post<{ workId: string; delayReason: string; delayDate: string }>(
  '/api/wendro/work-delay/delay',
  ({ session, body }) => {
    const { delayReason, delayDate = '' } = body;
    const delay = allowStep(session, body.workId, 'delay');
    const until = Date.parse(delayDate);
    // A missing or unreadable date parses to NaN and is refused here, before it is compared with
    // the present.
    if (!delayReason || !until) refuse('延期日期或延期原因必须填写！');
    if (until <= Date.now()) refuse('延期时间选择错误！');
    // No field changes: the new date and the reason are passed on as texts alone.
    delay.take({}, `延期至 ${timeOf(until)}`, `原因：${delayReason}`);
  },
);
