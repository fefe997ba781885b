import { Component, computed, inject } from '@angular/core';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { NavController } from '@ionic/angular/nav-controller';
import { live } from '../../core/forms/live';
import { Typing } from '../../shared/forms/typing';
import { PageHeader } from '../../shared/pages/page-header';

/** Takes the number that the account shall have instead. */
@Component({
  selector: 'app-update-mobile',
  imports: [
    IonButton,
    IonContent,
    IonInput,
    IonItem,
    IonList,
    PageHeader,
    ReactiveFormsModule,
    Typing,
  ],
  template: `
    <ion-header pageTitle="更换手机号" />
    <ion-content>
      <ion-list inset class="form">
        <ion-item>
          <ion-input
            label="请输入手机号"
            labelPlacement="stacked"
            type="tel"
            clearInput
            takes="number"
            [formControl]="mobile"
            [maxlength]="11"
          />
        </ion-item>
      </ion-list>
      <div class="actions">
        <ion-button [disabled]="status() !== 'VALID'" (click)="sendSms()"
          >获取短信验证码</ion-button
        >
      </div>
    </ion-content>
  `,
})
export class NewMobilePage {
  private readonly nav = inject(NavController);

  protected readonly mobile = new FormControl('', {
    nonNullable: true,
    validators: [Validators.required, Validators.pattern(/^1\d{10}$/)],
  });
  protected readonly status = computed(() => live(this.mobile).status);

  protected sendSms(): void {
    const queryParams = { mobile: this.mobile.value };
    void this.nav.navigateForward('/my/user-info/send-sms', { queryParams });
  }
}
