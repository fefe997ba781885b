import { Component, effect, inject } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { pageLeave } from '../../core/pages/leave-page';
import { hasAll, nowTrue } from '../../core/sending/delivery';
import { submission } from '../../core/sending/submission';
import { Server } from '../../core/server/server';
import type { UserInfo } from '../../core/session/user';
import { UserService } from '../../core/session/user.service';
import { EntryDraft } from '../../shared/forms/entry-draft';
import { preset } from '../../shared/forms/preset';
import { PageHeader } from '../../shared/pages/page-header';
import { TextAreaRow } from '../../shared/rows/text-area-row';
import { TextRow } from '../../shared/rows/text-row';
import type { AccountField } from './account-fields';

/** Changes one text of the user's account. */
@Component({
  selector: 'app-account-field',
  imports: [IonButton, IonContent, IonList, PageHeader, TextAreaRow, TextRow],
  template: `
    <ion-header [pageTitle]="is.title" />
    <ion-content>
      <ion-list inset class="form">
        @if (is.lines === 1) {
          <app-text-row long hint="" [control]="text" [label]="is.label" [max]="is.max" />
        } @else {
          <app-text-area-row
            [control]="text"
            [hint]="is.hint ?? '请输入'"
            [label]="is.label"
            [lines]="is.lines"
            [max]="is.max"
          />
        }
      </ion-list>
      <div class="actions">
        <ion-button [disabled]="save.busy()" (click)="save()">保存</ion-button>
      </div>
    </ion-content>
  `,
})
export class TextPage {
  private readonly leave = pageLeave();
  private readonly server = inject(Server);
  private readonly userService = inject(UserService);

  protected readonly is = inject(ActivatedRoute).snapshot.data as AccountField;
  protected readonly text = new FormControl('', { nonNullable: true });

  private readonly draft = new EntryDraft(new FormGroup({ text: this.text }));

  constructor() {
    void this.draft.restore(`account ${this.is.field}`);
    effect(() => preset(this.text, this.userService.userInfo()[this.is.field] ?? ''));
  }

  protected readonly save = submission(this.draft, {
    // Which texts are allowed is for the server to say.
    check: async () => true,
    read: (): Partial<UserInfo> => ({ [this.is.field]: this.text.value }),
    send: async (change, options) => {
      const { address, field, sentAs = field } = this.is;
      return (await this.server.post(address, { [sentAs]: change[field] }, options)) && true;
    },
    proof: () =>
      nowTrue(async (change: object, options) => {
        const user = (await this.userService.account(options))?.data;
        return user && hasAll(user, change);
      }),
    taken: (change) => this.userService.change(change),
    next: () => this.leave(),
  });
}
