import { Component, computed, effect, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { live } from '../../core/forms/live';
import { MessageService } from '../../core/pages/message.service';
import { hasAll, newIn, nowTrue, type Proof } from '../../core/sending/delivery';
import { submission } from '../../core/sending/submission';
import { Server, type CallOptions } from '../../core/server/server';
import { Facts } from '../../shared/cards/facts';
import { FormCheck } from '../../shared/forms/form-check';
import { SubmitFooter } from '../../shared/forms/submit-footer';
import { PageHeader } from '../../shared/pages/page-header';
import { RecordLoading } from '../../shared/pages/record-loading';
import { CaseSteps } from '../case-steps/case-steps';
import { StepForm } from '../frame/step-form';
import type { Carried, EntryForm } from './entry-form';
import { FieldLists } from './field-lists';

type Sent = Record<string, unknown>;

/** A record of one of the bank's registers is entered or changed; the route names its form. */
@Component({
  selector: 'app-orvb-media-add, app-orvb-media-mod, app-orvb-part-add, app-orvb-part-mod',
  imports: [FieldLists, Facts, IonCard, IonContent, PageHeader, RecordLoading, SubmitFooter],
  template: `
    <ion-header [pageTitle]="entry.title" />
    <ion-content>
      <app-record-loading [record]="step.record" />
      @if (data(); as data) {
        <ion-card><app-facts [rows]="entry.facts(data)" /></ion-card>
        <app-field-lists [form]="form" [groups]="[entry.fields(data, values())]" />
      }
    </ion-content>
    @if (data()) {
      <ion-footer [submit]="submit" />
    }
  `,
})
export class RegisterForm<Data extends object> {
  private readonly server = inject(Server);
  private readonly check = inject(FormCheck);
  private readonly messages = inject(MessageService);
  private readonly nav = inject(NavController);
  private readonly steps = inject(CaseSteps);

  protected readonly entry = inject(ActivatedRoute).snapshot.data['entry'] as EntryForm<Data>;
  protected readonly form = this.entry.newForm();
  protected readonly values = computed(() => live(this.form).getRawValue());

  protected readonly step = new StepForm<Data>(
    (query, options) => this.entry.load(this.server, query, options),
    this.form,
    (data) => this.entry.known(data),
    this.entry.isNew,
  );
  private readonly obstacle = computed(() => {
    const data = this.step.data();
    return data && this.entry.obstacle?.(data);
  });
  protected readonly data = computed(() => (this.obstacle() ? undefined : this.step.data()));

  constructor() {
    effect(() => {
      const { message, page } = this.obstacle() || {};
      if (message) void this.messages.presentToast(message);
      if (page) void this.leave(page);
    });
  }

  /** In place of the form, which "back" would only open to leave it again. */
  private leave(page: string): Promise<boolean> {
    const { workCode } = this.step.opened();
    return this.nav.navigateForward(`/kl/work/${page}`, {
      queryParams: { workCode },
      replaceUrl: true,
    });
  }

  protected readonly submit = submission(this.step.draft, {
    check: async () => {
      const data = this.data();
      if (!data || !(await this.check.passes(this.form))) return false;
      const missing = this.carried().find(([, value, label]) => label && !value);
      if (missing) void this.messages.presentToast(`${missing[2]}:为必填项`);
      return !missing;
    },
    read: (): Sent => ({
      ...this.form.getRawValue(),
      ...Object.fromEntries(this.carried()),
    }),
    send: (body, options) => this.steps.sendForVerdict(this.entry.submitUrl, body, options),
    proof: (): Proof<Sent, true, unknown> => {
      const { idOf } = this.entry.register;
      if (this.entry.isNew) return newIn((...sent) => this.rows(...sent), idOf, this.isIn);
      return nowTrue(async (sent, options) => {
        const rows = await this.rows(sent, options);
        return rows?.some((row) => idOf(row) === idOf(sent) && this.isIn(row, sent));
      });
    },
    next: ({ ycaseId: workCode }) =>
      this.nav.navigateBack(`/kl/work/${this.entry.register.folder}/list`, {
        queryParams: { workCode },
      }),
  });

  private carried(): Carried[] {
    const data = this.data();
    return data ? this.entry.carried(data, this.step.opened()) : [];
  }

  /** Whether a record has what was entered; of fields that weren't asked it keeps nothing. */
  private readonly isIn = (row: object, sent: Sent): boolean => {
    const data = this.data();
    const asked = data ? this.entry.fields(data, sent) : [];
    return hasAll(row, Object.fromEntries(asked.map(({ name }) => [name, sent[name]])));
  };

  private async rows({ ycaseId }: Sent, options: CallOptions) {
    const { register } = this.entry;
    const reply = await register.load(this.server, `${ycaseId as string}`, options);
    return reply && ((reply.data && register.rowsIn(reply.data)) ?? []);
  }
}
