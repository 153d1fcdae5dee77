import { roundChips } from '../../figures/rounding';
import type { ParsedHand, ParsedInfo, SourceLine } from '../parsedHand';
import { readAmount } from './amounts';
import { collectedOf } from './betting';
import { holeCards, readCards } from './cards';
import type { RoomFormat } from './format';
import { matchHeader, readBlinds, readGame, readPrice, readStakesCurrency } from './game';
import { monthNumber } from './months';
import { withOwnWords } from './ownWords';
import { parsePlainHand } from './plainHand';
import { playerAt } from './reading';

export const partypoker: RoomFormat = {
  handStart: /#Game No : \d{1,20}\s{1,4}\*{5} Hand History [Ff]or Game \w|\*{5} Hand History [Ff]or Game \w/,
  readInfo,
  parseHand,
};

/**
 * "***** Hand History for Game 1 *****"
 * "$5/$10 USD NL Texas Hold'em - Friday, August 01, 22:45:59 CEST 2014", or "$10 USD ...", the price of a full stack
 * "NL Texas Hold'em $5 USD Buy-in Trny: 2 Level: 3 Blinds-Antes(50/100 -10) - Friday, ..."
 * "NL Texas Hold'em $2 USD Buy-in  - Friday, ...", and below the seats "Trny: 2 Level: 3" and "Blinds(50/100)"
 * "20/40 Tourney Texas Holdem Game Table (NL) (SNG Tournament #2) (Buyin $0.23 + $0.02) - Thu Dec 05 18:57:46 EST 2019"
 */
function readInfo(text: string): ParsedInfo {
  const [, handid = '', title = '', month = '', day, hour, min, sec, year] = matchHeader(HEADER, text);
  const beforeCards = text.slice(0, text.indexOf('** Dealing') >>> 0);
  // What stands below the seats is newer than the first line.
  const details = [...beforeCards.matchAll(LEVEL_LINE), [title]].join('\n');
  const [, gameno] = /(?:Tournament #?|Trny: ?)(\d+)/.exec(details) ?? [];
  const isTournament = gameno !== undefined || title.includes(' Buy-in');
  // "$5 + $0.50 Buy-in", earlier "$5 Buy-in + $0.50 Entry Fee".
  const entry = title.replace(/ Buy-in *(\+.*?) *Entry Fee/, ' $1 Buy-in');
  const [price = ''] = /(?<=\(Buyin )[^)]*|[^a-z']{1,40}(?= Buy-in)/.exec(entry) ?? [];
  const [, level] = /Level: ?(\d+)/.exec(details) ?? [];
  const [, blinds = title, ante] = /Blinds(?:-Antes)?\(([^)]*?)(?: -([^)]*))?\)/.exec(details) ?? [];
  return {
    handid,
    ...(gameno && { gameno }),
    room: 'partypoker',
    gametype: isTournament ? 'tournament' : 'cashgame',
    // "3/6 TexasHTGameTable (Limit)"
    ...readGame(title.replace('TexasHT', "Texas Hold'em ")),
    // Newer cash hands have the currency in the seat lines only.
    ...(isTournament ? readPrice(price) : { currency: readStakesCurrency(STACK.exec(beforeCards)?.[1] ?? '') }),
    ...(blinds.includes('/') ? readBlinds(blinds) : { sb: 0, bb: 0 }),
    ...(ante && { ante: readAmount(ante) }),
    ...(level && { level }),
    year,
    month: monthNumber(month),
    day,
    hour,
    min,
    sec,
  };
}

const HEADER = /Game (\w+) \*{5}\s*\n(.*?) +- +\w+,? ?(\w{3,9}) (\d\d?),? (\d\d?):(\d\d):(\d\d) .* (\d{4})/;

