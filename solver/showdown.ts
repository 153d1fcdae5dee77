import { rankSeven } from '../poker/ranking';
import type { BothHands, Hands } from './hands';

/**
 * What a board makes of the hands of both players, as the kernel reads it: a table for each of them, that of the player who acts
 * first in front. All numbers take two bytes.
 * - The header counts the hands and their groups. Two more are free.
 * - Each hand that the board leaves, weakest first: where the sums of its two cards stand, where the weight of the same combo
 *   stands among those of the other, and its place in a list by hand.
 * - Each group of hands that beat the same: where it ends, where those of the other end that it beats, and those that it ties.
 */
export function writeTables(memory: ArrayBufferLike, at: number, hands: BothHands, board: ArrayLike<number>) {
  const oop = rankHands(hands.oop, board);
  const ip = rankHands(hands.ip, board);
  writeTable(new Uint16Array(memory, at), hands.oop, oop, ip);
  writeTable(new Uint16Array(memory, at + bytesOfTable(hands.oop)), hands.ip, ip, oop);
}

export const bytesOfTables = ({ oop, ip }: BothHands) => bytesOfTable(oop) + bytesOfTable(ip);

const [HEADER, HAND, GROUP] = [4, 4, 4];
const HAND_BYTES = 2 * HAND;
const SUM_BYTES = 16; // one of four bytes for each line of play
const bytesOfTable = ({ combos }: Hands) => 2 * (HEADER + (HAND + GROUP) * combos.length);

type Ranking = {
  strengths: Int32Array;
  /** The places of all hands that are not blocked, weakest first. */
  order: Uint16Array;
};

function writeTable(table: Uint16Array, { low, high, twin }: Hands, own: Ranking, other: Ranking) {
  const others = other.order.length;
  const rankOfOther = new Uint16Array(other.strengths.length + 1).fill(others);
  for (let i = 0; i < others; i++) rankOfOther[other.order[i]!] = i;

  const count = own.order.length;
  const firstGroup = HEADER + HAND * count;
  let group = firstGroup - GROUP;
  let [weaker, notStronger] = [0, 0];
  for (let i = 0; i < count; i++) {
    const hand = own.order[i]!;
    const at = HEADER + HAND * i;
    table[at] = SUM_BYTES * low[hand]!;
    table[at + 1] = SUM_BYTES * high[hand]!;
    table[at + 2] = SUM_BYTES * rankOfOther[twin[hand]!]!;
    table[at + 3] = Float32Array.BYTES_PER_ELEMENT * hand;

    const strength = own.strengths[hand]!;
    const [weakerBefore, notStrongerBefore] = [weaker, notStronger];
    while (weaker < others && other.strengths[other.order[weaker]!]! < strength) weaker++;
    while (notStronger < others && other.strengths[other.order[notStronger]!]! <= strength) notStronger++;
    if (i === 0 || weaker !== weakerBefore || notStronger !== notStrongerBefore) group += GROUP;
    table[group] = HAND_BYTES * (i + 1);
    table[group + 1] = HAND_BYTES * weaker;
    table[group + 2] = HAND_BYTES * notStronger;
  }
  table[0] = count;
  table[1] = (group + GROUP - firstGroup) / GROUP;
}

function rankHands(hands: Hands, board: ArrayLike<number>): Ranking {
  const PLACES = 2048; // a range has 1326 combos at most
  const strengths = strengthsOn(hands, board);
  const keys = Float64Array.from(strengths, (strength, hand) => strength * PLACES + hand).sort();
  const blocked = strengths.reduce((count, strength) => count + (strength === BLOCKED ? 1 : 0), 0);
  return { strengths, order: Uint16Array.from(keys.subarray(blocked), key => key % PLACES) };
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
