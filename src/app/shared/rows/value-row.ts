import { Directive, type Signal } from '@angular/core';
import { once } from '../../core/pages/once';
import { FormRow } from './form-row';

/** A row that shows its value and lets the user choose it elsewhere; its template is `valueRow`, which needs `Words`. */
@Directive()
export abstract class ValueRow<Value = string> extends FormRow<Value> {
  /** The value as the user reads it; empty where the hint is to stand. */
  protected abstract readonly shown: Signal<string | undefined>;

  protected abstract choose(tap: Event): unknown;

  protected readonly tapped = once(async (tap: Event) => this.choose(tap));
}

export const valueRow = `
  <button type="button" class="form-row" [disabled]="disabled()" (click)="tapped($event)">
    <span class="label-text" [class.required]="required()" [words]="label()"></span>
    @if (shown(); as text) {
      <span class="value">
        {{ text }}<span class="flaw">{{ error() }}</span>
      </span>
    } @else {
      <span class="value hint" [class.failing]="error()" [class.needed]="control().invalid">
        {{ error() ?? hint() }}
      </span>
    }
  </button>
`;
