import { Component, inject, input, linkedSignal } from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { MessageService } from '../../core/pages/message.service';
import { overlayClose } from '../../core/pages/overlays';
import { ModalHeader } from '../pages/modal-header';

/** Takes the name of an entry that the server doesn't hold; for a modal of class "modal-center-menu". */
@Component({
  selector: 'app-new-name',
  imports: [IonInput, IonItem, IonList, ModalHeader],
  template: `
    <ion-header
      confirmText="提交"
      [modalTitle]="(initial() ? '编辑' : '添加') + noun()"
      [ready]="!!name()"
      (cancelled)="close()"
      (confirmed)="submit()"
    />
    <ion-list class="form">
      <ion-item lines="none">
        <ion-input
          autofocus
          labelPlacement="stacked"
          [label]="label()"
          [maxlength]="100"
          [placeholder]="'请输入' + label()"
          [value]="name()"
          (ionInput)="name.set($event.detail.value ?? '')"
        />
      </ion-item>
    </ion-list>
  `,
  styles: `
    ion-input {
      margin-bottom: var(--space-2);
    }
  `,
})
export class NewName {
  private readonly messages = inject(MessageService);

  /** In the title, as "新客户". */
  readonly noun = input.required<string>();
  /** At the field, as "新客户名称". */
  readonly label = input.required<string>();
  readonly initial = input('');
  readonly close = overlayClose<string>();

  protected readonly name = linkedSignal(this.initial);

  protected submit(): void {
    if (this.name().trim()) return this.close(this.name());
    void this.messages.presentToast(`请输入${this.label()}！`);
    this.name.set('');
  }
}
