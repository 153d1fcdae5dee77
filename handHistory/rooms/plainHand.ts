import type {
  BettingActionType,
  ParsedHand,
  ParsedInfo,
  ParsedSeat,
  ParsedShowdownEntry,
  PostType,
  SourceLine,
} from '../parsedHand';
import { readAmount } from './amounts';
import { collectedOf, collectsWithoutReturned, followBets, potOf, roundChips } from './betting';
import { holeCards, readCards } from './cards';

/**
 * Reads a hand that is told in plain lines. Most rooms write the same few sentences, with or without a colon behind the
 * name ("anna: raises $2 to $4", "anna raises [$4]"), so a room's own file is left with the first lines. It may also read
 * lines that only this room writes: `readOwnLine` answers whether it did.
 */
export function parsePlainHand(text: string, info: ParsedInfo, readOwnLine?: ReadOwnLine): ParsedHand {
  const reading = startReading(text, info);
  let lineno = 0;
  for (let end = text.indexOf('\n'); end !== -1; ) {
    const start = end + 1;
    end = text.indexOf('\n', start);
    const source = { lineno: ++lineno, raw: text.slice(start, end === -1 ? text.length : end) };
    if (!readOwnLine?.(reading.hand, source)) readLine(reading, source);
  }
  return finish(reading);
}

type ReadOwnLine = (hand: ParsedHand, source: SourceLine) => boolean;

type Reading = {
  hand: ParsedHand;
  /** Known as soon as the seats are: from the first post on. */
  bets: ReturnType<typeof followBets> | null;
  street: 'preflop' | 'flop' | 'turn' | 'river';
  isSummary: boolean;
  isCancelled: boolean;
  /** Whether chips went back that the room said nothing about. */
  hasSilentReturn: boolean;
  latecomers: ParsedSeat[];
  /** What the summary says that was won. Some rooms say it nowhere else. */
  wins: ParsedShowdownEntry[];
};

const startReading = (rawText: string, info: ParsedInfo): Reading => ({
  hand: {
    rawText,
    info,
    table: { maxseats: 0, metadata: [] },
    seats: [],
    posts: [],
    preflop: [],
    flop: [],
    turn: [],
    river: [],
    showdown: [],
    board: {},
    summary: [],
  },
  bets: null,
  street: 'preflop',
  isSummary: false,
  isCancelled: false,
  hasSilentReturn: false,
  latecomers: [],
  wins: [],
});

function readLine(reading: Reading, source: SourceLine) {
  const line = source.raw;
  // None of these is a sentence about a player, whatever his name is. They are told apart by their first character.
  const isAboutSeats = reading.isSummary || reading.hand.posts.length === 0;
  if (line[0] === 'S' && isAboutSeats && line.startsWith('Seat ')) return readSeat(reading, source);
  if (reading.hand.seats.length === 0) return readTable(reading.hand, source);
  if (line[0] === '*' && /^\*\*\*? /.test(line)) return readMark(reading, line);
  if (line[0] === '-' && line.startsWith('---')) return readMark(reading, line);
  if (line[0] === 'D' && line.startsWith('Dealt to ')) return readDealtCards(reading.hand, line);
  if (line[0] === 'U' && line.startsWith('Uncalled bet ')) return readUncalledBet(reading, source);
  if (line[0] === 'T' && line.startsWith('Total pot ')) return readRake(reading.hand.info, line);

  const player = playerAt(reading.hand, line, 0);
  if (player !== null) readPlay(reading, player, source);
  else if (line.startsWith('Player ')) readNamedPlayer(reading, source);
  else if (line.startsWith('Hand cancelled')) reading.isCancelled = true;
  else if (!reading.isSummary) readLatecomer(reading, source);
}

/** Some rooms say "Player anna folds". */
function readNamedPlayer(reading: Reading, source: SourceLine) {
  const player = playerAt(reading.hand, source.raw, 'Player '.length);
  if (player !== null) readPlay(reading, player, source, 'Player '.length);
}

/** The seated player whose name stands at `from`. Names hold blanks and colons themselves, so the longest one counts. */
function playerAt({ seats }: ParsedHand, line: string, from: number): string | null {
  let longest: string | null = null;
  for (const { player } of seats) {
    if (line.charCodeAt(from) !== player.charCodeAt(0) || !line.startsWith(player, from)) continue;
    const next = line.charCodeAt(from + player.length);
    if (next === BLANK || next === COLON) longest = player;
  }
  return longest;
}

const BLANK = 32;
const COLON = 58;

// ---- What a player does ----

type Play = { player: string; source: SourceLine; line: string /** Behind the verb. */; at: number };

