import type { Pager } from '../../src/app/core/server/server-reply.ts';
import type { WareFilter, WareRealtime } from '../../src/app/work/parts-fees/ware-records.ts';
import { pageOf } from '../records.ts';
import { post, refuse, type SessionCall } from '../router.ts';
import { depots } from '../world/depots.ts';
import { matching, type Test } from '../world/matching.ts';
import { stockFor, type Stock } from '../world/stock.ts';
import { wares, type Ware } from '../world/wares.ts';
import { readWork } from '../world/work-steps.ts';

type Narrowing = Omit<WareFilter, 'wareName' | 'brandName' | 'modelName'> & { depotId: string };

const tests: Record<keyof Narrowing, Test<Stock>> = {
  depotId: ({ depotId }, value) => depotId === value,
  wareId: ({ wareId }, value) => wareId === value,
  brandId: (row, value) => wareOf(row).brandId === value,
  modelId: (row, value) => wareOf(row).modelId === value,
  sn: ({ sn }, value) => sn.includes(value),
  createTimeList: ({ incomeTime }, value) => {
    const [start, end] = value.split(',');
    return (!start || incomeTime >= start) && (!end || incomeTime <= end);
  },
};

type Query = Narrowing & Pager & { workId: string };

function find({ session, body }: SessionCall<Query>, isMeant: (row: Stock) => boolean) {
  const { workId } = readWork(session, body.workId);
  const rows = stockFor(session.corpId, workId)
    .filter((row) => row.balance > 0 && isMeant(row))
    .filter(matching<Stock, Narrowing>(tests, body, session));
  const { list, total } = pageOf(rows, body);
  return { list: list.map(rowOf), total };
}

function rowOf(row: Stock): WareRealtime {
  const { wareName, code, brandName, modelName, specName } = wareOf(row);
  return {
    bookId: row.bookId,
    sid: row.sn ? row.bookId : undefined,
    wareName,
    code,
    brandName,
    modelName,
    specName,
    sn: row.sn,
    status: 1,
    statusName: '良品',
    depotName: depots.find(({ id }) => id === row.depotId)?.name ?? '',
    incomeTime: row.incomeTime,
    availBalance: row.balance,
  };
}

function wareOf({ wareId }: Stock): Ware {
  return wares.find((ware) => ware.wareId === wareId) ?? refuse('物料不存在！');
}

function isFree({ workId }: Stock): boolean {
  return !workId;
}

const root = '/api/wms/ware-realtime';

/** What has come in for the order. */
post<Query>(`${root}/good-ware/work-apply`, (call) => find(call, ({ workId }) => !!workId).list);
/** What any order may take. */
post<Query>(`${root}/good-ware/depot/work-can-use`, (call) => find(call, isFree).list);
post<Query>(`${root}/depot-query`, (call) => find(call, isFree));

interface Typed {
  kw: string;
  wareId: string;
  brandId: string;
}

/** The wares, brands and models that exist together with what is chosen already. */
for (const kind of ['ware', 'brand', 'model'] as const) {
  post<Typed>(`/api/wms/define-${kind}/match`, ({ body }) => {
    const { kw = '', wareId, brandId } = body;
    const names = wares
      .filter((ware) => kind === 'ware' || !wareId || ware.wareId === wareId)
      .filter((ware) => kind === 'brand' || !brandId || ware.brandId === brandId)
      .map((ware) => [ware[`${kind}Id`], ware[`${kind}Name`]] as const)
      .filter(([id, name]) => id && name.includes(kw));
    return [...new Map(names)].map(([id, name]) => ({ id, name }));
  });
}
