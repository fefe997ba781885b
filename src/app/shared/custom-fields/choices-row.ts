import { booleanAttribute, Component, computed, input } from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { FormRow, rowStyles } from '../rows/form-row';
import type { Option } from '../rows/option';
import { OptionsWait } from '../rows/options-wait';

export interface Choice extends Option<string> {
  disabled: boolean;
}

/**
 * Several choices, held as one text with commas: in a dialog, or `unfolded` as boxes to tick. While
 * there are none, there is nothing to tap.
 */
@Component({
  selector: 'app-choices-row',
  imports: [IonCheckbox, IonItem, IonLabel, IonSelect, IonSelectOption, OptionsWait],
  template: `
    @if (unfolded()) {
      <ion-item lines="none">
        <ion-label [class.required]="required()">{{ label() }}</ion-label>
      </ion-item>
      @for (option of choices(); track option.value) {
        <ion-item>
          <ion-checkbox
            justify="start"
            mode="md"
            labelPlacement="end"
            [checked]="chosen().includes(option.value)"
            [disabled]="option.disabled"
            (ionChange)="tick(option.value, $event.detail.checked)"
          >
            {{ option.label }}
          </ion-checkbox>
        </ion-item>
      }
    } @else {
      <ion-item>
        @if (choices().length) {
          <ion-select
            cancelText="取消"
            multiple
            okText="确定"
            [class.required]="required()"
            [placeholder]="missing()"
            [value]="chosen()"
            (ionChange)="choose($event.detail.value)"
          >
            <div slot="label">{{ label() }}</div>
            @for (option of choices(); track option.value) {
              <ion-select-option [value]="option.value">
                {{ option.label }}
              </ion-select-option>
            }
          </ion-select>
        } @else {
          <ion-label [class.required]="required()">{{ label() }}</ion-label>
          <app-options-wait slot="end" />
        }
      </ion-item>
    }
  `,
  styles: [
    rowStyles,
    `
      :host(:not(:last-child)) ion-item:last-child {
        --inner-border-width: 0 0 0.55px 0;
      }
    `,
  ],
})
export class ChoicesRow extends FormRow {
  readonly options = input.required<readonly Choice[]>();
  readonly unfolded = input(false, { transform: booleanAttribute });

  private readonly names = computed(() => `,${this.value() ?? ''},`);
  /** With the stored ones that are no longer offered: they count until the user unticks them. */
  protected readonly choices = computed(() => {
    const rest = this.options().reduce(
      (names, { value }) => names.replace(`,${value},`, ','),
      this.names(),
    );
    const stored = rest.split(',').filter(Boolean);
    return [
      ...this.options(),
      ...stored.map((value): Choice => ({ value, label: value, disabled: false })),
    ];
  });
  /** Found by what the options are called, since a name may hold a comma. */
  protected readonly chosen = computed(() =>
    this.choices()
      .map(({ value }) => value)
      .filter((value) => this.names().includes(`,${value},`)),
  );

  protected tick(ticked: string, checked: boolean): void {
    const chosen = this.choices().filter(({ value }) =>
      value === ticked ? checked : this.chosen().includes(value),
    );
    this.choose(chosen.map(({ value }) => value));
  }

  protected choose(values: string[]): void {
    const control = this.control();
    control.markAsDirty();
    control.setValue(values.join(','));
  }
}
