import { Component, computed, inject, viewChild } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonList } from '@ionic/angular/ion-list';
import { addCircleOutline } from 'ionicons/icons';
import { SatisfactionLevel, WorkSysType } from '../../core/orders/work-order';
import { MessageService } from '../../core/pages/message.service';
import { onPageOpen } from '../../core/pages/page-open';
import { FormDraft } from '../../core/sending/form-draft';
import { submission } from '../../core/sending/submission';
import { UserService } from '../../core/session/user.service';
import { FileUpload } from '../../shared/attachments/file-upload';
import { ChoicesRow } from '../../shared/custom-fields/choices-row';
import { CustomFieldForm } from '../../shared/custom-fields/custom-field-form';
import { FormCheck } from '../../shared/forms/form-check';
import { formNeeds } from '../../shared/forms/form-waits';
import { PieceByPiece } from '../../shared/forms/piece-by-piece';
import { SubmitFooter } from '../../shared/forms/submit-footer';
import { PageHeader } from '../../shared/pages/page-header';
import { RecordLoading } from '../../shared/pages/record-loading';
import { DateTimeRow } from '../../shared/rows/date-time-row';
import { yesOrNo } from '../../shared/rows/option';
import { PickerRow } from '../../shared/rows/picker-row';
import { ReadRow } from '../../shared/rows/read-row';
import { SelectRow } from '../../shared/rows/select-row';
import { TextAreaRow } from '../../shared/rows/text-area-row';
import { TextRow } from '../../shared/rows/text-row';
import { MachineKindRows } from '../form/machine-kind-rows';
import { SiteRows } from '../form/site-rows';
import { feesComplete, warrantyModes, zones } from '../form/work-options';
import { listFiles } from '../work-files';
import { isFinished, isMended } from '../work-info';
import { WorkSteps } from '../work-steps';
import { requestText } from '../work-texts';
import { FeesSummary } from './fees-summary';
import { personDays } from './finish-fields';
import { FinishFilesRows } from './finish-files-rows';
import { type FinishDraft, FinishForm } from './finish-form';
import { HelpersRow } from './helpers-row';
import { PartsRows } from './parts-rows';
import { SignatureRow } from './signature-row';

