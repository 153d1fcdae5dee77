/*
 * Writes a sitting as one iPoker XML document. The first hand supplies the shared head (table,
 * currency, nickname, and whether the form is the older one), the last hand gives the duration and
 * the hero's finish, and then gameLines turns every hand into its own element. Hence the hands
 * must come in order of time and from one table. Text that could contain special signs is escaped
 * where it is put into the document.
 */
import type { Card } from '../../../handHistory/parsedHand';
import type { PlayedAction, PlayedHand } from '../playedHand';
import { actionsOn, dealtIn, dealtStreets, playerAt, returnedTo, wonBy } from './facts';
import { inBrief, inFull, type Money, timeText } from './words';

/**
 * A whole sitting is one document: first what its hands share, then a "game" for each. Half of them are as older clients
 * wrote them: these don't name their version, and count a bet that nobody called among the winnings.
 */
export function writeIpoker(hands: PlayedHand[]): string {
  // There must be at least one hand, and the hero must sit in the first, since his name is read
  // from there.
  const [first] = hands as [PlayedHand];
  const { table } = first;
  const money = moneyOf(first);
  const currency = table.currency === '€' ? 'EUR' : 'USD';
  // Measured from the start of the first hand to the start of the last, so a single hand gives
  // 00:00:00 and 95 minutes give 01:35:00.
  const minutes = Math.round((hands.at(-1)!.startedAtMs - first.startedAtMs) / 60_000);
  // Decided once for the whole document by the first hand's id, so that its games don't mix the
  // two forms.
  const isOlder = first.id % 2 === 0;
  // Each key becomes an element of that name, in this order. Spreading false adds nothing, which
  // is how the parts for some sittings only are left out.
  const general = {
    ...(!isOlder && { client_version: '26.1.1.31' }),
    mode: 'real',
    gametype: `Holdem NL${table.tournament ? '' : ` ${money(table.smallBlind)}/${money(table.bigBlind)}`}`,
    tablename: `${table.name}, ${table.tournament?.id ?? first.id}`,
    tablecurrency: currency,
    ...(!table.tournament && { smallblind: money(table.smallBlind), bigblind: money(table.bigBlind) }),
    duration: `${String(Math.floor(minutes / 60)).padStart(2, '0')}:${String(minutes % 60).padStart(2, '0')}:00`,
    gamecount: hands.length,
    startdate: timeText(first.startedAtMs, '-'),
    currency,
    nickname: first.players.find(({ seat }) => seat === first.hero)!.name,
    ...tournamentPart(hands),
    tablesize: table.maxSeats,
  };
  return [
    '<?xml version="1.0" encoding="utf-8"?>',
    `<session sessioncode="${first.id}">`,
    ' <general>',
    ...Object.entries(general).map(([name, value]) => `  <${name}>${escaped(String(value))}</${name}>`),
    ' </general>',
    ...hands.flatMap(hand => gameLines(hand, isOlder)),
    '</session>',
    '',
  ].join('\n');
}

/** The price, and how it ended for the hero. */
function tournamentPart(hands: PlayedHand[]) {
  const { table, hero } = hands[0]!;
  if (!table.tournament) return {};
  const { prizeShare, bounty, fee } = table.tournament;
  const price = (cents: number) => table.currency + inFull(cents);
  // Looked for in the last hand alone. If the hero didn't finish there, place and win are missing.
  // Parts of zero are left out of the buyin: 450, 0 and 50 give two parts, and the total is the
  // price of 500.
  const finish = hands.at(-1)!.finishes.find(({ seat }) => seat === hero);
  return {
    tournamentname: `${price(prizeShare + bounty + fee)} Sit and Go`,
    ...(finish && { place: finish.place, win: price(finish.prize) }),
    buyin: [prizeShare, bounty, fee]
      .filter(part => part > 0)
      .map(price)
      .join('+'),
    totalbuyin: price(prizeShare + bounty + fee),
  };
}

/** "$0.05" or "0,05€"; chips are plain. */
const moneyOf =
  ({ table }: PlayedHand): Money =>
  chips => {
    if (table.tournament) return String(chips);
    return table.currency === '€' ? `${inBrief(chips).replace('.', ',')}€` : table.currency + inBrief(chips);
  };

const ACTION_TYPES = { fold: 0, call: 3, check: 4, bet: 5, raise: 23 };
/**
 * Several posts share a number, so the type alone doesn't tell a straddle from a big blind, or a
 * dead blind from a small one.
 */
