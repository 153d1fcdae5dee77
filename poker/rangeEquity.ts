import { type Card, cardCode, normalizeCard } from './cards';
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
  const [own, others] = [strengthTable(hero, board, runouts), strengthTable(villain, board, runouts)];
  const [won, met] = [new Float64Array(hero.length), new Float64Array(hero.length)];
  const [lost, faced] = [new Float64Array(villain.length), new Float64Array(villain.length)];
  let [points, total] = [0, 0];
  for (let h = 0; h < hero.length; h++) {
    for (let v = 0; v < villain.length; v++) {
      const share = shareWon(own, h, others, v);
      if (share < 0) continue;
      const [heroWeight, villainWeight] = [hero[h]!.weight, villain[v]!.weight];
      points += heroWeight * villainWeight * share;
      total += heroWeight * villainWeight;
      won[h]! += villainWeight * share;
      met[h]! += villainWeight;
      lost[v]! += heroWeight * (1 - share);
      faced[v]! += heroWeight;
    }
  }
  if (total === 0) return null;
  const byCombo = (range: readonly WeightedCombo[], sums: Float64Array, weights: Float64Array) =>
    new Map(range.flatMap(({ combo }, i) => (weights[i] ? [[combo, sums[i]! / weights[i]!] as const] : [])));
  return { equity: points / total, hero: byCombo(hero, won, met), villain: byCombo(villain, lost, faced) };
}

/** What one combo wins against a range, and how much that is when a certain card comes next. */
export type ComboEquity = { equity: number; byNextCard: Map<number, number> };

/** Exact: every way to complete the board counts. Null when the range has no combo left. */
export function comboEquityVsRange(
  combo: string,
  range: readonly WeightedCombo[],
  board: readonly Card[],
): ComboEquity | null {
  const runouts = enumerateRunouts(board);
  const dead = [combo.slice(0, 2), combo.slice(2), ...board].map(normalizeCard);
  const villain = range.filter(
    ({ combo: other, weight }) => weight > 0 && !dead.includes(other.slice(0, 2)) && !dead.includes(other.slice(2)),
  );
  const [own, others] = [strengthTable([{ combo, weight: 1 }], board, runouts), strengthTable(villain, board, runouts)];
  const sums = { points: 0, weight: 0, cardPoints: new Float64Array(52), cardWeights: new Float64Array(52) };
  const [cardScores, cardCounts] = [new Float64Array(52), new Float64Array(52)];

  villain.forEach(({ weight }, v) => {
    cardScores.fill(0);
    cardCounts.fill(0);
    let [score, count] = [0, 0];
    runouts.forEach((runout, r) => {
      const [mine, theirs] = [own.strengths[r]!, others.strengths[v * runouts.length + r]!];
      if (mine < 0 || theirs < 0) return;
      const result = mine > theirs ? 1 : mine === theirs ? 0.5 : 0;
      score += result;
      count++;
      for (const card of runout) {
        cardScores[card]! += result;
        cardCounts[card]!++;
      }
    });
    if (count === 0) return;
    sums.points += (weight * score) / count;
    sums.weight += weight;
    for (let card = 0; card < 52; card++) {
      if (!cardCounts[card]) continue;
      sums.cardPoints[card]! += (weight * cardScores[card]!) / cardCounts[card]!;
      sums.cardWeights[card]! += weight;
    }
  });
  if (sums.weight === 0) return null;
  const nextCards = DECK.map(cardCode).filter(card => sums.cardWeights[card]! > 0);
  return {
    equity: sums.points / sums.weight,
    byNextCard: new Map(nextCards.map(card => [card, sums.cardPoints[card]! / sums.cardWeights[card]!])),
  };
}

/** A row for each combo and a column for each runout; -1 where a card would be there twice. */
type StrengthTable = { strengths: Int32Array; runouts: number; cards: [number, number][] };

function strengthTable(
  range: readonly WeightedCombo[],
  board: readonly Card[],
  runouts: readonly Runout[],
): StrengthTable {
  const cards = range.map(({ combo }): [number, number] => [cardCode(combo.slice(0, 2)), cardCode(combo.slice(2))]);
  const boards = runouts.map(runout => [...board.map(cardCode), ...runout] as [number, number, number, number, number]);
  const strengths = new Int32Array(range.length * runouts.length);
  let place = 0;
  for (const [a, b] of cards) {
    for (const [c, d, e, f, g] of boards) {
      const isTaken = a === c || a === d || a === e || a === f || a === g || b === c || b === d || b === e || b === f;
      strengths[place++] = isTaken || b === g ? -1 : rankSeven(a, b, c, d, e, f, g);
    }
  }
  return { strengths, runouts: runouts.length, cards };
}

/** How much of the pot one combo wins from another on average, or -1 when the two can't meet. Runs for every pair of combos. */
function shareWon(own: StrengthTable, h: number, others: StrengthTable, v: number): number {
  const [cards, otherCards] = [own.cards[h]!, others.cards[v]!];
  if (cards[0] === otherCards[0] || cards[0] === otherCards[1]) return -1;
  if (cards[1] === otherCards[0] || cards[1] === otherCards[1]) return -1;
  const { strengths, runouts } = own;
  const otherStrengths = others.strengths;
  const end = (h + 1) * runouts;
  let score = 0;
  let count = 0;
  for (let i = end - runouts, j = v * runouts; i < end; i++, j++) {
    const mine = strengths[i]!;
    const theirs = otherStrengths[j]!;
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
