import { Component, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { defineCustomElement } from '@ionic/core/components/ion-footer.js';
import type { Once } from '../../core/pages/once';

defineCustomElement();

/** The one button below a form: `<ion-footer [submit]="submit" />` */
@Component({
  selector: 'ion-footer[submit]',
  imports: [IonButton, IonToolbar],
  template: `
    <ion-toolbar>
      <div class="actions">
        <ion-button [disabled]="!ready() || submit().busy()" (click)="submit()()">
          {{ text() }}
        </ion-button>
      </div>
    </ion-toolbar>
  `,
})
export class SubmitFooter {
  readonly submit = input.required<Once<[]>>();
  readonly text = input('提交');
  /** Whether there is something to send. */
  readonly ready = input(true);
}