const POST_TYPES = { sb: 1, bb: 2, ante: 15, straddle: 2, dead: 1 };
const ALL_IN = 7;
const LEAVES = 9;

function gameLines(hand: PlayedHand, isOlder: boolean): string[] {
  const { posts, button } = hand;
  const money = moneyOf(hand);
  // Runs through all rounds of a game. Each actionLine call raises it, so the lines must be made
  // in the order in which they are written.
  let number = 0;
  const actionLine = (seat: number, type: number, amount: number) =>
    `   <action no="${++number}" player="${escaped(playerAt(hand, seat).name)}" sum="${money(amount)}" type="${type}"/>`;
  const actionLines = (actions: PlayedAction[]) =>
    actions.flatMap(({ seat, type, amount, raiseTo, isAllIn }) => {
      // Returned chips get no action of their own. They show only in the older form, within the
      // winnings.
      if (type === 'bet-returned') return [];
      // A raise names what lies in front afterwards, everything else the chips that are added.
      if (type === 'raise') return actionLine(seat, ACTION_TYPES.raise, raiseTo!);
      // All-in replaces the number of a bet or call. An all-in raise has already left above and
      // keeps the number of a raise.
      return actionLine(seat, isAllIn ? ALL_IN : ACTION_TYPES[type], amount);
    });
  // The cards of everyone else, mucked ones too, are written as "X X".
  const isSeen = (seat: number) =>
    seat === hand.hero || hand.showdown.some(entry => entry.seat === seat && !entry.isMucked);

  return [
    ` <game gamecode="${hand.id}">`,
    '  <general>',
    `   <startdate>${timeText(hand.startedAtMs, '-')}</startdate>`,
    '   <players>',
    ...hand.players.map(({ seat, name, chips }) => {
      // Someone who bets 300, gets 200 back and takes a pot of 200 has a bet of 300 in both forms,
      // but a win of 400 in the older and 200 in the newer.
      const won = wonBy(hand, seat) + (isOlder ? returnedTo(hand, seat) : 0);
      const result = `win="${money(won)}" bet="${money(betBy(hand, seat))}"`;
      return `    <player seat="${seat}" name="${escaped(name)}" chips="${money(chips)}" dealer="${seat === button ? 1 : 0}" ${result}/>`;
    }),
    '   </players>',
    '  </general>',
    '  <round no="0">',
    ...posts.map(({ seat, type, amount }) => actionLine(seat, POST_TYPES[type], amount)),
    '  </round>',
    '  <round no="1">',
    ...dealtIn(hand).map(({ seat, name, cards }) => cardsLine('Pocket', isSeen(seat) ? cards! : null, name)),
    ...hand.players.filter(({ cards }) => !cards).map(({ seat }) => actionLine(seat, LEAVES, 0)),
    ...actionLines(actionsOn(hand, 'preflop')),
    '  </round>',
    ...dealtStreets(hand).flatMap(({ street, cards }, i) => [
      `  <round no="${i + 2}">`,
      cardsLine(`${street[0]!.toUpperCase()}${street.slice(1)}`, cards),
      ...actionLines(actionsOn(hand, street)),
      '  </round>',
    ]),
    ' </game>',
  ];
}

/** Chips that nobody matched are part of what a player bet, not of what he won. */
const betBy = ({ posts, actions }: PlayedHand, seat: number) =>
  [...posts, ...actions]
    .filter(entry => entry.seat === seat && entry.type !== 'bet-returned')
    .reduce((total, { amount }) => total + amount, 0);

/** The suit comes first: "S9 HK D10". */
function cardsLine(type: string, cards: Card[] | null, player = ''): string {
  // "Th" becomes "H10". Null stands for two hidden cards.
  const written = cards?.map(card => card[1]!.toUpperCase() + card[0]!.replace('T', '10')) ?? ['X', 'X'];
  return `   <cards type="${type}" player="${escaped(player)}">${written.join(' ')}</cards>`;
}

/**
 * Signs are replaced in a single pass, so the "&" of a new entity isn't escaped again. Attributes
 * stand in double quotes, so an apostrophe can stay.
 */
const ENTITIES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };
const escaped = (text: string) => text.replace(/[&<>"]/g, sign => ENTITIES[sign]!);
