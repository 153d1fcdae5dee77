/*
 * Turns the categories of two ranges into rows that can be compared, and gives actions their
 * labels and colours. groupsOf gathers categories under a common label, and compositionRows joins
 * the groups of both sides by that label, adds up their shares with sharesOf, and cuts and orders
 * the result.
 */
import { groupBy } from '../../../figures/groupBy';
import { roundTo } from '../../../figures/rounding';
import { sumOf } from '../../../figures/sums';
import type { DecisionAction, DecisionCategory } from '../../../study/decisionSnapshot';
import { madeHandLabel } from '../../widgets';

/** A kind of hand in both ranges. Shares are in percent. */
export type CompositionRow = {
  /**
   * The label both sides are joined by, and the one looked up for the strength order.
   */
  name: string;
  heroPct: number;
  villainPct: number;
  /**
   * Taken from a single category of the group, not averaged over it; empty when none has both a
   * strategy and a share.
   */
  heroStrategy: DecisionAction[];
  /**
   * Gathered from all the hero's categories of the group, so a combo can occur twice.
   */
  heroCombos: string[];
};

/** Strongest first. Solves and older analyses have their own names for some. */
const HAND_CLASS_STRENGTH_ORDER = [
  ['Straight Flush', 'StraightFlush'],
  ['Quads'],
  ['Full House'],
  ['Flush'],
  ['Straight'],
  ['Set/Trips'],
  ['Two Pair'],
  ['Top Pair'],
  ['Overpair', 'Over Pair'],
  ['Middle Pair'],
  ['Bottom Pair'],
  ['Underpair', 'Weak Pair', 'Under Pair'],
  ['High Card'],
];
/**
 * A name not in the list ranks 13, right after High Card at 12.
 */
const strengthRankOf = (name: string) => {
  const rank = HAND_CLASS_STRENGTH_ORDER.findIndex(names => names.includes(name));
  return rank === -1 ? HAND_CLASS_STRENGTH_ORDER.length : rank;
};

/** What is less than this in both ranges tells nothing. */
const LEAST_PCT = 0.5;

type Categories = readonly DecisionCategory[] | null | undefined;

/**
 * Ranks a row by its stronger side, so 2% for the hero and 30% for the villain count as 30 and
 * outlast the cut.
 */
const largerShare = ({ heroPct, villainPct }: CompositionRow) => Math.max(heroPct, villainPct);

/** The largest groups of both ranges, the strongest first. */
export function compositionRows(hero: Categories, villain: Categories, maxRows: number): CompositionRow[] {
  const [heroGroups, villainGroups] = [groupsOf(hero), groupsOf(villain)];
  // Size decides what stays, and only then strength decides the order. With two rows allowed,
  // Flush at 3%, Top Pair at 20% and High Card at 40% leave Top Pair, then High Card; sorting by
  // strength before the cut would have kept the Flush.
  return [...new Set([...heroGroups.keys(), ...villainGroups.keys()])]
    .map(name => {
      const own = heroGroups.get(name) ?? [];
      // The hero's category with the largest share speaks for the group. On a tie the earlier one
      // stays.
      const largest = own
        .filter(({ strategyActions, percentOfRange = 0 }) => strategyActions && percentOfRange > 0)
        .reduce<DecisionCategory | null>(
          (most, next) => (most && sharesOf([most]) >= sharesOf([next]) ? most : next),
          null,
        );
      return {
        name,
        heroPct: sharesOf(own),
        villainPct: sharesOf(villainGroups.get(name) ?? []),
        heroStrategy: largest?.strategyActions ?? [],
        heroCombos: own.flatMap(({ combos = [] }) => combos),
      };
    })
    .filter(({ heroPct, villainPct }) => heroPct > LEAST_PCT || villainPct > LEAST_PCT)
    .sort((a, b) => largerShare(b) - largerShare(a))
    .slice(0, maxRows)
    .sort((a, b) => strengthRankOf(a.name) - strengthRankOf(b.name));
}

/**
 * Categories without an archetype are dropped here, so the shares of the rows needn't add up to
 * 100.
 */
const groupsOf = (categories: Categories) =>
  groupBy(
    (categories ?? []).filter(({ archetype }) => archetype),
    ({ archetype }) => madeHandLabel(archetype!),
  );

const sharesOf = (categories: readonly DecisionCategory[]) =>
  sumOf(categories, ({ percentOfRange = 0 }) => percentOfRange);

/** "Bet 3.3", or with a size from beside the name "Bet 3.0BB". */
export function strategyActionLabel(action: DecisionAction | undefined): string {
  const { action: text = '', displayName, sizing, isAggressive } = action ?? {};
  const name = displayName || text;
  // A number in the action's own text wins even over a display name, as the size is then told
  // already.
  if (/\d/.test(text)) return text;
  // Only aggressive actions get a size added: a call with a size in `sizing` stays "Call".
  if (/\d/.test(name) || !sizing?.bb || !isAggressive) return name;
  return `${name} ${roundTo(Number(sizing.bb), 1).toFixed(1)}BB`;
}

/**
 * The first match wins, so a type with both "raise" and "bet" in it gets the colour of a raise.
 */
const ACTION_COLORS: [color: string, word: string, letter: string][] = [
  ['bg-caution', 'raise', 'r'],
  ['bg-accent', 'bet', 'b'],
  ['bg-good', 'call', 'c'],
  ['bg-white/40', 'check', 'x'],
  ['bg-white/20', 'fold', 'f'],
];

/**
 * Words match anywhere in the type, letters only as the whole of it, or the "c" of "check" would
 * make it a call. What matches nothing gets a neutral white.
 */
export function strategyActionColor({ actionType, action }: DecisionAction): string {
  const type = (actionType || action || '').toLowerCase();
  return ACTION_COLORS.find(([, word, letter]) => type.includes(word) || type === letter)?.[0] ?? 'bg-white/70';
}
