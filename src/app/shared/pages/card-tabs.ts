import { Component, ElementRef, inject, input, model } from '@angular/core';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { Words } from '../controls/words';

export interface Tab {
  value: string;
  name: string;
}

/**
 * Tabs at the top of an `ion-card`, which stay in reach below a long list; the screen shows below
 * them what belongs to the chosen one: `<app-card-tabs [tabs]="tabs" [(selected)]="selectedTab" />`
 * With a swipe gesture, whoever begins to scroll on a tab would choose it.
 */
@Component({
  selector: 'app-card-tabs',
  imports: [IonLabel, IonSegment, IonSegmentButton, Words],
  template: `
    <ion-segment
      [swipeGesture]="false"
      [value]="selected()"
      (ionChange)="select('' + $event.detail.value)"
    >
      @for (tab of tabs(); track tab.value) {
        <ion-segment-button [value]="tab.value">
          <ion-label><span [words]="tab.name"></span></ion-label>
        </ion-segment-button>
      }
    </ion-segment>
  `,
  styles: `
    :host {
      position: sticky;
      z-index: 3;
      /* At 0, a line of the list may shine through above it. */
      top: -1px;
      display: block;
      background: var(--ion-card-background);
      /* Keeps what passes below off the chosen tab's line. */
      box-shadow: 0 4px var(--ion-card-background);
    }

    /* The names stand side by side, so they grow with the letter size only as far as they fit. */
    ion-segment-button {
      font-size: min(var(--text-md), 5vw);
    }

    /* A name of two lines stands clear of the chosen tab's line. */
    ion-label {
      margin-block: 6px;
    }
  `,
})
export class CardTabs {
  readonly tabs = input.required<readonly Tab[]>();
  readonly selected = model.required<string>();
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected select(tab: string): void {
    this.selected.set(tab);
    // The user may have scrolled down: the next tab begins with its first row.
    if (this.host.offsetTop > 0) this.host.parentElement?.scrollIntoView();
  }
}
