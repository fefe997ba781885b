import type { CaseCount } from '../../ops/frame/case.service';
import type { RepairCount } from '../../ops/frame/repair.service';
import type { WorkCount } from '../../work/wendro.service';

/** The numbers of a list by kind; an empty name stands for a kind that is listed without one. */
interface Kinds {
  work?: keyof WorkCount;
  repair?: keyof RepairCount | '';
  atmCase?: keyof CaseCount | '';
  /** Whether the title shows the sum. */
  total?: boolean;
}

const uncounted: Kinds = { repair: '', atmCase: '' };

/** By the key of the list. */
export const kindsOf: Record<string, Kinds | undefined> = {
  serviceTodo: {
    work: 'serviceTodoNum',
    repair: 'serviceTodoNum',
    atmCase: 'serviceTodoNum',
    total: true,
  },
  attention: { work: 'attentionNum' },
  support: { work: 'supportNum' },
  dispatch: { work: 'toDispatchNum', total: true },
  handle: { work: 'toHandleNum', total: true },
  assign: { work: 'toAssignNum', repair: 'toAssignNum', total: true },
  cliam: { work: 'toClaimNum', repair: 'toClaimNum', total: true },
  sign: { work: 'toSignNum', repair: 'toSignNum', atmCase: 'toSignNum', total: true },
  service: { work: 'toServiceNum', repair: 'toServiceNum', atmCase: 'toServiceNum', total: true },
  workFee: { work: 'toFillFeeNum', total: true },
  workReject: { work: 'rejectNum' },
  evaluate: { work: 'toEvaluateNum', total: true },
  all: uncounted,
  today: uncounted,
  finished: uncounted,
  recall: uncounted,
  returned: { repair: '' },
  modFile: { work: 'modFileSingleFeeNum', atmCase: 'modFileAtmCaseNum' },
};
