import { Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { PageHeader } from '../../shared/page-header';
import { QuickSearch } from '../../shared/quick-search';
import { hasText } from '../has-text';
import { ContactItem } from './contact-item';
import { ContactService } from './contact.service';
import type { CorpEntry } from './friend';

@Component({
  selector: 'corp',
  imports: [ContactItem, IonContent, IonList, PageHeader, QuickSearch],
  template: `
    <ion-header pageTitle="企业名录" />
    <ion-content>
      <app-quick-search hint="输入企业名称/地址" (searched)="typed.set($event)" />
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
