import type { WorkOrderDto } from '../frame/repair-record';
import { isOpen } from '../repair-desk/repair-actions';
import type { StepData } from '../repair-desk/repair-step-screen';

/** What sets the steps of a work order apart: all of them are the `OrderStep`. */
export interface OrderStepKind {
  title: string;
  /** The label of the time of a visit; left out where none is booked. */
  time?: string;
  /** The label of the time that was booked before. */
  earlier?: string;
  note: {
    name: 'refuseNote' | 'reNewPreNote';
    label: string;
    /** By this name a submit asks for it; left out where it may stay empty. */
    needed?: string;
    max?: number;
  };
  /** What goes back to the server besides the form. */
  ids: (data: StepData) => object;
  /** Whether the step was taken, by the work order that the server has: none when it is over. */
  isTaken: (order: WorkOrderDto | undefined, sent: WorkOrderDto) => boolean;
}

const ofOrder = ({ workOrderDto, repairDto }: StepData) => ({
  workOrderId: workOrderDto?.workOrderId,
  faultRepairId: repairDto?.id,
  modTime: workOrderDto?.modTime,
});
const isOver = (order?: WorkOrderDto) => !order || !isOpen(order);

export const orderSteps = {
  cancel: {
    title: '取消派工',
    note: { name: 'refuseNote', label: '取消派工理由', needed: '取消派工理由' },
    ids: ofOrder,
    isTaken: isOver,
  },
  refuse: {
    title: '不接受派工',
    note: { name: 'refuseNote', label: '不接受理由', needed: '不接受理由', max: 100 },
    // It has the stamp of the request.
    ids: (data) => ({ ...ofOrder(data), modTime: data.modTime }),
    isTaken: isOver,
  },
  returnManager: {
    title: '退回主管',
    note: { name: 'refuseNote', label: '退回理由', needed: '退单理由', max: 100 },
    ids: (data) => ({ ...ofOrder(data), faultRepairId: undefined }),
    isTaken: isOver,
  },
  book: {
    title: '预约',
    time: '预约时间',
    note: { name: 'refuseNote', label: '预约说明', max: 200 },
    ids: ofOrder,
    isTaken: (order, sent) => order?.reserveDateTime === sent.reserveDateTime,
  },
  rebook: {
    title: '重新预约',
    time: '重新预约时间',
    earlier: '原预约时间',
    note: { name: 'reNewPreNote', label: '重新预约原因', needed: '重新预约原因', max: 200 },
    ids: ofOrder,
    isTaken: (order, sent) =>
      order?.reserveDateTime === sent.reserveDateTime && order?.reNewPreNote === sent.reNewPreNote,
  },
} satisfies Record<string, OrderStepKind>;

export type OrderStepName = keyof typeof orderSteps;
