import { Component, computed, inject, input, type OnInit } from '@angular/core';
import { overlayClose } from '../../core/pages/overlays';
import { Server } from '../../core/server/server';
import type { Page } from '../../core/server/server-reply';
import type { Item } from '../../shared/pickers/item-single-picker';
import { SearchList } from '../../shared/pickers/search-list';
import { EntryPicker } from './entry-picker';
import { newEntryId, type CustomCorp } from './picker-records';

interface CustomerRow {
  customId: string;
  customCorp: string;
  customCorpName: string;
}

/** A customer by his own id; `corp` is his corporation's. */
interface Customer extends Item {
  corp?: string;
}

/** Chooses one of a demander's customers. */
@Component({
  selector: 'app-customer-selector',
  imports: [EntryPicker],
  template: `
    <app-entry-picker
      title="选择客户"
      hint="根据 客户名称 搜索"
      noun="新客户"
      [entries]="customCorpList"
      [selected]="preset()"
      [canAdd]="isAllowCreate() && !isForQuery()"
      (closed)="chooseCustomCorp($event)"
    />
  `,
})
export class CustomerSelector implements OnInit {
  private readonly server = inject(Server);

  /** The present choice, with the demander. */
  readonly selected = input<Partial<CustomCorp>>({});
  readonly isForQuery = input(false);
  readonly isAllowCreate = input(true);
  readonly close = overlayClose<CustomCorp>();

  protected readonly customCorpList = new SearchList<Customer>(async (text, pager, options) => {
    const { demanderCorp } = this.selected();
    const query = { demanderCorp, enabled: 'Y', customCorpName: text, ...pager };
    const endpoint = '/api/wendro/demander-custom/query';
    const reply = await this.server.post<Page<CustomerRow> | null>(endpoint, query, options);
    if (!reply) return undefined;
    const list = (reply.data?.list ?? []).map(({ customId, customCorp, customCorpName }) => ({
      id: customId,
      name: customCorpName,
      corp: customCorp,
    }));
    return { data: { ...reply.data, list } };
  });

  protected readonly preset = computed((): Customer | undefined => {
    const { customId, id, name = '' } = this.selected();
    return customId ? { id: customId, name, corp: id } : undefined;
  });

  ngOnInit(): void {
    void this.customCorpList.reload();
  }

  protected chooseCustomCorp(customer?: Customer): void {
    if (!customer) return this.close();
    const { id, name, corp = newEntryId } = customer;
    this.close({ ...this.selected(), customId: id, id: corp, name });
  }
}
