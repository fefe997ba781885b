import { Component, computed, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonNote } from '@ionic/angular/ion-note';
import { NavController } from '@ionic/angular/nav-controller';
import { createOutline } from 'ionicons/icons';
import { once } from '../../core/pages/once';
import { Overlays } from '../../core/pages/overlays';
import { onPageOpen } from '../../core/pages/page-open';
import { PieceByPiece } from '../../shared/forms/piece-by-piece';
import { SubmitFooter } from '../../shared/forms/submit-footer';
import { PageHeader } from '../../shared/pages/page-header';
import { RecordLoading } from '../../shared/pages/record-loading';
import { DateTimeRow } from '../../shared/rows/date-time-row';
import { yesOrNo } from '../../shared/rows/option';
import { ReadRow } from '../../shared/rows/read-row';
import { SelectRow } from '../../shared/rows/select-row';
import { TextAreaRow } from '../../shared/rows/text-area-row';
import { TextRow } from '../../shared/rows/text-row';
import { pickEscort } from '../case-steps/escort';
import { CasePhotos } from '../frame/case-photos';
import { KlSelectorService } from '../frame/kl-selector.service';
import { optionsOf } from '../frame/options';
import { CloseForm } from './close-form';
import { CloseSubmission } from './close-submission';
import { MachineAnswers } from './machine-answers';
import { MachineRows } from './machine-rows';

