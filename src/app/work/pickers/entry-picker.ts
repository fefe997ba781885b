import { Component, inject, input, linkedSignal, output, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonFab } from '@ionic/angular/ion-fab';
import { once } from '../../core/pages/once';
import { Overlays } from '../../core/pages/overlays';
import { PagedContent } from '../../shared/lists/paged-content';
import { QuickSearch } from '../../shared/lists/quick-search';
import { ModalHeader } from '../../shared/pages/modal-header';
import { typedDialog } from '../../shared/pages/typed-dialog';
import type { Item } from '../../shared/pickers/item-single-picker';
import { NewEntryRow } from '../../shared/pickers/new-entry-row';
import { NewName } from '../../shared/pickers/new-name';
import { PickList } from '../../shared/pickers/pick-list';
import type { SearchList } from '../../shared/pickers/search-list';
import { newEntryId } from './picker-records';

/** The inside of a picker with a long list, to which the user can add one entry by typing its name. */
@Component({
  selector: 'app-entry-picker',
  imports: [IonButton, IonFab, ModalHeader, NewEntryRow, PagedContent, PickList, QuickSearch],
  template: `
    <ion-header
      [modalTitle]="title()"
      [ready]="!!choice()"
      (cancelled)="closed.emit(undefined)"
      (confirmed)="closed.emit(choice())"
    />
    <ion-content [pagedList]="entries()">
      <app-quick-search [hint]="hint()" (searched)="search($event)" />
      <app-pick-list
        key="id"
        name="name"
        [rows]="entries().rows()"
        [picked]="choice()"
        (pick)="closed.emit($event)"
      >
        @if (added(); as entry) {
          <app-new-entry-row
            [name]="entry.name"
            [picked]="choice()?.id === entry.id"
            (pick)="choice.set(entry)"
            (edit)="choice.set(entry); enterName(entry.name)"
          />
        }
      </app-pick-list>
      @if (canAdd() && !added()) {
        <ion-fab slot="fixed" vertical="bottom" horizontal="end">
          <ion-button shape="round" (click)="enterName(text())">{{ noun() }}</ion-button>
        </ion-fab>
      }
    </ion-content>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class EntryPicker {
  private readonly overlays = inject(Overlays);

  readonly title = input.required<string>();
  readonly hint = input.required<string>();
  /** What the user can add, as "新客户". */
  readonly noun = input.required<string>();
  readonly entries = input.required<SearchList<Item>>();
  readonly selected = input<Item>();
  readonly canAdd = input(false);
  readonly closed = output<Item | undefined>();

  protected readonly choice = linkedSignal(this.selected);
  protected readonly added = linkedSignal(() => {
    const selected = this.selected();
    return selected?.id === newEntryId ? selected : undefined;
  });
  /** What was searched last. */
  protected readonly text = signal('');

  protected search(text: string): void {
    this.text.set(text);
    void this.entries().search(text);
  }

  protected readonly enterName = once(async (initial: string) => {
    const name = await this.overlays.openModal(
      NewName,
      { noun: this.noun(), label: `${this.noun()}名称`, initial },
      typedDialog,
    );
    if (!name) return;
    const entry = { id: newEntryId, name };
    this.added.set(entry);
    this.choice.set(entry);
  });
}
