import { booleanAttribute, Component, computed, inject, input } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonNote } from '@ionic/angular/ion-note';
import { once } from '../../core/pages/once';
import { FormRow, rowStyles } from '../../shared/rows/form-row';
import { WorkSelectorService } from '../pickers/work-selector.service';
import type { Helper, WorkDetail } from '../work-record';

/** Who has served the order beside its engineer. */
@Component({
  selector: 'app-helpers-row',
  imports: [IonItem, IonLabel, IonNote],
  template: `
    <ion-item button detail (click)="selectCollaborators()">
      <ion-label>{{ label() }}</ion-label>
      <ion-note slot="end" color="primary">{{ togetherEngineerNames() }}</ion-note>
    </ion-item>
  `,
  styles: rowStyles,
})
export class HelpersRow extends FormRow<Helper[]> {
  override readonly label = input('协同工程师');
  readonly work = input.required<WorkDetail>();
  /** Offers everybody in the service company. */
  readonly fromCompany = input(false, { transform: booleanAttribute });
  private readonly selectors = inject(WorkSelectorService);

  protected readonly togetherEngineerNames = computed(() =>
    (this.value() ?? []).map(({ engineerName }) => engineerName).join(),
  );

  protected readonly selectCollaborators = once(async () => {
    const control = this.control();
    const work = { ...this.work(), togetherEngineerList: control.value ?? [] };
    const fromCompany = this.fromCompany();
    const chosen = await this.selectors.createHelperSelector(work, { fromCompany });
    if (chosen) control.setValue(chosen);
  });
}
