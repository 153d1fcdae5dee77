import type { BettingActionType, SourceLine } from '../parsedHand';
import { readAmount } from './amounts';
import { holeCards, readCards } from './cards';
import { post, takeBlind } from './posts';
import { betsOf, playerAt, type Reading } from './reading';

/** "anna: raises $2 to $4". The text stands behind the verb, from `at` on. */
export type Play = { player: string; source: SourceLine; line: string; at: number };

/** Reads what a player does. Answers whether it means anything for the hand: "anna has timed out" does not. */
export function readPlay(reading: Reading, player: string, source: SourceLine, from = 0): boolean {
  const line = source.raw;
  const nameEnd = from + player.length;
  const start = nameEnd + (line[nameEnd] === ':' ? 2 : 1);
  const end = line.indexOf(' ', start);
  const at = end === -1 ? line.length : end;
  const read = PLAYS.get(line.slice(start, at));
  read?.(reading, { player, source, line, at });
  return read !== undefined;
}

const PLAYS = new Map<string, (reading: Reading, play: Play) => void>([
  ['folds', fold],
  ['checks', (reading, play) => pass(reading, play, 'check')],
  ['calls', (reading, play) => addChips(reading, play, amountOf(play), 'call')],
  ['bets', (reading, play) => addChips(reading, play, amountOf(play), 'bet')],
  ['raises', raise],
  ['caps', raise], // the last raise that a limit game allows
  ['ALLIN', allIn],
  ['allin', allIn],
  ['RETURN', (reading, play) => giveBack(reading, play, amountOf(play))],
  ['posts', post],
  ['has', takeBlind],
  ['ante', (reading, play) => post(reading, play, 'ante')],
  ['straddle', (reading, play) => post(reading, play, 'straddle')],
  ['shows', (reading, play) => show(reading, play, 'show')],
  ['mucks', (reading, play) => show(reading, play, 'muck')],
  ['collected', (reading, play) => collect(reading, play, amountOf(play))],
  // The room pays these instead of the pot: "cashed out the hand for $9", "Receives Cashout ($9)".
  ['cashed', (reading, play) => collect(reading, play, amountOf(play), true)],
  ['Receives', (reading, play) => collect(reading, play, amountOf(play), true)],
  ['Pays', (reading, play) => collect(reading, play, -amountOf(play), true)],
]);

const amountOf = ({ line, at }: Play) => readAmount(line, at);

function pass(reading: Reading, { player, source }: Play, type: 'fold' | 'check') {
  reading.hand[reading.street].push({ player, type, metadata: source });
}

/** Some show what they give up: "anna: folds [Ah Kd]". */
function fold(reading: Reading, play: Play) {
  pass(reading, play, 'fold');
  if (play.line.includes('[', play.at)) show(reading, play, 'show');
}

/** "raises $2 to $4" names the total last. Without "to" the amount is what the player adds. */
function raise(reading: Reading, play: Play) {
  const to = play.line.indexOf(' to ', play.at);
  const inFront = to === -1 ? 0 : betsOf(reading).frontOf(play.player);
  addChips(reading, play, readAmount(play.line, to === -1 ? play.at : to) - inFront, 'raise');
}

function allIn(reading: Reading, play: Play) {
  const hasAmount = /\d/.test(play.line.slice(play.at));
  addChips(reading, play, hasAmount ? amountOf(play) : betsOf(reading).leftOf(play.player));
}

function addChips(reading: Reading, { player, line, at, source }: Play, amount: number, type?: BettingActionType) {
  const action = betsOf(reading).add(player, amount, source, type);
  if (line.includes('all-in', at)) action.allin = true;
  reading.hand[reading.street].push(action);
}

function giveBack(reading: Reading, { player, source }: Pick<Play, 'player' | 'source'>, amount: number) {
  // When the room tells of a returned bet only after the next cards, `endStreet` has returned it already.
  if (reading.silentlyReturned > 0 && betsOf(reading).frontOf(player) < amount) return;
  reading.hand[reading.street].push(betsOf(reading).giveBack(player, amount, source));
}

/** "Uncalled bet ($2) returned to anna". */
export function readUncalledBet(reading: Reading, source: SourceLine) {
  const line = source.raw;
  const player = playerAt(reading.hand, `${line} `, line.indexOf(RETURNED_TO) + RETURNED_TO.length);
  if (player !== null) giveBack(reading, { player, source }, readAmount(line));
}

const RETURNED_TO = ' returned to ';

function show({ hand }: Reading, { player, line, at, source }: Play, type: 'show' | 'muck') {
  hand.showdown.push({ player, type, ...holeCards(readCards(line, at)), metadata: source });
}

function collect({ hand }: Reading, { player, source }: Play, amount: number, cashout = false) {
  if (amount === 0) return;
  hand.showdown.push({ player, type: 'collect', amount, ...(cashout && { cashout }), metadata: source });
}

/** Who posts or acts without a seat line has just come. Where he sits shows when everybody has acted. */
export function readLatecomer(reading: Reading, source: SourceLine) {
  const { hand } = reading;
  const player = LATECOMER.exec(source.raw)?.[1];
  if (!player) return;
  betsOf(reading); // must not follow him from an empty stack: each of his bets would be all-in
  const seat = { player, seatno: 0, chips: 0, metadata: source };
  hand.seats.push(seat);
  reading.latecomers.push(seat);
  readPlay(reading, player, source);
}

// Names are sentences too: "he calls a lot joins the table".
const LATECOMER = /^([^"]{1,60}?):? (?:posts |(?:calls|bets|raises) \W{0,4}\d|(?:checks|folds) *$)/;
