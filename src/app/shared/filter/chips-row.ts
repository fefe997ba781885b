import { Component, computed, input, model } from '@angular/core';
import { IonChip } from '@ionic/angular/ion-chip';
import { Words } from '../controls/words';
import { FilterRow } from './filter-row';

/** One of several things that can be chosen together. */
export interface Chip {
  code: number | string;
  name: string;
}

/** A condition of a filter that opens to a grid of chips, any number of which can be chosen. */
@Component({
  selector: 'app-chips-row',
  imports: [FilterRow, IonChip, Words],
  template: `
    <app-filter-row
      [label]="label()"
      [value]="names()"
      [open]="open()"
      (click)="open.set(!open())"
    />
    @if (open()) {
      <div class="chips">
        @for (chip of choices(); track chip.code) {
          @let on = isChosen(chip);
          <ion-chip role="button" [class.on]="on" [attr.aria-pressed]="on" (click)="toggle(chip)">
            <span [words]="chip.name"></span>
          </ion-chip>
        }
      </div>
    }
  `,
})
export class ChipsRow {
  readonly label = input.required<string>();
  readonly choices = input.required<readonly Chip[]>();
  /** In the order in which they were chosen. */
  readonly chosen = model<readonly Chip[]>([]);
  readonly open = model(false);

  protected readonly names = computed(() =>
    this.chosen()
      .map(({ name }) => name)
      .join(),
  );

  protected isChosen({ code }: Chip): boolean {
    return this.chosen().some((one) => one.code === code);
  }

  protected toggle(chip: Chip): void {
    this.chosen.update((chosen) =>
      this.isChosen(chip) ? chosen.filter(({ code }) => code !== chip.code) : [...chosen, chip],
    );
  }
}
