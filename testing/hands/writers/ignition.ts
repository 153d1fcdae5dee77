/*
 * Writes hands as the text histories of Ignition and Bovada, which differ here only in the room's
 * name at the start of a hand. handText gives each seat its place, works out whether the big blind
 * was won uncontested, and then builds the lines in order, with the functions below it wording
 * header, posts, actions and finishes. Kinds of hands are judged on the first board alone, so a
 * hand is expected to have just one. Cash tables and tournaments differ in wording, money and
 * blanks.
 */
import { solve } from '../../../poker/solvedHand';
import { clockwiseAfter } from '../blinds';
import type { PlayedAction, PlayedHand, PlayedPost } from '../playedHand';
import { tableNumber } from './codes';
import { actionsOn, dealtIn, dealtStreets, foldOf, playerAt, potTotal, returnedTo, wonBy } from './facts';
import { handKind, inBrief, inFull, type Money, timeText, withCommas } from './words';

export const writeIgnition = (hands: PlayedHand[]): string => writeAll(hands, 'Ignition');
export const writeBovada = (hands: PlayedHand[]): string => writeAll(hands, 'Bovada');

const writeAll = (hands: PlayedHand[], room: string) =>
  hands.map(hand => `${room} Hand #${handText(hand)}\n\n\n`).join('');

/** Players are named by their place at the table, and everybody's cards can be read. */
function handText(hand: PlayedHand): string {
  const { table, posts, pots, showdown, boards } = hand;
  // Tournament chips stay plain here, without commas. Only the stacks in the seat lines get them.
  const money: Money = chips => (table.tournament ? String(chips) : table.currency + inBrief(chips));
  const players = dealtIn(hand);
  const places = placesOf(hand);
  // The two blanks before "[ME]" belong to cash tables. For tournaments they are reduced to one at
  // the end of handText.
  const actor = (seat: number) => `${places.get(seat)}${seat === hand.hero ? '  [ME]' : ''} :`;
  const cardsOf = (seat: number) => playerAt(hand, seat).cards!;
  const kind = (seat: number) => kindOf([...cardsOf(seat), ...boards[0]!]);

  // When nobody calls or raises the big blind, it is won as a whole.
  const isWalk = !hand.actions.some(({ type, amount }) => amount && type !== 'bet-returned');
  // The part of the blind that would otherwise go back to its owner. Its return line is then left
  // out and the amount is added to the result, the total pot and the summary instead: with 50
  // returned and a pot of 100, all three say 150. It is zero in any other hand, so it can be added
  // without a check.
  const wonBlind = isWalk && showdown.length === 0 ? returnedTo(hand, pots[0]!.contenders[0]!) : 0;
  const actionLines = (actions: PlayedAction[]) =>
    actions
      .filter(({ type }) => !wonBlind || type !== 'bet-returned')
      .map(action => `${actor(action.seat)} ${actionText(action, hand, money)}`);
  // One line for each entry of the showdown: mucked hands show the two cards held, opened ones the
  // best five.
  const openingLines = showdown.map(({ seat, isMucked }) => {
    const opened = isMucked ? `Mucks [${cardsOf(seat).join(' ')}]` : `Showdown [${bestFive(hand, seat)}]`;
    return `${actor(seat)} ${opened} (${kind(seat)})`;
  });
  // Worked out for every hand but written only without a showdown, when the first contender of the
  // main pot is the one who is left.
  const winner = pots[0]!.contenders[0]!;
  const hidden = `${actor(winner)} Does not show [${cardsOf(winner).join(' ')}] (${kind(winner)})`;

  // Folds are settled first, so without a showdown the next case is reached only by a player who
  // stayed in. A mucked hand is checked before the comparison of winners and losers, as it shows
  // no kind.
  const outcome = (seat: number) => {
    const fold = foldOf(hand, seat);
    if (fold)
      return fold.street === 'preflop' ? 'Folded before the FLOP' : `Folded on the ${fold.street.toUpperCase()}`;
    const won = wonBy(hand, seat) + wonBlind;
    if (showdown.length === 0) return `${money(won)} [Does not show]  `;
    if (showdown.some(entry => entry.seat === seat && entry.isMucked)) return `[Mucked] [${cardsOf(seat).join(' ')}]  `;
    return `${won ? `${money(won)} ` : table.tournament ? 'lose' : 'lost'} with ${kind(seat)} [${cardsOf(seat).join(' ')}-${bestFive(hand, seat)}]  `;
  };

  // The order of the file. The board is filled up with empty texts to five places, so a hand that
  // ended on the flop has two blanks after its third card.
  const lines = [
    `${header(hand)} - ${timeText(hand.startedAtMs, '-')}`,
    ...players.map(({ seat, chips }) => {
      const stack = table.tournament ? withCommas(chips) : money(chips);
      return `Seat ${seat}: ${places.get(seat)}${seat === hand.hero ? ' [ME]' : ''} (${stack} in chips)`;
    }),
    `Dealer : Set dealer [${hand.button}] `,
    ...posts.map((post, i) => {
      const words = post.isAllIn ? 'All-in' : postWords(post, posts.slice(0, i), hand);
      return `${actor(post.seat)} ${words} ${money(post.amount)} `;
    }),
    '*** HOLE CARDS ***',
    ...players.map(({ seat, cards }) => `${actor(seat)} Card dealt to a spot [${cards!.join(' ')}] `),
    ...actionLines(actionsOn(hand, 'preflop')),
    ...dealtStreets(hand).flatMap(({ street, text }) => [
      `*** ${street.toUpperCase()} *** ${text}`,
      ...actionLines(actionsOn(hand, street)),
    ]),
    ...(showdown.length ? openingLines : [hidden]),
    ...pots.flatMap(({ shares }, i) =>
      shares.map(
        ({ seat, amount }) =>
          `${actor(seat)} ${table.tournament ? 'Hand Result' : 'Hand result'}${i ? '-Side pot' : ''} ${money(amount + wonBlind)} `,
      ),
    ),
    ...finishLines(hand, actor),
    '*** SUMMARY ***',
    `Total Pot(${money(potTotal(hand) + wonBlind)})`,
    ...boards.filter(board => board.length).map(board => `Board [${[...board, '', ''].slice(0, 5).join(' ')}]`),
    ...players.map(({ seat }) => `Seat+${seat}: ${places.get(seat)} ${outcome(seat)}`),
  ];
  // Only cash tables have needless blanks.
  return (table.tournament ? lines.map(line => line.trimEnd().replace('  [ME]', ' [ME]')) : lines).join('\n');
}

