/*
 * Writes hands as PokerStars text with CRLF line ends. handText lays out a hand from header to
 * summary and passes one chip formatter down, so that blinds, actions and pots agree in form.
 * Prizes, bounties and buy-ins go around that formatter, because in a tournament it gives bare
 * chips while these are money. Whether hand.showdown has entries decides between showdownLines and
 * winByFoldLines, and the seat lines at the end get their wording from seatOutcome.
 */
import type { PlayedHand, PlayedPost } from '../playedHand';
import { actionsOn, type DealtStreet, dealtStreets, heroOf, playerAt, potTotal, roles, wonBy } from './facts';
import { seatOutcome } from './seatOutcome';
import { actionWords, describeHand, inBrief, inFull, type Money, ordinal, timeText } from './words';

const CURRENCY_CODES = { $: 'USD', '€': 'EUR' };
const ET_BEHIND_CET_MS = 6 * 3600_000;

/**
 * The byte order mark stands once, in front of the first hand. Four line ends behind a hand close
 * its last line and leave three empty ones.
 */
export const writePokerstars = (hands: PlayedHand[]): string =>
  `\uFEFF${hands.map(hand => `${handText(hand)}\r\n\r\n\r\n\r\n`).join('')}`;

function handText(hand: PlayedHand): string {
  const { table, button } = hand;
  const money: Money = chips => (table.tournament ? String(chips) : table.currency + inBrief(chips));
  const hero = heroOf(hand);
  // A street that is dealt twice gets a line for each board but no actions; asking for them there
  // would repeat the same street's actions under both boards.
  return [
    `${header(hand, money)} - ${dates(hand.startedAtMs)}`,
    `Table '${table.tournament ? `${table.tournament.id} ` : ''}${table.name}' ${table.maxSeats}-max Seat #${button} is the button`,
    ...hand.players.map(({ seat, name, chips, bounty, isSittingOut }) => {
      // The line ends in a space when the player isn't sitting out, since the text behind the
      // bracket is then empty.
      const price = bounty ? `, ${table.currency}${inBrief(bounty)} bounty` : '';
      return `Seat ${seat}: ${name} (${money(chips)} in chips${price}) ${isSittingOut ? 'is sitting out' : ''}`;
    }),
    ...postLines(hand, money),
    '*** HOLE CARDS ***',
    ...(hero ? [`Dealt to ${hero.name} [${hero.cards!.join(' ')}]`] : []),
    ...actionLines(hand, 'preflop', money),
    ...dealtStreets(hand).flatMap(dealt => [
      streetLine(dealt),
      ...(dealt.isTwice ? [] : actionLines(hand, dealt.street, money)),
    ]),
    ...(hand.showdown.length ? showdownLines(hand, money) : winByFoldLines(hand, money)),
    ...finishLines(hand),
    '*** SUMMARY ***',
    ...summaryLines(hand, money),
  ].join('\r\n');
}

function header({ id, table }: PlayedHand, money: Money): string {
  const { tournament, currency, smallBlind, bigBlind } = table;
  // The bracket stays open on purpose: a cash game puts the currency code in before closing it, a
  // tournament closes it at once.
  const blinds = `(${money(smallBlind)}/${money(bigBlind)}`;
  if (!tournament) return `PokerStars Hand #${id}:  Hold'em No Limit ${blinds} ${CURRENCY_CODES[currency]})`;

  // Parts of zero are left out, so a buy-in without a bounty has two figures and not three.
  const parts = [tournament.prizeShare, tournament.bounty, tournament.fee].filter(part => part > 0);
  const price = `${parts.map(part => currency + inFull(part)).join('+')} ${CURRENCY_CODES[currency]}`;
  const level = `Level ${roman(tournament.level)} ${blinds})`;
  return `PokerStars Hand #${id}: Tournament #${tournament.id}, ${price} Hold'em No Limit - ${level}`;
}

/**
 * One X for each ten, then the units from the list: 14 gives X and IV, and 20 gives XX with an
 * empty string behind it.
 */
const roman = (level: number) =>
  'X'.repeat(Math.floor(level / 10)) + ['', 'I', 'II', 'III', 'IV', 'V', 'VI', 'VII', 'VIII', 'IX'][level % 10];

function dates(timeMs: number): string {
  // Takes away a zero behind a space, the first one only, so that an hour of 09 is written as 9.
  const written = (ms: number) => timeText(ms).replace(' 0', ' ');
  return `${written(timeMs)} CET [${written(timeMs - ET_BEHIND_CET_MS)} ET]`;
}

const POST_WORDS = {
  sb: 'small blind',
  bb: 'big blind',
  dead: 'small blind',
  ante: 'the ante',
  straddle: 'straddle',
};

function postLines(hand: PlayedHand, money: Money): string[] {
  const words = ({ seat, type, amount }: PlayedPost) => {
    // A seat that posts both a dead and a big blind gets one line for the two: the dead post
    // returns null and the big blind names the sum, 150 for 50 and 100.
    const [dead, late] = (['dead', 'bb'] as const).map(kind =>
      hand.posts.find(p => p.seat === seat && p.type === kind),
    );
    if (!dead || !late) return `${POST_WORDS[type]} ${money(amount)}`;
    return type === 'dead' ? null : `small & big blinds ${money(dead.amount + late.amount)}`;
  };
  // Posts without words are dropped here, so a dead blind that was joined to the big blind leaves
  // no empty line.
  return hand.posts.flatMap(post => {
    const posted = words(post);
    return posted ? [`${playerAt(hand, post.seat).name}: posts ${posted}${post.isAllIn ? ' and is all-in' : ''}`] : [];
  });
}

