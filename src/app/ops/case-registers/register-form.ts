import { Component, computed, effect, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { pageInFront } from '../../core/leave-page';
import { MessageService } from '../../core/message.service';
import { once } from '../../core/once';
import { Server } from '../../core/server';
import { publish } from '../../core/topics';
import { Facts } from '../../shared/facts';
import { FormCheck } from '../../shared/form-check';
import { PageHeader } from '../../shared/page-header';
import { RecordLoading } from '../../shared/record-loading';
import { SubmitFooter } from '../../shared/submit-footer';
import { KlWorkTopic } from '../frame/kl-work-topic';
import { StepScreen, type Verdict } from '../frame/step-screen';
import type { EntryForm } from './entry-form';
import { FieldLists } from './field-lists';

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
  private readonly isHere = pageInFront();

  protected readonly entry = inject(ActivatedRoute).snapshot.data['entry'] as EntryForm<Data>;
  protected readonly form = this.entry.newForm();
  protected readonly values = toSignal(this.form.valueChanges, { initialValue: this.form.value });

  /** What the register held when the form opened: one that is like the new record isn't it. */
  private before?: Promise<readonly object[] | undefined>;
  protected readonly step = new StepScreen<Data>(
    (query, options) => {
      if (this.entry.isNew) this.before = this.rows();
      return this.entry.load(this.server, query, options);
    },
    this.form,
    (data) => this.entry.known(data),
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

  protected readonly submit = once(async () => {
    const data = this.data();
    if (!data || !(await this.check.passes(this.form))) return;
    const carried = this.entry.carried(data, this.step.opened());
    const missing = carried.find(([, value, label]) => label && !value);
    if (missing) return this.messages.presentToast(`${missing[2]}:为必填项`);

    const entered: object = this.form.getRawValue();
    const body: { ycaseId?: unknown } = { ...entered, ...Object.fromEntries(carried) };
    const saving = this.server.post<Verdict>(this.entry.submitUrl, body, {
      busy: true,
      // A change can be sent twice; a record would be there twice.
      found: this.entry.isNew ? () => this.findEntered(entered) : undefined,
    });
    if (!(await this.step.isTaken(saving))) return;
    // Whoever has gone back meanwhile may be looking at the list.
    if (!this.isHere()) return publish(KlWorkTopic.CasePageChanged);
    const { folder } = this.entry.register;
    const { ycaseId: workCode } = body;
    await this.nav.navigateBack(`/kl/work/${folder}/list`, { queryParams: { workCode } });
  });

  private async findEntered(entered: object): Promise<Verdict | undefined> {
    const { idOf } = this.entry.register;
    const before = (await this.before)?.map(idOf);
    const rows = await this.rows();
    const isIt = (row: object) =>
      !before?.includes(idOf(row)) &&
      Object.entries(entered).every(
        ([name, value]) => `${Reflect.get(row, name) ?? ''}` === `${value ?? ''}`,
      );
    return rows && (rows.some(isIt) ? 1 : null);
  }

  private async rows(): Promise<readonly object[] | undefined> {
    const { register } = this.entry;
    const reply = await register.load(this.server, this.step.opened()['workCode'] ?? '');
    return reply && ((reply.data && register.rowsIn(reply.data)) ?? []);
  }
}
