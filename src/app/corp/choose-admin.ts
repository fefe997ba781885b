import { Component, inject, input, type OnInit } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonList } from '@ionic/angular/ion-list';
import { checkmarkCircleOutline } from 'ionicons/icons';
import { pageLeave } from '../core/pages/leave-page';
import { MessageService } from '../core/pages/message.service';
import { once } from '../core/pages/once';
import { overlayClose } from '../core/pages/overlays';
import { PageRecord } from '../core/records/page-record';
import { tryTwice } from '../core/sending/delivery';
import { Server, type CallOptions } from '../core/server/server';
import { ContactItem } from '../shared/cards/contact-item';
import { QuickSearch } from '../shared/lists/quick-search';
import { RowsEnd } from '../shared/lists/rows-end';
import { ModalHeader } from '../shared/pages/modal-header';
import { RecordLoading } from '../shared/pages/record-loading';
import type { CorpMember } from './corp-record';

/** Makes one of a corporation's members its administrator. */
@Component({
  selector: 'app-choose-admin',
  imports: [
    ContactItem,
    IonContent,
    IonIcon,
    IonList,
    ModalHeader,
    QuickSearch,
    RecordLoading,
    RowsEnd,
  ],
  template: `
    <ion-header modalTitle="选择管理员" confirmText="" (cancelled)="dismiss()" />
    <ion-content>
      <app-quick-search hint="输入名字查询" (searched)="searchUser($event)" />
      @if (corpId()) {
        <app-record-loading [record]="userList" />
      }
      @if (userList.data()?.length) {
        <ion-list inset>
          @for (user of userList.data()?.slice(0, end.reached()); track user.userId) {
            <ion-item
              button
              detail="false"
              [contactName]="user.nickName"
              [picture]="user.faceImg"
              (click)="selectAdmin(user)"
            >
              @if (user.admin) {
                <ion-icon
                  slot="end"
                  color="primary"
                  aria-label="管理员"
                  [icon]="checkmarkCircleOutline"
                />
              }
            </ion-item>
          }
        </ion-list>
      }
      <app-rows-end #end [count]="userList.data()?.length" />
    </ion-content>
  `,
})
export class ChooseAdmin implements OnInit {
  private readonly leave = pageLeave();
  private readonly server = inject(Server);
  private readonly messages = inject(MessageService);

  readonly corpId = input('');
  /** Gives true when there is a new one. */
  readonly close = overlayClose<true>();

  private userName?: string;
  protected readonly userList = new PageRecord(async (options) => {
    const query = { corpId: this.corpId(), userName: this.userName };
    const address = '/api/uas/corp-user/user/list';
    const reply = await this.server.post<CorpMember[] | undefined>(address, query, options);
    return reply && { data: reply.data ?? [] };
  });
  protected readonly checkmarkCircleOutline = checkmarkCircleOutline;

  ngOnInit(): void {
    // Opened by its address, it knows no corporation whose members to list.
    if (this.corpId()) void this.userList.open();
  }

  protected searchUser(text: string): void {
    this.userName = text;
    if (this.corpId()) void this.userList.reload({ tell: true });
  }

  protected dismiss(): void {
    if (this.corpId()) this.close();
    else void this.leave();
  }

  protected readonly selectAdmin = once(async ({ userId, admin }: CorpMember) => {
    if (admin) return;
    const body = { corpId: this.corpId(), userId };
    const add = (options: CallOptions) =>
      this.server.post('/api/uas/corp-admin/add', body, options);
    if (!(await tryTwice(add, { busy: true }))) return;
    void this.messages.presentToast('添加成功！');
    this.close(true);
  });
}
