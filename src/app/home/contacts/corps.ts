import { Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { PageRecord } from '../../core/records/page-record';
import { ContactItem } from '../../shared/cards/contact-item';
import { QuickSearch } from '../../shared/lists/quick-search';
import { RowsEnd } from '../../shared/lists/rows-end';
import { PageHeader } from '../../shared/pages/page-header';
import { RecordLoading } from '../../shared/pages/record-loading';
import { hasText } from '../has-text';
import { ContactService } from './contact.service';

@Component({
  selector: 'corp',
  imports: [ContactItem, IonContent, IonList, PageHeader, QuickSearch, RecordLoading, RowsEnd],
  template: `
    <ion-header pageTitle="企业名录" />
    <ion-content>
      <app-quick-search hint="输入企业名称/地址" (searched)="typed.set($event)" />
      <ion-list inset>
        @for (corp of found().slice(0, end.reached()); track $index) {
          <ion-item kind="corp" [contactName]="corp.corpName" [picture]="corp.logoImg"
            ><p>{{ corp.address }}</p></ion-item
          >
        }
      </ion-list>
      <app-rows-end #end [count]="found().length" />
      <app-record-loading [record]="cropList" />
    </ion-content>
  `,
})
export class Corps {
  private readonly contactService = inject(ContactService);
  protected readonly cropList = new PageRecord((options) => this.contactService.listCrop(options));
  protected readonly typed = signal('');
  protected readonly found = computed(() => {
    const typed = this.typed();
    const corps = this.cropList.data() ?? [];
    return corps.filter(({ corpName, address }) => !typed || hasText(typed, [corpName, address]));
  });

  constructor() {
    void this.cropList.open();
  }
}
