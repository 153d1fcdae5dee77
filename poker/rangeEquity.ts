import { type Card, cardCode, normalizeCard } from './cards';
import { type EquitySums, type MatchSums, type RangeMatch, sweepRanges } from './equitySweep';
import { clamp01 } from './numberFormats';
import { rankSeven } from './ranking';
import { GRID_RANKS } from './startingHands';
import type { WeightedCombo } from './weightedCombos';

/** Cards that complete a board: two of them, one or none, by their codes. */
export type Runout = readonly number[];

/** Enough for a range against a range on the flop; turn and river have fewer and are exact. */
export const SAMPLED_RUNOUTS = 60;

/** Deuce first, and spades first within a rank. */
const DECK = GRID_RANKS.toReversed().flatMap(rank => [...'shdc'].map(suit => rank + suit));

/** Every way to complete a board or, beyond the limit, always the same sample of them. */
export function enumerateRunouts(board: readonly Card[], limit = Number.POSITIVE_INFINITY): Runout[] {
  const known = board.map(normalizeCard);
  const deck = DECK.filter(card => !known.includes(card)).map(cardCode);
  const all: Runout[] =
    known.length >= 5
      ? [[]]
      : known.length === 4
        ? deck.map(card => [card])
        : deck.flatMap((card, i) => deck.slice(i + 1).map(other => [card, other]));
  return all.length <= limit ? all : shuffled(all, known.join('')).slice(0, limit);
}

/** The equity of one range against another, from 0 to 1, and of each combo in them. Null when no two of them can meet. */
export type RangeEquity = { equity: number; hero: Map<string, number>; villain: Map<string, number> };

/** No combo may hold a card of the board. */
export function rangeVsRangeEquity(
  hero: readonly WeightedCombo[],
  villain: readonly WeightedCombo[],
  board: readonly Card[],
  runouts = enumerateRunouts(board, SAMPLED_RUNOUTS),
): RangeEquity | null {
  const { match, placeOf } = matchRanges(hero, villain, board, runouts);
  const sums = (runouts.length <= SAMPLED_RUNOUTS && sweepRanges(match, runouts)) || comparePairs(match);
  let [points, total] = [0, 0];
  for (const [place, weight] of match.hero.entries()) {
    points += weight * sums.hero.won[place]!;
    total += weight * sums.hero.met[place]!;
  }
  if (total === 0) return null;
  const byCombo = (range: readonly WeightedCombo[], { won, met }: EquitySums) => {
    const shareOf = (place: number) => clamp01(won[place]! / met[place]!); // rounding may lead a hair beyond
    return new Map(
      range.flatMap(({ combo }) => (met[placeOf(combo)] ? [[combo, shareOf(placeOf(combo))] as const] : [])),
    );
  };
  return { equity: clamp01(points / total), hero: byCombo(hero, sums.hero), villain: byCombo(villain, sums.villain) };
}

/** Brings two ranges together. Most combos are in both, and each is ranked once. */
export function matchRanges(
  hero: readonly WeightedCombo[],
  villain: readonly WeightedCombo[],
  board: readonly Card[],
  runouts: readonly Runout[],
) {
  const places = new Map<number, number>();
  const keyOf = (combo: string) => {
    const [a, b] = [cardCode(combo.slice(0, 2)), cardCode(combo.slice(2))];
    return a < b ? a * 52 + b : b * 52 + a;
  };
  const ranges = [hero, villain].map(range => range.map(({ combo }) => keyOf(combo)));
  for (const key of ranges.flat()) if (!places.has(key)) places.set(key, places.size);
  const keys = [...places.keys()];
  const weightsOf = (range: readonly WeightedCombo[], own: number[]) => {
    const weights = new Float64Array(keys.length);
    for (const [i, { weight }] of range.entries()) weights[places.get(own[i]!)!]! += weight;
    return weights;
  };
  const low = Uint8Array.from(keys, key => Math.floor(key / 52));
  const high = Uint8Array.from(keys, key => key % 52);
  const match: RangeMatch = {
    low,
    high,
    hero: weightsOf(hero, ranges[0]!),
    villain: weightsOf(villain, ranges[1]!),
    strengths: strengthTable(low, high, board, runouts),
  };
  return { match, placeOf: (combo: string) => places.get(keyOf(combo))! };
}

/** The same sums as those of the sweep, pair by pair: for any runouts, and slower. */
export function comparePairs({ low, high, hero, villain, strengths }: RangeMatch): MatchSums {
  const noSums = (): EquitySums => ({ won: new Float64Array(low.length), met: new Float64Array(low.length) });
  const sums = { hero: noSums(), villain: noSums() };
  const runouts = strengths.length / low.length;
  for (let h = 0; h < low.length; h++) {
    for (let v = 0; v < low.length; v++) {
      if (hero[h] === 0 || villain[v] === 0) continue;
      if (low[h] === low[v] || low[h] === high[v] || high[h] === low[v] || high[h] === high[v]) continue;
      const share = shareWon(strengths, h * runouts, v * runouts, runouts);
      if (share < 0) continue;
      sums.hero.won[h]! += villain[v]! * share;
      sums.hero.met[h]! += villain[v]!;
      sums.villain.won[v]! += hero[h]! * (1 - share);
      sums.villain.met[v]! += hero[h]!;
    }
  }
  return sums;
}

/** What one combo wins against a range, and how much that is when a certain card comes next. */
export type ComboEquity = { equity: number; byNextCard: Map<number, number> };

