import { FULL_DECK } from '../../poker/cards';
import { rankCodes } from '../../poker/ranking';
import { type CardCode, type Contender, playStreet, putInFront } from './betting';
import { type Blinds, clockwiseAfter } from './blinds';
import type { PlayedAction, PlayedHand, PlayedPost, PlayedStreet, PlayedTable } from './playedHand';
import { STYLES, type Style } from './players';
import { makePots, payPots, rakeOf, sum } from './pots';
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
  const contenders = clockwiseAfter(button, dealtIn).map(({ seat, chips, ...sitter }): Contender => {
    const style = sitter.isSittingOut ? STYLES.away : sitter.style;
    return { seat, style, cards: [draw(), draw()], chips, inFront: 0, staked: 0, dead: 0, hasFolded: false };
  });
  const community = Array.from({ length: 5 }, draw);
  const posts = postAll(deal, contenders);

  const actions: PlayedAction[] = [];
  const isOver = () => contenders.filter(({ hasFolded }) => !hasFolded).length === 1;
  const isAllIn = () => contenders.filter(({ hasFolded, chips }) => !hasFolded && chips > 0).length < 2;
  let board: CardCode[] = [];
  for (const { street, boardSize } of STREETS) {
    const isPreflop = boardSize === 0;
    if (isOver() || (!isPreflop && isAllIn())) break;
    board = community.slice(0, boardSize);
    const bet = isPreflop ? openingBet(deal) : 0;
    const first = isPreflop ? (deal.straddler ?? bigBlind) : button;
    const start = { street, board, bigBlind: table.bigBlind, bet, aggressor: lastAggressor(actions) };
    actions.push(...playStreet(start, clockwiseAfter(first, contenders), random));
  }

  const boards = [isOver() ? board : community];
  if (deal.runsTwice && !isOver() && board.length < 5) {
    boards.push([...board, ...Array.from({ length: 5 - board.length }, draw)]);
  }
  const unpaid = makePots(contenders);
  const rake = rakeOf(sum(unpaid.map(({ amount }) => amount)), table, boards[0]!.length > 0);
  const pots = payPots(unpaid, rake, scoresOf(contenders, boards));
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
      const contender = contenders.find(other => other.seat === seat);
      if (!contender) return { ...player, net: 0 };
      const won = sum(
        pots.flatMap(({ shares }) => shares.filter(share => share.seat === seat).map(share => share.amount)),
      );
      const net = won - contender.staked - contender.dead;
      return { ...player, net, cards: cardTexts(contender.cards) as [string, string] };
    }),
    hero,
    posts,
    actions,
    boards: boards.map(cardTexts),
    showdown: isOver() ? [] : openCards(actions, contenders, deal.canMuck ? winners : null),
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

const openingBet = ({ table, straddler }: Deal) => (straddler === undefined ? 1 : 2) * table.bigBlind;

/** Antes first, then the blinds, then what late players owe, then the straddle. */
function postAll(deal: Deal, contenders: Contender[]): PlayedPost[] {
  const { table, sitters } = deal;
  const posts: PlayedPost[] = [];
  const post = (seat: number, type: PlayedPost['type'], wanted: number) => {
    const contender = contenders.find(other => other.seat === seat);
    if (!contender?.chips) return;
    const amount = Math.min(wanted, contender.chips);
    putInFront(contender, amount);
    if (type === 'ante' || type === 'dead') contender.inFront -= amount;
    if (type === 'dead') {
      contender.staked -= amount;
      contender.dead += amount;
    }
    posts.push({ seat, type, amount, isAllIn: contender.chips === 0 });
  };
  if (table.ante)
    for (const { seat } of [...contenders].sort((a, b) => a.seat - b.seat)) post(seat, 'ante', table.ante);
  post(deal.smallBlind, 'sb', table.smallBlind);
  post(deal.bigBlind, 'bb', table.bigBlind);
  for (const { seat, owes, chips } of sitters) {
    if (!owes || seat === deal.smallBlind || seat === deal.bigBlind) continue;
    const canPayBoth = chips > table.ante + table.smallBlind + table.bigBlind;
    if (owes !== 'big blind' && canPayBoth) post(seat, 'dead', table.smallBlind);
    if (owes !== 'small blind' || !canPayBoth) post(seat, 'bb', table.bigBlind);
  }
  if (deal.straddler !== undefined) post(deal.straddler, 'straddle', openingBet(deal));
  return posts;
}

const lastAggressor = (actions: PlayedAction[]) =>
  actions.findLast(({ type }) => type === 'bet' || type === 'raise')?.seat;

/** What every hand that may win is worth on each board. Nobody looks at the cards when only one is left. */
function scoresOf(contenders: Contender[], boards: CardCode[][]): Map<number, number>[] {
  const left = contenders.filter(({ hasFolded }) => !hasFolded);
  if (left.length === 1) return [new Map([[left[0]!.seat, 0]])];
  return boards.map(board => new Map(left.map(({ seat, cards }) => [seat, rankCodes([...board, ...cards])])));
}

/** Who bet the river opens first, else the first left of the button. Nobody hides his cards when someone is all-in. */
function openCards(
  actions: PlayedAction[],
  contenders: Contender[],
  winners: Set<number> | null,
): PlayedHand['showdown'] {
  const left = contenders.filter(({ hasFolded }) => !hasFolded);
  const bettor = lastAggressor(actions.filter(({ street }) => street === 'river'));
  const inOrder = bettor === undefined ? left : clockwiseAfter(bettor - 1, left);
  const mustShow = winners === null || left.some(({ chips }) => chips === 0);
  return inOrder.map(({ seat }, i) => ({ seat, isMucked: !mustShow && i > 0 && !winners.has(seat) }));
}
