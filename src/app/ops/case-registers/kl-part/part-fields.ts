import { Needed } from '../../../core/records/needed';
import type { CallOptions } from '../../../core/server/server';
import type { Field } from '../field-lists';
import {
  FROM_DEPOT,
  ReplaceType,
  RETROFIT,
  StoreStatus,
  type LookupItem,
  type PartFormData,
  type UpPartItem,
} from './part-replace';
import { partGroups, type Asked, type PartChoices } from './part-rows';
import {
  fitsPart,
  hasStockQuery,
  isRetrofit,
  partTypeOf,
  removesPart,
  type PartField,
  type PartValues,
} from './part-values';

interface Answers {
  depots: LookupItem[];
  carNumbers: string[];
  stock: LookupItem[];
  /** Null when the fitted part is nobody's but the maker's. */
  vendorPart: { isNeedReturn?: string };
  removedParts: UpPartItem[];
  partStatus: string;
  machine: { isPartGuaranteed?: string };
}
type Question = keyof Answers;

/** The look-ups on the server for what the form holds; each gives undefined when no answer came. */
export type PartLookUps = {
  [Name in Question]: (
    values: PartValues,
    options: CallOptions,
  ) => Promise<Answers[Name] | null | undefined>;
};

/** Where the values are: a form, or a plain record. */
export interface PartHolder {
  getRawValue(): PartValues;
  patchValue(values: Partial<PartValues>): void;
}

const noChoices: PartChoices = {
  upDepotList: [],
  downDepotList: [],
  carNoList: [],
  selectNewPartList: [],
  selectNewBarCodeList: [],
  upPartList: [],
};

/**
 * What one field of a replaced part does to the others: `change` tells of what the user has changed,
 * and `show` gets the fields that the form then has. The values that this sets are no changes of the
 * user's, so that nothing else follows from them.
 */
export class PartFields {
  private choices = noChoices;
  private asked: Partial<Record<Asked, boolean>> = {};
  /** When the user changed a field. */
  private changes = new Map<PartField, number>();
  private moment = 0;
  /** The newest of each kind: the answer to any other doesn't count. */
  private readonly questions = new Map<Question, Pick<Needed<unknown>, 'value' | 'isThere'>>();

  constructor(
    private readonly form: PartHolder,
    private readonly lookUps: PartLookUps,
    private readonly show: (groups: Field<PartField>[][]) => void,
  ) {}

  /** Whether all is known of what the user has entered: what got lost is asked for again. */
  async isKnown(): Promise<boolean> {
    for (;;) {
      const open = [...this.questions.values()].find(({ value }) => value() === undefined);
      if (!open) return true;
      if (!(await open.isThere())) return false;
    }
  }

  /** Call it before the next record: late answers are about this one. */
  close(): void {
    this.questions.clear();
  }

  /** Begins a record, opens the one that `partReplaceModDto` holds, or goes on with what was `kept`. */
  open(data: PartFormData, kept?: Partial<PartValues>): void {
    const { caseDto, depotInfoList, partReplaceModDto, ...lists } = data;
    const stored = kept ?? partReplaceModDto;
    this.choices = { ...noChoices, ...lists };
    this.asked = { upDepot: caseDto?.workTypeAllName !== RETROFIT };
    this.changes = new Map();
    this.close();
    this.form.patchValue({ ...(stored ?? newValues(data)), ...aboutCase(data) });
    this.offerDepots(depotInfoList ?? []);
    if (hasStockQuery(this.values)) {
      this.findDepots();
      this.findCarNumbers();
    }
    if (stored) {
      if ((this.values.replaceSource ?? FROM_DEPOT) !== FROM_DEPOT) this.asked.upDepot = false;
      if (kept) this.showKeptRecord();
      else this.showStoredVendorPart();
    } else {
      this.resetVendorPart();
    }
    this.draw();
  }

  /** The user has changed a field. */
  change(name: PartField): void {
    this.changes.set(name, ++this.moment);
    this.followUps[name]?.();
    this.draw();
  }