function readPlay(reading: Reading, player: string, source: SourceLine, from = 0) {
  const line = source.raw;
  const nameEnd = from + player.length;
  const start = nameEnd + (line.charCodeAt(nameEnd) === COLON ? 2 : 1);
  const end = line.indexOf(' ', start);
  const at = end === -1 ? line.length : end;
  PLAYS.get(line.slice(start, at))?.(reading, { player, source, line, at });
}

const PLAYS = new Map<string, (reading: Reading, play: Play) => void>([
  ['folds', (reading, play) => act(reading, play, 'fold')],
  ['checks', (reading, play) => act(reading, play, 'check')],
  ['calls', (reading, play) => act(reading, play, 'call')],
  ['bets', (reading, play) => act(reading, play, 'bet')],
  ['raises', raise],
  ['ALLIN', (reading, play) => addChips(reading, play, readAmount(play.line, play.at))],
  ['allin', (reading, play) => addChips(reading, play, readAmount(play.line, play.at))],
  ['RETURN', (reading, play) => giveBack(reading, play.player, play)],
  ['posts', post],
  ['has', takeBlind],
  ['ante', (reading, play) => post(reading, play, 'ante')],
  ['straddle', (reading, play) => post(reading, play, 'straddle')],
  ['shows', (reading, play) => show(reading, play, 'show')],
  ['mucks', (reading, play) => show(reading, play, 'muck')],
  ['collected', (reading, play) => collect(reading, play, readAmount(play.line, play.at))],
  // The room pays these instead of the pot: "cashed out the hand for $9", "Receives Cashout ($9)".
  ['cashed', (reading, play) => collect(reading, play, readAmount(play.line, play.at), true)],
  ['Receives', (reading, play) => collect(reading, play, readAmount(play.line, play.at), true)],
  ['Pays', (reading, play) => collect(reading, play, -readAmount(play.line, play.at), true)],
]);

function act(reading: Reading, play: Play, type: BettingActionType) {
  if (type === 'fold' || type === 'check') {
    reading.hand[reading.street].push({ player: play.player, type, metadata: play.source });
  } else {
    addChips(reading, play, readAmount(play.line, play.at), type);
  }
}

/** "raises $2 to $4" names the total last. Without "to" the amount is what the player adds. */
function raise(reading: Reading, play: Play) {
  const to = play.line.indexOf(' to ', play.at);
  const added =
    to === -1 ? readAmount(play.line, play.at) : readAmount(play.line, to + 4) - betsOf(reading).frontOf(play.player);
  addChips(reading, play, added, 'raise');
}

function addChips(reading: Reading, { player, line, at, source }: Play, amount: number, type?: BettingActionType) {
  const action = betsOf(reading).add(player, amount, source, type);
  if (line.includes('all-in', at)) action.allin = true;
  reading.hand[reading.street].push(action);
}

function giveBack(reading: Reading, player: string, { line, at, source }: Omit<Play, 'player'>) {
  reading.hand[reading.street].push(betsOf(reading).giveBack(player, readAmount(line, at), source));
}

function readUncalledBet(reading: Reading, source: SourceLine) {
  const line = source.raw;
  const player = playerAt(reading.hand, `${line} `, line.indexOf(' returned to ') + 13);
  if (player !== null) giveBack(reading, player, { line, at: 13, source });
}

const betsOf = (reading: Reading) => {
  reading.bets ??= followBets(reading.hand.seats, reading.hand.info.bb);
  return reading.bets;
};

// ---- Posts ----

function post(reading: Reading, { player, line, at, source }: Play, kind = kindOfPost(line.slice(at))) {
  const { info, posts } = reading.hand;
  const total = sumOfAmounts(line, at);
  const add = (type: PostType, amount: number) => {
    if (amount <= 0) return;
    const entry = betsOf(reading).post(player, type, roundChips(amount), source);
    if (line.includes('all-in', at)) entry.allin = true;
    posts.push(entry);
  };

  switch (kind) {
    case 'sb':
      // The second small blind of a hand is one that was missed before.
      return add(posts.some(({ type }) => type === 'sb') ? 'dead' : 'sb', total);
    case 'both':
      add('dead', Math.min(info.sb, total));
      return add('bb', total - info.sb);
    case 'ante':
      info.ante = Math.max(info.ante ?? 0, total);
      return add('ante', total);
    case 'missed':
      // Up to a big blind of it counts as a bet, the rest is dead.
      add('dead', total < info.bb ? total : total - info.bb);
      return add('bb', total < info.bb ? 0 : info.bb);
    default:
      return add(kind, total);
  }
}

/** "anna has big blind (0.25)", but not "anna has timed out". */
function takeBlind(reading: Reading, play: Play) {
  if (play.line.includes(' blind (', play.at)) post(reading, play);
}

type PostKind = PostType | 'both' | 'missed';