/** The engineer closes a CASE. */
@Component({
  selector: 'app-case-finish',
  imports: [
    CasePhotos,
    DateTimeRow,
    IonButton,
    IonContent,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonNote,
    MachineAnswers,
    MachineRows,
    PageHeader,
    ReadRow,
    RecordLoading,
    SelectRow,
    SubmitFooter,
    TextAreaRow,
    TextRow,
  ],
  providers: [CloseSubmission, CloseForm],
  template: `
    <ion-header pageTitle="关闭CASE" />
    <ion-content>
      <app-record-loading [record]="closing.record" />
      @if (closing.caseDto()) {
        @let asks = closing.asks();
        @let entered = closing.entered();
        @let machines = closing.machinePropertyList();
        @let hasDevicePhotos = entered.needOrvbImage === '是' || !closing.devicePhotos.isEmpty();
        @if (asks.needOrvbImage || hasDevicePhotos) {
          <ion-list inset class="form">
            @if (asks.needOrvbImage) {
              <app-select-row
                label="银行是否要求上传设备照片"
                required
                [control]="fields.needOrvbImage"
                [options]="yesOrNoInWords"
              />
            }
            @if (hasDevicePhotos) {
              <app-machine-rows heading="设备照片">
                @for (terminal of closing.devicePhotos.names(); track terminal) {
                  <app-case-photos
                    store="device"
                    [about]="{ workCode: closing.workCode, deviceCode: terminal }"
                    [control]="closing.devicePhotos.of(terminal)"
                    [name]="'终端号' + terminal"
                  />
                }
              </app-machine-rows>
            }
          </ion-list>
        }

        @if (asks.ofMachines || closing.showManMade()) {
          <ion-list inset class="form">
            <app-machine-answers />
          </ion-list>
        }
        @if (pieces.drawn() > 1) {
          <ion-list inset class="form">
            <app-text-row
              label="故障代码域"
              hint="请输入故障代码域"
              [control]="fields.faultCode"
              [required]="asks.fault"
            />
            <app-select-row
              label="故障模块"
              dialog
              hint="请选择故障模块"
              [control]="fields.faultModuleId"
              [options]="choices().faultModules"
              [required]="asks.fault"
            />
          </ion-list>

          <ion-list inset class="form">
            <app-date-time-row
              label="实际出发时间"
              required
              hint="请选择实际出发时间"
              [control]="fields.goTime"
            />
            <app-date-time-row
              label="实际到达时间"
              required
              hint="请选择实际到达时间"
              [control]="fields.signTime"
            />
            <app-date-time-row
              label="开始维护时间"
              required
              hint="请选择开始维护时间"
              [control]="fields.startTime"
            />
            <app-date-time-row
              label="实际完成时间"
              required
              hint="请选择实际完成时间"
              [control]="fields.endTime"
            />
          </ion-list>

          <ion-list inset class="form">
            @if (asks.reader) {
              <ion-item button [detail]="false" (click)="editContactLessIc()">
                <ion-label class="required">安装非接触式读卡器</ion-label>
                <ion-icon slot="end" color="primary" [icon]="createOutline" />
              </ion-item>
            }
            <app-text-area-row
              label="报修内容"
              hint="请输入报修内容"
              [control]="fields.serviceRequest"
            />
          </ion-list>
        }

        @if (pieces.drawn() > 2) {
          <ion-list inset class="form">
            @if (asks.isOrvbCase) {
              <app-text-row
                class="noted"
                long
                hint="格式如：012345678"
                label="行方陪同人员统一认证号
(OrvbPM必填)"
                [control]="fields.escort"
              />
            }
            <app-text-row
              label="行方陪同人员"
              required
              long
              hint="请输入行方陪同人员"
              [control]="fields.escortName"
            >
              <ion-button slot="end" fill="clear" (click)="chooseEscortName()">快捷选择</ion-button>
            </app-text-row>
            <app-text-row
              label="行方陪同人员
联系方式"
              required
              long
              hint="请输入联系方式"
              keyboard="tel"
              [control]="fields.escortPhone"
            />
          </ion-list>

          <ion-list inset class="form">
            <app-read-row
              class="noted"
              label="是否跟单
(安装单/维护单/PM单)"
              [value]="entered.traceRequired"
            />
            @if (traceRules().length) {
              <app-select-row
                class="due"
                required
                dialog
                hint="请选择跟单分类"
                [control]="fields.traceRule"
                [label]="asks.traceRules === '是' ? '跟单分类' : '不跟单分类'"
                [options]="traceRules()"
              />
              <app-text-area-row
                label="其他分类"
                required
                bytes
                hint="请输入其他分类"
                [control]="fields.otherTraceRule"
              />
            }
          </ion-list>
        }

        @if (pieces.drawn() > 3) {
          <ion-list inset class="form">
            <app-select-row
              label="处理结果(Orvb必填)"
              dialog
              hint="请选择处理结果"
              [control]="fields.dealResultId"
              [options]="choices().dealResults"
            />
            @if (asks.unRelatedNote) {
              <app-text-area-row
                label="未关联工单说明"
                required
                hint="请输入未关联工单说明"
                [control]="fields.unRelatedNote"
              />
            }
            <app-text-area-row
              label="关闭说明"
              required
              hint="请输入关闭说明"
              [control]="fields.finishNote"
            />
          </ion-list>

          @if (asks.partReplace || closing.ifShowModNote() || asks.orvbParts) {
            <ion-list inset class="form">
              @if (asks.partReplace) {
                @if (closing.work().isPartReplace === 'Y') {
                  <app-read-row label="是否存在备件更换情况" required value="是" />
                } @else {
                  <app-select-row
                    class="due"
                    label="是否存在备件更换情况"
                    required
                    [control]="fields.isPartReplace"
                    [options]="yesOrNo"
                  />
                }
                <ion-item button detail (click)="open('kl-part/list')">
                  <ion-label>查看CASE更换部件</ion-label>
                  <ion-note slot="end" color="primary">查看</ion-note>
                </ion-item>
              }
              @if (closing.ifShowModNote()) {
                <app-text-area-row
                  class="due"
                  label="修改原因"
                  required
                  hint="请输入修改原因"
                  [control]="fields.modNote"
                />
              }
              @if (asks.orvbParts) {
                <ion-item button detail (click)="open('orvb-part/list')">
                  <ion-label>Orvb维修记录</ion-label>
                  <ion-note slot="end" color="primary">查看</ion-note>
                </ion-item>
              }
            </ion-list>
          }
        }

        @if (pieces.drawn() > 4) {
          @if (asks.receipts) {
            <ion-list inset class="form">
              <app-select-row
                label="是否要求上传单据照片"
                required
                [control]="fields.needReceiptPic"
                [options]="yesOrNo"
              />
              @if (entered.needReceiptPic === 'Y' && machines.length) {
                <app-machine-rows heading="单据照片详情">
                  @for (one of machinesByKey(); track one.comKey) {
                    <app-case-photos
                      store="receipt"
                      [about]="{
                        workCode: closing.workCode,
                        deviceModel: one.deviceModel,
                        serial: one.serial,
                      }"
                      [control]="closing.receiptPhotos.of(one.serial)"
                      [name]="'机器:' + one.serial"
                    />
                  }
                </app-machine-rows>
              }
            </ion-list>
          }
        }
      }
    </ion-content>
    @if (closing.caseDto()) {
      <ion-footer [submit]="submit" />
    }
  `,
  styles: `
    :host ::ng-deep .form :is(.label-text, ion-label) {
      white-space: pre-line !important;
    }

    /* The second line of such a label explains the first. */
    :host ::ng-deep .noted :is(.label-text, ion-label) {
      font-size: var(--text-xs);
    }

    :host ::ng-deep .noted :is(.label-text, ion-label)::first-line {
      font-size: var(--text-md);
    }

    /* The form comes filled in: what still keeps it from being sent stands out. */
    :host ::ng-deep :not(.missing) > .form-row > .ng-invalid:not(.has-value),
    .due:not(.missing) ::ng-deep ion-textarea {
      --placeholder-color: var(--state-engineer);
      --placeholder-opacity: 1;
    }

    :host ::ng-deep :not(.missing) > .form-row > .needed,
    .due:not(.missing) ::ng-deep .hint {
      color: var(--state-engineer);
    }
  `,
})
export class ClosePage {
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly selectors = inject(KlSelectorService);
  private readonly submission = inject(CloseSubmission);
  protected readonly closing = inject(CloseForm);
  protected readonly fields = this.closing.form.controls;
  protected readonly pieces = new PieceByPiece(5, () => !!this.closing.caseDto());

