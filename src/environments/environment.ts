import { version } from '../../package.json';
import settings from './settings.json';

/** Set by the build: see `define` in angular.json. */
declare const PRODUCTION: boolean;

/** What is fixed when the app is built; addresses, keys and secrets come with the build. */
export const environment = {
  ...settings,
  production: PRODUCTION,
  application_name: 'Qorra',
  core_version: version,
  h5_version: '20082601',
  env: PRODUCTION ? 'p' : 'd',
  jPush_environment_tag: PRODUCTION ? 'prod' : 'dev',
  client_id: 'tqa-mobile',
  database: 'data.db',
};
