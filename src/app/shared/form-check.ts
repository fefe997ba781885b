import { inject, Service } from '@angular/core';
import type { AbstractControl, FormGroup } from '@angular/forms';
import type { Check } from '../core/first-failure';
import { FormValidators } from '../core/form-validators';
import { MessageService } from '../core/message.service';
import { needsOf, worksOf } from './form-waits';
import { showField } from './rows/show-field';

/** Stands between a form and its sending: `check: () => this.check.passes(this.form)` */
@Service()
export class FormCheck {
  private readonly messages = inject(MessageService);

  /**
   * Waits for whatever is under way in the form. Then it names and marks the first field that fails, in
   * the order of the form; a check of the form itself comes after them. When all are in order, it asks
   * the questions that apply, one after the other; false as soon as one isn't confirmed.
   */
  async passes(form: FormGroup, ...questions: readonly Check[]): Promise<boolean> {
    if (!(await this.isComplete(form))) return false;
    // Some rules depend on what other fields hold, or on what the server has told since.
    for (const control of Object.values(form.controls)) control.updateValueAndValidity();
    const failing = FormValidators.firstFailing(form);
    return !this.refuses(failing ?? form) && this.isConfirmed(questions);
  }

  /** Waits until nothing is under way in the form; false when something that it needs got lost. */
  async isComplete(form: AbstractControl): Promise<boolean> {
    for (const isThere of needsOf(form)) if (!(await isThere())) return false;
    for (let works = worksOf(form); works.length; works = worksOf(form)) {
      await this.messages.loadingWhile(Promise.allSettled(works));
    }
    return true;
  }

  /** Whether the field fails: then the user reads why, and sees where. */
  refuses(control?: AbstractControl): boolean {
    const failure = control?.errors?.['explain'] as string | undefined;
    if (!control || !failure) return false;
    showField(control);
    void this.messages.presentToast(failure);
    return true;
  }

  async isConfirmed(questions: readonly Check[]): Promise<boolean> {
    for (const question of questions) {
      const text = question();
      if (text && !(await this.messages.presentConfirm(text))) return false;
    }
    return true;
  }
}
