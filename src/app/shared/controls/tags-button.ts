import { booleanAttribute, Component, input, linkedSignal, output } from '@angular/core';
import { IonChip } from '@ionic/angular/ion-chip';

export interface Tag {
  tagName: string;
}

/** Tags to tap on and off, or only to be seen. */
@Component({
  selector: 'vek-tags-button',
  imports: [IonChip],
  template: `
    <div class="chips" [style.--tags-in-a-row]="eachLineNum()">
      @for (tag of tagsList(); track tag) {
        <ion-chip
          role="checkbox"
          [attr.aria-checked]="checked().includes(tag)"
          [attr.inert]="isClick() ? null : ''"
          [class.on]="checked().includes(tag)"
          (click)="toggle(tag)"
        >
          {{ tag.tagName }}
        </ion-chip>
      }
    </div>
  `,
  styles: `
    .chips {
      grid-template-columns: repeat(var(--tags-in-a-row), 1fr);
      margin: 0;
      padding: 0;
      border: 0;
    }
  `,
})
export class TagsButton<Given extends Tag> {
  readonly tagsList = input.required<readonly Given[]>();
  /** Whether all of them start chosen. */
  readonly isChecked = input(false, { transform: booleanAttribute });
  /** The tags that start chosen, where not all do. */
  readonly chosen = input<readonly Tag[]>([]);
  /** Whether a tap changes them. */
  readonly isClick = input(false, { transform: booleanAttribute });
  readonly eachLineNum = input(3);
  /** The chosen tags, in the order of the list. */
  readonly complete = output<(Given & { isChecked: true })[]>();

  protected readonly checked = linkedSignal(() => {
    const names = this.chosen().map(({ tagName }) => tagName);
    return this.tagsList().filter(({ tagName }) => this.isChecked() || names.includes(tagName));
  });

  protected toggle(tapped: Given): void {
    const before = this.checked();
    const checked = this.tagsList().filter((tag) => before.includes(tag) !== (tag === tapped));
    this.checked.set(checked);
    this.complete.emit(checked.map((tag) => ({ ...tag, isChecked: true })));
  }
}
