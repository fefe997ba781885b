import { Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonList } from '@ionic/angular/ion-list';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { PageRecord } from '../../core/records/page-record';
import { ContactItem } from '../../shared/cards/contact-item';
import { Typing } from '../../shared/forms/typing';
import { RowsEnd } from '../../shared/lists/rows-end';
import { RecordLoading } from '../../shared/pages/record-loading';
import { search } from './colleagues';
import { ContactService } from './contact.service';

/** Searches the list of colleagues. */
@Component({
  selector: 'app-add-friend',
  imports: [
    ContactItem,
    IonContent,
    IonHeader,
    IonList,
    IonSearchbar,
    IonTitle,
    IonToolbar,
    RecordLoading,
    RowsEnd,
    Typing,
  ],
  template: `
    <ion-header>
      <ion-toolbar><ion-title>搜索同事</ion-title></ion-toolbar>
      <ion-toolbar>
        <ion-searchbar
          placeholder="输入手机号/昵称"
          showCancelButton="always"
          takes="whole"
          cancelButtonText="取消"
          (ionInput)="mobile.set($event.detail.value ?? '')"
          (ionCancel)="leave()"
        />
      </ion-toolbar>
    </ion-header>
    <ion-content>
      @if (found().length) {
        <ion-list inset>
          @for (colleague of found().slice(0, end.reached()); track colleague.mobile) {
            <ion-item [contactName]="colleague.nickname" [picture]="colleague.faceImg"
              ><p>{{ colleague.mobile }}</p></ion-item
            >
          }
        </ion-list>
      }
      <app-rows-end #end [count]="found().length" />
      <app-record-loading [record]="colleagues" />
    </ion-content>
  `,
})
export class ColleagueSearch {
  private readonly contactService = inject(ContactService);
  private readonly nav = inject(NavController);
  protected readonly colleagues = new PageRecord((options) =>
    this.contactService.listColleague(options),
  );
  protected readonly mobile = signal('');
  protected readonly found = computed(() => {
    const colleagues = Object.values(this.colleagues.data() ?? {}).flat();
    return this.mobile() ? search(colleagues, this.mobile()) : [];
  });

  constructor() {
    void this.colleagues.open();
  }

  protected leave(): void {
    void this.nav.navigateBack('/message/contact');
  }
}
