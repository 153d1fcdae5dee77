import { boardOf, cardsOn } from '../board';
import { type ParsedHand, type ParsedInfo, PLAY_MONEY, type SourceLine } from '../parsedHand';
import { readAmount } from './amounts';
import { postedStakes, readPostedBlinds } from './blinds';
import { holeCards, readCards } from './cards';
import { readLatecomer, readPlay, readUncalledBet } from './plays';
import { endStreet, playerAt, type Reading, startReading } from './reading';
import { finish, readRake, readResult } from './results';

/**
 * Reads a hand that is told in plain lines. Most rooms write the same few sentences, with or without a colon behind the
 * name ("anna: raises $2 to $4", "anna raises [$4]"), so a room's own file is left with the first lines. It may also read
 * lines that only this room writes: `readOwnLine` answers whether it did.
 */
export function parsePlainHand(text: string, info: ParsedInfo, readOwnLine?: ReadOwnLine): ParsedHand {
  // Some first lines name no blinds, and those of limit games the sizes of the bets.
  const areBlindsNamed = info.bb > 0 && info.limit !== 'fixedlimit';
  const reading = startReading(text, areBlindsNamed ? info : { ...info, ...readPostedBlinds(text) });
  let lineno = 0;
  for (let end = text.indexOf('\n'); end !== -1; ) {
    const start = end + 1;
    end = text.indexOf('\n', start);
    const source = { lineno: ++lineno, raw: text.slice(start, end === -1 ? text.length : end) };
    if (!readOwnLine?.(reading.hand, source)) readLine(reading, source);
  }
  const hand = finish(reading);
  if (!areBlindsNamed) Object.assign(hand.info, postedStakes(hand.posts));
  return hand;
}

type ReadOwnLine = (hand: ParsedHand, source: SourceLine) => boolean;

function readLine(reading: Reading, source: SourceLine) {
  const line = source.raw;
  // First what a player does: his name may begin like any of the other lines.
  const player = playerAt(reading.hand, line, 0);
  if (player !== null && readPlay(reading, player, source)) return;

  // The others are told apart by their first character.
  const isAboutSeats = reading.isSummary || reading.hand.posts.length === 0;
  if (line[0] === 'S' && isAboutSeats && line.startsWith('Seat ')) return readSeat(reading, source);
  if (reading.hand.seats.length === 0) return readTable(reading.hand, source);
  if (line[0] === '*' && /^\*\*\*? /.test(line)) return readMark(reading, line);
  if (line[0] === '-' && line.startsWith('---')) return readMark(reading, line);
  if (line[0] === 'D' && line.startsWith('Dealt to ')) return readDealtCards(reading.hand, line);
  if (line[0] === 'U' && line.startsWith('Uncalled bet ')) return readUncalledBet(reading, source);
  if (line[0] === 'T' && line.startsWith('Total pot ')) return readRake(reading.hand.info, line);

  if (line.startsWith('Player ')) return readNamedPlayer(reading, source);
  if (player !== null) return; // "anna has timed out"
  if (line.startsWith('Hand cancelled')) reading.cancelled = source;
  else if (!reading.isSummary) readLatecomer(reading, source);
}

/** Some rooms say "Player anna folds". */
function readNamedPlayer(reading: Reading, source: SourceLine) {
  const player = playerAt(reading.hand, source.raw, 'Player '.length);
  if (player !== null) readPlay(reading, player, source, 'Player '.length);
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
  const lying = cardsOn(reading.hand.board);
  if (lying.length !== CARDS_BEFORE[mark]) return;
  const cards = readCards(line, mark === 'flop' ? 0 : line.lastIndexOf('['));
  reading.hand.board = boardOf(mark === 'flop' ? cards : [...lying, ...cards.slice(-1)]);
}
const CARDS_BEFORE = { flop: 0, turn: 3, river: 4 };

const MARK = /(?<!PRE-)(?:FLOP|TURN|RIVER|SUMMARY)/i;

/** Everything that is told before the first seat: "Table 'Mira' 6-max Seat #3 is the button", or as two lines. */
function readTable({ table, info }: ParsedHand, source: SourceLine) {
  const line = source.raw;
  if (FOR_FUN.test(line)) info.currency = PLAY_MONEY;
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

const FOR_FUN = /\( ?(?:Play Money|Practice Play)/i;
const QUOTED_NAME = /^Table:? ['"‘](.{1,120})['"’]/;
const PLAIN_NAME = /^(?:Table )?(.{1,120}?) +(?:\d{1,2}[- ]max\b|\([^()]{1,20}(?:Money|Play)\b)/i;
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
