import { setImmediate } from 'node:timers/promises';
import type { PoolHabits } from '../../insights/opponents/commonHabits';
import { ANY_TABLE, LEAST_PLAYERS, tablesLike } from '../../insights/opponents/population';
import type { Connection } from '../database/connection';
import { addDecisions, createDecisions, takeDecisions } from './decisionColumns';
import type { Decisions } from './decisions';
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
import { preparePlayers } from './queries/players';
import type { AsyncRead } from './reads';
import { findShownHands } from './showdownExamples';

/** The last decisions stand for all: so many tell as much as ten millions, and take half a second. */
const LAST_FACTS = 300_000;
const DECISIONS_PER_STEP = 5000;
/** What some hundreds of hands bring. */
const ENOUGH = 5000;
const LEAST = { line: 20, board: 10 };
/** So much more has to be known before all is counted again. */
const NEWS = 1.05;

type Pool = { players: number; decisions: Decisions; habits: PoolHabits };

/** How the hero's opponents play as a whole: the measure for the habits of each of them, and for his own. */
export function createPoolHabits(db: Connection) {
  const facts = prepareDecisions(db);
  const { readDictionaries } = prepareDictionaries(db);
  const { getHandsForClassification } = prepareFacts(db);
  const { getHeroPlayerNames } = preparePlayers(db);
  const known = new Map<object, { lastFactId: number; pool: Promise<Pool | null> }>();

  async function readPool(tables: { from: number; to: number }, lastFactId: number): Promise<Pool | null> {
    const wanted = { ...tables, afterId: Math.max(0, lastFactId - LAST_FACTS) };
    const players = facts.countOthers(wanted);
    if (players < LEAST_PLAYERS) return null;
    const decisions = createDecisions();
    for (;;) {
      const written = facts.readDecisionsOfOthers({ ...wanted, limit: DECISIONS_PER_STEP });
      addDecisions(decisions, written);
      if (written.lastId === null || written.decisions < DECISIONS_PER_STEP) break;
      wanted.afterId = written.lastId;
      await setImmediate();
    }
    return { players, decisions, habits: countHabits(decisions) };
  }

  function countHabits(decisions: Decisions): PoolHabits {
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

  function getPool(tables: { from: number; to: number }): Promise<Pool | null> {
    const lastFactId = facts.getLastFactId();
    const last = known.get(tables);
    if (last && lastFactId >= last.lastFactId && lastFactId <= last.lastFactId * NEWS) return last.pool;
    const pool = readPool(tables, lastFactId);
    known.set(tables, { lastFactId, pool });
    pool.catch(() => known.delete(tables));
    return pool;
  }

  /** At tables with about so many players, without the one who is judged. Null while too few others are known. */
  const getPoolHabits: AsyncRead<'getPoolHabits'> = async (players, judged) => {
    const pool = await getPool(tablesLike(players));
    if (getHeroPlayerNames().includes(judged)) {
      // Who plays with one opponent here and with five there seldom plays with two or three. All hands are as mixed as his.
      return (pool && pool.decisions.count >= ENOUGH ? pool : await getPool(ANY_TABLE))?.habits ?? null;
    }
    if (!pool) return null;
    const { decisions, habits } = pool;
    const own = createDecisions();
    addDecisions(own, facts.readDecisionsOf(judged));
    const others = withoutPlayer(decisions, own);
    if (others.length === decisions.count) return habits;
    return pool.players > LEAST_PLAYERS ? countHabits(takeDecisions(decisions, others)) : null;
  };
  return { getPoolHabits };
}

/** Nobody else decides from his position in his hands. */
function withoutPlayer({ count, handId, position }: Decisions, own: Decisions): Uint32Array {
  const positions = new Map(Array.from(own.handId.subarray(0, own.count), (id, row) => [id, own.position[row]]));
  return Uint32Array.from({ length: count }, (_, row) => row).filter(
    row => positions.get(handId[row]!) !== position[row],
  );
}
