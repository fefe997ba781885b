import { Component, inject, input, signal, type OnInit } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { overlayClose } from '../../core/overlays';
import { Server } from '../../core/server';
import { ModalHeader } from '../../shared/modal-header';
import { PickList } from '../../shared/pickers/pick-list';
import type { DemanderCorp } from './picker-records';

interface DemanderRow {
  demanderCorp: string;
  demanderCorpName: string;
}

/** Chooses one of the corporations for which the service company can enter a work order. */
@Component({
  selector: 'app-demander-selector',
  imports: [IonContent, ModalHeader, PickList],
  template: `
    <ion-header
      modalTitle="选择委托商"
      [ready]="!!picked()"
      (cancelled)="close()"
      (confirmed)="close(picked())"
    />
    <ion-content>
      <app-pick-list
        key="id"
        name="name"
        [rows]="demanderCorpList()"
        [picked]="picked()"
        (pick)="picked.set($event)"
      />
    </ion-content>
  `,
})
export class DemanderSelector implements OnInit {
  private readonly server = inject(Server);

  readonly selected = input<Partial<DemanderCorp>>({});
  readonly close = overlayClose<DemanderCorp>();

  protected readonly demanderCorpList = signal<readonly DemanderCorp[]>([]);
  protected readonly picked = signal<DemanderCorp | undefined>(undefined);

  async ngOnInit(): Promise<void> {
    const endpoint = '/api/wendro/demander-service/demander/list';
    const query = { enabled: 'Y' };
    const reply = await this.server.post<DemanderRow[] | null>(endpoint, query, { tell: true });
    if (!reply?.data?.length) return;
    this.demanderCorpList.set(
      reply.data.map(({ demanderCorp, demanderCorpName }) => ({
        id: demanderCorp,
        name: demanderCorpName,
      })),
    );
    const { id, name = '' } = this.selected();
    if (id) this.picked.set({ id, name });
  }
}
