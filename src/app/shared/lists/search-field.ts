import { Component, input, output, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { SearchHint } from './search-hint';

/** Searches on Enter or on the button that stands there while the user types. */
@Component({
  selector: 'app-search-field',
  imports: [IonButton, IonSearchbar],
  template: `
    <ion-searchbar
      #field
      enterkeyhint="search"
      [placeholder]="hint()"
      [value]="text()"
      (ionFocus)="focused.set(true)"
      (ionBlur)="focused.set(false)"
      (keyup.enter)="search(field)"
    />
    @if (focused()) {
      <!-- Otherwise the press would take the focus, and the button be gone before the click. -->
      <ion-button fill="clear" (mousedown)="$event.preventDefault()" (click)="search(field)">
        搜索
      </ion-button>
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: end;
    }

    ion-button {
      --padding-start: 0;
      --padding-end: var(--space-4);
      flex: none;
      min-height: 44px;
      margin: 0;
      font-size: var(--text-md);
    }
  `,
})
export class SearchField extends SearchHint {
  readonly text = input<string>();
  readonly searched = output<string>();

  protected readonly focused = signal(false);

  protected async search(field: IonSearchbar): Promise<void> {
    this.searched.emit(field.value ?? '');
    // Takes the phone's keyboard away.
    (await field.getInputElement()).blur();
  }
}
