import { inject, Service } from '@angular/core';
import type { AbstractControl, FormGroup } from '@angular/forms';
import type { Check } from '../core/first-failure';
import { FormValidators } from '../core/form-validators';
import { MessageService } from '../core/message.service';
import { showField } from './rows/show-field';

/** Stands between a form and its sending: `if (await this.check.passes(this.form)) …` */
@Service()
export class FormCheck {
  private readonly messages = inject(MessageService);

  /**
   * Names and marks the first field that fails, in the order of the form; a check of the form itself
   * comes after them. When all are in order, it asks the questions that apply, one after the other;
   * false as soon as one isn't confirmed.
   */
  async passes(form: FormGroup, ...questions: readonly Check[]): Promise<boolean> {
    // Some rules depend on what other fields hold, or on what the server has told since.
    for (const control of Object.values(form.controls)) control.updateValueAndValidity();
    const failing = await this.failing(() => FormValidators.firstFailing(form));
    const failure = (failing ?? form).errors?.['explain'] as string | undefined;
    if (failure) {
      if (failing) showField(failing);
      void this.messages.presentToast(failure);
      return false;
    }
    for (const question of questions) {
      const text = question();
      if (text && !(await this.messages.presentConfirm(text))) return false;
    }
    return true;
  }

  /** What `find` gives once it isn't for pictures on their way, which belong to what is sent. */
  async failing(find: () => AbstractControl | undefined): Promise<AbstractControl | undefined> {
    for (;;) {
      const control = find();
      const arrivals = control?.errors?.['arrivals'] as Promise<unknown>[] | undefined;
      if (!arrivals) return control;
      await this.messages.loadingWhile(Promise.all(arrivals));
    }
  }
}
