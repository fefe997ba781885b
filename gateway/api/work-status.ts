/*
 * Answers with the complete code lists for statuses and sources.
 */
import { get } from '../router.ts';
import { workSources, workStatuses } from '../world/work-codes.ts';

get('/api/wendro/work-status/list', () => workStatuses);
get('/api/wendro/work-source/list', () => workSources);
