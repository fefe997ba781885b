import { Component, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { chevronBack, chevronForward, chevronUp, refreshOutline } from 'ionicons/icons';
import { overlayClose } from '../../core/overlays';

/** The frame of a filter for lists of work orders: its sections have no options yet. */
@Component({
  selector: 'app-filtrate',
  imports: [IonButton, IonButtons, IonContent, IonHeader, IonIcon, IonItem, IonList, IonToolbar],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start">
          <ion-button class="back" aria-label="返回" (click)="close()">
            <ion-icon slot="icon-only" [icon]="icons.chevronBack" />
          </ion-button>
        </ion-buttons>
        <ion-buttons slot="end">
          <ion-button aria-label="重置" (click)="filtrateCondition.set({})">
            <ion-icon slot="icon-only" [icon]="icons.refreshOutline" />
          </ion-button>
        </ion-buttons>
      </ion-toolbar>
    </ion-header>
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

  protected readonly icons = { chevronBack, chevronForward, chevronUp, refreshOutline };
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
