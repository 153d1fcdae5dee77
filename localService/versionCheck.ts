import { version as ownVersion } from '../package.json';
import { type Endpoints, refuse } from './ground/http';

/** Older versions no longer understand the service. */
const MIN_VERSION = '0.1.0';

export const versionCheckEndpoints: Endpoints = {
  'GET /v1/app/version-check': ({ query }) => {
    const version = query.get('version');
    if (!version) return refuse(400, 'Which version?');
    const supported = version.localeCompare(MIN_VERSION, 'en', { numeric: true }) >= 0;
    return supported ? { supported } : { supported, minVersion: MIN_VERSION };
  },
  // This service comes with the application, and knows of no newer version.
  'GET /v1/app/release': () => ({ version: ownVersion, releaseDate: '' }),
};
