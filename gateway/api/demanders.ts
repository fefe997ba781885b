import { get, post } from '../router.ts';
import { corps } from '../world/corps.ts';
import { demandersOf } from '../world/demanders.ts';
import { findWorks } from '../world/work-search.ts';

/** The demanders whose orders the caller's corporation sees. */
get('/api/wendro/demander/list', ({ session }) => {
  const ids = new Set(findWorks(session, 'corp', {}).map(({ demanderCorp }) => demanderCorp));
  return corps.filter(({ corpId }) => ids.has(corpId)).map(demanderRow);
});

/** The demanders for whom the caller's corporation can enter an order. */
post('/api/wendro/demander-service/demander/list', ({ session }) =>
  demandersOf(session).map(demanderRow),
);

function demanderRow({ corpId, shortName }: { corpId: string; shortName: string }) {
  return { demanderCorp: corpId, demanderCorpName: shortName };
}
