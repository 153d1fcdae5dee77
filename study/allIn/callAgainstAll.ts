import { sumOf } from '../../figures/sums';
import { cardCode } from '../../poker/cards';
import type { ClassWeights } from '../../poker/rangeText';
import { rankSeven } from '../../poker/ranking';
import { handGridNames, liveCombosOfClass } from '../../poker/startingHands';

/** A call of an all-in that more than one opponent may meet. */
export type SharedPot = {
  callBb: number;
  /** What the player has in the pot then. */
  ownBb: number;
  antesBb: number;
  /** The bets of those who are out. */
  deadBb: number[];
};
export type MetOpponent = {
  range: ClassWeights;
  /** What he has in the pot at the end, and what he leaves there when he folds. */
  totalBb: number;
  inFrontBb: number;
  /** With what he goes on. Null for who is in for good. */
  goesOnWith: ClassWeights | null;
};

const SAMPLES = 20_000;
type Combo = readonly [low: number, high: number];
const COMBOS: Combo[][] = handGridNames.map(name =>
  liveCombosOfClass(name, []).map(combo => [cardCode(combo.slice(0, 2)), cardCode(combo.slice(2))]),
);

/**
 * What a call wins more than a fold with each of the 169 starting hands, in big blinds. Each part of the pot goes to the best hand among
 * those who have paid for it. Cards are dealt to all opponents and to the board, always the same ones, and every starting hand is
 * tried against them.
 */
export function callAgainstAll({ callBb, ownBb, antesBb, deadBb }: SharedPot, opponents: MetOpponent[]): number[] {
  const below = drawNumbers();
  const ranges = opponents.map(({ range }) => dealtFrom(range));
  const won = new Float64Array(handGridNames.length);
  const met = new Float64Array(handGridNames.length);
  const isUsed = new Uint8Array(52);
  const board = [0, 0, 0, 0, 0];
  for (let sample = 0; sample < SAMPLES; sample++) {
    isUsed.fill(0);
    const hands = ranges.map(range => range(below));
    if (!hands.every(({ combo }) => take(combo))) continue; // two of them can't hold this together
    for (let place = 0; place < board.length; ) {
      const card = Math.floor(below(52));
      if (isUsed[card]) continue;
      isUsed[card] = 1;
      board[place++] = card;
    }
    const parts = partsOfPot(hands);
    const place = Math.floor(below(12));
    for (let hand = 0; hand < won.length; hand++) {
      const combos = COMBOS[hand]!;
      const [low, high] = combos[place % combos.length]!;
      if (isUsed[low] || isUsed[high]) continue;
      met[hand]! += 1;
      const own = strengthOf(low, high);
      for (const { sizeBb, best, winners } of parts) {
        if (own > best) won[hand]! += sizeBb;
        else if (own === best) won[hand]! += sizeBb / (winners + 1);
      }
    }
  }
  return Array.from(won, (sumBb, hand) => (met[hand]! > 0 ? sumBb / met[hand]! - callBb : 0));

  function take([low, high]: Combo): boolean {
    if (isUsed[low] || isUsed[high]) return false;
    isUsed[low] = isUsed[high] = 1;
    return true;
  }

  function strengthOf(low: number, high: number) {
    return rankSeven(board[0]!, board[1]!, board[2]!, board[3]!, board[4]!, low, high);
  }

  /** One for each size of stack, each with the best hand that the others have for it. */
  function partsOfPot(hands: Dealt[]) {
    const bets = opponents.map(({ totalBb, inFrontBb, goesOnWith }, place) => {
      const { handClass, combo } = hands[place]!;
      const isIn = !goesOnWith || Boolean(goesOnWith[handClass]);
      return { bb: Math.min(ownBb, isIn ? totalBb : inFrontBb), strength: isIn ? strengthOf(...combo) : 0 };
    });
    const tops = new Set([...bets.flatMap(({ bb, strength }) => (strength > 0 ? [bb] : [])), ownBb]);
    let bottom = 0;
    return [...tops]
      .sort((a, b) => a - b)
      .map(top => {
        const paid = (bb: number) => Math.max(0, Math.min(bb, top) - bottom);
        const others = bets.filter(({ bb }) => bb >= top);
        const best = others.reduce((most, { strength }) => Math.max(most, strength), 0);
        const sizeBb =
          (bottom === 0 ? antesBb : 0) + paid(ownBb) + sumOf(bets, ({ bb }) => paid(bb)) + sumOf(deadBb, paid);
        bottom = top;
        return { sizeBb, best, winners: others.filter(({ strength }) => strength === best).length };
      });
  }
}

type Dealt = { handClass: string; combo: Combo };

/** Deals from a range, each hand as often as it is held. */
function dealtFrom(range: ClassWeights): (below: (limit: number) => number) => Dealt {
  let sum = 0;
  const dealt = handGridNames.flatMap((handClass, place) =>
    COMBOS[place]!.map(combo => {
      sum += range[handClass] ?? 0;
      return { handClass, combo, upTo: sum };
    }),
  );
  return below => {
    const drawn = below(sum);
    let [from, to] = [0, dealt.length - 1];
    while (from < to) {
      const middle = (from + to) >> 1;
      if (dealt[middle]!.upTo > drawn) to = middle;
      else from = middle + 1;
    }
    return dealt[from]!;
  };
}

/** Always the same row of numbers, so that an answer stays what it was. */
function drawNumbers(): (limit: number) => number {
  let state = 1;
  return limit => {
    state = (state + 0x6d2b79f5) | 0;
    let bits = Math.imul(state ^ (state >>> 15), state | 1);
    bits ^= bits + Math.imul(bits ^ (bits >>> 7), bits | 61);
    return (((bits ^ (bits >>> 14)) >>> 0) / 2 ** 32) * limit;
  };
}
