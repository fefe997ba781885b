import { CurrencyPipe } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import type { FormControl } from '@angular/forms';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { createOutline } from 'ionicons/icons';
import { WorkFeeName, WorkSysType } from '../../core/orders/work-order';
import { once } from '../../core/pages/once';
import { Overlays } from '../../core/pages/overlays';
import { ReadRow } from '../../shared/rows/read-row';
import type { EnteredFees } from '../parts-fees/fee-rows';

/** What the order costs; entered in a dialog. */
@Component({
  selector: 'app-fees-summary',
  imports: [CurrencyPipe, IonIcon, IonItem, IonLabel, ReadRow],
  template: `
    <ion-item button [detail]="false" (click)="editWorkFee()">
      <ion-label>工单费用</ion-label>
      <ion-icon slot="end" color="primary" [icon]="createOutline" />
    </ion-item>
    @for (fee of fees(); track $index) {
      <app-read-row
        [label]="fee.name"
        [value]="fee.amount | currency: 'CNY' : 'symbol-narrow' : '1.0-2'"
      />
    }
  `,
})
export class FeesSummary {
  private readonly overlays = inject(Overlays);
  readonly control = input.required<FormControl<EnteredFees | null>>();
  readonly entered = input.required<EnteredFees | null>();
  readonly workSysType = input.required<number>();

  protected readonly fees = computed(() => {
    const { workFee, implementFeeList = [] } = this.entered() ?? {};
    const isMaintenance = this.workSysType() === WorkSysType.MAINTAIN;
    return [
      ...implementFeeList
        .filter(({ amount = 0 }) => amount > 0)
        .map(({ implementName, amount }) => ({ name: implementName, amount })),
      { name: WorkFeeName.otherFee, amount: workFee?.otherFee },
      ...(isMaintenance ? [{ name: WorkFeeName.wareUseFee, amount: workFee?.wareUseFee }] : []),
    ];
  });
  protected readonly createOutline = createOutline;

  protected readonly editWorkFee = once(async () => {
    const { WorkFee } = await import('../parts-fees/work-fee');
    const entered = await this.overlays.openModal(WorkFee, {
      ...this.control().value,
      workSysType: this.workSysType(),
    });
    if (entered) this.control().setValue(entered);
  });
}
