import { Component, input } from '@angular/core';
import { Words } from '../../shared/controls/words';

export interface RecordLine {
  label: string;
  value?: string | number;
  show?: boolean;
  /** What the eye looks for first. */
  isName?: true;
  /** Something is wrong with the record. */
  isFlaw?: true;
}

/** The facts of a record in a list, as dense as its other cards; a thin line parts the groups. */
@Component({
  selector: 'app-record-lines',
  imports: [Words],
  template: `
    @for (group of groups(); track $index) {
      <dl class="facts">
        @for (line of group; track line.label) {
          @if (line.show ?? true) {
            <div [class.flaw]="line.isFlaw" [class.name]="line.isName">
              <dt [words]="line.label"></dt>
              <dd>{{ line.value }}</dd>
            </div>
          }
        }
      </dl>
    }
  `,
  styles: `
    .facts {
      --labels: min(8.3em, 100% - 9.7em);
      padding-block: 6px;
      font-size: var(--text-sm);
    }

    .facts:empty {
      display: none;
    }

    .facts + .facts {
      margin-inline-start: var(--space-4);
      padding-inline-start: 0;
      border-top: 1px solid var(--ion-border-color);
    }

    .facts > div {
      padding-block: 3px;
    }

    dd {
      white-space: pre-line;
      text-wrap: pretty;
    }

    .facts > .name {
      align-items: baseline;
    }

    .name dd {
      font-size: var(--text-lg);
      font-weight: 600;
    }

    .flaw dd {
      color: var(--state-engineer);
    }
  `,
})
export class RecordLines {
  readonly groups = input.required<readonly (readonly RecordLine[])[]>();
}
