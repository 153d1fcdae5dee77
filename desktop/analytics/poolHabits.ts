import { setImmediate } from 'node:timers/promises';
import type { PoolHabits } from '../../insights/opponents/commonHabits';
import { LEAST_PLAYERS, tablesLike } from '../../insights/opponents/population';
import type { Connection } from '../database/connection';
import { addDecisions, createDecisions } from './decisionColumns';
import {
  countBoards,
  countLines,
  countPotFamilySlices,
  countShowdowns,
  countShownLines,
  countSpots,
  countStreets,
} from './patterns';
import { prepareDecisions } from './queries/decisions';
import { prepareDictionaries } from './queries/dictionaries';
import { prepareFacts } from './queries/facts';
import type { AsyncRead } from './reads';
import { findShownHands } from './showdownExamples';

/** The last decisions stand for all: so many tell as much as ten millions, and take half a second. */
const LAST_FACTS = 300_000;
const DECISIONS_PER_STEP = 5000;
const LEAST = { line: 20, board: 10 };
/** So much more has to be known before all is counted again. */
const NEWS = 1.05;

/** How the hero's opponents play as a whole: the measure for the habits of each of them, and for his own. */
export function createPoolHabits(db: Connection) {
  const facts = prepareDecisions(db);
  const { readDictionaries } = prepareDictionaries(db);
  const { getHandsForClassification } = prepareFacts(db);
  const known = new Map<object, { lastFactId: number; habits: Promise<PoolHabits | null> }>();

  async function countHabits(tables: { from: number; to: number }, lastFactId: number): Promise<PoolHabits | null> {
    const wanted = { ...tables, afterId: Math.max(0, lastFactId - LAST_FACTS) };
    if (facts.countOthers(wanted) < LEAST_PLAYERS) return null;
    const decisions = createDecisions();
    for (;;) {
      const written = facts.readDecisionsOfOthers({ ...wanted, limit: DECISIONS_PER_STEP });
      addDecisions(decisions, written);
      if (written.lastId === null || written.decisions < DECISIONS_PER_STEP) break;
      wanted.afterId = written.lastId;
      await setImmediate();
    }
    const words = readDictionaries();
    return {
      spots: countSpots(decisions, words),
      streetAggression: countStreets(decisions),
      boardBreakdown: countBoards(decisions, words),
      potFamilySlices: countPotFamilySlices(decisions, words),
      lineData: countLines(decisions, words, { least: LEAST }),
      showdownProfile: countShowdowns(decisions, words),
      showdownByLine: {
        aggregated: countShownLines(decisions, words),
        examples: findShownHands(decisions, getHandsForClassification),
      },
    };
  }

  /** At tables with about so many players. Null while too few of them are known. */
  const getPoolHabits: AsyncRead<'getPoolHabits'> = players => {
    const tables = tablesLike(players);
    const lastFactId = facts.getLastFactId();
    const last = known.get(tables);
    if (last && lastFactId >= last.lastFactId && lastFactId <= last.lastFactId * NEWS) return last.habits;
    const habits = countHabits(tables, lastFactId);
    known.set(tables, { lastFactId, habits });
    habits.catch(() => known.delete(tables));
    return habits;
  };
  return { getPoolHabits };
}
