import type { VersionSupport } from '../requests/updater';

/** What the service knows of the application itself. */
export type ApplicationService = {
  'GET /v1/app/version-check': { query: { version: string; platform: string }; answer: VersionSupport };
};
