/*
 * Turns a partly told hand into concrete cards. The hero's cards are dealt first, then the other
 * holdings, then flop, turn and river, and one shared set of dealt cards keeps a card from coming
 * twice. The order counts, because board cards are priced against the hero's cards and the cards
 * already on the board. Each step lists the cards that fit what was told, drops the taken ones and
 * keeps the cheapest by its own cost function. Where nothing is left, the told cards are loosened
 * step by step until something can be dealt.
 */
import { type Card, SUITS } from '../../poker/cards';
import type { ToldCard, ToldTexture } from '../../reading/cardsOf';
import type { BettingStreet } from '../handRecord';
import type { ToldBoard, ToldHolding, ToldStreet } from './line';

export type DealtCards = {
  hero: [Card, Card];
  /** The cards that other players showed, by player. */
  shown: Map<string, [Card, Card]>;
  board: Card[];
  /** Of these streets the text tells no card. */
  untold: BettingStreet[];
  /** The text has these in two places. One of them got another suit. */
  twice: Card[];
};

type Known = {
  hero: ToldHolding;
  /**
   * Dealt in this order, so where two players name the same card, the earlier one keeps it.
   */
  others: readonly (readonly [player: string, holding: ToldHolding])[];
  streets: ToldBoard;
  /** How many cards lie on the board. */
  boardSize: number;
  /**
   * A price, not a filter: told suits that contradict the texture are still dealt, at a cost of
   * 100.
   */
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
  // Keeps repeats, unlike `named`, because `twice` is found by comparing first and last index.
  const all = [hero, ...others.map(([, holding]) => holding), ...told].flatMap(({ cards }) => exact(cards));
  const named = new Set(all);

  const dealt = new Set<Card>();
  /** Cards that can't be dealt here: those dealt already, and those that the text names for somebody else or another street. */
  const takenFor = (cards: readonly ToldCard[]) => {
    // Its own named cards stay open to a holding or street until they are dealt. If the hero and
    // the flop both name As, the hero gets it, and the flop then finds it taken and deals an ace
    // of another suit.
    const own = exact(cards);
    return new Set([...dealt, ...[...named].filter(card => !own.includes(card))]);
  };
  const deal = <Cards extends readonly Card[]>(cards: Cards): Cards => {
    for (const card of cards) dealt.add(card);
    return cards;
  };

  // The hero's suits are weighed against the flop's told suits before the flop is dealt. The other
  // players get no flop suits, so for them just being suited or not counts.
  const heroCards = deal(dealHolding(hero, takenFor(hero.cards), suitsOnFlop(flop), hasFlushDraw));
  const shown = new Map(
    others.map(([player, holding]) => [player, deal(dealHolding(holding, takenFor(holding.cards), []))]),
  );
  const board: Card[] = [];
  if (boardSize >= 3) board.push(...deal(dealFlop(flop, takenFor(flop.cards), heroCards, texture, hasFlushDraw)));
  // A board of 3 adds nothing here, 4 adds the turn and 5 the river too.
  for (const street of [turn, river].slice(0, Math.max(0, boardSize - 3))) {
    board.push(...deal([dealNext(street, takenFor(street.cards), heroCards, board)]));
  }
  // The floor at 0 matters: for an empty board, slice(0, -2) would still keep the flop and report
  // it as untold.
  const streetNames = (['flop', 'turn', 'river'] as const).slice(0, Math.max(0, boardSize - 2));
  return {
    hero: heroCards,
    shown,
    board,
    untold: streetNames.filter(street => !streets[street]?.cards.length),
    twice: [...named].filter(card => all.indexOf(card) !== all.lastIndexOf(card)),
  };
}

const exact = (cards: readonly ToldCard[]): Card[] =>
  cards.flatMap(({ rank, suit }) => (rank && suit ? [rank + suit] : []));

/** First the cards as they are told, then, where these can't be, other suits and at last any. */
const loosened = (cards: readonly ToldCard[], taken: ReadonlySet<Card>): (readonly ToldCard[])[] => [
  cards,
  cards.map(card => (exact([card]).some(one => taken.has(one)) ? { ...card, suit: null } : card)),
  cards.map(({ rank }) => ({ rank, suit: null })),
  cards.map(() => OPEN_CARD),
];

/**
 * Suits may repeat here, so a flop with two told hearts counts a heart in the hero's hand twice.
 */
const suitsOnFlop = ({ cards, suit: described }: ToldStreet) => [
  ...cards.flatMap(({ suit }) => suit ?? []),
  ...(described ? [described] : []),
];

/** All ways to fill in what a card leaves open. */
const optionsOf = ({ rank, suit }: ToldCard): Card[] =>
  FILL_ORDER.filter(card => (!rank || card[0] === rank) && (!suit || card[1] === suit));

/** Spades first, and blanks before cards that change something. */
const FILL_ORDER: readonly Card[] = [...'23748596TJQKA'].flatMap(rank => [...SUITS].reverse().map(suit => rank + suit));

