/*
 * Writes hands as partypoker text in one of two layouts, chosen for each hand by isOlder. handText
 * and olderHandText both collect lines in the order of play and join them with line breaks. Each
 * makes its own chip formatter and passes it down to the functions for titles, actions and
 * balances, so these need not know whether they write cash or tournament chips. The blinds come
 * from posted in both layouts, except in older tournaments, which name the level instead.
 */
import { solve } from '../../../poker/solvedHand';
import { clockwiseAfter } from '../blinds';
import type { PlayedAction, PlayedHand } from '../playedHand';
import { hiddenName, tableNumber } from './codes';
import { actionsOn, dealtIn, dealtStreets, foldOf, heroOf, playerAt, returnedTo, wonBy } from './facts';
import { describeHand, inFull, type Money, withCommas } from './words';

/** Half of the tables write as the room did until about 2015. */
export const writePartypoker = (hands: PlayedHand[]): string =>
  hands.map(hand => `${isOlder(hand) ? olderHandText(hand) : handText(hand)}\n\n`).join('');

/**
 * An even number, taken from table name and tournament id, selects the older layout. A tournament
 * hand must also have its blinds in the usual seats, because that layout leaves the posters to be
 * worked out from the button; otherwise it is written by handText.
 */
const isOlder = (hand: PlayedHand) => {
  const { table } = hand;
  const isOlderTable = Number(tableNumber(`${table.name} ${table.tournament?.id}`)) % 2 === 0;
  return isOlderTable && (!table.tournament || areBlindsBehindButton(hand));
};

/** The older tournaments don't say who posted. */
function areBlindsBehindButton(hand: PlayedHand): boolean {
  // With two players the button itself has to be the small blind. With more, the next two dealt in
  // must be small and big blind: button 3 among seats 3, 5 and 8 needs 5 and 8.
  const { button, smallBlind, bigBlind } = hand;
  const [first, second] = clockwiseAfter(button, dealtIn(hand)).map(({ seat }) => seat);
  return dealtIn(hand).length === 2 ? smallBlind === button : first === smallBlind && second === bigBlind;
}

