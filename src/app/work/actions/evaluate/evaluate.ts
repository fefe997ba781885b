import { Component, computed, inject, signal } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { asPage, Overlays } from '../../../core/pages/overlays';
import { PageRecord } from '../../../core/records/page-record';
import { type CallOptions, Server } from '../../../core/server/server';
import { StarRating } from '../../../shared/controls/star-rating';
import { PageHeader } from '../../../shared/pages/page-header';
import { RecordLoading } from '../../../shared/pages/record-loading';
import { type ServiceEvaluate, starsOf, type WorkEvaluateDto } from './evaluation';
import { type Period, periodsTo, summaryOf } from './received';

/** What belongs together on the screen. */
interface Received {
  period: Period;
  indexes: readonly ServiceEvaluate[];
  workEvaluateDtoList: readonly WorkEvaluateDto[];
}

/** How content the company's customers were in some period. */
@Component({
  selector: 'app-evaluate',
  imports: [
    IonCard,
    IonContent,
    IonItem,
    IonList,
    IonSelect,
    IonSelectOption,
    PageHeader,
    RecordLoading,
    StarRating,
  ],
  template: `
    <ion-header pageTitle="收到评价" />
    <ion-content>
      <app-record-loading [record]="received" />
      @if (received.data(); as data) {
        @let sums = summary();
        <ion-card>
          <div class="choices">
            <ion-select
              aria-label="评价时间"
              cancelText="取消"
              okText="确定"
              placeholder="评价时间"
              [interfaceOptions]="{ header: '评价时间' }"
              [value]="selectDate()"
              (ionChange)="getWorkList($event.detail.value)"
            >
              @for (period of dateList; track period) {
                <ion-select-option [value]="period">{{ period.label }}</ion-select-option>
              }
            </ion-select>
            <ion-select
              aria-label="评价指标"
              cancelText="取消"
              okText="确定"
              [interfaceOptions]="{ header: '评价指标' }"
              [value]="selectIndex()"
              (ionChange)="chosenIndex.set($event.detail.value)"
            >
              @for (index of data.indexes; track index.id) {
                <ion-select-option [value]="index">{{ index.name }}</ion-select-option>
              }
            </ion-select>
          </div>
          <div class="sums">
            <dl>
              <dt>总工单数</dt>
              <dd>{{ sums.workNum }}</dd>
              <dt>已评价工单数</dt>
              <dd>{{ sums.workEvaluateNum }}</dd>
            </dl>
            <figure>
              <svg aria-hidden="true" viewBox="0 0 120 120">
                <circle cx="60" cy="60" r="52" />
                @if (sums.satisfactionRate) {
                  <circle
                    class="part"
                    cx="60"
                    cy="60"
                    pathLength="100"
                    r="52"
                    [style.stroke-dasharray]="sums.satisfactionRate + ' 100'"
                  />
                }
              </svg>
              <figcaption>
                满意率 <strong>{{ sums.satisfactionRate }}%</strong>
              </figcaption>
            </figure>
          </div>
        </ion-card>
        @if (sums.rows.length) {
          <ion-list inset>
            @for (row of sums.rows; track row.stars) {
              <ion-item
                button
                detail
                [class.good]="row.isContent"
                (click)="selectEvaluate(row.stars)"
              >
                <div>
                  <vek-item-img-star
                    isTurn
                    nzDisabled
                    [leftLabel]="row.count"
                    [num]="row.stars"
                    [numCount]="sums.rows.length"
                    [rightLabel]="starsOf(selectIndex()?.labels)"
                  />
                  <span class="share"><span [style.width.%]="row.share"></span></span>
                </div>
              </ion-item>
            }
          </ion-list>
        }
      }
    </ion-content>
  `,
  styles: `
    .choices {
      display: grid;
      grid-template-columns: 1fr 1fr;
      border-bottom: 1px solid var(--ion-border-color);
    }

    ion-select {
      --padding-start: var(--space-4);
      --padding-end: var(--space-4);
      min-height: 48px;
    }

    ion-select + ion-select {
      border-inline-start: 1px solid var(--ion-border-color);
    }

    .sums {
      display: grid;
      grid-template-columns: 1fr auto;
      align-items: center;
      padding: var(--space-4);
    }

    dl {
      margin: 0;
    }

    dt {
      color: var(--text-muted);
      font-size: var(--text-sm);
    }

    dd {
      margin: 2px 0 var(--space-3);
      font-size: var(--text-xl);
      font-weight: 600;
    }

    dd:last-child {
      margin-bottom: 0;
    }

    figure {
      position: relative;
      width: 8.5rem;
      margin: 0;
    }

    svg {
      display: block;
      transform: rotate(-90deg);
    }

    circle {
      fill: none;
      stroke: var(--ion-color-light);
      stroke-width: 12;
    }

    .part {
      stroke: var(--ion-color-primary);
    }

    figcaption {
      position: absolute;
      inset: 0;
      display: flex;
      flex-direction: column;
      align-items: center;
      justify-content: center;
      color: var(--text-muted);
      font-size: var(--text-xs);
    }

    strong {
      color: var(--ion-text-color);
      font-size: 1.75rem;
      font-weight: 600;
      line-height: 1.2;
    }

    ion-item > div {
      width: 100%;
      padding-bottom: 10px;
    }

    .share {
      display: block;
      height: 6px;
      border-radius: 3px;
      background: var(--ion-color-light);
    }

    .share > span {
      display: block;
      height: 100%;
      border-radius: 3px;
      background: var(--ion-color-warning);
    }

    .good .share > span {
      background: var(--ion-color-primary);
    }
  `,
})
export class Evaluate {
  private readonly server = inject(Server);
  private readonly overlays = inject(Overlays);