  /** What follows from a change of each field. */
  private readonly followUps: Partial<Record<PartField, () => void>> = {
    serial: () => this.findGuarantee(),
    engineerId: () => {
      this.findDepots();
      this.findStock();
    },
    replaceType: () => this.findAnew(),
    partCode: () => {
      // The stock that was found, and the choice from it, are about the part before.
      const { selectNewPart, selectNewBarCode } = this.values;
      if (selectNewPart || selectNewBarCode) this.clearStock();
      this.asked.selectNewPart = false;
      this.asked.selectNewBarCode = false;
      this.asked.isVendorPart ||= this.canBeVendorPart;
      this.findStock();
    },
    replaceSource: () => {
      this.asked.upDepot = !isRetrofit(this.values) && this.values.replaceSource === FROM_DEPOT;
      this.findAnew();
    },
    isVendorPart: () => {
      this.form.patchValue({ isNeedReturn: '' });
      this.followVendorPart();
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
      this.followFittedPart();
    },
    selectNewBarCode: () => {
      const [depot, newBarCode, ...others] = pieces(this.values.selectNewBarCode);
      if (newBarCode !== undefined && !others.length) {
        this.form.patchValue({ downDepot: depot, upDepot: depot, newBarCode });
      }
      this.followFittedPart();
    },
    newPartId: () => {
      this.capitalise('newPartId');
      this.followFittedPart();
    },
    newBarCode: () => {
      this.capitalise('newBarCode');
      this.followFittedPart();
    },
    oldPartId: () => this.capitalise('oldPartId'),
    oldBarCode: () => this.capitalise('oldBarCode'),
  };

  private get values(): PartValues {
    return this.form.getRawValue();
  }

  private get partType(): string | undefined {
    return partTypeOf(this.values, this.choices.partTypeList);
  }

  /** Whether a part is chosen to be fitted, with or without another one removed. */
  private get isFitting(): boolean {
    const { replaceType } = this.values;
    return replaceType === ReplaceType.BOTH || replaceType === ReplaceType.FITTED;
  }

  /** Whether the user has to say whose part it is. */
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

  private get canBeInStock(): boolean {
    const { values } = this;
    const { storeStatus, engineerId, carNo, partCode, replaceSource } = values;
    const keeper =
      (storeStatus === StoreStatus.ENGINEER && engineerId) ||
      (storeStatus === StoreStatus.CAR && carNo);
    return replaceSource === FROM_DEPOT && fitsPart(values) && !!partCode && !!keeper;
  }

  private draw(): void {
    this.show(partGroups(this.values, this.choices, this.asked));
  }

  private capitalise(name: 'newPartId' | 'newBarCode' | 'oldPartId' | 'oldBarCode') {
    const text = this.values[name] ?? '';
    if (text !== text.toUpperCase()) this.form.patchValue({ [name]: text.toUpperCase() });
  }

  /** Asks the server; the answer doesn't change what the user has chosen since. */
  private ask<Name extends Question>(
    name: Name,
    take: (answer: Answers[Name] | null, isFree: (field: PartField) => boolean) => void,
  ): void {
    const asked = ++this.moment;
    // Where the server refuses to answer, all stays as it is.
    const question = new Needed<{ answer: Answers[Name] | null } | null>(null, (known) => {
      if (!known || this.questions.get(name) !== question) return;
      take(known.answer, (field) => (this.changes.get(field) ?? 0) < asked);
      this.draw();
    });
    this.questions.set(name, question);
    question.open(async (options) => {
      const answer = await this.lookUps[name](this.values, options);
      return answer === undefined ? undefined : { answer };
    });
  }

  /** Looks everything up anew, after another type or source was chosen. */
  private findAnew(): void {
    this.resetVendorPart();
    this.findStock();
    this.findGuarantee();
  }

  private findDepots(): void {
    const { values } = this;
    if (!hasStockQuery(values) || !values.engineerId) return;
    this.ask('depots', (depots, isFree) => {
      this.choices = { ...this.choices, upDepotList: [], downDepotList: [] };
      this.offerDepots(depots ?? [], isFree);
    });
  }

  /** Offers depots; a single one is chosen at once. */
  private offerDepots(depots: LookupItem[], isFree = (_: PartField) => true): void {
    if (!depots.length) return;
    const retrofit = isRetrofit(this.values);
    this.choices = {
      ...this.choices,
      downDepotList: depots,
      upDepotList: retrofit ? [] : depots,
    };
    if (!retrofit) this.asked.upDepot = true;
    if (depots.length > 1) return;
    const [{ code }] = depots;
    if (isFree('downDepot')) this.form.patchValue({ downDepot: code });
    if (!retrofit && isFree('upDepot')) this.form.patchValue({ upDepot: code });
  }

