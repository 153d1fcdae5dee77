/*
 * Sorts the hands of both ranges into kinds and lays their shares side by side as table rows. Each
 * range's composition groups are merged by a class key, the keys of both are joined and ordered,
 * and every row gets its shares, bar widths and combos. A separate summary puts the commonest made
 * hands among some given combos into a short sentence.
 */
import { groupBy } from '../../figures/groupBy';
import { sumOf } from '../../figures/sums';
import { baseHandClass, handClassLabel } from '../../poker/handClassWords';
import { otherSide } from '../../poker/solverNode';
import type { NodeRead } from '../../readWorker/ranges/nodeRead';
import type { Tier } from '../../readWorker/ranges/regionTable';
import type { CompositionGroup } from '../../study/nodePolicy';
import type { HandRefs } from './handRefs';
import { RANGE_TIER_FILLS, RANGE_TIERS } from './tiers';

/** A kind of hands in both ranges, side by side. */
export type RangeClassRow = {
  /**
   * A made hand such as "top_pair", a draw family such as "draw:flush", or "no_pair".
   */
  key: string;
  label: string;
  tier: Tier;
  /** Stands above the first row of its kind. */
  heading: string | null;
  /** Null where a range has none of them. */
  hero: number | null;
  villain: number | null;
  /** Of the largest share in the table. */
  heroWidth: number;
  villainWidth: number;
  refs: HandRefs;
};

/**
 * Strong hands and pairs share a heading, so it isn't repeated where one tier follows the other.
 */
const HEADINGS: Record<Tier, string> = { strong: 'Made hands', pair: 'Made hands', draw: 'Draws', air: 'No pair' };

type Group = { share: number; combos: string[]; tier: Tier };

export function rangeClassRows({ fineComp, actor }: Pick<NodeRead, 'fineComp' | 'actor'>): RangeClassRow[] {
  const [hero, villain] = [groupsOf(fineComp.hero), groupsOf(fineComp.villain)];
  const rows = [...new Set([...hero.keys(), ...villain.keys()])].map(key => {
    const [own, other] = [hero.get(key), villain.get(key)];
    // A key comes from at least one of the ranges, so one group is there. Where both have it, the
    // acting side's tier counts.
    const { tier } = (own ?? other)!;
    return { key, own, other, tier, most: Math.max(own?.share ?? 0, other?.share ?? 0), place: sortKey(key, tier) };
  });
  // Both columns share this scale: with 0.4 as the largest, a share of 0.1 is 0.25 wide. The small
  // floor prevents a division by zero when there are no rows or all shares are 0.
  const largest = Math.max(0.0001, ...rows.map(({ most }) => most));
  // Carries the last heading from row to row, so the rows must be sorted before they are mapped.
  let before = '';
  return rows
    .sort((a, b) => a.place - b.place || b.most - a.most)
    .map(({ key, own, other, tier }) => {
      const heading = HEADINGS[tier] === before ? null : HEADINGS[tier];
      before = HEADINGS[tier];
      const label = rangeClassLabel(key);
      const marks = { color: RANGE_TIER_FILLS[tier], label };
      // The acting side owns the hands if it has any, with the other side's added. Otherwise they
      // belong to the other side alone.
      const refs = own
        ? { actor, combos: own.combos, ...(other && { also: { actor: otherSide(actor), combos: other.combos } }) }
        : { actor: otherSide(actor), combos: other!.combos };
      return {
        key,
        label,
        tier,
        heading,
        hero: own?.share ?? null,
        villain: other?.share ?? null,
        heroWidth: (own?.share ?? 0) / largest,
        villainWidth: (other?.share ?? 0) / largest,
        refs: { ...marks, ...refs },
      };
    });
}

/**
 * Several descriptions can share a key. Their shares add up, and the largest one gives the tier:
 * 0.05 as pair and 0.12 as strong make 0.17 as strong. On a tie the earlier one wins.
 */
function groupsOf(classes: readonly CompositionGroup[]): Map<string, Group> {
  const byKey = groupBy(classes, ({ desc, tier }) => rangeClassKey(desc, tier));
  return new Map(
    [...byKey].map(([key, members]) => [
      key,
      {
        share: sumOf(members, ({ share }) => share),
        combos: members.flatMap(({ combos }) => combos),
        tier: members.reduce((most, one) => (one.share > most.share ? one : most)).tier,
      },
    ]),
  );
}

/**
 * Ace high and king high are not listed, so they keep rows of their own, while queen high and
 * lower fall together with what the board alone makes.
 */