const POST_KINDS: [words: string, kind: PostKind][] = [
  ['small & big', 'both'],
  ['blind + dead', 'both'],
  ['ante', 'ante'],
  ['small blind', 'sb'],
  ['dead', 'missed'],
  ['big blind', 'bb'],
  ['button blind', 'bb'],
  ['straddle', 'straddle'],
];

const kindOfPost = (words: string) => POST_KINDS.find(([part]) => words.includes(part))?.[1] ?? 'missed';

/** "[$1 + $2]" is one post of 3. */
function sumOfAmounts(line: string, at: number): number {
  const plus = line.slice(at).search(/ \+ \D?\d/);
  return readAmount(line, at) + (plus === -1 ? 0 : readAmount(line, at + plus));
}

/**
 * Who posts or acts without a seat line has just come. He gets the next free seat behind the last poster, and the chips that
 * he plays: nothing tells the rest of his stack.
 */
function readLatecomer(reading: Reading, source: SourceLine) {
  const { hand } = reading;
  const player = LATECOMER.exec(source.raw)?.[1];
  if (!player) return;
  betsOf(reading); // must not follow him from an empty stack: each of his bets would be all-in

  const taken = new Set(hand.seats.map(seat => seat.seatno));
  const nextFree = (from: number): number => (taken.has(from) ? nextFree(from + 1) : from);
  const posterBefore = hand.seats.find(seat => seat.player === hand.posts.at(-1)?.player);
  const behindPoster = nextFree((posterBefore?.seatno ?? 0) + 1);
  const seatno = behindPoster > Math.max(hand.table.maxseats, ...taken) ? nextFree(1) : behindPoster;
  const seat = { player, seatno, chips: 0, metadata: source };
  hand.seats.push(seat);
  reading.latecomers.push(seat);
  readPlay(reading, player, source);
}

