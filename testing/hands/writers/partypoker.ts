import { solve } from '../../../poker/solvedHand';
import type { PlayedAction, PlayedHand } from '../playedHand';
import { hiddenName } from './codes';
import { actionsOn, dealtIn, dealtStreets, foldOf, heroOf, playerAt, returnedTo, wonBy } from './facts';
import { describeHand, inFull, type Money } from './words';

export const writePartypoker = (hands: PlayedHand[]): string => hands.map(hand => `${handText(hand)}\n\n`).join('');

/** Chips that nobody called count among the winner's: only his balance at the end tells them from the pot. */
function handText(hand: PlayedHand): string {
  const { id, table, pots, boards } = hand;
  const money: Money = chips => (table.tournament ? String(chips) : table.currency + inFull(chips));
  const plain: Money = chips => (table.tournament ? String(chips) : inFull(chips));
  const name = (seat: number) => playerAt(hand, seat).name;
  const players = dealtIn(hand);
  const hero = heroOf(hand);
  const actionLines = (actions: PlayedAction[]) =>
    actions
      .filter(({ type }) => type !== 'bet-returned')
      .flatMap(action => [
        `${name(action.seat)} ${actionText(action, plain)}`,
        ...(action.isAllIn ? [`${name(action.seat)} is all-In.`] : []),
      ]);
  const potNames = pots.map((_, i) => (i === 0 ? 'Main Pot' : `Side Pot ${i}`));
  const potSizes = pots.map((pot, i) => `${potNames[i]}: ${money(pot.amount - pot.rake)}`);
  const isAllIn = [...hand.posts, ...hand.actions].some(entry => entry.isAllIn);

  return [
    `***** Hand History For Game ${id}${hiddenName(String(id))} *****`,
    `${title(hand, plain)} - ${americanDate(hand.startedAtMs)}`,
    `${tableName(hand)} (Real Money) -- Seat ${hand.button} is the button`,
    `Total number of players : ${players.length}/${table.maxSeats}`,
    ...hand.players.map(({ seat, chips }) => `Seat ${seat}: ${name(seat)} (${money(chips)})`),
    ...hand.posts.map(({ seat, type, amount }) => `${name(seat)} posts ${POST_WORDS[type]} (${plain(amount)})`),
    '** Dealing down cards **',
    ...(hero ? [`Dealt to ${hero.name} [ ${hero.cards!.join(', ')} ]`] : []),
    ...actionLines(actionsOn(hand, 'preflop')),
    ...dealtStreets(hand).flatMap(({ street, cards }) => [
      `** Dealing ${street[0]!.toUpperCase()}${street.slice(1)} ** : [ ${cards.join(', ')} ]`,
      ...actionLines(actionsOn(hand, street)),
    ]),
    ...(isAllIn && hand.showdown.length
      ? pots.map(({ amount, rake, contenders }, i) => {
          return `Creating ${potNames[i]} with ${money(amount - rake)} with ${contenders.map(name).join(', ')}`;
        })
      : []),
    '** Summary **',
    `${potSizes.join(' ')}${hand.rake ? ` Rake: ${money(hand.rake)}` : ''}`,
    ...boards.filter(board => board.length).map(board => `Board: [ ${board.join(', ')} ]`),
    ...players.map(({ seat }) => `${name(seat)} ${balance(hand, seat, money)}`),
  ].join('\n');
}

const POST_WORDS = { sb: 'small blind', bb: 'big blind', ante: 'ante', straddle: 'straddle', dead: 'dead blind' };

function title({ table }: PlayedHand, plain: Money): string {
  const { tournament, currency, smallBlind, bigBlind } = table;
  const blinds = `${plain(smallBlind)}/${plain(bigBlind)}`;
  if (!tournament) return `${blinds} Texas Holdem Game Table (NL)`;
  const { prizeShare, bounty, fee } = tournament;
  const buyIn = `${currency}${inFull(prizeShare + bounty)} + ${currency}${inFull(fee)}`;
  return `${blinds} Tourney Texas Holdem Game Table (NL) (MTT Tournament #${tournament.id}) (Buyin ${buyIn})`;
}

const tableName = ({ table: { tournament, name } }: PlayedHand) =>
  tournament ? `Table (${tournament.id}) Table #${name}` : `Table ${name}`;

/** "Mon Feb 09 12:55:26 EST 2026" */
function americanDate(timeMs: number): string {
  const [weekday, day, month, year, time] = new Date(timeMs).toUTCString().split(/,? /) as string[];
  return `${weekday} ${month} ${day} ${time} EST ${year}`;
}

/** A raise names the chips that are added, then what lies in front. */
function actionText({ type, amount, raiseTo }: PlayedAction, plain: Money): string {
  if (type === 'raise') return `raises ${plain(amount)} to ${plain(raiseTo!)}`;
  return amount ? `${type}s (${plain(amount)})` : `${type}s `;
}

function balance(hand: PlayedHand, seat: number, money: Money): string {
  const { chips, net, cards } = playerAt(hand, seat);
  const left = `balance ${money(chips + net)}`;
  if (foldOf(hand, seat)) return `${left}, ${net ? `lost ${money(-net)}` : "didn't bet"} (folded)`;
  const collected = wonBy(hand, seat) + returnedTo(hand, seat);
  const gain = `${net < 0 ? '-' : '+'}${money(Math.abs(net))}`;
  const result = collected
    ? `bet ${money(collected - net)}, collected ${money(collected)}, net ${gain}`
    : `lost ${money(-net)}`;
  if (hand.showdown.length === 0) return `${left}, ${result}`;
  const all = [...cards!, ...hand.boards[0]!];
  return `${left}, ${result}[ ${cards!.join(', ')} ] [ ${describeHand(all).toLowerCase()} -- ${solve(all).cards.join(',')} ]`;
}