function dealHolding(
  { cards, isSuited }: ToldHolding,
  taken: ReadonlySet<Card>,
  flopSuits: string[],
  hasFlushDraw = false,
): [Card, Card] {
  // Wrong suitedness costs 100, far more than the few flop suits can add, so these decide between
  // pairs that are equally right. With two hearts told and no flush draw, a holding with a heart
  // costs 2 more than one without; with a flush draw it costs 2 less. An `isSuited` of null counts
  // as offsuit.
  const cost = ([one, other]: [Card, Card]) => {
    const isWrong = (one[1] === other[1]) !== (isSuited ?? false);
    const shared = flopSuits.filter(suit => suit === one[1] || suit === other[1]).length;
    return (isWrong ? 100 : 0) + (hasFlushDraw ? -shared : shared);
  };
  for (const [first, second] of loosened(cards, taken)) {
    const pairs = optionsOf(first!).flatMap(one => optionsOf(second!).map((other): [Card, Card] => [one, other]));
    const best = cheapest(
      pairs.filter(([one, other]) => one !== other && !taken.has(one) && !taken.has(other)),
      cost,
    );
    if (best) return best;
  }
  throw new Error('No cards are left to be held');
}

/**
 * How many different suits a flop of each texture has.
 */
const TEXTURE_SUITS: Record<ToldTexture, number> = { rainbow: 3, 'two-tone': 2, monotone: 1 };

function dealFlop(
  flop: ToldStreet,
  taken: ReadonlySet<Card>,
  hero: [Card, Card],
  texture: ToldTexture,
  hasFlushDraw: boolean,
): Card[] {
  // Suppose the hero holds AhKh on a two-tone flop. With a told flush draw, two hearts of
  // different ranks cost 0. Without one, they cost 10 for the draw and 1 for the backdoor suit, so
  // two spades and a club win at 0. Pairs on the flop cost 20 apiece, but just where no flop card
  // was told.
  const cost = (cards: Card[]) => {
    const suits = new Set(cards.map(card => card[1]));
    const hasDraw = SUITS.some(suit => countSuit([...cards, ...hero], suit) >= 4 && countSuit(hero, suit) > 0);
    const pairs = flop.cards.length > 0 ? 0 : 3 - new Set(cards.map(card => card[0])).size;
    const drawCost = hasDraw === hasFlushDraw ? 0 : 10;
    // The described suit should be the one that repeats: 4 - 2 = 2 cards of it on a two-tone flop,
    // 3 on a monotone one, 1 on a rainbow.
    const isOther = flop.suit && countSuit(cards, flop.suit) !== 4 - TEXTURE_SUITS[texture];
    const backdoor = hero[0][1] === hero[1][1] && suits.has(hero[0][1]) ? 1 : 0;
    return (
      (suits.size === TEXTURE_SUITS[texture] ? 0 : 100) +
      (isOther ? 50 : 0) +
      drawCost +
      (hasFlushDraw ? 0 : backdoor) +
      pairs * 20
    );
  };
  const told = [0, 1, 2].map(place => flop.cards[place] ?? OPEN_CARD);
  for (const cards of loosened(told, taken)) {
    // Sixteen options a place keep the search at 4096 flops at most. Taken cards must go before
    // the cut, or they would use up places among the sixteen.
    const [first, second, third] = cards.map(card =>
      optionsOf(card)
        .filter(option => !taken.has(option))
        .slice(0, 16),
    );
    const flops = first!.flatMap(a => second!.flatMap(b => third!.map(c => [a, b, c])));
    const best = cheapest(
      flops.filter(choice => new Set(choice).size === 3),
      cost,
    );
    if (best) return best;
  }
  throw new Error('No cards are left for a flop');
}

/**
 * With neither rank nor suit, this lets the whole of FILL_ORDER through.
 */
const OPEN_CARD: ToldCard = { rank: null, suit: null };

function dealNext(
  { cards: [told = OPEN_CARD], isFlushCard = false }: ToldStreet,
  taken: ReadonlySet<Card>,
  hero: [Card, Card],
  board: Card[],
): Card {
  const ranks = new Set([...hero, ...board].map(card => card[0]));
  // Take AhQh on Kh7h2c with no flush card told. Another heart costs 10 + 3 + 5 = 18, the 3s costs
  // 1 for being one spade on the board, and the 2s costs 6 because its rank repeats, so the 3s
  // falls. Had a flush card been told, a heart would cost -2, as the hero holds two of them.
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
  for (const [card] of loosened([told], taken)) {
    const best = cheapest(
      optionsOf(card!).filter(option => !taken.has(option)),
      cost,
    );
    if (best) return best;
  }
  throw new Error('No card is left for the board');
}

const countSuit = (cards: readonly Card[], suit: string) => cards.filter(card => card[1] === suit).length;

/** The choice that costs least; of several, the first one. */
function cheapest<Choice>(choices: readonly Choice[], cost: (choice: Choice) => number): Choice | undefined {
  // Stays undefined for an empty list, which sends the dealing functions on to the next loosening.
  let best: Choice | undefined;
  let lowest = Number.POSITIVE_INFINITY;
  for (const choice of choices) {
    const own = cost(choice);
    if (own < lowest) [best, lowest] = [choice, own];
  }
  return best;
}
