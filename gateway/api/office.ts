import { publicGet, publicPost, refuse } from '../router.ts';
import { matters } from '../world/office.ts';

/** For trying the app alone: the page below /dev needs no account. */
const root = '/api/dev/office';

publicGet(root, () =>
  Object.entries(matters).map(([kind, { name, decisions, waiting }]) => ({
    kind,
    name,
    decisions,
    waiting: waiting(),
  })),
);

publicPost<{ kind: string; id: string; decision: string }>(`${root}/decide`, ({ body }) => {
  const { kind = '', id, decision } = body;
  if (!Object.hasOwn(matters, kind)) refuse('没有这类事项！');
  matters[kind].decide(id, decision);
});
