import { setImmediate } from 'node:timers/promises';
import { aggregatePlayerStatsRows, type PlayerStatsRow } from '../../classification/playerStatsRow';
import { TABLES, type Tables, tablesWith } from '../../classification/tables';
import type { OpponentRows } from '../../insights/opponents/opponentRows';
import {
  othersAtTables,
  type PopulationOf,
  type PopulationStats,
  populationFor,
} from '../../insights/opponents/population';
import type { Connection } from '../database/connection';
import { addDecisions, createDecisions, takeDecisions } from './decisionColumns';
import { type Decisions, KINDS, selectDecisions } from './decisions';
import { countOpponentRows } from './patterns';
import { countPlayer } from './playerCounts';
import { prepareDecisions } from './queries/decisions';
import { prepareDictionaries } from './queries/dictionaries';
import { prepareFacts } from './queries/facts';
import { preparePlayers } from './queries/players';
import type { AsyncRead } from './reads';
import { findShownHands } from './showdownExamples';

/** The last decisions stand for all: so many tell as much as ten millions, and take half a second. */
const LAST_FACTS = 300_000;
const DECISIONS_PER_STEP = 5000;
const LEAST = { line: 20, board: 10 };
/** So much more has to be known before all is read again. */
const NEWS = 1.05;

type Pool = {
  tables: Map<Tables, { players: number; decisions: Decisions }>;
  stats: Pick<PopulationStats, 'tables' | 'isWhole'>;
};

/** The hero's opponents as a whole: the measure for the statistics and habits of each of them, and for his own. */
export function createOthers(db: Connection) {
  const facts = prepareDecisions(db);
  const { readDictionaries } = prepareDictionaries(db);
  const { getHandsForClassification } = prepareFacts(db);
  const { getHeroPlayerNames } = preparePlayers(db);
  let known: { lastFactId: number; pool: Promise<Pool> } | null = null;
  const counted = new WeakMap<Decisions, OpponentRows>();

  async function readPool(lastFactId: number): Promise<Pool> {
    const firstId = Math.max(0, lastFactId - LAST_FACTS);
    const names = new Map(TABLES.map(tables => [tables, new Set<string>()]));
    for (const { name, players } of facts.findOthers(firstId)) names.get(tablesWith(players))!.add(name);
    const all = createDecisions();
    for (let afterId = firstId; ; ) {
      const written = facts.readDecisionsOfOthers(afterId, DECISIONS_PER_STEP);
      addDecisions(all, written);
      if (written.lastId === null || written.decisions < DECISIONS_PER_STEP) break;
      afterId = written.lastId;
      await setImmediate();
    }
    const tables = new Map(
      TABLES.map(tables => [tables, { players: names.get(tables)!.size, decisions: atTables(all, tables) }]),
    );
    return { tables, stats: { tables: measure(tables), isWhole: firstId === 0 } };
  }

  function getPool(): Promise<Pool> {
    const lastFactId = facts.getLastFactId();
    if (known && lastFactId >= known.lastFactId && lastFactId <= known.lastFactId * NEWS) return known.pool;
    const pool = readPool(lastFactId);
    known = { lastFactId, pool };
    pool.catch(() => {
      known = null;
    });
    return pool;
  }

  const countRows = (decisions: Decisions) =>
    countOpponentRows(decisions, readDictionaries(), {
      least: LEAST,
      examples: findShownHands(decisions, getHandsForClassification),
    });

  /** What those at one kind of table do, without the one who is judged. */
  async function getOthersAt(
    tables: Tables,
    judged: Decisions | null,
  ): Promise<{ players: number; rows: OpponentRows }> {
    const { players, decisions } = (await getPool()).tables.get(tables)!;
    const others = judged ? withoutPlayer(decisions, judged) : null;
    if (others && others.length < decisions.count) {
      const left = takeDecisions(decisions, others);
      return { players: players - 1, rows: countRows(left) };
    }
    const rows = counted.get(decisions) ?? countRows(decisions);
    counted.set(decisions, rows);
    return { players, rows };
  }

  const getPopulationStats: AsyncRead<'getPopulationStats'> = async () => ({
    ...(await getPool()).stats,
    heroNames: getHeroPlayerNames(),
  });

  return {
    getOthersAt,
    getPopulationStats,
    /** The measure for each of several players. */
    async getPopulations(): Promise<PopulationOf> {
      const measured = await getPopulationStats();
      return player => populationFor(player, measured);
    },
  };
}

function measure(tables: Pool['tables']): PopulationStats['tables'] {
  const measured = [...tables].map(([name, { players, decisions }]) => {
    const row = countPlayer(takeDecisions(decisions, playerByPlayer(decisions))) as Partial<PlayerStatsRow>;
    return [name, othersAtTables(aggregatePlayerStatsRows([row as PlayerStatsRow], '')!, players)];
  });
  return Object.fromEntries(measured);
}

/** The decisions at one kind of table. */
export function atTables(decisions: Decisions, tables: Tables): Decisions {
  const players = Array.from({ length: KINDS.players }, (_, players) => players);
  const rows = selectDecisions(decisions, { players: players.filter(players => tablesWith(players) === tables) });
  return rows.length === decisions.count ? decisions : takeDecisions(decisions, rows);
}

/** Nobody else decides from his position in his hands. */
function withoutPlayer({ count, handId, position }: Decisions, own: Decisions): Uint32Array {
  const positions = new Map(Array.from(own.handId.subarray(0, own.count), (id, row) => [id, own.position[row]]));
  return Uint32Array.from({ length: count }, (_, row) => row).filter(
    row => positions.get(handId[row]!) !== position[row],
  );
}

/** Hand by hand, with the decisions of each player together. */
const playerByPlayer = ({ count, handId, position }: Decisions) =>
  Uint32Array.from({ length: count }, (_, row) => row).sort(
    (a, b) => handId[a]! - handId[b]! || position[a]! - position[b]! || a - b,
  );
