import type { CallOptions, Server } from '../../../core/server/server';
import type { LookupItem, UpPartItem } from './part-replace';
import type { PartValues } from './part-values';

const root = '/api/wendro/kl';

/** What the server can tell about what the form holds. */
export interface Answers {
  depots: LookupItem[];
  carNumbers: string[];
  stock: LookupItem[];
  /** Null when the fitted part is nobody's but the maker's. */
  vendorPart: { isNeedReturn?: string };
  removedParts: UpPartItem[];
  partStatus: string;
  machine: { isPartGuaranteed?: string };
}

/** Each gives undefined when no answer came. */
export type PartLookUps = {
  [Name in keyof Answers]: (
    values: PartValues,
    options: CallOptions,
  ) => Promise<Answers[Name] | null | undefined>;
};

/** Asks the server behind whatever the user does. */
export function partLookUps(server: Server): PartLookUps {
  const form = <Data>(endpoint: string, ...names: (keyof PartValues)[]) =>
    answer<Data>((values, options) =>
      server.postForm(`${root}/${endpoint}`, fieldsOf(values, names), options),
    );
  const json = <Data>(endpoint: string, body: (values: PartValues) => object) =>
    answer<Data>((values, options) => server.post(`${root}/${endpoint}`, body(values), options));

  return {
    depots: form('atmcase/listDepotByEngineer', 'serviceBranch', 'engineerId'),
    carNumbers: form('atmcase-part/listCarNo', 'serviceBranch'),
    stock: json(
      'atmcase-part/listPriStockPart',
      ({ partCode, engineerId, storeStatus, carNo, serviceBranch }) => {
        return { partCode, engineerId, storeStatus, carNo, serviceBranch };
      },
    ),
    vendorPart: json('atmcase-part/isVendorPart', (values) =>
      fieldsOf(values, ['newPartId', 'partCode', 'newBarCode']),
    ),
    removedParts: form('atmcase-part/listUpGhPart', 'workCode', 'partCode'),
    partStatus: form('atmcase-part/findPartStatus', 'partCode', 'newPartId', 'newBarCode'),
    machine: json('atm-device/findDeviceArchive', ({ serial, deviceModel }) => {
      return { deviceCode: serial, deviceModel };
    }),
  };
}

/** Null for an answer that holds nothing, undefined when none came. */
function answer<Data>(
  ask: (values: PartValues, options: CallOptions) => Promise<{ data?: Data | null } | undefined>,
) {
  return async (values: PartValues, options: CallOptions): Promise<Data | null | undefined> => {
    const reply = await ask(values, options);
    return reply && (reply.data ?? null);
  };
}

/** Empty fields go as empty texts. */
export function fieldsOf(values: PartValues, names: readonly (keyof PartValues)[]) {
  return Object.fromEntries(names.map((name) => [name, values[name] ?? '']));
}