/** Chips that nobody called count among the winner's: only his balance at the end tells them from the pot. */
function handText(hand: PlayedHand): string {
  const { id, table, pots, boards } = hand;
  // In a cash game `money` carries the currency sign and `plain` leaves it out; for tournament
  // chips both give the bare number. Stacks, pots and balances use the first, posts and actions
  // the second.
  const money: Money = chips => (table.tournament ? String(chips) : table.currency + inFull(chips));
  const plain: Money = chips => (table.tournament ? String(chips) : inFull(chips));
  const name = (seat: number) => playerAt(hand, seat).name;
  // Only those dealt in count for the number of players and the summary, while the seat list
  // further down names everyone in hand.players.
  const players = dealtIn(hand);
  const hero = heroOf(hand);
  // An all-in adds a second line behind the action. Returned bets get no line at all and show up
  // only in the balances.
  const actionLines = (actions: PlayedAction[]) =>
    actions
      .filter(({ type }) => type !== 'bet-returned')
      .flatMap(action => [
        `${name(action.seat)} ${actionText(action, plain)}`,
        ...(action.isAllIn ? [`${name(action.seat)} is all-In.`] : []),
      ]);
  const potNames = pots.map((_, i) => (i === 0 ? 'Main Pot' : `Side Pot ${i}`));
  // Pots are named after rake: 1000 with a rake of 50 is written as 950.
  const potSizes = pots.map((pot, i) => `${potNames[i]}: ${money(pot.amount - pot.rake)}`);
  // A blind or ante that takes the last chips counts as well. The 'Creating' lines need both an
  // all-in and a showdown.
  const isAllIn = [...hand.posts, ...hand.actions].some(entry => entry.isAllIn);

  return [
    `***** Hand History For Game ${id}${hiddenName(String(id))} *****`,
    `${title(hand, plain)} - ${americanDate(hand.startedAtMs)}`,
    `${tableName(hand)} (Real Money) -- Seat ${hand.button} is the button`,
    `Total number of players : ${players.length}/${table.maxSeats}`,
    ...hand.players.map(({ seat, chips }) => `Seat ${seat}: ${name(seat)} (${money(chips)})`),
    ...posted(hand).map(({ seat, words, amount }) => `${name(seat)} posts ${words} (${plain(amount)})`),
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

/** Who missed both blinds pays them at once. */
const posted = ({ posts }: PlayedHand) =>
  posts
    .filter(({ type }) => type !== 'dead')
    .map(({ seat, type, amount }) => {
      // A dead blind is added to the same seat's big blind: 50 dead and 100 big give one line of
      // 150. The filter above keeps the dead post from getting a line of its own.
      const dead = type === 'bb' && posts.find(other => other.seat === seat && other.type === 'dead');
      return dead
        ? { seat, words: 'big blind + dead', amount: amount + dead.amount }
        : { seat, words: POST_WORDS[type], amount };
    });

function title({ table }: PlayedHand, plain: Money): string {
  const { tournament, currency, smallBlind, bigBlind } = table;
  const blinds = `${plain(smallBlind)}/${plain(bigBlind)}`;
  if (!tournament) return `${blinds} Texas Holdem Game Table (NL)`;
  const { prizeShare, bounty, fee } = tournament;
  // The bounty is part of the first figure: a prize share of 450, a bounty of 450 and a fee of 100
  // are written as 900 plus 100.
  const buyIn = `${currency}${inFull(prizeShare + bounty)} + ${currency}${inFull(fee)}`;
  return `${blinds} Tourney Texas Holdem Game Table (NL) (MTT Tournament #${tournament.id}) (Buyin ${buyIn})`;
}

const tableName = ({ table: { tournament, name } }: PlayedHand) =>
  tournament ? `Table (${tournament.id}) Table #${name}` : `Table ${name}`;

/** "Mon Feb 09 12:55:26 EST 2026" */
function americanDate(timeMs: number): string {
  // toUTCString gives "Mon, 09 Feb 2026 12:55:26 GMT". Splitting at a space with an optional comma
  // before it yields the five parts that are needed here, and the zone at the end is left over.
  const [weekday, day, month, year, time] = new Date(timeMs).toUTCString().split(/,? /) as string[];
  return `${weekday} ${month} ${day} ${time} EST ${year}`;
}

/** A raise names the chips that are added, then what lies in front. */
function actionText({ type, amount, raiseTo }: PlayedAction, plain: Money): string {
  if (type === 'raise') return `raises ${plain(amount)} to ${plain(raiseTo!)}`;
  // Without an amount, as for a check or a fold, the line ends in a space.
  return amount ? `${type}s (${plain(amount)})` : `${type}s `;
}

/**
 * What a seat put in isn't stored but follows from collected minus net. Someone who bets 300, gets
 * 100 back uncalled and wins a pot of 390 has collected 490 at a net of 190, so the line says that
 * he bet 300.
 */
function balance(hand: PlayedHand, seat: number, money: Money): string {
  const { chips, net, cards } = playerAt(hand, seat);
  const left = `balance ${money(chips + net)}`;
  // A folded seat with a net of zero put nothing in. Otherwise its net is negative, and the sign
  // is turned to write the loss as a positive amount.
  if (foldOf(hand, seat)) return `${left}, ${net ? `lost ${money(-net)}` : "didn't bet"} (folded)`;
  const collected = wonBy(hand, seat) + returnedTo(hand, seat);
  const gain = `${net < 0 ? '-' : '+'}${money(Math.abs(net))}`;
  const result = collected
    ? `bet ${money(collected - net)}, collected ${money(collected)}, net ${gain}`
    : `lost ${money(-net)}`;
  // Without a showdown the cards stay unnamed. Past this line the seat must have cards, and the
  // first board is the one that its hand is described with.
  if (hand.showdown.length === 0) return `${left}, ${result}`;
  const all = [...cards!, ...hand.boards[0]!];
  return `${left}, ${result}[ ${cards!.join(', ')} ] [ ${describeHand(all).toLowerCase()} -- ${solve(all).cards.join(',')} ]`;
}

/** Tournaments name blinds and antes with the level alone, there is no summary, and a line break is missing now and then. */
function olderHandText(hand: PlayedHand): string {
  const { id, table, pots, showdown } = hand;
  const { tournament } = table;
  const currency = table.currency === '€' ? 'EUR' : 'USD';
  // Cash amounts carry both the sign in front and the currency code behind; tournament chips carry
  // neither.
  const money: Money = chips => (tournament ? withCommas(chips) : `${table.currency}${inFull(chips)} ${currency}`);
  const name = (seat: number) => playerAt(hand, seat).name;
  const hero = heroOf(hand);
  // The break between the two sentences of a win by fold is left out when the id divides by 3:
  // hand 9 has them on one line, hand 10 on two. Since it hangs on the id, writing the same hand
  // again gives the same text.
  const gap = id % 3 === 0 ? '' : '\n';
  const actionLines = (actions: PlayedAction[]) =>
    actions
      .filter(({ type }) => type !== 'bet-returned')
      .map(action => `${name(action.seat)} ${olderActionText(action, money)}`);
  const wins = (seat: number, amount: number) => `${name(seat)} wins ${money(amount)}${tournament ? ' chips' : ''}`;
  // A bet that nobody called is a side pot of its own.
  const returned = hand.players.flatMap(({ seat }) => {
    // Existing side pots are numbered from 1 to pots.length - 1, so pots.length is the next free
    // number: with a main pot and one side pot, the returned bet becomes side pot 2.
    const amount = returnedTo(hand, seat);
    return amount ? [`${wins(seat, amount)} from the side pot ${pots.length} with the best hand.`] : [];
  });
  // Read only when there was no showdown, where the first contender of the main pot is the one who
  // didn't fold.
  const winner = pots[0]!.contenders[0]!;

  // At a showdown the returned bet comes first, then the shares from the main pot upwards. After a
  // fold there is a single line for the winner, with the returned bet added to his winnings, so
  // `returned` must not be printed there too.
  return [
    `***** Hand History for Game ${id} *****`,
    `${olderTitle(hand, money)} - ${longDate(hand.startedAtMs)}`,
    `Table ${table.name} (Real Money)`,
    `Seat ${hand.button} is the button`,
    `Total number of players : ${dealtIn(hand).length}/${table.maxSeats}`,
    ...hand.players.map(({ seat, chips }) => `Seat ${seat}: ${name(seat)} ( ${money(chips)} )`),
    ...(tournament
      ? [`Trny: ${tournament.id} Level: ${tournament.level}`, levelBlinds(hand, money)]
      : posted(hand).map(({ seat, words, amount }) => `${name(seat)} posts ${words} [${money(amount)}].`)),
    '** Dealing down cards **',
    ...(hero ? [`Dealt to ${hero.name} [  ${hero.cards!.join(' ')} ]`] : []),
    ...actionLines(actionsOn(hand, 'preflop')),
    ...dealtStreets(hand).flatMap(({ street, cards }) => [
      `** Dealing ${street[0]!.toUpperCase()}${street.slice(1)} ** [ ${cards.join(', ')} ]`,
      ...actionLines(actionsOn(hand, street)),
    ]),
    ...(showdown.length
      ? [
          ...showdown.map(
            ({ seat, isMucked }) =>
              `${name(seat)} ${isMucked ? "doesn't show" : 'shows'} [ ${playerAt(hand, seat).cards!.join(', ')} ]the best hand.`,
          ),
          ...returned,
          ...pots
            .flatMap(({ shares }, i) => shares.map(share => ({ ...share, pot: i ? `side pot ${i}` : 'main pot' })))
            .map(({ seat, amount, pot }) => `${wins(seat, amount)} from the ${pot} with the best hand.`),
        ]
      : [`${name(winner)} does not show cards.${gap}${wins(winner, wonBy(hand, winner) + returnedTo(hand, winner))}`]),
  ].join('\n');
}

function olderTitle({ table }: PlayedHand, money: Money): string {
  const { tournament, currency, smallBlind, bigBlind } = table;
  // The small blind goes around `money` so that the currency code stands only once, behind the big
  // blind.
  if (!tournament) return `${currency}${inFull(smallBlind)}/${money(bigBlind)} NL Texas Hold'em`;
  const { prizeShare, bounty, fee } = tournament;
  return `NL Texas Hold'em ${currency}${inFull(prizeShare + bounty)} Buy-in  + ${currency}${inFull(fee)} Entry Fee `;
}

function levelBlinds({ table: { smallBlind, bigBlind, ante } }: PlayedHand, money: Money): string {
  const blinds = `${money(smallBlind)}/${money(bigBlind)}`;
  return ante ? `Blinds-Antes(${blinds} -${money(ante)})` : `Blinds(${blinds})`;
}

/** "Saturday, January 25, 13:58:52 CET 2014" */
function longDate(timeMs: number): string {
  // Language and time zone are given outright, so the settings of the machine don't change the
  // text.
  const part = (options: Intl.DateTimeFormatOptions) =>
    new Date(timeMs).toLocaleString('en-US', { ...options, timeZone: 'UTC' });
  // The ISO form "2014-01-25T13:58:52.000Z" is cut at the T and the dot, which leaves "13:58:52"
  // without milliseconds.
  const [, time] = new Date(timeMs).toISOString().split(/[T.]/);
  const day = part({ weekday: 'long', month: 'long', day: '2-digit' });
  // The year is asked for separately because it stands behind the time and not with the day.
  return `${day}, ${time} CET ${part({ year: 'numeric' })}`;
}

function olderActionText({ type, amount, isAllIn }: PlayedAction, money: Money): string {
  // Takes the place of the verb, so an all-in bet, call and raise read alike. The amount is what
  // this action adds, not the total in front of the player.
  if (isAllIn) return `is all-In  [${money(amount)}]`;
  return amount ? `${type}s [${money(amount)}]` : `${type}s`;
}
