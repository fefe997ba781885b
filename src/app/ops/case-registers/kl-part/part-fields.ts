import { computed, signal, type Signal } from '@angular/core';
import { live } from '../../../core/forms/live';
import { FittedPart } from './fitted-part';
import { PartAnswers } from './part-answers';
import type { PartForm } from './part-form';
import type { PartLookUps } from './part-look-ups';
import { FROM_DEPOT, StoreStatus, type LookupItem, type PartFormData } from './part-replace';
import { partGroups } from './part-rows';
import {
  fitsPart,
  hasStockQuery,
  isRetrofit,
  newValues,
  valuesOfCase,
  type PartField,
  type PartValues,
} from './part-values';

/**
 * The fields of a replaced part, and what follows when the user changes one of them. The values that this
 * sets are no changes of the user's, so that nothing else follows from them.
 */
export class PartFields {
  /** Where the fitted part can come from, and the removed one go to. */
  private readonly depots = signal<readonly LookupItem[]>([]);
  private readonly asksDepot = signal(true);
  private readonly carNumbers = signal<readonly string[]>([]);
  /** What the engineer or his car has of the part. */
  private readonly stock = signal<readonly LookupItem[]>([]);
  private readonly answers: PartAnswers;
  private readonly fitted: FittedPart;

  /** The fields that the form has now. */
  readonly groups = computed(() =>
    partGroups(live(this.form).getRawValue(), this.data() ?? {}, {
      depots: this.depots(),
      asksDepot: this.asksDepot(),
      carNumbers: this.carNumbers(),
      stock: this.stock(),
      asksVendor: this.fitted.asksVendor(),
      asksReturn: this.fitted.asksReturn(),
      removedParts: this.fitted.removedParts(),
    }),
  );

  constructor(
    private readonly form: PartForm,
    private readonly data: Signal<PartFormData | undefined>,
    lookUps: PartLookUps,
  ) {
    this.answers = new PartAnswers(form, lookUps);
    this.fitted = new FittedPart(form, data, this.answers);
  }

  private get values(): PartValues {
    return this.form.getRawValue();
  }

  /** Whether all is known of what the user has entered: what got lost is asked for again. */
  isKnown(): Promise<boolean> {
    return this.answers.areThere();
  }

  /** Call it before the next record: late answers are about this one. */
  close(): void {
    this.answers.forgetAll();
  }

  /** Begins a record, opens the one that the server has, or goes on with what was `kept`. */
  open(kept?: Partial<PartValues>): void {
    const data = this.data() ?? {};
    const { partReplaceModDto: stored, currentTime = '', depotInfoList } = data;
    const entered = kept ?? { ...(stored ?? newValues(data)), replaceTime: currentTime };
    this.close();
    this.form.patchValue({ ...entered, ...valuesOfCase(data) });
    const retrofit = isRetrofit(this.values);
    if (retrofit) this.form.controls.quantity.disable();
    else this.form.controls.quantity.enable();
    this.carNumbers.set([]);
    this.stock.set([]);
    this.offerDepots(depotInfoList ?? []);
    this.asksDepot.set(!retrofit && (this.values.replaceSource ?? FROM_DEPOT) === FROM_DEPOT);
    this.findDepots();
    this.findCarNumbers();
    if (kept) {
      this.fitted.openKept();
      if (this.canBeInStock) this.findStock();
    } else if (stored) {
      this.fitted.openStored();
    } else {
      this.fitted.reset();
    }
  }

  /** The user has changed a field. */
  change(name: PartField): void {
    this.answers.changed(name);
    this.followUps[name]?.();
  }

