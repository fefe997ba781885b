import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Server, type CallOptions } from '../../core/server';
import type { RepairDetail, RepairDto } from '../frame/repair-record';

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
export class RepairSteps {
  private readonly server = inject(Server);
  private readonly nav = inject(NavController);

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
  accept(repair: RepairDto): Promise<void> {
    const { workOrderId } = repair.workOrderDto ?? {};
    const { serviceId } = repair;
    return this.take('accept', repair, { workOrderId, serviceId }, ({ workOrderDto: order }) => {
      return order?.workOrderId === workOrderId && Number(order?.workStatus) === 20;
    });
  }

  /** Opens the result page in place of the screen; when the step isn't taken, the screen stays. */
  async take(step: RepairStepName, repair: RepairDto, body: object, taken: Taken): Promise<void> {
    const found = async () => {
      const reply = await this.find(repair);
      return reply && (reply.data?.repairDto && taken(reply.data.repairDto) ? true : null);
    };
    const url = `/api/wendro/kl/${steps[step]}Submit`;
    const reply = await this.server.post<unknown>(url, body, { busy: true, found });
    if (!reply) return;
    const { id: repairId, serviceId } = repair;
    await this.nav.navigateForward('/kl/work/repair-success', {
      queryParams: { repairId, serviceId, type: step },
      replaceUrl: true,
    });
  }
}
