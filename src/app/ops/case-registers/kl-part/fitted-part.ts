import { signal, type Signal } from '@angular/core';
import type { PartAnswers } from './part-answers';
import type { PartForm } from './part-form';
import { FROM_DEPOT, ReplaceType, type PartFormData, type UpPartItem } from './part-replace';
import { partTypeOf, removesPart, type PartValues } from './part-values';

/**
 * Whose part was fitted, and in which state. A vendor's may have to go back to him, and one that was fitted
 * alone can stand for another that was removed before. Only what the server can't tell is asked of the user.
 */
export class FittedPart {
  /** Whether the user has to say that it is a vendor's, and that it goes back. */
  readonly asksVendor = signal(false);
  readonly asksReturn = signal(false);
  /** The removed parts that it can stand for; undefined when that isn't asked. */
  readonly removedParts = signal<readonly UpPartItem[] | undefined>(undefined);

  constructor(
    private readonly form: PartForm,
    private readonly data: Signal<PartFormData | undefined>,
    private readonly answers: PartAnswers,
  ) {}

  private get values(): PartValues {
    return this.form.getRawValue();
  }

  private get partType(): string | undefined {
    return partTypeOf(this.values, this.data()?.partTypeList);
  }

  /** Whether a part is chosen to be fitted, with or without another one removed. */
  private get isFitting(): boolean {
    const { replaceType } = this.values;
    return replaceType === ReplaceType.BOTH || replaceType === ReplaceType.FITTED;
  }

  private get canBeVendorPart(): boolean {
    return !!this.partType && this.isFitting && this.values.replaceSource === FROM_DEPOT;
  }

  /** Whether only the user knows whose part it is: it has no number by which the server could tell. */
  private get isForUser(): boolean {
    return this.partType === 'W' || (this.partType === 'N' && !this.values.newBarCode);
  }

  private get mayServerKnow(): boolean {
    const { newPartId, newBarCode, replaceSource } = this.values;
    const hasNumber = !!newPartId?.trim() || !!newBarCode?.trim();
    return !this.isForUser && hasNumber && this.isFitting && replaceSource === FROM_DEPOT;
  }

  /** Begins anew, for a new record or after another type or source was chosen. */
  reset(): void {
    this.form.patchValue({ isVendorPart: 'N', isNeedReturn: '', upPartId: '' });
    this.asksReturn.set(false);
    this.asksVendor.set(this.canBeVendorPart);
    this.numberChanged();
  }

  /** Shows the answers of a record that the server has. */
  openStored(): void {
    const { isVendorPart, upPartId } = this.values;
    const isVendors = isVendorPart === 'Y';
    this.removedParts.set(undefined);
    this.asksVendor.set(isVendors && !!this.partType);
    this.asksReturn.set(this.asksVendor());
    if (!isVendors || !upPartId) return;
    if (this.partType) this.vendorChanged();
    if (this.mayServerKnow) this.findVendor();
  }

  /** Goes on with a record that was kept on the phone. */
  openKept(): void {
    const isVendors = this.values.isVendorPart === 'Y';
    this.removedParts.set(undefined);
    this.asksVendor.set(this.canBeVendorPart && this.isForUser);
    this.asksReturn.set(this.asksVendor() && isVendors);
    // The number may have been corrected at the last moment.
    if (this.mayServerKnow) this.findVendor();
    else if (isVendors) this.findRemovedParts();
    if (!this.values.status) this.findStatus();
  }

  /** Another part was chosen: the answers given so far stay. */
  partChanged(): void {
    if (this.canBeVendorPart) this.asksVendor.set(true);
  }

  /** The part has another number or barcode, or none. */
  numberChanged(): void {
    this.answers.forget('vendorPart');
    if (!this.isForUser) {
      this.removedParts.set(undefined);
      this.form.patchValue({ upPartId: '' });
    }
    if (this.mayServerKnow) {
      this.findVendor();
    } else if (!this.isForUser || !this.asksVendor()) {
      // What the server knew was about a number that has gone.
      this.form.patchValue({ isVendorPart: 'N', isNeedReturn: '' });
      this.asksVendor.set(this.isForUser && this.canBeVendorPart);
    }
    this.vendorChanged();
    this.findStatus();
  }

  /** What the answer brings along, whether the part is a vendor's. */
  vendorChanged(): void {
    const { isVendorPart, isNeedReturn } = this.values;
    if (isVendorPart !== 'Y') {
      this.answers.forget('removedParts');
      this.asksReturn.set(false);
      this.removedParts.set(undefined);
    } else if (this.partType) {
      this.asksReturn.set(true);
      if (!isNeedReturn) this.form.patchValue({ isNeedReturn: 'Y' });
      this.findRemovedParts();
    } else if (!removesPart(this.values)) {
      this.asksReturn.set(false);
    }
  }

  private findVendor(): void {
    this.answers.ask('vendorPart', (part) => {
      const { isNeedReturn = '' } = part ?? { isNeedReturn: 'N' };
      this.form.patchValue({ isVendorPart: part ? 'Y' : 'N', isNeedReturn });
      this.asksVendor.set(false);
      // What the server leaves open, the user has to say.
      this.asksReturn.set(!isNeedReturn && !!this.partType);
      if (part) this.findRemovedParts();
      else this.vendorChanged();
    });
  }

  private findRemovedParts(): void {
    if (removesPart(this.values)) return;
    this.removedParts.update((parts) => parts && []);
    this.answers.ask('removedParts', (parts) => this.removedParts.set(parts ?? []));
  }

  private findStatus(): void {
    const { partCode, newPartId, newBarCode } = this.values;
    if (!partCode || !(newPartId || newBarCode) || !this.isFitting) return;
    this.answers.ask('partStatus', (status, isFree) => {
      if (isFree('status')) this.form.patchValue({ status });
    });
  }

  /** Under guarantee, a machine mostly gets a vendor's part. */
  findGuarantee(): void {
    const { deviceModel, serial } = this.values;
    if (!deviceModel || !serial || !this.partType || !this.isFitting) return;
    this.answers.ask('machine', (machine, isFree) => {
      if (!machine || !this.asksVendor() || !isFree('isVendorPart')) return;
      const isGuaranteed = machine.isPartGuaranteed === 'Y';
      this.form.patchValue({ isVendorPart: isGuaranteed ? 'Y' : 'N' });
      this.asksReturn.set(isGuaranteed);
      if (isGuaranteed) this.findRemovedParts();
    });
  }
}
