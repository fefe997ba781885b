import { Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { WorkTopics } from '../core/orders/work-order';
import { once } from '../core/pages/once';
import { publish } from '../core/records/topics';
import { Server } from '../core/server/server';
import { CorpTopics } from '../corp/corp-record';
import { PageHeader } from '../shared/pages/page-header';
import { WareApplyTopics } from '../warehouse/ware-apply';

const root = '/api/dev/office';

/** What waits for a decision, kind by kind, as the gateway tells it. */
interface Matter {
  kind: string;
  name: string;
  decisions: string[];
  waiting: { id: string; title: string; text: string }[];
}

/** Stands in for the people who decide about orders and requests without using the app. */
@Component({
  selector: 'app-office',
  imports: [IonButton, IonContent, IonItem, IonLabel, IonList, IonListHeader, PageHeader],
  template: `
    <ion-header pageTitle="后台" />
    <ion-content>
      @for (matter of matters(); track matter.kind) {
        <ion-list inset>
          <ion-list-header>
            <ion-label>{{ matter.name }} ({{ matter.waiting.length }})</ion-label>
          </ion-list-header>
          @for (row of matter.waiting; track row.id) {
            <ion-item>
              <ion-label>
                {{ row.title }}
                <p>{{ row.text }}</p>
              </ion-label>
              @for (decision of matter.decisions; track decision) {
                <ion-button
                  slot="end"
                  fill="clear"
                  (click)="decide({ kind: matter.kind, id: row.id, decision })"
                >
                  {{ decision }}
                </ion-button>
              }
            </ion-item>
          }
        </ion-list>
      }
    </ion-content>
  `,
  styles: `
    ion-button {
      --padding-start: 6px;
      --padding-end: 6px;
      min-height: 44px;
      margin: 0;
      font-size: var(--text-sm);
    }
  `,
})
export class OfficePage {
  private readonly server = inject(Server);
  protected readonly matters = signal<readonly Matter[]>([]);

  ionViewWillEnter(): void {
    void this.load();
  }

  protected readonly decide = once(
    async (decision: { kind: string; id: string; decision: string }) => {
      await this.server.post(`${root}/decide`, decision, { as: 'anyone', tell: true });
      publish(WorkTopics.WorkDetailPageChanged);
      publish(WareApplyTopics.ViewPageChanged);
      publish(CorpTopics.List);
      publish(CorpTopics.Info);
      await this.load();
    },
  );

  private async load(): Promise<void> {
    const reply = await this.server.get<Matter[]>(root, { as: 'anyone', tell: true });
    if (reply) this.matters.set(reply.data);
  }
}
