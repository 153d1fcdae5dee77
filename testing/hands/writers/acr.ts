/*
 * Writes played hands as ACR hand histories. `handText` prepares the lines of the streets and the
 * showdown first and then puts them between the header, the posts and a summary with one line for
 * each player dealt in. Pot lines recur through the hand and show the pot after rake, so they
 * depend on `potBefore` and `rakeOf` agreeing with the hand's final total and rake. Made hands are
 * described by `bestFive`, both at the showdown and in the summary.
 */
import { solve } from '../../../poker/solvedHand';
import type { PlayedAction, PlayedHand, PlayedPost } from '../playedHand';
import { rakeOf } from '../pots';
import {
  actionsOn,
  dealtIn,
  dealtStreets,
  foldOf,
  hasBet,
  heroOf,
  playerAt,
  potBefore,
  potTotal,
  roles,
  wonBy,
} from './facts';
import { actionWords, describeHand, inFull, type Money, timeText } from './words';

export const writeAcr = (hands: PlayedHand[]): string => hands.map(hand => `${handText(hand)}\n\n`).join('');

function handText(hand: PlayedHand): string {
  const { table, posts, pots, showdown } = hand;
  // Tournament chips get a fixed `.00`, so 1500 is written as `1500.00` without a currency.
  const money: Money = chips => (table.tournament ? `${chips}.00` : table.currency + inFull(chips));
  const name = (seat: number) => playerAt(hand, seat).name;
  const hero = heroOf(hand);
  // The first amount is what remains after rake: a pot of 200 with a rake of 10 shows 190.
  // Tournaments leave out the rake.
  const potLine = (pot: number, rake: number) =>
    `Main pot ${money(pot - rake)}${table.tournament ? '' : ` | Rake ${money(rake)}`}`;

  const streetLines = dealtStreets(hand).flatMap(({ street, text }) => {
    // This is the pot before the street's first action, and its rake is worked out afresh from
    // that size. The showdown line takes `hand.rake` instead.
    const pot = potBefore(hand, street);
    return [
      `*** ${street.toUpperCase()} *** ${text}`,
      potLine(pot, rakeOf(pot, table, true)),
      ...actionsOn(hand, street).map(action => actionLine(name(action.seat), action, money)),
    ];
  });
  const showdownLines = [
    '*** SHOW DOWN ***',
    potLine(potTotal(hand), hand.rake),
    ...showdown.map(({ seat }) => {
      const cards = playerAt(hand, seat).cards!;
      return `${name(seat)} shows [${cards.join(' ')}] (${bestFive([...cards, ...hand.boards[0]!])})`;
    }),
    ...pots.toReversed().flatMap(({ shares }, i) => {
      // Pots are told from the last side pot down to the main pot, which is first in `pots`. Of
      // three pots the lines name `side pot-2`, `side pot-1` and `main pot`.
      const pot = i === pots.length - 1 ? 'main pot' : `side pot-${pots.length - 1 - i}`;
      return shares.map(({ seat, amount }) => `${name(seat)} collected ${money(amount)} from ${pot}`);
    }),
  ];

  return [
    `${header(hand, money)}- ${timeText(hand.startedAtMs)} UTC`,
    `${table.tournament ? `Table '${table.name}'` : table.name} ${table.maxSeats}-max Seat #${hand.button} is the button`,
    ...hand.players.map(({ seat, chips, isSittingOut }) => {
      // Those who sit out are listed here too, while the summary covers just the players dealt in.
      return `Seat ${seat}: ${name(seat)} (${money(chips)})${isSittingOut ? ' is sitting out' : ''}`;
    }),
    ...posts.filter(({ type }) => type !== 'dead').map(post => `${name(post.seat)} ${postWords(hand, post, money)}`),
    '*** HOLE CARDS ***',
    ...(table.ante ? [potLine(potBefore(hand, 'preflop'), 0)] : []),
    ...(hero ? [`Dealt to ${hero.name} [${hero.cards!.join(' ')}]`] : []),
    ...actionsOn(hand, 'preflop').map(action => actionLine(name(action.seat), action, money)),
    ...streetLines,
    ...(showdown.length ? showdownLines : [`${name(pots[0]!.contenders[0]!)} does not show`]),
    '*** SUMMARY ***',
    `Total pot ${money(potTotal(hand) - hand.rake)}${hand.rake ? ` | Rake ${money(hand.rake)}` : ''}`,
    ...hand.boards.filter(board => board.length).map(board => `Board [${board.join(' ')}]`),
    ...dealtIn(hand).map(({ seat }) => `Seat ${seat}: ${name(seat)}${roles(hand, seat)} ${outcome(hand, seat, money)}`),
  ].join('\n');
}

/**
 * The cash header ends with a blank and the tournament header does not, because `handText` adds
 * the dash directly after it.
 */
function header({ id, table }: PlayedHand, money: Money): string {
  const { tournament } = table;
  const blinds = `${money(table.smallBlind)}/${money(table.bigBlind)}`;
  if (!tournament) return `Hand #${id} - Holdem(No Limit) - ${blinds} `;
  // The three parts are cents and add up to the full price: 500 + 500 + 100 gives `$11`.
  const title = `$${(tournament.prizeShare + tournament.bounty + tournament.fee) / 100} Tournament #${tournament.id}`;
  return `Game Hand #${id} - ${title} - Holdem(No Limit) - Level ${tournament.level} (${blinds})`;
}

function postWords({ posts }: PlayedHand, { seat, type, amount }: PlayedPost, money: Money): string {
  // The caller leaves out `dead` posts, so the player's other post has to carry both amounts as
  // one sum: a dead 5 and a live 10 are written as 15.
  const dead = posts.find(post => post.seat === seat && post.type === 'dead');
  if (dead) return `posts dead ${money(dead.amount + amount)}`;
  if (type === 'ante') return `posts ante ${money(amount)}`;
  return `posts the ${type === 'sb' ? 'small' : 'big'} blind ${money(amount)}`;
}

/** A raise names the chips that are added first, unlike in other rooms. */
function actionLine(name: string, action: PlayedAction, money: Money): string {
  if (action.type === 'bet-returned') return `Uncalled bet (${money(action.amount)}) returned to ${name}`;
  // `actionWords` prints `raiseBy` as the size of a raise; here it is replaced by all the chips
  // the player puts in with this action.
  return `${name} ${actionWords({ ...action, raiseBy: action.amount }, money)}`;
}

const bestFive = (cards: string[]) => `${describeHand(cards)} [${solve(cards).cards.join(' ')}]`;

function outcome(hand: PlayedHand, seat: number, money: Money): string {
  // The order of the checks matters: folds are settled first, so the lines further down deal with
  // players who stayed to the end.
  const fold = foldOf(hand, seat);
  if (fold?.street === 'preflop') {
    // The extra words are for a player who had no role at the table and put in no bet.
    return `folded on the Pre-Flop${roles(hand, seat) || hasBet(hand, seat) ? '' : ' and did not bet'}`;
  }
  // Capitalizes the street, so `turn` becomes `Turn`.
  if (fold) return `folded on the ${fold.street[0]!.toUpperCase()}${fold.street.slice(1)}`;
  const won = wonBy(hand, seat);
  // Without a showdown, who has not folded is the winner, so there are no cards to describe and no
  // loser to tell.
  if (hand.showdown.length === 0) return `did not show and won ${money(won)}`;
  const cards = playerAt(hand, seat).cards!;
  const result = won ? `won ${money(won)}` : 'lost';
  return `showed [${cards.join(' ')}] and ${result} with ${bestFive([...cards, ...hand.boards[0]!])}`;
}
