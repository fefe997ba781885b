import { ApplicationRef, inject, Service } from '@angular/core';
import type { AbstractControl, FormGroup } from '@angular/forms';
import type { Check } from '../../core/forms/first-failure';
import { FormValidators } from '../../core/forms/form-validators';
import { MessageService } from '../../core/pages/message.service';
import { isInView, showField } from '../rows/show-field';
import { isUnderWay, needsOf, worksOf } from './form-waits';

/** Checks a form before it is sent: `check: () => this.check.passes(this.form)` */
@Service()
export class FormCheck {
  private readonly messages = inject(MessageService);
  private readonly app = inject(ApplicationRef);

  /**
   * Tells the user which field fails first, in the order of the form; the form's own check comes last. When
   * none fails, it asks the questions that apply, one by one. Gives false when a field fails or a question
   * isn't confirmed.
   */
  async passes(form: FormGroup, ...questions: readonly Check[]): Promise<boolean> {
    const isInOrder = await this.isInOrder(form, () => {
      // Some rules depend on what other fields hold, or on what the server has told since.
      for (const control of Object.values(form.controls)) control.updateValueAndValidity();
      return FormValidators.firstFailing(form) ?? form;
    });
    return isInOrder && this.isConfirmed(form, questions);
  }

  /**
   * `find` gives the field that fails first. This waits for whatever is under way in the form and may change
   * that. Then it shows the user the field and why it fails, and marks the others too.
   */
  async isInOrder(form: FormGroup, find: () => AbstractControl | undefined): Promise<boolean> {
    if (!(await this.hasNeeds(form))) return false;
    for (;;) {
      const control = find();
      const failure = control?.errors?.['explain'] as string | undefined;
      const works = worksOf(form);
      if (control && failure && !isUnderWay(control)) {
        form.markAllAsTouched();
        if (control !== form) showField(control);
        void this.messages.presentToast(failure);
        return false;
      }
      if (!works.length) return true;
      await this.messages.loadingWhile(Promise.allSettled(works));
    }
  }

  /** What has come may bring rows, such as one with pictures to send: these are drawn, and asked as well. */
  private async hasNeeds(form: FormGroup, asked: readonly unknown[] = []): Promise<boolean> {
    const needs = needsOf(form).filter((one) => !asked.includes(one));
    if (!needs.length) return true;
    for (const isThere of needs) {
      if (!(await this.messages.loadingWhile(isThere()))) return false;
    }
    this.app.tick();
    return this.hasNeeds(form, [...asked, ...needs]);
  }

  /** Waits until nothing is under way in the form; false when something that it needs got lost. */
  isComplete(form: FormGroup): Promise<boolean> {
    return this.isInOrder(form, () => undefined);
  }

  /** Asks the questions that apply. Gives false when one isn't confirmed, or the user has left the form. */
  async isConfirmed(form: FormGroup, questions: readonly Check[]): Promise<boolean> {
    for (const question of questions) {
      const text = question();
      if (text && !(isInView(form) && (await this.messages.presentConfirm(text)))) return false;
    }
    return true;
  }
}
