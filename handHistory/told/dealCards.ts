import { type Card, FULL_DECK, SUITS } from '../../poker/cards';
import type { BettingStreet } from '../handRecord';
import type { ToldCard, ToldHand, ToldHolding, ToldStreet, ToldTexture } from './toldHand';

export type DealtCards = {
  hero: [Card, Card];
  /** Of others who showed, by player. */
  shown: Map<string, [Card, Card]>;
  board: Card[];
  /** What the text left open about the board. */
  open: { flopTexture: boolean; laterSuits: boolean; ranks: BettingStreet[] };
};

type Known = {
  hero: ToldHolding;
  others: [player: string, holding: ToldHolding][];
  streets: ToldHand['streets'];
  /** How many cards lie on the board. */
  boardSize: number;
  texture: ToldTexture;
  hasFlushDraw: boolean;
};

/**
 * Gives every told card a suit. What isn't told changes nothing for the hero: no flush draw comes from nowhere, and no later
 * card completes one.
 */
export function dealCards({ hero, others, streets, boardSize, texture, hasFlushDraw }: Known): DealtCards {
  const told = [streets.flop, streets.turn, streets.river].map(street => street ?? { cards: [] });
  const [flop, turn, river] = told as [ToldStreet, ToldStreet, ToldStreet];
  const named = new Set([hero, ...others.map(([, holding]) => holding)].flatMap(holding => exact(holding.cards)));
  for (const card of told.flatMap(({ cards }) => exact(cards))) named.add(card);

  const heroCards = dealHolding(hero, withoutOwn(named, hero), suitsOnFlop(flop));
  const taken = new Set([...named, ...heroCards]);
  const shown = new Map<string, [Card, Card]>();
  for (const [player, holding] of others) {
    const cards = dealHolding(holding, withoutOwn(taken, holding), []);
    shown.set(player, cards);
    for (const card of cards) taken.add(card);
  }

  const board: Card[] = [];
  if (boardSize >= 3) board.push(...dealFlop(flop, taken, heroCards, texture, hasFlushDraw));
  for (const street of [turn, river].slice(0, Math.max(0, boardSize - 3))) {
    const known = new Set([...taken, ...board]);
    board.push(dealNext(street, withoutOwn(known, street), heroCards, board));
  }
  const streetNames = (['flop', 'turn', 'river'] as const).slice(0, Math.max(0, boardSize - 2));
  return {
    hero: heroCards,
    shown,
    board,
    open: {
      flopTexture: boardSize >= 3 && !flop.texture && !hasFlushDraw && flop.cards.some(({ suit }) => !suit),
      laterSuits: [turn, river].some(({ cards }) => cards[0]?.rank && !cards[0].suit),
      ranks: streetNames.filter(street => !streets[street]?.cards.length),
    },
  };
}

const exact = (cards: readonly ToldCard[]): Card[] =>
  cards.flatMap(({ rank, suit }) => (rank && suit ? [rank + suit] : []));

/** The cards that others hold: one's own may be dealt to oneself. */
function withoutOwn(taken: ReadonlySet<Card>, { cards }: { cards: readonly ToldCard[] }): Set<Card> {
  const own = exact(cards);
  return new Set([...taken].filter(card => !own.includes(card)));
}

const suitsOnFlop = ({ cards }: ToldStreet) => cards.flatMap(({ suit }) => suit ?? []);

/** All ways to fill in what a card leaves open. */
const optionsOf = ({ rank, suit }: ToldCard): Card[] =>
  FILL_ORDER.filter(card => (!rank || card[0] === rank) && (!suit || card[1] === suit));

/** Spades first, and blanks before cards that change something. */
const FILL_ORDER: readonly Card[] = [...'23748596TJQKA'].flatMap(rank => [...SUITS].reverse().map(suit => rank + suit));

function dealHolding({ cards: [first, second], isSuited }: ToldHolding, taken: Set<Card>, flopSuits: string[]) {
  const pairs = optionsOf(first).flatMap(one => optionsOf(second).map((other): [Card, Card] => [one, other]));
  const free = pairs.filter(([one, other]) => one !== other && !taken.has(one) && !taken.has(other));
  const wantsSuited = isSuited ?? false;
  const cost = ([one, other]: [Card, Card]) => {
    const isWrong = (one[1] === other[1]) !== wantsSuited;
    return (isWrong ? 100 : 0) + flopSuits.filter(suit => suit === one[1]).length;
  };
  return cheapest(free, cost) ?? [FULL_DECK[0]!, FULL_DECK[1]!];
}

const TEXTURE_SUITS: Record<ToldTexture, number> = { rainbow: 3, 'two-tone': 2, monotone: 1 };

function dealFlop(
  flop: ToldStreet,
  taken: ReadonlySet<Card>,
  hero: [Card, Card],
  texture: ToldTexture,
  hasFlushDraw: boolean,
): Card[] {
  const [first = OPEN_CARD, second = OPEN_CARD, third = OPEN_CARD] = flop.cards;
  const free = withoutOwn(taken, flop);
  const options = [first, second, third].map(card =>
    optionsOf(card)
      .filter(option => !free.has(option))
      .slice(0, 16),
  );
  const flops = options[0]!.flatMap(a => options[1]!.flatMap(b => options[2]!.map(c => [a, b, c])));
  const cost = (cards: Card[]) => {
    const suits = new Set(cards.map(card => card[1]));
    const hasDraw = SUITS.some(suit => countSuit([...cards, ...hero], suit) >= 4 && countSuit(hero, suit) > 0);
    const pairs = flop.cards.length > 0 ? 0 : 3 - new Set(cards.map(card => card[0])).size;
    const drawCost = hasDraw === hasFlushDraw ? 0 : 10;
    const backdoor = hero[0][1] === hero[1][1] && suits.has(hero[0][1]) ? 1 : 0;
    return (suits.size === TEXTURE_SUITS[texture] ? 0 : 100) + drawCost + (hasFlushDraw ? 0 : backdoor) + pairs * 20;
  };
  return cheapest(
    flops.filter(cards => new Set(cards).size === 3),
    cost,
  )!;
}

const OPEN_CARD: ToldCard = { rank: null, suit: null };

function dealNext(
  { cards: [told = OPEN_CARD], isFlushCard = false }: ToldStreet,
  taken: ReadonlySet<Card>,
  hero: [Card, Card],
  board: Card[],
): Card {
  const ranks = new Set([...hero, ...board].map(card => card[0]));
  const free = optionsOf(told).filter(card => !taken.has(card));
  const cost = (card: Card) => {
    const suit = card[1]!;
    const onBoard = countSuit([...board, card], suit);
    const isFlush = onBoard >= 3;
    const isDraw = countSuit([...hero, ...board, card], suit) >= 4 && !isFlushCard;
    const repeats = !told.rank && ranks.has(card[0]) ? 5 : 0;
    return (
      (isFlush === isFlushCard ? 0 : 10) + (isFlushCard ? -countSuit(hero, suit) : onBoard) + (isDraw ? 5 : 0) + repeats
    );
  };
  return cheapest(free, cost)!;
}

const countSuit = (cards: readonly Card[], suit: string) => cards.filter(card => card[1] === suit).length;

/** The first of the cheapest. */
function cheapest<Choice>(choices: readonly Choice[], cost: (choice: Choice) => number): Choice | undefined {
  let best: Choice | undefined;
  let lowest = Number.POSITIVE_INFINITY;
  for (const choice of choices) {
    const own = cost(choice);
    if (own < lowest) [best, lowest] = [choice, own];
  }
  return best;
}
