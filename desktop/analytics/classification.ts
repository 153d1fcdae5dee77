import { setImmediate, setTimeout } from 'node:timers/promises';
import { type ClassificationResult, classifyHand, type HandToClassify } from '../../classification/classifyHand';
import type { HandRecord } from '../../handHistory/handRecord';
import { prepareHandFacts } from '../database/queries/handFacts';
import type { createPatternsCache } from './patternsCache';
import { type ClassificationFailure, prepareClassificationFailures } from './queries/classificationFailures';
import { prepareFacts, type UnclassifiedHand } from './queries/facts';
import type { FactTables } from './queries/factTables';
import { preparePlayerStats } from './queries/playerStats';
import type { createStatsRebuild } from './statsRebuild';

/** Hands that were classified and wait to be stored together. */
type ClassifiedBatch = { results: ClassificationResult[]; failures: ClassificationFailure[] };

type Progress = (processed: number, total: number) => void;
type Classified = { processed: number; total: number };

const HANDS_PER_STEP = 40;

/** From here on, storing facts without indexes and making these at the end is worth the trouble. */
const LARGE_LIBRARY = 5000;
const HANDS_PER_STEP_WITHOUT_INDEXES = 200;
/** The part of such a run that goes into its indexes: 14 of 23 seconds for 60,000 hands. */
const INDEX_SHARE = 0.6;
/** A process that waits for its turn to write looks at least this often, and more often while it has not waited long. */
const TURN_OF_OTHERS_MS = 100;

type Needs = Pick<ReturnType<typeof createPatternsCache>, 'clearPatternsCache'> &
  Pick<ReturnType<typeof createStatsRebuild>, 'forgetHands'>;

/** Turns stored hands into facts and statistics. */
export function createClassification(tables: FactTables, { clearPatternsCache, forgetHands }: Needs) {
  const db = tables.connection;
  const facts = prepareFacts(db);
  const stats = preparePlayerStats(db);
  const failures = prepareClassificationFailures(db);
  const { getPlayersOfHands, deleteHandFacts } = prepareHandFacts(db);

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
    if (storedHands > 0) clearPatternsCache();
  }

  const followers = new Set<Progress>();
  let running: Promise<Classified> | undefined;

  /**
   * Classifies every stored hand that has no facts yet. Whoever asks during a run waits for its end: nobody can read the facts of a
   * new library sooner.
   */
  async function classifyAllUnprocessed(onProgress: Progress = () => {}): Promise<Classified> {
    followers.add(onProgress);
    running ??= classifyRest((processed, total) => {
      for (const follow of followers) follow(processed, total);
    }).finally(() => {
      followers.clear();
      running = undefined;
    });
    return running;
  }

  async function classifyRest(onProgress: Progress): Promise<Classified> {
    tables.dropSecondSet(); // a run that was killed may have left one
    const handIds = facts.getUnclassifiedHandIds();
    const isNewLibrary = handIds.length >= LARGE_LIBRARY && handIds.length > 20 * facts.countClassifiedHands();
    if (isNewLibrary) await classifyNewLibrary(handIds, onProgress);
    else await classifyInSteps(handIds, HANDS_PER_STEP, onProgress);
    return { processed: handIds.length, total: handIds.length };
  }

  /** A hand counts as processed when its share of the indexes is made, and the last one when everybody can see the facts. */
  async function classifyNewLibrary(handIds: number[], onProgress: Progress) {
    const total = handIds.length;
    const tellShare = (share: number) => onProgress(Math.min(total - 1, Math.floor(total * share)), total);
    tables.beginSecondSet();
    try {
      await classifyInSteps(handIds, HANDS_PER_STEP_WITHOUT_INDEXES, processed => {
        tellShare((1 - INDEX_SHARE) * (processed / total));
      });
      const indexes = tables.indexesOfSecondSet();
      for (const [place, createIndex] of indexes.entries()) {
        const startedMs = performance.now();
        db.execute(createIndex);
        tellShare(1 - INDEX_SHARE * (1 - (place + 1) / indexes.length));
        await setTimeout(Math.min((performance.now() - startedMs) / 2, TURN_OF_OTHERS_MS));
      }
      tables.replaceFirstSet();
      clearPatternsCache();
    } catch (error) {
      tables.dropSecondSet();
      throw error;
    }
    await forgetDeletedHands();
    onProgress(total, total);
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
    const players = getPlayersOfHands(handIds);
    deleteHandFacts(handIds);
    await forgetHands(handIds, players);
  }

  return { classifyHands, storeClassifiedBatch, classifyStoredHands, classifyAllUnprocessed };
}

/** A record that can't be read is a failure of its hand alone. */
function readRecords(hands: UnclassifiedHand[]) {
  const parsed: HandToClassify[] = [];
  const failed: ClassificationFailure[] = [];
  for (const { id, raw_data, session_id, timestamp } of hands) {
    try {
      const record: HandRecord = JSON.parse(raw_data);
      record.header.timestamp ??= Date.parse(timestamp ?? '') || null; // without a date of its own, the one that it got
      parsed.push({ parsed: record, handDbId: id, sessionId: session_id });
    } catch (error) {
      console.warn(`[VovService] Failed to parse raw_data for hand ${id}:`, error);
      failed.push({ handId: id, error: String(error) });
    }
  }
  return { parsed, failed };
}
