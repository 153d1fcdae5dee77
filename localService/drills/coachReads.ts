/*
 * Builds the coach's reads from stored answers, and decides when a user may have the next one. The
 * narrative and the figures are worked out again for each report from the version and time of
 * every read. A new read is stored only if enough spots and concepts were played, and the report
 * is then made from storage, so it includes that read.
 */
import type { CoachRead, CoachReadReport } from '../../bridge/service';
import { drillActionKind } from '../../drills/actionTexts';
import { narrateDrills } from '../../drills/coachRead';
import { sumOf } from '../../figures/sums';
import { countOf } from '../../words/forms';
import { conceptTotals, totalsOf } from './calendar';
import type { DrillStorage } from './drillStorage';

const READ_MS = 30 * 24 * 3600_000;
const SPOTS_NEEDED = 30;
const CONCEPTS_NEEDED = 3;

/** The coach's looks back on the drills of a user. Each is made of the answers up to its time, as they are judged today. */
export function openCoachReads(storage: DrillStorage) {
  // The end of a period is exclusive, so one millisecond more takes in answers given at `atMs`
  // itself.
  const periodUntil = (atMs: number) => ({ fromMs: atMs - READ_MS, untilMs: atMs + 1 });

  /** The oldest first. */
  function readsOf(userId: string): CoachRead[] {
    const reads: CoachRead[] = [];
    for (const { version, atMs } of storage.readsOf(userId)) {
      const period = periodUntil(atMs);
      const results = conceptTotals(storage.resultsIn(userId, period));
      const slips = storage
        .slipsIn(userId, period)
        .map(({ played, best }) => ({ played, best: drillActionKind(best) ?? '' }));
      // The last read pushed is the one before this, which holds only while storage gives the
      // oldest first. The first read has no deltas. From 0.5 to 0.75 the delta is 0.25.
      const lastAccuracy = new Map(reads.at(-1)?.conceptStats.map(({ concept, accuracy }) => [concept, accuracy]));
      reads.push({
        version,
        generatedAt: new Date(atMs).toISOString(),
        spotsTotal: sumOf(results, ({ spots }) => spots),
        narrative: narrateDrills(results, slips),
        conceptStats: results.map(({ concept, spots, accuracy }) => ({
          concept,
          accuracy,
          n: spots,
          ...(lastAccuracy.has(concept) && { deltaFromLast: accuracy - lastAccuracy.get(concept)! }),
        })),
      });
    }
    return reads;
  }

  function unlockStateOf(userId: string, nowMs: number): CoachReadReport['unlockState'] {
    const last = storage.readsOf(userId).at(-1);
    const period = periodUntil(nowMs);
    const results = storage.resultsIn(userId, period);
    // Spots count only after the last read, but concepts count over the whole 30 days. If the last
    // read was 10 days ago, only spots of these 10 days help.
    const fresh = storage.resultsIn(userId, { ...period, fromMs: Math.max((last?.atMs ?? 0) + 1, period.fromMs) });
    const spotsCurrent = totalsOf(fresh).spots;
    const conceptsCurrent = new Set(results.map(({ concept }) => concept)).size;
    // With 12 fresh spots and 2 concepts, 18 spots and 1 concept are still missing. A condition
    // that is met gives false and is filtered out.
    const missing = [
      spotsCurrent < SPOTS_NEEDED && countOf(SPOTS_NEEDED - spotsCurrent, last ? 'new spot' : 'spot'),
      conceptsCurrent < CONCEPTS_NEEDED && countOf(CONCEPTS_NEEDED - conceptsCurrent, 'more concept'),
    ].filter(Boolean);
    return {
      eligible: missing.length === 0,
      spotsCurrent,
      spotsNeeded: SPOTS_NEEDED,
      conceptsCurrent,
      conceptsNeeded: CONCEPTS_NEEDED,
      message: missing.length > 0 ? `Play ${missing.join(' and ')} for your next read.` : '',
    };
  }

  function reportOf(userId: string): CoachReadReport {
    const reads = readsOf(userId).reverse();
    return {
      current: reads[0] ?? null,
      archive: reads.map(({ version, generatedAt, spotsTotal, narrative }) => ({
        version,
        generatedAt,
        spotsTotal,
        headline: narrative.headline,
      })),
      unlockState: unlockStateOf(userId, Date.now()),
    };
  }

  /** Null while there is too little to read. */
  function generate(userId: string): CoachReadReport | null {
    const nowMs = Date.now();
    if (!unlockStateOf(userId, nowMs).eligible) return null;
    // Versions start at 1. The read has to be stored before the report is made, or the report
    // would lack it.
    storage.addRead(userId, (storage.readsOf(userId).at(-1)?.version ?? 0) + 1, nowMs);
    return reportOf(userId);
  }

  return { reportOf, generate };
}
