import {
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  signal,
  type OnInit,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonChip } from '@ionic/angular/ion-chip';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { WorkSysType } from '../../core/orders/work-order';
import { overlayClose } from '../../core/pages/overlays';
import { Server } from '../../core/server/server';
import { ModalHeader } from '../../shared/pages/modal-header';
import type { FaultType, ServiceRequestInfo } from './picker-records';

const other: FaultType = { id: 0, name: '其他' };

/** Takes down what the customer asks for: kinds of faults, for a repair, and his own words. */
@Component({
  selector: 'app-service-request-selector',
  imports: [
    IonButton,
    IonChip,
    IonContent,
    IonFooter,
    IonItem,
    IonList,
    IonTextarea,
    IonToolbar,
    ModalHeader,
  ],
  template: `
    <ion-header modalTitle="服务请求" confirmText="" (cancelled)="close()" />
    <ion-content>
      <ion-list inset class="form">
        @if (isRepair()) {
          <div class="chips">
            @for (type of [...offered(), other]; track type.id) {
              @let on = isChosen(type);
              <ion-chip
                role="button"
                [class.on]="on"
                [attr.aria-pressed]="on"
                (click)="selectFaultType(type)"
              >
                {{ type.name }}
              </ion-chip>
            }
          </div>
        }
        <ion-item lines="none">
          <ion-textarea
            aria-label="详细现象"
            placeholder="详细现象..."
            [counter]="true"
            [counterFormatter]="count"
            [maxlength]="200"
            [rows]="6"
            [value]="text()"
            (ionInput)="type($event.detail.value ?? '')"
          />
        </ion-item>
      </ion-list>
    </ion-content>
    <ion-footer>
      <ion-toolbar>
        <div class="actions">
          <ion-button [disabled]="!canSubmit()" (click)="ok()">保存</ion-button>
        </div>
      </ion-toolbar>
    </ion-footer>
  `,
  styles: `
    .chips {
      padding-top: var(--space-4);
    }
  `,
})
export class ServiceRequestSelector implements OnInit {
  private readonly server = inject(Server);

  /** The `WorkSysType` of the chosen work type. */
  readonly workSysType = input.required<string | number>();
  /** The present choice, with the demander. */
  readonly selectedServiceRequest = input<Partial<ServiceRequestInfo>>({});
  readonly close = overlayClose<ServiceRequestInfo>();

  protected readonly isRepair = computed(() => Number(this.workSysType()) === WorkSysType.MAINTAIN);
  protected readonly text = linkedSignal(() => this.selectedServiceRequest().serviceRequest ?? '');
  /** In the order of choosing; "其他" stands alone. */
  protected readonly chosen = linkedSignal(() => this.selectedServiceRequest().faultType ?? []);
  /** The fault types chosen before, until the whole list has come. */
  protected readonly offered = linkedSignal(() => {
    const before = this.selectedServiceRequest().faultType ?? [];
    return before.filter(({ id }) => id !== other.id);
  });
  /** Whether the list has been asked for, or the user has changed something meanwhile. */
  private readonly settled = signal(false);
  protected readonly canSubmit = computed(
    () => this.settled() && (!!this.text() || this.chosen().some(({ id }) => id !== other.id)),
  );
  protected readonly other = other;
  protected readonly count = (length: number, max: number) => `${length}/${max}`;

  async ngOnInit(): Promise<void> {
    const { demanderCorp, faultType } = this.selectedServiceRequest();
    const endpoint = '/api/wendro/fault-type/list';
    const query = { demanderCorp };
    const settle = () => this.settled.set(true);
    const options = { needed: true, tell: true, lost: settle };
    const reply = await this.server.post<FaultType[] | null>(endpoint, query, options);
    settle();
    if (!reply) return;
    this.offered.set(reply.data ?? []);
    if (reply.data?.length) return;
    // The user may have chosen "其他" meanwhile, which is always offered: it stays.
    this.chosen.update((chosen) =>
      chosen === faultType ? [] : chosen.filter(({ id }) => id === other.id),
    );
  }

  protected isChosen(type: FaultType): boolean {
    return this.chosen().some(({ id }) => id === type.id);
  }

  protected selectFaultType(type: FaultType): void {
    this.settled.set(true);
    this.chosen.update((chosen) => {
      if (this.isChosen(type)) return chosen.filter(({ id }) => id !== type.id);
      return type === other ? [other] : [...chosen.filter(({ id }) => id !== other.id), type];
    });
  }

  protected type(text: string): void {
    this.settled.set(true);
    this.text.set(text);
  }

  protected ok(): void {
    const { demanderCorp } = this.selectedServiceRequest();
    this.close({ demanderCorp, serviceRequest: this.text(), faultType: this.chosen() });
  }
}
