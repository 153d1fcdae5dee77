import { boardOf } from '../board';
import type { BettingStreet } from '../handRecord';
import {
  type BettingActionType,
  type Card,
  type ParsedAction,
  type ParsedHand,
  type ParsedInfo,
  type ParsedSeat,
  PLAY_MONEY,
  type PostType,
  type SourceLine,
} from '../parsedHand';
import { readAmount } from './amounts';
import { collectsWithoutReturned, countsReturnedBet, followBets } from './betting';
import { buttonOf, postedStakes } from './blinds';
import { holeCards } from './cards';
import type { RoomFormat } from './format';
import { readBlinds, readDate, readGame } from './game';
import { emptyHand } from './reading';

/** In a log sorted by time only talk stands between the last row of a hand and the next hand, or the end. */
const TALK = String.raw`\n(?!"?--|""")[^\n]{0,400}`;
const BEHIND_LAST_ROW = String.raw`[^\n]{0,60}(?:${TALK}){0,40}(?:\n"?-- starting|$)`;
const BEHIND_FIRST_ROW = String.raw`[^\n]{0,400}\n"?Player stacks`;

/**
 * PokerNow gives the log of a whole game as a table: all that happened, the newest entry first. Who has opened it in a
 * spreadsheet may have sorted it by time, and left quotation marks only where they are needed.
 */
export const pokernow: RoomFormat = {
  // A "starting" and an "ending" row enclose each hand. The file's order decides which of them comes first.
  handStart: new RegExp(`"?-- (?:ending hand #\\d(?!${BEHIND_LAST_ROW})|starting hand #\\d(?=${BEHIND_FIRST_ROW}))`),
  readInfo: text => readInfo(readEntries(text)),
  parseHand,
  session: {
    start: /entry,at,order/,
    read: text => {
      const log = text.slice(0, text.indexOf(TITLE, 1) >>> 0); // another log may follow
      return `${TITLE}\n${heroEntry(log)}${blindsEntry(log)}`;
    },
    join: (session, hand) => {
      const lastLine = Math.max(hand.indexOf('-- starting hand #'), hand.indexOf('-- ending hand #'));
      const end = hand.indexOf('\n', lastLine);
      return session + (end === -1 ? hand : hand.slice(0, end));
    },
  },
};

const TITLE = 'entry,at,order';

/**
 * A log tells the reader's cards but not his name. It is that of the player who shows them in any of the hands, and each
 * hand keeps it in an entry of ours.
 */
function heroEntry(log: string): string {
  const known = /"Your name is .*\n/.exec(log.slice(0, 300));
  if (known) return known[0];
  for (const hand of log.split('-- ending hand #')) {
    const [, cards] = /"Your hand is ([^"]{1,40})"/.exec(hand) ?? [];
    const end = cards ? hand.indexOf(` shows a ${cards}.`) : -1;
    if (end === -1) continue;
    const lineEnd = Math.max(hand.lastIndexOf('\n', end), hand.lastIndexOf('\r', end));
    return `"Your name is ${hand.slice(lineEnd + 2, end)}"\n`;
  }
  return '';
}

/** Nobody posts a blind in a bomb pot. So each hand also keeps the blinds of the game. */
function blindsEntry(log: string): string {
  const known = /"The blinds are .*\n/.exec(log.slice(0, 300));
  if (known) return known[0];
  const [small, big] = [/posts a small blind of ([\d.]+)"/, /posts a big blind of ([\d.]+)"/].map(
    post => post.exec(log)?.[1],
  );
  return small && big ? `"The blinds are ${small}/${big}"\n` : '';
}

type Entry = { words: string; source: SourceLine };

/** The entries in the order of play. */
function readEntries(text: string): Entry[] {
  const end = text.indexOf('-- ending hand #');
  if (end === -1) throw new Error('it has no end');
  const entries = text.split('\n').map((raw, lineno) => ({
    words: readRow(raw).entry.replaceAll('""', '"'),
    source: { lineno, raw },
  }));
  return end < text.indexOf('-- starting hand #') ? entries.reverse() : entries;
}

/** The columns of a row. Quotation marks within an entry are doubled. */
function readRow(row: string) {
  const [, entry = '', at = '', order = ''] = ROW.exec(row) ?? [];
  return { entry, at, order };
}

