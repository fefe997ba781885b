import { JsonPipe } from '@angular/common';
import { Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { PageHeader } from '../shared/page-header';
import { WorkSelectorService } from '../work/pickers/work-selector.service';

/** Opens the pickers of the work-order forms and shows what they give back. */
@Component({
  selector: 'app-dev-work-pickers',
  imports: [IonContent, IonItem, IonLabel, IonList, JsonPipe, PageHeader],
  template: `
    <ion-header pageTitle="工单选择控件" />
    <ion-content>
      <ion-list inset>
        @for (picker of pickers; track picker.name) {
          <ion-item button detail (click)="open(picker)">
            <ion-label>{{ picker.name }}</ion-label>
          </ion-item>
        }
      </ion-list>
      <pre class="ion-padding">{{ result() | json }}</pre>
    </ion-content>
  `,
})
export class WorkPickersPage {
  private readonly selectors = inject(WorkSelectorService);
  protected readonly result = signal<unknown>(undefined);

  protected readonly pickers = [
    { name: '地址', open: () => this.selectors.createAddressSelector(false) },
    { name: '地址（可修改）', open: () => this.selectors.createAddressSelector(true) },
    { name: '预约时间', open: () => this.selectors.createBookTimeSelector() },
    { name: '设备类型', open: () => this.selectors.createDeviceClassSelector() },
  ];

  protected async open({ open }: { open: () => Promise<unknown> }): Promise<void> {
    this.result.set(await open());
  }
}
