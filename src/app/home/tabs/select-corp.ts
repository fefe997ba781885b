import { Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { checkmarkOutline } from 'ionicons/icons';
import { once } from '../../core/pages/once';
import { overlayClose } from '../../core/pages/overlays';
import { UserService, type UserCorp } from '../../core/session/user.service';
import { hasText } from '../has-text';
import { HomeCounts } from './home-counts';

/** The user's corporations, to switch to another one. */
@Component({
  selector: 'app-select-corp',
  imports: [IonIcon, IonItem, IonLabel, IonList, IonSearchbar, IonSpinner],
  template: `
    <ion-searchbar
      placeholder="请输入名称或首字母"
      (ionInput)="kw.set($event.detail.value ?? '')"
    />
    <ion-list lines="full">
      @for (corp of corpList(); track corp.corpId) {
        <ion-item button [detail]="false" (click)="changeCurrentCorp(corp)">
          <ion-label>{{ corp.shortName }}</ion-label>
          @if (corp.corpId === next()) {
            <ion-spinner slot="end" />
          } @else if (corp.corpId === currentCorp().corpId) {
            <ion-icon slot="end" color="primary" aria-label="当前企业" [icon]="checkmarkOutline" />
          }
        </ion-item>
      }
    </ion-list>
  `,
  styles: `
    :host {
      display: block;
      min-height: 100%;
      background: var(--ion-background-color);
    }

    ion-searchbar.ios {
      padding-bottom: var(--space-3);
    }
  `,
})
export class SelectCorp {
  readonly close = overlayClose<never>();
  private readonly userService = inject(UserService);
  private readonly counts = inject(HomeCounts);

  protected readonly checkmarkOutline = checkmarkOutline;
  protected readonly currentCorp = this.userService.currentCorp;
  protected readonly kw = signal('');
  protected readonly corpList = computed(() =>
    this.userService
      .corpList()
      .filter(({ shortName, pinyin }) => hasText(this.kw(), [shortName, pinyin])),
  );

  /** The corporation that the user moves to as soon as his rights there have come. */
  protected readonly next = signal<string | undefined>(undefined);

  constructor() {
    void this.userService.addPinyin();
    // Whoever closes the list meanwhile stays where he is.
    inject(DestroyRef).onDestroy(() => this.next.set(undefined));
  }

  protected readonly changeCurrentCorp = once(async (corp: UserCorp) => {
    this.next.set(corp.corpId);
    const isThere = await this.userService.switchCorp(corp, () => !!this.next());
    this.next.set(undefined);
    if (!isThere) return;
    this.close();
    this.counts.startOver();
  });
}