  protected readonly choices = computed(() => {
    const { faultModelMap, caseDealMap } = this.closing.caseDto() ?? {};
    return {
      faultModules: optionsOf(faultModelMap),
      dealResults: optionsOf(caseDealMap),
    };
  });
  protected readonly traceRules = computed(() => {
    const rules = this.closing.traceRules.value() ?? [];
    const other = { value: 'other', label: '其他' };
    return rules.length
      ? [...rules.map(({ ruleId, ruleContent }) => ({ value: ruleId, label: ruleContent })), other]
      : [];
  });
  protected readonly machinesByKey = computed(() =>
    this.closing
      .machinePropertyList()
      .map(({ comKey, serial }) => ({ comKey, serial, deviceModel: comKey.split('_')[0] }))
      .sort((one, other) => (one.comKey < other.comKey ? -1 : 1)),
  );

  protected readonly yesOrNo = yesOrNo;
  protected readonly yesOrNoInWords = yesOrNo.map(({ label }) => ({ value: label, label }));
  protected readonly createOutline = createOutline;

  constructor() {
    onPageOpen(({ workCode = '' }) => void this.closing.open(workCode));
  }

  protected readonly editContactLessIc = once(async () => {
    const { ContactlessIc } = await import('./contactless-ic');
    await this.overlays.openModal(ContactlessIc, {
      machinePropertyList: this.closing.machinePropertyList(),
      zModuleICReaderMap: this.closing.caseDto()?.zmoduleICReaderMap,
    });
  });

  protected readonly chooseEscortName = once(() =>
    pickEscort(this.selectors, this.fields, this.closing.caseDto()?.setEScortNameAndPhone),
  );

  protected open(page: string): void {
    const { workCode } = this.closing;
    void this.nav.navigateForward(`/kl/work/${page}`, { queryParams: { workCode } });
  }

  protected readonly submit = once(async () => {
    await this.pieces.drawAll();
    await this.submission.close();
  });
}
