import { computed, inject } from '@angular/core';
import type { FormGroup } from '@angular/forms';
import type { RepairDto, WorkOrderDto } from '../frame/repair-record';
import { StepScreen } from '../frame/step-screen';
import { RepairSteps, type RepairStepName, type Taken } from './repair-steps';

/** What the screens of all steps get before they are filled in; several get more. */
export interface StepData {
  repairDto?: RepairDto | null;
  workOrderDto?: WorkOrderDto | null;
  /** Goes back with the form, so that nobody changes what he hasn't seen. */
  modTime?: string;
}

/** The step of a repair request: `readonly step = new RepairStepScreen<ReturnData>('return', this.form)` */
export class RepairStepScreen<Data extends StepData = StepData> extends StepScreen<Data> {
  private readonly steps: RepairSteps;
  readonly repair = computed((): RepairDto => {
    const { repairId: id, serviceId } = this.opened();
    return { id, serviceId, ...this.data()?.repairDto };
  });

  constructor(
    private readonly name: RepairStepName,
    form: FormGroup,
    known?: (data: Data) => object,
  ) {
    const steps = inject(RepairSteps);
    super(
      ({ repairId, workOrderId, serviceId }, options) =>
        steps.prepare<Data>(name, { workOrderId, repairId, serviceId }, options),
      form,
      known,
    );
    this.steps = steps;
  }

  /** Adds channel and stamp to the body, which may bring a stamp of its own. */
  async send(body: object, taken: Taken): Promise<void> {
    const { serviceId } = this.opened();
    const { modTime } = this.data() ?? {};
    const sent = { serviceId, modTime, ...body };
    const taking = this.steps.take(this.name, this.repair(), sent, taken);
    // Somebody else may have changed the request: the user sees it, and can send his form again.
    if (!(await this.draft.sent(taking))) void this.record.reload();
  }
}
