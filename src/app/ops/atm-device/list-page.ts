import { Component, computed, inject } from '@angular/core';
import { ActivatedRoute, type Params } from '@angular/router';
import { IonCard } from '@ionic/angular/ion-card';
import { NavController } from '@ionic/angular/nav-controller';
import { onPageOpen, type PageQuery } from '../../core/pages/page-open';
import { PagedList } from '../../core/records/paged-list';
import { Server } from '../../core/server/server';
import type { Page } from '../../core/server/server-reply';
import type { Fact } from '../../shared/cards/facts';
import { InfoCard, type InfoItem } from '../../shared/cards/info-card';
import { PagedContent } from '../../shared/lists/paged-content';
import { RowPage } from '../../shared/lists/row-page';
import { PageHeader } from '../../shared/pages/page-header';
import { FactGroups } from '../frame/fact-groups';

export interface ListCard {
  heading?: string;
  items?: readonly InfoItem[];
  facts?: readonly (readonly Fact[])[];
}

/** What a list of machines, or of what was done to one, asks for and shows. */
export interface AtmList<Row> {
  title: string;
  endpoint: string;
  cardOf(row: Row): ListCard;
  /** The page to which a tap leads, if there is one. */
  pageOf?(row: Row): { path: string; queryParams: Params } | undefined;
}

/** The rows that the server has for the page's query; which list it is, its route says. */
@Component({
  selector: `
    app-device-list, app-install-record-list, app-update-record-list,
    app-recent-case-list, app-recent-part-replace-list, app-maintain-pm-list
  `,
  imports: [FactGroups, InfoCard, IonCard, PagedContent, PageHeader, RowPage],
  template: `
    <ion-header [pageTitle]="heading()" />
    <ion-content [pagedList]="rows" [pull]="false">
      @for (cards of pages(); track $index) {
        <app-row-page>
          @for (card of cards; track $index) {
            <ion-card (click)="open(card.row)">
              <app-info-card
                [heading]="card.heading"
                [items]="card.items ?? []"
                [opens]="!!list.pageOf"
                (tapped)="open(card.row)"
              />
              @if (card.facts; as facts) {
                <app-fact-groups [groups]="facts" />
              }
            </ion-card>
          }
        </app-row-page>
      }
    </ion-content>
  `,
  styles: `
    app-fact-groups {
      margin-top: calc(-1 * var(--space-3));
      font-size: var(--text-sm);
    }
  `,
})
export class ListPage<Row> {
  private readonly server = inject(Server);
  private readonly nav = inject(NavController);
  protected readonly list = inject(ActivatedRoute).snapshot.data['list'] as AtmList<Row>;
  private query: PageQuery = {};

  protected readonly rows = new PagedList<Row>((pager, options) =>
    this.server.post<Page<Row>>(
      `/api/wendro/kl/atm-device/${this.list.endpoint}`,
      { ...this.query, ...pager },
      options,
    ),
  );
  protected readonly pages = computed(() =>
    this.rows.pages().map((page) => page.map((row) => ({ row, ...this.list.cardOf(row) }))),
  );
  protected readonly heading = computed(() => {
    const total = this.rows.total();
    return `${this.list.title}${total ? `(${total})` : ''}`;
  });

  constructor() {
    onPageOpen((query) => {
      this.query = query;
      void this.rows.reload({ clear: true, tell: true });
    });
  }

  protected open(row: Row): void {
    const page = this.list.pageOf?.(row);
    if (page) void this.nav.navigateForward(page.path, { queryParams: page.queryParams });
  }
}
