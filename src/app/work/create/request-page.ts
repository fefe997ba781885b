import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonList } from '@ionic/angular/ion-list';
import { addCircleOutline } from 'ionicons/icons';
import { debounceTime } from 'rxjs';
import { WorkSysType } from '../../core/orders/work-order';
import { FormDraft } from '../../core/sending/form-draft';
import { submission } from '../../core/sending/submission';
import { Server } from '../../core/server/server';
import { UserService } from '../../core/session/user.service';
import { FileUpload } from '../../shared/attachments/file-upload';
import type { CustomFieldData } from '../../shared/custom-fields/custom-field';
import { CustomFieldForm } from '../../shared/custom-fields/custom-field-form';
import { FormCheck } from '../../shared/forms/form-check';
import { SubmitFooter } from '../../shared/forms/submit-footer';
import { PageHeader } from '../../shared/pages/page-header';
import { DateTimeRow } from '../../shared/rows/date-time-row';
import { PickerRow } from '../../shared/rows/picker-row';
import { SelectRow } from '../../shared/rows/select-row';
import { TextAreaRow } from '../../shared/rows/text-area-row';
import { TextRow } from '../../shared/rows/text-row';
import { MachineKindRows } from '../form/machine-kind-rows';
import { SiteRows } from '../form/site-rows';
import { priorities, warrantyModes, zones } from '../form/work-options';
import { WorkSteps } from '../work-steps';
import { AddedWork } from './added-work';
import { type RequestDraft, RequestForm } from './request-form';
import { ServiceRequestRow } from './service-request-row';
import { toWorkRequest } from './to-work-request';

const { MAINTAIN, CONSULT, COMPLAINED } = WorkSysType;

/** What is kept while the app is in the background. */
interface Kept extends RequestDraft {
  customFields: CustomFieldData[];
}

/** Reports a broken machine: a demander his own, a service company one of a demander's. */
@Component({
  selector: 'app-work-add-demander, app-wendro-work-supplement',
  imports: [
    CustomFieldForm,
    DateTimeRow,
    FileUpload,
    IonButton,
    IonContent,
    IonIcon,
    IonList,
    MachineKindRows,
    NgTemplateOutlet,
    PageHeader,
    PickerRow,
    ReactiveFormsModule,
    SelectRow,
    ServiceRequestRow,
    SiteRows,
    SubmitFooter,
    TextAreaRow,
    TextRow,
  ],
  providers: [RequestForm],
  template: `
    @let entered = request.entered();
    @let supplement = request.supplement;
    <ion-header [pageTitle]="supplement ? '补建工单' : '新建工单'" />
    <ion-content>
      <ion-list inset class="form">
        @if (request.choosesDemander) {
          <app-picker-row
            label="委托商名称"
            required
            hint=""
            name="name"
            [control]="fields.demander"
            (pick)="request.openDemanderCorpSelector()"
          />
        }
        <app-text-row
          label="委托单号"
          hint="请输入委托单号"
          [control]="fields.checkWorkCode"
          [required]="request.isOn('WORK_ADD_REQUIRE_CHECK_WORK_CODE')"
        />
        <app-select-row
          label="工单类型"
          required
          hint="请选择工单类型"
          [control]="fields.workType"
          [options]="workTypes()"
          (empty)="request.initWorkType()"
        />
        <app-text-row
          label="设备数量"
          required
          hint="请输入设备数量"
          keyboard="numeric"
          [control]="fields.deviceNum"
          (ionChange)="request.deviceNumChange()"
        />
        <app-text-row
          label="出厂序列号"
          takes="list"
          [control]="fields.serials"
          [hint]="supplement ? '请输入出厂序列号' : '多台设备用逗号隔开'"
          [long]="!!supplement"
          (ionChange)="request.codeChange()"
        >
          @if (supplement) {
            <ion-button
              slot="end"
              fill="clear"
              aria-label="生成序列号"
              (click)="machine.autoCreateSerialPopover($event, true)"
            >
              <ion-icon slot="icon-only" [icon]="addCircleOutline" />
            </ion-button>
          }
        </app-text-row>
        <app-machine-kind-rows [machine]="machine" [plain]="!!supplement" />
        <app-text-area-row
          label="设备描述"
          hint="请输入设备描述"
          [control]="fields.deviceDescription"
          [lines]="2"
        />
        <app-select-row
          label="维保方式"
          hint="请选择维保方式"
          [control]="fields.warrantyMode"
          [options]="warrantyModes"
        />
        <app-picker-row
          label="客户名称"
          required
          hint=""
          name="name"
          [control]="fields.customer"
          (pick)="machine.openCustomCorpSelector()"
        />
        <app-site-rows
          [machine]="machine"
          [needsBranch]="!supplement && request.isOn('WORK_ADD_REQUIRE_DEVICE_BRANCH')"
        />
        <app-text-area-row
          label="详细地址"
          hint="请输入详细地址"
          [control]="fields.address"
          [lines]="supplement ? 3 : 2"
          [required]="!!supplement"
        />
        <app-select-row label="分布" hint="请选择分布" [control]="fields.zone" [options]="zones" />
      </ion-list>

      @if (supplement) {
        <ng-container [ngTemplateOutlet]="faults" />
      }

      <ion-list inset class="form">
        <app-select-row
          label="紧急程度"
          [hint]="supplement ? '请选择工单优先级' : '请选择紧急程度'"
          [control]="fields.priority"
          [options]="priorities"
        />
        <app-date-time-row label="要求完成时间" hint="" [control]="fields.requireSolveTime" />
        <app-service-request-row
          label="服务请求"
          required
          [control]="fields.serviceRequest"
          (pick)="request.openServiceRequestSelector()"
        />
        <app-text-area-row label="解决方案" hint="请输入解决方案" [control]="fields.solution" />
        @if (mayBook()) {
          <app-date-time-row label="预约时间" hint="" [control]="fields.bookTimeEnd" />
        }
        @if (supplement) {
          <app-date-time-row
            label="提单日期"
            required
            hint=""
            [control]="supplement.form.controls.dispatchTime"
          />
          <app-picker-row
            label="服务网点"
            required
            hint=""
            name="branchName"
            [control]="supplement.form.controls.serviceBranch"
            (pick)="supplement.chooseServiceBranch()"
          />
        }
      </ion-list>

      @if (!supplement) {
        <ng-container [ngTemplateOutlet]="faults" />
      }
      <ng-template #faults>
        @if (request.sysType() === MAINTAIN) {
          <ion-list inset class="form">
            <app-date-time-row label="故障时间" hint="" [control]="fields.faultTime" />
            <app-text-row label="故障代码" hint="" [control]="fields.faultCode" />
          </ion-list>
        }
      </ng-template>

      @if (request.isOn('WORK_ADD_NEED_QUOTE')) {
        <ion-list inset class="form">
          <app-text-row
            hint="请输入费用报价"
            keyboard="decimal"
            [control]="fields.basicServiceFee"
            [label]="request.choosesDemander ? '每台设备费用报价' : '费用报价'"
            [max]="11"
            (ionBlur)="request.checkBasicFee()"
          />
        </ion-list>
      }

      <ion-list inset class="form">
        <custom-field [corpId]="entered.demander?.id" [data]="customData()" [formType]="10" />
        <vek-file-upload [formControl]="fields.fileList" />
      </ion-list>
    </ion-content>
    <ion-footer [submit]="submit" />
  `,
})
export class RequestPage {
  private readonly server = inject(Server);
  private readonly check = inject(FormCheck);
  private readonly added = new AddedWork();
  private readonly steps = inject(WorkSteps);
  protected readonly request = inject(RequestForm);
  protected readonly machine = this.request.machine;
  protected readonly fields = this.request.form.controls;
  private readonly customFields = viewChild.required(CustomFieldForm);
  protected readonly customData = signal<CustomFieldData[]>([]);
  private readonly address = this.request.supplement
    ? '/api/wendro/work-finish/engineer/supplement'
    : '/api/wendro/work-request/add';
  private readonly draft = new FormDraft<Kept>(() =>
    this.request.form.dirty
      ? {
          ...this.request.toDraft(),
          customFields: this.customFields().customFieldDataList(),
        }
      : undefined,
  );

