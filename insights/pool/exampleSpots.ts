import { type Card, RANKS } from '../../poker/cards';
import { STRAIGHT_WINDOWS } from '../../poker/straightWindows';
import type { ShowdownByLine } from '../patternsContext';
import { type BoardArchetype, boardFromArchetype, parseBoardArchetype } from './boardArchetypes';
import type { PostflopStreet, PotType } from './hotspots';
import type { ExampleHand, ExampleSpot, FlopTexture, PreflopSeat, ReadType, TablePlace } from './poolRead';

const STREET_CARD_COUNTS = { flop: 3, turn: 4, river: 5 };
const EXAMPLE_POT_BB: Record<PotType, number> = { SRP: 6.5, '3BP': 20, '4BP': 45, '5BP': 90, limped: 4 };
const TEXTURE_SUITS: Record<FlopTexture, string> = { monotone: 'hhh', two_tone: 'shh', rainbow: 'shd', paired: 'shd' };
const HIGH_TO_LOW = [...RANKS].reverse().join('');

type Situation = { potType: PotType; street: PostflopStreet; role: PreflopSeat; pos: TablePlace };

/** The situation on a table: two seats that fit who raised before the flop and who acts last now. */
export function exampleSpot({ potType, role, pos }: Situation, board: Card[]): ExampleSpot {
  const [heroPosition, villainPosition] = seatsOf(role, potType, pos);
  return {
    board,
    heroPosition,
    villainPosition,
    heroPositionRelative: pos,
    potType,
    effectiveStackBB: 100,
    potBB: EXAMPLE_POT_BB[potType],
  };
}

/** In pots with an even number of raises after the blinds' own bet, somebody else than the opener raised last. */
const OPENER_RAISED_LAST = new Set<PotType>(['SRP', '4BP']);

function seatsOf(role: PreflopSeat, potType: PotType, pos: TablePlace): [string, string] {
  if (role === 'limper') return pos === 'ip' ? ['BTN', 'BB'] : ['BB', 'BTN'];
  const hasOpened = (role === 'aggressor') === OPENER_RAISED_LAST.has(potType);
  if (pos === 'ip') return hasOpened ? ['BTN', 'BB'] : ['BTN', 'CO'];
  return hasOpened ? ['CO', 'BTN'] : ['BB', 'BTN'];
}

/** The ranks that can be on top of a flop of each high-card class. */
const CLASS_TOP_RANKS = new Map([
  ['A_or_K_high', 'A'],
  ['broadway_high', 'QJT'],
  ['middle_high', '9876'],
  ['low_high', '5'],
]);

/** A flop of a high-card class. The same `seed`, any whole number, always gives the same one. */
export function syntheticBoard(boardClass: string, texture: FlopTexture, seed: number): Card[] {
  const ranks = CLASS_TOP_RANKS.get(boardClass) ?? 'A';
  const top = ranks[seed % ranks.length]!;
  if (top === 'A' && texture === 'two_tone') return ['As', '8h', '3h'];
  const below = HIGH_TO_LOW.slice(HIGH_TO_LOW.indexOf(top) + 1);
  const first = below[(seed >>> 3) % below.length]!;
  if (texture === 'paired') return inSuits([top, top, first], texture);
  const others = below.replace(first, '');
  const second = others[(seed >>> 7) % others.length]!;
  const [higher, lower] = [first, second].toSorted((a, b) => HIGH_TO_LOW.indexOf(a) - HIGH_TO_LOW.indexOf(b));
  return inSuits([top, higher!, lower!], texture);
}

const inSuits = (ranks: string[], texture: FlopTexture) =>
  ranks.map((rank, place) => rank + TEXTURE_SUITS[texture][place]);

/** A flop that has both the texture and the heights that are asked for. */
export function archetypeFlop(texture: FlopTexture, archetype: BoardArchetype = 'K/HML'): Card[] {
  const [name] = archetype.split('@');
  const { shape } = parseBoardArchetype(name);
  const suits = [...TEXTURE_SUITS[texture]];
  if (texture === 'two_tone' && shape !== 'HML') {
    const [top, middle, low] = boardFromArchetype(name!, ['s', 'h', 'd']);
    return middle![0] === low![0] ? [top!, middle!, `${low![0]}s`] : [top!, middle!, `${low![0]}h`];
  }
  const flop = boardFromArchetype(name!, suits);
  if (texture !== 'paired') return flop;
  const [top, middle, low] = flop.map(card => card[0]!);
  const isPairBelow = shape[0] !== shape[1] && shape[1] === shape[2];
  return isPairBelow ? [`${top}s`, `${middle}h`, `${middle}d`] : [`${top}s`, `${top}h`, `${low}d`];
}