const LATECOMER = /^([^"]{1,60}?):? (?:posts|calls|bets|raises|checks|folds) /;

// ---- Cards ----

function show({ hand }: Reading, { player, line, at, source }: Play, type: 'show' | 'muck') {
  hand.showdown.push({ player, type, ...holeCards(readCards(line, at)), metadata: source });
}

function collect({ hand }: Reading, { player, source }: Play, amount: number, cashout = false) {
  if (amount !== 0)
    hand.showdown.push({ player, type: 'collect', amount, ...(cashout && { cashout }), metadata: source });
}

function readDealtCards(hand: ParsedHand, line: string) {
  const open = line.lastIndexOf(' [');
  if (open === -1) return; // some rooms name everybody who was dealt in
  hand.hero = line.slice('Dealt to '.length, open);
  hand.holecards = holeCards(readCards(line, open));
}

/** "*** TURN *** [Ah Kd 2c] [7s]" begins a street, "** Summary **" the end. Of boards run twice the first one counts. */
function readMark(reading: Reading, line: string) {
  const mark = MARK.exec(line)?.[0].toLowerCase();
  if (mark === 'summary') reading.isSummary = true;
  if (mark !== 'flop' && mark !== 'turn' && mark !== 'river') return;

  endStreet(reading);
  reading.street = mark;
  const { board } = reading.hand;
  const cards = readCards(line, mark === 'flop' ? 0 : line.lastIndexOf('['));
  if (mark === 'flop' && !board.card1) [board.card1, board.card2, board.card3] = cards;
  if (mark === 'turn') board.card4 ??= cards.at(-1);
  if (mark === 'river') board.card5 ??= cards.at(-1);
}

const MARK = /(?<!PRE-)(?:FLOP|TURN|RIVER|SUMMARY)/i;

function endStreet(reading: Reading) {
  for (const returned of reading.bets?.endStreet() ?? []) {
    reading.hand[reading.street].push(returned);
    reading.hasSilentReturn = true;
  }
}

// ---- Table, seats, results ----

/** Everything that is told before the first seat: "Table 'Mira' 6-max Seat #3 is the button", or as two lines. */
function readTable({ table }: ParsedHand, source: SourceLine) {
  const line = source.raw;
  const quoted = QUOTED_NAME.exec(line);
  const name = (quoted ?? PLAIN_NAME.exec(line))?.[1];
  const button = BUTTON.exec(line)?.[1];
  if (!name && !button) return;
  const max = MAX_SEATS.exec(line.slice(quoted?.[0].length))?.[1];
  if (name) table.name = name;
  if (max) table.maxseats = Number(max);
  if (button) table.button = Number(button);
  table.metadata = [table.metadata, source].flat();
}

const QUOTED_NAME = /^Table:? '(.{1,120})'/;
const PLAIN_NAME = /^(?:Table )?(.{1,120}?) (?:\d{1,2}[- ]max\b|\()/i;
const MAX_SEATS = /(\d{1,2})[- ]max\b/i;
const BUTTON = /Seat #?(\d{1,10}) is the button/;

function readSeat(reading: Reading, source: SourceLine) {
  const { hand } = reading;
  const line = source.raw;
  const colon = line.indexOf(': ');
  const seatno = readAmount(line);
  if (colon === -1) return readTable(hand, source);
  if (reading.isSummary) return readResult(reading, source, colon + 2);

  // A name may hold brackets itself: "joe (old account) (1500 in chips) out of hand (moved ...)". The last amount counts.
  let open = line.lastIndexOf('(');
  while (open > colon && !/^\(\D{0,4}\d/.test(line.slice(open, open + 6))) open = line.lastIndexOf('(', open - 1);
  if (open <= colon) return;
  hand.seats.push({ player: line.slice(colon + 2, open - 1), seatno, chips: readAmount(line, open), metadata: source });
}

/** "Seat 3: anna (button) showed [Ah Kd] and won ($5) with a pair of Aces". */
function readResult({ hand, wins }: Reading, source: SourceLine, nameStart: number) {
  const line = source.raw;
  const player = playerAt(hand, line, nameStart);
  if (player === null) return;
  let at = nameStart + player.length + 1;
  while (line[at] === '(') at = line.indexOf(')', at) + 2;
  if (line.startsWith('folded', at)) return;

  const type = line.startsWith('showed', at) ? 'showed' : line.startsWith('mucked', at) ? 'muck' : 'collected';
  const cards = type === 'collected' ? undefined : holeCards(readCards(line, at));
  const amount = wonAmount(line, at);
  if (type === 'collected' && amount === 0) return;
  hand.summary.push({ player, type, ...(amount > 0 && { amount, won: true }), ...cards });
  if (amount > 0) wins.push({ player, type: 'collect', amount, metadata: source });
}

/** All that "won ($5)", "won 5€" or "collected ($5)" name. Who cashed out has won his showdown, but not the pot. */
function wonAmount(line: string, from: number): number {
  if (line.includes('pot not awarded', from)) return 0;
  let amount = 0;
  for (const word of ['won ', 'collected ']) {
    for (let at = line.indexOf(word, from); at !== -1; at = line.indexOf(word, at + 1)) amount += readAmount(line, at);
  }
  return roundChips(amount);
}

/** "Total pot $9 | Rake $0.40 | Jackpot $0.10": the rake is all that the house keeps. Without a "|" it is not named. */
function readRake(info: ParsedInfo, line: string) {
  const [, ...fees] = line.split('|');
  if (fees.length === 0) return;
  info.rake = roundChips(fees.reduce((sum, fee) => sum + (/\d/.test(fee) ? readAmount(fee) : 0), 0));
}

function finish(reading: Reading): ParsedHand {
  const { hand, wins, isCancelled } = reading;
  if (hand.seats.length === 0) throw new Error('it has no seats');
  if (!reading.isSummary) throw new Error('it ends before its summary');
  if (isCancelled) returnPosts(hand);
  else endStreet(reading);

  if (collectedOf(hand) === 0) hand.showdown.push(...wins);
  const pot = potOf(hand);
  if (reading.hasSilentReturn && roundChips(collectedOf(hand) + (hand.info.rake ?? 0)) > pot) {
    // The room counts the bet that nobody called among the winnings, in tournaments rounded to whole chips.
    const smallestPot = hand.info.gametype === 'tournament' ? 1 : 0;
    hand.showdown = collectsWithoutReturned(hand).filter(({ amount = 1 }) => amount >= smallestPot);
  }
  // No room keeps half of a pot: the text is cut off between its winners.
  const hasCashout = hand.showdown.some(({ cashout }) => cashout);
  if (!hasCashout && collectedOf(hand) < pot / 2) throw new Error('it does not tell who wins its pot');

  for (const seat of reading.latecomers) seat.chips = paidBy(hand, seat.player);
  hand.table.maxseats ||= Math.max(...hand.seats.map(({ seatno }) => seatno));
  return hand;
}

function paidBy({ posts, preflop, flop, turn, river, showdown }: ParsedHand, name: string): number {
  const isHis = ({ player }: { player: string }) => player === name;
  const [first, second, third, fourth] = [preflop, flop, turn, river].map(street => street.filter(isHis));
  return potOf({ posts: posts.filter(isHis), preflop: first!, flop: second!, turn: third!, river: fourth!, showdown });
}

/** Nobody wins a cancelled hand. */
function returnPosts({ posts, preflop }: ParsedHand) {
  for (const { player, amount, metadata } of posts) preflop.push({ player, type: 'bet-returned', amount, metadata });
}
