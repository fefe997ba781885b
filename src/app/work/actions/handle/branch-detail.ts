import { Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { onPageOpen, type PageQuery } from '../../../core/pages/page-open';
import { PageRecord } from '../../../core/records/page-record';
import { hasAll } from '../../../core/sending/delivery';
import { FormDraft } from '../../../core/sending/form-draft';
import { submission } from '../../../core/sending/submission';
import { path, Server } from '../../../core/server/server';
import { Facts } from '../../../shared/cards/facts';
import { PageHeader } from '../../../shared/pages/page-header';
import { RecordLoading } from '../../../shared/pages/record-loading';
import { WorkSteps } from '../../work-steps';
import type { ServiceBranchInfo } from './branch-directory';

/** A service branch; when it was opened for an order, the order can be given to it. */
@Component({
  selector: 'app-wendro-handle-branch-detail',
  imports: [Facts, IonButton, IonButtons, IonCard, IonContent, PageHeader, RecordLoading],
  template: `
    <ion-header [pageTitle]="branch.data()?.branchName ?? ''">
      @if (opened()['workId']) {
        <ion-buttons slot="end">
          <ion-button strong [disabled]="handle.busy()" (click)="handle()">确定</ion-button>
        </ion-buttons>
      }
    </ion-header>
    <ion-content>
      <app-record-loading [record]="branch" />
      @if (branch.data()) {
        <ion-card><app-facts [rows]="rows()" /></ion-card>
      }
    </ion-content>
  `,
})
export class BranchDetail {
  private readonly server = inject(Server);
  private readonly steps = inject(WorkSteps);
  private readonly nav = inject(NavController);

  protected readonly opened = signal<PageQuery>({});
  protected readonly branch = new PageRecord((options) => {
    const { branchId = '' } = this.opened();
    return this.server.get<ServiceBranchInfo>(
      path`/api/wendro/service-branch/${branchId}`,
      options,
    );
  });
  protected readonly rows = computed(() => {
    const branch = this.branch.data();
    return [
      { label: '类型', value: branch?.typeName },
      { label: '所属区域', value: branch?.region },
      { label: '联系人', value: branch?.contactName },
      { label: '联系电话', value: branch?.contactPhone },
      { label: '详细地址', value: branch?.address },
    ];
  });

  private readonly draft = new FormDraft();

  constructor() {
    onPageOpen((query) => {
      void this.draft.open(`branch ${query['workId']} ${query['branchId']}`);
      this.opened.set(query);
      void this.branch.open();
    });
  }

  protected readonly handle = submission(this.draft, {
    check: async () => true,
    read: () => {
      const { workId = '', branchId: serviceBranch = '' } = this.opened();
      return { workId, serviceBranch };
    },
    send: (body, options) => {
      const step = this.opened()['type'] === 'turn' ? 'turn/handle' : 'handle';
      return this.steps.send(`/api/wendro/work-transfer/service/${step}`, body, options);
    },
    proof: () => this.steps.proof(this.opened()['workId'] ?? '', hasAll),
    next: async ({ workId }) => {
      // The list goes too, so that "back" doesn't lead to a choice that has been made.
      const { branchId: _chosen, ...queryParams } = this.opened();
      await this.nav.navigateBack('/wendro/handle/to-handle', { queryParams, animated: false });
      await this.steps.showResult(workId, 'handle');
    },
  });
}
