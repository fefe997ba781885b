import { Component, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import type { PageRecord } from '../../core/records/page-record';
import { ContentLoading } from '../controls/content-loading';

/** What a page shows until its record is there: a spinner, and after a failure a button to try again. */
@Component({
  selector: 'app-record-loading',
  imports: [ContentLoading, IonButton],
  template: `
    @if (!record().data()) {
      <vek-content-loading [isLoading]="record().isLoading()">
        <p class="empty">
          加载失败<br />
          <ion-button fill="clear" (click)="record().retry()">重新加载</ion-button>
        </p>
      </vek-content-loading>
    }
  `,
})
export class RecordLoading {
  readonly record = input.required<Pick<PageRecord<unknown>, 'data' | 'isLoading' | 'retry'>>();
}