const FILLER_CARDS = ['2c', '3d', '4s', '5h', '6c', '7d', '8s', '9h', 'Ts'];

/** The flop, and cards after it that change little, up to the last one, which is of the kind that is asked for. */
export function laterCards(flop: Card[], street: PostflopStreet, runout: string | null): Card[] {
  const board = [...flop];
  const isKindGiven = runout !== null && street !== 'flop';
  const fillers = STREET_CARD_COUNTS[street] - flop.length - (isKindGiven ? 1 : 0);
  for (let filled = 0; filled < fillers; filled++) {
    const ranks = board.map(([rank]) => rank!);
    board.push(FILLER_CARDS.find(([rank]) => !ranks.includes(rank!) && ranksOfStraight(ranks, rank!) < 5)!);
  }
  return isKindGiven ? [...board, nextStreetCard(board, runout)] : board;
}

/** A turn or river card of a kind. A kind that this board can't have gives a card that changes nothing. */
export function nextStreetCard(board: Card[], runout: string): Card {
  const ranks = board.map(card => card[0]!);
  const suitCount = (suit: string) => board.filter(card => card[1] === suit).length;
  const bySuitCount = [...'shdc'].toSorted((a, b) => suitCount(a) - suitCount(b));
  const rarest = bySuitCount[0]!;
  const fullest = [...'shdc'].reduce((most, suit) => (suitCount(suit) > suitCount(most) ? suit : most));
  const top = [...HIGH_TO_LOW].find(rank => ranks.includes(rank)) ?? 'A';
  const free = [...HIGH_TO_LOW].filter(rank => !ranks.includes(rank));
  const below = free.filter(rank => HIGH_TO_LOW.indexOf(rank) > HIGH_TO_LOW.indexOf(top));

  const found: Record<string, () => Card | undefined> = {
    flush_completing: () => [...HIGH_TO_LOW].map(rank => rank + fullest).find(card => !board.includes(card)),
    board_pairing: () => [...'shdc'].map(suit => top + suit).find(card => !board.includes(card)),
    overcard: () =>
      withSuit(
        free.findLast(rank => HIGH_TO_LOW.indexOf(rank) < HIGH_TO_LOW.indexOf(top)),
        rarest,
      ),
    straight_completing: () =>
      withSuit(
        [...below, ...free].find(rank => ranksOfStraight(ranks, rank) > 2),
        rarest,
      ),
  };
  return found[runout]?.() ?? `${free.at(-1) ?? '2'}${rarest}`;
}

const withSuit = (rank: string | undefined, suit: string) => rank && rank + suit;
const heightOf = (rank: string) => RANKS.indexOf(rank) + 2;

/** Of the ranks that make a straight with this one, how many lie there, itself included. */
const ranksOfStraight = (ranks: string[], rank: string) => {
  const heights = new Set([...ranks, rank].map(heightOf));
  const windows = STRAIGHT_WINDOWS.filter(straight => straight.ranks.includes(heightOf(rank)));
  return Math.max(...windows.map(straight => straight.ranks.filter(height => heights.has(height)).length));
};

const MOST_EXAMPLES = 2;

/** Hands that he showed at the end of this street, those that cost him most first. Who is attacked has shown nothing. */
export function exampleHandsFor(
  { examples }: Pick<ShowdownByLine, 'examples'>,
  street: PostflopStreet,
  type: ReadType,
): ExampleHand[] {
  if (type === 'attack') return [];
  const shown = examples.flatMap(({ handId, villainCards, boardCards, madeHand, resultBb }) =>
    villainCards?.length === 2 && boardCards.length === STREET_CARD_COUNTS[street]
      ? [{ handId, cards: villainCards, board: boardCards, madeHand, resultBb }]
      : [],
  );
  const hands = new Map(shown.reverse().map(hand => [hand.handId, hand]));
  return [...hands.values()]
    .reverse()
    .toSorted((a, b) => a.resultBb - b.resultBb)
    .slice(0, MOST_EXAMPLES);
}
