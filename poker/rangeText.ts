import { GRID_RANKS } from './startingHands';

/**
 * Ranges of starting hands as people write them: "AA-66,AKs-A2s,[50.0]55,K8s[/50.0]". What stands in brackets is played that
 * often, in percent. Unreadable pieces stay as they are and name no hand of the grid.
 */
export type RangeEntry = { combo: string; weight: number };

/** How often each starting hand is played, from 0 to 1. */
export type ClassWeights = Record<string, number>;

const WEIGHTED_BLOCK = /\[([\d.]+)\](.*?)\[\/([\d.]+)\]/g;

export const rangeTextToWeights = (text: string | null | undefined): ClassWeights =>
  Object.fromEntries(parseRangeNotation(text ?? '').map(({ combo, weight }) => [combo, weight]));

/** Weighted hands come first, so that a hand that is also always played counts in full. */
export function parseRangeNotation(text: string): RangeEntry[] {
  const blocks = [...text.matchAll(WEIGHTED_BLOCK)]
    .filter(([, opening, , closing]) => opening === closing)
    .map(([, percent, hands]) => ({ hands: hands!, weight: Number(percent) / 100 }));
  const groups = [...blocks, { hands: text.replace(WEIGHTED_BLOCK, ''), weight: 1 }];
  return groups.flatMap(({ hands, weight }) =>
    hands
      .split(',')
      .map(token => token.trim())
      .filter(token => token !== '')
      .flatMap(token => expandRangeToken(token, weight)),
  );
}

/** "AKs-AJs" gives AJs, AQs and AKs; a single hand gives itself. */
export function expandRangeToken(token: string, weight: number): RangeEntry[] {
  if (!token.includes('-')) return [{ combo: token, weight }];
  const [upper = '', lower = ''] = token.split('-');
  const suffix = ['s', 'o'].find(kind => upper.endsWith(kind) || lower.endsWith(kind)) ?? '';
  return classesBetween(upper, lower).map(ranks => ({ combo: ranks + suffix, weight }));
}

/** The ranks of each hand, ascending. */
function classesBetween(upper: string, lower: string): string[] {
  const [highTop, highSecond] = [upper[0]!, upper[1]!];
  const [lowTop, lowSecond] = [lower[0]!, lower[1]!];
  const isPair = (hand: string) => hand.length === 2 && hand[0] === hand[1];
  if (isPair(upper) && isPair(lower)) return ranksBetween(lowTop, highTop).map(rank => rank + rank);
  if (highTop === lowTop) return ranksBetween(lowSecond, highSecond).map(rank => highTop + rank);
  return ranksBetween(lowTop, highTop).flatMap(top => {
    const from = top === highTop ? highSecond : '2';
    const to = top === lowTop ? lowSecond : rankBelow(top);
    return ranksBetween(from, to).map(rank => top + rank);
  });
}

const ASCENDING = GRID_RANKS.toReversed();
const ranksBetween = (from: string, to: string) => ASCENDING.slice(ASCENDING.indexOf(from), ASCENDING.indexOf(to) + 1);
const rankBelow = (rank: string) => ASCENDING[ASCENDING.indexOf(rank) - 1] ?? '';

/** The hands that are played at least half of the time, as people write them: "AA-66, AKs-A2s, KQo". */
export function writeRange(range: ClassWeights): string {
  const isIn = (handClass: string) => (range[handClass] ?? 0) >= 0.5;
  const pairs = GRID_RANKS.map(rank => rank + rank);
  const rows = [...GRID_RANKS].flatMap((top, place) =>
    ['s', 'o'].map(kind => [...GRID_RANKS].slice(place + 1).map(second => top + second + kind)),
  );
  const [suited, offsuit] = ['s', 'o'].map(kind => rows.filter(([first]) => first?.endsWith(kind)));
  return [[...pairs], ...suited!, ...offsuit!].flatMap(row => runsOf(row, isIn)).join(', ');
}

function runsOf(row: readonly string[], isIn: (handClass: string) => boolean): string[] {
  const runs: string[][] = [];
  row.forEach((handClass, place) => {
    if (!isIn(handClass)) return;
    if (place > 0 && isIn(row[place - 1]!)) runs.at(-1)!.push(handClass);
    else runs.push([handClass]);
  });
  return runs.map(run => (run.length > 1 ? `${run[0]}-${run.at(-1)}` : run[0]!));
}
