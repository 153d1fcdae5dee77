import { JsonText } from '../../bridge/requests';
import type { QueryTarget, QueryWorkerMessage } from '../workerMessages';
import { createWorkerClient } from './workerClient';

export type QueryWorkerClient = ReturnType<typeof createQueryWorkerClient>;

/** The query process can't answer at all. Whoever hears this runs the operation himself. */
export class QueryWorkerUnavailableError extends Error {}

/**
 * What takes seconds in a large library. It runs in a second process of the same kind, which starts when it is first needed,
 * so that the lists and totals of a screen never wait for it.
 */
const LONG_OPERATIONS = new Set([
  // Everybody's decisions are eight times as many as the hero's, and nobody keeps them in memory.
  'getPopulationBaselines',
  'getPopulationSpotProfile',
  'getWinningPlayerBaselines',
  'getGlobalIntel',
  'scanExploits',
  'mineHotSpotLines',
  'buildVillainProfiles', // a night may have hundreds of opponents
  // What an analysis needs of a session, hand by hand.
  'getHandsLightweight',
  'getSittingHandsLightweight',
  'readUploadPart',
]);

/** The query process as the main process sees it. */
export function createQueryWorkerClient(script: string, dbPath: string) {
  const createWorker = () =>
    createWorkerClient<QueryWorkerMessage>({
      label: 'Query',
      script,
      dbPath,
      withoutIt: 'queries run in the main process',
      unavailable: reason => new QueryWorkerUnavailableError(reason),
    });
  const quick = createWorker();
  const long = createWorker();
  const workers = [quick, long];

  return {
    /** The first screen is read while its window still opens. */
    start: () =>
      quick.start().then(
        () => void quick.send({ type: 'prepare' }),
        () => {}, // it is in the log
      ),
    stop: () => Promise.all(workers.map(worker => worker.stop())),
    /** Lets the processes forget what they remember of the analytics. */
    invalidate: () => workers.forEach(worker => void worker.send({ type: 'invalidate' })),
    async run(target: QueryTarget, method: string, args: unknown[]) {
      const worker = LONG_OPERATIONS.has(method) ? long : quick;
      return new JsonText<unknown>((await worker.call({ target, method, args })) as Uint8Array);
    },
  };
}
