import { Component, computed, input } from '@angular/core';
import { localDate, Utils } from '../../core/texts/utils';
import { InfoCard, type InfoItem, type InfoLabel } from './info-card';
import { RecordCard } from './record-card';

/** What the card reads of a spare-part request. */
export interface WareApply {
  typeName?: string;
  requestTime?: string | number;
  requestStatus?: number | string;
  requestStatusName?: string;
  demanderCorpName?: string;
  checkWorkCode?: string;
  customCorpName?: string;
  receiveDepotName?: string;
  receiverName?: string;
  receiverPhone?: string;
  receiveAddress?: string;
  consignStatusName?: string;
  signStatusName?: string;
}

/** By the request's state: waits for the office, approved, not approved, withdrawn. */
const colours: Record<string, number> = { 0: 10, 1: 70, 2: 100, 100: 90 };

@Component({
  selector: 'vek-ware-apply-item',
  imports: [InfoCard],
  template: `
    <app-info-card
      [heading]="wareApply().typeName"
      [items]="items()"
      [labels]="labels()"
      [lines]="lines()"
      [time]="time()"
      [opens]="taps.observed"
      (tapped)="taps.next(wareApply())"
    />
  `,
})
export class WareApplyItem<Request extends WareApply> extends RecordCard<Request> {
  readonly wareApply = input.required<Request>();

  protected readonly time = computed(() => {
    const { requestTime } = this.wareApply();
    return requestTime ? Utils.fmtYMDHM(localDate(requestTime)) : '';
  });

  protected readonly labels = computed((): InfoLabel[] => {
    const { requestStatus, requestStatusName } = this.wareApply();
    return [{ text: requestStatusName, state: colours[`${requestStatus}`] ?? 90 }];
  });

  protected readonly items = computed((): InfoItem[] => {
    const row = this.wareApply();
    return [
      { icon: 'demander', text: row.demanderCorpName },
      { icon: 'code', text: row.checkWorkCode },
      { icon: 'customer', text: row.customCorpName, where: true },
      { icon: 'depot', text: row.receiveDepotName, where: true },
      { icon: 'contact', text: row.receiverName },
      { icon: 'phone', text: row.receiverPhone },
      { icon: 'address', text: row.receiveAddress, wide: true },
      { icon: 'consigned', text: row.consignStatusName },
      { icon: 'signed', text: row.signStatusName },
    ];
  });
}