/** The engineer reports what he has done at the site, or mends that report after its check. */
@Component({
  selector: 'app-wendro-work-to-locale-finish, app-work-finish-edit-locale-finish',
  imports: [
    ChoicesRow,
    CustomFieldForm,
    DateTimeRow,
    FeesSummary,
    FileUpload,
    FinishFilesRows,
    FormsModule,
    HelpersRow,
    IonButton,
    IonContent,
    IonIcon,
    IonList,
    MachineKindRows,
    PageHeader,
    PartsRows,
    PickerRow,
    ReadRow,
    RecordLoading,
    SelectRow,
    SignatureRow,
    SiteRows,
    SubmitFooter,
    TextAreaRow,
    TextRow,
  ],
  providers: [FinishForm],
  template: `
    @let isEdit = finish.isEdit;
    <ion-header [pageTitle]="isEdit ? '编辑完成信息' : '服务完成'" />
    <ion-content>
      <app-record-loading [record]="finish.record" />
      @if (finish.work(); as work) {
        @let entered = finish.entered();
        @let isDeviceWork = finish.isDeviceWork();
        @let isMaintenance = work.workSysType === MAINTAIN;
        <ion-list inset class="form">
          @if (isEdit) {
            <app-read-row label="委托单号" [value]="work.checkWorkCode" />
          }
          <app-read-row label="工单类型" [value]="work.workTypeName" />
          <app-machine-kind-rows
            [machine]="machine"
            [needsClass]="isDeviceWork"
            [needsModel]="
              finish.isRequire('FINISH_REQUIRE_BRAND') || finish.isRequire('FINISH_REQUIRE_MODEL')
            "
            [needsSpecification]="finish.isRequire('FINISH_REQUIRE_SPECIFICATION')"
          />
          <app-text-row
            label="出厂序列号"
            takes="list"
            long
            hint="请输入出厂序列号"
            [control]="fields.serials"
            [required]="isDeviceWork"
            (ionChange)="finish.codeChange()"
          >
            <ion-button
              slot="end"
              fill="clear"
              aria-label="生成序列号"
              (click)="machine.autoCreateSerialPopover($event)"
            >
              <ion-icon slot="icon-only" [icon]="addCircleOutline" />
            </ion-button>
          </app-text-row>
          @if (!isEdit) {
            <app-text-area-row
              label="设备描述"
              hint="请输入设备描述"
              [control]="fields.deviceDescription"
              [lines]="2"
            />
          }
          <app-select-row
            label="维保方式"
            hint="请选择维保方式"
            [control]="fields.warrantyMode"
            [dialog]="isEdit"
            [options]="warrantyModes"
          />
          @if (displayManDay()) {
            <app-text-row
              label="人天"
              required
              hint="请输入人天"
              keyboard="decimal"
              [control]="fields.manDay"
            />
          }
        </ion-list>

        <ion-list inset class="form">
          <app-read-row label="客户名称" [value]="entered.customer?.name" />
          <app-site-rows [machine]="machine" />
          <app-text-area-row
            label="详细地址"
            required
            hint="请输入详细地址"
            [control]="fields.address"
          />
          @if (pieces.drawn() > 1) {
            <app-select-row
              label="分布"
              hint="请选择分布"
              [control]="fields.zone"
              [dialog]="isEdit"
              [options]="zones"
              [required]="isDeviceWork"
            />
          }
        </ion-list>
        @if (pieces.drawn() > 1) {
          <ion-list inset class="form">
            <app-read-row label="服务请求" long [value]="request()" />
            <app-read-row label="服务模式" [value]="work.serviceModeName" />
            <app-date-time-row
              label="服务开始时间"
              required
              hint="请选择服务开始时间"
              [control]="fields.startTime"
            />
            <app-date-time-row
              required
              [control]="fields.endTime"
              [hint]="'请选择' + endTime"
              [label]="endTime"
            />
          </ion-list>

          <ion-list inset class="form">
            <app-helpers-row [control]="fields.helpers" [fromCompany]="isEdit" [work]="work" />
            <app-text-row
              label="外部协同人员"
              hint="多个用逗号隔开"
              [control]="fields.helpNames"
              (ionBlur)="finish.helpNamesChange()"
            />
            <app-choices-row
              label="服务项目"
              [control]="fields.serviceItem"
              [options]="finish.serviceItemList()"
              [required]="finish.isOn('FINISH_REQUIRE_SERVICE_ITEM')"
              (click)="finish.serviceItemList().length || finish.loadServiceItems({ busy: true })"
            />
            @if (isMaintenance) {
              <app-read-row label="故障代码" [value]="work.faultCode" />
            }
            @if (isEdit) {
              <app-fees-summary
                [control]="fields.fees"
                [entered]="entered.fees"
                [workSysType]="work.workSysType"
              />
              <app-select-row
                label="费用录入完成"
                required
                [control]="fields.workFeeStatus"
                [options]="feesComplete"
              />
            }
          </ion-list>
        }
        @if (pieces.drawn() > 2) {
          @if (isMaintenance) {
            <app-parts-rows [work]="work" />
          }
          <ion-list inset class="form">
            <app-read-row label="单程公里数" [value]="work.kilometers" />
            <app-text-row
              label="总公里数"
              hint="请输入总公里数"
              keyboard="decimal"
              [control]="fields.totalKilometers"
              [required]="finish.isOn('GO_REQUIRE_KMS')"
            />
            <app-select-row
              label="是否解决"
              required
              [control]="fields.solved"
              [options]="yesOrNo"
            />
            <app-text-area-row
              label="服务情况"
              required
              hint=""
              [control]="fields.description"
              [max]="500"
            />
          </ion-list>

          <ion-list inset class="form">
            <vek-file-upload disabled itemName="报修附件" [ngModel]="requestFiles()" />
          </ion-list>
        }
        @if (pieces.drawn() > 3) {
          <app-finish-files-rows [files]="finish.files" />

          <ion-list inset class="form">
            <app-signature-row
              [control]="finish.signature.form.controls.status"
              [signature]="finish.signature"
            />
            <app-select-row
              label="客户满意度"
              required
              hint="请选择客户满意度"
              [control]="fields.satisfaction"
              [dialog]="isEdit"
              [options]="satisfactionList"
            />
          </ion-list>
        }
        @if (pieces.drawn() > 4) {
          <ion-list inset class="form">
            @let needsAddress = finish.isOn('FINISH_REQUIRE_FINISH_ADDRESS');
            @if (isEdit && work.finishAddress) {
              <app-read-row
                label="完成地址"
                [required]="needsAddress"
                [value]="work.finishAddress"
              />
            } @else {
              <app-picker-row
                label="完成地址"
                hint=""
                [control]="fields.finishAddress"
                [required]="needsAddress"
                (pick)="finish.openAddressSelector()"
              />
            }
          </ion-list>

          <ion-list inset class="form">
            <custom-field [corpId]="corpId()" [data]="finish.customFields()" [formType]="90" />
          </ion-list>
        }
      }
    </ion-content>
    @if (finish.work()) {
      <ion-footer [submit]="submit" />
    }
  `,
})
export class FinishPage {
  private readonly messages = inject(MessageService);
  private readonly check = inject(FormCheck);
  private readonly steps = inject(WorkSteps);
  protected readonly corpId = inject(UserService).corpId;
  protected readonly finish = inject(FinishForm);
  protected readonly fields = this.finish.form.controls;
  protected readonly machine = this.finish.machine;
  private readonly customFields = viewChild(CustomFieldForm);

