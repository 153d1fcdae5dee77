/*
 * Fills the shared services object that the handlers read. The database, both workers and the
 * reactions to import events are set in every case; what works directly on the connection is added
 * only if there is one.
 */
import { createVovGate } from '../analytics/vovGate';
import { initVovService, type VovService } from '../analytics/vovService';
import type { MainDatabase } from '../database/bootstrap';
import type { Connection } from '../database/connection';
import { preparePlayerEntries } from '../database/queries/playerEntries';
import type { ImportWorkerClient } from '../processes/importWorkerClient';
import type { QueryWorkerClient } from '../processes/queryWorkerClient';
import type { Services } from '../services';
import { followImports } from './importEvents';

type Parts = MainDatabase & { imports: ImportWorkerClient; queries: QueryWorkerClient };

/** Gives the handlers all that works on the player's data. What the database could not give stays missing. */
export function addDataServices(services: Services, { connection, database, imports, queries }: Parts) {
  services.db = database;
  services.imports = imports;
  services.queries = queries;
  // The listeners look up the gate when an event comes, so they can be attached before it is made
  // below.
  followImports(imports, services);
  if (!connection) return;
  services.entries = preparePlayerEntries(connection);
  services.gate = createVovGate(connection, services);
  services.vov = startAnalytics(connection);
}

/**
 * A failure is logged and gives undefined, so the entries and the gate stay usable without this
 * service.
 */
function startAnalytics(connection: Connection): VovService | undefined {
  try {
    const vov = initVovService(connection);
    console.log('[Main] VOV service initialized');
    return vov;
  } catch (error) {
    console.warn('[Main] VOV service init failed (non-fatal):', error);
  }
}
