import { FULL_DECK } from '../poker/cards';
import { rankSeven } from '../poker/ranking';
import { handClassOfCombo, handGridNames } from '../poker/startingHands';

const CLASSES = handGridNames.length;

type Combo = { low: number; high: number; handClass: number };
const COMBOS: Combo[] = FULL_DECK.flatMap((one, low) =>
  FULL_DECK.slice(low + 1).map((other, i) => ({
    low,
    high: low + 1 + i,
    handClass: handGridNames.indexOf(handClassOfCombo(one + other)),
  })),
);

/**
 * How often each starting hand beats each other one when all five cards come, from 0 to 1: the first hand against all, then the
 * second. It is exact: of all boards that differ in their suits alone one is dealt, and counts for the others.
 */
export function preflopEquities(): Float64Array {
  const won = new Float64Array(CLASSES * CLASSES);
  for (const { board, weight } of boards()) addBoard(board, weight, won);
  const met = new Float64Array(CLASSES * CLASSES);
  for (const own of COMBOS) {
    for (const other of COMBOS) if (!shareCard(own, other)) met[own.handClass * CLASSES + other.handClass]! += 1;
  }
  const BOARDS_OF_TWO_HANDS = 1_712_304;
  return won.map((sum, place) => sum / met[place]! / BOARDS_OF_TWO_HANDS);
}

const shareCard = (a: Combo, b: Combo) => a.low === b.low || a.low === b.high || a.high === b.low || a.high === b.high;

/** A suit's cards are a number with a bit for each rank. The first suit has the largest. */
function* boards(): Generator<{ board: number[]; weight: number }> {
  for (let a = 0; a < 52; a++)
    for (let b = a + 1; b < 52; b++)
      for (let c = b + 1; c < 52; c++)
        for (let d = c + 1; d < 52; d++)
          for (let e = d + 1; e < 52; e++) {
            const board = [a, b, c, d, e];
            const suits = [0, 0, 0, 0];
            for (const card of board) suits[card & 3]! |= 1 << (card >> 2);
            if (suits.some((ranks, suit) => suit > 0 && ranks > suits[suit - 1]!)) continue;
            const alike = suits.map(ranks => suits.filter(other => other === ranks).length);
            // Orders that change nothing: as many as there are ways to swap equal suits.
            const swaps = alike.reduce((product, count, suit) => {
              const isFirst = suits.indexOf(suits[suit]!) === suit;
              return isFirst ? product * [1, 1, 2, 6, 24][count]! : product;
            }, 1);
            yield { board, weight: 24 / swaps };
          }
}

/** Each hand meets all weaker ones and half of the equal ones, save those that hold one of its cards. */
function addBoard([a, b, c, d, e]: number[], weight: number, won: Float64Array) {
  const isDead = (card: number) => card === a || card === b || card === c || card === d || card === e;
  const order: number[] = [];
  for (const [place, { low, high }] of COMBOS.entries()) {
    if (!isDead(low) && !isDead(high)) order.push(rankSeven(a!, b!, c!, d!, e!, low, high) * COMBOS.length + place);
  }
  const inOrder = Float64Array.from(order).sort();

  const weaker = new Float64Array(CLASSES);
  // `weaker` and `withCard` count each combo half before its equals are looked at and half afterwards: a tie is half a win.
  const withCard: number[][] = Array.from({ length: 52 }, () => []);
  const addHalves = (equals: Combo[]) => {
    for (const { low, high, handClass } of equals) {
      weaker[handClass]! += 0.5;
      withCard[low]!.push(handClass);
      withCard[high]!.push(handClass);
    }
  };
  for (let start = 0, end = 0; start < inOrder.length; start = end) {
    const strength = Math.floor(inOrder[start]! / COMBOS.length);
    const equals: Combo[] = [];
    while (end < inOrder.length && Math.floor(inOrder[end]! / COMBOS.length) === strength) {
      equals.push(COMBOS[inOrder[end++]! % COMBOS.length]!);
    }
    addHalves(equals);
    const counts = new Map<number, number>();
    for (const { low, high, handClass } of equals) {
      const row = handClass * CLASSES;
      counts.set(handClass, (counts.get(handClass) ?? 0) + 1);
      for (const other of withCard[low]!) won[row + other]! -= weight / 2;
      for (const other of withCard[high]!) won[row + other]! -= weight / 2;
      won[row + handClass]! += weight / 2; // the combo itself stands in both lists, and was taken off twice
    }
    for (const [handClass, count] of counts) {
      const row = handClass * CLASSES;
      for (let other = 0; other < CLASSES; other++) won[row + other]! += weight * count * weaker[other]!;
    }
    addHalves(equals);
  }
}
