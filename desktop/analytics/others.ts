import { setImmediate } from 'node:timers/promises';
import { TABLES, type Tables, tablesWith } from '../../classification/tables';
import { groupBy } from '../../figures/groupBy';
import { sumOf } from '../../figures/sums';
import type { OpponentRows } from '../../insights/opponents/opponentRows';
import { LEAST_PLAYERS } from '../../insights/opponents/population';
import type { Connection } from '../database/connection';
import { addDecisions, createDecisions, takeDecisions } from './decisionColumns';
import { type Decisions, KINDS, selectDecisions } from './decisions';
import { countPlayerRows } from './patterns';
import { countPlayer } from './playerCounts';
import { prepareDecisions } from './queries/decisions';
import { prepareDictionaries } from './queries/dictionaries';
import { prepareFacts } from './queries/facts';
import { findShownHands } from './showdownExamples';

/** The last decisions stand for all: so many tell as much as ten millions, and take half a second. */
const LAST_FACTS = 200_000;
const DECISIONS_PER_STEP = 5000;
/** Of many players together even single decisions tell something. */
const LEAST = { spot: 1, slice: 1, line: 1, board: 1 };
/** So many players show what is usual. First come those who are well known, the last met before the others. */
const MOST_PLAYERS = 100;
/**
 * Every tenth of them may be a caller. Beside more of them, sound players would seem to fold too much and nobody to call too much;
 * beside none, it would be the other way round.
 */
const RAISERS = 0.9;
/** As long as fewer decisions of others are known, more callers count. */
const ENOUGH_DECISIONS = 5000;
const WELL_KNOWN = 150;
/** So much more has to be known before all is read again. */
const NEWS = 1.05;

/** A player at one kind of table. */
type Known = { name: string; decisions: Decisions; rows?: OpponentRows };
type Others = Record<Tables, Known[]>;

/** The hero's opponents, player by player: the measure for the habits of each of them, and for his own. */
export function createOthers(db: Connection) {
  const facts = prepareDecisions(db);
  const { readDictionaries } = prepareDictionaries(db);
  const { getHandsForClassification } = prepareFacts(db);
  let known: { lastFactId: number; others: Promise<Others> } | null = null;

  async function readOthers(lastFactId: number): Promise<Others> {
    const all = createDecisions();
    const names: string[] = [];
    for (let afterId = Math.max(0, lastFactId - LAST_FACTS); ; ) {
      const written = facts.readDecisionsOfOthers(afterId, DECISIONS_PER_STEP);
      addDecisions(all, written);
      names.push(...(written.players?.split('\n') ?? []));
      if (written.lastId === null || written.decisions < DECISIONS_PER_STEP) break;
      afterId = written.lastId;
      await setImmediate();
    }
    return Object.fromEntries(TABLES.map(tables => [tables, playersAt(tables, all, names)])) as Others;
  }

  function getOthers(): Promise<Others> {
    const lastFactId = facts.getLastFactId();
    if (known && lastFactId >= known.lastFactId && lastFactId <= known.lastFactId * NEWS) return known.others;
    const others = readOthers(lastFactId);
    known = { lastFactId, others };
    others.catch(() => {
      known = null;
    });
    return others;
  }

  /** What each of them does at one kind of table, without the one who is judged. */
  async function getOthersAt(tables: Tables, judged?: string): Promise<OpponentRows[]> {
    const others = (await getOthers())[tables];
    if (others.some(({ rows }) => !rows)) {
      const words = readDictionaries();
      const examples = findShownHands(others, getHandsForClassification);
      for (const [place, player] of others.entries()) {
        const options = { least: LEAST, findExamples: () => examples[place]! };
        player.rows = countPlayerRows(player.decisions, words, options);
      }
    }
    return others.filter(({ name }) => name !== judged).map(({ rows }) => rows!);
  }

  return { getOthers, getOthersAt };
}

/** Calls as many hands as he raises, or more. Who has hardly played any may be one, too. */
function isCaller(decisions: Decisions): boolean {
  const { pfr_actions, vpip_actions } = countPlayer(decisions);
  return pfr_actions! * 2 <= vpip_actions!;
}

function playersAt(tables: Tables, all: Decisions, names: string[]): Known[] {
  const rowsOf = groupBy([...rowsAt(tables, all)], row => names[row]!);
  const knownWell = (rows: number[]) => Math.min(rows.length, WELL_KNOWN);
  const sorted = [...rowsOf].sort(([, a], [, b]) => knownWell(b) - knownWell(a) || b.at(-1)! - a.at(-1)!);
  const raisers: Known[] = [];
  const callers: Known[] = [];
  for (const [player, rows] of sorted) {
    if (raisers.length >= MOST_PLAYERS * RAISERS) break;
    const name = player.split('\t')[0]!;
    const decisions = takeDecisions(all, Uint32Array.from(rows));
    (isCaller(decisions) ? callers : raisers).push({ name, decisions });
  }
  const others = [...raisers];
  for (const caller of callers) {
    // One of them may be judged himself.
    const areEnough = others.length > LEAST_PLAYERS && sumOf(others, one => one.decisions.count) >= ENOUGH_DECISIONS;
    if (others.length >= (areEnough ? raisers.length / RAISERS : MOST_PLAYERS)) break;
    others.push(caller);
  }
  return others;
}

function rowsAt(tables: Tables, decisions: Decisions): Uint32Array {
  const players = Array.from({ length: KINDS.players }, (_, players) => players);
  return selectDecisions(decisions, { players: players.filter(players => tablesWith(players) === tables) });
}

/** The decisions at one kind of table. */
export function atTables(decisions: Decisions, tables: Tables): Decisions {
  const rows = rowsAt(tables, decisions);
  return rows.length === decisions.count ? decisions : takeDecisions(decisions, rows);
}
