import { Component, input, output } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';

/** The entries of a small menu. */
@Component({
  selector: 'app-menu-list',
  imports: [IonItem, IonLabel, IonList],
  template: `
    <ion-list>
      @for (entry of entries(); track $index; let last = $last) {
        <ion-item
          button
          [detail]="false"
          [lines]="last ? 'none' : 'full'"
          (click)="picked.emit(entry)"
        >
          <ion-label>{{ entry.text }}</ion-label>
        </ion-item>
      }
    </ion-list>
  `,
})
export class MenuList<Entry extends { text: string }> {
  readonly entries = input.required<readonly Entry[]>();
  readonly picked = output<Entry>();
}
