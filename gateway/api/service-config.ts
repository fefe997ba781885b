import { post } from '../router.ts';
import { demanderOf } from '../world/demanders.ts';
import { configValue } from '../world/service-config.ts';
import { readWork } from '../world/work-steps.ts';

const root = '/api/wendro/service-config';

interface Items {
  itemIdList: number[];
}

post<Items & { corpId: string }>(`${root}/corp/getConfig`, ({ session, body }) =>
  valuesOf(demanderOf(session, body.corpId), body.itemIdList),
);

/** The settings of an order's demander. */
post<Items & { workId: string }>(`${root}/demander/getConfig`, ({ session, body }) =>
  valuesOf(readWork(session, body.workId).demanderCorp, body.itemIdList),
);

/** A demander's settings, whose values the app expects as `value` here. */
post<Items & { demanderCorp: string }>(
  `${root}/demander/getConfigByDemander`,
  ({ session, body }) =>
    valuesOf(demanderOf(session, body.demanderCorp), body.itemIdList).map(
      ({ itemId, itemValue }) => ({
        itemId,
        value: itemValue,
      }),
    ),
);

function valuesOf(corpId: string, itemIds: number[] = []) {
  return itemIds.map((itemId) => ({ itemId, itemValue: configValue(corpId, itemId) }));
}
