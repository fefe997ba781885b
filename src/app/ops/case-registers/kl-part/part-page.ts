import { Component, computed, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { FormValidators } from '../../../core/forms/form-validators';
import { ChosenList } from '../../../core/orders/chosen-list';
import { pageInFront } from '../../../core/pages/leave-page';
import { MessageService } from '../../../core/pages/message.service';
import { once } from '../../../core/pages/once';
import { Overlays } from '../../../core/pages/overlays';
import { onPageOpen } from '../../../core/pages/page-open';
import { PageRecord } from '../../../core/records/page-record';
import { newIn, nowTrue, type Proof } from '../../../core/sending/delivery';
import { FormDraft } from '../../../core/sending/form-draft';
import { submission } from '../../../core/sending/submission';
import { Server } from '../../../core/server/server';
import { localDate, Utils } from '../../../core/texts/utils';
import { Facts } from '../../../shared/cards/facts';
import { enter } from '../../../shared/forms/entry-draft';
import { FormCheck } from '../../../shared/forms/form-check';
import { formNeeds } from '../../../shared/forms/form-waits';
import { SubmitFooter } from '../../../shared/forms/submit-footer';
import { PageHeader } from '../../../shared/pages/page-header';
import { RecordLoading } from '../../../shared/pages/record-loading';
import { CaseSteps } from '../../case-steps/case-steps';
import { FieldLists } from '../field-lists';
import type { Removal } from '../register';
import { PartFields } from './part-fields';
import { newPartForm } from './part-form';
import { fieldsOf, partLookUps } from './part-look-ups';
import { isListed, isStored } from './part-proof';
import { partQuestions } from './part-questions';
import { partRegister } from './part-register';
import type { PartFormData } from './part-replace';
import { fitsPart, partTypeOf, type PartValues } from './part-values';

const root = '/api/wendro/kl/atmcase-part';

/** In what a new record and a changed one differ. */
const kinds = {
  new: { title: '新建备件更换', verb: '添加', endpoint: 'addPartReplace' },
  changed: { title: '修改备件更换', verb: '修改', endpoint: 'modPartReplace' },
};

/** The engineer records which part he has replaced in a machine. */
@Component({
  selector: 'app-kl-part-add, app-kl-part-mod',
  imports: [FieldLists, Facts, IonCard, IonContent, PageHeader, RecordLoading, SubmitFooter],
  template: `
    <ion-header [pageTitle]="kind.title" />
    <ion-content>
      <app-record-loading [record]="record" />
      @if (record.data()) {
        <ion-card><app-facts [rows]="facts()" /></ion-card>
        <app-field-lists
          [form]="form"
          [groups]="fields.groups()"
          (changed)="fields.change($event)"
          (pick)="selectPart()"
        />
      }
    </ion-content>
    @if (record.data()) {
      <ion-footer [submit]="submit" />
    }
  `,
})
export class PartPage {
  private readonly server = inject(Server);
  private readonly check = inject(FormCheck);
  private readonly messages = inject(MessageService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly isHere = pageInFront();
  private readonly steps = inject(CaseSteps);
  private readonly chosenList = inject(ChosenList);

  private readonly isNew = inject(ActivatedRoute).snapshot.data['isNew'] === true;
  protected readonly kind = this.isNew ? kinds.new : kinds.changed;

  private query: Record<string, string> = {};
  protected readonly record = new PageRecord(
    (options) =>
      this.server.postForm<PartFormData>(`${root}/${this.kind.endpoint}`, this.query, options),
    (_, kept?: PartValues) => this.fillIn(kept),
  );
  /** When the server told its time. */
  private loadTime = 0;

  protected readonly form = newPartForm(
    (values) => this.partTypeOf(values),
    () => this.serverTime(),
  );
  private readonly draft = new FormDraft<PartValues>(() =>
    this.form.dirty ? this.form.getRawValue() : undefined,
  );
  protected readonly fields = new PartFields(this.form, this.record.data, partLookUps(this.server));

  protected readonly facts = computed(() => {
    const { caseDto, serialList, partReplaceModDto } = this.record.data() ?? {};
    const [serial, ...others] = serialList ?? [];
    return [
      { label: 'CASE编号', value: caseDto?.workCode },
      { label: '机器型号', value: caseDto?.modelName },
      {
        label: '机器制造号',
        value: partReplaceModDto?.serial ?? serial,
        // With several machines, the user chooses one below.
        show: !others.length,
      },
    ];
  });

  constructor() {
    if (!this.isNew) {
      this.form.controls.partReplaceId.addValidators(FormValidators.required('备件更换编号'));
    }
    formNeeds(this.form, () => this.fields.isKnown());
    onPageOpen(({ workCode = '', partReplaceId = '' }) => {
      this.query = this.isNew ? { workCode } : { workCode, partReplaceId };
      this.begin();
    });
  }

  private partTypeOf(values: Partial<PartValues>): string | undefined {
    return partTypeOf(values, this.record.data()?.partTypeList);
  }

  private begin(): void {
    const name = `part ${Object.values(this.query).join(' ')}`;
    const kept = this.draft.open(name, { isNew: this.isNew });
    this.fields.close();
    this.form.reset();
    void this.record.open({ kept });
  }

  private fillIn(kept?: PartValues): void {
    this.loadTime = Date.now();
    this.fields.open(kept);
    if (kept) this.form.markAsDirty();
  }

  /** The server's time, which goes on while the form is open. */
  private serverTime(): string {
    const { currentTime } = this.record.data() ?? {};
    if (!currentTime) return '';
    const passed = Date.now() - this.loadTime;
    return Utils.fmtYMDHMS(new Date(localDate(currentTime).getTime() + passed));
  }

  protected readonly selectPart = once(async () => {
    const { PartSelect } = await import('./part-select');
    const { partCode, partName } = this.form.getRawValue();
    const chosen = await this.overlays.openModal(PartSelect, {
      selected: { partCode: partCode ?? '', partName: partName ?? '' },
      partList: this.record.data()?.partInfoList ?? [],
    });
    if (!chosen) return;
    enter(this.form, { ...chosen });
    this.fields.change('partCode');
  });

  private readonly isAdded = newIn(
    async ({ workCode }: PartValues, options) => {
      const reply = await partRegister.load(this.server, workCode ?? '', options);
      return reply && (reply.data?.partReplaceList ?? []);
    },
    ({ id }) => id,
    isListed,
  );
  private readonly isChanged = nowTrue(async (values: PartValues, options) => {
    const url = `${root}/${this.kind.endpoint}`;
    const ids = fieldsOf(values, ['workCode', 'partReplaceId']);
    const reply = await this.server.postForm<PartFormData>(url, ids, options);
    return reply && isStored(reply.data?.partReplaceModDto ?? {}, values);
  });

  protected readonly submit = submission(this.draft, {
    check: () => this.check.passes(this.form),
    read: () => {
      const values = { ...this.form.getRawValue(), serverTime: this.serverTime() };
      // The form keeps the numbers, in case the type is corrected again.
      return fitsPart(values) ? values : { ...values, newPartId: '', newBarCode: '' };
    },
    confirm: (values) => this.passesQuestions(values),
    send: async (values, options) => {
      const url = `${root}/${this.kind.endpoint}Submit`;
      const reply = await this.server.post<Removal>(
        url,
        { ...values, partReplaceId: values.partReplaceId ?? undefined },
        options,
      );
      this.steps.changed();
      const { returnCode, message = '' } = reply?.data ?? {};
      if (returnCode === 0) return message || true;
      if (reply) void this.messages.presentAlert(`${this.kind.verb}失败。${message}`);
      return undefined;
    },
    proof: (): Proof<PartValues, string | true, unknown> =>
      this.isNew ? this.isAdded : this.isChanged,
    next: (_, message) => this.goOn(`${this.kind.verb}成功。${message === true ? '' : message}`),
  });

  private async passesQuestions(values: PartValues): Promise<boolean> {
    const known = {
      partType: this.partTypeOf(values),
      newPartIdOld: this.record.data()?.partReplaceModDto?.newPartId,
    };
    for (const ask of partQuestions) {
      const verdict = await this.messages.loadingWhile(ask(this.server, values, known));
      if (verdict?.refuse) void this.messages.presentToast(verdict.refuse);
      if (!verdict || verdict.refuse) return false;
      if (verdict.confirm && !(await this.messages.presentConfirm(verdict.confirm))) return false;
    }
    return true;
  }

  /** The record is saved; what comes next is the user's choice. */
  private async goOn(message: string): Promise<void> {
    const next = this.isNew
      ? await this.messages.presentAlertButton(message, {
          buttons: [
            { text: '确定', role: 'list' },
            { text: '继续添加', role: 'again' },
            { text: '服务中CASE', role: 'cases' },
          ],
        })
      : await this.messages.presentAlert(message);
    // During the dialog, a notification may have led the user elsewhere: he stays there.
    if (next === 'again' || !this.isHere()) return this.begin();
    if (next === 'cases') {
      const queryParams = this.chosenList.workRouter;
      await this.nav.navigateForward('/kl/work/case-list', { queryParams, replaceUrl: true });
      return;
    }
    const { workCode } = this.form.getRawValue();
    await this.nav.navigateBack('/kl/work/kl-part/list', { queryParams: { workCode } });
  }
}
