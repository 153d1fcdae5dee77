/*
 * Turns the combos of a solve node into rows that can be filtered and grouped by made hand, draw,
 * equity and suits. rangeExplorerRows classifies each combo once, and both comboPassesFilters and
 * rangeGroups work on the labels it wrote, so a filter has to hold the same keys as the groups:
 * raw names for made hands, finished labels for draws and equity. The combos that pass can then go
 * as a set into applyComboFilter, which weighs one starting hand by them.
 */
import { sumOf } from '../../figures/sums';
import { classifyCombo } from '../../poker/comboClass';
import { equityAtNode } from '../../poker/nodeEquity';
import type { SolveCombo, SolveViewerNode } from '../../poker/solverNode';
import { capitalized } from '../../words/forms';

/** One combo that the player to act brings to a node, with all that the filters ask about. */
export type RangeExplorerRow = {
  /**
   * Four characters, rank and suit twice, as in KhQh. The suits are read from places 1 and 3.
   */
  combo: string;
  w: number;
  /**
   * One frequency for each action, in the order of the node's menu.
   */
  freqs: number[];
  made: string;
  /**
   * Never empty: a combo without a known draw carries the label 'No draw', so that it can be
   * filtered for as well.
   */
  draws: string[];
  /** Null when it met nothing of the other range. */
  eqBucket: string | null;
  suited: boolean;
  suits: [string, string];
};

/** The combos that pass, and whether those are kept or the others. */
export type ComboFilter = { pass: ReadonlySet<string>; include: boolean };

/** What is wanted of a combo. An empty set wants nothing. */
export type FilterState = Record<'made' | 'draw' | 'eq' | 'off' | 'suited', ReadonlySet<string>>;

const NOTHING: ReadonlySet<string> = new Set();
export const NO_FILTERS: FilterState = { made: NOTHING, draw: NOTHING, eq: NOTHING, off: NOTHING, suited: NOTHING };

export const isFiltering = (state: FilterState) => Object.values(state).some(({ size }) => size > 0);

/**
 * Strongest first. The order sorts the groups, and membership matters too: a high card that is
 * missing here, such as jack_high, is counted as no_made_hand.
 */
export const MADE_HAND_ORDER = [
  'straight_flush',
  'quads',
  'full_house',
  'flush',
  'straight',
  'set',
  'trips',
  'two_pair',
  'two_board_ranks_paired',
  'overpair',
  'top_pair',
  'second_pair',
  'pocket_pair_between_board_ranks',
  'third_pair',
  'bottom_pair',
  'underpair',
  'ace_high',
  'king_high',
  'queen_high',
  'no_made_hand',
];

const MADE_HAND_LABELS: ReadonlyMap<string, string> = new Map([
  ['two_board_ranks_paired', 'Two pair (board)'],
  ['pocket_pair_between_board_ranks', 'Middle pocket pair'],
]);

export const madeHandLabel = (made: string) => MADE_HAND_LABELS.get(made) ?? capitalized(made.replaceAll('_', ' '));

const NO_DRAW = 'No draw';

/** The first that fits decides. */
const DRAW_LABELS: [pattern: RegExp, label: string][] = [
  [/backdoor.*flush_draw|flush_draw.*backdoor/, 'Backdoor flush draw'],
  [/flush_draw/, 'Flush draw'],
  [/backdoor/, 'Backdoor draw'],
  [/open_ended|oesd|straight_draw/, 'Open-ended'],
  [/double_gutter/, 'Double gutshot'],
  [/gutshot|gutter/, 'Gutshot'],
];
/**
 * A tag can fit several patterns, so the narrow ones have to stay on top: backdoor_flush_draw also
 * fits the second and third, and double_gutter also fits the last. Null for a tag that is no draw
 * known here.
 */
export const drawLabel = (tag: string) => DRAW_LABELS.find(([pattern]) => pattern.test(tag))?.[1] ?? null;

/** The lower bound belongs to a bucket, the upper one to the next. */
export const EQUITY_BUCKETS = [
  { label: '90-100%', from: 0.9 },
  { label: '80-90%', from: 0.8 },
  { label: '70-80%', from: 0.7 },
  { label: '60-70%', from: 0.6 },
  { label: '50-60%', from: 0.5 },
  { label: '25-50%', from: 0.25 },
  { label: '0-25%', from: 0 },
];
/**
 * Relies on the buckets running from high to low: 0.85 fails 0.9 and stops at 0.8, which gives
 * '80-90%'. In the reverse order every equity would end in '0-25%'.
 */
const equityBucketOf = (equity: number | undefined) =>
  equity === undefined ? null : (EQUITY_BUCKETS.find(({ from }) => equity >= from)?.label ?? null);

/**
 * Combos with no weight are left out, since they don't get to this node. If the node yields no
 * equities, the rows still come, with a null bucket.
 */
