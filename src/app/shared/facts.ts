import { Component, computed, ElementRef, inject, input } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonIcon } from '@ionic/angular/ion-icon';
import { chevronForwardOutline, locationOutline } from 'ionicons/icons';
import type { AttachmentFile } from '../core/file';
import { FileUpload } from './attachments/file-upload';

/** A time, with the place where that happened behind its pin. */
export interface PlacedTime {
  /** Who, when it wasn't the order's engineer. */
  name?: string;
  time: string;
  viewAddress: () => void;
}

export interface Fact {
  label: string;
  value?: string | number | null;
  show?: boolean;
  /** Makes the value a link. */
  open?: () => void;
  /** Makes the whole row a button. */
  tap?: () => void;
  required?: boolean;
  /** Stands in the row while it can be tapped and has no value. */
  hint?: string;
  /** What is wrong with the value. */
  flaw?: string;
  places?: PlacedTime[];
  files?: AttachmentFile[];
}

/** Labels with their values, links and pictures: `<app-facts [rows]="rows()" />` */
@Component({
  selector: 'app-facts',
  imports: [FileUpload, FormsModule, IonIcon],
  template: `
    @for (part of parts(); track $index) {
      @if (part[0].files; as files) {
        <div class="form">
          <vek-file-upload disabled [itemName]="part[0].label" [ngModel]="files" />
        </div>
      } @else {
        <dl class="facts">
          @for (row of part; track $index) {
            <div [class.tap]="row.tap" (click)="row.tap?.()">
              <dt [class.required]="row.required">{{ row.label }}</dt>
              @let hint = row.tap && !row.value && row.hint;
              <dd [class.hint]="hint">
                @for (place of row.places; track $index) {
                  <div>
                    @if (place.name) {
                      ({{ place.name }})
                    }
                    <span>
                      <button [attr.aria-label]="row.label" (click)="place.viewAddress()">
                        <ion-icon [icon]="locationOutline" />
                      </button>
                      {{ place.time }}
                    </span>
                  </div>
                } @empty {
                  @if (row.open; as open) {
                    <a role="button" (click)="open()">{{ row.value }}</a>
                  } @else {
                    {{ hint || row.value }}
                  }
                }
                @if (row.flaw) {
                  <span class="flaw">{{ row.flaw }}</span>
                }
              </dd>
              @if (row.tap) {
                <ion-icon aria-hidden="true" [icon]="chevronForwardOutline" />
              }
            </div>
          }
        </dl>
      }
    }
  `,
  styles: `
    dd {
      white-space: pre-line;
    }

    .hint {
      color: var(--text-muted);
    }

    .required::after {
      content: '*';
      color: var(--ion-color-danger);
      margin-inline-start: 2px;
    }

    .flaw {
      color: var(--ion-color-danger);
    }

    dd span {
      white-space: nowrap;
    }
  `,
})
export class Facts {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  readonly rows = input.required<readonly Fact[]>();

  /** Pictures stand between the lists of the other rows. */
  protected readonly parts = computed(() => {
    const parts: Fact[][] = [];
    for (const row of this.rows().filter(({ show = true }) => show)) {
      const last = parts.at(-1);
      if (!last || row.files || last[0].files) parts.push([row]);
      else last.push(row);
    }
    return parts;
  });

  /** Brings a row into view. */
  show(label: string): void {
    const labels = [...this.host.querySelectorAll('dt')];
    const row = labels.find(({ textContent }) => textContent === label);
    row?.scrollIntoView({ block: 'center', behavior: 'smooth' });
  }

  protected readonly locationOutline = locationOutline;
  protected readonly chevronForwardOutline = chevronForwardOutline;
}
