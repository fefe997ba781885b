import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { NavController } from '@ionic/angular/nav-controller';
import { MessageService } from '../../core/pages/message.service';
import { once } from '../../core/pages/once';
import { onPageOpen } from '../../core/pages/page-open';
import { newIn } from '../../core/sending/delivery';
import { submission } from '../../core/sending/submission';
import { Server, type CallOptions } from '../../core/server/server';
import { FormCheck } from '../../shared/forms/form-check';
import { SubmitFooter } from '../../shared/forms/submit-footer';
import { PageHeader } from '../../shared/pages/page-header';
import { DateTimeRow } from '../../shared/rows/date-time-row';
import { yesOrNo } from '../../shared/rows/option';
import { PickerRow } from '../../shared/rows/picker-row';
import { ReadRow } from '../../shared/rows/read-row';
import { SelectRow } from '../../shared/rows/select-row';
import { TextAreaRow } from '../../shared/rows/text-area-row';
import { askBefore } from '../frame/ask-before';
import { CaseService } from '../frame/case.service';
import { CaseFormRows } from './case-form-rows';
import { arrivedAtOnce } from './case-rules';
import { CaseSteps, root } from './case-steps';
import { newCaseFailure, toCaseAddRequest, type CaseAddRequest } from './new-case';
import { NewCaseForm } from './new-case-form';

/** What the server says to a CASE before it is made. */
interface CaseCheckResult {
  checkCode?: string;
  checkMsg?: string;
}

/** Opens a CASE: by itself, or for the repair request of a work order. */
@Component({
  selector: 'app-kl-case-add',
  imports: [
    CaseFormRows,
    DateTimeRow,
    IonContent,
    IonList,
    PageHeader,
    PickerRow,
    ReadRow,
    SelectRow,
    SubmitFooter,
    TextAreaRow,
  ],
  template: `
    @let fields = form.fields;
    @let entered = form.entered();
    <ion-header pageTitle="新建CASE" />
    <ion-content>
      <ion-list inset class="form">
        <app-picker-row
          label="服务站"
          required
          [control]="fields.serviceBranch"
          [text]="entered.serviceBranchName ?? ''"
          (pick)="openServiceBranchSelector()"
        />
        <app-case-form-rows of="site" [form]="form" />
        <app-case-form-rows of="type" [form]="form" />
      </ion-list>

      <ion-list inset class="form">
        <app-case-form-rows of="machines" [form]="form" />
        @if (form.mayChooseWarranty()) {
          <app-select-row
            label="保修情况"
            [control]="fields.warrantyName"
            [options]="form.warrantyNameList()"
          />
        } @else {
          <app-read-row label="保修情况" [value]="form.warrantyNameList().at(0)?.label" />
        }
      </ion-list>

      <ion-list inset class="form">
        <app-select-row
          label="是否预约"
          required
          [control]="fields.ifBook"
          [options]="yesOrNo"
          (changed)="form.ifBookChange()"
        />
        <app-date-time-row
          label="预约时间"
          [control]="fields.bookTime"
          [required]="entered.ifBook === 'Y'"
        />
        <app-case-form-rows of="times" [form]="form" />
        @if (entered.traffic === 'H') {
          <app-date-time-row label="实际到达时间" required [control]="fields.signTime" />
        }
      </ion-list>

      <ion-list inset class="form">
        <app-case-form-rows of="software" [form]="form" />
      </ion-list>

      <ion-list inset class="form">
        <app-read-row label="工程师" [value]="entered.engineerName" />
        <app-picker-row
          label="协同工程师"
          [control]="fields.engineers"
          [text]="entered.engineerNames ?? ''"
          (pick)="form.openEngineerSelector()"
        />
        <app-text-area-row
          label="报修内容"
          required
          hint="请输入报修内容"
          [control]="fields.serviceRequest"
        />
      </ion-list>
    </ion-content>
    <ion-footer [submit]="caseSubmit" />
  `,
})
export class CaseAdd {
  private readonly server = inject(Server);
  private readonly messages = inject(MessageService);
  private readonly check = inject(FormCheck);
  private readonly nav = inject(NavController);
  private readonly steps = inject(CaseSteps);
  private readonly caseService = inject(CaseService);

  protected readonly form = new NewCaseForm();
  protected readonly yesOrNo = yesOrNo;

  constructor() {
    onPageOpen(({ workOrderId }) => this.form.open(workOrderId));
  }

  protected readonly openServiceBranchSelector = once(() => this.form.openServiceBranchSelector());

  protected readonly caseSubmit = submission(this.form.draft, {
    check: async () => {
      const { form } = this.form;
      if (!(await this.check.passes(form))) return false;
      const failure = newCaseFailure(this.form.values);
      if (failure) this.form.refuse(failure);
      else form.patchValue(arrivedAtOnce(this.form.values));
      return !failure;
    },
    read: () => toCaseAddRequest(this.form.values),
    confirm: (request) => this.checkAddCaseForm(request),
    send: (request, options) => this.steps.send(`${root}/addCaseSubmit`, request, options),
    proof: () =>
      newIn(
        (request: CaseAddRequest, options) => this.casesLike(request, options),
        ({ workCode }) => workCode ?? '',
        (row, { deviceBranchName, serials, serviceRequest }) =>
          row.deviceBranchName === deviceBranchName &&
          (row.serial ?? '') === (serials ?? '') &&
          row.serviceRequest === serviceRequest,
      ),
    next: () => {
      void this.messages.presentToast('新建CASE成功！');
      return this.nav.navigateBack('/home/wendro');
    },
  });

  /** Asks the server about the machines: of each there is one open CASE of a type. */
  private async checkAddCaseForm(request: CaseAddRequest): Promise<boolean> {
    const { workType, modelId, serials } = request;
    const machines = { deviceModel: modelId?.trim(), serial: serials?.trim() };
    if (!machines.deviceModel || !machines.serial) return true;

    const url = '/api/wendro/kl/atmcase/ifExistSameMachineCase';
    const same = await this.ask(url, { workType, ...machines });
    if (!same) return false;
    if (same.checkCode?.includes('isExistSameMachineCase')) {
      const { checkMsg = '' } = same;
      void this.messages.presentToast(
        `设备${checkMsg}已经存在同一类型的开启状态的CASE，不允许再建立CASE！`,
      );
      return false;
    }

    const status = await this.ask('/api/wendro/kl/work-baseinfo/checkDeviceStatus', machines);
    if (status?.checkCode !== '2') return !!status;
    return this.messages.presentConfirm(`${status.checkMsg ?? ''}\n是否继续建立CASE？`);
  }

  private ask(url: string, body: object): Promise<CaseCheckResult | undefined> {
    const answer = askBefore<CaseCheckResult>({}, (options) =>
      this.server.post(url, body, options),
    );
    return this.messages.loadingWhile(answer);
  }

  private async casesLike({ customId, workType }: CaseAddRequest, options: CallOptions) {
    const query = { customId: customId ?? '', workType: workType ?? '', pageNum: 1, pageSize: 20 };
    const reply = await this.caseService.queryCase(query, options);
    return reply && (reply.data?.list ?? []);
  }
}
