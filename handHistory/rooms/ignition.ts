import type { HoleCards, ParsedHand, ParsedInfo } from '../parsedHand';
import { readPostedBlinds } from './blinds';
import { holeCards, readCards } from './cards';
import type { RoomFormat } from './format';
import { matchHeader, readBlinds, readDate, readGame, readStakesCurrency } from './game';
import { withOwnWords } from './ownWords';
import { parsePlainHand } from './plainHand';

/** Ignition, Bovada and Bodog share their tables. Players are named by their place, and everybody's cards are told. */
export const ignition: RoomFormat = {
  handStart: /(?:Ignition|Bovada|Bodog[ .\w]{0,10}) Hand #C?\d/,
  readInfo,
  parseHand,
};

/**
 * "Ignition Hand #1 TBL#2 HOLDEM No Limit - 2025-07-15 14:30:41"
 * "Bovada Hand #1  Zone Poker ID#2 HOLDEMZonePoker No Limit - 2021-04-11 01:52:08"
 * "Ignition Hand #1: HOLDEM Tournament #2 TBL#3, Normal- Level 10 (150/300) - 2021-10-13 22:15:04"
 */
function readInfo(text: string): ParsedInfo {
  const [, site = '', handid = '', title = '', date = ''] = matchHeader(HEADER, text);
  const [, gameno] = /Tournament #(?:M-)?(\d+)/.exec(title) ?? [];
  const [, level, stakes = ''] = /Level ?(\d+) ?\((.*)\)/.exec(title) ?? [];
  const game = readGame(title.replace('_HL', ' HiLo'));
  return {
    handid,
    ...(gameno && { gameno }),
    room: site.toLowerCase(),
    gametype: gameno ? 'tournament' : 'cashgame',
    ...game,
    // Tournaments often tell their speed in place of the limit.
    ...(!title.includes('Limit') && { limit: game.pokertype === 'holdem' ? 'nolimit' : 'potlimit' }),
    // A cash game names its stakes nowhere else.
    ...(stakes ? readBlinds(stakes) : { currency: readStakesCurrency(STACK.exec(text)?.[1] ?? ''), sb: 0, bb: 0 }),
    ...(level && { level }),
    ...readDate(date),
  };
}

