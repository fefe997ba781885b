import { Component, computed, inject, input, linkedSignal, type OnInit } from '@angular/core';
import { overlayClose } from '../../core/pages/overlays';
import { PagedList } from '../../core/records/paged-list';
import { Server } from '../../core/server/server';
import { PagedContent } from '../../shared/lists/paged-content';
import { ModalHeader } from '../../shared/pages/modal-header';
import { PickList } from '../../shared/pickers/pick-list';
import { wholeList } from '../../shared/pickers/whole-list';
import type { DemanderCorp } from './picker-records';

interface DemanderRow {
  demanderCorp: string;
  demanderCorpName: string;
}

/** Chooses one of the corporations for which the service company can enter a work order. */
@Component({
  selector: 'app-demander-selector',
  imports: [ModalHeader, PagedContent, PickList],
  template: `
    <ion-header
      modalTitle="选择委托商"
      [ready]="!!picked()"
      (cancelled)="close()"
      (confirmed)="ok()"
    />
    <ion-content [pagedList]="demanderCorpList" [pull]="false">
      <app-pick-list
        key="demanderCorp"
        name="demanderCorpName"
        [rows]="demanderCorpList.rows()"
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

  protected readonly demanderCorpList = new PagedList<DemanderRow>(
    wholeList((options) => {
      const endpoint = '/api/wendro/demander-service/demander/list';
      return this.server.post<DemanderRow[]>(endpoint, { enabled: 'Y' }, options);
    }),
  );
  private readonly hasRows = computed(() => this.demanderCorpList.rows().length > 0);
  /** The present choice is marked only when there is something else to choose. */
  protected readonly picked = linkedSignal((): DemanderRow | undefined => {
    const { id, name = '' } = this.selected();
    return id && this.hasRows() ? { demanderCorp: id, demanderCorpName: name } : undefined;
  });

  ngOnInit(): void {
    void this.demanderCorpList.reload({ tell: true });
  }

  protected ok(): void {
    const { demanderCorp = '', demanderCorpName = '' } = this.picked() ?? {};
    this.close({ id: demanderCorp, name: demanderCorpName });
  }
}
