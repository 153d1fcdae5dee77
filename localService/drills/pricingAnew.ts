import { judgeAnew } from './attempts';
import type { DrillStorage, OldPrice } from './drillStorage';
import type { SpotStudy } from './spotStudy';

/** The start of the application has enough to do. */
const BEGINS_AFTER_MS = 5000;
/** Between two answers, so that whoever waits for something comes first. */
const REST_MS = 100;

/** Judges old answers by today's rules where their solve is still there, one after the other. Answers what stops it. */
export function startPricingAnew({ storage, study }: { storage: DrillStorage; study: SpotStudy }) {
  let isStopped = false;
  let next = setTimeout(goOn, BEGINS_AFTER_MS);

  async function goOn() {
    try {
      const old = storage.nextOldPrice();
      if (!old) return;
      const judged = await judge(old);
      if (isStopped) return; // the next start takes it again
      storage.renewPrice(judged);
      next = setTimeout(goOn, REST_MS);
    } catch (error) {
      // A full disk, for example. It must not end the service, which would begin here again at once.
      console.error('[LocalService] Old answers keep their prices until the next start (non-fatal):', error);
    }
  }

  async function judge({ attempt, spot: { facts, solveKeys } }: OldPrice) {
    try {
      const spot = solveKeys.length === 0 ? facts : (await study(facts, solveKeys))?.spot;
      return spot ? judgeAnew(attempt, spot) : attempt;
    } catch (error) {
      if (!isStopped) console.error('[LocalService] An old answer could not be priced anew (non-fatal):', error);
      return attempt;
    }
  }

  return () => {
    isStopped = true;
    clearTimeout(next);
  };
}
