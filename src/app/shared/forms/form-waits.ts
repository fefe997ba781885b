import type { AbstractControl, FormGroup } from '@angular/forms';

type IsThere = () => Promise<boolean>;

const works = new WeakMap<AbstractControl, Set<Promise<unknown>>>();
const needs = new WeakMap<AbstractControl, IsThere[]>();

/**
 * Marks work that fills in or checks a part of a form: `await underWay(this.form, this.findDevice())`
 * The form isn't sent before it has ended.
 */
export function underWay<Result>(part: AbstractControl, work: Promise<Result>): Promise<Result> {
  const all = works.get(part) ?? new Set();
  works.set(part, all.add(work));
  const end = () => all.delete(work);
  work.then(end, end);
  return work;
}

/**
 * Names what a form can't be sent without. `isThere` asks once more if need be, and tells the user when
 * it gets lost: `formNeeds(this.form, () => this.config.isThere())`
 */
export function formNeeds(part: AbstractControl, isThere: IsThere): void {
  needs.set(part, [...(needs.get(part) ?? []), isThere]);
}

export function worksOf(form: AbstractControl): Promise<unknown>[] {
  return partsOf(form).flatMap((part) => [...(works.get(part) ?? [])]);
}

export function needsOf(form: AbstractControl): IsThere[] {
  return partsOf(form).flatMap((part) => needs.get(part) ?? []);
}

/** Whether work is under way that may still change the field. */
export function isUnderWay(field: AbstractControl): boolean {
  const around: AbstractControl[] = [];
  for (let part = field.parent; part; part = part.parent) around.push(part);
  return !!worksOf(field).length || around.some((part) => works.get(part)?.size);
}

/** The form with all that is in it. */
export function partsOf(form: AbstractControl): AbstractControl[] {
  const { controls = {} } = form as Partial<FormGroup>;
  return [form, ...Object.values(controls).flatMap(partsOf)];
}