function header({ id, table }: PlayedHand): string {
  const { tournament, smallBlind, bigBlind, name } = table;
  // A cash table is known by a number, made from its name if need be, while a tournament table
  // keeps its name.
  if (!tournament) return `${id} TBL#${tableNumber(name)} HOLDEM No Limit`;
  const level = `Level ${tournament.level} (${smallBlind}/${bigBlind})`;
  return `${id}: HOLDEM Tournament #${tournament.id} TBL#${name}, Normal- ${level}`;
}

/** From the player behind the big blind on: UTG, UTG+1 ... Dealer, Small Blind, Big Blind. */
function placesOf(hand: PlayedHand): Map<number, string> {
  // The button is tested before the small blind, so with two players, where one seat is both, that
  // seat is the Dealer. Players without cards get no place.
  const { button, smallBlind, bigBlind } = hand;
  let others = 0;
  return new Map(
    clockwiseAfter(bigBlind, dealtIn(hand)).map(({ seat }) => {
      if (seat === button) return [seat, 'Dealer'];
      if (seat === smallBlind) return [seat, 'Small Blind'];
      if (seat === bigBlind) return [seat, 'Big Blind'];
      // The counter is raised after it is tested: the first such seat finds 0 and is UTG, the
      // second finds 1 and is UTG+1.
      return [seat, others++ ? `UTG+${others - 1}` : 'UTG'];
    }),
  );
}

/**
 * Needs the posts made before this one, because the first big blind and a later one differ only by
 * their order.
 */
function postWords({ type }: PlayedPost, earlier: PlayedPost[], { table }: PlayedHand): string {
  if (type === 'ante') return 'Ante chip';
  if (type === 'dead') return 'Posts dead chip';
  if (type === 'sb') return table.tournament ? 'Small blind' : 'Small Blind';
  return earlier.some(post => post.type === 'bb') ? 'Posts chip' : 'Big blind';
}

function actionText(action: PlayedAction, { id, table }: PlayedHand, money: Money): string {
  const { seat, type, amount, raiseTo, isAllIn } = action;
  if (type === 'bet-returned') return `Return uncalled portion of bet ${money(amount)} `;
  // Now and then somebody's time runs out.
  const isLate = (id + seat) % 5 === 0;
  if (isLate && isAllIn) return `All-in(${type === 'raise' ? 'raise-' : ''}timeout) ${money(amount)} `;
  if (isLate && type === 'fold') return 'Folds(timeout)';
  // The chips that are added come first.
  if (type === 'raise') return `${isAllIn ? 'All-in(raise)' : 'Raises'} ${money(amount)} to ${money(raiseTo!)}`;
  if (isAllIn) return `All-in ${money(amount)} `;
  // Makes "Checks" from "check". Only a tournament call stays without the "s".
  const verb = type === 'call' && table.tournament ? 'Call' : `${type[0]!.toUpperCase()}${type.slice(1)}s`;
  return amount ? `${verb} ${money(amount)} ` : verb;
}

/**
 * The same cards are used in the showdown line and in the summary, so both show the same five.
 */
const bestFive = (hand: PlayedHand, seat: number) =>
  solve([...playerAt(hand, seat).cards!, ...hand.boards[0]!]).cards.join(' ');

/**
 * Before the flop there are only two cards, too few for handKind, so equal ranks decide: "Ah Ad"
 * is a pair, "Ah Kd" a high card. Later kinds have " Pair" and " Of A Kind" put in lower case.
 */
function kindOf(cards: string[]): string {
  if (cards.length < 5) return cards[0]![0] === cards[1]![0] ? 'One pair' : 'High Card';
  return handKind(cards).replace(/ (Pair|Of A Kind)/, words => words.toLowerCase());
}

/**
 * The bounty goes to the player who knocked the other out and comes before the loser's ranking.
 * The winner, at place 1, doesn't stand up, and a prize of zero gets no line.
 */
const finishLines = (hand: PlayedHand, actor: (seat: number) => string) =>
  hand.finishes.flatMap(({ seat, place, prize, eliminatedBy: by }) => [
    ...(by ? [`${actor(by.seat)} BOUNTY PRIZE [${hand.table.currency}${inBrief(by.paid)}]`] : []),
    `${actor(seat)} Ranking ${place}`,
    ...(prize ? [`${actor(seat)} Prize Cash [${hand.table.currency}${inFull(prize)}]`] : []),
    ...(place > 1 ? [`${actor(seat)} Stand`] : []),
  ]);
