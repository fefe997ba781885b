import {
  ReplaceType,
  StoreStatus,
  type LookupItem,
} from '../../src/app/ops/case-registers/kl-part/part-replace.ts';
import { klPost } from '../kl-router.ts';
import { carsOf, parts } from '../world/kl-parts.ts';
import { machines } from '../world/kl-machines.ts';
import {
  barcodeOf,
  depotName,
  depotsAt,
  fittedFor,
  partReplaces,
  replacesOf,
  usedIn,
} from '../world/kl-part-replaces.ts';
import { readCase } from '../world/kl-search.ts';
import { partStock } from '../world/stock.ts';

const root = 'atmcase-part';

klPost<{ serviceBranch: string }>('atmcase/listDepotByEngineer', ({ body }) =>
  depotsAt(body.serviceBranch),
);

klPost<{ serviceBranch: string }>(`${root}/listCarNo`, ({ body: { serviceBranch = '' } }) =>
  carsOf(serviceBranch),
);

interface StockQuery {
  partCode: string;
  engineerId: string;
  storeStatus: number;
  carNo: string;
}

/** What an engineer or a car has of a part: the depot that it is booked in, its number and barcode. */
klPost<StockQuery>(
  `${root}/listPriStockPart`,
  ({ body: { partCode, engineerId, storeStatus, carNo } }): LookupItem[] => {
    const keeper = storeStatus === StoreStatus.CAR ? carNo : engineerId;
    const hasNumbers = parts.some((part) => part.partCode === partCode && !part.partType);
    return partStock(partCode)
      .filter((row) => row.keeper && row.keeper === keeper)
      .map((row) => {
        const numbers = [hasNumbers ? row.sn : '', barcodeOf(row)].filter(Boolean);
        return { code: [row.depotId, ...numbers].join('||'), name: numbers.join(' ') };
      });
  },
);

interface Piece {
  partCode: string;
  newPartId: string;
  newBarCode: string;
}

/** Parts that were lent by their makers have numbers with a "V"; most of them go back there. */
klPost<Piece>(`${root}/isVendorPart`, ({ body: { newPartId = '', newBarCode = '' } }) => {
  const number = newPartId || newBarCode;
  return number.startsWith('V') ? { isNeedReturn: number.endsWith('1') ? 'N' : 'Y' } : null;
});

/** What has come out of a machine before was repaired since. */
klPost<Piece>(`${root}/findPartStatus`, ({ body: { newPartId, newBarCode } }) =>
  partReplaces.some(
    ({ oldPartId, oldBarCode }) =>
      (newPartId && oldPartId === newPartId) || (newBarCode && oldBarCode === newBarCode),
  )
    ? '2'
    : '1',
);

/** The removed parts of a CASE, for which others can be fitted. */
klPost<{ workCode: string; partCode: string }>(`${root}/listUpGhPart`, ({ session, body }) =>
  replacesOf(readCase(session, body.workCode))
    .filter(({ replaceType, partCode }) => {
      return replaceType === ReplaceType.REMOVED && partCode === body.partCode;
    })
    .map((row) => ({
      id: row.id,
      zcodeName: row.partName,
      downDepotName: depotName(row.downDepot),
      quantity: row.quantity,
      hasSelectQuantity: fittedFor(row),
      oldPartId: row.oldPartId,
      oldBarcode: row.oldBarCode,
    })),
);

/** 1: the engineer has to say that he has looked after the board beside it. */
klPost<{ partCode: string }>(`${root}/checkUR`, ({ body }) => (body.partCode === 'KP1002' ? 1 : 0));

/** Whether a number is used already: 1 in this CASE, 2 in the one that is named. */
klPost<{ workCode: string; newPartId: string }>(`${root}/checkPartId`, ({ session, body }) => {
  const { workCode } = readCase(session, body.workCode);
  const used = usedIn(body.newPartId);
  if (!used) return { returnCode: 0, message: '' };
  return used === workCode ? { returnCode: 1, message: '' } : { returnCode: 2, message: used };
});

/** Under guarantee, a machine gets its maker's parts; "N" asks whether it is one. */
klPost<{ status: string; quantity: number; machineCode: string }>(
  `${root}/mandatoryUseVendorPart`,
  ({ body: { status, quantity, machineCode } }) => {
    const machine = machines.find(({ serial }) => serial === machineCode);
    if (machine?.warrantyStatus === '保内') return 'YR';
    if (status === '2') return 'Y';
    return Number(quantity) > 1 ? 'N' : '';
  },
);