  /** What follows from a change of each field. */
  private readonly followUps: Partial<Record<PartField, () => void>> = {
    serial: () => this.fitted.findGuarantee(),
    engineerId: () => {
      this.findDepots();
      this.findStock();
    },
    replaceType: () => this.findAnew(),
    partCode: () => {
      // The stock that was found, and the choice from it, are about the part before.
      this.clearStock();
      this.fitted.partChanged();
      this.findStock();
    },
    replaceSource: () => {
      this.asksDepot.set(!isRetrofit(this.values) && this.values.replaceSource === FROM_DEPOT);
      this.findAnew();
    },
    isVendorPart: () => {
      this.form.patchValue({ isNeedReturn: '' });
      this.fitted.vendorChanged();
    },
    storeStatus: () => {
      if (this.values.storeStatus === StoreStatus.CAR) this.findCarNumbers();
      else this.form.patchValue({ carNo: '' });
      this.findStock();
    },
    carNo: () => this.findStock(),
    selectNewPart: () => {
      const [depot, newPartId, newBarCode = '', ...others] = pieces(this.values.selectNewPart);
      if (newPartId !== undefined && !others.length) {
        this.form.patchValue({ downDepot: depot, upDepot: depot, newPartId, newBarCode });
      }
      this.fitted.numberChanged();
    },
    selectNewBarCode: () => {
      const [depot, newBarCode, ...others] = pieces(this.values.selectNewBarCode);
      if (newBarCode !== undefined && !others.length) {
        this.form.patchValue({ downDepot: depot, upDepot: depot, newBarCode });
      }
      this.fitted.numberChanged();
    },
    newPartId: () => {
      this.capitalise('newPartId');
      this.fitted.numberChanged();
    },
    newBarCode: () => {
      this.capitalise('newBarCode');
      this.fitted.numberChanged();
    },
    oldPartId: () => this.capitalise('oldPartId'),
    oldBarCode: () => this.capitalise('oldBarCode'),
  };

  private capitalise(name: 'newPartId' | 'newBarCode' | 'oldPartId' | 'oldBarCode'): void {
    this.form.patchValue({ [name]: this.values[name]?.toUpperCase() ?? '' });
  }

  /** Looks everything up anew, after another type or source was chosen. */
  private findAnew(): void {
    this.fitted.reset();
    this.findStock();
    this.fitted.findGuarantee();
  }

  private findDepots(): void {
    if (!hasStockQuery(this.values) || !this.values.engineerId) return;
    this.answers.ask('depots', (depots, isFree) => this.offerDepots(depots ?? [], isFree));
  }

  /** A single depot is chosen at once. */
  private offerDepots(depots: readonly LookupItem[], isFree = (_: PartField) => true): void {
    const retrofit = isRetrofit(this.values);
    this.depots.set(depots);
    if (!depots.length) return;
    if (!retrofit) this.asksDepot.set(true);
    if (depots.length > 1) return;
    const [{ code }] = depots;
    if (isFree('downDepot')) this.form.patchValue({ downDepot: code });
    if (!retrofit && isFree('upDepot')) this.form.patchValue({ upDepot: code });
  }

  private findCarNumbers(): void {
    if (!hasStockQuery(this.values) || !this.values.serviceBranch) return;
    this.answers.ask('carNumbers', (carNumbers) => this.carNumbers.set(carNumbers ?? []));
  }

  private get canBeInStock(): boolean {
    const { values } = this;
    const { storeStatus, engineerId, carNo, partCode, replaceSource } = values;
    const keeper =
      (storeStatus === StoreStatus.ENGINEER && engineerId) ||
      (storeStatus === StoreStatus.CAR && carNo);
    return replaceSource === FROM_DEPOT && fitsPart(values) && !!partCode && !!keeper;
  }

  /** What the engineer or his car has of the part, as soon as all is known for it. */
  private findStock(): void {
    if (!hasStockQuery(this.values)) return;
    if (!this.canBeInStock) return this.clearStock();
    this.answers.ask('stock', (stock) => {
      if (stock?.length) this.stock.set(stock);
    });
  }

  /** Empties what was chosen from stock, except a depot that is the only one. */
  private clearStock(): void {
    this.answers.forget('stock');
    this.stock.set([]);
    const { selectNewPart, selectNewBarCode } = this.values;
    // The number was typed, not chosen from stock: it stays.
    if (!selectNewPart && !selectNewBarCode) return;
    const hasOthers = this.depots().length > 1;
    this.form.patchValue({
      selectNewPart: null,
      selectNewBarCode: null,
      newPartId: '',
      newBarCode: '',
      ...(hasOthers && { downDepot: '' }),
      ...(hasOthers && this.asksDepot() && { upDepot: '' }),
    });
    this.fitted.numberChanged();
  }
}

/** What stands in an entry of the stock: the depot, then number and barcode. */
function pieces(code: string | null): (string | undefined)[] {
  return code?.split('||') ?? [];
}
