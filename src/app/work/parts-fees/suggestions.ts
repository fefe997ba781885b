import { Component, input, output, signal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { checkmark } from 'ionicons/icons';
import { HeadRow } from './head-row';

export interface Suggestion {
  id: string;
  name: string;
}

/** What the server knows of a text while it is typed; only the reply to the newest text counts. */
export class Suggestions {
  readonly rows = signal<readonly Suggestion[]>([]);
  readonly shown = signal(false);
  private searches = 0;

  constructor(
    private readonly find: (text: string) => Promise<readonly Suggestion[] | undefined>,
  ) {}

  async search(text: string | null): Promise<void> {
    const search = ++this.searches;
    const rows = await this.find(text ?? '');
    if (!rows || search !== this.searches) return;
    this.rows.set(rows);
    this.shown.set(true);
  }

  hide(): void {
    // A reply that is still on its way would show them again.
    this.searches++;
    this.shown.set(false);
  }
}

/** The suggestions, below the row in which the text is typed. */
@Component({
  selector: 'app-suggestions',
  imports: [HeadRow, IonIcon, IonItem, IonLabel],
  template: `
    <app-head-row action="隐藏" [heading]="heading()" (acted)="hidden.emit()" />
    @for (row of rows(); track row.id) {
      <ion-item button [detail]="false" (click)="pick.emit(row)">
        <ion-label [color]="row.id === picked() ? 'primary' : 'dark'">{{ row.name }}</ion-label>
        @if (row.id === picked()) {
          <ion-icon slot="end" color="primary" aria-label="已选" [icon]="checkmark" />
        }
      </ion-item>
    }
  `,
  styles: `
    :host {
      --ion-item-background: #f7f9f8;
      display: block;
      border-bottom: 0.55px solid var(--ion-border-color);
    }
  `,
})
export class SuggestionRows {
  readonly heading = input.required<string>();
  readonly rows = input.required<readonly Suggestion[]>();
  /** The id of the chosen one. */
  readonly picked = input<string>();
  readonly pick = output<Suggestion>();
  readonly hidden = output<void>();

  protected readonly checkmark = checkmark;
}
