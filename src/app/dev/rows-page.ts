import { Component, inject } from '@angular/core';
import { NonNullableFormBuilder } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonList } from '@ionic/angular/ion-list';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { scanOutline } from 'ionicons/icons';
import { FormValidators } from '../core/forms/form-validators';
import { MessageService } from '../core/pages/message.service';
import { PageHeader } from '../shared/pages/page-header';
import { DateTimeRow } from '../shared/rows/date-time-row';
import { PickerRow } from '../shared/rows/picker-row';
import { SelectRow } from '../shared/rows/select-row';
import { TextAreaRow } from '../shared/rows/text-area-row';
import { TextRow } from '../shared/rows/text-row';
import { TickRow } from '../shared/rows/tick-row';

const { maxLengthByByte, phoneOrMobile, required } = FormValidators;
const branches = ['江南农商银行', '下沙高教园区支行离行式自助服务区'];

/** All rows of a form. */
@Component({
  selector: 'app-rows-page',
  imports: [
    DateTimeRow,
    IonButton,
    IonContent,
    IonFooter,
    IonIcon,
    IonList,
    IonToolbar,
    PageHeader,
    PickerRow,
    SelectRow,
    TextAreaRow,
    TextRow,
    TickRow,
  ],
  template: `
    <ion-header pageTitle="表单" />
    <ion-content>
      <ion-list inset class="form">
        <app-text-row label="故障代码" hint="请输入故障代码" [control]="fields.faultCode" />
        <app-text-row label="出厂序列号" [control]="fields.serial">
          <ion-button slot="end" fill="clear" aria-label="扫描" (click)="scan()">
            <ion-icon slot="icon-only" [icon]="scanOutline" />
          </ion-button>
        </app-text-row>
        <app-text-row label="联系人" required [control]="fields.contact" />
        <app-text-row label="联系电话" required keyboard="tel" [control]="fields.phone" />
        <app-text-row label="委托商" [control]="fields.demander" />
        <app-select-row
          label="紧急程度"
          required
          [control]="fields.priority"
          [options]="priorities"
        />
        <app-select-row
          label="维保方式"
          dialog
          [control]="fields.warranty"
          [options]="warranties"
        />
        <app-select-row label="子类型" required [control]="fields.subType" [options]="[]" />
        <app-picker-row label="设备网点" required [control]="fields.branch" (pick)="pickBranch()" />
        <app-date-time-row label="要求完成时间" required [control]="fields.solveTime" />
        <app-date-time-row label="到货日期" presentation="date" [control]="fields.arrival" />
        <app-tick-row label="同时巡检" [control]="fields.inspects" />
        <app-text-area-row label="解决方案" required [control]="fields.solution" [max]="100" />
        <app-text-area-row label="备注" bytes [control]="fields.note" [lines]="2" [max]="50" />
      </ion-list>
    </ion-content>
    <ion-footer>
      <ion-toolbar>
        <div class="actions">
          <ion-button fill="outline" (click)="form.reset()">重置</ion-button>
          <ion-button (click)="submit()">提交</ion-button>
        </div>
      </ion-toolbar>
    </ion-footer>
  `,
})
export class RowsPage {
  private readonly messages = inject(MessageService);
  protected readonly scanOutline = scanOutline;
  protected readonly priorities = ['一般', '紧急'].map((label, value) => ({ value, label }));
  protected readonly warranties = ['保内', '保外'].map((label) => ({ value: label, label }));

  protected readonly form = inject(NonNullableFormBuilder).group({
    faultCode: '',
    serial: 'HX6820A2403917',
    contact: ['', required('联系人')],
    phone: ['', [required('联系电话'), phoneOrMobile('联系电话')]],
    demander: { value: '江南农商银行', disabled: true },
    priority: [1, required('紧急程度')],
    warranty: '',
    subType: '',
    branch: ['', required('设备网点')],
    solveTime: ['2026-07-14 14:00:00.0', required('要求完成时间')],
    arrival: '',
    inspects: true,
    solution: ['', required('解决方案')],
    note: ['', maxLengthByByte(50, '备注')],
  });
  protected readonly fields = this.form.controls;

  protected scan(): void {
    this.fields.serial.setValue('HX6820A2403918');
  }

  protected pickBranch(): void {
    const { branch } = this.fields;
    branch.setValue(branches[branches.indexOf(branch.value) + 1] ?? '');
  }

  protected submit(): void {
    void this.messages.presentToast(FormValidators.getErrorExplain(this.form) ?? '已提交');
  }
}
