import { WorkStatus } from '../../src/app/core/orders/work-order.ts';
import { records } from '../records.ts';
import { refuse } from '../router.ts';
import { dayOf, hour, seededAt } from './days.ts';
import { depots } from './depots.ts';
import { carsOf, parts } from './kl-parts.ts';
import { makerCorp, stations } from './kl-staff.ts';
import { wares, type Ware } from './wares.ts';
import { works } from './works.ts';

/** Pieces of a ware that came into a depot together. */
export interface Stock {
  /** The pieces' entry in the warehouse's books. */
  bookId: string;
  depotId: string;
  wareId: string;
  /** The serial number, where each piece has its own. */
  sn: string;
  /** "yyyy-MM-dd" */
  incomeTime: string;
  balance: number;
  /** The work order that has asked for it: no other may take it. */
  workId?: string;
  /** For the maker's CASEs alone: the engineer or the car that has it along, empty while it lies in the depot. */
  keeper?: string;
}

interface Arrival {
  depotId: string;
  ware: Pick<Ware, 'wareId' | 'code' | 'serial'>;
  quantity: number;
  sn?: string;
  incomeTime?: string;
  workId?: string;
  keeper?: string;
}

export const stock = records<Stock>(() => {
  const rows: Stock[] = [];
  depots.forEach(({ id: depotId }, depot) =>
    wares.forEach((ware, place) => {
      // Each depot has run out of some wares.
      const quantity = (place * 5 + depot * 3) % 7;
      const incomeTime = dayOf(seededAt - (3 + place * 4 + depot) * 24 * hour);
      if (quantity) add(rows, { depotId, ware, quantity: ware.serial ? 1 : quantity, incomeTime });
    }),
  );
  works
    .filter(({ workStatus, demanderCorp }) => {
      return workStatus === WorkStatus.IN_SERVICE && demanderCorp === '1';
    })
    .forEach(({ workId, serviceBranch = '' }, index) => {
      for (const ware of [wares[index % 5], wares[15 + (index % 5)]]) {
        add(rows, { depotId: serviceBranch, ware, quantity: ware.serial ? 1 : 2, workId });
      }
    });
  for (const arrival of makerParts()) add(rows, arrival);
  return rows;
});

/** In each of the maker's depots, with its engineers and in their cars. */
function makerParts(): Arrival[] {
  return depots
    .filter(({ corpId }) => corpId === makerCorp)
    .flatMap(({ id: depotId, branchId }) => {
      const station = stations.find((one) => one.branchId === depotId);
      const keepers = station ? ['', ...station.engineers, ...carsOf(branchId)] : ['', ''];
      return keepers.flatMap((keeper, place) =>
        parts.map(({ partCode, partType }) => ({
          depotId,
          keeper,
          ware: { wareId: partCode, code: partCode, serial: partType !== 'W' },
          quantity: partType === 'W' ? 6 : 1,
          // What lies in the central stores was lent by its makers.
          sn: station || partType ? undefined : `V${partCode.slice(2)}${depotId}${place}`,
        })),
      );
    });
}

function add(rows: Stock[], { ware, quantity, sn, incomeTime, ...place }: Arrival): Stock {
  const bookId = `${Number(rows.at(-1)?.bookId ?? 880000) + 1}`;
  const row = {
    ...place,
    bookId,
    wareId: ware.wareId,
    sn: sn ?? (ware.serial ? `${ware.code.slice(-5)}${bookId}` : ''),
    incomeTime: incomeTime ?? dayOf(Date.now()),
    balance: quantity,
  };
  rows.push(row);
  return row;
}

/** Parts come into a depot, for any order or for the one that has asked for them. */
export function storeWare(arrival: Arrival): void {
  add(stock, arrival);
}

/** How many pieces of a ware a depot has for any order. */
export function balanceIn(depotId: string, wareId: string): number {
  return stock
    .filter((row) => row.depotId === depotId && row.wareId === wareId && !row.workId)
    .reduce((sum, { balance }) => sum + balance, 0);
}

/** What a company may fit into an order's machine: nothing that is kept for another order. */
export function stockFor(corpId: string, workId: string): Stock[] {
  const own = depots.filter((depot) => depot.corpId === corpId).map(({ id }) => id);
  return stock.filter(
    (row) =>
      own.includes(row.depotId) &&
      row.keeper === undefined &&
      (!row.workId || row.workId === workId),
  );
}

/** What the maker's depots, engineers and cars have of a part. */
export function partStock(partCode?: string): Stock[] {
  return stock.filter((row) => row.keeper !== undefined && row.wareId === partCode && row.balance);
}

interface Pieces {
  bookId?: string;
  quantity: number;
}

/** Takes all of it out of these rows, or refuses when one of them has too few pieces left. */
export function takePieces(rows: readonly Stock[], pieces: readonly Pieces[]): void {
  const left = new Map(rows.map(({ bookId, balance }) => [bookId, balance]));
  for (const { bookId = '', quantity } of pieces) {
    const balance = (left.get(bookId) ?? 0) - quantity;
    if (balance < 0) refuse('库存不足，请重新选择物料！');
    left.set(bookId, balance);
  }
  for (const row of rows) row.balance = left.get(row.bookId) ?? row.balance;
}

/** Gives back what was taken by mistake. */
export function returnPieces({ bookId, quantity }: Pieces): void {
  const row = stock.find((one) => one.bookId === bookId);
  if (row) row.balance += quantity;
}
