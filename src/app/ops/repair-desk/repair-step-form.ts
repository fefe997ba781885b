import { computed, inject } from '@angular/core';
import type { FormGroup } from '@angular/forms';
import type { Once } from '../../core/pages/once';
import { submission } from '../../core/sending/submission';
import type { RepairDto, WorkOrderDto } from '../frame/repair-record';
import { StepForm } from '../frame/step-form';
import { RepairSteps, type RepairStepName } from './repair-steps';

/** What the screens of all steps get before they are filled in; several get more. */
export interface StepData {
  repairDto?: RepairDto | null;
  workOrderDto?: WorkOrderDto | null;
  /** Goes back with the form, so that nobody changes what he hasn't seen. */
  modTime?: string;
}

/**
 * The steps whose screens show what they change: after a refusal they show how it stands now. The others
 * keep their stamp until they are opened again, so that nobody changes what he hasn't seen.
 */
const catchingUp: readonly RepairStepName[] = ['turn', 'add', 'rebook'];

/** The form of a step of a repair request: `readonly step = new RepairStepForm<ReturnData>('return', this.form)` */
export class RepairStepForm<Data extends StepData = StepData> extends StepForm<Data> {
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

  /** The way of the form: `read` gives what is sent besides the channel and the stamp, or a stamp of its own. */
  submission(check: () => Promise<boolean>, read: () => object): Once<[]> {
    return submission(this.draft, {
      check,
      read: () => {
        const { serviceId } = this.opened();
        const { modTime } = this.data() ?? {};
        return { serviceId, modTime, ...read() };
      },
      send: (body, options) => this.steps.submit(this.name, body, options),
      proof: () => this.steps.proofOf(this.name, this.repair()),
      failed: () => catchingUp.includes(this.name) && this.catchUp(),
      next: () => this.steps.showResult(this.repair(), this.name),
    });
  }
}
