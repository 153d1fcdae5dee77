import { setImmediate } from 'node:timers/promises';
import type { Connection } from '../database/connection';
import { prepareDatabaseState } from '../database/keptAnswers';
import { addDecisions, createDecisions, takeDecisions } from './decisionColumns';
import { type Decisions, selectDecisions } from './decisions';
import { prepareDecisions } from './queries/decisions';

/**
 * Every decision of the hero, kept in memory by the process that answers about them: some 60 MB for a million hands, read in a
 * few seconds after the start, or when somebody first asks.
 *
 *   const decisions = await getHeroDecisions();
 *   groupDecisions(decisions, { by: ['position'], where: { spotType: 1 } });
 *
 * Ask anew for every answer, and use what comes before the next `await`. Each time the database is asked whether anybody has
 * written to it, in whichever process. New decisions are added then, and those of hands that were deleted or classified again
 * are dropped. When tables were made anew, all are read again.
 */
export type HeroDecisions = ReturnType<typeof createHeroDecisions>;

/** Between two steps the process answers others. */
const DECISIONS_PER_STEP = 5000;

/** How many decisions the hero has in a hand: a little more than usual. */
const DECISIONS_IN_HAND = 1.5;

export function createHeroDecisions(db: Connection) {
  const readState = prepareDatabaseState(db);
  const facts = prepareDecisions(db);
  let decisions = createDecisions();
  let known = { state: '', schemaVersion: -1, lastHeroFactId: 0, lastFactId: 0, hands: 0 };
  let lastUpdate = Promise.resolve();

  async function bringUpToDate() {
    const state = readState();
    if (state === known.state) return;
    const schemaVersion = facts.getSchemaVersion();
    if (schemaVersion !== known.schemaVersion) {
      known = { state: '', schemaVersion, lastHeroFactId: 0, ...db.readTogether(countFacts) };
      decisions = createDecisions(known.hands * DECISIONS_IN_HAND);
    }
    const firstNew = decisions.count;
    while (!db.readTogether(() => takeStep(firstNew))) await setImmediate();
    known.state = state;
  }

  const countFacts = () => ({ lastFactId: facts.getLastFactId(), hands: facts.countClassifiedHands() });

  /** Adds the next decisions. Answers whether they were the last ones. */
  function takeStep(firstNew: number): boolean {
    const written = facts.readHeroDecisions(known.lastHeroFactId, DECISIONS_PER_STEP);
    addDecisions(decisions, written);
    known.lastHeroFactId = written.lastId ?? known.lastHeroFactId;
    if (written.decisions === DECISIONS_PER_STEP) return false;

    // Facts never change, and their ids only rise. So when the hands are not as many as the new facts make them, some are gone.
    const newHands = facts.countHandsWithFactsAfter(known.lastFactId);
    const now = countFacts();
    if (now.hands !== known.hands + newHands) dropOutdated(facts.readClassifiedHandIds());
    else if (firstNew === 0 || isClassifiedAgain(firstNew)) dropOutdated();
    Object.assign(known, now);
    return true;
  }

  /** Whether one of the new decisions belongs to a hand that was there before. */
  function isClassifiedAgain(firstNew: number): boolean {
    const { handId, count } = decisions;
    const newHands = new Set(handId.subarray(firstNew, count));
    const lowest = handId.subarray(firstNew, count).reduce((low, id) => Math.min(low, id), Infinity);
    for (let row = 0; row < firstNew; row++) if (handId[row]! >= lowest && newHands.has(handId[row]!)) return true;
    return false;
  }

  /** Of a hand that was classified twice, the last decisions count. */
  function dropOutdated(classifiedHandIds?: number[]) {
    const { handId, count } = decisions;
    const lastHandId = handId.subarray(0, count).reduce((last, id) => Math.max(last, id), 0);
    const isCurrent = new Uint8Array(lastHandId + 1);
    if (classifiedHandIds) for (const id of classifiedHandIds) isCurrent[id] = 1;
    else isCurrent.fill(1);

    const isKept = new Uint8Array(count);
    for (let row = count - 1; row >= 0; row--) {
      const id = handId[row]!;
      isKept[row] = isCurrent[id]!;
      if (row > 0 && handId[row - 1] !== id) isCurrent[id] = 0;
    }
    if (!isKept.includes(0)) return;
    const kept = selectDecisions(decisions, {}).filter(row => isKept[row] === 1);
    decisions = takeDecisions(decisions, kept);
  }

  return {
    /** Whoever asks while others wait may know of a later change, so everybody has an update of his own, and its failure. */
    async getHeroDecisions(): Promise<Decisions> {
      lastUpdate = lastUpdate.catch(() => {}).then(bringUpToDate);
      await lastUpdate;
      return decisions;
    },
  };
}
