import { Component, computed, inject, input, signal, type OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonFab } from '@ionic/angular/ion-fab';
import { once } from '../../core/once';
import { overlayClose, Overlays } from '../../core/overlays';
import { Server } from '../../core/server';
import { ModalHeader } from '../../shared/modal-header';
import { PagedContent } from '../../shared/paged-content';
import { PickList } from '../../shared/pickers/pick-list';
import { SearchList } from '../../shared/pickers/search-list';
import { QuickSearch } from '../../shared/quick-search';
import { NewEntryRow } from '../../work/pickers/new-entry-row';
import { NewName } from '../../work/pickers/new-name';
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
        [picked]="choice()"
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

  protected readonly list = new SearchList<Row>((text, pager, options) => {
    // What was put at the head belongs to the first list alone.
    if (pager.pageNum === 1) this.head.set(undefined);
    return this.lookup().find(this.server, this.selected() as Partial<Row>)(text, pager, options);
  });
  protected readonly choice = signal<Row | undefined>(undefined);
  /** What the user has typed. */
  protected readonly added = signal<Row | undefined>(undefined);
  /** The present choice, when the first page lacks it. */
  private readonly head = signal<Row | undefined>(undefined);
  protected readonly rows = computed(() => {
    const head = this.head();
    const rows = this.list.rows();
    const { key } = this.lookup();
    return head ? [head, ...rows.filter((row) => row[key] !== head[key])] : rows;
  });

  protected readonly details = computed(() => {
    const { detail } = this.lookup();
    return detail ? [detail] : [];
  });

  async ngOnInit(): Promise<void> {
    await this.list.reload();
    if (this.list.total() === undefined || this.choice()) return;
    const { key, name, adds, tapTakes } = this.lookup();
    const selected = this.selected() as Row;
    // Where entries can be typed, one may be known by its name alone.
    const field = selected[key] ? key : adds && selected[name] ? name : undefined;
    if (!field) return;
    const listed = this.list.rows().find((row) => row[field] === selected[field]);
    const choice = { ...selected, [key]: listed?.[key] ?? selected[key] ?? '' };
    this.choice.set(choice);
    if (!listed && tapTakes) this.head.set(choice);
  }

  protected nameOf(row: Row): string {
    return `${row[this.lookup().name]}`;
  }

  protected readonly enterName = once(async (initial: string) => {
    const { key, name, adds } = this.lookup();
    const label = `${adds?.noun}名称`;
    const entered = await this.overlays.openModal(
      NewName,
      { noun: label, label, initial },
      { cssClass: 'modal-center-menu' },
    );
    if (!entered) return;
    const kept = adds?.keeps(this.selected());
    const entry = { ...kept, [key]: '', [name]: entered } as Row;
    this.added.set(entry);
    this.choice.set(entry);
  });
}
