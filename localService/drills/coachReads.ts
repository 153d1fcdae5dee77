import type { CoachRead, CoachReadReport } from '../../bridge/service';
import { drillActionKind } from '../../drills/actionTexts';
import { narrateDrills } from '../../drills/coachRead';
import { countOf } from '../../words/forms';
import { conceptTotals, totalsOf } from './calendar';
import type { DrillStorage } from './drillStorage';

const READ_MS = 30 * 24 * 3600_000;
const SPOTS_NEEDED = 30;
const CONCEPTS_NEEDED = 3;

/** The coach's looks back on the drills of a user. */
export function openCoachReads(storage: DrillStorage) {
  function reportOf(userId: string): CoachReadReport {
    const nowMs = Date.now();
    const reads = storage.readsOf(userId);
    const untilMs = nowMs + 1;
    const lastMs = reads[0]?.atMs ?? 0;
    const results = storage.resultsIn(userId, { fromMs: nowMs - READ_MS, untilMs });
    const fresh = storage.resultsIn(userId, { fromMs: Math.max(lastMs + 1, nowMs - READ_MS), untilMs });
    const spotsCurrent = totalsOf(fresh).spots;
    const conceptsCurrent = new Set(results.map(({ concept }) => concept)).size;
    const missing = [
      spotsCurrent < SPOTS_NEEDED && countOf(SPOTS_NEEDED - spotsCurrent, reads.length > 0 ? 'new spot' : 'spot'),
      conceptsCurrent < CONCEPTS_NEEDED && countOf(CONCEPTS_NEEDED - conceptsCurrent, 'more concept'),
    ].filter(Boolean);
    return {
      current: reads[0]?.read ?? null,
      archive: reads.map(({ read: { version, generatedAt, spotsTotal, narrative } }) => ({
        version,
        generatedAt,
        spotsTotal,
        headline: narrative.headline,
      })),
      unlockState: {
        eligible: missing.length === 0,
        spotsCurrent,
        spotsNeeded: SPOTS_NEEDED,
        conceptsCurrent,
        conceptsNeeded: CONCEPTS_NEEDED,
        message: missing.length > 0 ? `Play ${missing.join(' and ')} for your next read.` : '',
      },
    };
  }

  /** Null while there is too little to read. */
  function generate(userId: string): CoachReadReport | null {
    const { current, unlockState } = reportOf(userId);
    if (!unlockState.eligible) return null;
    const nowMs = Date.now();
    const attempts = storage.attemptsIn(userId, { fromMs: nowMs - READ_MS, untilMs: nowMs + 1 });
    const counts = storage.resultsIn(userId, { fromMs: nowMs - READ_MS, untilMs: nowMs + 1 });
    const results = conceptTotals(counts);
    const slips = attempts
      .filter(({ result }) => result === 'incorrect')
      .map(({ selectedActionType, optimalAction }) => ({
        played: selectedActionType,
        best: drillActionKind(optimalAction) ?? '',
      }));
    const lastAccuracy = new Map(current?.conceptStats.map(({ concept, accuracy }) => [concept, accuracy]));
    const read: CoachRead = {
      version: (current?.version ?? 0) + 1,
      generatedAt: new Date(nowMs).toISOString(),
      spotsTotal: results.reduce((sum, { spots }) => sum + spots, 0),
      narrative: narrateDrills(results, slips),
      conceptStats: results.map(({ concept, spots, accuracy }) => ({
        concept,
        accuracy,
        n: spots,
        ...(lastAccuracy.has(concept) && { deltaFromLast: accuracy - lastAccuracy.get(concept)! }),
      })),
    };
    storage.addRead(userId, read, nowMs);
    return reportOf(userId);
  }

  return { reportOf, generate };
}
