import { get } from '../router.ts';
import { corps } from '../world/corps.ts';
import { findWorks } from '../world/work-search.ts';

/** Those whose orders the caller's corporation sees. */
get('/api/wendro/demander/list', ({ session }) => {
  const ids = new Set(findWorks(session, 'corp', {}).map(({ demanderCorp }) => demanderCorp));
  return corps
    .filter(({ corpId }) => ids.has(corpId))
    .map(({ corpId, shortName }) => ({ demanderCorp: corpId, demanderCorpName: shortName }));
});
