import type { VersionSupport } from '../../bridge/requests/updater';
import { version } from '../../package.json';
import type { Services } from '../services';
import { askService } from './askService';

// The page shows nothing before it knows whether this version may still be used.
const TIMEOUT_MS = 5000;

/** A version that nobody could ask about may be used. */
export async function checkMinVersion({ outside }: Services): Promise<VersionSupport> {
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
