import {
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  signal,
  viewChild,
  type OnInit,
} from '@angular/core';
import { FormControl } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { checkmarkOutline } from 'ionicons/icons';
import { AuditResult } from '../../core/orders/work-order';
import { MessageService } from '../../core/pages/message.service';
import { overlayClose } from '../../core/pages/overlays';
import { TextAreaRow } from '../rows/text-area-row';
import { DrawingSurface } from './drawing-surface';

export interface SignaturePadResult {
  /** An `AuditResult`; what was given, often "", when the user decided nothing. */
  signatureStatus: string;
  /** A PNG data URL; "" without a signature. */
  signatureBase64Img: string;
  /** "无签名" or "补签"; "" with a signature. */
  signatureStatusName: string;
  signatureDescription: string;
  /** Whether the customer has drawn, and not only kept an earlier signature. */
  isDrew: boolean;
}

const refuse = {
  status: AuditResult.REFUSE,
  name: '无签名',
  hint: '请输入无签名原因描述',
};
const supplement = {
  status: AuditResult.SUPPLEMENT,
  name: '补签',
  hint: '请输入补签原因描述',
};

/** The customer signs, or the engineer says why there is no signature. */
@Component({
  selector: 'vek-signature-pad',
  imports: [
    DrawingSurface,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonTitle,
    IonToolbar,
    TextAreaRow,
  ],
  template: `
    <ion-header>
      <ion-toolbar color="primary">
        <ion-buttons slot="start"><ion-button (click)="close()">取消</ion-button></ion-buttons>
        <ion-title>签名</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      @if (isForEdit() && signatureDescriptionBefore()) {
        <p>{{ signatureDescriptionBefore() }}</p>
      }
      @if (enabled()) {
        <div class="sides">
          @if (options().length) {
            <ion-list inset>
              @for (option of options(); track option) {
                <ion-item button [detail]="false" (click)="choose(option.status)">
                  <ion-label>{{ option.name }}</ion-label>
                  @if (option.status === status()) {
                    <ion-icon
                      slot="end"
                      color="primary"
                      aria-label="已选"
                      [icon]="checkmarkOutline"
                    />
                  }
                </ion-item>
              }
            </ion-list>
          }
          @if (excuse(); as excuse) {
            <ion-list inset class="form">
              <app-text-area-row
                [label]="excuse.name"
                [control]="reason"
                [hint]="excuse.hint"
                [max]="200"
              />
            </ion-list>
          } @else {
            <app-drawing-surface [image]="image()" (stroke)="isDrew.set(true)" />
          }
        </div>
      }
    </ion-content>
    @if (enabled()) {
      <ion-footer>
        <ion-toolbar>
          <div class="actions">
            @if (!excuse()) {
              <ion-button fill="outline" (click)="restart()">重签</ion-button>
            }
            <ion-button (click)="confirm()">确定</ion-button>
          </div>
        </ion-toolbar>
      </ion-footer>
    }
  `,
  styles: `
    p {
      margin: var(--space-3) var(--space-4) 0;
      color: var(--text-muted);
      overflow-wrap: anywhere;
    }
    app-drawing-surface {
      margin: 11px;
    }
    /* On a phone that lies on its side, both fit beside each other. */
    @media (max-height: 480px) and (orientation: landscape) {
      .sides {
        display: flex;
        align-items: flex-start;
      }
      .sides > :first-child {
        flex: 0 0 136px;
      }
      .sides > :last-child {
        flex: 1;
      }
    }
  `,
})
export class SignaturePad implements OnInit {
  /** An earlier signature, to be shown. */
  readonly signatureBase64Img = input('');
  readonly signatureStatus = input('');
  readonly signatureDescription = input('');
  /** The customer has to sign, now or later. */
  readonly requireSign = input(false);
  /** For an order that was finished before, with the reason that was given then. */
  readonly isForEdit = input(false);
  readonly signatureDescriptionBefore = input('');
  /** Off: nothing but that reason shows. */
  readonly enabled = input(true);
  readonly close = overlayClose<SignaturePadResult>();

  protected readonly options = computed(() => [
    ...(this.requireSign() ? [] : [refuse]),
    ...(this.isForEdit() ? [] : [supplement]),
  ]);
  protected readonly status = linkedSignal(this.signatureStatus);
  /** Why there is no signature; undefined while the customer can sign. */
  protected readonly excuse = computed(() => {
    const excuses = this.isForEdit() ? [refuse] : [refuse, supplement];
    return excuses.find(({ status }) => status === this.status());
  });
  protected readonly reason = new FormControl('');
  protected readonly image = linkedSignal(this.signatureBase64Img);
  protected readonly isDrew = signal(false);
  protected readonly checkmarkOutline = checkmarkOutline;

  private readonly messages = inject(MessageService);
  private readonly surface = viewChild(DrawingSurface);

  ngOnInit(): void {
    this.reason.setValue(this.signatureDescription());
  }

  /** A second tap takes the choice back. */
  protected choose(status: string): void {
    this.status.update((chosen) => (chosen === status ? '' : status));
    this.reason.setValue('');
    this.image.set('');
    this.isDrew.set(false);
  }

  protected restart(): void {
    this.surface()?.clear();
    this.image.set('');
    this.status.set('');
    this.isDrew.set(false);
  }

  protected confirm(): void {
    const excuse = this.excuse();
    const description = this.reason.value ?? '';
    if (excuse && !description.trim()) return void this.messages.presentToast('请输入描述');
    // An earlier signature takes a moment to be drawn.
    const image = this.surface()?.read() || this.image();
    this.close({
      signatureStatus: image ? AuditResult.PASS : this.status(),
      signatureBase64Img: image,
      signatureStatusName: excuse?.name ?? '',
      signatureDescription: description,
      isDrew: this.isDrew(),
    });
  }
}