const NOTHING =
  /^((queen|jack|ten|nine|eight|seven|six|five|four|three|two)_high|high_card|board_pair|board_two_pair|board_trips|none|air)$/;

/** A draw counts by what it draws to, everything else by the hand that is made. */
export function rangeClassKey(desc: string, tier: Tier): string {
  if (tier === 'draw') return drawFamilyOf(desc);
  const made = baseHandClass(desc);
  return NOTHING.test(made) ? 'no_pair' : made;
}

/** Of "ace_high+nut_flush_draw+gutshot" the combo draw. */
function drawFamilyOf(desc: string): string {
  // The first part is the made hand and is no draw.
  const draws = desc.split('+').slice(1);
  // A backdoor flush draw doesn't count, so "ace_high+backdoor_flush_draw+gutshot" is a plain
  // gutshot.
  const flush = draws.find(draw => draw.endsWith('flush_draw') && !draw.includes('backdoor'));
  const isOpen = draws.some(draw => OPEN_ENDED.includes(draw));
  const isStraight = isOpen || draws.includes('gutshot');
  if (flush && isStraight) return 'draw:combo';
  if (flush) return flush === 'nut_flush_draw' ? 'draw:nut_flush' : 'draw:flush';
  if (isOpen) return 'draw:open_ended';
  return isStraight ? 'draw:gutshot' : 'no_pair';
}
const OPEN_ENDED = ['open_ended', 'double_gutter', 'double_gutshot', 'oesd', 'multi_straight_draw'];

const DRAW_FAMILY_LABELS: Partial<Record<string, string>> = {
  'draw:combo': 'Combo draws',
  'draw:nut_flush': 'Nut flush draws',
  'draw:flush': 'Flush draws',
  'draw:open_ended': 'Open-enders',
  'draw:gutshot': 'Gutshots',
};
const rangeClassLabel = (key: string) => DRAW_FAMILY_LABELS[key] ?? handClassLabel(key);

/** The first that a key begins with gives its place. */
const ORDER = [
  'straight_flush',
  'four_of_a_kind',
  'quads',
  'full_house',
  'flush',
  'straight',
  'set',
  'trips',
  'three_of_a_kind',
  'two_pair',
  'hole_pair',
  'overpair',
  'top_pair',
  'pocket_pair_between',
  'second_pair',
  'middle_pair',
  'mid_pair',
  'pocket_pair',
  'third_pair',
  'bottom_pair',
  'underpair',
  'draw:combo',
  'draw:nut_flush',
  'draw:flush',
  'draw:open_ended',
  'draw:gutshot',
  'ace_high',
  'king_high',
  'no_pair',
];

function sortKey(key: string, tier: Tier): number {
  // Matching by beginning makes the order matter: "straight_flush" must stand before "straight",
  // and "pocket_pair_between" before "pocket_pair".
  const place = ORDER.findIndex(start => key.startsWith(start));
  // Tiers lie 100 apart, so the tier decides before the kind. In the second tier, top_pair at
  // place 12 gets 112, and an unlisted kind gets 190, behind the listed ones.
  return RANGE_TIERS.indexOf(tier) * 100 + (place < 0 ? 90 : place);
}

/** "Almost all top pair.", "Mostly sets and two pair.". Null where the range has none of the hands. */
export function summarizeComboClasses(combos: readonly string[], classes: readonly CompositionGroup[]): string | null {
  const wanted = new Set(combos);
  // Unlike the table, this leaves the tier aside, so a drawing hand counts by what it has made.
  const found = classes.map(({ desc, combos: own }) => ({
    key: baseHandClass(desc),
    count: own.filter(combo => wanted.has(combo)).length,
  }));
  const counts = [...groupBy(found, ({ key }) => key)]
    .map(([key, some]) => ({ key, count: sumOf(some, ({ count }) => count) }))
    .filter(({ count }) => count > 0)
    .sort((a, b) => b.count - a.count);
  const total = sumOf(counts, ({ count }) => count);
  // The second class is named only from 15% of the total up. Counts of 8, 1 and 1 name one class
  // with 0.8, "Mostly"; counts of 7, 2 and 1 name two with 0.9, "Almost all".
  const named = counts.slice(0, 2).filter(({ count }, place) => place === 0 || count >= 0.15 * total);
  // Has to come before the division, since the total is 0 here.
  if (named.length === 0) return null;
  const share = sumOf(named, ({ count }) => count) / total;
  const names = named.map(({ key }) => handClassLabel(key).toLowerCase()).join(' and ');
  return `${share >= 0.85 ? 'Almost all' : 'Mostly'} ${names}.`;
}