const LEVEL_LINE = /^(?:Trny: ?\d|Level: ?\d|Blinds(?:-Antes)?\().{0,100}/gm;
const STACK = /^seat \d+: .*\((.*)\)/im;

/** Where a line tells more than one thing, each becomes a line of its own. */
function parseHand(text: string): ParsedHand {
  const info = readInfo(text);
  const lines = withLevelPosts(oneByOne(inUsualWords(text)), info)
    .split('\n')
    .map(line => line.split(BREAK));
  const linenos = lines.flatMap((sentences, lineno) => sentences.map(() => lineno));
  return withOwnWords(parsePlainHand(lines.flat().join('\n'), info, readOwnLine), text, linenos);
}

const BREAK = '\r';

function inUsualWords(text: string): string {
  const [, maxSeats = 10] = /^Total number of players : \d+\/(\d+)/m.exec(text) ?? [];
  const usual = text
    .replace(/^(Table .*)(?= \((?:Real|Play) Money)/m, `$1 ${maxSeats}-max`)
    .replace(/^seat /gm, 'Seat ')
    .replace(/ is all-In(?:\.|(?= +\[))/g, ' allin')
    .replace(/ (folds|checks)\. *$/gm, ' $1')
    .replace(/ doesn't show \[/g, ' mucks [');
  // Older hands have no summary.
  return `${usual}\n** Summary **`;
}

/** Line breaks may be missing: "anna does not show cards.ben wins $2 USD", also before somebody who has just come. */
function oneByOne(text: string): string {
  const names = Array.from(text.matchAll(SEATED), ([, name = '']) => name.replace(SIGNS, '\\$&')).join('|');
  const glued = new RegExp(` (?:${VERBS})(?:.{0,200}?\\S)??(?=(?:${names}) (?:${VERBS}))`, 'g');
  // What people say to each other stands behind a colon. Players' names may hold one as well.
  const told = new RegExp(`^(?!(?:${names}):).+`, 'gm');
  const isPlay = new RegExp(`^(?:${names}) `);
  return text.replace(told, line => {
    const parted = line.replace(GLUED_TO_ANYBODY, `$&${BREAK}`).replace(glued, `$&${BREAK}`);
    return parted !== line && CHAT.test(line) && !isPlay.test(line) ? line : parted;
  });
}

/** Who only watches may say something too: "zoe: he folds". */
const CHAT = /^(?!Seat \d)[^:*]{1,40}: /;
const SIGNS = /[\\^$.*+?()[\]{}|/-]/g;
const SEATED = /^Seat \d+: (.{1,60}?) *\([^()]*\) *$/gm;
const VERBS = 'folds|checks|calls|bets|raises|posts|allin|wins|shows|mucks|does not show|is sitting out';
const GLUED_TO_ANYBODY = /(?:does not show cards\.|has (?:joined|left) the table\.|is sitting out)(?=[^\s.])/g;

/** Who writes an ante as "(40)" writes each blind, too. Where none stands, nobody was left to post it. */
const WRITTEN_POSTS = / posts (?:(?:small|big) blind|ante \()/;

/**
 * Some tournaments name the blinds with the level alone, and often the antes too. Then the two players who were dealt in behind
 * the button have posted the blinds.
 */
function withLevelPosts(text: string, { gametype, sb, bb, ante = 0 }: ParsedInfo): string {
  const dealing = text.indexOf('** Dealing down');
  const beforeCards = text.slice(0, dealing);
  if (gametype !== 'tournament' || dealing === -1 || WRITTEN_POSTS.test(beforeCards)) return text;

  const button = Number(/Seat (\d+) is the button/.exec(beforeCards)?.[1]);
  const plays = text.slice(dealing).replaceAll(BREAK, '\n');
  const isDealtIn = ({ name }: { name: string }) => PLAYS.some(play => plays.includes(`\n${name} ${play}`));
  const players = Array.from(beforeCards.matchAll(SEATED), ([line, name = '']) => {
    return { name, seatno: readAmount(line), chips: readAmount(line, line.lastIndexOf('(')) };
  })
    .filter(isDealtIn)
    .sort((a, b) => a.seatno - b.seatno);
  const behind = players.findIndex(({ seatno }) => seatno > button) >>> 0;
  const inOrder = [...players.slice(behind), ...players.slice(0, behind)];
  // Between two players the button posts the small blind.
  if (inOrder.length === 2 && inOrder[1]!.seatno === button) inOrder.reverse();

  const posts: string[] = [];
  const post = (player: (typeof players)[number] | undefined, what: string, wanted: number) => {
    const amount = Math.min(wanted, player?.chips ?? 0);
    if (!player || amount === 0) return;
    player.chips -= amount;
    posts.push(`${player.name} posts ${what} [${amount}]${BREAK}`);
  };
  const hasAnteLines = beforeCards.includes(' posts ante ');
  for (const player of players) {
    if (hasAnteLines) player.chips -= beforeCards.includes(`${player.name} posts ante `) ? ante : 0;
    else post(player, 'ante', ante);
  }
  post(inOrder[0], 'small blind', sb);
  post(inOrder[1], 'big blind', bb);
  return beforeCards + posts.join('') + text.slice(dealing);
}

const PLAYS = ['folds', 'checks', 'calls', 'bets', 'raises', 'allin', 'wins', 'shows', 'mucks', 'does', 'balance'];

/** "anna balance $9, bet $2, collected $5, net +$3[ Ah, Kd ]", older ones "anna wins $5 USD from the main pot". */
function readOwnLine(hand: ParsedHand, metadata: SourceLine): boolean {
  const { info, seats, showdown } = hand;
  const line = metadata.raw.trimEnd();
  const player = playerAt(hand, line, 0);
  if (player === null) {
    if (line.includes(' Rake: ')) info.rake = readAmount(line, line.indexOf(' Rake: '));
    return /^Creating (?:Main|Side) Pot /.test(line) || (seats.length > 0 && CHAT.test(line));
  }
  const words = line.slice(player.length);
  if (words.startsWith(':')) return true; // chat: "anna: raises again?"
  if (words === ' allin') return markAllIn(hand, player);
  if (!RESULT.test(words)) return false;

  const cards = holeCards(readCards(words));
  if (cards) showdown.push({ player, type: 'show', ...cards, metadata });
  const won = words.search(/ (?:collected|wins) \D{0,4}\d/);
  if (won === -1) return true;
  const cashout = words.startsWith(' Cashed out');
  // The winnings hold the bet that nobody called. Where the room buys a pot, their sum doesn't show that.
  const returned = hand.rawText.includes(' opted for cash-out') ? returnedTo(hand, player) : 0;
  const amount = roundChips(readAmount(words, won) - returned);
  if (amount > 0) showdown.push({ player, type: 'collect', amount, ...(cashout && { cashout }), metadata });
  // Older hands leave the rake out: it is what the winners did not get.
  if (words.startsWith(' wins ')) info.rake = roundChips(paidIn(hand) - collectedOf(hand));
  return true;
}

const returnedTo = ({ preflop, flop, turn }: ParsedHand, name: string) =>
  [...preflop, ...flop, ...turn].find(({ player, type }) => type === 'bet-returned' && player === name)?.amount ?? 0;

/**
 * Newer hands say "is all-In" of the action or post before, whose chips may fall short by one: large numbers are rounded.
 */
function markAllIn({ board, posts, preflop, flop, turn, river }: ParsedHand, player: string): boolean {
  const street = board.card5 ? river : board.card4 ? turn : board.card1 ? flop : preflop;
  const last = street.at(-1) ?? posts.findLast(({ allin }) => allin);
  if (last?.player !== player) return false;
  last.allin = true;
  return true;
}

const RESULT = /^ (?:(?:Cashed out +)?balance |wins \D{0,4}\d)/;

const paidIn = ({ posts, preflop, flop, turn, river }: ParsedHand) =>
  [...posts, ...preflop, ...flop, ...turn, ...river].reduce(
    (sum, { type, amount = 0 }) => (type === 'bet-returned' ? sum : sum + amount),
    0,
  );
