import { Component, input } from '@angular/core';
import { IonAvatar } from '@ionic/angular/ion-avatar';
import { IonLabel } from '@ionic/angular/ion-label';
import { defineCustomElement } from '@ionic/core/components/ion-item.js';
import { FileImage } from '../controls/file-image';

defineCustomElement();

/** The drawings that stand for a missing picture. */
const drawings = {
  person: 'assets/icon/message/contact/person.svg',
  corp: 'assets/icon/my/corp/no-logo.svg',
};

/** A row with picture and name, and what stands below: `<ion-item [contactName]="…" [picture]="…"><p>…</p></ion-item>` */
@Component({
  selector: 'ion-item[contactName]',
  imports: [FileImage, IonAvatar, IonLabel],
  template: `
    <ion-avatar slot="start">
      <img alt="" [fileId]="picture()" [none]="drawings[kind()]" />
    </ion-avatar>
    <ion-label class="ion-text-wrap">
      <h2>{{ contactName() }}</h2>
      <ng-content />
    </ion-label>
    <ng-content select="[slot=end]" />
  `,
})
export class ContactItem {
  readonly contactName = input.required<string | undefined>();
  /** A file id. */
  readonly picture = input.required<string | undefined>();
  readonly kind = input<keyof typeof drawings>('person');
  protected readonly drawings = drawings;
}
