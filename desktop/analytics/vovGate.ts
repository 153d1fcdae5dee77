import type { VovStatus } from '../../bridge/requests';
import type { Connection } from '../database/connection';
import { prepareHands } from '../database/queries/hands';
import { preparePreferences } from '../database/queries/preferences';
import type { Services } from '../services';
import { prepareFacts } from './queries/facts';

/** Whether hand analytics are on, how far the hands are classified, and when to forget what was counted. */
export type VovGate = ReturnType<typeof createVovGate>;

export const EMPTY_VOV_STATUS: VovStatus = { enabled: false, total: 0, classified: 0, pending: 0 };
const STATUS_LASTS_MS = 5000;

export function createVovGate(connection: Connection, services: Services) {
  const { getPreference, setPreference } = preparePreferences(connection);
  const { countHands } = prepareHands(connection);
  const { countClassifiedHands } = prepareFacts(connection);
  let known: { status: VovStatus; untilMs: number } | undefined;
  let bulkRun: Promise<{ processed: number; total: number }> | undefined;

  /** Screens ask for it again and again, and counting a large library takes its time. */
  function getVovStatus(): VovStatus {
    if (!known || known.untilMs <= Date.now()) {
      known = { status: loadVovStatus(), untilMs: Date.now() + STATUS_LASTS_MS };
    }
    return known.status;
  }

  function loadVovStatus(): VovStatus {
    if (orElse(null, () => getPreference('vov_enabled')) !== '1') return EMPTY_VOV_STATUS;
    const total = orElse(0, countHands);
    const classified = orElse(0, countClassifiedHands);
    const failed = orElse(0, () => services.vov?.countClassificationFailures() ?? 0);
    return { enabled: true, total, classified, pending: Math.max(0, total - classified - failed) };
  }

  function clearVovStatusCache() {
    known = undefined;
  }

  /** After every change of the hands or their facts. */
  function invalidateVovCaches() {
    services.vov?.clearPatternsCache();
    clearVovStatusCache();
    services.queries?.invalidate();
  }

  async function classifyAllUnprocessed(imports: NonNullable<Services['imports']>) {
    try {
      const result = await imports.call('classifyAllUnprocessed');
      services.window?.send('vov:classification-complete', result);
      return result;
    } finally {
      bulkRun = undefined;
      invalidateVovCaches();
    }
  }

  return {
    getVovStatus,
    invalidateVovCaches,
    setVovEnabled(isEnabled: boolean) {
      setPreference('vov_enabled', isEnabled ? '1' : '0');
      clearVovStatusCache();
    },
    /** Classifies every hand that has no facts yet. Whoever asks during a run waits for the same one. */
    async startBulkClassification() {
      if (!services.imports) return { processed: 0, total: 0 };
      bulkRun ??= classifyAllUnprocessed(services.imports);
      return bulkRun;
    },
  };
}

/** A table may be missing in a database that an update has not finished with. */
function orElse<Value>(fallback: Value, read: () => Value): Value {
  try {
    return read();
  } catch (error) {
    if (!String(error).includes('no such table')) console.warn('[VovGate] A count failed (non-fatal):', error);
    return fallback;
  }
}
