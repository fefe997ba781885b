import { Component, input } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonNote } from '@ionic/angular/ion-note';
import { live } from '../../core/forms/live';
import { FileUpload } from '../../shared/attachments/file-upload';
import { PhotoGroup } from '../../shared/attachments/photo-group';
import type { FinishFiles } from './finish-files';

/** The pictures of a finished job, as its demander wants them. */
@Component({
  selector: 'app-finish-files-rows',
  imports: [FileUpload, FormsModule, IonItem, IonLabel, IonList, IonNote, PhotoGroup],
  template: `
    @let from = files();
    @if (from.fileConfigList.value() !== null) {
      <ion-list inset class="form">
        @for (row of from.rows(); track row.control) {
          @if (from.isPassed()) {
            <vek-file-upload disabled [itemName]="row.name" [ngModel]="live(row.control).value" />
          } @else {
            <app-photo-group
              [control]="row.control"
              [description]="row.description"
              [least]="row.minNum"
              [most]="row.maxNum"
              [name]="row.name"
            />
          }
        }
        @if (from.fileConfigList.value() === undefined) {
          @let isLate = from.fileConfigList.isSettled();
          <ion-item [button]="isLate" [detail]="false" (click)="from.fileConfigList.isThere()">
            <ion-label>完成附件</ion-label>
            <ion-note slot="end" [color]="isLate ? 'primary' : 'medium'">
              {{ isLate ? '重新加载' : '加载中...' }}
            </ion-note>
          </ion-item>
        }
      </ion-list>
    }
  `,
})
export class FinishFilesRows {
  readonly files = input.required<FinishFiles>();
  protected readonly live = live;
}
