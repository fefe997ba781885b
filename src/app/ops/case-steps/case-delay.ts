import { Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonList } from '@ionic/angular/ion-list';
import { chevronDown, chevronUp } from 'ionicons/icons';
import { distinctUntilChanged } from 'rxjs';
import { FormValidators } from '../../core/forms/form-validators';
import { live } from '../../core/forms/live';
import { MessageService } from '../../core/pages/message.service';
import { submission } from '../../core/sending/submission';
import { Server, type CallOptions } from '../../core/server/server';
import { toMinute } from '../../core/texts/utils';
import { Facts } from '../../shared/cards/facts';
import { Timeline } from '../../shared/cards/timeline';
import { FormCheck } from '../../shared/forms/form-check';
import { SubmitFooter } from '../../shared/forms/submit-footer';
import { PageHeader } from '../../shared/pages/page-header';
import { RecordLoading } from '../../shared/pages/record-loading';
import { DateTimeRow } from '../../shared/rows/date-time-row';
import { SelectRow } from '../../shared/rows/select-row';
import { TextAreaRow } from '../../shared/rows/text-area-row';
import type { AtmCase, CaseTrace } from '../frame/case-record';
import { Proposal } from '../frame/proposal';
import { caseFacts } from './case-facts';
import { CaseStepForm } from './case-step-form';
import { CaseSteps, root } from './case-steps';
import { delayFailure, delayKinds, newDelayForm } from './delay-form';

interface DelayData extends AtmCase {
  appType?: string;
  /** The server's day, "yyyy-MM-dd". */
  today?: string;
  caseTraceDtoList?: CaseTrace[] | null;
}

/** A CASE won't be finished as planned. */
@Component({
  selector: 'app-case-delay',
  imports: [
    DateTimeRow,
    Facts,
    IonButton,
    IonCard,
    IonContent,
    IonIcon,
    IonList,
    PageHeader,
    RecordLoading,
    SelectRow,
    SubmitFooter,
    TextAreaRow,
    Timeline,
  ],
  template: `
    <ion-header pageTitle="CASE延期" />
    <ion-content>
      <app-record-loading [record]="step.record" />
      @if (step.data()) {
        <ion-card><app-facts [rows]="rows()" /></ion-card>
        <ion-list inset class="form">
          <app-select-row
            label="延期情况"
            required
            hint="请选择延期情况"
            [control]="fields.isDelay"
            [options]="delayKinds"
          />
          @if (live(fields.isDelay).value === 'C') {
            <app-date-time-row
              label="重新预约时间"
              required
              hint="请选择重新预约时间"
              [control]="fields.reBookTime"
            />
          }
          <app-date-time-row
            label="预计完成时间"
            required
            hint="请选择预计完成时间"
            [control]="fields.newPlanEndTime"
          />
          <app-date-time-row
            label="实际出发时间"
            hint="请选择实际出发时间"
            [control]="fields.newGoTime"
          />
          <app-date-time-row
            label="实际到达时间"
            hint="请选择实际到达时间"
            [control]="fields.newSignTime"
          />
          <app-text-area-row
            label="具体内容"
            required
            bytes
            [control]="fields.traceDesc"
            [max]="1000"
          />
        </ion-list>
        <ion-card>
          <ion-button expand="full" fill="clear" (click)="isDisplayLog.set(!isDisplayLog())">
            {{ isDisplayLog() ? '收缩' : '展开' }}
            <ion-icon slot="end" [icon]="isDisplayLog() ? chevronUp : chevronDown" />
          </ion-button>
          @if (isDisplayLog()) {
            <app-timeline [entries]="caseTraceList()" />
          }
        </ion-card>
      }
    </ion-content>
    @if (step.data()) {
      <ion-footer [submit]="delaySubmit" />
    }
  `,
  styles: `
    ion-card > ion-button {
      min-height: 48px;
      margin: 0;
      font-size: var(--text-md);
    }
  `,
})
export class CaseDelay {
  private readonly server = inject(Server);
  private readonly steps = inject(CaseSteps);
  private readonly check = inject(FormCheck);
  private readonly messages = inject(MessageService);

