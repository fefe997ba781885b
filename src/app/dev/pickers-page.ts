import { JsonPipe } from '@angular/common';
import { Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { Overlays } from '../core/overlays';
import { UserService } from '../core/user.service';
import { PageHeader } from '../shared/page-header';
import { CorpUserPicker } from '../shared/pickers/corp-user-picker';
import { EngineerPicker } from '../shared/pickers/engineer-picker';
import { ServiceBranchPicker } from '../shared/pickers/service-branch-picker';

/** Opens the shared pickers and shows what they give back. */
@Component({
  selector: 'app-dev-pickers',
  imports: [IonContent, IonItem, IonLabel, IonList, JsonPipe, PageHeader],
  template: `
    <ion-header pageTitle="选择控件" />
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
export class PickersPage {
  private readonly overlays = inject(Overlays);
  private readonly user = inject(UserService);
  protected readonly result = signal<unknown>(undefined);

  protected readonly pickers = [
    {
      name: '服务网点',
      open: () =>
        this.overlays.openModal(ServiceBranchPicker, {
          serviceCorp: this.user.currentCorp().corpId,
          selectedServiceBranch: { branchId: '31', branchName: '杭州城东服务站' },
        }),
    },
    {
      name: '工程师',
      open: () =>
        this.overlays.openModal(EngineerPicker, {
          forAll: '1',
          engineers: [{ userId: '1002', userName: '陈志强' }],
          exceptEngineerIds: ['1001'],
        }),
    },
    {
      name: '人员',
      open: () => this.overlays.openModal(CorpUserPicker),
    },
  ];

  protected async open({ open }: { open: () => Promise<unknown> }): Promise<void> {
    this.result.set(await open());
  }
}
