import { Component, computed, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { onPageOpen, type PageQuery } from '../../core/pages/page-open';
import { PageRecord } from '../../core/records/page-record';
import { Server } from '../../core/server/server';
import type { Fact } from '../../shared/cards/facts';
import { PageHeader } from '../../shared/pages/page-header';
import { RecordLoading } from '../../shared/pages/record-loading';
import { FactGroups } from '../frame/fact-groups';

export interface AtmRecord<Data> {
  title: string;
  /** Without one the page's query is the record. */
  endpoint?: string;
  factsOf(data: Data): Fact[][];
}

/** One record about a machine, only to be read; its route says which. */
@Component({
  selector: 'app-device-archive, app-part-replace-view, app-maintain-detail, app-pm-detail',
  imports: [FactGroups, IonCard, IonContent, PageHeader, RecordLoading],
  template: `
    <ion-header [pageTitle]="record.title" />
    <ion-content>
      <app-record-loading [record]="loaded" />
      @if (facts(); as facts) {
        <ion-card><app-fact-groups [groups]="facts" /></ion-card>
      }
    </ion-content>
  `,
})
export class RecordPage<Data extends object> {
  private readonly server = inject(Server);
  protected readonly record = inject(ActivatedRoute).snapshot.data['record'] as AtmRecord<Data>;
  private query: PageQuery = {};

  protected readonly loaded = new PageRecord<Data>(async (options) => {
    const { endpoint } = this.record;
    if (!endpoint) return { data: this.query as Data };
    return this.server.post<Data>(`/api/wendro/kl/atm-device/${endpoint}`, this.query, options);
  });
  protected readonly facts = computed(() => {
    const data = this.loaded.data();
    return data && this.record.factsOf(data);
  });

  constructor() {
    onPageOpen((query) => {
      this.query = query;
      void this.loaded.open();
    });
  }
}