const actionLines = (hand: PlayedHand, street: 'preflop' | DealtStreet['street'], money: Money) =>
  actionsOn(hand, street).map(action => {
    const { name } = playerAt(hand, action.seat);
    if (action.type === 'bet-returned') return `Uncalled bet (${money(action.amount)}) returned to ${name}`;
    // Actions without an amount, such as checks and folds, end in a space.
    return `${name}: ${actionWords(action, money)}${action.amount ? '' : ' '}`;
  });

const TIMES = ['FIRST ', 'SECOND '];

const streetLine = ({ street, text, board, isTwice }: DealtStreet) =>
  `*** ${isTwice ? TIMES[board] : ''}${street.toUpperCase()} *** ${text}`;

/**
 * Called only without a showdown, so the first contender of the main pot is taken as the winner,
 * and his share of all pots is told as one sum.
 */
function winByFoldLines(hand: PlayedHand, money: Money): string[] {
  const winner = hand.pots[0]!.contenders[0]!;
  const { name } = playerAt(hand, winner);
  return [`${name} collected ${money(wonBy(hand, winner))} from pot`, `${name}: doesn't show hand `];
}

/** For each board: who plays for the last side pot opens first and is paid, then the pot below it. */
function showdownLines(hand: PlayedHand, money: Money): string[] {
  return hand.boards.flatMap((board, b) => {
    // A seat can contend for several pots but opens once for each board. If seats 1 and 2 play for
    // the side pot and seat 3 only for the main pot, then 1 and 2 show, the side pot is paid, 3
    // shows, and the main pot is paid.
    const opened = new Set<number>();
    // The index is stored before the reversal because potName needs a pot's place counted from the
    // main pot.
    const lastPotFirst = hand.pots.map((pot, i) => ({ pot, i })).reverse();
    const potLines = lastPotFirst.flatMap(({ pot, i }) => [
      ...hand.showdown
        .filter(({ seat }) => pot.contenders.includes(seat) && !opened.has(seat))
        .map(({ seat, isMucked }) => {
          opened.add(seat);
          const { name, cards } = playerAt(hand, seat);
          if (isMucked) return `${name}: mucks hand `;
          return `${name}: shows [${cards!.join(' ')}] (${describeHand([...cards!, ...board])})`;
        }),
      ...pot.shares
        .filter(share => share.board === b)
        .map(({ seat, amount }) => `${playerAt(hand, seat).name} collected ${money(amount)} from ${potName(hand, i)}`),
    ]);
    return [`*** ${hand.boards.length > 1 ? TIMES[b] : ''}SHOW DOWN ***`, ...potLines];
  });
}

/**
 * The name depends on how many pots there are: a lone one is 'pot', two are 'main pot' and 'side
 * pot', and with three the side pots become 'side pot-1' and 'side pot-2'.
 */
function potName({ pots }: PlayedHand, i: number): string {
  if (pots.length === 1) return 'pot';
  if (i === 0) return 'main pot';
  return pots.length === 2 ? 'side pot' : `side pot-${i}`;
}

function finishLines(hand: PlayedHand): string[] {
  const price = (cents: number) => hand.table.currency + inFull(cents);
  // Someone who finished without being eliminated by a player, such as the winner, adds no line
  // here.
  const bounties = hand.finishes.flatMap(({ seat, eliminatedBy: by }) => {
    if (!by) return [];
    const winner = playerAt(hand, by.seat);
    const loser = playerAt(hand, seat).name;
    if (!by.addedToOwn) return `${winner.name} wins the ${price(by.paid)} bounty for eliminating ${loser}`;
    // The winner's own bounty is the one he brought into the hand, so the new part is added for
    // the total: 500 that grows by 250 is written as 750.
    const growth = `increases by ${price(by.addedToOwn)} to ${price(winner.bounty! + by.addedToOwn)}`;
    return `${winner.name} wins ${price(by.paid)} for eliminating ${loser} and their own bounty ${growth}`;
  });
  // First place names its prize in every case; the other places leave that part out when the prize
  // is zero.
  const places = hand.finishes.map(({ seat, place, prize }) => {
    const { name } = playerAt(hand, seat);
    if (place === 1) return `${name} wins the tournament and receives ${price(prize)} - congratulations!`;
    return `${name} finished the tournament in ${ordinal(place)} place${prize ? ` and received ${price(prize)}.` : ''}`;
  });
  return [...bounties, ...places];
}

function summaryLines(hand: PlayedHand, money: Money): string[] {
  const { pots, boards, players } = hand;
  // These sums are after rake and are printed only when there is more than one pot.
  const eachPot = pots.map((pot, i) => {
    const name = potName(hand, i);
    return ` ${name[0]!.toUpperCase()}${name.slice(1)} ${money(pot.amount - pot.rake)}.`;
  });
  // A hand that ended before the flop has an empty board and gets no board line.
  const boardLines = boards.filter(board => board.length).map(board => `Board [${board.join(' ')}]`);
  return [
    `Total pot ${money(potTotal(hand))}${pots.length > 1 ? eachPot.join('') : ''} | Rake ${money(hand.rake)} `,
    ...(boards.length > 1 ? ['Hand was run twice', ...boardLines.map((line, b) => TIMES[b] + line)] : boardLines),
    ...players
      .filter(({ cards }) => cards)
      .map(({ seat, name }) => `Seat ${seat}: ${name}${roles(hand, seat)} ${seatOutcome(hand, seat, { money })}`),
  ];
}
