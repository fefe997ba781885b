import { Component, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { choicesOf } from './choices';
import { FormRow, rowStyles } from './form-row';
import type { Option } from './option';
import { OptionsWait } from './options-wait';

/** A field with a word of explanation, or with long choices: label, explanation and value below each other. */
@Component({
  selector: 'app-explained-row',
  imports: [IonInput, IonSelect, IonSelectOption, OptionsWait, ReactiveFormsModule],
  template: `
    <div class="form-row">
      <div class="all">
        <div [class.star]="required()">{{ label() }}</div>
        @if (explanation()) {
          <p>{{ explanation() }}</p>
        }
        @if (!options()) {
          <ion-input
            [attr.aria-label]="label()"
            [errorText]="errorText()"
            [formControl]="control()"
            [maxlength]="max()"
            [placeholder]="placeholder()"
          />
        } @else if (options()?.length) {
          <ion-select
            cancelText="取消"
            okText="确定"
            interface="popover"
            [attr.aria-label]="label()"
            [errorText]="errorText()"
            [formControl]="control()"
            [placeholder]="placeholder()"
            (click)="open.set(true)"
            (ionDismiss)="open.set(false)"
          >
            @for (option of choices(); track option.value) {
              <ion-select-option [value]="option.value">{{ option.label }}</ion-select-option>
            }
          </ion-select>
        } @else {
          <app-options-wait />
        }
      </div>
    </div>
  `,
  styles: [
    rowStyles,
    `
      .all {
        flex: 1;
        min-width: 0;
        padding-block: 12px 0;
      }

      p {
        margin: 2px 0 0;
        color: var(--text-muted);
        font-size: var(--text-xs);
        line-height: 1.45;
      }

      .star::after {
        content: '*';
        color: var(--ion-color-danger);
        margin-inline-start: 2px;
      }

      ion-select,
      ion-input {
        min-height: 44px;
      }

      ion-input {
        text-align: end;
      }

      ion-select::part(container) {
        flex: 1;
        justify-content: end;
        max-width: 100%;
      }
    `,
  ],
})
export class ExplainedRow<Value = string> extends FormRow<Value> {
  readonly explanation = input('');
  /** Without them the value is typed. */
  readonly options = input<readonly Option<Value>[]>();
  readonly max = input<number | null>(null);

  protected readonly choices = choicesOf(this);
}
