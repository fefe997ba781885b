import type { Server } from '../../../core/server';
import type { PartLookUps } from './part-fields';
import type { PartValues } from './part-values';

const root = '/api/wendro/kl';

/** Asks the server behind whatever the user does; without some lists he can't go on. */
export function partLookUps(server: Server): PartLookUps {
  const form = (endpoint: string, ...names: (keyof PartValues)[]) =>
    answer((values) => server.postForm(`${root}/${endpoint}`, fieldsOf(values, names)));
  const list = (endpoint: string, ...names: (keyof PartValues)[]) =>
    answer((values) =>
      server.postForm(`${root}/${endpoint}`, fieldsOf(values, names), { needed: true }),
    );
  const json = (endpoint: string, body: (values: PartValues) => object) =>
    answer((values) => server.post(`${root}/${endpoint}`, body(values)));

  return {
    depots: list('atmcase/listDepotByEngineer', 'serviceBranch', 'engineerId'),
    carNumbers: list('atmcase-part/listCarNo', 'serviceBranch'),
    stock: json(
      'atmcase-part/listPriStockPart',
      ({ partCode, engineerId, storeStatus, carNo, serviceBranch }) => {
        return { partCode, engineerId, storeStatus, carNo, serviceBranch };
      },
    ),
    vendorPart: json('atmcase-part/isVendorPart', (values) =>
      fieldsOf(values, ['newPartId', 'partCode', 'newBarCode']),
    ),
    removedParts: list('atmcase-part/listUpGhPart', 'workCode', 'partCode'),
    partStatus: form('atmcase-part/findPartStatus', 'partCode', 'newPartId', 'newBarCode'),
    machine: json('atm-device/findDeviceArchive', ({ serial, deviceModel }) => {
      return { deviceCode: serial, deviceModel };
    }),
  };
}

/** Null for an answer that holds nothing, undefined when none came. */
function answer(ask: (values: PartValues) => Promise<{ data?: unknown } | undefined>) {
  return async <Data>(values: PartValues): Promise<Data | null | undefined> => {
    const reply = await ask(values);
    return reply && ((reply.data ?? null) as Data | null);
  };
}

/** Empty fields go as empty texts. */
export function fieldsOf(values: PartValues, names: readonly (keyof PartValues)[]) {
  return Object.fromEntries(names.map((name) => [name, values[name] ?? '']));
}