/** Exact: every way to complete the board counts. Null when the range has no combo left. */
export function comboEquityVsRange(
  combo: string,
  range: readonly WeightedCombo[],
  board: readonly Card[],
): ComboEquity | null {
  const dead = [combo.slice(0, 2), combo.slice(2), ...board].map(normalizeCard);
  const others = range.filter(
    ({ combo: other, weight }) => weight > 0 && !dead.includes(other.slice(0, 2)) && !dead.includes(other.slice(2)),
  );
  return sumEquities(
    equityTable(
      combo,
      others.map(other => other.combo),
      board,
    ),
    others.map(({ weight }) => weight),
  );
}

/** What one combo wins against each of some others: in all, and in a row of 52 when a certain card comes next. */
export type EquityTable = { equities: Float64Array; byNextCard: Float64Array };

/** No card may be there twice. Where a card can't come next, its place holds no number. */
export function equityTable(combo: string, others: readonly string[], board: readonly Card[]): EquityTable {
  const runouts = enumerateRunouts(board);
  const cardsOf = (place: 0 | 2) =>
    Uint8Array.from([combo, ...others], cards => cardCode(cards.slice(place, place + 2)));
  const strengths = strengthTable(cardsOf(0), cardsOf(2), board, runouts);
  const table = { equities: new Float64Array(others.length), byNextCard: new Float64Array(52 * others.length) };
  // Beyond the cards of a runout, a row has room for those that it lacks.
  const [firsts, seconds] = [0, 1].map(place => Uint8Array.from(runouts, runout => runout[place] ?? 52)) as [
    Uint8Array,
    Uint8Array,
  ];
  const [scores, counts] = [new Float64Array(53), new Float64Array(53)];
  for (let i = 0; i < others.length; i++) {
    scores.fill(0);
    counts.fill(0);
    let [score, count] = [0, 0];
    for (let own = 0, other = (i + 1) * runouts.length; own < runouts.length; own++, other++) {
      const [mine, theirs] = [strengths[own]!, strengths[other]!];
      if ((mine | theirs) < 0) continue;
      const result = mine > theirs ? 1 : mine === theirs ? 0.5 : 0;
      score += result;
      count++;
      scores[firsts[own]!]! += result;
      counts[firsts[own]!]!++;
      scores[seconds[own]!]! += result;
      counts[seconds[own]!]!++;
    }
    table.equities[i] = score / count;
    for (let card = 0; card < 52; card++) table.byNextCard[52 * i + card] = scores[card]! / counts[card]!;
  }
  return table;
}

/** The equity against all of a table's combos, or against those that have a weight. */
export function sumEquities({ equities, byNextCard }: EquityTable, weights: ArrayLike<number>): ComboEquity | null {
  let [points, total] = [0, 0];
  const [cardPoints, cardWeights] = [new Float64Array(52), new Float64Array(52)];
  for (let i = 0; i < equities.length; i++) {
    const weight = weights[i]!;
    if (weight === 0) continue;
    points += weight * equities[i]!;
    total += weight;
    for (let card = 0; card < 52; card++) {
      const equity = byNextCard[52 * i + card]!;
      if (Number.isNaN(equity)) continue;
      cardPoints[card]! += weight * equity;
      cardWeights[card]! += weight;
    }
  }
  if (total === 0) return null;
  const nextCards = DECK.map(cardCode).filter(card => cardWeights[card]! > 0);
  return {
    equity: points / total,
    byNextCard: new Map(nextCards.map(card => [card, cardPoints[card]! / cardWeights[card]!])),
  };
}

/** A row for each combo and a column for each runout; -1 where a card would be there twice. */
function strengthTable(low: Uint8Array, high: Uint8Array, board: readonly Card[], runouts: readonly Runout[]) {
  const dealt = board.map(cardCode);
  const boards = runouts.map(runout => [...dealt, ...runout] as [number, number, number, number, number]);
  const strengths = new Int32Array(low.length * runouts.length);
  let place = 0;
  for (let i = 0; i < low.length; i++) {
    const [a, b] = [low[i]!, high[i]!];
    for (const [c, d, e, f, g] of boards) {
      const isTaken = a === c || a === d || a === e || a === f || a === g || b === c || b === d || b === e || b === f;
      strengths[place++] = isTaken || b === g ? -1 : rankSeven(a, b, c, d, e, f, g);
    }
  }
  return strengths;
}

/** How much of the pot one combo wins from another on average, or -1 when no runout is left for the two. */
function shareWon(strengths: Int32Array, own: number, others: number, runouts: number): number {
  let score = 0;
  let count = 0;
  for (let i = 0; i < runouts; i++) {
    const mine = strengths[own + i]!;
    const theirs = strengths[others + i]!;
    if ((mine | theirs) < 0) continue;
    score += mine > theirs ? 2 : mine === theirs ? 1 : 0;
    count += 2;
  }
  return count === 0 ? -1 : score / count;
}

/** The text decides the order, so a board always has the same sample. */
function shuffled<Item>(items: readonly Item[], text: string): Item[] {
  let seed = 7;
  for (let i = 0; i < text.length; i++) seed = (Math.imul(seed, 31) + text.charCodeAt(i)) >>> 0;
  seed ||= 1;
  const order = [...items];
  for (let i = order.length - 1; i > 0; i--) {
    seed = (Math.imul(seed, 1664525) + 1013904223) >>> 0;
    const other = Math.floor((seed / 2 ** 32) * (i + 1));
    [order[i], order[other]] = [order[other]!, order[i]!];
  }
  return order;
}
