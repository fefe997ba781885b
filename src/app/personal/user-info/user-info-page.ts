import { Component, computed, effect, inject } from '@angular/core';
import { FormControl } from '@angular/forms';
import { IonAvatar } from '@ionic/angular/ion-avatar';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonNote } from '@ionic/angular/ion-note';
import { NavController } from '@ionic/angular/nav-controller';
import { tryTwice } from '../../core/sending/delivery';
import { Server, type CallOptions } from '../../core/server/server';
import { UserService } from '../../core/session/user.service';
import { PageHeader } from '../../shared/pages/page-header';
import { SelectRow } from '../../shared/rows/select-row';

/** The signed-in user's account; each row leads to where it is changed. */
@Component({
  selector: 'app-user-info',
  imports: [IonAvatar, IonContent, IonItem, IonLabel, IonList, IonNote, PageHeader, SelectRow],
  template: `
    <ion-header pageTitle="个人信息" />
    <ion-content>
      @for (group of groups(); track $index) {
        <ion-list inset class="form">
          @for (row of group; track row.label) {
            @if (row.page) {
              <ion-item button detail (click)="open(row.page)">
                <ion-label>{{ row.label }}</ion-label>
                @if (row.face) {
                  <ion-avatar slot="end"><img alt="" [src]="row.face" /></ion-avatar>
                } @else {
                  <ion-note slot="end">{{ row.value }}</ion-note>
                }
              </ion-item>
            } @else {
              <app-select-row
                dialog
                hint="请选择性别"
                [control]="sex"
                [label]="row.label"
                [options]="sexes"
                (changed)="updateSex()"
              />
            }
          }
        </ion-list>
      }
    </ion-content>
  `,
  styles: `
    ion-avatar {
      width: 48px;
      height: 48px;
      margin-block: var(--space-2);
    }
  `,
})
export class UserInfoPage {
  private readonly nav = inject(NavController);
  private readonly server = inject(Server);
  private readonly userService = inject(UserService);
  private readonly user = this.userService.userInfo;

  protected readonly groups = computed((): Row[][] => {
    const user = this.user();
    return [
      [
        { label: '头像', face: user.faceImgUrl, page: 'query-big-face-img' },
        { label: '昵称', value: user.nickname, page: 'update-nickname' },
        { label: '登录名', value: user.logonId, page: 'update-logon-id' },
        { label: '性别' },
        { label: '手机号', value: user.mobile, page: 'query-mobile' },
        { label: '我的邮箱', value: getProfix(user.email, 15), page: 'user-email' },
        { label: '个性签名', value: getProfix(user.signature, 15), page: 'user-sign' },
      ],
      [
        { label: '地区', value: user.regionName, page: 'select-region' },
        { label: '我的地址', page: 'user-address' },
      ],
    ];
  });

  protected readonly sex = new FormControl('', { nonNullable: true });
  protected readonly sexes = [
    { value: '1', label: '男' },
    { value: '2', label: '女' },
  ];

  constructor() {
    effect(() => this.showSex());
  }

  protected open(page: string): void {
    void this.nav.navigateForward(`/my/user-info/${page}`);
  }

  protected async updateSex(): Promise<void> {
    const sex = this.sex.value;
    const store = (options: CallOptions) =>
      this.server.post('/api/uas/account/updateSex', { sex }, options);
    if (await tryTwice(store, { busy: true })) this.userService.change({ sex });
    else this.showSex();
  }

  /** Shows the sex that the server has. */
  private showSex(): void {
    this.sex.setValue(this.user().sex ?? '');
  }
}

/** Without a page, the row is the choice of the sex. */
interface Row {
  label: string;
  value?: string;
  face?: string;
  page?: string;
}

/** So much of a text as a row has room for. */
export function getProfix(text = '', length: number): string {
  return text.length > length ? `${text.slice(0, length)}...` : text;
}
