/*
 * Turns played hands into CoinPoker's text history, each hand followed by three line breaks.
 * handText sets up small helpers over one hand for names, money, outcomes and pots, then lists the
 * lines from header to summary in the order of the file. What happened is read through the shared
 * fact functions and mostly worded by the shared word functions, and nothing is kept from one hand
 * to the next.
 */
import type { PlayedAction, PlayedHand } from '../playedHand';
import { hiddenName, tableNumber } from './codes';
import { actionsOn, dealtIn, dealtStreets, foldOf, playerAt, potTotal, wonBy } from './facts';
import { seatOutcome } from './seatOutcome';
import { actionWords, handKind, inBrief, type Money, timeText } from './words';

export const writeCoinpoker = (hands: PlayedHand[]): string => hands.map(hand => `${handText(hand)}\n\n\n`).join('');

function handText(hand: PlayedHand): string {
  const { table, boards, showdown, posts } = hand;
  // The sign is fixed and table.currency isn't read.
  const money: Money = chips => `₮${inBrief(chips)}`;
  // Every hand gives its players new codes.
  const name = (seat: number) => (seat === hand.hero ? 'Hero' : hiddenName(playerAt(hand, seat).name + hand.id));
  const players = dealtIn(hand);
  // Indexed by board. A single board gets an empty prefix, so the same templates serve both cases.
  const times = boards.length > 1 ? ['FIRST ', 'SECOND '] : [''];
  // Four seconds for each action: 15 actions end the game a minute after its start.
  const endedAtMs = hand.startedAtMs + 4000 * hand.actions.length;

  // The order of the checks matters: a fold before the flop comes first, then a mucked hand, and
  // seatOutcome words the rest.
  const outcome = (seat: number) => {
    if (foldOf(hand, seat)?.street === 'preflop') return "folded before Flop (didn't bet)"; // said even of one who did bet
    if (showdown.some(entry => entry.seat === seat && entry.isMucked)) return "didn't show";
    return seatOutcome(hand, seat, { money, describe: handKind, wonByFold: 'won' });
  };
  const actionLines = (actions: PlayedAction[]) =>
    actions.map(action => {
      // All-in is tested before the kind of action, so an all-in call and an all-in raise read
      // alike.
      if (action.type === 'bet-returned') return `${name(action.seat)}: RETURN ${money(action.amount)}`;
      const words = action.isAllIn ? `ALLIN ${money(action.amount)}` : actionWords(action, money);
      return `${name(action.seat)}: ${words}`;
    });
  const potLines = (board: number) => {
    // A seat with shares in a main and a side pot must appear once, because wonBy already adds up
    // its shares on this board.
    const winners = [
      ...new Set(
        hand.pots.flatMap(({ shares }) => shares.filter(share => share.board === board).map(({ seat }) => seat)),
      ),
    ];
    const collected = (seat: number) => `${name(seat)} collected ${money(wonBy(hand, seat, board))} from pot`;
    const opened = (seat: number) => {
      const { cards } = playerAt(hand, seat);
      return `${name(seat)}: shows [${cards!.join(' ')}] (${handKind([...cards!, ...boards[board]!])})`;
    };
    // Without a showdown nobody opens cards, so only the collecting lines remain.
    if (showdown.length === 0) return winners.map(collected);
    const losers = showdown.filter(({ seat }) => !winners.includes(seat));
    return [
      ...winners.flatMap(seat => [opened(seat), collected(seat)]),
      ...losers.map(({ seat, isMucked }) => (isMucked ? `${name(seat)}: mucks hand` : opened(seat))),
    ];
  };

  return [
    `CoinPoker Hand #${hand.id}: NLH (${money(table.smallBlind)}/${money(table.bigBlind)}) ${timeText(hand.startedAtMs)} CEST`,
    `Table '${tableNumber(table.name)}' ${table.maxSeats}-max Seat #${hand.button} is the button`,
    ...hand.players.map(({ seat, chips }) => `Seat ${seat}: ${name(seat)} (${money(chips)} in chips)`),
    ...posts.map(({ seat, type, amount }, i) => {
      // Only a second big blind is late: with sb, bb, bb the first bb has index 1, so the post at
      // index 2 becomes "auto".
      const isLate = type === 'bb' && posts.findIndex(post => post.type === 'bb') < i;
      return `${name(seat)}: posts ${isLate ? 'auto ' : ''}${type === 'sb' ? 'small' : 'big'} blind ${money(amount)}`;
    }),
    '*** HOLE CARDS ***',
    ...players.map(({ seat, cards }) => `Dealt to ${name(seat)}${seat === hand.hero ? ` [${cards!.join(' ')}]` : ''}`),
    ...actionLines(actionsOn(hand, 'preflop')),
    ...dealtStreets(hand).flatMap(({ street, text, board, isTwice }) => [
      `*** ${times[board]}${street.toUpperCase()} *** ${text}`,
      ...(isTwice ? [] : actionLines(actionsOn(hand, street))),
    ]),
    ...boards.flatMap((_, b) => [`*** ${times[b]}SHOWDOWN ***`, ...potLines(b)]),
    '*** SUMMARY ***',
    `Total pot ${money(potTotal(hand))} | Rake ${money(hand.rake)}`,
    `Hand was run ${boards.length > 1 ? 'two times' : 'once'}`,
    ...boards.map((board, b) => `${times[b]}Board [ ${board.join(' ')} ]`),
    `Game ended: ${timeText(endedAtMs)} CEST`,
    ...players.map(({ seat }) => `Seat ${seat}: ${name(seat)} ${outcome(seat)}`),
  ].join('\n');
}
