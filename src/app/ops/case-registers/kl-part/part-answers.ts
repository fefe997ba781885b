import { Needed } from '../../../core/records/needed';
import type { PartForm } from './part-form';
import type { Answers, PartLookUps } from './part-look-ups';
import type { PartField } from './part-values';

interface Question {
  answer: Pick<Needed<unknown>, 'value' | 'isThere'>;
  /** What the user has changed since it was asked. */
  changed: Set<PartField>;
}

/** Asks the server about what the form holds. Of each kind of question, only the newest one counts. */
export class PartAnswers {
  private readonly questions = new Map<keyof Answers, Question>();

  constructor(
    private readonly form: PartForm,
    private readonly lookUps: PartLookUps,
  ) {}

  /** `take` gets the answer; `isFree` tells whether it may fill in a field: the user's own later choice stays. */
  ask<Name extends keyof Answers>(
    name: Name,
    take: (answer: Answers[Name] | null, isFree: (field: PartField) => boolean) => void,
  ): void {
    const changed = new Set<PartField>();
    // Where the server refuses to answer, all stays as it is.
    const answer = new Needed<{ told: Answers[Name] | null } | null>(null, (known) => {
      const isNewest = this.questions.get(name)?.answer === answer;
      if (known && isNewest) take(known.told, (field) => !changed.has(field));
    });
    this.questions.set(name, { answer, changed });
    answer.open(async (options) => {
      const told = await this.lookUps[name](this.form.getRawValue(), options);
      return told === undefined ? undefined : { told };
    });
  }

  /** The form no longer holds what was asked about. */
  forget(name: keyof Answers): void {
    this.questions.delete(name);
  }

  forgetAll(): void {
    this.questions.clear();
  }

  /** The user has changed a field. */
  changed(field: PartField): void {
    for (const { changed } of this.questions.values()) changed.add(field);
  }

  /** Whether all answers are there: what got lost is asked for again. */
  async areThere(): Promise<boolean> {
    for (;;) {
      const open = [...this.questions.values()].find(({ answer }) => answer.value() === undefined);
      if (!open) return true;
      if (!(await open.answer.isThere())) return false;
    }
  }
}
