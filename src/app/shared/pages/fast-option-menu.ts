import { Component, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { closeOutline } from 'ionicons/icons';
import { overlayClose } from '../../core/pages/overlays';
import { Words } from '../controls/words';

/** Less frequent actions of a page; opened with `topMenu`, it drops from the top of the screen. */
@Component({
  selector: 'app-fast-option',
  imports: [IonButton, IonIcon, Words],
  template: `
    <header>
      功能直达
      <ion-button fill="clear" color="light" aria-label="关闭" (click)="close()">
        <ion-icon slot="icon-only" [icon]="closeOutline" />
      </ion-button>
    </header>
    <div class="tiles" style="--columns: 4">
      @for (option of options(); track option.label) {
        <button (click)="close(option)">
          <ion-icon [icon]="option.icon" />
          <span [words]="option.label"></span>
        </button>
      }
    </div>
  `,
  styles: `
    :host {
      padding-top: var(--ion-safe-area-top, 0);
      background: var(--ion-color-primary);
      color: var(--ion-color-primary-contrast);
    }

    header {
      display: flex;
      align-items: center;
      justify-content: space-between;
      padding-inline-start: var(--space-4);
      font-size: var(--text-lg);
      font-weight: 600;
    }

    header ion-button {
      min-width: 52px;
      min-height: 52px;
      margin: 0;
    }

    .tiles button,
    .tiles ion-icon {
      color: inherit;
    }
  `,
})
export class FastOptionMenu<Option extends { label: string; icon: string }> {
  readonly options = input.required<readonly Option[]>();
  readonly close = overlayClose<Option>();

  protected readonly closeOutline = closeOutline;
}
