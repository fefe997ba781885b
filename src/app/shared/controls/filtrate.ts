import { Component, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { chevronForward, chevronUp } from 'ionicons/icons';
import { overlayClose } from '../../core/pages/overlays';
import { FilterHeader } from '../filter/filter-header';

/** The frame of a filter for lists of work orders: its sections have no options yet. */
@Component({
  selector: 'app-filtrate',
  imports: [FilterHeader, IonContent, IonItem, IonList],
  template: `
    <ion-header filterHeader (left)="close()" (emptied)="filtrateCondition.set({})" />
    <ion-content>
      <ion-list inset class="form">
        @for (section of sections; track section.label) {
          @if (section.tag; as tag) {
            <ion-item
              button
              detail
              [detailIcon]="tags()[tag] ? icons.chevronForward : icons.chevronUp"
              (click)="changeTags(tag)"
            >
              {{ section.label }}
            </ion-item>
          } @else {
            <ion-item>{{ section.label }}</ion-item>
          }
        }
      </ion-list>
    </ion-content>
  `,
})
export class Filtrate {
  readonly close = overlayClose<Record<string, unknown>>();

  protected readonly icons = { chevronForward, chevronUp };
  protected readonly filtrateCondition = signal<Record<string, unknown>>({});
  protected readonly tags = signal<Record<string, boolean | undefined>>({});
  protected readonly sections = [
    { label: '设备', tag: 'device' },
    { label: '工单类型', tag: 'workStatus' },
    { label: '服务模式', tag: 'seviceModel' },
    { label: '服务人员', tag: 'serviceStaff' },
    { label: '服务网点', tag: 'seviceBranch' },
    { label: '渠道' },
    { label: '日期' },
  ];

  protected changeTags(tag: string): void {
    this.tags.update((tags) => ({ ...tags, [tag]: !tags[tag] }));
  }
}
