import { Component, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { alertCircleOutline } from 'ionicons/icons';
import { Facts, type Fact } from '../../shared/cards/facts';

/** Long tables in a card: a thin line parts what belongs together from the next. A heading warns. */
@Component({
  selector: 'app-fact-groups',
  imports: [Facts, IonIcon],
  template: `
    @if (heading()) {
      <h3><ion-icon [icon]="alertCircleOutline" />{{ heading() }}</h3>
    }
    @for (rows of groups(); track $index) {
      <app-facts [rows]="rows" />
    }
  `,
  styles: `
    :host {
      display: block;
    }

    app-facts {
      --labels: 9.1em;
      display: block;
    }

    app-facts + app-facts,
    :host(.headed) {
      border-top: 1px solid var(--ion-border-color);
    }

    h3 {
      display: flex;
      gap: 6px;
      align-items: center;
      margin: var(--space-4) var(--space-4) 0;
      color: var(--ion-color-danger);
      font-size: var(--text-md);
      font-weight: 600;
    }

    ion-icon {
      font-size: 20px;
    }
  `,
  host: { '[class.headed]': '!!heading()' },
})
export class FactGroups {
  readonly groups = input.required<readonly (readonly Fact[])[]>();
  readonly heading = input('');
  protected readonly alertCircleOutline = alertCircleOutline;
}
