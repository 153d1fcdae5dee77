/*
 * Defines the filters of the manual, the options each one offers and the small functions that
 * compare, count and name them. Role, street and pot always have a value, with 'all' meaning no
 * narrowing, while the board slice is a pair of dimension and value, or null. The option values
 * double as the keys by which lists are filtered, so changing one here means changing the code
 * that matches it.
 */
import { describeBoardArchetype } from '../../insights/pool/boardArchetypes';

export type SliceDimension = 'board' | 'archetype' | 'suit' | 'runout';
/** Flops or later cards of one kind. */
export type BoardSlice = { dim: SliceDimension; val: string };
export type FieldManualFilters = { role: string; street: string; pot: string; slice: BoardSlice | null };
export type ManualFilter = 'role' | 'street' | 'pot';

export const NO_FILTERS: FieldManualFilters = { role: 'all', street: 'all', pot: 'all', slice: null };

type Option = { value: string; label: string };
/**
 * The order of the keys is the order on screen. That holds for names like these, but JavaScript
 * moves keys that are whole numbers, such as '100', to the front.
 */
const options = (labels: Record<string, string>): Option[] =>
  Object.entries(labels).map(([value, label]) => ({ value, label }));

export const MANUAL_FILTERS: Record<ManualFilter, Option[]> = {
  role: options({ all: 'Any role', pfr: 'As PFR', caller: 'As preflop caller', limped: 'Limped pot' }),
  street: options({ all: 'All streets', flop: 'Flop', turn: 'Turn', river: 'River' }),
  pot: options({ all: 'All pots', SRP: 'Single-raised', '3BP': '3-bet', limped: 'Limped' }),
};

/** Each with the name by which analytics know it. */
export const MANUAL_SLICES: Record<SliceDimension, { title: string; filter: string; options: Option[] }> = {
  board: {
    title: 'High card',
    filter: 'high_card',
    options: options({ A_or_K_high: 'A/K-high', broadway_high: 'Broadway', middle_high: 'Middle', low_high: 'Low' }),
  },
  archetype: {
    title: 'Archetype',
    filter: 'archetype',
    options: options({
      'A/HHM': 'A-high HHM',
      'A/HHL': 'A-high HHL',
      'A/HML': 'A-high HML',
      'K/HHL': 'K-high HHL',
      'K/HML': 'K-high HML',
      'Q/HML': 'Q-high HML',
      'B/HHH': 'Broadway HHH',
      'B/HML': 'Broadway HML',
      'B/HLL': 'Broadway HLL',
      'M/MML': 'Middle MML',
      'M/MLL': 'Middle MLL',
      'L/LLL': 'Low LLL',
    }),
  },
  suit: {
    title: 'Texture',
    filter: 'texture',
    options: options({ monotone: 'Monotone', two_tone: 'Two-tone', rainbow: 'Rainbow' }),
  },
  runout: {
    title: 'Run-out',
    filter: 'runout',
    options: options({
      overcard: 'Overcard',
      brick: 'Brick',
      flush_completing: 'Flush completes',
      straight_completing: 'Straight completes',
      board_pairing: 'Board pairs',
    }),
  },
};

/**
 * Two nulls count as the same, since both sides of each comparison are then undefined. Null
 * against a slice is false.
 */
export const isSameSlice = (a: BoardSlice | null, b: BoardSlice | null) => a?.dim === b?.dim && a?.val === b?.val;

/**
 * A slice counts as one, whatever its dimension: role 'pfr', street 'all', pot '3BP' and a slice
 * give 3.
 */
export const countActiveFilters = ({ role, street, pot, slice }: FieldManualFilters) =>
  [role, street, pot].filter(value => value !== 'all').length + (slice ? 1 : 0);

/**
 * Archetypes get a description of their own instead of the option's label. For the other
 * dimensions the value must be among the options, or the lookup throws.
 */
export const sliceLabel = ({ dim, val }: BoardSlice) =>
  dim === 'archetype'
    ? describeBoardArchetype(val)
    : MANUAL_SLICES[dim].options.find(({ value }) => value === val)!.label;
