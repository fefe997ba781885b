import {
  arrowUndoOutline,
  closeCircleOutline,
  returnDownBackOutline,
  swapHorizontalOutline,
  timeOutline,
} from 'ionicons/icons';
import { WorkStatus } from '../../../core/orders/work-order';
import { WendroRight } from '../../../core/session/right-codes';
import type { WorkDetail } from '../../work-record';
import { isAssigned, isOfCorp, type WorkContext } from '../work-context';

/** A step back or aside that asks for a reason; the dialog takes these as its inputs. */
export interface ReasonAction {
  title: string;
  /** Where the reasons are listed; the type follows. */
  reasonURL: string;
  reasonType: number;
  /** Where the reason is sent. */
  url: string;
}

type Role = (work: WorkDetail, context: WorkContext) => boolean;

export interface FastOption {
  label: string;
  icon: string;
  action: ReasonAction | 'turnHandleWork' | 'delayWork';
  workStatus: readonly number[];
  right?: string;
  role: Role;
}

const { TO_DISPATCH, TO_HANDLE, TO_ASSIGN, TO_CLAIM, TO_SIGN, TO_SERVICE, IN_SERVICE } = WorkStatus;
const customReasons = '/api/wendro/custom-reason/list/';
const serviceReasons = '/api/wendro/service-reason/list/';
const transfer = '/api/wendro/work-transfer';

const options: readonly FastOption[] = [
  {
    label: '客户撤单',
    icon: arrowUndoOutline,
    action: {
      title: '客户撤单',
      reasonURL: customReasons,
      reasonType: 1,
      url: `${transfer}/custom/recall`,
    },
    workStatus: [TO_DISPATCH],
    role: ({ creator }, { userId }) => creator === userId,
  },
  {
    label: '转处理',
    icon: swapHorizontalOutline,
    action: 'turnHandleWork',
    workStatus: [TO_ASSIGN],
    right: WendroRight.WORK_TURN_HANDLE,
    role: isOfCorp,
  },
  {
    label: '退回委托商',
    icon: returnDownBackOutline,
    action: {
      title: '退回委托商',
      reasonURL: serviceReasons,
      reasonType: 1,
      url: `${transfer}/service/return`,
    },
    workStatus: [TO_HANDLE, TO_ASSIGN],
    right: WendroRight.WORK_SERVICE_RETURN,
    role: isOfCorp,
  },
  {
    label: '撤回派工',
    icon: arrowUndoOutline,
    action: {
      title: '撤回派工',
      reasonURL: serviceReasons,
      reasonType: 2,
      url: `${transfer}/service/assign/recall`,
    },
    workStatus: [TO_CLAIM],
    right: WendroRight.WORK_ASSIGN_RECALL,
    role: isOfCorp,
  },
  {
    label: '拒绝派工',
    icon: closeCircleOutline,
    action: {
      title: '拒绝派单',
      reasonURL: serviceReasons,
      reasonType: 3,
      url: `${transfer}/engineer/assign/refuse`,
    },
    workStatus: [TO_CLAIM],
    right: WendroRight.WORK_ASSIGN_REFUSE,
    role: (work, context) => isOfCorp(work, context) && isAssigned(work, context),
  },
  {
    label: '退回派工',
    icon: returnDownBackOutline,
    action: {
      title: '退回派工',
      reasonURL: serviceReasons,
      reasonType: 4,
      url: `${transfer}/engineer/assign/return`,
    },
    workStatus: [TO_SIGN, TO_SERVICE, IN_SERVICE],
    right: WendroRight.WORK_ASSIGN_RETURN,
    role: isOfCorp,
  },
  {
    label: '工单延期',
    icon: timeOutline,
    action: 'delayWork',
    workStatus: [IN_SERVICE],
    role: isOfCorp,
  },
  {
    label: '派单主管退单',
    icon: arrowUndoOutline,
    action: {
      title: '派单主管退单',
      reasonURL: serviceReasons,
      reasonType: 5,
      url: `${transfer}/service/assign/return`,
    },
    workStatus: [TO_ASSIGN],
    right: WendroRight.RETURN_ASSIGN_SERVICE,
    role: isOfCorp,
  },
];

/** What the menu offers for an order as it stands, in its order. */
export function fastOptions(work: WorkDetail, context: WorkContext): FastOption[] {
  return options.filter(
    ({ workStatus, right, role }) =>
      workStatus.includes(work.workStatus) && (!right || context.can(right)) && role(work, context),
  );
}
