import { Component, computed, input, model } from '@angular/core';
import { IonChip } from '@ionic/angular/ion-chip';
import { FilterRow } from './filter-row';

/** One of several things that can be chosen together. */
export interface Choice {
  code: number | string;
  name: string;
}

/** A condition of a filter that opens to a grid of chips, any number of which can be chosen. */
@Component({
  selector: 'app-choice-row',
  imports: [FilterRow, IonChip],
  template: `
    <app-filter-row
      [label]="label()"
      [value]="names()"
      [open]="open()"
      (click)="open.set(!open())"
    />
    @if (open()) {
      <div class="chips">
        @for (choice of choices(); track choice.code) {
          @let on = isChosen(choice);
          <ion-chip role="button" [class.on]="on" [attr.aria-pressed]="on" (click)="toggle(choice)">
            {{ choice.name }}
          </ion-chip>
        }
      </div>
    }
  `,
})
export class ChoiceRow {
  readonly label = input.required<string>();
  readonly choices = input.required<readonly Choice[]>();
  /** In the order in which they were chosen. */
  readonly chosen = model<readonly Choice[]>([]);
  readonly open = model(false);

  protected readonly names = computed(() =>
    this.chosen()
      .map(({ name }) => name)
      .join(),
  );

  protected isChosen({ code }: Choice): boolean {
    return this.chosen().some((one) => one.code === code);
  }

  protected toggle(choice: Choice): void {
    this.chosen.update((chosen) =>
      this.isChosen(choice)
        ? chosen.filter(({ code }) => code !== choice.code)
        : [...chosen, choice],
    );
  }
}
