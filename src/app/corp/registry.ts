import { Component, effect, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { pageLeave } from '../core/leave-page';
import { MessageService } from '../core/message.service';
import { once } from '../core/once';
import { Server } from '../core/server';
import { publish } from '../core/topics';
import { EntryDraft } from '../shared/entry-draft';
import { FormCheck } from '../shared/form-check';
import { PageHeader } from '../shared/page-header';
import { areaCode } from '../shared/pickers/area/area';
import { ReadRow } from '../shared/rows/read-row';
import { TextRow } from '../shared/rows/text-row';
import { SubmitFooter } from '../shared/submit-footer';
import { CorpFields } from './corp-fields';
import { corpForm } from './corp-form';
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
export class Registry {
  private readonly leave = pageLeave();
  private readonly server = inject(Server);
  private readonly messages = inject(MessageService);
  private readonly check = inject(FormCheck);
  private readonly corpService = inject(CorpService);

  protected readonly certifiedName = this.corpService.certifiedName;
  protected readonly form = corpForm({ isNew: true });
  private readonly draft = new EntryDraft(this.form);

  constructor() {
    void this.draft.restore('corp-registry');
    effect(() => {
      const { regUserName } = this.form.controls;
      if (!this.certifiedName()) return;
      regUserName.setValue(this.certifiedName());
      // Its checks are for what is typed.
      regUserName.disable();
    });
  }

  protected readonly registrySubmit = once(async () => {
    if (!(await this.check.passes(this.form))) return;
    const publicKey = await this.corpService.publicKey();
    if (publicKey) await this.doSubmit(publicKey);
  });

  private async doSubmit(publicKey: string): Promise<void> {
    const entered = this.form.getRawValue();
    const body = {
      corpName: entered.corpName,
      shortName: entered.shortName,
      district: areaCode(entered.cityInfo),
      address: entered.address,
      telephone: entered.telephone,
      industry: entered.industry,
      business: entered.business,
      staffQty: entered.staffQty,
      regUserName: entered.regUserName,
      website: entered.website,
      logoImg: entered.logoImg || undefined,
      publicKey,
    };
    const adding = this.server.post<unknown>('/api/uas/corp-registry/add', body, {
      busy: true,
      found: () => this.findAdded(entered.corpName),
    });
    if (!(await this.draft.sent(adding))) return;
    void this.messages.presentToast('注册成功！');
    publish(CorpTopics.List);
    await this.leave();
  }

  private async findAdded(name: string): Promise<true | null | undefined> {
    const reply = await this.corpService.list();
    return reply && (reply.data.some(({ corpName }) => corpName === name) || null);
  }
}
