import { BOARD_GROUPS } from '../../classification/boardClass';
import type { Tally } from './tally';

/**
 * Decisions as columns: one typed array for each thing that is known of them, with a place for each decision, in the order in
 * which they were stored. A question about a million of them takes some hundredths of a second.
 *
 *   groupDecisions(decisions, { by: ['position'], where: { spotType: [20, 21], topology: 0 } })
 *
 * tells for each position how those spots were played there against one opponent.
 */
export type Decisions = Record<Flag | Kind, Uint8Array> &
  Record<Figure | 'line', Int32Array> & {
    count: number;
    /** The line prefixes, by their numbers in the column `line`. The first one is none. */
    lines: (string | null)[];
    lineNumbers: Map<string | null, number>;
  };

/** Both values mean something: 0 in `topology` is one opponent, 1 several. The last two belong to the whole hand. */
export const FLAGS = ['topology', 'hasInitiative', 'wentToShowdown', 'sawFlop', 'isHeadsUp'] as const;
export type Flag = (typeof FLAGS)[number];

/** The ids of the `dim_` tables, with the room that their values need. 0 means that there is none. */
export const KINDS = {
  street: 8,
  spotType: 128,
  position: 16,
  vsPosition: 16,
  /** 2 when he acts after his opponent from the flop on, 1 when before him. */
  place: 4,
  /** Of the bet that he faces. */
  facingSize: 8,
  /** The bucket of the stacks at the decision. */
  stack: 8,
  /** What his opponents did on the street of his bet: 1 when one called, raised or went all-in after it, and 2 when one raised. */
  response: 4,
  boardClass: 128,
  action: 8,
  takenSize: 8,
  /** Of cards that are known. */
  handClass: 256,
  /** Of the whole hand, as are the next ones. */
  potFamily: 8,
  handStack: 8,
  /** Who were dealt in. */
  players: 16,
};
export type Kind = keyof typeof KINDS;

export const FIGURES = ['handId', 'sessionId', 'ts', 'resultBbX100', 'potBbX10', 'takenSizePctX100'] as const;
export type Figure = (typeof FIGURES)[number];

/** What decisions can be chosen and grouped by. */
export type Dimension = Flag | Kind | keyof typeof BOARD_GROUPS | 'line';

/**
 * Which decisions are meant: all that is given must hold, by one value or by any of a list. What is left out, or null, asks
 * nothing. The times are seconds, and belong to the period.
 */
export type Where = { [Name in Dimension]?: number | readonly number[] | null } & {
  since?: number | null;
  until?: number | null;
};

export type Group<By extends Dimension> = Record<By, number> & Tally;

/**
 * A tally for each combination of values that occurs, in no order. A decision without one of the values is in none, unless
 * `keepsNone`: then it has a 0 there.
 */
export function groupDecisions<By extends Dimension = never>(
  decisions: Decisions,
  { by = [], where = {}, keepsNone = false }: { by?: readonly By[]; where?: Where; keepsNone?: boolean },
): Group<By>[] {
  const dimensions = by.map(name => ({ name, ...valuesOf(decisions, name) }));
  let rows = selectDecisions(decisions, where);
  for (const { column, hasNone } of dimensions) if (hasNone && !keepsNone) rows = withValue(rows, column);
  const { groupOf, keys } = numberGroups(rows, dimensions);

  const taken = new Int32Array(keys.length * ACTIONS);
  const results = new Float64Array(keys.length * ACTIONS);
  const winsorized = new Float64Array(keys.length);
  const pots = new Float64Array(keys.length);
  const sizes = new Float64Array(keys.length);
  const wins = new Int32Array(keys.length);
  const { action, resultBbX100, potBbX10, takenSizePctX100 } = decisions;
  for (let i = 0; i < rows.length; i++) {
    const group = groupOf[i]!;
    const row = rows[i]!;
    const result = resultBbX100[row]!;
    const cell = group * ACTIONS + action[row]!;
    taken[cell]!++;
    results[cell]! += result;
    winsorized[group]! += Math.max(-MOST_BB_X100, Math.min(result, MOST_BB_X100));
    pots[group]! += potBbX10[row]!;
    sizes[group]! += takenSizePctX100[row]!;
    if (result > 0) wins[group]!++;
  }

  return keys.map((key, group) => {
    // There may be many groups, and `Array.from` takes several times as long.
    const [counts, resultsBbX100] = [new Array<number>(ACTIONS), new Array<number>(ACTIONS)];
    let opps = 0;
    for (let action = 0; action < ACTIONS; action++) {
      const count = taken[group * ACTIONS + action]!;
      counts[action] = count;
      opps += count;
      resultsBbX100[action] = results[group * ACTIONS + action]!;
    }
    return {
      ...valuesOfKey(key, dimensions),
      opps,
      taken: counts,
      resultsBbX100,
      winsorizedBbX100: winsorized[group]!,
      potsBbX10: pots[group]!,
      takenSizesPctX100: sizes[group]!,
      wins: wins[group]!,
    } as Group<By>;
  });
}

