import { post } from '../router.ts';
import { depots, type Depot } from '../world/depots.ts';
import { contains } from '../world/matching.ts';

post<Depot>('/api/wms/define-depot/match', ({ session, body }) =>
  depots
    .filter(({ corpId }) => corpId === session.corpId)
    .filter(({ enabled }) => !body.enabled || enabled === body.enabled)
    .filter(({ name }) => contains(name, body.name))
    .map(({ id, name }) => ({ id, name })),
);
