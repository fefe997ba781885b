import { post } from '../router.ts';
import { workTypes } from '../world/work-types.ts';

/** Every demander works with all of the platform's types. */
post('/api/wendro/work-type/list', () => workTypes);
