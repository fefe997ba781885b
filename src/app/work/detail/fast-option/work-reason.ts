import { Component, inject, input, signal, type OnInit } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { MessageService } from '../../../core/message.service';
import { once } from '../../../core/once';
import { overlayClose } from '../../../core/overlays';
import { Server } from '../../../core/server';
import { ModalHeader } from '../../../shared/modal-header';
import { WorkSteps } from '../../work-steps';

/** Stands for a reason that isn't listed. */
const other = '0';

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

  readonly workId = input.required<string>();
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

  protected readonly other = other;
  protected readonly count = (length: number, max: number) => `${length}/${max}`;

  async ngOnInit(): Promise<void> {
    const list = `${this.reasonURL()}${this.reasonType()}`;
    const reply = await this.server.get<{ id: string; name: string }[]>(list, { busy: true });
    this.reasonList.set(reply?.data ?? []);
  }

  protected readonly submitReason = once(async () => {
    const reasonId = this.checkValue();
    const note = this.reason();
    if (!reasonId) return this.messages.presentToast('未选择任何项！');
    if (reasonId === other && !note) {
      return this.messages.presentToast('选择"其他"，必须填写原因详述！');
    }
    const body = { workId: this.workId(), reasonId, note };
    if (await this.steps.take(this.workId(), this.url(), body)) this.close(true);
  });
}
