import { Component, computed, inject, input, type OnInit } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { overlayClose } from '../../../core/pages/overlays';
import { PageRecord } from '../../../core/records/page-record';
import { Server } from '../../../core/server/server';
import { Utils } from '../../../core/texts/utils';
import { StarRating } from '../../../shared/controls/star-rating';
import { TagsButton } from '../../../shared/controls/tags-button';
import { RowsEnd } from '../../../shared/lists/rows-end';
import { PageHeader } from '../../../shared/pages/page-header';
import { RecordLoading } from '../../../shared/pages/record-loading';
import { type ServiceEvaluate, starsOf, type WorkEvaluateDto } from './evaluation';

/** The evaluations of a period that gave an index so many stars. */
@Component({
  selector: 'app-select-evaluate',
  imports: [IonCard, IonContent, PageHeader, RecordLoading, RowsEnd, StarRating, TagsButton],
  template: `
    <ion-header pageTitle="评价" [leave]="leave" />
    <ion-content>
      <ion-card class="head">
        <vek-item-img-star
          nzDisabled
          [num]="starNum()"
          [numCount]="starsOf(selectIndex().scores).length"
          [rightLabel]="starsOf(selectIndex().labels)"
        />
      </ion-card>
      <app-record-loading [record]="workEvaluateDtoList" />
      @for (one of shown().slice(0, end.reached()); track one.workId) {
        <ion-card>
          <header>
            {{ one.workId }}
            <a role="button" (click)="copy(one.workId)">复制</a>
          </header>
          @if (one.remark) {
            <p>{{ one.remark }}</p>
          }
          @if (one.workEvaluateTagDtoList?.length) {
            <vek-tags-button isChecked [tagsList]="one.workEvaluateTagDtoList ?? []" />
          }
          <footer>
            <span>{{ one.demanderCorpName }}</span>
            <time>{{ one.day }}</time>
          </footer>
        </ion-card>
      }
      <app-rows-end #end [count]="shown().length" />
    </ion-content>
  `,
  styles: `
    ion-card {
      padding: 14px var(--space-4);
    }

    .head {
      padding-block: var(--space-1);
    }

    header,
    footer {
      display: flex;
      justify-content: space-between;
      gap: var(--space-3);
      color: var(--text-muted);
      font-size: var(--text-sm);
    }

    footer {
      margin-top: var(--space-3);
    }

    a {
      margin: -13px;
      padding: 13px;
      color: var(--ion-color-primary);
    }

    p {
      margin: var(--space-2) 0 0;
      line-height: 1.5;
    }

    vek-tags-button {
      display: block;
      margin-top: var(--space-3);
    }
  `,
})
export class SelectEvaluate implements OnInit {
  private readonly server = inject(Server);

  /** The first day of the period. */
  readonly selectDate = input.required<Date>();
  /** Counted from 1. */
  readonly starNum = input.required<number>();
  readonly selectIndex = input.required<ServiceEvaluate>();
  readonly close = overlayClose<never>();
  protected readonly leave = () => this.close();

  protected readonly workEvaluateDtoList = new PageRecord(async (options) => {
    const { id: evaluateId, scores } = this.selectIndex();
    const reply = await this.server.post<WorkEvaluateDto[] | null>(
      '/api/wendro/work-evaluate/listByIndex',
      {
        dateBegin: this.selectDate(),
        dateEnd: new Date(),
        evaluateId,
        score: starsOf(scores)[this.starNum() - 1],
      },
      options,
    );
    return reply && { data: reply.data ?? [] };
  });
  protected readonly shown = computed(() =>
    (this.workEvaluateDtoList.data() ?? []).map((one) => ({
      ...one,
      day: Utils.fmtYMD(new Date(one.operateTime)),
    })),
  );

  protected readonly starsOf = starsOf;

  ngOnInit(): void {
    void this.workEvaluateDtoList.open();
  }

  /** Copies the number and also shows it, since some browsers don't let the page copy. */
  protected async copy(workId: string): Promise<void> {
    try {
      await navigator.clipboard.writeText(workId);
    } catch (failure) {
      console.warn(failure);
    }
    alert(workId);
  }
}
