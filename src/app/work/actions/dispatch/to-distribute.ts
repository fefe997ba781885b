import { Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { MessageService } from '../../../core/pages/message.service';
import { onPageOpen } from '../../../core/pages/page-open';
import { hasAll } from '../../../core/sending/delivery';
import { FormDraft } from '../../../core/sending/form-draft';
import { submission } from '../../../core/sending/submission';
import { Server } from '../../../core/server/server';
import type { Page } from '../../../core/server/server-reply';
import { PagedContent } from '../../../shared/lists/paged-content';
import { QuickSearch } from '../../../shared/lists/quick-search';
import { PageHeader } from '../../../shared/pages/page-header';
import { PickList } from '../../../shared/pickers/pick-list';
import { SearchList } from '../../../shared/pickers/search-list';
import { WorkSteps } from '../../work-steps';

/** A company that services the demander's machines. */
interface DemanderServiceCorp {
  serviceCorp: string;
  serviceCorpName: string;
  telephone: string;
  address: string;
  /** Chosen until the user chooses another one. */
  isChecked?: boolean;
}

/** A demander gives an order to a service company. */
@Component({
  selector: 'app-to-distribute',
  imports: [IonButton, IonButtons, PagedContent, PageHeader, PickList, QuickSearch],
  template: `
    <ion-header pageTitle="分配工单">
      <ion-buttons slot="end">
        <ion-button strong [disabled]="dispathWork.busy()" (click)="dispathWork()">确定</ion-button>
      </ion-buttons>
    </ion-header>
    <ion-content [pagedList]="serviceCorpList">
      <app-quick-search
        hint="可以搜索服务商哦~"
        [text]="serviceCorpList.text() ?? ''"
        (searched)="search($event)"
      />
      <app-pick-list
        key="serviceCorp"
        name="serviceCorpName"
        [details]="['telephone', 'address']"
        [rows]="serviceCorpList.rows()"
        [picked]="picked()"
        (pick)="chosen.set($event)"
      />
    </ion-content>
  `,
})
export class ToDistribute {
  private readonly server = inject(Server);
  private readonly messages = inject(MessageService);
  private readonly steps = inject(WorkSteps);

  private workId = '';
  private demanderCorp = '';
  /** Stays chosen until the user searches, even when the list no longer has it. */
  protected readonly chosen = signal<DemanderServiceCorp | undefined>(undefined);
  protected readonly serviceCorpList = new SearchList<DemanderServiceCorp>(
    (mobileFilter, pager, options) =>
      this.server.post<Page<DemanderServiceCorp>>(
        '/api/wendro/demander-service/query',
        { enabled: 'Y', demanderCorp: this.demanderCorp, mobileFilter, ...pager },
        options,
      ),
    'empty page',
  );
  protected readonly picked = computed(
    () => this.chosen() ?? this.serviceCorpList.rows().find(({ isChecked }) => isChecked),
  );

  private readonly draft = new FormDraft();

  constructor() {
    onPageOpen(({ workId = '', demanderCorp = '' }) => {
      void this.draft.open(`dispatch ${workId}`);
      this.workId = workId;
      this.demanderCorp = demanderCorp;
      this.search();
    });
  }

  protected search(text?: string): void {
    this.chosen.set(undefined);
    void this.serviceCorpList.search(text);
  }

  protected readonly dispathWork = submission(this.draft, {
    check: async () => {
      if (!this.picked()) void this.messages.presentToast('请选择服务商！');
      return !!this.picked();
    },
    read: () => ({ workId: this.workId, serviceCorp: this.picked()?.serviceCorp }),
    send: (body, options) =>
      this.steps.send('/api/wendro/work-transfer/custom/dispatch', body, options),
    proof: () => this.steps.proof(this.workId, hasAll),
    next: ({ workId }) => this.steps.showResult(workId, 'dispatch'),
  });
}
