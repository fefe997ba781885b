import { booleanAttribute, Component, computed, inject, input } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonNote } from '@ionic/angular/ion-note';
import { once } from '../../core/once';
import { Overlays } from '../../core/overlays';
import { FormRow, rowStyles } from '../../shared/rows/form-row';
import type { WorkDetail } from '../work-record';
import type { Helpers } from './finish-fields';

/** Who has served the order beside its engineer. */
@Component({
  selector: 'app-helpers-row',
  imports: [IonItem, IonLabel, IonNote],
  template: `
    <ion-item button detail (click)="selectCollaborators()">
      <ion-label>{{ label() }}</ion-label>
      <ion-note slot="end" color="primary">{{ names() }}</ion-note>
    </ion-item>
  `,
  styles: rowStyles,
})
export class HelpersRow extends FormRow<Helpers> {
  override readonly label = input('协同工程师');
  readonly work = input.required<WorkDetail>();
  /** Offers everybody of the service company instead of its engineers. */
  readonly fromCompany = input(false, { transform: booleanAttribute });
  private readonly overlays = inject(Overlays);

  protected readonly names = computed(() =>
    (this.value() ?? []).map(({ engineerName }) => engineerName).join(),
  );

  protected readonly selectCollaborators = once(async () => {
    const { engineer = '' } = this.work();
    const control = this.control();
    const present = (control.value ?? []).map(({ engineerId, engineerName }) => ({
      userId: engineerId,
      userName: engineerName,
    }));
    const picked = await (this.fromCompany()
      ? this.pickUsers(present)
      : this.pickEngineers(present));
    if (!picked) return;
    control.setValue(
      picked
        .filter(({ userId }) => userId !== engineer)
        .map(({ userId, userName }) => ({ engineerId: userId, engineerName: userName })),
    );
  });

  private async pickEngineers(engineers: Picked) {
    const { workId, engineer = '', serviceBranch = '', serviceBranchName = '' } = this.work();
    const { EngineerPicker } = await import('../../shared/pickers/engineer-picker');
    return this.overlays.openModal(
      EngineerPicker,
      {
        forAll: '1',
        workId,
        engineers,
        serviceBranch: { branchId: serviceBranch, branchName: serviceBranchName },
        exceptEngineerIds: [engineer],
      },
      plain,
    );
  }

  private async pickUsers(checkedUsers: Picked) {
    const { engineer = '', serviceCorp } = this.work();
    const { CorpUserPicker } = await import('../../shared/pickers/corp-user-picker');
    const inputs = { corpId: serviceCorp, checkedUsers, exceptUserIds: [engineer] };
    return this.overlays.openModal(CorpUserPicker, inputs, plain);
  }
}

type Picked = readonly { userId: string; userName: string }[];

const plain = { animated: false, showBackdrop: false };