  private findCarNumbers(): void {
    if (!this.values.serviceBranch) return;
    this.ask('carNumbers', (carNoList) => {
      this.choices = { ...this.choices, carNoList: carNoList ?? [] };
    });
  }

  /** What the engineer or his car has of the part, as soon as all is known for it. */
  private findStock(): void {
    if (!hasStockQuery(this.values)) return;
    if (!this.canBeInStock) return this.clearStock();
    this.ask('stock', (stock) => {
      const { partType } = this;
      if (!stock?.length || partType === 'W') return;
      const list = partType === 'N' ? 'selectNewBarCodeList' : 'selectNewPartList';
      this.choices = { ...this.choices, [list]: stock };
      this.asked.selectNewPart = partType !== 'N';
      this.asked.selectNewBarCode = partType === 'N';
    });
  }

  /** Empties what was chosen from stock, except a depot that is the only one. */
  private clearStock(): void {
    this.questions.delete('stock');
    this.asked.selectNewPart = false;
    this.asked.selectNewBarCode = false;
    const { selectNewPart, selectNewBarCode } = this.values;
    // The number was typed, not chosen from stock: it stays.
    if (!selectNewPart && !selectNewBarCode) return;
    const { downDepotList, upDepotList } = this.choices;
    this.form.patchValue({
      selectNewPart: null,
      selectNewBarCode: null,
      newPartId: '',
      newBarCode: '',
      ...(downDepotList.length > 1 && { downDepot: '' }),
      ...(upDepotList.length > 1 && this.asked.upDepot && { upDepot: '' }),
    });
    this.followFittedPart();
  }

  private resetVendorPart(): void {
    this.form.patchValue({ isVendorPart: 'N', isNeedReturn: '', upPartId: '' });
    this.asked.isNeedReturn = false;
    this.asked.isVendorPart = this.canBeVendorPart;
    this.followFittedPart();
  }

  /** Finds out whose part was fitted, and in which state. */
  private followFittedPart(): void {
    this.questions.delete('vendorPart');
    if (!this.isForUser) {
      this.asked.upPartId = false;
      this.form.patchValue({ upPartId: '' });
    }
    if (this.mayServerKnow) {
      this.findVendorPart();
    } else if (!this.isForUser || !this.asked.isVendorPart) {
      // What the server knew was about a number that has gone.
      this.form.patchValue({ isVendorPart: 'N', isNeedReturn: '' });
      this.asked.isVendorPart = this.isForUser && this.canBeVendorPart;
    }
    this.followVendorPart();
    this.findStatus();
  }

  /** Asks the server whose part it is, so that the user isn't asked. */
  private findVendorPart(): void {
    const { values } = this;
    this.ask('vendorPart', (part) => {
      const { isNeedReturn = '' } = part ?? { isNeedReturn: 'N' };
      this.form.patchValue({ isVendorPart: part ? 'Y' : 'N', isNeedReturn });
      this.asked.isVendorPart = false;
      // What the server leaves open, the user has to say.
      this.asked.isNeedReturn = !isNeedReturn && !!this.partType;
      if (!part) this.followVendorPart();
      else if (!removesPart(values)) this.findRemovedParts(plainLabel);
    });
  }

  /** What the answer brings along, whether the part is a vendor's. */
  private followVendorPart(): void {
    this.choices = { ...this.choices, upPartList: [] };
    const isVendorPart = this.values.isVendorPart === 'Y';
    if (isVendorPart && this.partType) {
      this.asked.isNeedReturn = true;
      if (!this.values.isNeedReturn) this.form.patchValue({ isNeedReturn: 'Y' });
      this.findReplacedParts();
    } else if (!isVendorPart) {
      this.questions.delete('removedParts');
      this.asked.isNeedReturn = false;
      this.asked.upPartId = false;
    } else if (!removesPart(this.values)) {
      this.asked.isNeedReturn = false;
    }
  }

  /** A part that was fitted alone can stand for one that was removed before. */
  private findReplacedParts(): void {
    if (removesPart(this.values)) return;
    this.findRemovedParts(this.partType === 'W' ? wasteLabel : plainLabel);
  }

  private findRemovedParts(label: (item: UpPartItem) => string): void {
    this.choices = { ...this.choices, upPartList: [] };
    this.ask('removedParts', (items) => {
      const upPartList = (items ?? []).map((item) => ({ code: item.id, name: label(item) }));
      this.choices = { ...this.choices, upPartList };
      this.asked.upPartId = true;
    });
  }

