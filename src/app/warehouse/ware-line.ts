import { Component, computed, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import type { WareApplyDetail, WareApplyReceiveDetail } from './ware-apply';
import { dayText } from './ware-apply-state';

/** A ware of a request, as it was asked for or as it was sent. */
@Component({
  selector: 'app-ware-line',
  imports: [IonButton],
  template: `
    <article class="record">
      <header>
        <h3>[{{ place() }}]&nbsp;{{ ware().wareName }}</h3>
        @if (receivable()) {
          <ion-button fill="outline" (click)="receive.emit()">收货</ion-button>
        }
      </header>
      @for (fact of facts(); track fact.label) {
        <span
          ><i>{{ fact.label }}:</i><b>{{ fact.value }}</b></span
        >
      }
      @if (sent()?.signerName; as signer) {
        <span class="wide">
          <i>签收人:</i><b>{{ signer }}&nbsp;{{ dayText(sent()?.signTime) }}</b>
          <a role="button" (click)="view.emit()">[查看]</a>
        </span>
      }
    </article>
  `,
  styles: `
    :host {
      display: block;
      margin-inline-start: var(--space-4);
    }

    :host(:not(:first-of-type)) {
      border-top: 1px solid var(--ion-border-color);
    }

    .record {
      padding-inline-start: 0;
    }

    header {
      align-items: center;
    }

    h3 {
      flex: 1;
      margin: 0;
      color: var(--ion-text-color);
      font-size: var(--text-md);
      font-weight: 600;
    }

    i {
      margin-inline-end: 4px;
      font-style: normal;
    }

    b {
      color: var(--ion-text-color);
      font-weight: 400;
    }

    a {
      margin: -13px;
      padding: 13px;
      color: var(--ion-color-primary);
    }

    ion-button {
      --border-radius: var(--radius-control);
      min-height: 44px;
      margin: 0;
      font-weight: 600;
    }
  `,
})
export class WareLine {
  readonly place = input.required<number>();
  readonly ware = input.required<WareApplyDetail>();
  /** The delivery of this ware, once it is sent. */
  readonly sent = input<WareApplyReceiveDetail>();
  readonly receivable = input(false);
  readonly receive = output<void>();
  readonly view = output<void>();

  protected readonly facts = computed(() => {
    const { code, qty } = this.ware();
    const sent = this.sent();
    return [
      { label: '物料编号', value: code },
      { label: '序列号', value: sent?.sn },
      { label: sent ? '数量' : '申请数量', value: qty },
      { label: '物料状态', value: sent?.statusName },
      { label: '签收状态', value: sent?.signedName },
    ].filter(({ value }) => value);
  });
  protected readonly dayText = dayText;
}
