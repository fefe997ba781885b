import { Component, effect, inject } from '@angular/core';
import { FormControl } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { pageLeave } from '../../core/pages/leave-page';
import { once } from '../../core/pages/once';
import { tryTwice } from '../../core/sending/delivery';
import { Server, type CallOptions } from '../../core/server/server';
import { UserService } from '../../core/session/user.service';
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

  constructor() {
    effect(() => preset(this.text, this.userService.userInfo()[this.is.field] ?? ''));
  }

  /** Which texts are allowed is for the server to say. */
  protected readonly save = once(async () => {
    const { address, field, sentAs = field } = this.is;
    const { value } = this.text;
    const store = (options: CallOptions) => this.server.post(address, { [sentAs]: value }, options);
    if (!(await tryTwice(store, { busy: true }))) return;
    this.userService.change({ [field]: value });
    await this.leave();
  });
}
