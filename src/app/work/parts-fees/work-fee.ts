import { Component, input, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { overlayClose } from '../../core/pages/overlays';
import { ModalHeader } from '../../shared/pages/modal-header';
import type { WorkFeeDto, WorkFeeImplementDto } from '../work-record';
import { type EnteredFees, FeeRows } from './fee-rows';

/** Enters the fees of an order for the form that opens it; it sends nothing itself. */
@Component({
  selector: 'app-work-fee',
  imports: [FeeRows, IonContent, ModalHeader],
  template: `
    <ion-header
      modalTitle="工单费用"
      confirmText="保存"
      (cancelled)="close()"
      (confirmed)="editWorkFeeSubmit()"
    />
    <ion-content>
      <app-fee-rows
        [implementFeeList]="implementFeeList()"
        [workFee]="workFee()"
        [workSysType]="workSysType()"
      />
    </ion-content>
  `,
})
export class WorkFee {
  readonly workFee = input<WorkFeeDto>();
  readonly implementFeeList = input<readonly WorkFeeImplementDto[]>([]);
  readonly workSysType = input<number>();
  /** Gives copies of the records; those that it was given stay as they are. */
  readonly close = overlayClose<EnteredFees>();

  private readonly fees = viewChild.required(FeeRows);

  protected async editWorkFeeSubmit(): Promise<void> {
    const entered = await this.fees().entered();
    if (entered) this.close(entered);
  }
}
