import { computed, effect, inject, signal } from '@angular/core';
import type { FormGroup } from '@angular/forms';
import { onPageOpen, type PageQuery } from '../../core/page-open';
import { PageRecord } from '../../core/page-record';
import { fillIn } from '../../shared/preset';
import type { RepairDto, WorkOrderDto } from '../frame/repair-record';
import { RepairSteps, type RepairStepName, type Taken } from './repair-steps';

/** What the screens of all steps get before they are filled in; several get more. */
export interface StepData {
  repairDto?: RepairDto | null;
  workOrderDto?: WorkOrderDto | null;
  /** Goes back with the form, so that nobody changes what he hasn't seen. */
  modTime?: string;
}

/**
 * What the screens have in common that take a repair request one step further:
 * `readonly step = new StepScreen<ReturnData>('return', this.form)`. The request is loaded when the
 * page opens; `known` gives what is then filled in, by the names of the fields.
 */
export class StepScreen<Data extends StepData = StepData> {
  private readonly steps = inject(RepairSteps);
  /** The ids with which the page was opened. */
  readonly opened = signal<PageQuery>({});
  readonly record = new PageRecord<Data>((options) => {
    const { repairId, workOrderId, serviceId } = this.opened();
    return this.steps.prepare<Data>(this.name, { workOrderId, repairId, serviceId }, options);
  });
  readonly data = this.record.data.asReadonly();
  readonly repair = computed((): RepairDto => {
    const { repairId: id, serviceId } = this.opened();
    return { id, serviceId, ...this.data()?.repairDto };
  });

  constructor(
    private readonly name: RepairStepName,
    form: FormGroup,
    known: (data: Data) => object = () => ({}),
  ) {
    onPageOpen((query) => {
      this.opened.set(query);
      form.reset();
      void this.record.open();
    });
    effect(() => {
      const data = this.data();
      if (data) fillIn(form, known(data));
    });
  }

  /** Adds channel and stamp to the body, which may bring a stamp of its own. */
  send(body: object, taken: Taken): Promise<void> {
    const { serviceId } = this.opened();
    const { modTime } = this.data() ?? {};
    return this.steps.take(this.name, this.repair(), { serviceId, modTime, ...body }, taken);
  }
}
