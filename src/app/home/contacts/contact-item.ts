import { Component, computed, input } from '@angular/core';
import { IonAvatar } from '@ionic/angular/ion-avatar';
import { IonLabel } from '@ionic/angular/ion-label';
import { defineCustomElement } from '@ionic/core/components/ion-item.js';
import { fileUrl } from '../../core/file.service';

defineCustomElement();

/** A row with picture and name, and what stands below: `<ion-item [contactName]="…" [picture]="…"><p>…</p></ion-item>` */
@Component({
  selector: 'ion-item[contactName]',
  imports: [IonAvatar, IonLabel],
  template: `
    <ion-avatar slot="start"><img alt="" [src]="pictureUrl()" /></ion-avatar>
    <ion-label class="ion-text-wrap">
      <h2>{{ contactName() }}</h2>
      <ng-content />
    </ion-label>
    <ng-content select="[slot=end]" />
  `,
  styles: `
    /* A single row below a title ends the list. */
    ion-list-header + :host(:last-child) {
      --inner-border-width: 0;
    }
  `,
})
export class ContactItem {
  readonly contactName = input.required<string>();
  /** A file id. */
  readonly picture = input.required<string>();
  readonly kind = input<'person' | 'corp'>('person');

  /** A drawing stands in for a missing picture. */
  protected readonly pictureUrl = computed(() => {
    const fileId = this.picture();
    const missing = !fileId || fileId === '0';
    return missing ? `assets/icon/message/contact/${this.kind()}.svg` : fileUrl(fileId);
  });
}
