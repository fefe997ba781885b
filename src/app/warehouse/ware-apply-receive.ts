import { Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonList } from '@ionic/angular/ion-list';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import type { AttachmentFile } from '../core/file';
import { firstFailure } from '../core/first-failure';
import { FormValidators } from '../core/form-validators';
import { MessageService } from '../core/message.service';
import { once } from '../core/once';
import { onPageOpen } from '../core/page-open';
import { publish } from '../core/topics';
import { PhotoGroup } from '../shared/attachments/photo-group';
import { PageHeader } from '../shared/page-header';
import { SelectRow } from '../shared/rows/select-row';
import { showFailing } from '../shared/rows/show-failing';
import { TextAreaRow } from '../shared/rows/text-area-row';
import { requiredWhen } from '../work/config/data-config.service';
import { selectOptions, WareApplyTopics } from './ware-apply';
import { WareApplyService } from './ware-apply.service';

const { maxLength, required } = FormValidators;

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
  imports: [
    IonButton,
    IonContent,
    IonFooter,
    IonList,
    IonToolbar,
    PageHeader,
    PhotoGroup,
    SelectRow,
    TextAreaRow,
  ],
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
    <ion-footer>
      <ion-toolbar>
        <div class="actions">
          <ion-button [disabled]="submit.busy()" (click)="submit()">提交</ion-button>
        </div>
      </ion-toolbar>
    </ion-footer>
  `,
})
export class WareApplyReceive {
  private readonly service = inject(WareApplyService);
  private readonly messages = inject(MessageService);
  private readonly nav = inject(NavController);
  private mainId = '';
  private detailIdList = '';

  private readonly status = new FormControl<string | null>(null, required('物料状态'));
  private readonly chosenStatus = toSignal(this.status.valueChanges);
  protected readonly proof = computed(() => proofs[this.chosenStatus() ?? '']);

  /** In the order in which a submit names what is missing. */
  protected readonly form = new FormGroup({
    note: new FormControl<string | null>(null, [
      requiredWhen(() => !!this.proof(), '特殊情况描述'),
      maxLength(200, '特殊情况描述'),
    ]),
    status: this.status,
    fileList: new FormControl<AttachmentFile[] | null>(null),
  });
  protected readonly wareStatusList = selectOptions.wareStatusList.map(({ id, name }) => ({
    value: `${id}`,
    label: name,
  }));

  constructor() {
    onPageOpen(({ mainId = '', detailIdList = '' }) => {
      this.mainId = mainId;
      this.detailIdList = detailIdList;
      this.form.reset();
    });
    const { note } = this.form.controls;
    this.status.valueChanges
      .pipe(takeUntilDestroyed())
      .subscribe(() => note.updateValueAndValidity());
  }

  protected readonly submit = once(async () => {
    const { status, note, fileList } = this.form.getRawValue();
    const failure = firstFailure([
      () => FormValidators.getErrorExplain(this.form),
      () => !fileList?.length && this.proof()?.missing,
    ]);
    if (failure) {
      showFailing(this.form);
      return this.messages.presentToast(failure);
    }

    const { mainId } = this;
    const ids = this.detailIdList.split(',');
    const reply = await this.service.receive({
      status: status ?? '',
      note,
      detailIdList: ids.length > 1 ? ids : ids[0],
      fileIdList: (fileList ?? []).map(({ id }) => id),
      mainId,
    });
    if (!reply) return;
    void this.messages.presentToast('物料收货成功！');
    publish(WareApplyTopics.ViewPageChanged);
    // In place of this page, so that "back" doesn't lead to the sent form.
    await this.nav.navigateForward('/wms/ware-apply-view', {
      queryParams: { id: mainId },
      replaceUrl: true,
    });
  });
}
