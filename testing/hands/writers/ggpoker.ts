/*
 * Writes hands as GGPoker's text history, for cash tables and tournaments. handText makes one
 * function for money and one for names and passes them to its helpers, so that header, posts,
 * streets and summary agree on how chips and players look. Cards are opened among the streets, by
 * playLines, while the showdown section only tells who collected what.
 */
import type { PlayedHand, PlayedPost } from '../playedHand';
import { hiddenName } from './codes';
import { actionsOn, type DealtStreet, dealtStreets, playerAt, potTotal, roles } from './facts';
import { seatOutcome } from './seatOutcome';
import { actionWords, describeHand, inFull, type Money, timeText, withCommas } from './words';

/** The newest hand comes first. */
export const writeGgpoker = (hands: PlayedHand[]): string =>
  hands
    .toReversed()
    .map(hand => `${handText(hand)}\n\n\n`)
    .join('');

function handText(hand: PlayedHand): string {
  const { table, boards, pots } = hand;
  // Cash is held in hundredths, so 1250 chips are written as 12.5 units of the currency.
  // Tournament chips are written as they are.
  const money: Money = chips => (table.tournament ? withCommas(chips) : table.currency + withCommas(chips / 100));
  // The hand's id isn't mixed in, so a player keeps his code through all hands. Leading zeros are
  // dropped: "00a1b2c3" becomes "a1b2c3".
  const name: Name = seat => (seat === hand.hero ? 'Hero' : hiddenName(playerAt(hand, seat).name).replace(/^0+/, ''));
  const dealtIn = hand.players.filter(({ cards }) => cards);
  const times = boards.length > 1 ? ['FIRST ', 'SECOND '] : [''];
  // These four are written with every hand and are always zero.
  const noFunds = ['Jackpot', 'Bingo', 'Fortune', 'Tax'].map(fund => ` | ${fund} ${money(0)}`).join('');
  // The verb depends on whether a flop was dealt. The first board must exist even when it has no
  // cards.
  const wonByFold = boards[0]!.length > 0 ? 'won' : 'collected';

  return [
    `Poker Hand #${header(hand, money)} - ${timeText(hand.startedAtMs)}`,
    `Table '${table.name}' ${table.maxSeats}-max Seat #${hand.button} is the button`,
    ...hand.players.map(({ seat, chips }) => `Seat ${seat}: ${name(seat)} (${money(chips)} in chips)`),
    ...hand.posts.map(post => `${name(post.seat)}: ${postWords(post, money)}`),
    '*** HOLE CARDS ***',
    ...dealtIn.map(({ seat, cards }) => `Dealt to ${name(seat)} ${seat === hand.hero ? `[${cards!.join(' ')}]` : ''}`),
    ...playLines(hand, times, money, name),
    ...boards.flatMap((_, b) => [
      `*** ${times[b]}SHOWDOWN ***`,
      ...pots
        .flatMap(({ shares }) => shares)
        .filter(({ board }) => board === b)
        .map(({ seat, amount }) => `${name(seat)} collected ${money(amount)} from pot`),
    ]),
    '*** SUMMARY ***',
    `Total pot ${money(potTotal(hand))} | Rake ${money(hand.rake)}${noFunds}`,
    ...boardLines(hand),
    ...dealtIn.map(
      ({ seat }) => `Seat ${seat}: ${name(seat)}${roles(hand, seat)} ${seatOutcome(hand, seat, { money, wonByFold })}`,
    ),
  ].join('\n');
}

type Name = (seat: number) => string;

/**
 * Cash hands get "RC" before the id and no title, tournament hands "TM" with the price and level.
 * The price is the sum of all three parts, and any bounty above zero changes the title.
 */
function header({ id, table }: PlayedHand, money: Money): string {
  const { tournament, currency, smallBlind, bigBlind } = table;
  const blinds = `(${money(smallBlind)}/${money(bigBlind)})`;
  if (!tournament) return `RC${id}: Hold'em No Limit ${blinds}`;
  const price = currency + inFull(tournament.prizeShare + tournament.bounty + tournament.fee);
  const title = `${price} ${tournament.bounty ? 'Bounty Hunters' : 'Daily Special'}`;
  return `TM${id}: Tournament #${tournament.id}, ${title} Hold'em No Limit - Level${tournament.level}${blinds}`;
}

/**
 * Looked up by the type of the post, so a new type needs its words here.
 */
const POST_WORDS = {
  sb: 'posts small blind',
  bb: 'posts big blind',
  ante: 'posts the ante',
  straddle: 'straddle',
  dead: 'posts dead blind',
};

const postWords = ({ type, amount }: PlayedPost, money: Money) => `${POST_WORDS[type]} ${money(amount)}`;

/** The betting and the board. Cards are opened as soon as nobody can bet any more, be it before the flop. */
function playLines(hand: PlayedHand, times: string[], money: Money, name: Name): string[] {
  // Streets of a board run twice come one board after the other, and their isTwice flag keeps
  // actions from being written for them.
  const streets = dealtStreets(hand);
  // The index of the last street with actions, or -1 when there were none after the flop came. If
  // the last bets fall on the flop, it is 0, and the cards are opened before the turn is dealt.
  const lastBetting = streets.findLastIndex(({ street, isTwice }) => !isTwice && actionsOn(hand, street).length > 0);
  const actionLines = (street: DealtStreet['street'] | 'preflop') =>
    actionsOn(hand, street).map(action => {
      if (action.type !== 'bet-returned') return `${name(action.seat)}: ${actionWords(action, money)}`;
      return `Uncalled bet (${money(action.amount)}) returned to ${name(action.seat)}`;
    });
  // Takes only the cards that lie there at that moment, so that a hand opened on the flop is
  // described from five cards, and one opened earlier not at all. Gives no lines without a
  // showdown. isMucked isn't looked at, which fits a room whose customs have no mucking.
  const openingLines = (board: string[]) =>
    hand.showdown.map(({ seat }) => {
      const cards = playerAt(hand, seat).cards!;
      const words = board.length ? ` (${describeHand([...cards, ...board])})` : '';
      return `${name(seat)}: shows [${cards.join(' ')}]${words}`;
    });
  return [
    ...actionLines('preflop'),
    ...(lastBetting < 0 ? openingLines([]) : []),
    ...streets.flatMap(({ street, before, cards, text, board, isTwice }, i) => [
      `*** ${times[board]}${street.toUpperCase()} *** ${text}`,
      ...(isTwice ? [] : actionLines(street)),
      ...(i === lastBetting ? openingLines([...before, ...cards]) : []),
    ]),
  ];
}

/** Of a second board the summary has only what the first did not share. */
function boardLines({ boards }: PlayedHand): string[] {
  const [first, second] = boards as [string[], string[]?];
  if (!second) return first.length ? [`Board [${first.join(' ')}]`] : [];
  // Compared place by place: if both boards have the same flop, only the turn and river of the
  // second are left.
  const own = second.filter((card, i) => card !== first[i]);
  return ['Hand was run two times', `FIRST Board [${first.join(' ')}]`, `SECOND Board [${own.join(' ')}]`];
}
