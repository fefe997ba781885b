import { Component, effect, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { pageLeave } from '../core/pages/leave-page';
import { MessageService } from '../core/pages/message.service';
import { publish } from '../core/records/topics';
import { newIn } from '../core/sending/delivery';
import { submission } from '../core/sending/submission';
import { Server } from '../core/server/server';
import { EntryDraft } from '../shared/forms/entry-draft';
import { FormCheck } from '../shared/forms/form-check';
import { SubmitFooter } from '../shared/forms/submit-footer';
import { PageHeader } from '../shared/pages/page-header';
import { areaCode } from '../shared/pickers/area/area';
import { ReadRow } from '../shared/rows/read-row';
import { TextRow } from '../shared/rows/text-row';
import { CorpFields } from './corp-fields';
import { corpForm, enteredCorp } from './corp-form';
import { CorpTopics } from './corp-record';
import { CorpService } from './corp.service';

/** Registers a corporation of the user's own. */
@Component({
  selector: 'app-corp-registry',
  imports: [CorpFields, IonContent, PageHeader, ReadRow, SubmitFooter, TextRow],
  template: `
    <ion-header pageTitle="注册企业" />
    <ion-content>
      <app-corp-fields [form]="form">
        @if (certifiedName(); as name) {
          <app-read-row label="我的真实姓名" required [value]="name" />
        } @else {
          <app-text-row
            label="我的真实姓名"
            required
            hint="请填写您的真实姓名"
            [control]="form.controls.regUserName"
          />
        }
      </app-corp-fields>
    </ion-content>
    <ion-footer [submit]="registrySubmit" />
  `,
})
export class RegisterCorp {
  private readonly leave = pageLeave();
  private readonly server = inject(Server);
  private readonly messages = inject(MessageService);
  private readonly check = inject(FormCheck);
  private readonly corpService = inject(CorpService);

  protected readonly certifiedName = this.corpService.certifiedName;
  protected readonly form = corpForm({ isNew: true });
  private readonly draft = new EntryDraft(this.form);

  constructor() {
    void this.draft.restore('corp-registry', { isNew: true });
    effect(() => {
      const { regUserName } = this.form.controls;
      if (!this.certifiedName()) return;
      regUserName.setValue(this.certifiedName());
      // A certified name isn't typed, and the field's checks are for what is.
      regUserName.disable();
    });
  }

  protected readonly registrySubmit = submission(this.draft, {
    check: () => this.check.passes(this.form),
    read: () => {
      const { cityInfo, regUserName } = this.form.getRawValue();
      return { ...enteredCorp(this.form), district: areaCode(cityInfo), regUserName };
    },
    send: async (corp, options) => {
      const publicKey = await this.corpService.publicKey();
      const body = { ...corp, publicKey };
      return (
        publicKey && (await this.server.post('/api/uas/corp-registry/add', body, options)) && true
      );
    },
    proof: () =>
      newIn(
        async (_: { corpName: string }, options) => (await this.corpService.list(options))?.data,
        ({ corpId }) => corpId,
        ({ corpName }, sent) => corpName === sent.corpName,
      ),
    taken: () => publish(CorpTopics.List),
    next: () => {
      void this.messages.presentToast('注册成功！');
      return this.leave();
    },
  });
}
