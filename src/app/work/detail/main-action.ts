import { WorkStatus, WorkSysType } from '../../core/orders/work-order';
import { WendroRight, WmsRight } from '../../core/session/right-codes';
import { ConfigItem } from '../config/config-items';
import type { WorkDetail } from '../work-record';
import type { WorkActions } from './work-actions';
import { isAssigned, isEngineer, isOfCorp, wareApply, type WorkContext } from './work-context';

/** The names of the actions that take no arguments. */
type Handler = {
  [Name in keyof WorkActions]: WorkActions[Name] extends () => unknown ? Name : never;
}[keyof WorkActions];

type Test = (work: WorkDetail, context: WorkContext) => boolean;

export interface ActionButton {
  label: string;
  run: Handler;
  right?: string;
  show?: Test;
}

interface MainAction {
  workStatus: readonly number[];
  /** One of them is enough. */
  rights?: readonly string[];
  role?: Test;
  buttons: readonly ActionButton[];
  /** Whether the user may change the booking here. */
  bookingTimeChange?: boolean;
}

const { TO_DISPATCH, TO_HANDLE, TO_ASSIGN, TO_CLAIM, TO_SIGN, TO_SERVICE } = WorkStatus;
const { IN_SERVICE, TO_EVALUATE, CLOSED } = WorkStatus;

const remote: ActionButton = {
  label: '远程处理',
  run: 'engineerServiceRemote',
  right: WendroRight.WORK_REMOTE_FINISH,
  show: ({ workSysType }, { isOn }) =>
    isOn(ConfigItem.WORK_ALLOW_REMOTE_FINISH) &&
    workSysType !== WorkSysType.INSTALL &&
    workSysType !== WorkSysType.PATROL,
};
const call: ActionButton = {
  label: '电话确认',
  run: 'engineerCall',
  right: WendroRight.WORK_PHONE_CONFIRM,
  show: (_, { isOn }) => isOn(ConfigItem.WORK_REQUIRE_PHONE_CONFIRM),
};

/** What is to be done next, and by whom; the first that fits counts. Steps back and aside: `fast-options.ts`. */
const mainActions: readonly MainAction[] = [
  {
    workStatus: [TO_DISPATCH],
    rights: [WendroRight.WORK_DISPATCH],
    buttons: [{ label: '提单', run: 'dispatch' }],
  },
  {
    workStatus: [TO_HANDLE],
    rights: [WendroRight.WORK_HANDLE],
    buttons: [{ label: '分配', run: 'handle' }],
    bookingTimeChange: true,
  },
  {
    workStatus: [TO_ASSIGN],
    rights: [WendroRight.WORK_REMOTE_FINISH, WendroRight.WORK_ASSIGN],
    buttons: [
      remote,
      call,
      { label: spaced('派单'), run: 'assignInfo', right: WendroRight.WORK_ASSIGN },
    ],
    bookingTimeChange: true,
  },
  {
    workStatus: [TO_CLAIM],
    rights: [WendroRight.WORK_CLAIM],
    role: isAssigned,
    buttons: [{ label: '接单', run: 'claimWork' }],
    bookingTimeChange: true,
  },
  {
    workStatus: [TO_SIGN],
    rights: [WendroRight.WORK_SIGN, WendroRight.WORK_REMOTE_FINISH],
    role: isEngineer,
    buttons: [
      remote,
      { ...call, show: (work, context) => !work.goTime && !!call.show?.(work, context) },
      {
        label: spaced('签到'),
        run: 'engineerSign',
        right: WendroRight.WORK_SIGN,
        show: (work, context) => !!work.goTime && isOfCorp(work, context),
      },
      {
        label: spaced('出发'),
        run: 'engineerGo',
        right: WendroRight.WORK_ENGINEER_GO,
        show: (work, context) => !work.goTime && isOfCorp(work, context),
      },
    ],
    bookingTimeChange: true,
  },
  {
    workStatus: [TO_SIGN, IN_SERVICE],
    rights: [WendroRight.WORK_SIGN],
    role: isAwaitedHelper,
    buttons: [{ label: '签到', run: 'engineerSign' }],
  },
  {
    workStatus: [TO_SERVICE],
    rights: [WendroRight.WORK_REMOTE_FINISH],
    role: isEngineer,
    buttons: [{ label: '远程服务完成', run: 'engineerServiceRemote' }],
  },
  {
    workStatus: [IN_SERVICE],
    rights: [WendroRight.WORK_LOCAL_FINISH],
    role: isEngineer,
    buttons: [{ label: '服务', run: 'localeServiceFinish' }],
  },
  {
    workStatus: [TO_EVALUATE],
    role: ({ creator }, { userId }) => creator === userId,
    // An engineer's own order first needs its fees.
    buttons: [{ label: '评价', run: 'evaluateWork', show: (...all) => !lacksFees(...all) }],
  },
  {
    workStatus: [CLOSED],
    rights: [WendroRight.WORK_LOCAL_FINISH],
    role: (work, context) =>
      isEngineer(work, context) && work.finishCheckStatus === 3 && work.serviceMode === 1,
    buttons: [{ label: '编辑完成信息', run: 'editLocalFinish' }],
  },
];

