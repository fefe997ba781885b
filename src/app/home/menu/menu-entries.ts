import { Component, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonNote } from '@ionic/angular/ion-note';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { defineCustomElement } from '@ionic/core/components/ion-content.js';
import { layersOutline } from 'ionicons/icons';
import { total } from '../../core/counters';
import type { Indicator } from '../../core/paged-list';

defineCustomElement();

/** One of the lists into which a list is split. */
export interface MenuEntry {
  name: string;
  /** The name of its number; empty when it has none, undefined when there is no such list. */
  kind?: string;
  count?: number;
  open: () => void;
}

/** The title of such a page, with the sum of its numbers if wanted. */
export function menuHeading(title = '', entries: readonly MenuEntry[], hasTotal = false): string {
  const sum = total(entries.filter(({ kind }) => kind).map(({ count }) => count));
  return `${title}\u00a0${hasTotal && sum !== undefined ? `(${sum})` : ''}`;
}

/** The content of a page that splits a list: `<ion-content [menuEntries]="entries()" />` */
@Component({
  selector: 'ion-content[menuEntries]',
  imports: [IonIcon, IonItem, IonLabel, IonList, IonNote, IonRefresher, IonRefresherContent],
  template: `
    <ion-refresher slot="fixed" (ionRefresh)="pulled.emit($event)">
      <ion-refresher-content />
    </ion-refresher>
    <ion-list inset>
      @for (entry of menuEntries(); track entry.name) {
        <ion-item button detail (click)="entry.open()">
          <ion-icon slot="start" color="primary" [icon]="layersOutline" />
          <ion-label>{{ entry.name }}</ion-label>
          <ion-note slot="end">{{ entry.count }}</ion-note>
        </ion-item>
      }
    </ion-list>
  `,
})
export class MenuEntries {
  readonly menuEntries = input.required<readonly MenuEntry[]>();
  readonly pulled = output<Indicator>();

  protected readonly layersOutline = layersOutline;
}
