import { Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { eyeOffOutline, eyeOutline } from 'ionicons/icons';

/** Makes the password field in which it stands readable: `<app-password-eye slot="end" />` */
@Component({
  selector: 'app-password-eye',
  imports: [IonButton, IonIcon],
  // `preventDefault` keeps the cursor in the field, and the keypad open.
  template: `
    <ion-button
      fill="clear"
      color="medium"
      aria-label="显示密码"
      [attr.aria-pressed]="showPw()"
      (click)="toggle()"
      (pointerdown)="$event.preventDefault()"
    >
      <ion-icon slot="icon-only" [icon]="showPw() ? eyeOutline : eyeOffOutline" />
    </ion-button>
  `,
})
export class PasswordEye {
  private readonly field = inject(IonInput);
  protected readonly showPw = signal(false);
  protected readonly eyeOutline = eyeOutline;
  protected readonly eyeOffOutline = eyeOffOutline;

  protected toggle(): void {
    this.showPw.update((shown) => !shown);
    this.field.type = this.showPw() ? 'text' : 'password';
  }
}
