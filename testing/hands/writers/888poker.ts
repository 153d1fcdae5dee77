/*
 * Turns played hands into the text of an 888poker hand history, each hand followed by blank lines.
 * `handText` builds one list of lines from the header to the payouts, taking the facts of the hand
 * from `./facts` and the wording of amounts and times from `./words`. The local `money` is passed
 * on to `postWords`, so that posts and actions write chips alike.
 */
import type { PlayedAction, PlayedHand, PlayedPost } from '../playedHand';
import { actionsOn, dealtIn, dealtStreets, heroOf, playerAt } from './facts';
import { inBrief, type Money, timeText } from './words';

export const write888poker = (hands: PlayedHand[]): string => hands.map(hand => `${handText(hand)}\n\n\n\n`).join('');

/** Chips that nobody called go back without a word, and neither rake nor all-ins are mentioned. */
function handText(hand: PlayedHand): string {
  const { id, table, posts, showdown, pots } = hand;
  // Tournament chips are plain numbers; cash amounts carry the table's currency.
  const money: Money = chips => (table.tournament ? String(chips) : table.currency + inBrief(chips));
  const name = (seat: number) => playerAt(hand, seat).name;
  const players = dealtIn(hand);
  const hero = heroOf(hand);
  // The blank given to `timeText` lets one split yield all four parts, which the header prints
  // with the day first.
  const [year, month, day, time] = timeText(hand.startedAtMs, ' ').split(' ');
  const blinds = `${money(table.smallBlind)}/${money(table.bigBlind)} Blinds`;
  // The verb is the type with an s added, and the brackets are left out when the amount is zero or
  // absent.
  const actionLines = (actions: PlayedAction[]) =>
    actions
      .filter(({ type }) => type !== 'bet-returned')
      .map(({ seat, type, amount }) => `${name(seat)} ${type}s${amount ? ` [${money(amount)}]` : ''}`);

  return [
    `#Game No : ${id}`,
    `***** 888poker Hand History for Game ${id} *****`,
    `${blinds} No Limit Holdem - *** ${day} ${month} ${year} ${time}`,
    `${tableName(hand)} ${table.maxSeats} Max (Real Money)`,
    `Seat ${hand.button} is the button`,
    `Total number of players : ${players.length}`,
    ...players.map(({ seat, chips }) => `Seat ${seat}: ${name(seat)} ( ${money(chips)} )`),
    ...posts.filter(({ type }) => type !== 'dead').map(post => `${name(post.seat)} ${postWords(hand, post, money)}`),
    '** Dealing down cards **',
    ...(hero ? [`Dealt to ${hero.name} [ ${hero.cards!.join(', ')} ]`] : []),
    ...actionLines(actionsOn(hand, 'preflop')),
    ...dealtStreets(hand).flatMap(({ street, cards }) => [
      `** Dealing ${street} ** [ ${cards.join(', ')} ]`,
      ...actionLines(actionsOn(hand, street)),
    ]),
    '** Summary **',
    ...(showdown.length
      ? showdown.map(({ seat, isMucked }) => {
          // A mucked hand still names its cards; just the verb differs.
          return `${name(seat)} ${isMucked ? 'mucks' : 'shows'} [ ${playerAt(hand, seat).cards!.join(', ')} ]`;
        })
      : [`${name(pots[0]!.contenders[0]!)} did not show his hand`]),
    ...pots.flatMap(({ shares }) => shares.map(({ seat, amount }) => `${name(seat)} collected [ ${money(amount)} ]`)),
  ].join('\n');
}

function tableName({ table }: PlayedHand): string {
  const { tournament, name, currency } = table;
  if (!tournament) return `Table ${name}`;
  // The bounty is counted into the first part: 500 + 500 and a fee of 100 are written as 1000 and
  // 100 cents. `money` would not do here, since it writes tournament amounts as chips without a
  // currency.
  const price = `${currency}${inBrief(tournament.prizeShare + tournament.bounty)} + ${currency}${inBrief(tournament.fee)}`;
  return `Tournament #${tournament.id} ${price} - Table #${name}`;
}

function postWords({ posts }: PlayedHand, { seat, type, amount }: PlayedPost, money: Money): string {
  // The caller skips posts of type `dead`, so they are told here with the player's other post: a
  // dead 5 and a live 10 become `5 + 10` on one line.
  const dead = posts.find(post => post.seat === seat && post.type === 'dead');
  if (dead) return `posts dead blind [${money(dead.amount)} + ${money(amount)}]`;
  return `posts ${type === 'ante' ? 'ante' : type === 'sb' ? 'small blind' : 'big blind'} [${money(amount)}]`;
}
