import { Component, inject, input, signal, type OnInit } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { firstFailure } from '../../../core/forms/first-failure';
import { MessageService } from '../../../core/pages/message.service';
import { overlayClose } from '../../../core/pages/overlays';
import { askNow } from '../../../core/records/keep-loading';
import { FormDraft } from '../../../core/sending/form-draft';
import { submission } from '../../../core/sending/submission';
import { Server } from '../../../core/server/server';
import { ModalHeader } from '../../../shared/pages/modal-header';
import type { WorkDetail } from '../../work-record';
import { WorkSteps } from '../../work-steps';
import { draftName } from './draft-name';

/** Stands for a reason that isn't listed. */
const other = '0';

/** What is kept while the app is in the background. */
interface Reason {
  reasonId?: string;
  note?: string;
}

/** Sends an order back or aside, with the reason that is chosen here. */
@Component({
  selector: 'app-wendro-work-reason',
  imports: [IonItem, IonList, IonRadio, IonRadioGroup, IonTextarea, ModalHeader],
  template: `
    <ion-header [modalTitle]="title()" (cancelled)="close()" (confirmed)="submitReason()" />
    <ion-list>
      <ion-radio-group [value]="checkValue()" (ionChange)="checkValue.set($event.detail.value)">
        @for (reason of reasonList(); track reason.id) {
          <ion-item>
            <ion-radio [value]="'' + reason.id">
              <div class="ion-text-wrap">{{ reason.name }}</div>
            </ion-radio>
          </ion-item>
        }
        <ion-item>
          <ion-radio [value]="other">其他</ion-radio>
        </ion-item>
      </ion-radio-group>
      @if (checkValue() === other) {
        <ion-item lines="none">
          <ion-textarea
            aria-label="原因详述"
            placeholder="原因详述..."
            counter
            [counterFormatter]="count"
            [maxlength]="100"
            [rows]="3"
            [value]="reason()"
            (ionInput)="reason.set($event.detail.value ?? '')"
          />
        </ion-item>
      }
    </ion-list>
  `,
  styles: `
    /* The dialog grows to 80 % of the screen; more reasons are scrolled between title and text. */
    ion-list {
      display: flex;
      flex-direction: column;
      max-height: calc(80vh - 45px);
    }

    ion-radio-group {
      overflow-y: auto;
    }

    ion-item {
      flex: none;
    }
  `,
})
export class WorkReason implements OnInit {
  private readonly server = inject(Server);
  private readonly steps = inject(WorkSteps);
  private readonly messages = inject(MessageService);

  /** The order as the user saw it. */
  readonly work = input.required<WorkDetail>();
  readonly title = input.required<string>();
  /** Where the reasons are listed; the type follows. */
  readonly reasonURL = input.required<string>();
  readonly reasonType = input.required<number>();
  /** Where the reason is sent. */
  readonly url = input.required<string>();
  /** With true once the order has been moved. */
  readonly close = overlayClose<true>();

  protected readonly reasonList = signal<readonly { id: string; name: string }[]>([]);
  protected readonly checkValue = signal<string | undefined>(undefined);
  protected readonly reason = signal<string | undefined>(undefined);

  private readonly draft = new FormDraft<Reason>(() => {
    const [reasonId, note] = [this.checkValue(), this.reason()];
    return reasonId || note ? { reasonId, note } : undefined;
  });

  protected readonly other = other;
  protected readonly count = (length: number, max: number) => `${length}/${max}`;

  ngOnInit(): void {
    void this.restore();
    void this.getReasonList();
  }

  private async restore(): Promise<void> {
    const kept = await this.draft.open(draftName(this.url(), this.work()));
    this.checkValue.update((chosen) => chosen ?? kept?.reasonId);
    this.reason.update((typed) => typed ?? kept?.note);
  }

  private async getReasonList(): Promise<void> {
    const list = `${this.reasonURL()}${this.reasonType()}`;
    const options = { needed: true, tell: true };
    const reply = await this.server.get<{ id: string; name: string }[]>(list, options);
    this.reasonList.set(reply?.data ?? []);
  }

  protected readonly submitReason = submission(this.draft, {
    check: async () => {
      const failure = firstFailure([
        () => !this.checkValue() && '未选择任何项！',
        () => this.checkValue() === other && !this.reason() && '选择"其他"，必须填写原因详述！',
      ]);
      if (failure) void this.messages.presentToast(failure);
      return !failure;
    },
    read: () => ({
      workId: this.work().workId,
      reasonId: this.checkValue(),
      note: this.reason(),
    }),
    confirm: ({ workId }) => this.isAsSeen(workId),
    send: (reason, options) => this.steps.send(this.url(), reason, options),
    // Each of these steps moves the order on, or takes it from somebody.
    proof: () =>
      this.steps.proof(this.work().workId, (now) => placeOf(now) !== placeOf(this.work())),
    next: () => this.close(true),
  });

  /** Whether the same people still have the order: it must not be taken from somebody who got it meanwhile. */
  private async isAsSeen(workId: string): Promise<boolean> {
    const now = await this.messages.loadingWhile(
      askNow(
        async (options) =>
          (await this.steps.load(workId, { ...options, quiet: true }))?.data ?? this.work(),
      ),
    );
    if (!now || holderOf(now) === holderOf(this.work())) return !!now;
    void this.messages.presentToast('工单已有变化，请核对后重试！');
    this.steps.changed();
    this.close();
    return false;
  }
}

function placeOf(work: WorkDetail): string {
  return `${work.workStatus} ${holderOf(work)}`;
}

/** Who has the order. */
function holderOf({ serviceBranch, engineer, assignEngineerList = [] }: WorkDetail): string {
  const assigned = assignEngineerList.map(({ userId }) => userId).sort();
  return [serviceBranch, engineer, ...assigned].join();
}
