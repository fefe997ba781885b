import { booleanAttribute, Component, computed, input } from '@angular/core';
import { outputFromObservable } from '@angular/core/rxjs-interop';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Subject } from 'rxjs';
import { breakable } from './breakable';
import { infoIcons } from './info-icons';

/** A small coloured label: a state in the colour of its number, or a flag for what needs mending. */
export interface InfoLabel {
  text: string | null | undefined;
  state: number | 'flag';
}

/** An icon stands in for the caption. Two items share a line. */
export interface InfoItem {
  icon: keyof typeof infoIcons;
  text: string | number | null | undefined;
  /** Takes the whole line. */
  wide?: boolean;
  /** The place, which stands out. */
  where?: boolean;
  show?: boolean;
}

/**
 * The summary of a record, in an `ion-card` of its own or among others with `lines` between them.
 * What stands inside comes before the labels.
 */
@Component({
  selector: 'app-info-card',
  imports: [IonBadge, IonIcon],
  template: `
    <div
      class="record"
      [attr.role]="isButton() ? 'button' : null"
      [attr.tabindex]="isButton() ? 0 : null"
      [class.lines]="lines()"
      (click)="tap($event)"
      (keydown.enter)="tap($event)"
    >
      <header>
        <h2>
          {{ heading() }}
          @if (time()) {
            <time>{{ time() }}</time>
          }
        </h2>
        <ng-content />
        @for (label of labels(); track $index) {
          @if (label.text) {
            <ion-badge class="state state-{{ label.state }}">{{ label.text }}</ion-badge>
          }
        }
      </header>
      @for (item of shown(); track $index) {
        <span [class.wide]="item.wide" [class.where]="item.where">
          @if (item.text) {
            <ion-icon [icon]="icons[item.icon]" />
            {{ breakable(item.text) }}
          }
        </span>
      }
    </div>
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class InfoCard {
  readonly heading = input<string | null>();
  readonly time = input<string | null>();
  readonly labels = input<readonly InfoLabel[]>([]);
  readonly items = input.required<readonly InfoItem[]>();
  readonly lines = input(false, { transform: booleanAttribute });
  /** Off for a card on which a tap does nothing. */
  readonly opens = input(true);
  private readonly taps = new Subject<void>();
  readonly tapped = outputFromObservable(this.taps);

  protected readonly breakable = breakable;
  protected readonly icons = infoIcons;
  protected readonly shown = computed(() => this.items().filter(({ show = true }) => show));

  /** The cards built on this one have an output `click`, whose listener must not get the browser's event too. */
  protected tap(event: Event): void {
    event.stopPropagation();
    this.taps.next();
  }

  protected isButton(): boolean {
    return this.opens() && this.taps.observed;
  }
}
