import type { Handlers } from '../../bridge/requests';
import { version } from '../../package.json';
import type { Services } from '../services';

// The page shows nothing before it knows.
const TIMEOUT_MS = 5000;

export function updaterHandlers(services: Services) {
  return {
    'updater:checkForUpdates': async () => null,
    'updater:quitAndInstall': async () => {},
    'updater:getVersion': async () => version,
    /** A version that nobody could ask about may be used. */
    async 'updater:checkMinVersion'() {
      const query = new URLSearchParams({ version, platform: process.platform });
      try {
        const serviceUrl = (await services.outside)?.serviceUrl;
        const response = await fetch(`${serviceUrl}/v1/app/version-check?${query}`, {
          signal: AbortSignal.timeout(TIMEOUT_MS),
        });
        if (response.ok) return await response.json();
        console.warn(`[AutoUpdater] Version check returned ${response.status}`);
      } catch (error) {
        console.warn('[AutoUpdater] Version check failed (fail-open):', (error as Error).message);
      }
      return { supported: true };
    },
  } satisfies Partial<Handlers>;
}
