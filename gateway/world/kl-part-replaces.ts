import { toMinute } from '../../src/app/core/texts/utils.ts';
import {
  FROM_DEPOT,
  ReplaceType,
  RETROFIT,
  StoreStatus,
  type LookupItem,
  type PartReplace,
  type PartReplaceRow,
} from '../../src/app/ops/case-registers/kl-part/part-replace.ts';
import { hasArrived } from '../../src/app/ops/frame/case-record.ts';
import { records } from '../records.ts';
import { timeOf } from './days.ts';
import { depots } from './depots.ts';
import { subTypesOf } from './kl-case-types.ts';
import { cases, type Case } from './kl-cases.ts';
import { modelOf } from './kl-machines.ts';
import { parts } from './kl-parts.ts';
import { makerCorp } from './kl-staff.ts';
import { partStock, returnPieces, type Stock } from './stock.ts';

/** A replaced part as the server keeps it: without what its type leaves out. */
export interface StoredReplace extends Partial<PartReplace> {
  id: string;
  workCode: string;
  quantity: number;
  /** Has passed its review: stays as it is. */
  audited: boolean;
  /** The entry in the warehouse's books that the fitted part was taken from. */
  bookId?: string;
  exceptionDesc?: string;
}

const { BOTH, REMOVED, FITTED } = ReplaceType;

export const replaceTypes: LookupItem<number>[] = [
  { code: BOTH, name: '换上和换下' },
  { code: REMOVED, name: '只换下' },
  { code: FITTED, name: '只换上' },
];
export const replaceSources: LookupItem<number>[] = [
  { code: FROM_DEPOT, name: '备件库' },
  { code: 2, name: '厂商现场提供' },
  { code: 3, name: '其他CASE剩余' },
];
export const storeStatuses: LookupItem<number>[] = [
  { code: StoreStatus.ENGINEER, name: '个人保管' },
  { code: StoreStatus.CAR, name: '随车存放' },
];
export const partStatuses: LookupItem[] = [
  { code: '1', name: '良品' },
  { code: '2', name: '修复品' },
];

/** In every third CASE at which somebody has been; the second one has passed its review. */
export const partReplaces = records<StoredReplace>(() =>
  cases
    .filter(hasArrived)
    .filter((_, index) => index % 3 === 1)
    .flatMap((one, index) => {
      const { workCode, serial, serviceBranch, signTime = '' } = one;
      const [{ code: depot }] = depotsAt(serviceBranch);
      const retrofit = isRetrofit(one);
      const part = parts[retrofit ? 9 : index % 8];
      const about = {
        workCode,
        serial: serial.split(',')[0],
        partCode: part.partCode,
        partName: part.partName,
        replaceTime: toMinute(signTime),
        quantity: 1,
        bar1codeReform: retrofit ? `PLWZZJ2026070${1000 + index}` : undefined,
      };
      const removed = {
        downDepot: depot,
        oldPartId: `DK${index + 101}-2018`,
        oldBarCode: `DK${index + 101}P1806110047`,
      };
      const fitted = {
        replaceSource: 2,
        isVendorPart: 'N',
        newPartId: `FJ${index + 101}-2026`,
        newBarCode: retrofit ? undefined : `FJ${index + 101}P2605020018`,
        status: '1',
      };
      const first = retrofit
        ? { ...about, ...removed, replaceType: REMOVED, isLeftBank: 1 }
        : { ...about, ...removed, ...fitted, replaceType: BOTH, replaceDesc: '旧件磨损，多次报错' };
      const second = {
        ...about,
        ...fitted,
        replaceType: FITTED,
        aloneUpConfirmResult: retrofit ? undefined : 'Y',
        newPartId: `FJ${index + 501}-2026`,
      };
      return [
        { ...first, id: `${30001 + index * 2}`, audited: one.hasAudit === 20 },
        { ...second, id: `${30002 + index * 2}`, audited: true },
      ];
    }),
);

export function replacesOf({ workCode }: Pick<Case, 'workCode'>): StoredReplace[] {
  return partReplaces.filter((row) => row.workCode === workCode);
}

