import { Component, computed, inject, input, signal, type OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonFab } from '@ionic/angular/ion-fab';
import { once } from '../../core/pages/once';
import { overlayClose, Overlays } from '../../core/pages/overlays';
import { Server } from '../../core/server/server';
import { PagedContent } from '../../shared/lists/paged-content';
import { QuickSearch } from '../../shared/lists/quick-search';
import { ModalHeader } from '../../shared/pages/modal-header';
import { typedDialog } from '../../shared/pages/typed-dialog';
import { NewEntryRow } from '../../shared/pickers/new-entry-row';
import { NewName } from '../../shared/pickers/new-name';
import { PickList } from '../../shared/pickers/pick-list';
import { SearchList } from '../../shared/pickers/search-list';
import type { Lookup } from './lookups';

/** Chooses one record of the kind that the `lookup` describes. */
@Component({
  selector: 'app-kl-lookup-picker',
  imports: [IonButton, IonFab, ModalHeader, NewEntryRow, PagedContent, PickList, QuickSearch],
  template: `
    @let kind = lookup();
    <ion-header
      [modalTitle]="kind.title"
      [ready]="!!choice()"
      (cancelled)="close()"
      (confirmed)="close(choice())"
    />
    <ion-content [class.adds]="kind.adds" [pagedList]="list">
      @if (kind.hint; as hint) {
        <app-quick-search [hint]="hint" (searched)="list.search($event)" />
      }
      <app-pick-list
        [key]="kind.key"
        [name]="kind.name"
        [details]="details()"
        [rows]="rows()"
        [picked]="picked()"
        (pick)="kind.tapTakes ? close($event) : choice.set($event)"
      >
        @if (added(); as entry) {
          <app-new-entry-row
            [name]="nameOf(entry)"
            [details]="[kind.detail?.(entry)]"
            [picked]="choice() === entry"
            (pick)="close(entry)"
            (edit)="enterName(nameOf(entry))"
          />
        }
      </app-pick-list>
      @if (kind.adds && !added()) {
        <ion-fab slot="fixed" vertical="bottom" horizontal="end">
          <ion-button shape="round" (click)="enterName('')">{{ kind.adds.noun }}</ion-button>
        </ion-fab>
      }
    </ion-content>
  `,
  styles: `
    /* The last row can be scrolled clear of the button. */
    .adds {
      --padding-bottom: 72px;
    }
  `,
})
export class LookupPicker<Row extends object> implements OnInit {
  private readonly server = inject(Server);
  private readonly overlays = inject(Overlays);

  readonly lookup = input.required<Lookup<Row>>();
  /** The present choice, with whatever narrows the list: some fields of a row. */
  readonly selected = input<object>({});
  readonly close = overlayClose<Row>();

  protected readonly list: SearchList<Row> = new SearchList<Row>(async (text, pager, options) => {
    const find = this.lookup().find(this.server, this.selected() as Partial<Row>);
    const reply = await find(text, pager, options);
    const rows = reply?.data?.list ?? [];
    this.findKey(rows);
    const isFirst = text === undefined && this.list.total() === undefined;
    return reply && isFirst ? { data: { ...reply.data, list: this.withPicked(rows) } } : reply;
  });
  protected readonly choice = signal<Row | undefined>(undefined);
  /** What the user has typed. */
  protected readonly added = signal<Row | undefined>(undefined);
  /** The choice, unless it is what the user has typed. */
  protected readonly picked = computed(() =>
    this.choice() === this.added() ? undefined : this.choice(),
  );
  protected readonly rows = computed(() => {
    const { key } = this.lookup();
    // The row that was put at the head comes again with the page to which it belongs.
    return this.list.rows().filter((row, index, [head]) => !index || row[key] !== head[key]);
  });

  protected readonly details = computed(() => {
    const { detail } = this.lookup();
    return detail ? [detail] : [];
  });

  ngOnInit(): void {
    const { key, name, adds } = this.lookup();
    const selected = this.selected() as Row;
    // A typed entry may have a name alone.
    if (selected[key] || (adds && selected[name])) {
      this.choice.set({ ...selected, [key]: selected[key] ?? '' });
    }
    void this.list.reload();
  }

  /** A choice that is known by its name alone gets its key from the list that has it. */
  private findKey(rows: readonly Row[]): void {
    const { key, name } = this.lookup();
    const picked = this.picked();
    const listed = rows.find((row) => row[name] === picked?.[name]);
    if (picked && !picked[key] && listed) this.choice.set({ ...picked, [key]: listed[key] });
  }

  /** If a tap takes a row at once, the present choice is put at the head of a list that lacks it. */
  private withPicked(rows: readonly Row[]): Row[] {
    const { key, tapTakes } = this.lookup();
    const picked = this.picked();
    const isMissing = picked && !rows.some((row) => row[key] === picked[key]);
    return tapTakes && isMissing ? [picked, ...rows] : [...rows];
  }

  protected nameOf(row: Row): string {
    return `${row[this.lookup().name]}`;
  }

  protected readonly enterName = once(async (initial: string) => {
    const { key, name, adds } = this.lookup();
    const label = `${adds?.noun}名称`;
    const inputs = { noun: label, label, initial };
    const entered = await this.overlays.openModal(NewName, inputs, typedDialog);
    if (!entered) return;
    const kept = adds?.keeps(this.selected());
    const entry = { ...kept, [key]: '', [name]: entered } as Row;
    this.added.set(entry);
    this.choice.set(entry);
  });
}
