import { type Bettor, type Post, startBetting } from '../../betting/betting';
import { makePots, potSize } from '../../betting/pots';
import { sum } from '../../figures/sums';
import { FULL_DECK } from '../../poker/cards';
import { rankCodes } from '../../poker/ranking';
import { type Blinds, clockwiseAfter } from './blinds';
import type { PlayedAction, PlayedHand, PlayedStreet, PlayedTable } from './playedHand';
import { STYLES, type Style } from './players';
import { type CardCode, type Contender, playStreet } from './playStreet';
import { payPots, rakeOf } from './pots';
import type { Random } from './random';

/** Who sits where and owes what before the cards are dealt. */
export type Deal = Blinds & {
  id: number;
  startedAtMs: number;
  table: PlayedTable;
  /** Posts twice the big blind without having seen his cards. */
  straddler?: number;
  sitters: Sitter[];
  hero: number;
  /** Players who are all-in early see the rest of the board twice. */
  runsTwice: boolean;
  /** Whether losers may hide their cards at the showdown. */
  canMuck: boolean;
};

export type Sitter = {
  seat: number;
  name: string;
  chips: number;
  style: Style;
  isSittingOut: boolean;
  bounty?: number;
  /** What he posts besides the blinds because he has just come or missed his turn. */
  owes?: LateBlind;
};

export type LateBlind = 'small blind' | 'big blind' | 'both blinds';

const STREETS: { street: PlayedStreet; boardSize: number }[] = [
  { street: 'preflop', boardSize: 0 },
  { street: 'flop', boardSize: 3 },
  { street: 'turn', boardSize: 4 },
  { street: 'river', boardSize: 5 },
];

/** Plays one no-limit hold'em hand by the rules, each player in his own style. */
export function playHand(deal: Deal, random: Random): PlayedHand {
  const { id, startedAtMs, table, button, smallBlind, bigBlind, sitters, hero } = deal;
  const draw = shuffledDeck(random);
  const dealtIn = sitters.filter(({ isSittingOut }) => !isSittingOut || table.tournament);
  const inOrder = clockwiseAfter(button, dealtIn);
  const contenders = inOrder.map(({ seat, style, isSittingOut }): Contender => {
    return { seat, style: isSittingOut ? STYLES.away : style, cards: [draw(), draw()] };
  });
  const seats = contenders.map(({ seat }) => seat);
  const community = Array.from({ length: 5 }, draw);

  const stacks = inOrder.map(({ chips }) => chips);
  let { betting, posts } = startBetting({ stacks, bigBlind: table.bigBlind, posts: owedPosts(deal, seats) });
  const actions: PlayedAction[] = [];
  let board: CardCode[] = [];
  for (const { street, boardSize } of STREETS) {
    if (street !== 'preflop' && betting.toAct.length === 0) break;
    board = community.slice(0, boardSize);
    const played = playStreet({ street, board, betting, contenders, aggressor: lastAggressor(actions) }, random);
    actions.push(...played.actions);
    betting = played.betting;
  }

  const { players: stakes } = betting;
  const isOver = stakes.filter(({ hasFolded }) => !hasFolded).length === 1;
  const boards = [isOver ? board : community];
  if (deal.runsTwice && !isOver && board.length < 5) {
    boards.push([...board, ...Array.from({ length: 5 - board.length }, draw)]);
  }
  const unpaid = makePots(stakes);
  const rake = rakeOf(sum(unpaid.map(({ amount }) => amount)), table, boards[0]!.length > 0);
  // Nobody looks at the cards when only one is left.
  const strengths = boards.map(dealt =>
    contenders.map(({ cards }, i) => (isOver || stakes[i]!.hasFolded ? 0 : rankCodes([...dealt, ...cards]))),
  );
  const pots = payPots(unpaid, rake, strengths, seats);
  const winners = new Set(pots.flatMap(({ shares }) => shares.map(({ seat }) => seat)));

  return {
    id,
    startedAtMs,
    table,
    button,
    smallBlind,
    bigBlind,
    players: sitters.map(({ seat, name, chips, isSittingOut, bounty }) => {
      const player = { seat, name, chips, isSittingOut, ...(bounty && { bounty }) };
      const place = seats.indexOf(seat);
      if (place === -1) return { ...player, net: 0 };
      const won = sum(
        pots.flatMap(({ shares }) => shares.filter(share => share.seat === seat).map(share => share.amount)),
      );
      const net = won - potSize([stakes[place]!]);
      return { ...player, net, cards: cardTexts(contenders[place]!.cards) as [string, string] };
    }),
    hero,
    posts: posts.map(({ player, ...post }) => ({ seat: seats[player]!, ...post })),
    actions,
    boards: boards.map(cardTexts),
    showdown: isOver ? [] : openCards(actions, contenders, stakes, deal.canMuck ? winners : null),
    pots,
    rake,
    finishes: [],
  };
}

const cardTexts = (cards: readonly CardCode[]) => cards.map(card => FULL_DECK[card]!);

/** Draws the cards of a fresh deck one by one, in random order. */
function shuffledDeck(random: Random): () => CardCode {
  const cards = Array.from({ length: 52 }, (_, card) => card);
  return () => {
    const place = random.below(cards.length);
    const last = cards.pop()!;
    if (place === cards.length) return last;
    const drawn = cards[place]!;
    cards[place] = last;
    return drawn;
  };
}

/** Antes first, then the blinds, then what late players owe, then the straddle. */
function owedPosts({ table, sitters, smallBlind, bigBlind, straddler }: Deal, seats: number[]): Post[] {
  const posts: Post[] = [];
  const owe = (seat: number, type: Post['type'], amount: number) => {
    const player = seats.indexOf(seat);
    if (player !== -1) posts.push({ player, type, amount });
  };
  for (const seat of seats.toSorted((a, b) => a - b)) owe(seat, 'ante', table.ante);
  owe(smallBlind, 'sb', table.smallBlind);
  owe(bigBlind, 'bb', table.bigBlind);
  for (const { seat, owes, chips } of sitters) {
    if (!owes || seat === smallBlind || seat === bigBlind) continue;
    const canPayBoth = chips > table.ante + table.smallBlind + table.bigBlind;
    if (owes !== 'big blind' && canPayBoth) owe(seat, 'dead', table.smallBlind);
    if (owes !== 'small blind' || !canPayBoth) owe(seat, 'bb', table.bigBlind);
  }
  if (straddler !== undefined) owe(straddler, 'straddle', 2 * table.bigBlind);
  return posts;
}

const lastAggressor = (actions: PlayedAction[]) =>
  actions.findLast(({ type }) => type === 'bet' || type === 'raise')?.seat;

/** Who bet the river opens first, else the first left of the button. Nobody hides his cards when someone is all-in. */
function openCards(
  actions: PlayedAction[],
  contenders: Contender[],
  stakes: Bettor[],
  winners: Set<number> | null,
): PlayedHand['showdown'] {
  const left = contenders.filter((_, place) => !stakes[place]!.hasFolded);
  const bettor = lastAggressor(actions.filter(({ street }) => street === 'river'));
  const inOrder = bettor === undefined ? left : clockwiseAfter(bettor - 1, left);
  const mustShow = winners === null || stakes.some(({ hasFolded, chips }) => !hasFolded && chips === 0);
  return inOrder.map(({ seat }, i) => ({ seat, isMucked: !mustShow && i > 0 && !winners.has(seat) }));
}
