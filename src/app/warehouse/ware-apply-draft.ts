import { computed, signal } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { FormValidators } from '../core/forms/form-validators';
import { enter, entriesIn, type Entries } from '../shared/forms/entry-draft';
import { preset } from '../shared/forms/preset';
import type { Depot } from '../shared/pickers/depot-picker';
import type { Engineer } from '../shared/pickers/engineer-picker';
import type { DepotDetail, WareApplyDetail, WareApplyDto, WorkWareItemLink } from './ware-apply';

const { maxLength, phoneOrMobile, required, rule } = FormValidators;

interface District {
  areaCode: string;
  locate: string;
}

/** What the user has entered, to be put back. */
export interface WareApplyEntries {
  fields: Entries;
  /** How many he asks for, by the wares. */
  numbers: [ware: string, qty: number][];
}

/** A request for spare parts while the user fills it in. */
export class WareApplyDraft {
  /** In the order in which a submit names what is missing. */
  readonly form: ReturnType<typeof formOf>;
  /** Null when there is nothing to ask for. */
  readonly wares = signal<readonly WorkWareItemLink[] | null>(null);
  /** All pieces together. */
  readonly checkNum = computed(() => this.chosen().reduce((sum, { qty }) => sum + qty, 0));
  private readonly chosen = computed(() => (this.wares() ?? []).filter(({ qty }) => qty > 0));
  /** The numbers that the user has set since he chose the depot. */
  private readonly entered = new Map<string, number>();

  /** `lines`: what has been asked for so far. */
  constructor(
    private readonly apply: Partial<WareApplyDto>,
    wares?: readonly WorkWareItemLink[] | null,
    lines: readonly WareApplyDetail[] = [],
  ) {
    this.form = formOf(apply);
    const numbers = new Map(lines.map((line) => [keyOf(line), line.qty]));
    this.offer(wares, (ware) => numbers.get(keyOf(ware)) ?? 0);
  }

  /** Undefined as long as the user has entered nothing. */
  entries(): WareApplyEntries | undefined {
    const numbers = [...this.entered];
    return this.form.dirty || numbers.length
      ? { fields: entriesIn(this.form), numbers }
      : undefined;
  }

  restore({ fields, numbers }: WareApplyEntries): void {
    enter(this.form, fields);
    for (const [ware, qty] of numbers) this.entered.set(ware, qty);
    this.offer(this.wares(), ({ qty }) => qty);
  }

  /** The order that needs the parts. */
  get workId(): string {
    return this.apply.workId ?? '';
  }

  /** What the chosen depot has: one of each, unless the user has set the number meanwhile. */
  setWares(wares?: readonly WorkWareItemLink[] | null): void {
    this.offer(wares, () => 1);
  }

  /** Offers these wares in place of those so far. `first`: how many of each, until the user sets the number. */
  private offer(
    wares: readonly WorkWareItemLink[] | null | undefined,
    first: (ware: WorkWareItemLink) => number,
  ): void {
    const numbered = wares?.map((ware) => ({
      ...ware,
      qty: this.entered.get(keyOf(ware)) ?? first(ware),
    }));
    this.wares.set(numbered ?? null);
  }

  setWareNumber(qty: number, index: number): void {
    const ware = this.wares()?.[index];
    if (ware) this.entered.set(keyOf(ware), qty);
    this.wares.update(
      (wares) => wares && wares.map((ware, at) => (at === index ? { ...ware, qty } : ware)),
    );
  }

  /** Another depot receives at another place, which is still to come. */
  setDepot(depot: Depot): void {
    const { receiveDepot: _depot, requestNote: _note, ...place } = this.form.controls;
    for (const field of Object.values(place)) field.markAsPristine();
    this.entered.clear();
    enter(this.form, { receiveDepot: depot });
  }

  /** Fills in where the depot receives; what the user has entered since he chose it stays. */
  setPlace(detail: DepotDetail): void {
    const { receiver, receiverPhone, receiveAddress, receiveDistrict } = this.form.controls;
    preset(receiver, person(detail.contactId, detail.contactName));
    preset(receiverPhone, detail.contactPhone ?? '');
    preset(receiveAddress, detail.address ?? '');
    preset(receiveDistrict, area(detail.district, detail.region));
  }

  /** What is wrong with the wares, once the form itself is in order. */
  wareFailure(): string | undefined {
    const chosen = this.chosen();
    const note = this.form.controls.requestNote.value ?? '';
    if (!chosen.length) return '申请的物料清单不能为空！';
    return !note.trim() && chosen.some(({ qty }) => qty > 1)
      ? '申请的物料明细中存在申请数量大于1的，此时申请理由必填！'
      : undefined;
  }

  /** What the server takes of a changed request. */
  editedApply() {
    return { ...this.content(), id: this.apply.id };
  }

  /** What the server takes of a new request, with what it has prepared itself. */
  newApply() {
    const { demanderCorp, workId, workCode, checkWorkCode, customCorpName } = this.apply;
    return {
      ...this.content(),
      demanderCorp,
      workId,
      workCode,
      checkWorkCode,
      customCorpName,
    };
  }

  private content() {
    const { receiveDepot, receiver, receiveDistrict, ...texts } = this.form.getRawValue();
    return {
      ...texts,
      receiveDepotId: receiveDepot?.id,
      receiver: receiver?.userId,
      receiverName: receiver?.userName,
      receiveDistrict: receiveDistrict?.areaCode,
      wareApplyDetailDtoList: this.chosen(),
    };
  }
}

function formOf(apply: Partial<WareApplyDto>) {
  const { receiveDepotId, receiveDepotName = '', receiveDistrict, receiveDistrictName } = apply;
  const depot = receiveDepotId ? { id: receiveDepotId, name: receiveDepotName } : null;
  return new FormGroup({
    receiveDepot: new FormControl<Depot | null>(depot, required('收货库房')),
    requestNote: new FormControl(apply.requestNote ?? '', maxLength(200, '申请原因')),
    receiveAddress: new FormControl(apply.receiveAddress ?? '', [
      required('收货地址'),
      maxLength(100, '收货地址'),
    ]),
    receiver: new FormControl(person(apply.receiver, apply.receiverName), [
      required('收货人'),
      rule('收货人:长度需小于等于50', (one: Engineer | null) => (one?.userName.length ?? 0) > 50),
    ]),
    receiverPhone: new FormControl(apply.receiverPhone ?? '', [
      required('收货人联系电话'),
      phoneOrMobile('收货人联系电话'),
      maxLength(20, '收货人联系电话'),
    ]),
    receiveDistrict: new FormControl(
      area(receiveDistrict, receiveDistrictName),
      required('行政区划'),
    ),
  });
}

/** Not every ware has a number. */
function keyOf({ code, wareName }: WareApplyDetail): string {
  return code || wareName;
}

function person(userId?: string, userName?: string): Engineer | null {
  return userId && userName ? { userId, userName } : null;
}

function area(areaCode?: string, locate = ''): District | null {
  return areaCode ? { areaCode, locate } : null;
}
