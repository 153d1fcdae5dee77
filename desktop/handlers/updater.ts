import type { Handlers } from '../../bridge/requests';
import type { VersionSupport } from '../../bridge/requests/updater';
import { version } from '../../package.json';
import { askService } from '../outside/askService';
import type { Services } from '../services';
import { orAnswer } from './answers';

// The page shows nothing before it knows whether this version may still be used.
const TIMEOUT_MS = 5000;

export function updaterHandlers(services: Services) {
  // The first picture waits for this answer, so the service is asked before the page wants it.
  let known: Promise<VersionSupport> | null = checkMinVersion(services);
  return {
    'updater:checkForUpdates': orAnswer(
      () => services.updater?.checkForUpdatesNow() ?? null,
      () => null, // the page has heard of the failure
      '[AutoUpdater] Manual check failed:',
    ),
    'updater:quitAndInstall': async () => services.updater?.quitAndInstall(),
    'updater:getVersion': async () => version,
    async 'updater:checkMinVersion'() {
      const support = known ?? checkMinVersion(services);
      known = null; // a page that is loaded later asks anew
      return support;
    },
  } satisfies Partial<Handlers>;
}

/** A version that nobody could ask about may be used. */
async function checkMinVersion({ outside }: Services): Promise<VersionSupport> {
  const serviceUrl = (await outside)?.serviceUrl;
  if (!serviceUrl) return { supported: true };
  try {
    const reply = await askService(serviceUrl, 'GET /v1/app/version-check', {
      query: { version, platform: process.platform },
      timeoutMs: TIMEOUT_MS,
    });
    if (reply.ok) return reply.answer;
    console.warn(`[AutoUpdater] Version check returned ${reply.status}`);
  } catch (error) {
    console.warn('[AutoUpdater] Version check failed (fail-open):', (error as Error).message);
  }
  return { supported: true };
}