export function isRetrofit({ workTypeName, workSubType }: Case): boolean {
  return `${workTypeName}(${subTypesOf(workTypeName)[`${workSubType}`]})` === RETROFIT;
}

/** The depots of a station; one without its own uses the central one. */
export function depotsAt(serviceBranch?: string): LookupItem[] {
  const makers = depots.filter(({ corpId }) => corpId === makerCorp);
  const own = makers.filter(({ branchId }) => branchId === serviceBranch);
  const found = own.length ? own : makers.filter(({ id }) => id === '507');
  return found.map(({ id, name }) => ({ code: id, name }));
}

/** How many of a removed part others were fitted for. */
export function fittedFor({ id }: StoredReplace): number {
  return partReplaces
    .filter(({ upPartId }) => upPartId === id)
    .reduce((sum, { quantity }) => sum + quantity, 0);
}

/** Where else a part with this number was fitted. */
export function usedIn(newPartId?: string, except?: string): string | undefined {
  return newPartId
    ? partReplaces.find((row) => row.newPartId === newPartId && row.id !== except)?.workCode
    : undefined;
}

/** Some pieces have no barcode; those without a number have nothing else. */
export function barcodeOf({ sn, wareId, bookId }: Stock): string {
  const part = parts.find(({ partCode }) => partCode === wareId);
  if (part?.partType === 'N') return sn;
  return Number(bookId) % 3 ? `QB${bookId}` : '';
}

/**
 * The fitted part leaves the depot. Gives why it can't; what the depot doesn't know by its number
 * is noted with the record.
 */
export function takeFromStock(row: StoredReplace): string | undefined {
  const { partCode, newPartId = '', newBarCode = '', quantity, upDepot } = row;
  const isNamed = !!newPartId || !!newBarCode;
  const piece = partStock(partCode)
    .filter(({ depotId, balance }) => depotId === upDepot && balance >= quantity)
    .find(
      (one) =>
        !isNamed ||
        // Many pieces have no barcode, as this one may.
        (newPartId ? one.sn === newPartId : barcodeOf(one) === newBarCode),
    );
  if (piece) {
    piece.balance -= quantity;
    row.bookId = piece.bookId;
  } else if (isNamed) {
    row.exceptionDesc ??= '来源库房没有该编号的备件';
  } else {
    return '来源库房库存不足！';
  }
  return undefined;
}

/** What a record has taken goes back to its depot. */
export function giveBack({ bookId, quantity }: StoredReplace): void {
  if (bookId) returnPieces({ bookId, quantity });
}

export function partReplaceRow(row: StoredReplace, one: Case, isOpen: boolean): PartReplaceRow {
  const { serial, partName, oldBarCode, newBarCode, replaceSource, exceptionDesc } = row;
  return {
    id: row.id,
    passed: isOpen && !row.audited,
    machineTypeName: modelOf(one.modelId)?.modelName,
    machineCode: serial,
    replaceType: row.replaceType,
    replaceTypeName: nameIn(replaceTypes, row.replaceType),
    isLeftBank: row.isLeftBank,
    aloneUpConfirmResult: row.aloneUpConfirmResult,
    zcodeName: partName,
    replaceTime: row.replaceTime,
    downDepotName: depotName(row.downDepot),
    oldPartId: row.oldPartId,
    oldBarcode: oldBarCode,
    useSource: replaceSource,
    useSourceName: nameIn(replaceSources, replaceSource),
    upDepotName: depotName(row.upDepot),
    newPartId: row.newPartId,
    newBarcode: newBarCode,
    statusName: nameIn(partStatuses, row.status),
    bar1codeReform: row.bar1codeReform,
    quantity: row.quantity,
    replaceDesc: row.replaceDesc,
    ifException: !!exceptionDesc,
    exceptionDesc,
  };
}

function nameIn<Code>(items: readonly LookupItem<Code>[], code?: Code): string | undefined {
  return items.find((item) => item.code === code)?.name;
}

export function depotName(id?: string): string | undefined {
  return depots.find((depot) => depot.id === id)?.name;
}

/** Whether a time that the user gives is still to come. */
export function isFuture(time: string): boolean {
  return toMinute(time) > timeOf(Date.now());
}
