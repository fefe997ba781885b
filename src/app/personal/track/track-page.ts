import { Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { MessageService } from '../../core/pages/message.service';
import { onPageOpen, type PageQuery } from '../../core/pages/page-open';
import { PageRecord } from '../../core/records/page-record';
import { Server } from '../../core/server/server';
import { ContentLoading } from '../../shared/controls/content-loading';
import { PageHeader } from '../../shared/pages/page-header';
import { TrackMap } from './track-map';
import type { TrackPoint } from './track-point';

/** Where the user was between two times, or where a colleague was of late. */
@Component({
  selector: 'app-pos-track',
  imports: [ContentLoading, IonButton, IonContent, IonFooter, IonToolbar, PageHeader, TrackMap],
  template: `
    <ion-header [pageTitle]="query().userName ?? '行走轨迹'" />
    <ion-content [scrollY]="false">
      <vek-content-loading over [isLoading]="track.isLoading() && !query().posStartTime" />
      <app-track-map [points]="points()" />
    </ion-content>
    @if (!query().posStartTime) {
      <ion-footer>
        <ion-toolbar>
          <div class="actions"><ion-button (click)="chooseTime()">历史轨迹</ion-button></div>
        </ion-toolbar>
      </ion-footer>
    }
  `,
})
export class TrackPage {
  private readonly nav = inject(NavController);
  private readonly messages = inject(MessageService);
  private readonly server = inject(Server);

  protected readonly query = signal<TrackQuery>({});
  protected readonly track = new PageRecord<TrackPoint[]>((options) => {
    const { userId, posStartTime, posEndTime } = this.query();
    const asked = { userId, posStartTime, posEndTime };
    return this.server.post('/api/pos/position/listPosTrack', asked, options);
  });
  protected readonly points = computed(() => this.track.data() ?? []);

  constructor() {
    onPageOpen((query) => {
      this.query.set(query);
      const opened = this.track.open({ tell: true });
      if (query['posStartTime']) void this.messages.loadingWhile(opened);
    });
  }

  protected chooseTime(): void {
    const { userId, userName } = this.query();
    const queryParams = { userId, userName };
    void this.nav.navigateForward('/my/user-info/query-pos-track', { queryParams });
  }
}

/** Without a user it is about the signed-in one. */
export type TrackQuery = PageQuery & {
  userId?: string;
  userName?: string;
  posStartTime?: string;
  posEndTime?: string;
};
