import { Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { NavController } from '@ionic/angular/nav-controller';
import type { AttachmentFile } from '../core/files/file';
import { FormValidators } from '../core/forms/form-validators';
import { live } from '../core/forms/live';
import { MessageService } from '../core/pages/message.service';
import { onPageOpen } from '../core/pages/page-open';
import { publish } from '../core/records/topics';
import { submission } from '../core/sending/submission';
import { PhotoGroup } from '../shared/attachments/photo-group';
import { EntryDraft } from '../shared/forms/entry-draft';
import { FormCheck } from '../shared/forms/form-check';
import { SubmitFooter } from '../shared/forms/submit-footer';
import { PageHeader } from '../shared/pages/page-header';
import { SelectRow } from '../shared/rows/select-row';
import { TextAreaRow } from '../shared/rows/text-area-row';
import { selectOptions, WareApplyTopics } from './ware-apply';
import { WareApplyService } from './ware-apply.service';

const { maxLength, required, rule } = FormValidators;

interface Entered {
  status: string | null;
}

/** The pictures that prove what is wrong, by the condition in which the wares arrived. */
const proofs: Record<string, { name: string; why: string; missing: string } | undefined> = {
  2: {
    name: '备件损坏正面照片',
    why: '收货时物料状态为待修，必须上传备件损坏正面照片',
    missing: '物料状态待修时备件损坏正面照片不能为空',
  },
  99: {
    name: '开箱照片',
    why: '收货时物料状态为漏发，必须上传开箱照片',
    missing: '物料状态漏发时开箱照片不能为空',
  },
};

/** The receiver signs for what the warehouse has sent. */
@Component({
  selector: 'app-ware-apply-receive',
  imports: [IonContent, IonList, PageHeader, PhotoGroup, SelectRow, SubmitFooter, TextAreaRow],
  template: `
    <ion-header pageTitle="物料申请收货" />
    <ion-content>
      <ion-list inset class="form">
        <app-select-row
          label="物料状态"
          required
          [control]="form.controls.status"
          [options]="wareStatusList"
        />
        <app-text-area-row
          label="特殊情况描述"
          hint="请输入特殊情况描述，物料状态非良品时必填"
          [control]="form.controls.note"
          [max]="200"
          [required]="!!proof()"
        />
        @if (proof(); as proof) {
          <app-photo-group
            [control]="form.controls.fileList"
            [description]="proof.why"
            [least]="1"
            [name]="proof.name"
          />
        }
      </ion-list>
    </ion-content>
    <ion-footer [submit]="submit" />
  `,
})
export class WareApplyReceive {
  private readonly service = inject(WareApplyService);
  private readonly messages = inject(MessageService);
  private readonly check = inject(FormCheck);
  private readonly nav = inject(NavController);
  private mainId = '';
  private detailIdList = '';

  /** In the order in which a submit names what is missing. */
  protected readonly form = new FormGroup({
    note: new FormControl<string | null>(null, [
      rule('特殊情况描述:为必填项', (note: string | null, { status }: Partial<Entered>) => {
        return !note && !!proofs[status ?? ''];
      }),
      maxLength(200, '特殊情况描述'),
    ]),
    status: new FormControl<string | null>(null, required('物料状态')),
    fileList: new FormControl<AttachmentFile[] | null>(
      null,
      Object.entries(proofs).map(([state, proof]) =>
        rule(
          `${proof?.missing}`,
          (files: AttachmentFile[] | null, { status }: Partial<Entered>) => {
            return !files?.length && status === state;
          },
        ),
      ),
    ),
  });
  private readonly draft = new EntryDraft(this.form);
  protected readonly proof = computed(() => proofs[live(this.form).getRawValue().status ?? '']);
  protected readonly wareStatusList = selectOptions.wareStatusList.map(({ id, name }) => ({
    value: `${id}`,
    label: name,
  }));

  constructor() {
    onPageOpen(({ mainId = '', detailIdList = '' }) => {
      this.mainId = mainId;
      this.detailIdList = detailIdList;
      void this.draft.restore(`receive ${detailIdList}`);
    });
    // With another condition, the errors of the last one no longer hold.
    const { note } = this.form.controls;
    this.form.valueChanges
      .pipe(takeUntilDestroyed())
      .subscribe(() => note.updateValueAndValidity({ onlySelf: true }));
  }

  protected readonly submit = submission(this.draft, {
    check: () => this.check.passes(this.form),
    read: () => {
      const { status, note, fileList } = this.form.getRawValue();
      const ids = this.detailIdList.split(',');
      return {
        status: status ?? '',
        note,
        detailIdList: ids.length > 1 ? ids : ids[0],
        fileIdList: (fileList ?? []).map(({ id }) => id),
        mainId: this.mainId,
      };
    },
    send: (receipt, options) => this.service.receive(receipt, options),
    proof: () => this.service.isReceived(this.mainId),
    // Somebody else may have signed already.
    failed: () => publish(WareApplyTopics.ViewPageChanged),
    taken: () => publish(WareApplyTopics.ViewPageChanged),
    next: ({ mainId: id }) => {
      void this.messages.presentToast('物料收货成功！');
      // In place of this page, so that "back" doesn't lead to the sent form.
      const options = { queryParams: { id }, replaceUrl: true };
      return this.nav.navigateForward('/wms/ware-apply-view', options);
    },
  });
}
