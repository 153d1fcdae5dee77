import positionIds from './data/positionIds.json';

/**
 * The small numbers in which facts describe a hand. The same numbers are the ids of the `dim_` tables of the database,
 * where their labels stand: a number that facts were stored with never changes its meaning.
 */

/** Stored with every fact. */
export const CLASSIFIER_VERSION = 1;

export const VOV_STREET = { preflop: 1, flop: 2, turn: 3, river: 4 } as const;

/** They rise with commitment: from CALL on the player put money in of his own will, from BET on he was aggressive. */
export const VOV_ACTION = { NONE: 0, FOLD: 1, CHECK: 2, CALL: 3, BET: 4, RAISE: 5, JAM: 6 } as const;

const VOV_POSITION_IDS = new Map(Object.entries(positionIds));

/** The position's id by any of its names, 0 for a name that is none. */
export const positionId = (label: string | undefined) => VOV_POSITION_IDS.get(label?.trim().toUpperCase() ?? '') ?? 0;

const VOV_POT_FAMILY = { SRP: 1, '3BP': 2, '4BP': 3, '5BP+': 4, LIMPED: 5, WALK: 6, AIPF: 7 } as const;

const POT_FAMILY_IDS = new Map<string, number>([
  ...Object.entries(VOV_POT_FAMILY).flatMap(([word, id]) => [[word, id] as const, [word.toLowerCase(), id] as const]),
  ['single-raised', VOV_POT_FAMILY.SRP],
  ['3bet', VOV_POT_FAMILY['3BP']],
  ['3-bet', VOV_POT_FAMILY['3BP']],
  ['4bet', VOV_POT_FAMILY['4BP']],
  ['4-bet', VOV_POT_FAMILY['4BP']],
  ['5bet+', VOV_POT_FAMILY['5BP+']],
  ['all-in-preflop', VOV_POT_FAMILY.AIPF],
]);

/** Pot types without a family of their own, such as "c4bp" or "lp1", count as single-raised. */
export const potFamilyId = (potType: string | undefined) => POT_FAMILY_IDS.get(potType ?? '') ?? 1;

export const SIZE_BUCKETS = [
  { id: 1, minPct: 0, maxPct: 33, label: 'Small' },
  { id: 2, minPct: 34, maxPct: 66, label: 'Medium' },
  { id: 3, minPct: 67, maxPct: 100, label: 'Large' },
  { id: 4, minPct: 101, maxPct: 150, label: 'Overbet' },
  { id: 5, minPct: 151, maxPct: 999, label: 'Big Overbet' },
  { id: 6, minPct: -1, maxPct: -1, label: 'All-In' },
] as const;
const [BIG_OVERBET, ALL_IN] = [5, 6];

/** A bet's size in percent of the pot. A size between two buckets belongs to the upper one: 33.5 is "Medium". */
export function sizeBucket(potPct: number, isAllIn: boolean): number {
  if (isAllIn) return ALL_IN;
  return SIZE_BUCKETS.find(({ id, maxPct }) => id < BIG_OVERBET && potPct <= maxPct)?.id ?? BIG_OVERBET;
}

/** Tenths of a big blind at which the next bucket begins. */
const STACK_BUCKET_ENDS = [150, 250, 400, 600, 800, 1200];

export function stackBucket(bbX10: number): number {
  const index = STACK_BUCKET_ENDS.findIndex(end => bbX10 < end);
  return index === -1 ? STACK_BUCKET_ENDS.length + 1 : index + 1;
}

/** Rooms have no table of their own: their id is made from the name. */
export function roomIdHash(room: string | undefined): number {
  let hash = 0;
  for (const unit of (room ?? '').split('')) hash = (Math.imul(hash, 31) + unit.charCodeAt(0)) | 0;
  return Math.abs(hash) || 1;
}