  private findStatus(): void {
    const { values } = this;
    const hasNumber = !!values.newPartId || !!values.newBarCode;
    if (!values.partCode || !hasNumber || !this.isFitting) return;
    this.ask('partStatus', (status, isFree) => {
      if (isFree('status')) this.form.patchValue({ status });
    });
  }

  /** Under guarantee, a machine mostly gets a vendor's part. */
  private findGuarantee(): void {
    const { values } = this;
    const isKnown = !!values.deviceModel && !!values.serial && !!this.partType;
    if (!isKnown || !this.isFitting) return;
    this.ask('machine', (machine, isFree) => {
      if (!machine || !this.asked.isVendorPart || !isFree('isVendorPart')) return;
      const isGuaranteed = machine.isPartGuaranteed === 'Y';
      this.form.patchValue({ isVendorPart: isGuaranteed ? 'Y' : 'N' });
      this.asked.isNeedReturn = isGuaranteed;
      if (isGuaranteed) this.findReplacedParts();
    });
  }

  /** For a new record that was kept: asks again whose part it is, if only the user knows. */
  private showKeptRecord(): void {
    const isVendors = this.values.isVendorPart === 'Y';
    this.asked.isVendorPart = this.canBeVendorPart && this.isForUser;
    this.asked.isNeedReturn = this.asked.isVendorPart && isVendors;
    // The number may have been corrected at the last moment.
    if (this.mayServerKnow) this.findVendorPart();
    else if (isVendors) this.findReplacedParts();
    if (!this.values.status) this.findStatus();
    if (this.canBeInStock) this.findStock();
  }

  private showStoredVendorPart(): void {
    const { isVendorPart, upPartId } = this.values;
    if (isVendorPart !== 'Y') return;
    if (this.partType) {
      this.asked.isVendorPart = true;
      this.asked.isNeedReturn = true;
      if (upPartId) this.followVendorPart();
    }
    if (upPartId && this.mayServerKnow) this.findVendorPart();
  }
}

/** What belongs to the CASE, and what the server has set. */
function aboutCase(data: PartFormData): Partial<PartValues> {
  const { caseDto, currentTime = '', engineerList } = data;
  const { enablePriStockPart = '', enablePriStockQuery = '' } = data;
  const retrofit = caseDto?.workTypeAllName === RETROFIT;
  const hasStock = enablePriStockQuery === 'Y';
  return {
    workCode: caseDto?.workCode,
    workTypeAllName: caseDto?.workTypeAllName,
    serviceBranch: caseDto?.serviceBranch,
    deviceModel: caseDto?.modelId,
    serverTime: currentTime,
    replaceTime: currentTime,
    enablePriStockPart,
    enablePriStockQuery,
    ...(hasStock && engineerList?.length === 1 && { engineerId: engineerList[0].code }),
    ...(retrofit && { quantity: 1 }),
  };
}

function newValues(data: PartFormData): Partial<PartValues> {
  const { caseDto, userId, serialList, engineerList, enablePriStockQuery, bar1codeReform } = data;
  const hasStock = enablePriStockQuery === 'Y';
  const isEngineer = engineerList?.some(({ code }) => code === userId);
  return {
    quantity: 1,
    aloneUpConfirmResult: 'N',
    isLeftBank: 2,
    ...(serialList?.length === 1 && { serial: serialList[0] }),
    ...(caseDto?.workTypeAllName === RETROFIT && { bar1codeReform }),
    ...(hasStock && { storeStatus: StoreStatus.ENGINEER }),
    ...(hasStock && isEngineer && { engineerId: userId }),
  };
}

/** What stands in an entry of the stock: the depot, then number and barcode. */
function pieces(code: string | null): (string | undefined)[] {
  return code?.split('||') ?? [];
}

function wasteLabel({ zcodeName, downDepotName, quantity, hasSelectQuantity }: UpPartItem): string {
  const counts = [`换下数量：${quantity ?? 0}`, `已选数量：${hasSelectQuantity ?? 0}`];
  return [zcodeName, downDepotName, ...counts].join('|');
}

function plainLabel(item: UpPartItem): string {
  const { zcodeName, downDepotName = '', oldPartId = '', oldBarcode = '' } = item;
  return `${zcodeName}|${downDepotName}${oldPartId}${oldBarcode}`;
}