  protected readonly workTypes = computed(() =>
    this.request.workTypeList().map(({ id, name }) => ({ value: id, label: name })),
  );
  protected readonly mayBook = computed(() => {
    const sysType = this.request.sysType();
    return sysType !== CONSULT && sysType !== COMPLAINED;
  });
  protected readonly MAINTAIN = MAINTAIN;
  protected readonly addCircleOutline = addCircleOutline;
  protected readonly warrantyModes = warrantyModes;
  protected readonly zones = zones;
  protected readonly priorities = priorities;

  constructor() {
    const { form } = this.request;
    this.request.needs(() => this.customFields().isReady());
    const { contactPhone } = form.controls;
    contactPhone.valueChanges
      .pipe(debounceTime(1000), takeUntilDestroyed())
      .subscribe(
        () =>
          contactPhone.value &&
          contactPhone.valid &&
          this.added.before(form.getRawValue(), { quiet: true }),
      );
    const corpId = inject(UserService).corpId();
    void this.restore(`${inject(ActivatedRoute).routeConfig?.path} ${corpId}`);
  }

  private async restore(name: string): Promise<void> {
    const kept = await this.draft.open(name, { isNew: true });
    if (!kept) return;
    this.customData.set(kept.customFields);
    this.request.restore(kept);
  }

  protected readonly submit = submission(this.draft, {
    check: () => {
      this.request.deviceNumChange();
      return this.check.passes(this.request.form);
    },
    read: () => {
      const { request, fields } = this;
      const fieldData = this.customFields().customFieldDataList();
      const record = toWorkRequest(request.form.getRawValue(), fieldData);
      return {
        ...record,
        ...request.supplement?.toRecord(record, {
          workSysType: request.sysType(),
          serial: this.machine.foundSerial(),
          demanderCorpName: fields.demander.dirty ? fields.demander.value?.name : undefined,
        }),
      };
    },
    send: async (request, options) =>
      (await this.server.post<string>(this.address, request, options))?.data,
    proof: () => this.added,
    taken: () => this.steps.changed(),
    next: (_, workId) =>
      this.steps.showResult(workId, this.request.supplement ? 'supplement' : 'add'),
  });
}
