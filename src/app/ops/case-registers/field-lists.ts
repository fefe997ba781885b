import { Component, input, output } from '@angular/core';
import type { FormControl, FormGroup } from '@angular/forms';
import { IonList } from '@ionic/angular/ion-list';
import { type TextForm, Typing } from '../../shared/forms/typing';
import { DateTimeRow } from '../../shared/rows/date-time-row';
import { ExplainedRow } from '../../shared/rows/explained-row';
import type { Option } from '../../shared/rows/option';
import { PickerRow } from '../../shared/rows/picker-row';
import { ScanRow } from '../../shared/rows/scan-row';
import { SelectRow } from '../../shared/rows/select-row';
import { TextAreaRow } from '../../shared/rows/text-area-row';
import { TextRow } from '../../shared/rows/text-row';

/** A field of a form, by the name of its control. */
export interface Field<Name extends string = string> {
  name: Name;
  label: string;
  /** "explained" is chosen when there are options, else typed. */
  kind: 'choice' | 'text' | 'code' | 'time' | 'picker' | 'note' | 'explained';
  required?: boolean;
  hint?: string;
  explanation?: string;
  options?: readonly Option<string | number>[];
  /** How an explained text is corrected while it is typed. */
  takes?: TextForm;
  /** How many characters can be typed. */
  max?: number;
  /** What a picker has found. */
  text?: string;
}

/** The fields of a form: one list for each subject. */
@Component({
  selector: 'app-field-lists',
  imports: [
    DateTimeRow,
    ExplainedRow,
    IonList,
    PickerRow,
    ScanRow,
    SelectRow,
    TextAreaRow,
    TextRow,
    Typing,
  ],
  template: `
    @for (fields of groups(); track fields[0].name) {
      <ion-list inset class="form">
        @for (field of fields; track field.name) {
          @let control = controlOf(field);
          @let required = field.required ?? false;
          @let hint = field.hint ?? '请选择';
          @let max = field.max ?? null;
          @switch (field.kind) {
            @case ('choice') {
              <app-select-row
                [control]="control"
                [hint]="hint"
                [label]="field.label"
                [options]="field.options ?? []"
                [required]="required"
                (changed)="changed.emit(field.name)"
              />
            }
            @case ('explained') {
              <app-explained-row
                [control]="control"
                [explanation]="field.explanation ?? ''"
                [hint]="hint"
                [label]="field.label"
                [max]="max"
                [options]="field.options"
                [required]="required"
                [takes]="field.takes ?? 'text'"
                (ionChange)="changed.emit(field.name)"
              />
            }
            @case ('text') {
              <app-text-row
                [control]="control"
                [hint]="hint"
                [label]="field.label"
                [max]="max"
                [required]="required"
                (ionChange)="changed.emit(field.name)"
              />
            }
            @case ('code') {
              <app-scan-row
                [control]="control"
                [hint]="hint"
                [label]="field.label"
                [max]="max"
                [required]="required"
                (ionChange)="changed.emit(field.name)"
              />
            }
            @case ('time') {
              <app-date-time-row [control]="control" [label]="field.label" [required]="required" />
            }
            @case ('picker') {
              <app-picker-row
                [control]="control"
                [hint]="hint"
                [label]="field.label"
                [required]="required"
                [text]="field.text"
                (pick)="pick.emit(field.name)"
              />
            }
            @case ('note') {
              <app-text-area-row
                bytes
                [control]="control"
                [hint]="hint"
                [label]="field.label"
                [max]="max"
              />
            }
          }
        }
      </ion-list>
    }
  `,
})
export class FieldLists<Name extends string> {
  readonly form = input.required<FormGroup>();
  readonly groups = input.required<readonly (readonly Field<Name>[])[]>();
  /** The user has chosen a value, or left a field that he has changed. */
  readonly changed = output<Name>();
  readonly pick = output<Name>();

  protected controlOf({ name }: Field<Name>): FormControl {
    return this.form().controls[name] as FormControl;
  }
}
