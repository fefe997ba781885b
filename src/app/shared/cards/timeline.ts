import { Component, input } from '@angular/core';
import { SafeHtmlPipe } from '../../core/texts/safe-html-pipe';

export interface TimelineEntry {
  heading?: string;
  /** The server's markup. */
  text?: string;
  /** When it happened, and who did it. */
  foot?: string;
  /** Shows where it happened. */
  showMap?: () => void;
}

/** What happened when, in the server's order. */
@Component({
  selector: 'app-timeline',
  imports: [SafeHtmlPipe],
  template: `
    @if (entries().length) {
      <ol class="timeline">
        @for (entry of entries(); track $index) {
          <li>
            <h3>{{ entry.heading }}</h3>
            <div [innerHTML]="entry.text | safeHtml"></div>
            {{ entry.foot }}
            @if (entry.showMap; as showMap) {
              <div><a role="button" (click)="showMap()">查看地图></a></div>
            }
          </li>
        }
      </ol>
    }
  `,
})
export class Timeline {
  readonly entries = input.required<readonly TimelineEntry[]>();
}
