import type { Services } from '../handlers/services';
import type { ImportWorkerClient } from '../processes/importWorkerClient';
import type { QueryWorkerClient } from '../processes/queryWorkerClient';
import type { MainDatabase } from '../services/bootstrap';
import type { Connection } from '../services/connection';
import { preparePlayerEntries } from '../services/queries/playerEntries';
import { initVovService, type VovService } from '../services/vovService';
import { followImports } from './importEvents';
import { createVovGate } from './vovGate';

type Parts = MainDatabase & { imports: ImportWorkerClient; queries: QueryWorkerClient };

/** Gives the handlers all that works on the player's data. What the database could not give stays missing. */
export function addDataServices(services: Services, { connection, database, imports, queries }: Parts) {
  Object.assign(services, { db: database, imports, queries });
  followImports(imports, services);
  if (!connection) return;
  services.entries = preparePlayerEntries(connection);
  services.gate = createVovGate(connection, services);
  services.vov = startAnalytics(connection);
  if (services.vov) database?.setAnalytics(services.vov);
}

function startAnalytics(connection: Connection): VovService | undefined {
  try {
    const vov = initVovService(connection);
    console.log('[Main] VOV service initialized');
    return vov;
  } catch (error) {
    console.warn('[Main] VOV service init failed (non-fatal):', error);
  }
}
