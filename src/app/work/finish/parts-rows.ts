import { Component, effect, inject, input, signal, untracked } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonNote } from '@ionic/angular/ion-note';
import { addCircleOutline } from 'ionicons/icons';
import { pageInFront } from '../../core/pages/leave-page';
import { MessageService } from '../../core/pages/message.service';
import { once } from '../../core/pages/once';
import { Overlays } from '../../core/pages/overlays';
import { askNow } from '../../core/records/keep-loading';
import { Server } from '../../core/server/server';
import { WareReplaceService } from '../parts-fees/ware-replace.service';
import type { WorkDetail } from '../work-record';

/** The parts that were fitted and taken out; the dialogs save them by themselves. */
@Component({
  selector: 'app-parts-rows',
  imports: [IonIcon, IonItem, IonLabel, IonList, IonNote],
  template: `
    <ion-list inset class="form">
      <ion-item button [detail]="false" (click)="addWareReplaceList()">
        <ion-label>物料更换</ion-label>
        <ion-icon slot="end" color="primary" [icon]="addCircleOutline" />
      </ion-item>
      <ion-item button detail (click)="showWareReplaceList()">
        <ion-label>更换记录</ion-label>
        <ion-note slot="end">{{ wareReplaceCount() === 0 ? '无' : wareReplaceCount() }}</ion-note>
      </ion-item>
    </ion-list>
  `,
})
export class PartsRows {
  private readonly server = inject(Server);
  private readonly messages = inject(MessageService);
  private readonly overlays = inject(Overlays);
  private readonly isHere = pageInFront();
  private readonly replaces = inject(WareReplaceService);
  readonly work = input.required<WorkDetail>();

  /** As counted when the form opened or the list was last closed; undefined as long as it isn't known. */
  protected readonly wareReplaceCount = signal<number | undefined>(undefined);
  protected readonly addCircleOutline = addCircleOutline;

  constructor() {
    effect(() => {
      this.work();
      untracked(() => this.count());
    });
  }

  protected readonly addWareReplaceList = once(async () => {
    const { workId, demanderCorp, serviceBranch, serviceBranchName } = this.work();
    const query = new URLSearchParams({ demanderCorp });
    const address = `/api/wms/define-demander-corp/check?${query}`;
    const ifWmsDemander = await this.messages.loadingWhile(
      askNow(async (options) => !!(await this.server.get<boolean>(address, options))?.data),
    );
    if (ifWmsDemander === undefined || !this.isHere()) return;
    const { PartReplace } = await import('../parts-fees/part-replace');
    await this.overlays.openModal(PartReplace, {
      workId,
      ifWmsDemander,
      demanderCorp,
      serviceBranch,
      serviceBranchName,
    });
  });

  protected readonly showWareReplaceList = once(async () => {
    const { workId } = this.work();
    const { WareReplaceList } = await import('../parts-fees/ware-replace-list');
    const left = await this.overlays.openModal(WareReplaceList, { workId, canDelete: true });
    if (left) this.wareReplaceCount.set(left.wareReplaceCount);
    // The phone's back button closes the list without a result.
    else void this.count();
  });

  private async count(): Promise<void> {
    const list = await this.replaces.list(this.work().workId);
    if (list) this.wareReplaceCount.set(list.length);
  }
}
