import { Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { PageRecord } from '../../core/records/page-record';
import { nameOrNumber } from '../../core/texts/utils';
import { ContactItem } from '../../shared/cards/contact-item';
import { QuickSearch } from '../../shared/lists/quick-search';
import { RowsEnd } from '../../shared/lists/rows-end';
import { PageHeader } from '../../shared/pages/page-header';
import { RecordLoading } from '../../shared/pages/record-loading';
import { hasText } from '../has-text';
import { ContactService } from './contact.service';
import type { Colleague } from './friend';

@Component({
  selector: 'app-colleague',
  imports: [
    ContactItem,
    IonContent,
    IonLabel,
    IonList,
    IonListHeader,
    PageHeader,
    QuickSearch,
    RecordLoading,
    RowsEnd,
  ],
  template: `
    <ion-header pageTitle="我的同事" />
    <ion-content>
      <app-quick-search hint="输入手机号/昵称" (searched)="searchQuery.set($event)" />
      @for (group of upTo(end.reached()); track group.key) {
        <ion-list-header
          ><ion-label>{{ group.key }}</ion-label></ion-list-header
        >
        @if (group.colleagues.length) {
          <ion-list inset>
            @for (colleague of group.colleagues; track colleague.mobile) {
              <ion-item [contactName]="colleague.nickname" [picture]="colleague.faceImg"
                ><p>{{ colleague.mobile }}</p></ion-item
              >
            }
          </ion-list>
        }
      }
      <app-rows-end #end [count]="rows().length" />
      <app-record-loading [record]="colleagueLMapList" />
    </ion-content>
  `,
})
export class Colleagues {
  private readonly contactService = inject(ContactService);
  protected readonly colleagueLMapList = new PageRecord((options) =>
    this.contactService.listColleague(options),
  );
  protected readonly searchQuery = signal('');

  /** Each group begins with its heading, also when the search finds nobody there. */
  protected readonly rows = computed(() =>
    Object.entries(this.colleagueLMapList.data() ?? {})
      .sort(([one], [other]) => (one < other ? -1 : 1))
      .flatMap(([key, colleagues]) => [key, ...search(colleagues, this.searchQuery())]),
  );

  constructor() {
    void this.colleagueLMapList.open();
  }

  /** The groups as far as these rows go. */
  protected upTo(count: number) {
    const groups: { key: string; colleagues: Colleague[] }[] = [];
    for (const row of this.rows().slice(0, count)) {
      if (typeof row === 'string') groups.push({ key: row, colleagues: [] });
      else groups.at(-1)?.colleagues.push(row);
    }
    return groups;
  }
}

/** By part of the number or the nickname, in capitals or not. */
export function search(colleagues: readonly Colleague[], typed: string): readonly Colleague[] {
  const text = nameOrNumber(typed).toLowerCase();
  return colleagues.filter(
    ({ mobile, nickname }) => !text || hasText(text, [mobile, nickname?.toLowerCase()]),
  );
}
