import { Component, effect, inject, input, untracked } from '@angular/core';
import { FormControl } from '@angular/forms';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonNote } from '@ionic/angular/ion-note';
import { FormValidators } from '../../core/forms/form-validators';
import { Needed } from '../../core/records/needed';
import { type CallOptions, Server } from '../../core/server/server';
import { DateTimeRow } from '../rows/date-time-row';
import { SelectRow } from '../rows/select-row';
import { showField } from '../rows/show-field';
import { TextAreaRow } from '../rows/text-area-row';
import { TextRow } from '../rows/text-row';
import { type Choice, ChoicesRow } from './choices-row';
import { type CustomField, type CustomFieldData, FieldType } from './custom-field';
import { RadioRow } from './radio-row';
import { fromStored, toStored } from './stored-value';

interface Row extends CustomField {
  options: Choice[];
  control: FormControl<string | null>;
}

/**
 * The rows that a corporation has added to a form, to stand among the form's own:
 * `<custom-field [corpId]="corp.corpId" [formType]="90" />`.
 * When the screen submits, it waits for `isReady()`, and asks for `missing()` and `customFieldDataList()`.
 */
@Component({
  selector: 'custom-field',
  imports: [
    ChoicesRow,
    DateTimeRow,
    IonItem,
    IonLabel,
    IonNote,
    RadioRow,
    SelectRow,
    TextAreaRow,
    TextRow,
  ],
  template: `
    @for (row of rows.value(); track row) {
      @let label = row.fieldName;
      @let control = row.control;
      @let required = row.required === 'Y';
      @switch (row.fieldType) {
        @case (type.TEXT)
        @case (type.NUMBER)
        @case (type.PHONE)
        @case (type.EMAIL) {
          <app-text-row
            [control]="control"
            [hint]="'请输入' + label"
            [label]="label"
            [required]="required"
          />
        }
        @case (type.LONG_TEXT) {
          <app-text-area-row
            [control]="control"
            [hint]="'请输入' + label"
            [label]="label"
            [required]="required"
          />
        }
        @case (type.SELECT) {
          <app-select-row
            [control]="control"
            [hint]="'请选择' + label"
            [label]="label"
            [options]="row.options"
            [required]="required"
          />
        }
        @case (type.MULTI_SELECT) {
          <app-choices-row
            [control]="control"
            [label]="label"
            [options]="row.options"
            [required]="required"
          />
        }
        @case (type.RADIO) {
          <app-radio-row
            [control]="control"
            [label]="label"
            [options]="row.options"
            [required]="required"
          />
        }
        @case (type.CHECKBOX) {
          <app-choices-row
            unfolded
            [control]="control"
            [label]="label"
            [options]="row.options"
            [required]="required"
          />
        }
        @case (type.DATE) {
          <app-date-time-row
            presentation="date"
            [control]="control"
            [label]="label"
            [required]="required"
          />
        }
        @case (type.TIME) {
          <app-date-time-row
            presentation="time"
            [control]="control"
            [label]="label"
            [required]="required"
          />
        }
      }
    }
    @if (rows.isSettled() && rows.value() === undefined) {
      <ion-item button [detail]="false" (click)="isReady()">
        <ion-label>自定义字段</ion-label>
        <ion-note slot="end" color="primary">重新加载</ion-note>
      </ion-item>
    }
  `,
  styles: `
    /* A line between the last of them and the form's next row. */
    :host(:not(:last-child):not(:empty))::after {
      content: '';
      display: block;
      margin-inline-start: var(--space-4);
      border-bottom: 0.55px solid var(--ion-border-color);
    }
  `,
})
export class CustomFieldForm {
  /** Whose fields; while it is empty there are none to load. */
  readonly corpId = input<string>();
  /** 10: on the form of a work request, 90: on that of a finish. */
  readonly formType = input.required<10 | 90>();
  /** How the fields were filled in before. */
  readonly data = input<readonly CustomFieldData[] | null>();

  private readonly server = inject(Server);
  private readonly controls = new Map<string, Row['control']>();
  /** Null when the server doesn't tell which there are. */
  protected readonly rows = new Needed<readonly Row[] | null>(null, () => this.fillIn());
  protected readonly type = FieldType;

  constructor() {
    effect(() => {
      const [corpId, formType] = [this.corpId(), this.formType()];
      if (!corpId) return;
      // Another corporation's record must not carry the fields of the one before.
      untracked(() => this.rows.open((options) => this.load({ corpId, formType }, options)));
    });
    effect(() => this.fillIn());
  }

  /** Whether it is known by now which fields there are; asks once more. */
  isReady(): Promise<boolean> {
    return this.rows.isThere();
  }

  /** The text to show while a required field is empty; marks all of these, and shows the first. */
  missing(): string | undefined {
    const [first, ...others] = this.rows.value()?.filter(({ control }) => control.invalid) ?? [];
    for (const { control } of others) control.markAsTouched();
    if (first) showField(first.control);
    return first && `${first.fieldName}为必填项`;
  }

  /** What has been filled in, as records take it; what was stored before, as long as there are no rows. */
  customFieldDataList(): CustomFieldData[] {
    const rows = this.rows.value();
    if (!rows) return [...(this.data() ?? [])];
    return rows.flatMap(({ fieldId, fieldType, control: { value } }) => {
      // An emptied text isn't sent, but that all choices were unticked is.
      const isSent = value || (value === '' && isMultiple(fieldType));
      return isSent ? [{ fieldId, fieldValue: toStored(fieldType, value) }] : [];
    });
  }

  private async load(body: object, options: CallOptions): Promise<Row[] | undefined> {
    const reply = await this.server.post<CustomField[] | null>(
      '/api/wendro/custom-field/list',
      body,
      options,
    );
    return reply && (reply.data ?? []).map((field) => this.rowOf(field));
  }

  /** A field that is shown again still holds what was typed. */
  private rowOf(field: CustomField): Row {
    const options = (field.customFieldDataSourceList ?? []).map(({ sourceValue, enabled }) => ({
      value: sourceValue,
      label: sourceValue,
      disabled: enabled === 'N',
    }));
    const boxes = field.fieldType === FieldType.CHECKBOX;
    // Boxes left empty are an answer too.
    const needed = field.required === 'Y' && !(boxes && options.length);
    const control =
      this.controls.get(field.fieldId) ??
      new FormControl(boxes ? '' : null, needed ? FormValidators.required(field.fieldName) : null);
    this.controls.set(field.fieldId, control);
    return { ...field, options, control };
  }

  /** Puts in what was stored, but not over what the user has entered meanwhile. */
  private fillIn(): void {
    for (const { fieldId, fieldValue } of this.data() ?? []) {
      const row = this.rows.value()?.find((one) => one.fieldId === fieldId);
      if (row?.control.pristine) row.control.setValue(fromStored(row.fieldType, fieldValue));
    }
  }
}

function isMultiple(fieldType: number): boolean {
  return fieldType === FieldType.MULTI_SELECT || fieldType === FieldType.CHECKBOX;
}