/** Sorted by the first of the keys, then by the next. */
export const inOrderOf = <Item>(items: Item[], keysOf: (item: Item) => (number | string)[]): Item[] =>
  items
    .map(item => ({ item, keys: keysOf(item) }))
    .sort((a, b) => {
      const place = a.keys.findIndex((key, index) => key !== b.keys[index]);
      return place === -1 ? 0 : a.keys[place]! < b.keys[place]! ? -1 : 1;
    })
    .map(({ item }) => item);

const ACTIONS = KINDS.action;
/** A few huge pots would hide what is usual. */
const MOST_BB_X100 = 5000;

/** The places of the decisions that are meant, in the order in which they were stored. */
export function selectDecisions(decisions: Decisions, { since, until, ...values }: Where): Uint32Array {
  let rows = new Uint32Array(decisions.count);
  for (let row = 0; row < rows.length; row++) rows[row] = row;

  for (const [name, wanted] of Object.entries(values) as [Dimension, number | readonly number[] | null][]) {
    if (wanted === null || wanted === undefined) continue;
    const { column, size, classes } = valuesOf(decisions, name);
    const isWanted = new Uint8Array(size);
    for (const value of Array.isArray(wanted) ? wanted : [wanted]) isWanted[value] = 1;
    const holds = classes ? classes.map(value => isWanted[value]!) : isWanted;
    let kept = 0;
    for (let i = 0; i < rows.length; i++) if (holds[column[rows[i]!]!] === 1) rows[kept++] = rows[i]!;
    rows = rows.subarray(0, kept);
  }

  if (isNumber(since) || isNumber(until)) {
    const [first, last] = [since ?? -Infinity, until ?? Infinity];
    const { ts } = decisions;
    // A loop of its own: the filter of a typed array takes ten times as long.
    let kept = 0;
    for (let i = 0; i < rows.length; i++) {
      const at = ts[rows[i]!]!;
      if (at >= first && at <= last) rows[kept++] = rows[i]!;
    }
    rows = rows.subarray(0, kept);
  }
  return rows;
}

const isNumber = (value: unknown) => typeof value === 'number';

type Values = { column: Uint8Array | Int32Array; size: number; classes?: Uint8Array; hasNone: boolean };

function valuesOf(decisions: Decisions, name: Dimension): Values {
  if (name === 'line') return { column: decisions.line, size: decisions.lines.length, hasNone: true };
  if (name in BOARD_GROUPS) {
    const groupOf = BOARD_GROUPS[name as keyof typeof BOARD_GROUPS];
    const classes = Uint8Array.from({ length: KINDS.boardClass }, (_, id) => groupOf(id));
    return { column: decisions.boardClass, size: classes.at(-1)! + 1, classes, hasNone: true };
  }
  if (name in KINDS) return { column: decisions[name as Kind], size: KINDS[name as Kind], hasNone: true };
  return { column: decisions[name as Flag], size: 2, hasNone: false };
}

/** Leaves out those without a value. */
function withValue(rows: Uint32Array, column: Uint8Array | Int32Array): Uint32Array {
  let kept = 0;
  for (let i = 0; i < rows.length; i++) if (column[rows[i]!] !== 0) rows[kept++] = rows[i]!;
  return rows.subarray(0, kept);
}

/** Up to here a list with room for every combination is quicker than a map. */
const MOST_CELLS = 2 ** 23;
const CELLS_PER_ROW = 100;

/** Numbers the combinations in the order in which they occur. */
function numberGroups(rows: Uint32Array, dimensions: Values[]) {
  const keyOf = new Float64Array(rows.length);
  let cells = 1;
  for (const { column, size, classes } of dimensions) {
    cells *= size;
    if (classes) for (let i = 0; i < rows.length; i++) keyOf[i] = keyOf[i]! * size + classes[column[rows[i]!]!]!;
    else for (let i = 0; i < rows.length; i++) keyOf[i] = keyOf[i]! * size + column[rows[i]!]!;
  }

  const keys: number[] = [];
  const groupOf = new Uint32Array(rows.length);
  const isQuicker = cells <= MOST_CELLS && cells <= rows.length * CELLS_PER_ROW;
  const known = isQuicker ? createCells(cells) : new Map<number, number>();
  for (let i = 0; i < rows.length; i++) {
    const key = keyOf[i]!;
    let group = known.get(key);
    if (group === undefined) {
      group = keys.push(key) - 1;
      known.set(key, group);
    }
    groupOf[i] = group;
  }
  return { groupOf, keys };
}

function createCells(cells: number) {
  const groups = new Int32Array(cells);
  return {
    get: (key: number) => (groups[key] === 0 ? undefined : groups[key]! - 1),
    set(key: number, group: number) {
      groups[key] = group + 1;
    },
  };
}

function valuesOfKey(key: number, dimensions: (Values & { name: Dimension })[]) {
  const values: Partial<Record<Dimension, number>> = {};
  for (let i = dimensions.length - 1; i >= 0; i--) {
    const { name, size } = dimensions[i]!;
    values[name] = key % size;
    key = Math.floor(key / size);
  }
  return values;
}