export function rangeExplorerRows(node: SolveViewerNode): RangeExplorerRow[] {
  const equities = equityAtNode(node)?.byCombo.hero ?? {};
  return Object.values(node.combos)
    .flat()
    .filter(({ input_weight }) => input_weight > 0)
    .map(({ combo, input_weight, frequencies }) => {
      const cards = [combo.slice(0, 2), combo.slice(2)];
      // The first part names the made hand and the rest are tags: 'king_high+flush_draw' gives
      // king_high and one draw.
      const [made = '', ...tags] = classifyCombo(cards, node.board).desc.split('+');
      // Tags without a label vanish in the flatMap, and the set keeps two tags with the same label
      // from counting the combo twice in one group.
      const draws = [...new Set(tags.flatMap(tag => drawLabel(tag) ?? []))];
      const isLowHigh = made.endsWith('_high') && !MADE_HAND_ORDER.includes(made);
      return {
        combo,
        w: input_weight,
        freqs: frequencies,
        made: isLowHigh ? 'no_made_hand' : made,
        draws: draws.length > 0 ? draws : [NO_DRAW],
        eqBucket: equityBucketOf(equities[combo]),
        suited: combo[1] === combo[3],
        suits: [combo[1]!, combo[3]!],
      };
    });
}

/**
 * Each kind of filter that is in use must be met, while within one kind a single match is enough.
 * A combo without an equity bucket fails as soon as equity is asked about.
 */
export function comboPassesFilters(row: RangeExplorerRow, { made, draw, eq, off, suited }: FilterState): boolean {
  if (made.size > 0 && !made.has(row.made)) return false;
  if (draw.size > 0 && !row.draws.some(label => draw.has(label))) return false;
  if (eq.size > 0 && !(row.eqBucket && eq.has(row.eqBucket))) return false;
  // The two suit filters work as one: once either is set, a suited combo needs its suit in
  // `suited` and an offsuit one needs either of its suits in `off`. Setting only one of them
  // therefore shuts out the whole other sort.
  if (off.size === 0 && suited.size === 0) return true;
  return row.suited ? suited.has(row.suits[0]) : row.suits.some(suit => off.has(suit));
}

/** How much of a starting hand a filter keeps, and what the kept combos do. */
export function applyComboFilter(combos: readonly SolveCombo[], { pass, include }: ComboFilter, menuLength: number) {
  const weightOf = (entries: readonly SolveCombo[]) => sumOf(entries, ({ input_weight }) => input_weight);
  // With include the listed combos stay, without it all the others do.
  const kept = combos.filter(({ combo }) => pass.has(combo) === include);
  const [total, weight] = [weightOf(combos), weightOf(kept)];
  // The average is weighted: kept weights 1 and 0.5 that bet 0.2 and 0.8 of the time give (0.2 +
  // 0.4) / 1.5 = 0.4. If a third combo of weight 0.5 was dropped, the share is 1.5 / 2 = 0.75.
  const mix = Array.from({ length: menuLength }, (_, action) => {
    const played = sumOf(kept, combo => combo.input_weight * (combo.frequencies[action] ?? 0));
    return weight > 0 ? played / weight : 0;
  });
  return { share: total > 0 ? weight / total : 0, mix };
}

/**
 * Here mix holds summed weights, not frequencies: a row of weight 0.5 that bets 0.8 of the time
 * adds 0.4. Divide by weight to get a frequency, and mind that an empty group has weight 0.
 */
export type RangeGroup = { key: string; label: string; weight: number; mix: number[] };

/** The parts of a range for the lists of the filters. A combo with two draws is in both. */
export function rangeGroups(rows: readonly RangeExplorerRow[], menuLength: number) {
  const collect = (
    keysOf: (row: RangeExplorerRow) => string[],
    labelOf = (key: string) => key,
    known: string[] = [],
  ) => {
    // Known keys get their groups up front, so they appear in the given order even when no row has
    // them. The equity list isn't sorted later and depends on this.
    const groups = new Map(known.map(key => [key, emptyGroup(key, labelOf(key), menuLength)]));
    for (const row of rows) {
      for (const key of keysOf(row)) {
        const group = groups.get(key) ?? emptyGroup(key, labelOf(key), menuLength);
        group.weight += row.w;
        group.mix = group.mix.map((sum, action) => sum + row.w * (row.freqs[action] ?? 0));
        groups.set(key, group);
      }
    }
    return [...groups.values()];
  };
  const strengthOf = ({ key }: RangeGroup) => {
    const place = MADE_HAND_ORDER.indexOf(key);
    // An unknown made hand goes last. The bare -1 would put it above a straight flush.
    return place === -1 ? MADE_HAND_ORDER.length : place;
  };
  // Puts 'No draw' at the end, however much weight it has.
  const isNoDraw = ({ key }: RangeGroup) => Number(key === NO_DRAW);
  return {
    made: collect(row => [row.made], madeHandLabel).sort(
      (a, b) => strengthOf(a) - strengthOf(b) || b.weight - a.weight,
    ),
    draw: collect(row => row.draws).sort((a, b) => isNoDraw(a) - isNoDraw(b) || b.weight - a.weight),
    eq: collect(
      row => (row.eqBucket ? [row.eqBucket] : []),
      undefined,
      EQUITY_BUCKETS.map(({ label }) => label),
    ),
  };
}

const emptyGroup = (key: string, label: string, menuLength: number): RangeGroup => ({
  key,
  label,
  weight: 0,
  mix: Array(menuLength).fill(0),
});