const ROW = /^"?(.*?)"?(?:,"?([^",]*)"?,"?([^",]*)"?)?$/;

const isFirst = ({ words }: Entry) => words.startsWith('-- starting hand #');

/** '-- starting hand #7 (id: abc)  (No Limit Texas Hold'em) (dealer: "anna @ xyz") --' */
function readInfo(entries: Entry[]): ParsedInfo {
  const first = entries.find(isFirst);
  if (!first) throw new Error('it has no beginning');

  const [game = ''] = /[^()]{0,20} Limit [^()]{0,20}/.exec(first.words) ?? [];
  const { at, order } = readRow(first.source.raw);
  return {
    handid: /\(id: (\w+)\)/.exec(first.words)?.[1] ?? order, // no two entries share an `order`
    room: 'pokernow',
    gametype: 'cashgame',
    currency: PLAY_MONEY,
    ...readGame(game),
    // Only the posts tell the blinds.
    sb: 0,
    bb: 0,
    ...readDate(at),
  };
}

function parseHand(text: string): ParsedHand {
  const entries = readEntries(text);
  const info = readInfo(entries);
  const seats = readSeats(entries);
  const hand = emptyHand(text, info);
  hand.seats = seats;

  const bets = followBets(seats, info.bb);
  const hero = findHero(seats, entries);
  const board: Card[] = [];
  let street: BettingStreet = 'preflop';
  for (const { words, source } of entries) {
    const [, dealt, cards = ''] = /^(flop|turn|river): .*\[(.*)\]$/i.exec(words) ?? [];
    if (dealt) {
      hand[street].push(...bets.endStreet());
      street = dealt.toLowerCase() as BettingStreet;
      board.push(...readCards(cards));
    } else if (words.startsWith('Your hand is ')) {
      hand.hero = hero;
      hand.holecards = holeCards(readCards(words));
    } else {
      readPlay(hand, hand[street], bets, { words, source });
    }
  }
  hand[street].push(...bets.endStreet());
  Object.assign(info, postedStakes(hand.posts));
  const blinds = entries.find(({ words }) => words.startsWith('The blinds are '));
  if (blinds && !hand.posts.some(({ type }) => type === 'sb' || type === 'bb')) {
    Object.assign(info, readBlinds(blinds.words));
  }
  // The first logs don't say that a bet goes back, and count it among the winnings.
  const returned = hand[street].findLast(({ type }) => type === 'bet-returned')?.amount ?? 0;
  if (countsReturnedBet(hand, returned)) hand.showdown = collectsWithoutReturned(hand);
  const dealer = seats.find(({ player }) => entries.find(isFirst)?.words.includes(`(dealer: "${player}")`));
  hand.table = { button: buttonOf(dealer, seats, hand.posts), maxseats: 10, metadata: [] };
  hand.board = boardOf(board);
  return hand;
}

/** 'Player stacks: #1 "anna @ xyz" (100) | #4 "ben @ uvw" (250.50)' */
function readSeats(entries: Entry[]): ParsedSeat[] {
  const stacks = entries.find(({ words }) => words.startsWith('Player stacks: '));
  return Array.from(stacks?.words.matchAll(STACK) ?? [], ([raw, seatno, player = '', chips = '']) => ({
    player,
    seatno: Number(seatno),
    chips: readAmount(chips),
    metadata: { lineno: stacks!.source.lineno, raw },
  }));
}

const STACK = /#(\d+) "(.+?)" \(([\d.,]+)\)(?= \| #|$)/g;

/** He may have another name or another id in this hand: who signs in during the game gets a new one. */
function findHero(seats: ParsedSeat[], entries: Entry[]): string | undefined {
  const known = entries.find(({ words }) => words.startsWith('Your name is '))?.words.slice(14, -1);
  if (!known) return undefined;
  const idStart = known.lastIndexOf(' @ ');
  const names = seats.map(({ player }) => player);
  return (
    names.find(name => name === known) ??
    names.find(name => name.endsWith(known.slice(idStart))) ??
    names.find(name => name.startsWith(known.slice(0, idStart + 3)))
  );
}

/** 'Uncalled bet of 4 returned to "anna @ xyz"' or what a player does: '"anna @ xyz" calls 8 and go all in' */
function readPlay(hand: ParsedHand, street: ParsedAction[], bets: Bets, { words, source }: Entry): void {
  const [, returned, bettor = ''] = /^Uncalled bet of (\S+) returned to "(.+)"/.exec(words) ?? [];
  if (returned) return void street.push(bets.giveBack(bettor, readAmount(returned), source));

  const [, player = '', verb = '', rest = ''] = /^"(.+)" (\w+) ?(.*)/.exec(words) ?? [];
  const type = ACTIONS.get(verb);
  if (type === 'fold' || type === 'check') street.push({ player, type, metadata: source });
  // Not the chips added, but all that lies in front afterwards.
  else if (type) street.push(bets.add(player, readAmount(rest) - bets.frontOf(player), source, type));
  else if (verb === 'posts') hand.posts.push(bets.post(player, kindOfPost(rest), readAmount(rest), source));
  else if (verb === 'shows') {
    hand.showdown.push({ player, type: 'show', ...holeCards(readCards(rest)), metadata: source });
  } else if (WINS.has(verb)) {
    hand.showdown.push({ player, type: 'collect', amount: readAmount(rest), metadata: source });
  }
}

type Bets = ReturnType<typeof followBets>;

const ACTIONS = new Map<string, BettingActionType>([
  ['folds', 'fold'],
  ['checks', 'check'],
  ['calls', 'call'],
  ['bets', 'bet'],
  ['raises', 'raise'],
]);

// The first logs said that he wins or gained a pot.
const WINS = new Set(['collected', 'wins', 'gained']);

const POSTS: [words: string, type: PostType][] = [
  ['missing small blind', 'dead'],
  ['small blind', 'sb'],
  ['big blind', 'bb'],
  ['straddle', 'straddle'],
  ['ante', 'ante'],
];

const kindOfPost = (words: string) => POSTS.find(([part]) => words.includes(part))?.[1] ?? 'dead';

/** "10♥, A♠" */
const readCards = (text: string): Card[] =>
  Array.from(
    text.matchAll(/(10|[2-9JQKA])([♣♦♥♠])/g),
    ([, rank, suit]) => (rank === '10' ? 'T' : rank!) + SUITS.get(suit!),
  );

const SUITS = new Map([
  ['♣', 'c'],
  ['♦', 'd'],
  ['♥', 'h'],
  ['♠', 's'],
]);
