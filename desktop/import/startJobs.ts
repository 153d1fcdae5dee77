import type { VovService } from '../analytics/vovService';
import type { DatabaseService } from '../database/databaseService';
import type { MainProcess } from './mainProcess';
import { backfillNoActionFacts } from './noActionBackfill';
import { recomputeStoredHands } from './storedHandRecompute';

type Job = (database: DatabaseService, vov: VovService, main: MainProcess) => Promise<void>;

/** What the process does after each start, beside its other work. The log gets the text before the error. */
const START_JOBS: { run: Job; failure: string }[] = [
  {
    run: (database, vov) => database.finishDeletes(vov.forgetHands),
    failure: '[ImportWorker] Deletes failed (retries next start):',
  },
  { run: finishSittings, failure: '[ImportWorker] Sittings of an interrupted import failed (retries next start):' },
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
