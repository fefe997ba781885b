import { Component, inject, signal, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { Overlays } from '../core/pages/overlays';
import { BookTimePicker } from '../shared/controls/book-time';
import { ContentLoading } from '../shared/controls/content-loading';
import { Filtrate } from '../shared/controls/filtrate';
import { LongPress } from '../shared/controls/long-press';
import { NumberInput } from '../shared/controls/number-input';
import { PinCodeInput } from '../shared/controls/pin-code-input';
import { StarRating } from '../shared/controls/star-rating';
import { TagsButton } from '../shared/controls/tags-button';
import { PageHeader } from '../shared/pages/page-header';
import { SerialChoosePopover } from '../shared/popovers/serial-choose-popover';
import { SerialCreatePopover } from '../shared/popovers/serial-create-popover';
import { WorkCreatePopover } from '../shared/popovers/work-create-popover';
import { WorkTypePopover } from '../shared/popovers/work-type-popover';
import { Trials } from './trials';

@Component({
  selector: 'app-controls',
  imports: [
    ContentLoading,
    IonButton,
    IonContent,
    IonItem,
    IonLabel,
    IonList,
    IonToggle,
    LongPress,
    NumberInput,
    PageHeader,
    PinCodeInput,
    StarRating,
    TagsButton,
    Trials,
  ],
  template: `
    <ion-header pageTitle="小控件" />
    <ion-content>
      <p class="ion-padding-horizontal">
        事件：<output>{{ told().join(' ') }}</output>
      </p>
      <ion-list inset class="form">
        <ion-item>
          <ion-label>数量</ion-label>
          <vek-number-input slot="end" minNumber="1" [number]="2" (complete)="tell($event)" />
        </ion-item>
        <ion-item>
          <vek-item-img-star leftLabel="服务态度" [num]="5" (complete)="tell($event)" />
        </ion-item>
        <ion-item detail button (click)="tell('行')">
          <vek-item-img-star
            isTurn
            leftLabel="12"
            leftLabelStyle="color: var(--ion-color-primary)"
            nzDisabled
            [num]="2"
          />
        </ion-item>
        <ion-item>
          <vek-item-img-star
            leftLabel="八星"
            rightLabel="1,2,3,4,5,6,7,8"
            scores="1,2,3,4,5,6,7,8"
            [num]="3"
            [numCount]="8"
            (complete)="tell($event)"
          />
        </ion-item>
        <ion-item button [detail]="false">
          <ion-label long-press (onLongPress)="tell('长按')" (onLongPressing)="tell('…')">
            长按这里
          </ion-label>
        </ion-item>
      </ion-list>
      <app-trials [trials]="popovers" />
      <div class="ion-padding">
        <vek-tags-button isClick [tagsList]="tags" (complete)="tellTags($event)" />
        <br />
        <vek-tags-button isChecked [tagsList]="tags" />
        <br />
        <vek-pin-code-input (complete)="tell($event)" />
        <ion-button (click)="pin().setFocus()">输入验证码</ion-button>
        <ion-toggle #loading>加载中</ion-toggle>
        <vek-content-loading [isLoading]="loading.checked"><p>已加载的内容</p></vek-content-loading>
      </div>
    </ion-content>
  `,
})
export class ControlsPage {
  protected readonly told = signal<readonly string[]>([]);
  protected readonly pin = viewChild.required(PinCodeInput);
  protected readonly tags = ['准时到达', '技术熟练', '态度友好', '着装整洁', '讲解清楚'].map(
    (tagName, id) => ({ id, tagName }),
  );

  private readonly overlays = inject(Overlays);
  protected readonly popovers = [
    {
      name: '预约时间',
      open: () => this.overlays.openModal(BookTimePicker, {}, { cssClass: 'modal-four-screen' }),
    },
    { name: '筛选', open: () => this.overlays.openModal(Filtrate) },
    {
      name: '新建工单',
      open: (event: Event) => this.overlays.openPopover(WorkCreatePopover, {}, { event }),
    },
    {
      name: '工单类型',
      open: (event: Event) => this.overlays.openPopover(WorkTypePopover, {}, { event }),
    },
    {
      name: '生成序列号',
      open: (event: Event) =>
        this.overlays.openPopover(
          SerialCreatePopover,
          {},
          { event, cssClass: 'popover-thirty-width' },
        ),
    },
    {
      name: '选择序列号',
      open: (event: Event) =>
        this.overlays.openPopover(
          SerialChoosePopover,
          { serialList: ['HX6820A2403917', 'HX6820A2403921'] },
          { event },
        ),
    },
  ];

  protected tell(what: string | number): void {
    this.told.update((told) => [...told.slice(-9), `${what}`]);
  }

  protected tellTags(tags: { tagName: string }[]): void {
    this.tell(tags.map(({ tagName }) => tagName).join());
  }
}
