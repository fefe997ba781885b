import { Component, effect, inject, signal } from '@angular/core';
import { NonNullableFormBuilder } from '@angular/forms';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonList } from '@ionic/angular/ion-list';
import { ellipseOutline, radioButtonOn } from 'ionicons/icons';
import { FormValidators } from '../../core/forms/form-validators';
import { Server } from '../../core/server/server';
import { breakable } from '../../shared/cards/breakable';
import { Facts, type Fact } from '../../shared/cards/facts';
import { enter } from '../../shared/forms/entry-draft';
import { FormCheck } from '../../shared/forms/form-check';
import { SubmitFooter } from '../../shared/forms/submit-footer';
import { PageHeader } from '../../shared/pages/page-header';
import { RecordLoading } from '../../shared/pages/record-loading';
import { TextRow } from '../../shared/rows/text-row';
import type { AtmCase } from '../frame/case-record';
import { RepairStepForm } from './repair-step-form';

/** Ties a request to a CASE that is there already. */
@Component({
  selector: 'app-work-associate',
  imports: [
    Facts,
    IonCard,
    IonContent,
    IonIcon,
    IonList,
    PageHeader,
    RecordLoading,
    SubmitFooter,
    TextRow,
  ],
  template: `
    <ion-header pageTitle="关联CASE" />
    <ion-content>
      <app-record-loading [record]="step.record" />
      @if (step.data()) {
        <ion-list inset class="form">
          <app-text-row
            label="关联的CASE号"
            required
            hint="请输入关联的CASE号"
            [control]="form.controls.yjcaseId"
          />
        </ion-list>
        <div role="radiogroup" aria-label="CASE">
          @for (one of yjcaseList(); track one.workCode) {
            @let isMarked = one.workCode === marked();
            <ion-card
              role="radio"
              tabindex="0"
              class="ion-activatable"
              [attr.aria-checked]="isMarked"
              (click)="selectYCaseIdChange(one)"
            >
              <h2>
                {{ one.workCode }}
                <ion-icon
                  [class.on]="isMarked"
                  [icon]="isMarked ? radioButtonOn : ellipseOutline"
                />
              </h2>
              <app-facts [rows]="rowsOf(one)" />
            </ion-card>
          }
        </div>
      }
    </ion-content>
    <ion-footer [ready]="!!step.data()" [submit]="submit" />
  `,
  styles: `
    h2 {
      display: flex;
      align-items: center;
      justify-content: space-between;
      margin: var(--space-4) var(--space-4) 0;
      color: var(--ion-text-color);
      font-size: var(--text-lg);
      font-weight: 600;
    }

    ion-icon {
      color: var(--control-border);
      font-size: 24px;
    }

    .on {
      color: var(--ion-color-primary);
    }

    app-facts {
      font-size: var(--text-sm);
    }
  `,
})
export class WorkAssociate {
  private readonly server = inject(Server);
  private readonly check = inject(FormCheck);

  protected readonly form = inject(NonNullableFormBuilder).group({
    yjcaseId: ['', FormValidators.required('关联的CASE号')],
  });
  protected readonly step = new RepairStepForm('associate', this.form);

  /** What the server proposes. */
  protected readonly yjcaseList = signal<readonly AtmCase[]>([]);
  /** The number of the chosen CASE, since the list is loaded anew after a refusal. */
  protected readonly marked = signal<string | undefined>(undefined);

  protected readonly ellipseOutline = ellipseOutline;
  protected readonly radioButtonOn = radioButtonOn;

  constructor() {
    effect(() => {
      this.yjcaseList.set([]);
      if (this.step.data()) void this.pickRelevanceCaseId();
    });
  }

  private async pickRelevanceCaseId(): Promise<void> {
    const { repairId } = this.step.opened();
    const url = '/api/wendro/kl/repair/pickRelevanceCaseId';
    const options = { needed: true, tell: true };
    const reply = await this.server.post<AtmCase[] | null>(url, { repairId }, options);
    if (repairId === this.step.opened()['repairId']) this.yjcaseList.set(reply?.data ?? []);
  }

  protected selectYCaseIdChange(one: AtmCase): void {
    this.marked.set(one.workCode);
    enter(this.form, { yjcaseId: one.workCode ?? '' });
  }

  protected rowsOf(one: AtmCase): Fact[] {
    return [
      { label: 'CASE状态:', value: one.workStatusName },
      { label: 'CASE类型:', value: one.workTypeName },
      { label: '客户名称:', value: one.customName },
      { label: '网点名称:', value: one.deviceBranchName },
      { label: '机器型号:', value: one.modelName },
      { label: '机器制造号:', value: breakable(one.serial) },
      { label: '终端号:', value: breakable(one.deviceCode) },
      { label: '工程师:', value: one.engineerNames },
    ];
  }

  protected readonly submit = this.step.submission(
    () => this.check.passes(this.form),
    () => ({ ...this.form.getRawValue(), id: this.step.repair().id }),
  );
}