  private readonly form = newDelayForm();
  protected readonly fields = this.form.controls;
  protected readonly live = live;
  /** When a CASE that is booked anew will be finished. */
  private readonly completion = new Proposal<string | null>(this.fields.newPlanEndTime, (time) =>
    this.fields.newPlanEndTime.setValue(time),
  );
  /** The arrival time that was emptied when the delay was moved to another day. */
  private arrival: string | null = null;

  protected readonly step = new CaseStepForm<DelayData>(
    'delay',
    this.form,
    ({ goTime, signTime }) => ({ newGoTime: timeIn(goTime), newSignTime: timeIn(signTime) }),
  );
  protected readonly rows = computed(() => {
    const work = this.step.data();
    return caseFacts(
      work,
      { label: '机器型号', value: work?.modelName },
      { label: '机器制造号', value: work?.serials },
    );
  });
  protected readonly isDisplayLog = signal(false);
  protected readonly caseTraceList = computed(() =>
    (this.step.data()?.caseTraceDtoList ?? []).map(({ tracetype, tracedesc, tracedatetime }) => ({
      heading: tracetype,
      text: tracedesc,
      foot: tracedatetime,
    })),
  );

  protected readonly delayKinds = delayKinds;
  protected readonly chevronDown = chevronDown;
  protected readonly chevronUp = chevronUp;

  constructor() {
    const { isDelay, reBookTime, newSignTime } = this.fields;
    isDelay.valueChanges.pipe(takeUntilDestroyed()).subscribe((kind) => {
      if (kind === 'C') return;
      if (!newSignTime.value) newSignTime.setValue(this.arrival);
      this.arrival = null;
    });
    // Each check of the form fires this event again, with the same time.
    reBookTime.valueChanges.pipe(distinctUntilChanged(), takeUntilDestroyed()).subscribe((time) => {
      if (time) this.completion.find((options) => this.calcExpectCompletionTime(time, options));
      else this.completion.forget();
    });
  }

  /** The answer has the time in its message. */
  private async calcExpectCompletionTime(reBookTime: string, options: CallOptions) {
    const url = '/api/wendro/kl/atmcase/calcExpectCompletionTime';
    const body = { workCode: this.step.workCode(), reBookTime };
    const reply: { msg?: string } | undefined = await this.server.post(url, body, options);
    if (!reply) return undefined;
    return reply.msg === undefined ? null : (timeIn(reply.msg) ?? this.fields.newPlanEndTime.value);
  }

  protected readonly delaySubmit = submission(this.step.draft, {
    check: async () => {
      if (!(await this.check.isComplete(this.form))) return false;
      const failure = delayFailure(this.form.getRawValue(), this.step.data()?.today);
      if (failure) {
        void this.messages.presentToast(failure);
        // The form may have been open since yesterday: the next tap counts by the server's present day.
        void this.step.catchUp();
        return false;
      }
      const { isDelay, newSignTime } = this.fields;
      if (isDelay.value === 'C') {
        // On another day there will be another arrival.
        this.arrival = newSignTime.value || this.arrival;
        newSignTime.setValue('');
      }
      return this.check.passes(this.form);
    },
    read: () => {
      const { workCode, appType, today, serials, workTypeName, planEndTime, signTime } =
        this.step.data() ?? {};
      return {
        ...this.form.getRawValue(),
        isDisplay: 'Y',
        workCode: workCode ?? this.step.workCode(),
        appType,
        today,
        serials,
        workTypeName,
        oldywdate: planEndTime,
        oldywdatetime: planEndTime,
        oldsddatetime: signTime,
        isMobile: 'Y',
      };
    },
    send: (body, options) => this.steps.sendForVerdict(`${root}/delayCaseSubmit`, body, options),
    proof: () =>
      this.steps.proof(
        this.step.workCode(),
        ({ caseDto }, sent: { newPlanEndTime: string | null }) =>
          toMinute(caseDto?.planEndTime) === sent.newPlanEndTime,
      ),
    next: ({ workCode }) => this.steps.showResult(workCode, 'delay'),
  });
}

/** A time of the server to the minute; none when it is a day alone, or no date at all. */
function timeIn(text = ''): string | null {
  return text.length > 10 && FormValidators.isValidDate(text) ? toMinute(text) : null;
}
