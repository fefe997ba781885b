import { Component, input, type OnInit } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { overlayClose } from '../../core/pages/overlays';
import { ModalHeader } from '../../shared/pages/modal-header';

/** Shows that a modal gets what it is opened with, and gives back a result. */
@Component({
  selector: 'app-modal-demo',
  imports: [IonContent, ModalHeader],
  template: `
    <ion-header
      modalTitle="modal测试"
      confirmText="Close"
      (cancelled)="close()"
      (confirmed)="close({ dismissed: true })"
    />
    <ion-content />
  `,
})
export class ModalDemo implements OnInit {
  readonly firstName = input('');
  readonly lastName = input('');
  readonly middleInitial = input('');
  readonly close = overlayClose<{ dismissed: boolean }>();

  ngOnInit(): void {
    console.log(this.firstName(), this.lastName(), this.middleInitial());
  }
}
