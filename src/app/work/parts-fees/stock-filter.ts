import { Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonList } from '@ionic/angular/ion-list';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { MessageService } from '../../core/pages/message.service';
import { overlayClose } from '../../core/pages/overlays';
import { Server } from '../../core/server/server';
import { DateTimeRow } from '../../shared/rows/date-time-row';
import { PickerRow } from '../../shared/rows/picker-row';
import { TextRow } from '../../shared/rows/text-row';
import { type Suggestion, SuggestionRows, Suggestions } from './suggestions';
import type { WareFilter } from './ware-records';

/** Narrows the stock from which a part is chosen; it always starts empty. */
@Component({
  selector: 'app-filter',
  imports: [
    DateTimeRow,
    IonButton,
    IonContent,
    IonFooter,
    IonHeader,
    IonList,
    IonTitle,
    IonToolbar,
    PickerRow,
    SuggestionRows,
    TextRow,
  ],
  template: `
    <ion-header>
      <ion-toolbar><ion-title>筛选</ion-title></ion-toolbar>
    </ion-header>
    <ion-content>
      <ion-list inset class="form">
        @for (row of lookUps; track row) {
          @if (row.isOpen()) {
            <app-text-row
              takes="whole"
              [control]="row.keyWord"
              [hint]="'请输入' + row.label"
              [label]="row.label"
              (ionInput)="row.options.search(row.keyWord.value)"
            />
            <app-suggestions
              [heading]="'选择' + row.label"
              [picked]="row.chosen().id"
              [rows]="row.options.rows()"
              (hidden)="row.hideOptions()"
              (pick)="row.selectOption($event)"
            />
          } @else {
            <app-picker-row
              [control]="row.keyWord"
              [hint]="'请输入' + row.label"
              [label]="row.label"
              [text]="row.chosen().name"
              (pick)="row.openOptions()"
            />
          }
        }
        <app-text-row label="出厂序列号" hint="请输入出厂序列号" [control]="sn" />
        <app-date-time-row
          label="入库日期"
          hint="起始时间"
          presentation="date"
          [control]="startTime"
        />
        <app-date-time-row label="至" hint="结束时间" presentation="date" [control]="endTime" />
      </ion-list>
    </ion-content>
    <ion-footer>
      <ion-toolbar>
        <div class="actions">
          <ion-button fill="outline" (click)="reset()">重 置</ion-button>
          <ion-button (click)="submit()">确 定</ion-button>
        </div>
      </ion-toolbar>
    </ion-footer>
  `,
})
export class StockFilter {
  private readonly server = inject(Server);
  private readonly messages = inject(MessageService);

  readonly close = overlayClose<WareFilter>();

  private readonly ware = this.lookUp('物料名称', '/api/wms/define-ware/match');
  private readonly brand = this.lookUp('物料品牌', '/api/wms/define-brand/match');
  private readonly model = this.lookUp(
    '物料型号',
    '/api/wms/define-model/match',
    () => !!this.ware.chosen().id,
  );
  protected readonly lookUps = [this.ware, this.brand, this.model];
  protected readonly sn = new FormControl<string | null>(null);
  protected readonly startTime = new FormControl<string | null>(null);
  protected readonly endTime = new FormControl<string | null>(null);

  constructor() {
    this.keepOrder(this.startTime, '开始时间不能大于结束时间');
    this.keepOrder(this.endTime, '结束时间不能小于开始时间');
  }

  /** Each look-up follows what is chosen in the others. */
  private lookUp(label: string, url: string, isReady = () => true): LookUp {
    return new LookUp(label, async (kw) => {
      if (!isReady()) return undefined;
      const { id: wareId } = this.ware.chosen();
      const { id: brandId } = this.brand.chosen();
      const reply = await this.server.post<Suggestion[] | null>(url, { kw, wareId, brandId });
      return reply && (reply.data ?? []);
    });
  }

  /** A day that doesn't fit the other one is taken back. */
  private keepOrder(changed: FormControl<string | null>, message: string): void {
    changed.valueChanges.pipe(takeUntilDestroyed()).subscribe(() => {
      const [start, end] = [this.startTime.value, this.endTime.value];
      if (!start || !end || start <= end) return;
      changed.reset();
      void this.messages.presentToast(message);
    });
  }

  protected reset(): void {
    for (const { chosen, keyWord } of this.lookUps) {
      chosen.set(none);
      keyWord.reset();
    }
    for (const field of [this.sn, this.startTime, this.endTime]) field.reset();
  }

  protected submit(): void {
    const [ware, brand, model] = this.lookUps.map(({ chosen }) => chosen());
    this.close({
      wareId: ware.id,
      wareName: ware.name,
      brandId: brand.id,
      brandName: brand.name,
      modelId: model.id,
      modelName: model.name,
      createTimeList: [this.startTime.value ?? '', this.endTime.value ?? ''],
      sn: this.sn.value,
    });
  }
}

const none: Suggestion = { id: '', name: '' };

/** A row that shows what is chosen, and while it is open finds it by a piece of its name. */
class LookUp {
  readonly keyWord = new FormControl<string | null>(null);
  readonly chosen = signal(none);
  readonly isOpen = signal(false);
  readonly options: Suggestions;

  constructor(
    readonly label: string,
    find: ConstructorParameters<typeof Suggestions>[0],
  ) {
    this.options = new Suggestions(find);
  }

  openOptions(): void {
    const { name } = this.chosen();
    this.keyWord.setValue(name);
    this.isOpen.set(true);
    void this.options.search(name);
  }

  selectOption(option: Suggestion): void {
    this.chosen.set(option);
    this.isOpen.set(false);
  }

  hideOptions(): void {
    this.keyWord.reset();
    this.isOpen.set(false);
  }
}
