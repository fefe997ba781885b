import { Component, computed, inject, input, type OnInit } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { arrowDownCircle, arrowUpCircle, trashOutline } from 'ionicons/icons';
import { MessageService } from '../../core/pages/message.service';
import { once } from '../../core/pages/once';
import { overlayClose } from '../../core/pages/overlays';
import { PageRecord } from '../../core/records/page-record';
import { Facts, type Fact } from '../../shared/cards/facts';
import { ModalHeader } from '../../shared/pages/modal-header';
import { RecordLoading } from '../../shared/pages/record-loading';
import { listSignatureFile } from '../work-files';
import { HeadRow } from './head-row';
import type { WarePart, WareReplaceDto } from './ware-records';
import { WareReplaceService } from './ware-replace.service';

/** The parts that were replaced for an order. */
@Component({
  selector: 'app-ware-replace-list',
  imports: [Facts, HeadRow, IonCard, IonContent, IonIcon, ModalHeader, RecordLoading],
  template: `
    <ion-header modalTitle="物料更换列表" cancelText="返回" confirmText="" (cancelled)="cancel()" />
    <ion-content>
      <app-record-loading [record]="record" />
      @for (one of shown(); track one.replaced) {
        <ion-card>
          <app-head-row
            heading="物料更换信息"
            [action]="canDelete() ? '删除' : undefined"
            [actionIcon]="trashOutline"
            (acted)="delete(one.replaced)"
          />
          <app-head-row heading="使用记录">
            <ion-icon color="success" [icon]="arrowDownCircle" />
          </app-head-row>
          <app-facts [rows]="one.used" />
          @if (one.recycled; as recycled) {
            <app-head-row heading="回收记录">
              <ion-icon color="warning" [icon]="arrowUpCircle" />
            </app-head-row>
            <app-facts [rows]="recycled" />
          }
        </ion-card>
      }
    </ion-content>
  `,
  styles: `
    app-facts {
      display: block;
      margin-top: calc(-1 * var(--space-2));
    }
  `,
})
export class WareReplaceList implements OnInit {
  private readonly replaces = inject(WareReplaceService);
  private readonly messages = inject(MessageService);

  readonly workId = input.required<string>();
  readonly canDelete = input(false);
  /** Gives the number of records that are left; undefined as long as it isn't known. */
  readonly close = overlayClose<{ wareReplaceCount: number }>();

  protected readonly record = new PageRecord<WareReplaceDto[]>(async (options) => {
    const data = await this.replaces.list(this.workId(), options);
    return data && { data };
  });
  protected readonly shown = computed(() =>
    this.record.data()?.map((replaced) => ({
      replaced,
      used: factsOf(replaced.wareUsed),
      recycled: replaced.wareRecycle && [
        ...factsOf(replaced.wareRecycle),
        photoOf(replaced.wareRecycle),
      ],
    })),
  );

  protected readonly trashOutline = trashOutline;
  protected readonly arrowDownCircle = arrowDownCircle;
  protected readonly arrowUpCircle = arrowUpCircle;

  ngOnInit(): void {
    void this.record.open();
  }

  protected readonly delete = once(async (replaced: WareReplaceDto) => {
    if (!(await this.messages.presentConfirm('确定删除该记录!'))) return;
    if (!(await this.replaces.delete(replaced))) return;
    this.record.data.update((list) => list?.filter((one) => one !== replaced));
  });

  protected cancel(): void {
    const list = this.record.data();
    this.close(list && { wareReplaceCount: list.length });
  }
}

function factsOf({ wareName, brandName, modelName, quantity }: WarePart): Fact[] {
  return [
    { label: '物料名称', value: wareName },
    { label: '品牌型号', value: (brandName ?? '') + (modelName ? `-${modelName}` : '') },
    { label: '数量', value: quantity },
  ];
}

function photoOf({ recyclePhoto }: { recyclePhoto: string }): Fact {
  const files = listSignatureFile(recyclePhoto);
  return { label: '物料回收照片', files, show: files.length > 0 };
}