  private readonly draft = new FormDraft<FinishDraft>(
    () => this.finish.work() && this.finish.toDraft(this.customFields()?.customFieldDataList()),
  );

  protected readonly request = computed(() => requestText(this.finish.work()));
  protected readonly requestFiles = computed(() => listFiles(this.finish.work()?.fileList));
  protected readonly endTime = this.finish.isEdit ? '服务结束时间' : '服务完成时间';
  protected readonly MAINTAIN = WorkSysType.MAINTAIN;
  protected readonly displayManDay = computed(
    () => this.finish.entered().warrantyMode === personDays,
  );
  protected readonly warrantyModes = warrantyModes;
  protected readonly zones = zones;
  protected readonly yesOrNo = yesOrNo;
  protected readonly feesComplete = feesComplete;
  protected readonly satisfactionList = SatisfactionLevel;
  protected readonly addCircleOutline = addCircleOutline;

  protected readonly pieces = new PieceByPiece(5, () => !!this.finish.work());

  constructor() {
    formNeeds(this.finish.form, async () => !!(await this.customFields()?.isReady()));
    onPageOpen(({ workId = '' }) => {
      // A correction has a draft of its own: that of the first report must not cover what the server has.
      const name = this.finish.isEdit ? 'edited finish' : 'finish';
      void this.finish.open(workId, this.draft.open(`${name} ${workId}`));
    });
  }

  protected readonly submit = submission(this.draft, {
    check: async () => {
      await this.pieces.drawAll();
      const { finish } = this;
      // Marks these fields as well, whichever fails first.
      this.customFields()?.missing();
      if (!(await this.check.isInOrder(finish.form, () => finish.failing()))) return false;
      // Only now it is sure which fields there are.
      const missing = this.customFields()?.missing();
      if (missing) void this.messages.presentToast(missing);
      if (missing) return false;
      const questions = finish.questions().map((text) => () => text);
      return this.check.isConfirmed(finish.form, questions);
    },
    read: () => {
      const { finishAddress } = this.fields;
      // From now on it no longer follows the phone: the form would look changed since.
      if (finishAddress.value) finishAddress.markAsDirty();
      return this.finish.toRecord(this.customFields()?.customFieldDataList() ?? []);
    },
    send: (record, options) =>
      this.steps.send(
        `/api/wendro/work-finish/${this.finish.isEdit ? 'update' : 'engineer'}/locale/finish`,
        record,
        options,
      ),
    // Parts that are entered beside the form stand in the order's history too.
    proof: () => this.steps.proof(this.finish.workId, this.finish.isEdit ? isMended : isFinished),
    taken: () => this.finish.signature.keepForNextTime(),
    next: ({ workId }) => {
      if (!this.finish.isEdit) return this.steps.showResult(workId, 'finish');
      void this.messages.presentToast('编辑成功！');
      return this.steps.showWork(workId);
    },
  });
}
