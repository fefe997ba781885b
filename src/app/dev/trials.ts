import { JsonPipe } from '@angular/common';
import { Component, input, signal } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';

export interface Trial {
  name: string;
  open: (tap: Event) => Promise<unknown>;
}

/** Opens modals and popovers, and shows what they give back. */
@Component({
  selector: 'app-trials',
  imports: [IonItem, IonLabel, IonList, JsonPipe],
  template: `
    <ion-list inset>
      @for (trial of trials(); track trial.name) {
        <ion-item button detail (click)="open(trial, $event)">
          <ion-label>{{ trial.name }}</ion-label>
        </ion-item>
      }
    </ion-list>
    <pre class="ion-padding">{{ result() | json }}</pre>
  `,
})
export class Trials {
  readonly trials = input.required<readonly Trial[]>();
  protected readonly result = signal<unknown>(undefined);

  protected async open({ open }: Trial, tap: Event): Promise<void> {
    this.result.set(await open(tap));
  }
}
