import { Component, computed, inject, input, output } from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonCard } from '@ionic/angular/ion-card';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { countsOf, type WorkNumbers, type WorkRouterKey } from '../../core/orders/work-router';
import { total } from '../../core/records/counters';
import { Access } from '../../core/session/access';
import { Words } from '../controls/words';

/** Leads to a list of work orders, or to any other page. */
export type Tile = {
  name: string;
  icon: string;
  /** The user needs one of these rights to see it; none when left out. */
  rights?: readonly string[];
  /** A second condition. */
  show?: boolean;
} & ({ list: WorkRouterKey; page?: undefined } | { page: string; list?: undefined });

export interface TileGroup {
  name: string;
  tiles: Tile[];
  /** Hidden when none of its tiles is shown. */
  optional?: boolean;
}

/** Leads to the pages that the user may open, with the number of records that wait there. */
@Component({
  selector: 'app-tiles',
  imports: [IonBadge, IonCard, IonIcon, IonLabel, IonListHeader, Words],
  template: `
    @for (group of shown(); track group.name) {
      <ion-card>
        <ion-list-header>
          <ion-label>{{ group.name }}</ion-label>
        </ion-list-header>
        <div class="tiles">
          @for (tile of group.tiles; track tile.name) {
            <button (click)="opened.emit(tile)">
              <ion-icon [icon]="tile.icon" />
              @if (countOf(tile); as count) {
                <ion-badge>{{ count }}</ion-badge>
              }
              <span [words]="tile.name"></span>
            </button>
          }
        </div>
      </ion-card>
    }
  `,
})
export class Tiles {
  private readonly access = inject(Access);
  readonly groups = input.required<readonly TileGroup[]>();
  readonly numbers = input.required<WorkNumbers>();
  readonly opened = output<Tile>();

  protected readonly shown = computed(() =>
    this.groups()
      .map((group) => ({ ...group, tiles: group.tiles.filter((tile) => this.shows(tile)) }))
      .filter(({ tiles, optional }) => tiles.length || !optional),
  );

  protected countOf({ list }: Tile): number | undefined {
    return list && total(countsOf(list, this.numbers()).map(({ count }) => count));
  }

  private shows({ rights, show = true }: Tile): boolean {
    return show && (!rights || rights.some((right) => this.access.can(right)));
  }
}
