import type { Card } from '../../../poker/cards';
import { rankSeven } from '../../../poker/ranking';

/**
 * The cards to draw from, always in this order: the same seed must give the same boards for ever. A card's place here is no
 * code of the ranking, whose suits stand in another order.
 */
const DECK: Card[] = [...'23456789TJQKA'].flatMap(rank => [...'shdc'].map(suit => rank + suit));
const CODES = new Map(DECK.map((card, place) => [card, (place & ~3) | 'cdhs'.indexOf(card[1]!)]));

const BOARD_CARDS = 5;
const RUNS = 10_000;

/**
 * The hero's share of the pot against known hands, from 0 to 1, over boards that are drawn by chance. Null for cards that are
 * wrong or stand there twice.
 */
export function simulateAllInEquity(
  hero: Card[],
  opponents: Card[][],
  board: Card[],
  seed: number,
  runs = RUNS,
): number | null {
  const hands = [hero, ...opponents];
  const known = [...hands.flat(), ...board].map(card => CODES.get(card));
  const isWhole = opponents.length > 0 && hands.every(hand => hand.length === 2) && board.length <= BOARD_CARDS;
  if (!isWhole || known.includes(undefined) || new Set(known).size < known.length) return null;

  const codesOf = (cards: Card[]) => cards.map(card => CODES.get(card)!);
  const left = Uint8Array.from(codesOf(DECK).filter(code => !known.includes(code)));
  const table = Uint8Array.from([...codesOf(board), ...new Array(BOARD_CARDS - board.length).fill(0)]);
  const [heroCodes, opponentCodes] = [Uint8Array.from(codesOf(hero)), Uint8Array.from(codesOf(opponents.flat()))];
  const draw = createDraws(seed);

  // An index that was taken in this run is drawn again, so that the list stays whole.
  const lastRunWith = new Uint32Array(left.length);
  let shares = 0;
  for (let run = 1; run <= runs; run++) {
    for (let place = board.length; place < BOARD_CARDS; place++) {
      let index = Math.floor(draw() * left.length);
      while (lastRunWith[index] === run) index = Math.floor(draw() * left.length);
      lastRunWith[index] = run;
      table[place] = left[index]!;
    }
    shares += shareOf(heroCodes, opponentCodes, table);
  }
  return shares / runs;
}

function shareOf(hero: Uint8Array, opponents: Uint8Array, table: Uint8Array): number {
  const own = strengthOn(table, hero[0]!, hero[1]!);
  let winners = 1;
  for (let i = 0; i < opponents.length; i += 2) {
    const other = strengthOn(table, opponents[i]!, opponents[i + 1]!);
    if (other > own) return 0;
    if (other === own) winners++;
  }
  return 1 / winners;
}

const strengthOn = (table: Uint8Array, card1: number, card2: number) =>
  rankSeven(card1, card2, table[0]!, table[1]!, table[2]!, table[3]!, table[4]!);

/** Mulberry32: the same numbers from 0 to 1 for the same seed. */
function createDraws(seed: number): () => number {
  let state = seed | 0;
  return () => {
    state = (state + 1831565813) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), state | 1);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296;
  };
}
