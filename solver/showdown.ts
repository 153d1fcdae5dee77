import { rankSeven } from '../poker/ranking';
import type { BothHands, Hands } from './hands';

/** The hands of a player on a board, weakest first. Hands that hold one of its cards are left out. */
export type RankedHands = {
  count: number;
  /** The place of each in the range. */
  hand: Uint16Array;
  /** Where the sums of its cards stand: three numbers for each card code. */
  low: Uint8Array;
  high: Uint8Array;
  /** The same combo among the other's ranked hands, or their number. */
  twin: Uint16Array;
  /** How many of the other's hands it beats, and how many it at least ties. */
  beats: Uint16Array;
  ties: Uint16Array;
};
export type RankedBoard = Record<'oop' | 'ip', RankedHands>;

export function rankBoard(hands: BothHands, board: ArrayLike<number>): RankedBoard {
  const strengths = { oop: strengthsOn(hands.oop, board), ip: strengthsOn(hands.ip, board) };
  const sorted = { oop: weakestFirst(strengths.oop), ip: weakestFirst(strengths.ip) };
  const rank = (side: 'oop' | 'ip', other: 'oop' | 'ip') =>
    toRanked(hands[side], strengths[side], sorted[side], strengths[other], sorted[other]);
  return { oop: rank('oop', 'ip'), ip: rank('ip', 'oop') };
}

/** The strength of a hand that holds a card of the board. */
export const BLOCKED = -1;

/** While cards are still to come, all hands are equal. */
export function strengthsOn(hands: Hands, board: ArrayLike<number>): Int32Array {
  const [a, b, c, d, e] = [board[0]!, board[1]!, board[2]!, board[3]!, board[4]!];
  const isOnBoard = (card: number) => card === a || card === b || card === c || card === d || card === e;
  const isWhole = board.length === 5;
  const strengths = new Int32Array(hands.combos.length);
  for (let hand = 0; hand < strengths.length; hand++) {
    const [low, high] = [hands.low[hand]!, hands.high[hand]!];
    if (isOnBoard(low) || isOnBoard(high)) strengths[hand] = BLOCKED;
    else if (isWhole) strengths[hand] = rankSeven(a, b, c, d, e, low, high);
  }
  return strengths;
}

const TOTALS = 3 * 52;
const cardSums = new Float64Array(TOTALS + 3);

/**
 * Sets three ranges of the other player against every hand of this one, in one sweep over the sorted hands. `weights` has
 * three numbers for each of the other's ranked hands, and three zeros at its end. Of each range, `mass` gets how much a hand
 * can meet, `won` how much of that it beats, with half of what it ties.
 */
export function sweep(
  own: RankedHands,
  other: RankedHands,
  weights: Float64Array,
  won: Float64Array,
  mass: Float64Array,
) {
  const { count, low, high, twin, beats, ties } = own;
  const sums = cardSums.fill(0);
  let next = 0;
  for (let first = 0, end = 0; first < count; first = end) {
    const [weaker, notStronger] = [beats[first]!, ties[first]!];
    while (end < count && beats[end] === weaker && ties[end] === notStronger) end++;

    if (next < weaker) addWeights(sums, other, weights, next, weaker);
    next = weaker;
    const [a, b, c] = [sums[TOTALS]!, sums[TOTALS + 1]!, sums[TOTALS + 2]!];
    for (let i = first; i < end; i++) {
      const [l, h, o] = [low[i]!, high[i]!, 3 * i];
      won[o] = a - sums[l]! - sums[h]!;
      won[o + 1] = b - sums[l + 1]! - sums[h + 1]!;
      won[o + 2] = c - sums[l + 2]! - sums[h + 2]!;
    }
    if (notStronger === weaker) continue;

    addWeights(sums, other, weights, next, notStronger);
    next = notStronger;
    const [ta, tb, tc] = [sums[TOTALS]!, sums[TOTALS + 1]!, sums[TOTALS + 2]!];
    for (let i = first; i < end; i++) {
      const [l, h, o, w] = [low[i]!, high[i]!, 3 * i, 3 * twin[i]!];
      won[o] = (won[o]! + ta - sums[l]! - sums[h]! + weights[w]!) / 2;
      won[o + 1] = (won[o + 1]! + tb - sums[l + 1]! - sums[h + 1]! + weights[w + 1]!) / 2;
      won[o + 2] = (won[o + 2]! + tc - sums[l + 2]! - sums[h + 2]! + weights[w + 2]!) / 2;
    }
  }

  addWeights(sums, other, weights, next, other.count);
  const [a, b, c] = [sums[TOTALS]!, sums[TOTALS + 1]!, sums[TOTALS + 2]!];
  for (let i = 0; i < count; i++) {
    const [l, h, o, w] = [low[i]!, high[i]!, 3 * i, 3 * twin[i]!];
    mass[o] = a - sums[l]! - sums[h]! + weights[w]!;
    mass[o + 1] = b - sums[l + 1]! - sums[h + 1]! + weights[w + 1]!;
    mass[o + 2] = c - sums[l + 2]! - sums[h + 2]! + weights[w + 2]!;
  }
}

function addWeights(sums: Float64Array, { low, high }: RankedHands, weights: Float64Array, from: number, to: number) {
  let [a, b, c] = [sums[TOTALS]!, sums[TOTALS + 1]!, sums[TOTALS + 2]!];
  for (let i = from; i < to; i++) {
    const [l, h, w] = [low[i]!, high[i]!, 3 * i];
    const [wa, wb, wc] = [weights[w]!, weights[w + 1]!, weights[w + 2]!];
    a += wa;
    b += wb;
    c += wc;
    sums[l]! += wa;
    sums[l + 1]! += wb;
    sums[l + 2]! += wc;
    sums[h]! += wa;
    sums[h + 1]! += wb;
    sums[h + 2]! += wc;
  }
  sums[TOTALS] = a;
  sums[TOTALS + 1] = b;
  sums[TOTALS + 2] = c;
}

/** The places of all hands that are not blocked. */
function weakestFirst(strengths: Int32Array): Uint16Array {
  const PLACES = 2048; // a range has 1326 combos at most
  const keys = Float64Array.from(strengths, (strength, hand) => strength * PLACES + hand).sort();
  const blocked = strengths.reduce((count, strength) => count + (strength === BLOCKED ? 1 : 0), 0);
  return Uint16Array.from(keys.subarray(blocked), key => key % PLACES);
}

function toRanked(
  { low, high, twin }: Hands,
  strengths: Int32Array,
  hand: Uint16Array,
  otherStrengths: Int32Array,
  others: Uint16Array,
): RankedHands {
  const rankOfOther = new Uint16Array(otherStrengths.length + 1).fill(others.length);
  for (let i = 0; i < others.length; i++) rankOfOther[others[i]!] = i;

  const beats = new Uint16Array(hand.length);
  const ties = new Uint16Array(hand.length);
  let [weaker, notStronger] = [0, 0];
  for (let i = 0; i < hand.length; i++) {
    const strength = strengths[hand[i]!]!;
    while (weaker < others.length && otherStrengths[others[weaker]!]! < strength) weaker++;
    while (notStronger < others.length && otherStrengths[others[notStronger]!]! <= strength) notStronger++;
    beats[i] = weaker;
    ties[i] = notStronger;
  }
  return {
    count: hand.length,
    hand,
    low: Uint8Array.from(hand, place => 3 * low[place]!),
    high: Uint8Array.from(hand, place => 3 * high[place]!),
    twin: Uint16Array.from(hand, place => rankOfOther[twin[place]!]!),
    beats,
    ties,
  };
}