const STACK = /^Seat .{1,40}\((\S+) in chips/m;
const HEADER = /^(Ignition|Bovada|Bodog).{0,10} Hand #(C?\d+):? +(.*) - (\d{4}-.*)/;

function parseHand(text: string): ParsedHand {
  const usual = inUsualWords(text);
  const info = readInfo(text);
  if (info.bb === 0) Object.assign(info, readStakes(usual));
  const hand = withOwnWords(parsePlainHand(usual, info), text);
  const { table, seats, showdown } = hand;
  // At a showdown the room names the best five cards, so a player's own come from the deal.
  const dealt = dealtCards(text);
  for (const entry of showdown) if (entry.type === 'show') Object.assign(entry, dealt.get(entry.player));

  // Some tournaments number their seats at random, but list them in the order of the table.
  if (seats.some(({ seatno }) => seatno > 10)) {
    seats.forEach((seat, index) => {
      seat.seatno = index + 1;
    });
  }
  const dealer = seats.find(({ metadata }) => metadata.raw.includes(': Dealer'));
  const [, button] = /Set dealer.{0,20}\[(\d+)\]/.exec(text) ?? [];
  table.button = dealer?.seatno ?? (button ? Number(button) : undefined);
  table.maxseats = text.includes('1on1') ? 2 : seats.some(({ seatno }) => seatno > 6) ? 9 : 6;
  return hand;
}

/** When the big blind was too short to be posted in full, the small one tells which of the room's tables it is. */
function readStakes(usual: string): Pick<ParsedInfo, 'sb' | 'bb'> {
  const { sb, bb } = readPostedBlinds(usual);
  return { sb, bb: sb === 0.02 ? 0.05 : sb === 0.1 ? 0.25 : bb };
}

// "UTG+2  [ME] : Raises $0.25 to $0.25"
const ACTOR = /^(Dealer|Small Blind|Big Blind|UTG(?:\+\d)?)( +\[ME\])? ?: (.*)/;

const nameOf = (place: string, isHero: string | undefined) => (isHero ? 'Hero' : place);

/** The first that fits decides. */
const SENTENCES: [theirs: RegExp, usual: string][] = [
  [/^(?:Ante\/)?Small blind/i, 'posts small blind'],
  [/^Big blind(?:\/Bring in)?/i, 'posts big blind'],
  [/^Ante chip/, 'posts ante'],
  [/^Posts dead chip/, 'posts dead'],
  [/^Posts chip/, 'posts'],
  [/^Folds?.*/, 'folds'],
  [/^Checks?.*/, 'checks'],
  [/^Calls?/, 'calls'],
  [/^Bets?/, 'bets'],
  // With a single amount, it is not clear what it counts. All-in it is the rest of his chips.
  [/^All-in\(raise.*?\) \S+ *$/, 'allin'],
  // Old tournaments name only what lies in front afterwards.
  [/^Raises? (\S+) *$/, 'raises to $1'],
  [/^(?:Raises?|All-in\(raise.*?\))/, 'raises'],
  [/^All-in/, 'allin'],
  [/^Return uncalled portion of bet/, 'RETURN'],
  [/^Showdown.*/, 'shows'],
  [/^Mucks/, 'mucks'],
  [/^Hand result(?:-side pot)?/i, 'collected'],
];

function inUsualWords(text: string): string {
  const cards = text.indexOf('*** HOLE CARDS') >>> 0;
  const opening = text.slice(0, cards);
  const posts = opening.replace(ALL_IN_POST, (_line, place: string, amount: string, at: number) => {
    return `${place} : ${kindOfShortPost(opening, place, at)} ${amount} and is all-in`;
  });
  return (posts + text.slice(cards)).split('\n').map(lineInUsualWords).join('\n');
}

/** Before the cards "All-in $0.30" is a blind or an ante for which the chips did not suffice. */
const ALL_IN_POST = /^(.{1,20}?) *: All-in\S* (\S+).*/gm;

function kindOfShortPost(opening: string, place: string, at: number): string {
  const hasPaidAnte = opening.slice(0, at).includes(`\n${place} : Ante chip`);
  if (opening.includes(' : Ante chip') && !hasPaidAnte) return 'Ante chip';
  if (place.startsWith('Big Blind')) return 'Big blind';
  // Between two players the dealer posts the small blind.
  const smallBlind = opening.split(' in chips)').length === 3 ? 'Dealer' : 'Small Blind';
  return place.startsWith(smallBlind) ? 'Small blind' : 'Posts chip';
}

function lineInUsualWords(line: string): string {
  if (line.startsWith('***')) return line;
  if (line.startsWith('Seat ')) return seatInUsualWords(line);
  const [, place, isHero, words = ''] = ACTOR.exec(line) ?? [];
  if (!place) return '';
  if (isHero && words.startsWith(DEALT)) return `Dealt to Hero ${words.slice(DEALT.length)}`;
  const deed = words.replace(REMARK, '$1');
  const [theirs, usual] = SENTENCES.find(([theirs]) => theirs.test(deed)) ?? [];
  return theirs ? `${nameOf(place, isHero)}: ${deed.replace(theirs, usual!)}` : '';
}

/** "Folds(timeout)", "All-in(timeout) 900", "Fold(Blind Disconnected)" */
const REMARK = /^([\w-]+)\((?!raise)[^)]*\)/;

/** The summary has other lines of that kind, which tell nothing new. */
const seatInUsualWords = (line: string) =>
  line.includes(' in chips)') ? line.replace(/^(Seat \d+:) [^(]{1,20}\[ME\]/, '$1 Hero') : '';

const DEALT = 'Card dealt to a spot ';

function dealtCards(text: string): Map<string, HoleCards | undefined> {
  const dealt = new Map<string, HoleCards | undefined>();
  for (const line of text.split('\n')) {
    const [, place, isHero, words = ''] = ACTOR.exec(line) ?? [];
    if (place && words.startsWith(DEALT)) dealt.set(nameOf(place, isHero), holeCards(readCards(words)));
  }
  return dealt;
}
