import { Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFab } from '@ionic/angular/ion-fab';
import { once } from '../../core/pages/once';
import { Overlays } from '../../core/pages/overlays';
import { ContentLoading } from '../../shared/controls/content-loading';
import { ModalHeader } from '../../shared/pages/modal-header';
import { typedDialog } from '../../shared/pages/typed-dialog';
import type { Item } from '../../shared/pickers/item-single-picker';
import { NewEntryRow } from '../../shared/pickers/new-entry-row';
import { NewName } from '../../shared/pickers/new-name';
import { PickList } from '../../shared/pickers/pick-list';
import { newEntryId } from './picker-records';

/** A heading of the left column, with what stands below it in the right one. */
export interface Heading extends Item {
  items: readonly Item[];
}

/** What is chosen of them; without an item its id is empty. */
export interface Choice {
  headingId?: string;
  item: Item;
}

export const none: Item = { id: '', name: '' };

/** The inside of a picker with two columns: headings at the left, their items at the right. */
@Component({
  selector: 'app-column-picker',
  imports: [ContentLoading, IonButton, IonContent, IonFab, ModalHeader, NewEntryRow, PickList],
  template: `
    <ion-header
      [modalTitle]="modalTitle()"
      [ready]="!!headings() && (canChooseHeader() || !!item().id)"
      (cancelled)="closed.emit(undefined)"
      (confirmed)="confirm()"
    />
    <ion-content [scrollY]="false">
      <vek-content-loading [isLoading]="isLoading()">
        <div class="columns">
          <nav>
            @for (one of headings(); track one.id) {
              <button type="button" [class.on]="one === heading()" (click)="heading.set(one)">
                {{ one.name }}
              </button>
            }
          </nav>
          <app-pick-list
            key="id"
            name="name"
            [rows]="items()"
            [picked]="item()"
            (pick)="tap($event)"
          >
            @if (added(); as entry) {
              <app-new-entry-row
                [name]="entry.name"
                [picked]="item().id === entry.id"
                (pick)="choose(entry)"
                (edit)="choose(entry); enterName(entry.name)"
              />
            }
          </app-pick-list>
        </div>
      </vek-content-loading>
      @if (canAdd() && !added() && heading().id) {
        <ion-fab slot="fixed" vertical="bottom" horizontal="end">
          <ion-button shape="round" (click)="enterName('')">新型号</ion-button>
        </ion-fab>
      }
    </ion-content>
  `,
  styles: `
    :host {
      display: contents;
    }

    vek-content-loading,
    .columns {
      height: 100%;
    }

    .columns {
      display: grid;
      grid-template-columns: 1fr 2fr;
    }

    .columns > * {
      overflow-y: auto;
    }

    /* The columns scroll, not the page: the last row comes clear of the button in its own. */
    ion-content:has(ion-fab) {
      --padding-bottom: 0px;
    }

    app-pick-list {
      padding-bottom: calc(60px + var(--ion-safe-area-bottom, 0px));
    }

    nav {
      background: var(--ion-item-background);
    }

    button {
      width: 100%;
      min-height: 48px;
      padding: var(--space-2);
      background: none;
      color: var(--ion-text-color);
      font-size: var(--text-md);
    }

    .on {
      background: var(--ion-background-color);
      color: var(--ion-color-primary);
      font-weight: 600;
    }
  `,
})
export class ColumnPicker {
  private readonly overlays = inject(Overlays);

  readonly modalTitle = input('');
  /** Undefined until they have come, and when they didn't. */
  readonly headings = input<readonly Heading[]>();
  readonly isLoading = input(false);
  readonly selected = input.required<Choice>();
  /** Whether a heading alone will do. */
  readonly canChooseHeader = input(false);
  /** Whether the user can add a model of his own. */
  readonly canAdd = input(false);
  /** Whether a tap on an item chooses it for good. */
  readonly tapCloses = input(true);
  readonly closed = output<{ heading: Item; item: Item } | undefined>();

  protected readonly heading = linkedSignal((): Heading => {
    const headings = this.headings() ?? [];
    const selected = headings.find(({ id }) => id === this.selected().headingId);
    return selected ?? headings.at(0) ?? { ...none, items: [] };
  });
  private readonly choice = linkedSignal(this.selected);
  /** An item that was chosen below another heading doesn't count, but a new entry does. */
  protected readonly item = computed(() => {
    const { headingId, item } = this.choice();
    return item.id === newEntryId || headingId === this.heading().id ? item : none;
  });
  /** A chosen item that the list no longer has still counts, and is shown. */
  protected readonly items = computed(() => {
    const { items } = this.heading();
    const present = this.item();
    const isListed = [none, ...items].some(({ id }) => id === present.id);
    return isListed || present.id === newEntryId ? items : [present, ...items];
  });
  protected readonly added = linkedSignal(() => {
    const { item } = this.selected();
    return item.id === newEntryId && item.name.trim() ? item : undefined;
  });

  protected choose(item: Item): void {
    this.choice.set({ headingId: this.heading().id, item });
  }

  protected tap(item: Item): void {
    this.choose(item);
    if (this.tapCloses()) this.confirm();
  }

  protected confirm(): void {
    this.closed.emit({ heading: this.heading(), item: this.item() });
  }

  protected readonly enterName = once(async (initial: string) => {
    const name = await this.overlays.openModal(
      NewName,
      { noun: '新设备型号', label: '新设备型号', initial },
      typedDialog,
    );
    if (!name) return;
    const entry = { id: newEntryId, name };
    this.added.set(entry);
    this.choose(entry);
  });
}
