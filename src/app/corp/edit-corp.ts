import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { pageLeave } from '../core/pages/leave-page';
import { MessageService } from '../core/pages/message.service';
import { onPageOpen } from '../core/pages/page-open';
import { PageRecord } from '../core/records/page-record';
import { publish } from '../core/records/topics';
import { hasAll, nowTrue } from '../core/sending/delivery';
import { submission } from '../core/sending/submission';
import { Server } from '../core/server/server';
import { UserService } from '../core/session/user.service';
import { EntryDraft } from '../shared/forms/entry-draft';
import { FormCheck } from '../shared/forms/form-check';
import { fillIn } from '../shared/forms/preset';
import { SubmitFooter } from '../shared/forms/submit-footer';
import { PageHeader } from '../shared/pages/page-header';
import { RecordLoading } from '../shared/pages/record-loading';
import { areaPath } from '../shared/pickers/area/area';
import { CorpFields } from './corp-fields';
import { corpForm, enteredCorp } from './corp-form';
import { CorpTopics, type CorpRegistry } from './corp-record';
import { CorpService } from './corp.service';

/** Changes what is registered of a corporation, as long as it isn't verified. */
@Component({
  selector: 'app-edit-corp',
  imports: [CorpFields, IonContent, PageHeader, RecordLoading, SubmitFooter],
  template: `
    <ion-header pageTitle="编辑企业信息" />
    <ion-content>
      <app-record-loading [record]="corp" />
      @if (corp.data(); as corp) {
        <app-corp-fields [form]="form" [logoImg]="corp.logoImg" [maxLogoBytes]="10485760" />
      }
    </ion-content>
    @if (corp.data()) {
      <ion-footer [submit]="editSubmit" />
    }
  `,
})
export class EditCorp {
  private readonly leave = pageLeave();
  private readonly server = inject(Server);
  private readonly messages = inject(MessageService);
  private readonly check = inject(FormCheck);
  private readonly corpService = inject(CorpService);
  private readonly userInfo = inject(UserService).userInfo;

  private corpId = '';
  protected readonly corp = new PageRecord(
    (options) => this.corpService.registry(this.corpId, options),
    (corp) => this.fill(corp),
  );
  protected readonly form = corpForm({ isNew: false });
  private readonly draft = new EntryDraft(this.form);

  constructor() {
    onPageOpen(({ corpId = '' }) => {
      this.corpId = corpId;
      void this.draft.restore(`edit corp ${corpId}`);
      void this.corp.open();
    });
  }

  private fill({ logoImg: _stored, staffQty, ...record }: CorpRegistry): void {
    const codes = [record.province, record.city, record.district];
    const cityInfo = areaPath(codes.map((value = '') => ({ value, label: '' })));
    fillIn(this.form, { ...record, cityInfo, staffQty: staffQty ? Number(staffQty) : null });
  }

  protected readonly editSubmit = submission(this.draft, {
    check: async () => !!this.corp.data() && this.check.passes(this.form),
    read: () => {
      const { cityInfo } = this.form.getRawValue();
      return {
        ...enteredCorp(this.form),
        corpId: this.corpId,
        province: cityInfo.provinceCode,
        city: cityInfo.cityCode,
        district: cityInfo.districtCode,
      };
    },
    send: async (corp, options) => {
      const isOwn = this.corp.data()?.regUserId === this.userInfo().userId;
      const address = `/api/uas/corp-registry/${isOwn ? 'updateMy' : 'update'}`;
      return (await this.server.post(address, corp, options)) && true;
    },
    proof: () =>
      nowTrue(async (sent: { corpId: string }, options) => {
        const record = (await this.corpService.registry(sent.corpId, options))?.data;
        return record && hasAll(record, sent);
      }),
    // The corporation may have been verified meanwhile.
    failed: publishCorp,
    taken: publishCorp,
    next: () => {
      void this.messages.presentToast('编辑成功');
      return this.leave();
    },
  });
}

function publishCorp(): void {
  publish(CorpTopics.Info);
  publish(CorpTopics.List);
}
