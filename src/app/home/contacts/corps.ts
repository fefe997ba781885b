import { Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { PageHeader } from '../../shared/page-header';
import { SearchToolbar } from '../../shared/search-toolbar';
import { hasText } from '../has-text';
import { ContactItem } from './contact-item';
import { ContactService } from './contact.service';
import type { CorpEntry } from './friend';

@Component({
  selector: 'corp',
  imports: [ContactItem, IonContent, IonList, PageHeader, SearchToolbar],
  template: `
    <ion-header pageTitle="企业名录">
      <ion-toolbar searchHint="输入企业名称/地址" (searched)="typed.set($event)" />
    </ion-header>
    <ion-content>
      <ion-list inset>
        @for (corp of found(); track $index) {
          <ion-item kind="corp" [contactName]="corp.corpName" [picture]="corp.logoImg"
            ><p>{{ corp.address }}</p></ion-item
          >
        }
      </ion-list>
    </ion-content>
  `,
})
export class Corps {
  private readonly contactService = inject(ContactService);
  private readonly cropList = signal<readonly CorpEntry[]>([]);
  protected readonly typed = signal('');
  protected readonly found = computed(() => {
    const typed = this.typed();
    return this.cropList().filter(
      ({ corpName, address }) => !typed || hasText(typed, [corpName, address]),
    );
  });

  constructor() {
    void this.listCorp();
  }

  private async listCorp(): Promise<void> {
    const reply = await this.contactService.listCrop();
    this.cropList.set(reply?.data ?? []);
  }
}
