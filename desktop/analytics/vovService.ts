import { setImmediate, setTimeout } from 'node:timers/promises';
import { type ClassificationResult, classifyHand, type HandToClassify } from '../../classification/classifyHand';
import type { Connection } from '../database/connection';
import { type ClassificationFailure, prepareClassificationFailures } from './queries/classificationFailures';
import { prepareFactRepairs } from './queries/factRepairs';
import { prepareFacts, type UnclassifiedHand } from './queries/facts';
import { prepareFactTables } from './queries/factTables';
import { preparePlayerStats } from './queries/playerStats';
import { createPatternsCache } from './vovPatternsCache';

/** Turns stored hands into facts, and facts into the statistics of all players. */
export type VovService = ReturnType<typeof createVovService>;

/** Hands that were classified and wait to be stored together. */
export type ClassifiedBatch = { results: ClassificationResult[]; failures: ClassificationFailure[] };

export type StatsRebuildResult = {
  spotFactsDeleted: number;
  handFactsDeleted: number;
  playerStatsRows: number;
  heroVillainRows: number;
};

/** For the start of a process. The failed hands are tried once more: a new version may know better. */
export function initVovService(db: Connection): VovService {
  const service = createVovService(db);
  service.forgetClassificationFailures();
  return service;
}

type Progress = (processed: number, total: number) => void;

const HANDS_PER_STEP = 40;
/** Between two deletes, for others who wait to write. */
const PAUSE_MS = 5;

/** From here on, storing facts without indexes and making these at the end is worth the trouble. */
const LARGE_LIBRARY = 5000;
const HANDS_PER_STEP_WITHOUT_INDEXES = 200;
/** A process that waits for its turn to write looks at least this often, and more often while it has not waited long. */
const TURN_OF_OTHERS_MS = 100;

