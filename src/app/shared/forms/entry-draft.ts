import type { FormGroup } from '@angular/forms';
import { FormDraft } from '../../core/sending/form-draft';
import { toKeep } from '../attachments/unsent';

export type Entries = Record<string, unknown>;

/**
 * Puts entries into a form and marks them as the user's own, so that late answers of the server don't
 * replace them. `own`: the names of those that are his, when not all are.
 */
export function enter(form: FormGroup, entries: Entries, own = Object.keys(entries)): void {
  form.patchValue(entries);
  for (const name of own) form.get(name)?.markAsDirty();
}

/**
 * Keeps what the user has entered in a short form, since the phone may end the app while its camera
 * is open. What the screen fills in by itself comes anew.
 */
export class EntryDraft extends FormDraft<Entries> {
  constructor(private readonly form: FormGroup) {
    super(() => (form.dirty ? entriesIn(form) : undefined));
  }

  /** Empties the form for another record, and puts back what was kept of it. Call it when the page opens. */
  async restore(
    name: string,
    { initial, isNew }: { initial?: Entries; isNew?: boolean } = {},
  ): Promise<void> {
    const opening = this.open(name, { isNew });
    const { current } = this;
    this.form.reset(initial);
    const kept = await opening;
    if (!kept || current !== this.current) return;
    // What he has entered meanwhile stays.
    const entered = ownIn(this.form);
    const others = Object.entries(kept).filter(([name]) => !entered.includes(name));
    enter(this.form, Object.fromEntries(others));
  }
}

/** What the user has entered himself, for `enter`. */
export function entriesIn({ controls }: FormGroup): Entries {
  const entered = Object.entries(controls).filter(([, { dirty }]) => dirty);
  return Object.fromEntries(entered.map(([name, field]) => [name, toKeep<unknown>(field)]));
}

/** The names of the fields in which the user has entered something. */
export function ownIn(form: FormGroup): string[] {
  return Object.keys(entriesIn(form));
}
