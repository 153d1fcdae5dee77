import type { VovService } from '../analytics/vovService';
import type { DatabaseService } from '../database/databaseService';
import type { MainProcess } from './mainProcess';
import { backfillNoActionFacts } from './noActionBackfill';
import { pause } from './pacing';
import { recomputeStoredHands } from './storedHandRecompute';

type Job = (database: DatabaseService, vov: VovService, main: MainProcess) => Promise<void>;

/** What the process does after each start, beside its other work. The log gets the text before the error. */
const START_JOBS: { run: Job; failure: string }[] = [
  {
    run: (database, vov) => database.finishDeletes(vov.forgetHands),
    failure: '[ImportWorker] Deletes failed (retries next start):',
  },
  { run: finishSittings, failure: '[ImportWorker] Sittings of an interrupted import failed (retries next start):' },
  { run: classifyRest, failure: '[ImportWorker] Hands without facts could not be classified (retries next start):' },
  { run: recomputeStoredHands, failure: '[ImportWorker] Stored hand recompute failed (resumes next start):' },
  { run: backfillNoActionFacts, failure: '[ImportWorker] No-action backfill failed (retries next start):' },
];

export async function runStartJobs(...needs: Parameters<Job>) {
  for (const { run, failure } of START_JOBS) {
    try {
      await run(...needs);
    } catch (error) {
      console.error(failure, error);
    }
  }
}

/** An import that was cut off has left hands without a sitting. */
async function finishSittings(database: DatabaseService) {
  await database.recomputeSittingsForSessionsInSlices(database.getSessionsWithLooseHands());
}

/** Such an import has also left hands without facts, in sessions that may lack their figures. */
async function classifyRest(database: DatabaseService, vov: VovService, { emit, isInteractive }: MainProcess) {
  if (database.getPreference('vov_enabled') !== '1') return;
  const sessionIds = vov.getUnclassifiedSessionIds();
  if (sessionIds.length === 0) return;
  const { processed, total } = await vov.classifyAllUnprocessed();
  for (const sessionId of sessionIds) {
    database.updateSessionStats(sessionId);
    await pause(isInteractive());
  }
  await database.recomputeSittingsForSessionsInSlices(sessionIds);
  console.info(`[ImportWorker] ${total} hands had no facts`);
  emit('classification-progress', { processed, total, active: false });
}
