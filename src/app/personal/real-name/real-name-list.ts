import { Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonNote } from '@ionic/angular/ion-note';
import { NavController } from '@ionic/angular/nav-controller';
import { cardOutline, phonePortraitOutline } from 'ionicons/icons';
import { once } from '../../core/pages/once';
import { Server } from '../../core/server/server';
import { PageHeader } from '../../shared/pages/page-header';
import type { UserRealInfo } from './user-real-info';

/** What is proven of the user, and the way to prove the rest. */
@Component({
  selector: 'app-list-realname',
  imports: [IonContent, IonIcon, IonItem, IonLabel, IonList, IonNote, PageHeader],
  template: `
    <ion-header pageTitle="实名认证" />
    <ion-content>
      <ion-list inset>
        @for (row of rows(); track row.label) {
          <ion-item button detail (click)="open(row)">
            <ion-icon slot="start" color="primary" [icon]="row.icon" />
            <ion-label>{{ row.label }}</ion-label>
            @if (realnameInfo()) {
              <ion-note slot="end" [color]="row.queryParams ? 'medium' : 'warning'">
                {{ row.queryParams ? row.done : row.todo }}
              </ion-note>
            }
          </ion-item>
        }
      </ion-list>
    </ion-content>
  `,
})
export class RealNameList {
  private readonly nav = inject(NavController);
  private readonly server = inject(Server);
  /** Undefined until it is known. */
  protected readonly realnameInfo = signal<Partial<UserRealInfo> | undefined>(undefined);

  /** What is proven can be looked at. */
  protected readonly rows = computed((): Row[] => {
    const { mobile, idCard, username } = this.realnameInfo() ?? {};
    return [
      {
        icon: phonePortraitOutline,
        label: '手机号验证',
        done: '已验证',
        todo: '去验证',
        page: 'update-mobile',
        queryParams: mobile == null ? undefined : { mobile },
      },
      {
        icon: cardOutline,
        label: '身份证实名',
        done: '已认证',
        todo: '去认证',
        page: 'certify-idcard',
        queryParams: idCard == null ? undefined : { username, idCard },
      },
    ];
  });

  protected readonly ionViewWillEnter = once(async () => {
    const options = { needed: true, tell: true };
    const reply = await this.server.get<UserRealInfo>('/api/uas/user-real/get', options);
    if (reply) this.realnameInfo.set(reply.data ?? {});
  });

  protected open({ page, queryParams }: Row): void {
    const target = queryParams ? 'show-realname' : page;
    void this.nav.navigateForward(`/my/user-info/${target}`, { queryParams });
  }
}

interface Row {
  icon: string;
  label: string;
  done: string;
  todo: string;
  /** Where it is proven. */
  page: string;
  queryParams?: object;
}