  protected readonly dateList = periodsTo(new Date());
  protected readonly selectDate = signal(
    this.dateList.find(({ label }) => label === '本月') ?? this.dateList[0],
  );
  protected readonly received = new PageRecord((options) => this.load(options));
  protected readonly chosenIndex = signal<ServiceEvaluate | undefined>(undefined);
  protected readonly selectIndex = computed(
    () => this.chosenIndex() ?? this.received.data()?.indexes.at(0),
  );
  protected readonly summary = computed(() =>
    summaryOf(this.received.data()?.workEvaluateDtoList ?? [], this.selectIndex()),
  );

  protected readonly starsOf = starsOf;

  constructor() {
    void this.received.open();
  }

  protected async getWorkList(period: Period): Promise<void> {
    this.selectDate.set(period);
    await this.received.reload({ busy: true });
    // After a failure the numbers of the period before still stand there.
    const shown = this.received.data()?.period;
    if (shown && !this.received.isLoading()) this.selectDate.set(shown);
  }

  /** Loads the evaluations of the period, and the indexes only the first time. */
  private async load(options: CallOptions): Promise<{ data: Received } | undefined> {
    const period = this.selectDate();
    const before = this.received.data();
    const [indexes, evaluations] = await Promise.all([
      before
        ? { data: before.indexes }
        : this.server.post<ServiceEvaluate[] | null>(
            '/api/wendro/service-evaluate/list',
            {},
            options,
          ),
      this.server.post<WorkEvaluateDto[] | null>(
        '/api/wendro/work-evaluate/list',
        { dateBegin: period.start, dateEnd: new Date() },
        options,
      ),
    ]);
    if (!indexes || !evaluations) return undefined;
    return {
      data: {
        period,
        indexes: indexes.data ?? [],
        workEvaluateDtoList: evaluations.data ?? before?.workEvaluateDtoList ?? [],
      },
    };
  }

  protected async selectEvaluate(starNum: number): Promise<void> {
    const selectIndex = this.selectIndex();
    if (!selectIndex) return;
    const { SelectEvaluate } = await import('./select-evaluate');
    await this.overlays.openModal(
      SelectEvaluate,
      { selectDate: this.selectDate().start, starNum, selectIndex },
      asPage,
    );
  }
}
