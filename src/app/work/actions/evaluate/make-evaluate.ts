import { Component, inject, signal } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { NavController } from '@ionic/angular/nav-controller';
import { WorkStatus } from '../../../core/orders/work-order';
import { workRouterOf } from '../../../core/orders/work-router';
import { onPageOpen, type PageQuery } from '../../../core/pages/page-open';
import { PageRecord } from '../../../core/records/page-record';
import { FormDraft } from '../../../core/sending/form-draft';
import { submission } from '../../../core/sending/submission';
import { Server } from '../../../core/server/server';
import { StarRating } from '../../../shared/controls/star-rating';
import { TagsButton } from '../../../shared/controls/tags-button';
import { SubmitFooter } from '../../../shared/forms/submit-footer';
import { PageHeader } from '../../../shared/pages/page-header';
import { RecordLoading } from '../../../shared/pages/record-loading';
import { WorkSteps } from '../../work-steps';
import { type ServiceEvaluate, type ServiceEvaluateTag, starsOf } from './evaluation';

/** What the customer says. */
interface Entered {
  /** The stars of each index; one that isn't here has all. */
  starScoreMap: Readonly<Record<string, string>>;
  /** Undefined until the customer has tapped on a tag. */
  checkTagsList?: readonly ServiceEvaluateTag[];
  evaluation?: string;
}

/** The user who reported a machine says how content he is with the service. */
@Component({
  selector: 'app-make-evaluate',
  imports: [
    IonCard,
    IonContent,
    IonItem,
    IonList,
    IonTextarea,
    PageHeader,
    RecordLoading,
    StarRating,
    SubmitFooter,
    TagsButton,
  ],
  template: `
    <ion-header pageTitle="评价" [leave]="backList" />
    <ion-content>
      <app-record-loading [record]="indexList" />
      @if (indexList.data(); as indexes) {
        @let workTypeName = opened()['workTypeName'];
        <ion-card>
          <header>
            <p>{{ workTypeName }}已完成，您对工程师的服务还满意吗</p>
            <p>请评价一下为您{{ workTypeName }}的工程师吧</p>
            <hr />
            <h2>评价工程师</h2>
          </header>
          @for (index of indexes; track index.id) {
            @let scores = starsOf(index.scores);
            <vek-item-img-star
              [leftLabel]="index.name"
              [num]="scores.lastIndexOf(scoreOf(index)) + 1"
              [numCount]="scores.length"
              [rightLabel]="starsOf(index.labels)"
              [scores]="scores"
              (complete)="changeStar(index.id, $event)"
            />
          }
          @if (tagsList().length) {
            <vek-tags-button
              isClick
              [chosen]="entered().checkTagsList ?? []"
              [tagsList]="tagsList()"
              (complete)="enter({ checkTagsList: $event })"
            />
          }
        </ion-card>
        <ion-list inset class="form">
          <ion-item>
            <ion-textarea
              aria-label="评价"
              counter
              placeholder="请留下您宝贵的意见"
              [counterFormatter]="count"
              [maxlength]="100"
              [rows]="5"
              [value]="entered().evaluation"
              (ionInput)="enter({ evaluation: $event.detail.value ?? '' })"
            />
          </ion-item>
        </ion-list>
      }
    </ion-content>
    <ion-footer [ready]="!!indexList.data()" [submit]="submitEvaluate" />
  `,
  styles: `
    ion-card {
      padding: var(--space-6) var(--space-4) var(--space-4);
    }

    header {
      color: var(--text-muted);
      font-size: var(--text-sm);
      line-height: 1.5;
      text-align: center;
    }

    p {
      margin: 0;
    }

    hr {
      width: 32px;
      height: 3px;
      margin: var(--space-4) auto var(--space-3);
      border-radius: 2px;
      background: var(--ion-color-tertiary);
    }

    h2 {
      margin: 0 0 var(--space-3);
      color: var(--ion-text-color);
      font-size: var(--text-xl);
      font-weight: 600;
    }

    vek-item-img-star {
      min-height: 52px;
    }

    vek-tags-button {
      display: block;
      margin-top: var(--space-3);
    }
  `,
})
export class MakeEvaluate {
  private readonly server = inject(Server);
  private readonly steps = inject(WorkSteps);
  private readonly nav = inject(NavController);

  protected readonly opened = signal<PageQuery>({});
  protected readonly indexList = new PageRecord(
    async (options) => {
      const reply = await this.server.post<ServiceEvaluate[] | null>(
        '/api/wendro/service-evaluate/list',
        this.ofCompany(),
        options,
      );
      // When the server doesn't tell what to rate, a word or a tag is enough.
      return { data: reply?.data ?? [] };
    },
    (_, kept: Entered = { starScoreMap: {} }) => this.entered.set(kept),
  );
  protected readonly tagsList = signal<readonly ServiceEvaluateTag[]>([]);
  protected readonly entered = signal<Entered>({ starScoreMap: {} });
  private readonly draft = new FormDraft<Entered>(() => this.indexList.data() && this.entered());

  protected readonly starsOf = starsOf;
  protected readonly count = (length: number, max: number) => `${length}/${max}`;

  constructor() {
    onPageOpen((query) => {
      const kept = this.draft.open(`evaluate ${query['workId']}`);
      this.opened.set(query);
      void this.loadTags();
      void this.indexList.open({ kept });
    });
  }

  protected enter(changes: Partial<Entered>): void {
    this.entered.update((before) => ({ ...before, ...changes }));
  }

  private ofCompany() {
    return { serviceCorp: this.opened()['serviceCorp'] };
  }

  private async loadTags(): Promise<void> {
    const opened = this.opened();
    this.tagsList.set([]);
    const address = '/api/wendro/service-evaluate-tag/list';
    const reply = await this.server.post<ServiceEvaluateTag[] | null>(address, this.ofCompany(), {
      needed: true,
    });
    if (reply?.data && opened === this.opened()) this.tagsList.set(reply.data);
  }

  protected changeStar(evaluateId: string, score: string): void {
    this.enter({ starScoreMap: { ...this.entered().starScoreMap, [evaluateId]: score } });
  }

  protected scoreOf({ id, scores }: ServiceEvaluate): string {
    return this.entered().starScoreMap[id] ?? starsOf(scores).at(-1) ?? '';
  }

  protected readonly backList = () =>
    this.nav.navigateBack('/wendro/work-list', { queryParams: workRouterOf('evaluate') });

  protected readonly submitEvaluate = submission(this.draft, {
    // The stars are all on at first, so the user has to see what they are for.
    check: async () => !!this.indexList.data(),
    read: () => ({
      workId: this.opened()['workId'] ?? '',
      remark: this.entered().evaluation,
      workEvaluateIndexDtoList: this.indexList.data()?.map((index) => ({
        evaluateId: index.id,
        score: this.scoreOf(index),
      })),
      workEvaluateTagDtoList: this.entered().checkTagsList,
    }),
    send: (body, options) => this.steps.send('/api/wendro/work-evaluate/add', body, options),
    proof: () =>
      this.steps.proof(
        this.opened()['workId'] ?? '',
        ({ workStatus }) => workStatus === WorkStatus.CLOSED,
      ),
    next: ({ workId }) => this.steps.showResult(workId, 'evaluate'),
  });
}
