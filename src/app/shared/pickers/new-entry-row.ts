import { booleanAttribute, Component, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { checkmark } from 'ionicons/icons';
import { rowStyles } from '../rows/form-row';

/** Stands above a picker's rows for what the user has typed; a tap on the mark edits it. */
@Component({
  selector: 'app-new-entry-row',
  imports: [IonIcon, IonItem, IonLabel],
  template: `
    <ion-item button [detail]="false" (click)="pick.emit()">
      <ion-label [color]="picked() ? 'primary' : undefined">
        {{ name() }}&nbsp;<a role="button" (click)="edit.emit(); $event.stopPropagation()">{{
          mark()
        }}</a>
        @for (text of details(); track $index) {
          <p>{{ text }}</p>
        }
      </ion-label>
      @if (picked()) {
        <ion-icon slot="end" color="primary" aria-label="已选" [icon]="checkmark" />
      }
    </ion-item>
  `,
  styles: [
    rowStyles,
    `
      a {
        margin: -13px;
        padding: 13px;
        color: var(--ion-color-primary);
      }
    `,
  ],
})
export class NewEntryRow {
  readonly name = input.required<string>();
  readonly mark = input('[编辑]');
  readonly details = input<readonly (string | undefined)[]>([]);
  readonly picked = input(false, { transform: booleanAttribute });
  readonly pick = output<void>();
  readonly edit = output<void>();

  protected readonly checkmark = checkmark;
}
