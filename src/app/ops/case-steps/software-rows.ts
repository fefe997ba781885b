import { booleanAttribute, Component, input } from '@angular/core';
import { IonList } from '@ionic/angular/ion-list';
import { ReadRow } from '../../shared/rows/read-row';
import { SelectRow } from '../../shared/rows/select-row';
import type { CaseForm } from './case-form';
import { upgrades } from './case-options';

/** Whether the software of the machines is upgraded, and to which versions. */
@Component({
  selector: 'app-software-rows',
  imports: [IonList, ReadRow, SelectRow],
  template: `
    @let entered = form().entered();
    <ion-list inset class="form">
      @if (entered.workType === '软件升级') {
        <app-read-row label="软件升级" value="有" [required]="required()" />
      } @else {
        <app-select-row
          label="软件升级"
          [control]="form().fields.softUpdate"
          [options]="upgrades"
          [required]="required()"
          (ionChange)="form().softUpdateChange()"
        />
      }
      @if (entered.softUpdate === 'Y') {
        @for (software of form().software(); track software.label) {
          <app-select-row
            dialog
            [control]="software.control"
            [label]="software.label"
            [options]="software.options"
          />
        }
      }
    </ion-list>
  `,
})
export class SoftwareRows {
  readonly form = input.required<CaseForm>();
  readonly required = input(false, { transform: booleanAttribute });
  protected readonly upgrades = upgrades;
}
