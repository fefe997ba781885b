import { Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { once } from '../../core/pages/once';
import { keyValueStore } from '../../platform/key-value-store';
import { Slides } from '../../shared/controls/slides';

/** What the app is for, in four pictures, once after the installation. */
@Component({
  selector: 'app-tutorial',
  imports: [IonButton, IonButtons, IonContent, IonHeader, IonToolbar, Slides],
  template: `
    <ion-header class="ion-no-border">
      <ion-toolbar>
        <ion-buttons slot="end">
          @if (showSkip()) {
            <ion-button (click)="startApp()">跳过</ion-button>
          }
        </ion-buttons>
      </ion-toolbar>
    </ion-header>
    <ion-content fullscreen [scrollY]="false">
      <app-slides [count]="slides.length" [(current)]="current">
        @for (slide of slides; track slide) {
          <section>
            <img alt="" [src]="'assets/icon/tutorial/slide' + slide + '.svg'" />
            @if ($last) {
              <ion-button fill="clear" (click)="startApp()">继续</ion-button>
            }
          </section>
        }
      </app-slides>
    </ion-content>
  `,
  styles: `
    ion-header {
      position: absolute;
    }
    ion-toolbar {
      --background: transparent;
    }
    app-slides {
      --dots-bottom: calc(40px + var(--ion-safe-area-bottom));
      height: 100%;
    }
    img {
      width: 100%;
      height: 100%;
    }
    section ion-button {
      position: absolute;
      bottom: calc(68px + var(--ion-safe-area-bottom));
      left: 50%;
      min-height: 44px;
      font-size: var(--text-lg);
      font-weight: 600;
      transform: translateX(-50%);
    }
  `,
})
export class TutorialPage {
  private readonly nav = inject(NavController);

  protected readonly slides = [1, 2, 3, 4];
  protected readonly current = signal(0);
  protected readonly showSkip = computed(() => this.current() < this.slides.length - 1);

  protected readonly startApp = once(async () => {
    // The guard of the home page leads on to the sign-in.
    await this.nav.navigateRoot('/home', { replaceUrl: true });
    await keyValueStore.set('did_tutorial', true);
  });
}
