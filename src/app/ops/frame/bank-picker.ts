import { Component, computed, inject, input, signal, type OnInit } from '@angular/core';
import { overlayClose } from '../../core/pages/overlays';
import { Server } from '../../core/server/server';
import { PagedContent } from '../../shared/lists/paged-content';
import { QuickSearch } from '../../shared/lists/quick-search';
import { ModalHeader } from '../../shared/pages/modal-header';
import { PickList } from '../../shared/pickers/pick-list';
import { PickedChips } from '../../shared/pickers/picked-chips';
import { SearchList } from '../../shared/pickers/search-list';
import type { BankLevel, BankLookup } from './bank-lookups';
import type { Custom } from './picker-records';

/** Chooses a bank: a tap on a head office lists its branches. */
@Component({
  selector: 'app-kl-bank-picker',
  imports: [ModalHeader, PagedContent, PickedChips, PickList, QuickSearch],
  template: `
    <ion-header
      [modalTitle]="lookup().titles[level().hasBranches ? 1 : 0]"
      [ready]="ready()"
      (cancelled)="close()"
      (confirmed)="close(choice())"
    />
    <ion-content [pagedList]="banks">
      <app-picked-chips name="bankName" [rows]="chosen()" (removed)="startAgain()" />
      <app-quick-search hint="根据 名称 搜索~" [text]="text()" (searched)="search($event)" />
      <app-pick-list
        key="bankCode"
        name="bankName"
        [rows]="banks.rows()"
        [picked]="choice()"
        (pick)="choose($event)"
      />
    </ion-content>
  `,
})
export class BankPicker implements OnInit {
  private readonly server = inject(Server);

  readonly lookup = input.required<BankLookup>();
  /** The present choice, with whatever narrows the list. */
  readonly selected = input<Partial<Custom>>({});
  readonly close = overlayClose<Custom>();

  protected readonly banks = new SearchList<Custom>((...page) =>
    this.lookup().find(this.server, this.selected(), this.level())(...page),
  );
  protected readonly level = signal<BankLevel>({ hasBranches: false });
  protected readonly text = signal('');
  protected readonly choice = signal<Custom | undefined>(undefined);
  protected readonly chosen = computed(() => [this.choice()].filter((one) => one !== undefined));
  protected readonly ready = computed(
    () => (this.choice()?.bankCode.trim().length ?? 0) >= this.lookup().takesFrom,
  );

  ngOnInit(): void {
    const selected = this.selected();
    const { bankCode = '', headBankCode } = selected;
    if (bankCode) this.choice.set(selected as Custom);
    if (bankCode.length >= this.lookup().opensBranchesFrom) {
      this.listBranches(headBankCode || bankCode.slice(0, 3));
    }
    void this.banks.reload();
  }

  protected search(text: string): void {
    this.text.set(text);
    void this.banks.search(text);
  }

  protected choose(bank: Custom): void {
    const { byName, tapTakes } = this.lookup();
    this.choice.set(bank);
    if (bank.bankCode.length > 3) {
      if (tapTakes) this.close(bank);
    } else if (byName) {
      void this.banks.search(bank.bankName);
    } else {
      this.listBranches(bank.bankCode);
      void this.banks.reload({ clear: true });
    }
  }

  private listBranches(headBankCode: string): void {
    this.level.set({ hasBranches: true, headBankCode });
  }

  /** Back to all head offices, with nothing chosen. */
  protected startAgain(): void {
    this.choice.set(undefined);
    this.level.update((level) => ({ ...level, hasBranches: false }));
    this.search('');
  }
}
