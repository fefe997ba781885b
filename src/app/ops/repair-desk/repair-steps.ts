import { Service } from '@angular/core';
import { hasAll } from '../../core/sending/delivery';
import type { CallOptions } from '../../core/server/server';
import { KlSteps } from '../frame/kl-steps';
import { OrderStatus, type RepairDetail, type RepairDto } from '../frame/repair-record';

interface Step {
  url: string;
  success: string;
  sets?: readonly string[];
  moves?: true;
}

/**
 * What can be done with a request and its work order, by the word that the result page knows: where
 * the step is prepared, and what the user reads when it is taken. It is sent to the same address with
 * "Submit" behind it. `sets`: what the request or its order then holds as it was sent; `moves`: the
 * request is in another state then, or belongs to a CASE.
 */
const steps = {
  turn: { url: 'repair/turnHandle', success: '转处理成功', sets: ['depotId', 'manager'] },
  remote: { url: 'repair/phoneHandle', success: '电话处理成功', moves: true },
  return: { url: 'repair/returnHandle', success: '退单成功', moves: true },
  associate: { url: 'repair/associateCase', success: '关联CASE成功', moves: true },
  add: { url: 'workorder/addWorkOrder', success: '派单成功', sets: ['executor'] },
  accept: { url: 'workorder/acceptWorkOrder', success: '接受派工成功' },
  refuse: { url: 'workorder/refuseWorkOrder', success: '不接受派工成功', moves: true },
  cancel: { url: 'workorder/activeEndWorkOrder', success: '取消派工成功', moves: true },
  book: { url: 'workorder/preBook', success: '预约成功', sets: ['reserveDateTime'] },
  rebook: { url: 'workorder/renewPreBook', success: '重新预约成功', sets: ['reserveDateTime'] },
  returnManager: { url: 'workorder/returnManager', success: '退回主管成功', moves: true },
} satisfies Record<string, Step>;

export type RepairStepName = keyof typeof steps;

function addressOf(step: RepairStepName): string {
  return `/api/wendro/kl/${steps[step].url}`;
}

/** `step`: as the address of the result page names it. */
export function successOf(step: string): string {
  return steps[step as RepairStepName]?.success ?? '操作成功';
}

/** Both channels count their requests from 1. */
export function keyOf({ id, serviceId }: RepairDto): string {
  return `${serviceId} ${id}`;
}

function stateOf({ bxAppStatus, caseId = '' }: RepairDto): string {
  return `${bxAppStatus} ${caseId}`;
}

/** Takes a bank's repair request one step further, from whichever screen. */
@Service()
export class RepairSteps extends KlSteps<RepairDetail> {
  protected find(key: string, options?: CallOptions) {
    const [serviceId, repairId] = key.split(' ');
    const url = '/api/wendro/kl/repair/findRepairDetail';
    return this.server.post<RepairDetail>(url, { repairId, serviceId }, options);
  }

  protected entriesOf(userName: string, { repairTraceDtoList }: RepairDetail): number {
    return (repairTraceDtoList ?? []).filter(({ operatorName }) => operatorName === userName)
      .length;
  }

  /** What the screen of a step has to know. */
  prepare<Data>(step: RepairStepName, ids: object, options?: CallOptions) {
    return this.server.post<Data>(addressOf(step), ids, options);
  }

  proofOf(step: RepairStepName, repair: RepairDto) {
    const { sets = [], moves }: Step = steps[step];
    return this.proof(keyOf(repair), ({ repairDto }, sent: object) => {
      if (moves && stateOf(repairDto ?? {}) === stateOf(repair)) return false;
      const set = Object.entries(sent).filter(([name]) => sets.includes(name));
      return hasAll({ ...repairDto, ...repairDto?.workOrderDto }, Object.fromEntries(set));
    });
  }

  submit(step: RepairStepName, body: object, options: CallOptions): Promise<true | undefined> {
    return this.send(`${addressOf(step)}Submit`, body, options);
  }

  /** The engineer accepts the present work order as it is. */
  accept(repair: RepairDto): Promise<true | undefined> {
    const { workOrderId } = repair.workOrderDto ?? {};
    const { serviceId } = repair;
    const key = keyOf(repair);
    // Another order than the one before, which may have come to him too.
    const accepted = { workOrderId, workStatus: OrderStatus.ACCEPTED };
    const isAccepted = this.nowTrue(key, ({ repairDto }) =>
      hasAll(repairDto?.workOrderDto ?? {}, accepted),
    );
    return this.take(key, `${addressOf('accept')}Submit`, { workOrderId, serviceId }, isAccepted);
  }

  showResult({ id: repairId, serviceId }: RepairDto, type: RepairStepName, replaceUrl = true) {
    return this.goOn('repair-success', { repairId, serviceId, type }, replaceUrl);
  }
}
