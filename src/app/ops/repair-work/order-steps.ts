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
}

const ofOrder = ({ workOrderDto, repairDto }: StepData) => ({
  workOrderId: workOrderDto?.workOrderId,
  faultRepairId: repairDto?.id,
  modTime: workOrderDto?.modTime,
});

export const orderSteps = {
  cancel: {
    title: '取消派工',
    note: { name: 'refuseNote', label: '取消派工理由', needed: '取消派工理由' },
    ids: ofOrder,
  },
  refuse: {
    title: '不接受派工',
    note: { name: 'refuseNote', label: '不接受理由', needed: '不接受理由', max: 100 },
    // It has the stamp of the request.
    ids: (data) => ({ ...ofOrder(data), modTime: data.modTime }),
  },
  returnManager: {
    title: '退回主管',
    note: { name: 'refuseNote', label: '退回理由', needed: '退单理由', max: 100 },
    ids: (data) => ({ ...ofOrder(data), faultRepairId: undefined }),
  },
  book: {
    title: '预约',
    time: '预约时间',
    note: { name: 'refuseNote', label: '预约说明', max: 200 },
    ids: ofOrder,
  },
  rebook: {
    title: '重新预约',
    time: '重新预约时间',
    earlier: '原预约时间',
    note: { name: 'reNewPreNote', label: '重新预约原因', needed: '重新预约原因', max: 200 },
    ids: ofOrder,
  },
} satisfies Record<string, OrderStepKind>;

export type OrderStepName = keyof typeof orderSteps;
