import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import type { CallOptions } from '../../core/server';
import type { RepairDetail, RepairDto } from '../frame/repair-record';
import { Steps } from '../frame/steps';

/**
 * What can be done with a request and its work order, by the word that the result page knows: where
 * the step is prepared. It is sent to the same address with "Submit" behind it.
 */
const steps = {
  turn: 'repair/turnHandle',
  remote: 'repair/phoneHandle',
  return: 'repair/returnHandle',
  associate: 'repair/associateCase',
  add: 'workorder/addWorkOrder',
  accept: 'workorder/acceptWorkOrder',
  refuse: 'workorder/refuseWorkOrder',
  cancel: 'workorder/activeEndWorkOrder',
  book: 'workorder/preBook',
  rebook: 'workorder/renewPreBook',
  returnManager: 'workorder/returnManager',
} as const;

export type RepairStepName = keyof typeof steps;

/** Whether a step was taken, by the request that the server has. */
export type Taken = (repair: RepairDto) => boolean;

/** Takes a bank's repair request one step further, from whichever screen. */
@Service()
export class RepairSteps extends Steps {
  private readonly router = inject(Router);

  /** One request with all that belongs to it. */
  find({ id: repairId, serviceId }: RepairDto, options?: CallOptions) {
    const url = '/api/wendro/kl/repair/findRepairDetail';
    return this.server.post<RepairDetail>(url, { repairId, serviceId }, options);
  }

  /** What the screen of a step has to know. */
  prepare<Data>(step: RepairStepName, ids: object, options?: CallOptions) {
    return this.server.post<Data>(`/api/wendro/kl/${steps[step]}`, ids, options);
  }

  /** The engineer accepts the present work order as it is. */
  accept(repair: RepairDto): Promise<boolean> {
    const { workOrderId } = repair.workOrderDto ?? {};
    const { serviceId } = repair;
    return this.take('accept', repair, { workOrderId, serviceId }, ({ workOrderDto: order }) => {
      return order?.workOrderId === workOrderId && Number(order?.workStatus) === 20;
    });
  }

  /** Opens the result page; false when the step wasn't taken. */
  async take(name: RepairStepName, repair: RepairDto, body: object, taken: Taken) {
    const { id: repairId, serviceId } = repair;
    const { url } = this.router;
    const reply = await this.post<RepairDetail, unknown>(`${steps[name]}Submit`, body, {
      find: () => this.find(repair),
      taken: ({ repairDto }) => !!repairDto && taken(repairDto),
      done: true,
    });
    // A page to which the user has turned meanwhile stays behind the result.
    const isHere = url === this.router.url;
    const query = { repairId, serviceId, type: name };
    if (reply) await this.openResult('repair-success', query, isHere);
    return !!reply;
  }
}
