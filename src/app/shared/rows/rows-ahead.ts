import {
  ApplicationRef,
  Component,
  createComponent,
  EnvironmentInjector,
  inject,
  Service,
} from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonList } from '@ionic/angular/ion-list';
import { addCircleOutline } from 'ionicons/icons';
import { FormValidators } from '../../core/forms/form-validators';
import { whenIdle } from '../../core/pages/waiting';
import { DateTimeRow } from './date-time-row';
import { PickerRow } from './picker-row';
import { ReadRow } from './read-row';
import { SelectRow } from './select-row';
import { TextAreaRow } from './text-area-row';
import { TextRow } from './text-row';

@Component({
  selector: 'app-rows-ahead',
  imports: [
    DateTimeRow,
    IonButton,
    IonIcon,
    IonList,
    PickerRow,
    ReadRow,
    SelectRow,
    TextAreaRow,
    TextRow,
  ],
  host: { inert: '' },
  template: `
    <ion-list inset class="form">
      <app-read-row label="" />
      <app-picker-row label="" [control]="control" />
      <app-date-time-row label="" [control]="control" />
      <app-select-row label="" [control]="control" [options]="options" />
      <app-text-area-row label="" [control]="control" />
      <app-text-row label="" [control]="control">
        <ion-button slot="end" fill="clear">
          <ion-icon slot="icon-only" [icon]="icon" />
        </ion-button>
      </app-text-row>
    </ion-list>
  `,
  styles: ':host { position: fixed; visibility: hidden; }',
})
class OneOfEach {
  protected readonly control = new FormControl<string | null>(
    null,
    FormValidators.maxLength(1, ''),
  );
  private readonly form = new FormGroup({ control: this.control });
  protected readonly options = [{ value: '', label: '' }];
  protected readonly icon = addCircleOutline;

  constructor() {
    // Filling in a form is slow at first too.
    this.form.reset({ control: '' });
  }
}

/**
 * A form's rows cost the phone most when it draws them for the first time. So that the first form
 * opens as fast as the next ones, some are drawn out of sight beforehand.
 */
@Service()
export class RowsAhead {
  private readonly app = inject(ApplicationRef);
  private readonly environmentInjector = inject(EnvironmentInjector);

  async draw(): Promise<void> {
    for (let time = 0; time < 8; time++) {
      await whenIdle();
      const rows = createComponent(OneOfEach, { environmentInjector: this.environmentInjector });
      document.body.append(rows.location.nativeElement as Node);
      this.app.attachView(rows.hostView);
      setTimeout(() => rows.destroy(), 1000);
    }
  }
}
