import { post } from '../router.ts';
import { depots, type Depot } from '../world/depots.ts';

post<Depot>('/api/wms/define-depot/match', ({ session, body }) =>
  depots
    .filter(({ corpId }) => corpId === session.corpId)
    .filter(({ enabled }) => !body.enabled || enabled === body.enabled)
    .filter(({ name }) => name.includes(body.name ?? ''))
    .map(({ id, name }) => ({ id, name })),
);
