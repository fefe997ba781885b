import { computed, inject } from '@angular/core';
import type { FormGroup } from '@angular/forms';
import { StepForm } from '../frame/step-form';
import { CaseSteps } from './case-steps';

/** The form of a step of a CASE: `readonly step = new CaseStepForm<DelayData>('delay', this.form)` */
export class CaseStepForm<Data> extends StepForm<Data> {
  readonly workCode = computed(() => this.opened()['workCode'] ?? '');

  constructor(step: string, form: FormGroup, known?: (data: Data) => object) {
    const steps = inject(CaseSteps);
    super(({ workCode = '' }, options) => steps.prepare(step, workCode, options), form, known);
  }
}
