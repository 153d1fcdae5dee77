/*
 * Switches the analytics on and off, rebuilds their stored stats and reports how far the
 * classification is. The three status channels read one snapshot from the gate, while the rebuild
 * and the switch need the gate and the analytics service both. Services are looked up at each
 * request, so one that is set later is found. Rebuild and enable answer a failure with an object
 * that carries `error`, instead of rejecting.
 */
import type { Handlers } from '../../bridge/requests';
import { EMPTY_VOV_STATUS } from '../analytics/vovGate';
import { writeWithImportWorker } from '../processes/writeWithImportWorker';
import type { Services } from '../services';

const NO_DATABASE = 'Database not initialized';
const NO_ANALYTICS = 'Analysis service not initialized. Try restarting the app.';

/** Switches hand analytics on and off, and tells how far they are. What they know is read through the files beside this one. */
export function vovHandlers(services: Services) {
  // A function and not a value: both the gate and its counts may change between two requests.
  const status = () => services.gate?.getVovStatus() ?? EMPTY_VOV_STATUS;

  return {
    'vov:getGateStatus': async () => status(),
    'vov:isVovEnabled': async () => status().enabled,
    'vov:getClassificationStatus': async () => {
      const { total, classified, pending } = status();
      return { total, classified, pending };
    },
    'vov:rebuildMaterializedStats': async () => {
      const { gate, vov } = services;
      // The database is checked first, so with both missing the page hears of the database.
      if (!gate) return { success: false, error: NO_DATABASE };
      if (!vov) return { success: false, error: NO_ANALYTICS };
      try {
        const rebuilt = await writeWithImportWorker(services, 'rebuildMaterializedStats', vov.rebuildMaterializedStats);
        // Only after the rebuild has succeeded. A failed one skips this line and leaves the caches
        // as they are.
        gate.invalidateVovCaches();
        return { success: true, ...rebuilt };
      } catch (error) {
        console.error('[VOV IPC] Error rebuilding materialized stats:', error);
        // The page gets text: an `Error` with the message "busy" arrives as "Error: busy".
        return { success: false, error: String(error) };
      }
    },
    'vov:enableVov': async () => {
      const { gate, vov } = services;
      if (!gate) return { processed: 0, total: 0, error: NO_DATABASE };
      try {
        // Comes before the check for `vov`, so the switch stays on even when the answer is an
        // error about the missing analytics.
        gate.setVovEnabled(true);
        // Without `await` a rejection would pass by the `catch` below and reach the page as a
        // failed request.
        if (vov) return await gate.startBulkClassification();
        console.error('[VOV IPC] enableVov: vovService is null — classification skipped');
        return { processed: 0, total: 0, error: NO_ANALYTICS };
      } catch (error) {
        console.error('[VOV IPC] Error enabling VOV:', error);
        return { processed: 0, total: 0, error: String(error) };
      }
    },
    'vov:disableVov': async () => {
      try {
        // Without a gate this does nothing. The page gets no value in either case, and a failure
        // shows in the log alone.
        services.gate?.setVovEnabled(false);
      } catch (error) {
        console.error('[VOV IPC] Error disabling VOV:', error);
      }
    },
  } satisfies Partial<Handlers>;
}
