/*
 * Weighs the hands that took a line by category and names the shape of the range from the shares.
 * rangeShape sorts the rows by their traits and divides each category's count by the total, then
 * shapeOf compares four of the shares. They may add up to more than 1, because AKs is broadway, Ax
 * suited and a connector at once.
 */
import type { HeroRangeRow } from '../../bridge/requests';
import { sumOf } from '../../figures/sums';

/**
 * In ascending order, so that positions can be compared and subtracted: T is 8 and A is 12.
 */
const RANKS = '23456789TJQKA';

/** Kinds of starting hands. One hand may belong to several. */
const CATEGORIES = [
  { key: 'pairs', label: 'Pairs', color: '#EE7B30', holds: traits => traits.isPair },
  { key: 'broadway', label: 'Broadway', color: '#FBA566', holds: traits => traits.isBroadway },
  { key: 'axSuited', label: 'Ax suited', color: '#19A84E', holds: traits => traits.hasAce && traits.isSuited },
  {
    key: 'axOffsuit',
    label: 'Ax offsuit',
    color: '#8FE4A9',
    holds: traits => traits.hasAce && !traits.isSuited && !traits.isPair,
  },
  {
    key: 'connectors',
    label: 'Suited connectors',
    color: '#A8A39A',
    holds: traits => traits.isSuited && traits.gap === 1,
  },
  { key: 'oneGappers', label: 'One-gappers', color: '#78736B', holds: traits => traits.isSuited && traits.gap === 2 },
] as const satisfies { key: string; label: string; color: string; holds: (traits: HandTraits) => boolean }[];

type HandTraits = ReturnType<typeof handClassTraits>;

/**
 * Expects the higher rank first, as in AKs. The other way round, gap would be negative and hasAce
 * would miss the ace.
 */
function handClassTraits(handClass: string) {
  const [first, second] = [...handClass].map(rank => RANKS.indexOf(rank)) as [number, number];
  const isPair = handClass.length === 2;
  return {
    isPair,
    isSuited: handClass.endsWith('s'),
    hasAce: !isPair && handClass.startsWith('A'),
    isBroadway: second >= RANKS.indexOf('T'),
    gap: first - second,
  };
}

const SHAPES = {
  polar: { name: 'Polar', tooltip: 'Strong hands + suited speculative — few middling offsuit broadways' },
  linear: { name: 'Linear', tooltip: 'Broadway-heavy with offsuit Ax — fewer suited connectors' },
  mixed: { name: 'Mixed', tooltip: 'Balanced mix of hand categories' },
};

/** What the hands are made of with which he took the line. Null when there are none. */
export function rangeShape(rows: HeroRangeRow[], countOf: (row: HeroRangeRow) => number) {
  const all = sumOf(rows, countOf);
  if (all === 0) return null;
  const categories = CATEGORIES.map(({ holds, ...category }) => {
    const held = rows.filter(({ handLabel }) => holds(handClassTraits(handLabel)));
    return { ...category, share: sumOf(held, countOf) / all };
  });
  // Built from the unfiltered categories, as shapeOf needs a number for each key, even 0.
  const share = Object.fromEntries(categories.map(({ key, share }) => [key, share])) as Record<
    (typeof CATEGORIES)[number]['key'],
    number
  >;
  return { categories: categories.filter(({ share }) => share > 0), ...SHAPES[shapeOf(share)] };
}

/**
 * AKs alone gives 1 + 0.9 speculative and 0 middling, so it is polar. AQo alone gives 1 + 1
 * middling and no connectors, so it is linear. 72o gives 0 for both and falls through to mixed.
 */
function shapeOf(share: Record<(typeof CATEGORIES)[number]['key'], number>): keyof typeof SHAPES {
  const speculative = share.connectors + Math.max(0, share.axSuited - 0.1);
  const middling = share.axOffsuit + Math.max(0, share.broadway - share.axSuited);
  if (speculative >= 0.1 && middling <= 0.06) return 'polar';
  return middling >= 0.08 && share.connectors <= 0.05 ? 'linear' : 'mixed';
}
