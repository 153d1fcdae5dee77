import { sumOf } from '../figures/sums';
import { type Card, normalizeCard } from './cards';
import { rangeVsRangeEquity } from './rangeEquity';
import { remember } from './remember';
import type { WeightedCombo } from './weightedCombos';

/** One point of a range that is sorted from its best hand to its worst. */
export type EquityPoint = { eq: number; combo: string };
export type RangeTextEquity = {
  equity: number;
  hero: EquityPoint[];
  villain: EquityPoint[];
  /** Rounded to four decimals. */
  byCombo: { hero: Record<string, number>; villain: Record<string, number> };
};

const CURVE_POINTS = 60;
const RESULTS_REMEMBERED = 300;
const RANGES_REMEMBERED = 64;

const results = new Map<string, RangeTextEquity | null>();
const ranges = new Map<string, WeightedCombo[]>();

/** The equity of two weighted range texts. No combo may hold a card of the board. Null when they can't meet. */
export function rangeEquity(hero: string, villain: string, board: readonly Card[] | string): RangeTextEquity | null {
  const cards = parseBoardCards(board);
  return remember(results, RESULTS_REMEMBERED, `${hero}|${villain}|${cards.join('')}`, () =>
    equityOfRanges(parseWeightedRange(hero), parseWeightedRange(villain), cards),
  );
}

/** The same for ranges that are at hand. */
export function equityOfRanges(
  hero: WeightedCombo[],
  villain: WeightedCombo[],
  board: readonly Card[],
): RangeTextEquity | null {
  const result = rangeVsRangeEquity(hero, villain, board);
  return (
    result && {
      equity: result.equity,
      hero: equityCurve(withEquity(hero, result.hero)),
      villain: equityCurve(withEquity(villain, result.villain)),
      byCombo: { hero: rounded(result.hero), villain: rounded(result.villain) },
    }
  );
}

type ComboEquity = { combo: string; eq: number; w: number };

/** Points that share a range evenly by weight, the best first. */
export function equityCurve(entries: readonly ComboEquity[], points = CURVE_POINTS): EquityPoint[] {
  const sorted = entries.toSorted((a, b) => b.eq - a.eq);
  const total = sumOf(sorted, ({ w }) => w);
  if (total === 0) return [];
  let [place, passed] = [0, 0];
  return Array.from({ length: points }, (_, point) => {
    const target = ((point + 0.5) / points) * total;
    while (place < sorted.length - 1 && passed + sorted[place]!.w < target) passed += sorted[place++]!.w;
    const { eq, combo } = sorted[place]!;
    return { eq, combo };
  });
}

const ENTRY = /^((?:[2-9TJQKA][cdhs]){2}):(\d+(?:\.\d*)?(?:e[+-]?\d+)?|\.\d+(?:e[+-]?\d+)?)$/i;

/** The solver's own form, "AhKh:0.5,QsQd:1", to the letter: an entry with a blank or without a weight is lost. */
export const parseWeightedRange = (text: string): WeightedCombo[] =>
  remember(ranges, RANGES_REMEMBERED, text, () =>
    text.split(',').flatMap(entry => {
      const [, combo, weight] = ENTRY.exec(entry) ?? [];
      if (!combo || !(Number(weight) > 0)) return [];
      return [{ combo: normalizeCard(combo.slice(0, 2)) + normalizeCard(combo.slice(2)), weight: Number(weight) }];
    }),
  );

/** Takes a list, or a text that has cards in it. */
export function parseBoardCards(board: readonly Card[] | string): Card[] {
  const cards = typeof board === 'string' ? (board.match(/[2-9TJQKA][cdhs]/gi) ?? []) : board;
  return cards.map(normalizeCard);
}

const withEquity = (range: WeightedCombo[], equities: Map<string, number>): ComboEquity[] =>
  range.flatMap(({ combo, weight: w }) => (equities.has(combo) ? [{ combo, eq: equities.get(combo)!, w }] : []));

const rounded = (equities: Map<string, number>) =>
  Object.fromEntries([...equities].map(([combo, eq]) => [combo, Math.round(eq * 10_000) / 10_000]));
