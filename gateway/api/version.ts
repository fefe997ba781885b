import { records } from '../records.ts';
import { publicGet } from '../router.ts';

/** The newest app in the stores. */
export const releases = records(() => [
  {
    version: '1.2.0',
    apkUrl: 'https://example.com/qorra.apk',
    appUrl: 'https://example.com/qorra',
    releaseNote: '',
  },
]);

publicGet('/api/app/version/check4update', () => releases.at(-1));