/** Undefined when it isn't the user's turn. */
export function mainAction(work: WorkDetail, context: WorkContext): MainAction | undefined {
  return mainActions.find(
    ({ workStatus, rights, role }) =>
      workStatus.includes(work.workStatus) &&
      (!rights || rights.some((code) => context.can(code))) &&
      (!role || role(work, context)),
  );
}

/** Beside the main action, row by row. */
const furtherButtons: readonly ActionButton[] = [
  {
    label: '补传附件',
    run: 'supplementFiles',
    right: WendroRight.WORK_LOCAL_FINISH,
    show: (work, context) =>
      work.workStatus === CLOSED &&
      isEngineer(work, context) &&
      work.serviceMode === 1 &&
      work.finishCheckStatus !== 2,
  },
  { label: '编辑工单费用', run: 'editWorkFee', show: lacksFees },
];

/** Before the main action. */
const wareButtons: readonly ActionButton[] = [
  { label: '物料申请', run: 'wareApplyAdd', right: WmsRight.WARE_APPLY_ADD, show: wareApply },
  {
    label: '无需申请',
    run: 'wareApplyNot',
    right: WmsRight.WARE_APPLY_ADD,
    show: (work, context) => wareApply(work, context) && !work.wareConfirmTime,
  },
];

/** The buttons below the order; none when there is nothing for the user to do. */
export function actionRows(work: WorkDetail, context: WorkContext): ActionButton[][] {
  const offered = (buttons: readonly ActionButton[]) =>
    buttons.filter(
      ({ right, show }) => (!right || context.can(right)) && (!show || show(work, context)),
    );
  const main = mainAction(work, context);
  const further = offered(furtherButtons).map((button) => [button]);
  if (!main && !further.length) return [];
  return [offered(wareButtons), offered(main?.buttons ?? []), ...further].filter(
    (row) => row.length,
  );
}

/** The one button that stands out: the last one of the main action, else the first that follows. */
export function nextStep(rows: readonly ActionButton[][]): ActionButton | undefined {
  return rows.find(([first]) => !wareButtons.includes(first))?.at(-1);
}

/** Whether the engineer still has to enter or mend the fees. */
function lacksFees(work: WorkDetail, context: WorkContext): boolean {
  return (
    (work.workStatus === CLOSED || work.workStatus === TO_EVALUATE) &&
    isEngineer(work, context) &&
    (work.workFeeStatus === 1 || work.feeCheckStatus === 3) &&
    (context.can(WendroRight.WORK_LOCAL_FINISH) || context.can(WendroRight.WORK_REMOTE_FINISH))
  );
}

/** One of the helpers who hasn't signed in yet. */
function isAwaitedHelper(work: WorkDetail, { userId }: WorkContext): boolean {
  const { togetherEngineerList, workSignList } = work;
  return (
    !!togetherEngineerList?.some(({ engineerId }) => engineerId === userId) &&
    !workSignList?.some(({ operator }) => operator === userId)
  );
}

/** A label of two characters, set apart. */
function spaced([first, second]: string): string {
  return `\u00a0${first} \u00a0${second}\u00a0`;
}
