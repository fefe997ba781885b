import { Component, computed, ElementRef, inject, input, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonIcon } from '@ionic/angular/ion-icon';
import { callOutline, chevronForwardOutline, locationOutline } from 'ionicons/icons';
import type { AttachmentFile } from '../../core/files/file';
import { SafeHtmlPipe } from '../../core/texts/safe-html-pipe';
import { NativeService } from '../../platform/native.service';
import { FileUpload } from '../attachments/file-upload';
import { Words } from '../controls/words';
import type { InfoLabel } from './info-card';

/** A time with a pin that shows where it happened. */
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
  /** The value is a phone number, which the whole row dials. */
  dials?: boolean;
  /** The server's markup: a longer text, below its label unless it warns. */
  html?: string;
  /** Makes the value a label in the colour of this state. */
  state?: InfoLabel['state'];
  /** Warns by its colour. */
  warns?: boolean;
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
  imports: [FileUpload, FormsModule, IonBadge, IonIcon, SafeHtmlPipe, Words],
  template: `
    @for (part of parts(); track $index) {
      @if (part[0].files?.length) {
        <div class="form">
          <vek-file-upload disabled [itemName]="part[0].label" [ngModel]="part[0].files" />
        </div>
      } @else {
        <dl class="facts">
          <!-- By its label, a row that can be tapped keeps its element when a late row comes in above it. -->
          @for (row of part; track row.tap || row.open || row.dials ? row.label : $index) {
            @let dials = row.dials && row.value;
            @let missing = row.label === asked() && !row.value;
            <div
              [class.missing]="missing"
              [class.tap]="row.tap || dials"
              [class.text]="row.html !== undefined && !row.warns"
              [class.warns]="row.warns"
              (click)="tap(row)"
            >
              <dt [class.required]="row.required" [words]="row.label"></dt>
              @let hint = row.tap && !row.value && row.hint;
              <dd [class.hint]="hint" [class.pretty]="isPretty(row.value)">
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
                  } @else if (row.html !== undefined) {
                    <div [innerHTML]="row.html | safeHtml"></div>
                  } @else if (row.state && row.value) {
                    <ion-badge class="state state-{{ row.state }}">{{ row.value }}</ion-badge>
                  } @else {
                    {{ hint || (missing ? '为必填项' : row.value) }}
                  }
                }
                @if (row.flaw) {
                  <span class="flaw">{{ row.flaw }}</span>
                }
              </dd>
              @if (row.tap) {
                <ion-icon [icon]="chevronForwardOutline" />
              } @else if (dials) {
                <ion-icon class="call" [icon]="callOutline" />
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

    /* No single character on the last line. */
    .pretty {
      text-wrap: pretty;
    }

    .hint {
      color: var(--text-muted);
    }

    .required::after {
      content: '\\2060*';
      color: var(--ion-color-danger);
      margin-inline-start: 2px;
    }

    .facts > .text {
      grid-template-columns: minmax(0, 1fr);
      gap: 2px;
    }

    /* A milder warning is the screen's own: --warning. */
    .warns :is(dt, dd) {
      color: var(--warning, var(--ion-color-danger));
    }

    .missing dd {
      color: var(--ion-color-danger);
    }

    /* As in forms, a mark at the card's edge. */
    .missing {
      position: relative;
    }

    .missing::before {
      content: '';
      position: absolute;
      inset: 0 auto 0 calc(-1 * var(--space-4));
      width: 4px;
      background: var(--ion-color-danger);
    }

    .state {
      margin-block: -3px;
    }

    .flaw {
      color: var(--ion-color-danger);
    }

    dd span {
      display: inline-block;
    }

    .tap:has(.call) dd,
    .tap > .call {
      color: var(--ion-color-primary);
    }

    .tap > .call {
      opacity: 1;
      margin-inline-end: 0;
    }
  `,
})
export class Facts {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly native = inject(NativeService);
  readonly rows = input.required<readonly Fact[]>();

  /** Pictures stand between the lists of the other rows. */
  protected readonly parts = computed(() => {
    const parts: Fact[][] = [];
    for (const row of this.rows().filter(({ show = true }) => show)) {
      const last = parts.at(-1);
      if (!last || row.files?.length || last[0].files?.length) parts.push([row]);
      else last.push(row);
    }
    return parts;
  });

  /** The row that has to be filled in first. */
  protected readonly asked = signal('');

  /** A date or a phone number would break at its hyphens. */
  protected isPretty(value: Fact['value']): boolean {
    return typeof value === 'string' && !/-\d/.test(value);
  }

  protected tap({ tap, dials, value }: Fact): void {
    if (tap) tap();
    else if (dials && value) this.native.callPhone(`${value}`);
  }

  /** Brings a row into view, and marks it until it has a value. */
  show(label: string): void {
    this.asked.set(label);
    const labels = [...this.host.querySelectorAll('dt')];
    const row = labels.find(({ textContent }) => textContent === label);
    row?.scrollIntoView({ block: 'center', behavior: 'smooth' });
  }

  protected readonly callOutline = callOutline;
  protected readonly locationOutline = locationOutline;
  protected readonly chevronForwardOutline = chevronForwardOutline;
}
