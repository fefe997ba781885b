import { Component, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonCard } from '@ionic/angular/ion-card';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { NavController } from '@ionic/angular/nav-controller';
import { MessageDataService } from '../../core/inbox/message-data.service';
import type { PushMessage } from '../../core/inbox/push-message';
import { once } from '../../core/pages/once';
import { onPageOpen } from '../../core/pages/page-open';
import { PagedList } from '../../core/records/paged-list';
import { SafeHtmlPipe } from '../../core/texts/safe-html-pipe';
import { PagedContent } from '../../shared/lists/paged-content';
import { RowPage } from '../../shared/lists/row-page';
import { PageHeader } from '../../shared/pages/page-header';

/** The messages of one app, the newest first. Whoever opens them has read them. */
@Component({
  selector: 'app-message-reminder',
  imports: [IonCard, IonItem, IonLabel, PagedContent, PageHeader, RowPage, SafeHtmlPipe],
  template: `
    <ion-header [pageTitle]="appName()" />
    <ion-content [pagedList]="messageList">
      @for (messages of messageList.pages(); track $index) {
        <app-row-page>
          @for (message of messages; track message.msgid) {
            <section>
              <time>{{ message.sendtime }}</time>
              <ion-card>
                <h2>{{ message.title }}</h2>
                <div class="text" [innerHTML]="message.content | safeHtml"></div>
                @if (message.appurl) {
                  <ion-item button detail lines="none" (click)="goToDetail(message.appurl)">
                    <ion-label color="primary">查看详情</ion-label>
                  </ion-item>
                }
              </ion-card>
            </section>
          }
        </app-row-page>
      }
    </ion-content>
  `,
  styles: `
    time {
      display: block;
      margin-top: var(--space-3);
      color: var(--text-muted);
      font-size: var(--text-sm);
      text-align: center;
    }

    h2 {
      margin: 0;
      padding: var(--space-3) var(--space-4);
      font-size: var(--text-lg);
      font-weight: 600;
    }

    .text,
    ion-item {
      border-top: 1px solid var(--ion-border-color);
    }

    .text {
      padding: var(--space-3) var(--space-4);
      line-height: 1.5;
      overflow-wrap: anywhere;
    }

    .text ::ng-deep p {
      margin: 0;
    }
  `,
})
export class ReminderPage {
  private readonly messageData = inject(MessageDataService);
  private readonly nav = inject(NavController);
  private readonly route = inject(ActivatedRoute);
  private appId = '';
  protected readonly appName = signal('');
  protected readonly messageList = new PagedList<PushMessage>(async (pager) => ({
    data: { list: await this.messageData.qryAppMessage(this.appId, pager) },
  }));

  constructor() {
    onPageOpen(({ appId = '', appName = '' }) => {
      this.appId = appId;
      this.appName.set(appName);
    });
  }

  /** Runs also when the user comes back from a message's link. */
  async ionViewDidEnter(): Promise<void> {
    if (!this.appId) return;
    await this.messageList.reload();
    await this.messageData.updateReadByApp(this.appId);
  }

  /** Opens a link such as "/wendro/work-detail?workId=1"; whatever it holds, it stays in the app. */
  protected readonly goToDetail = once(async (appurl: string) => {
    const [, page = '', query = ''] = /^([^?]*)\??(.*)$/s.exec(appurl) ?? [];
    const pieces = query.split('&').map((piece) => piece.split('='));
    const queryParams = Object.fromEntries(
      pieces.filter(([key]) => key).map(([key, value = '']) => [key, value]),
    );
    await this.nav.navigateForward([page], { relativeTo: this.route, queryParams });
  });
}