export function createVovService(db: Connection) {
  const tables = prepareFactTables(db);
  const facts = prepareFacts(tables.connection);
  const stats = preparePlayerStats(tables.connection);
  const failures = prepareClassificationFailures(tables.connection);
  const patterns = createPatternsCache();

  /** Hands that have no facts, and were not deleted meanwhile. Of a hand that is named twice, the first stays. */
  function withoutFacts<Hand>(hands: Hand[], idOf: (hand: Hand) => number): Hand[] {
    const handIds = facts.getHandIdsWithoutFacts(hands.map(idOf));
    return hands.filter(hand => handIds.delete(idOf(hand)));
  }

  /** Writes nothing. A hand that can't be classified is logged, and stands among the failures. */
  function classifyHands(hands: HandToClassify[], options?: { heroOnly?: boolean }): ClassifiedBatch {
    const batch: ClassifiedBatch = { results: [], failures: [] };
    for (const hand of withoutFacts(hands, ({ handDbId }) => handDbId)) {
      try {
        batch.results.push(classifyHand(hand, Date.now(), options));
      } catch (error) {
        console.error(`[VovService] Classification error for hand ${hand.handDbId}:`, error);
        batch.failures.push({ handId: hand.handDbId, error: String(error) });
      }
    }
    return batch;
  }

  /** Stores facts and statistics together or not at all. */
  function storeClassifiedBatch({ results, failures: failed }: ClassifiedBatch) {
    const storedHands = db.transact(() => {
      const fresh = withoutFacts(results, ({ handFact }) => handFact.hand_id);
      facts.insertClassificationBatch(fresh);
      stats.updatePlayerStats(fresh.flatMap(result => result.playerStatsDeltas));
      stats.updateHeroVillainStats(fresh.flatMap(result => result.heroVillainStatsDeltas));
      return fresh.length;
    });
    failures.recordClassificationFailures(failed);
    if (storedHands > 0) patterns.clearPatternsCache();
  }

  /** Classifies every stored hand that has no facts yet. */
  async function classifyAllUnprocessed(onProgress: Progress = () => {}) {
    const isOnlyRun = !tables.isSecondSetInUse();
    if (isOnlyRun) tables.dropSecondSet(); // a run that was killed may have left one
    const handIds = facts.getUnclassifiedHandIds();
    const isNewLibrary = handIds.length >= LARGE_LIBRARY && handIds.length > 20 * facts.countClassifiedHands();
    if (isOnlyRun && isNewLibrary) await classifyNewLibrary(handIds, onProgress);
    else await classifyInSteps(handIds, HANDS_PER_STEP, onProgress);
    return { processed: handIds.length, total: handIds.length };
  }

  /** The last step is told when everybody can see the facts. */
  async function classifyNewLibrary(handIds: number[], onProgress: Progress) {
    tables.beginSecondSet();
    try {
      await classifyInSteps(handIds, HANDS_PER_STEP_WITHOUT_INDEXES, (processed, total) => {
        if (processed < total) onProgress(processed, total);
      });
      for (const createIndex of tables.indexesOfSecondSet()) {
        const startedMs = performance.now();
        db.execute(createIndex);
        await setTimeout(Math.min((performance.now() - startedMs) / 2, TURN_OF_OTHERS_MS));
      }
      tables.replaceFirstSet();
      patterns.clearPatternsCache();
    } catch (error) {
      tables.dropSecondSet();
      throw error;
    }
    await forgetDeletedHands();
    onProgress(handIds.length, handIds.length);
  }

  /** For hands as the database has them. */
  function classifyStoredHands(hands: UnclassifiedHand[]) {
    const { parsed, failed } = readRecords(hands);
    const batch = classifyHands(parsed);
    storeClassifiedBatch({ ...batch, failures: [...failed, ...batch.failures] });
  }

  /** Gives the event loop back between the steps. */
  async function classifyInSteps(handIds: number[], handsPerStep: number, onProgress: Progress) {
    for (let processed = 0; processed < handIds.length; ) {
      const step = handIds.slice(processed, processed + handsPerStep);
      classifyStoredHands(facts.getHandsForClassification(step));
      processed += step.length;
      onProgress(processed, handIds.length);
      await setImmediate();
    }
  }

  /** Who deletes hands while a new library is classified can't reach its facts yet. */
  async function forgetDeletedHands() {
    const handIds = facts.getDeletedHandIds();
    if (handIds.length === 0) return;
    const players = facts.getPlayersOfHands(handIds);
    facts.deleteHandFacts(handIds);
    await forgetHands(handIds, players);
  }

  /**
   * For hands without a hand fact: counts their players anew, and then deletes the decisions little by little, since each of
   * them stands in twenty indexes.
   */
  async function forgetHands(handIds: number[], players: string[]) {
    if (players.length === 0) return; // they were never classified
    if (tables.isSecondSetInUse()) return; // they are forgotten when it is complete
    rebuildMaterializedStats({ affectedActors: players });
    for (let done = 0; done < handIds.length; done += HANDS_PER_STEP) {
      facts.deleteSpotFacts(handIds.slice(done, done + HANDS_PER_STEP));
      await setTimeout(PAUSE_MS);
    }
  }

  /**
   * Makes the statistics of these players anew from the facts. Without names: of everybody, after deleting the facts of
   * hands that are gone.
   */
  function rebuildMaterializedStats({ affectedActors }: { affectedActors?: string[] } = {}): StatsRebuildResult {
    const deleted = affectedActors ? { spotFactsDeleted: 0, handFactsDeleted: 0 } : facts.purgeOrphanFacts();
    const playerStatsRows = stats.rebuildPlayerStats(affectedActors);
    const heroVillainRows = stats.rebuildHeroVillainStats(affectedActors);
    patterns.clearPatternsCache();
    return { ...deleted, playerStatsRows, heroVillainRows };
  }

  return {
    ...facts,
    ...stats,
    ...failures,
    ...patterns,
    ...prepareFactRepairs(tables.connection),
    classifyHands,
    storeClassifiedBatch,
    classifyStoredHands,
    classifyAllUnprocessed,
    forgetHands,
    rebuildMaterializedStats,
  };
}

/** A record that can't be read is a failure of its hand alone. */
function readRecords(hands: UnclassifiedHand[]) {
  const parsed: HandToClassify[] = [];
  const failed: ClassificationFailure[] = [];
  for (const { id, raw_data, session_id } of hands) {
    try {
      parsed.push({ parsed: JSON.parse(raw_data), handDbId: id, sessionId: session_id });
    } catch (error) {
      console.warn(`[VovService] Failed to parse raw_data for hand ${id}:`, error);
      failed.push({ handId: id, error: String(error) });
    }
  }
  return { parsed, failed };
}
