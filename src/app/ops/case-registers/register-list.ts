import { Component, computed, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { MessageService } from '../../core/pages/message.service';
import { once } from '../../core/pages/once';
import { onPageOpen, onPageReturn } from '../../core/pages/page-open';
import { PageRecord } from '../../core/records/page-record';
import type { Indicator } from '../../core/records/paged-list';
import { onTopic } from '../../core/records/topics';
import { Deliveries } from '../../core/sending/deliveries';
import { nowTrue } from '../../core/sending/delivery';
import { Server, type CallOptions } from '../../core/server/server';
import { PageHeader } from '../../shared/pages/page-header';
import { RecordLoading } from '../../shared/pages/record-loading';
import { CaseSteps } from '../case-steps/case-steps';
import { CasePages } from '../frame/case-pages';
import { KlWorkTopic } from '../frame/kl-work-topic';
import { RecordLines } from './record-lines';
import type { Register, Removal } from './register';

/** What one of the registers holds for a CASE; its route names the register, and whether it is only read. */
@Component({
  selector: `
    app-kl-part-list, app-kl-part-list-view,
    app-orvb-media-list, app-orvb-media-list-view,
    app-orvb-part-list, app-orvb-part-list-view
  `,
  imports: [
    IonButton,
    IonCard,
    IonContent,
    IonRefresher,
    IonRefresherContent,
    IonToolbar,
    PageHeader,
    RecordLines,
    RecordLoading,
  ],
  template: `
    <ion-header [pageTitle]="title()">
      <ion-toolbar>
        <div class="case">
          @if (!isReadOnly && register.note) {
            <p>{{ register.note }}</p>
          }
          <span
            >CASE编号：<b>{{ workCode() }}</b></span
          >
          @if (canAdd()) {
            <ion-button [disabled]="add.busy()" (click)="add()">添加</ion-button>
          }
        </div>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      <ion-refresher
        slot="fixed"
        [disabled]="!register.canPull || !workCode()"
        (ionRefresh)="refresh($event)"
      >
        <ion-refresher-content />
      </ion-refresher>
      @if (workCode()) {
        <app-record-loading [record]="record" />
      }
      @for (card of cards(); track card.id) {
        <ion-card>
          @if (card.lines.length) {
            <header>
              <h2>（{{ $index + 1 }}）</h2>
              @if (card.canChange) {
                <ion-button fill="clear" (click)="change(card.row)">修改</ion-button>
                <ion-button fill="clear" color="danger" (click)="remove(card.row)">
                  删除
                </ion-button>
              }
            </header>
          }
          <app-record-lines [groups]="card.lines" />
        </ion-card>
      }
    </ion-content>
  `,
  styles: `
    .case {
      display: flex;
      flex-wrap: wrap;
      gap: 2px var(--space-3);
      align-items: center;
      justify-content: space-between;
      min-height: 44px;
      padding: var(--space-2) 9px var(--space-3);
      color: var(--text-muted);
      font-size: var(--text-md);
    }

    .case p {
      flex: 0 0 100%;
      margin: 0;
      font-size: var(--text-xs);
      text-wrap: pretty;
    }

    .case span {
      flex: 1 1 0;
    }

    .case b {
      display: inline-block;
      color: var(--ion-text-color);
      font-weight: 600;
    }

    .case ion-button {
      --border-radius: var(--radius-control);
      min-height: 44px;
      margin: 0;
      font-weight: 600;
    }

    ion-card > header {
      display: flex;
      align-items: center;
      min-height: 44px;
      padding: 0 var(--space-2);
    }

    h2 {
      flex: 1;
      margin: 0;
      font-size: var(--text-lg);
      font-weight: 600;
    }

    header > ion-button {
      min-width: 44px;
      min-height: 44px;
      margin: 0;
      font-size: var(--text-md);
    }
  `,
})
export class RegisterList<Data, Row> {
  private readonly server = inject(Server);
  private readonly messages = inject(MessageService);
  private readonly deliveries = inject(Deliveries);
  private readonly pages = inject(CasePages);
  private readonly steps = inject(CaseSteps);
  private readonly route = inject(ActivatedRoute).snapshot.data;

  protected readonly register = this.route['register'] as Register<Data, Row>;
  protected readonly isReadOnly = this.route['isReadOnly'] === true;

  protected readonly workCode = signal('');
  protected readonly record = new PageRecord<Data>((options) =>
    this.register.load(this.server, this.workCode(), options),
  );
  protected readonly rows = computed(() => this.rowsIn(this.record.data()));
  protected readonly title = computed(() => {
    const isKnown = !this.workCode() || !!this.record.data();
    return this.register.title(isKnown ? this.rows() : undefined);
  });
  protected readonly cards = computed(() => {
    const data = this.record.data();
    if (!data) return [];
    return this.rows().map((row) => ({
      row,
      id: this.register.idOf(row),
      lines: this.register.linesOf(row, data),
      canChange: !this.isReadOnly && this.register.canChange(row),
    }));
  });
  protected readonly canAdd = computed(() => {
    const data = this.record.data();
    return !this.isReadOnly && (this.register.canAdd?.(data) ?? true);
  });

  constructor() {
    onPageOpen(({ workCode = '' }) => {
      this.workCode.set(workCode);
      this.record.data.set(undefined);
      if (workCode) void this.record.open();
    });
    onPageReturn(() => this.renew());
    onTopic(KlWorkTopic.CasePageChanged, () => {
      // If the old list stayed, the user would miss what he has just saved, and enter it again.
      this.record.data.set(undefined);
      this.renew();
    });
  }

  private renew(): void {
    if (this.workCode()) void this.record.reload();
  }

  private rowsIn(data?: Data): readonly Row[] {
    return (data && this.register.rowsIn(data)) ?? [];
  }

  protected async refresh(pull: Indicator): Promise<void> {
    await this.record.reload({ tell: true });
    await pull.target.complete();
  }

  protected readonly add = once(async () => {
    const { folder, beforeAdd } = this.register;
    const query = this.register.addQuery?.(this.record.data());
    const page = `${folder}/add`;
    await this.pages.open({ workCode: this.workCode() }, { page, query, check: beforeAdd });
  });

  protected readonly change = once(async (row: Row) => {
    const { folder } = this.register;
    const query = this.register.changeQuery(row, this.record.data());
    const check = this.register.beforeChange?.(row);
    const page = `${folder}/mod`;
    const work = { workCode: this.workCode() };
    // A colleague may have deleted it.
    if (!(await this.pages.open(work, { page, query, check }))) this.renew();
  });

  protected readonly remove = once(async (row: Row) => {
    const { register } = this;
    if (!(await this.messages.presentConfirm(register.removalQuestion(row)))) return;
    const isGone = async (_: Row, options: CallOptions) => {
      const reply = await register.load(this.server, this.workCode(), options);
      const rows = this.rowsIn(reply?.data ?? undefined);
      const isThere = rows.some((one) => register.idOf(one) === register.idOf(row));
      return reply && !isThere;
    };
    const removal = await this.deliveries.run(
      `${register.folder} ${register.idOf(row)}`,
      row,
      async (_, options) => {
        const reply = await register.remove(this.server, row, options);
        return reply && (reply.data ?? {});
      },
      nowTrue<Row, Removal>(isGone, { returnCode: 0 }),
    );
    if (!removal) return this.renew();
    // The deletion stands in the history of the CASE too.
    this.steps.changed();
    const told = register.tellRemoval?.(removal);
    if (told) await this.messages.presentAlert(told);
  });
}
