import type { ParsedHand, ParsedInfo, SourceLine } from '../parsedHand';
import { roundChips } from '../rounding';
import { readAmount } from './amounts';
import { collectedOf } from './betting';
import { holeCards, readCards } from './cards';
import type { RoomFormat } from './format';
import { matchHeader, readBlinds, readCurrency, readGame, readPrice } from './game';
import { monthNumber } from './months';
import { withOwnWords } from './ownWords';
import { parsePlainHand } from './plainHand';
import { playerAt } from './reading';

export const partypoker: RoomFormat = {
  handStart: /#Game No : \d{1,20}\s{1,4}\*{5} Hand History [Ff]or Game \w|\*{5} Hand History [Ff]or Game \w/,
  readInfo,
  parseHand: text => withOwnWords(parsePlainHand(inUsualWords(text), readInfo(text), readOwnLine), text),
};

/**
 * "***** Hand History for Game 1 *****"
 * "$5/$10 USD NL Texas Hold'em - Friday, August 01, 22:45:59 CEST 2014", or "$10 USD ...", the price of a full stack
 * "NL Texas Hold'em $5 USD Buy-in Trny: 2 Level: 3 Blinds-Antes(50/100 -10) - Friday, ..."
 * "20/40 Tourney Texas Holdem Game Table (NL) (SNG Tournament #2) (Buyin $0.23 + $0.02) - Thu Dec 05 18:57:46 EST 2019"
 */
function readInfo(text: string): ParsedInfo {
  const [, handid = '', title = '', month = '', day, hour, min, sec, year] = matchHeader(HEADER, text);
  const [, gameno] = /(?:Tournament #|Trny: ?)(\d+)/.exec(title) ?? [];
  // "$5 + $0.50 Buy-in", earlier "$5 Buy-in + $0.50 Entry Fee".
  const entry = title.replace(/ Buy-in( \+ \S+) Entry Fee/, '$1 Buy-in');
  const [price = ''] = /(?<=\(Buyin )[^)]*|[^a-z']{1,40}(?= Buy-in)/.exec(entry) ?? [];
  const [, level] = /Level: ?(\d+)/.exec(title) ?? [];
  return {
    handid,
    ...(gameno && { gameno }),
    room: 'partypoker',
    gametype: gameno ? 'tournament' : 'cashgame',
    ...readGame(title),
    // Newer cash hands have the currency in the seat lines only.
    ...(gameno ? readPrice(price) : { currency: readCurrency(text.slice(0, text.indexOf('** Dealing'))) }),
    ...(title.includes('/') ? readBlinds(title) : { sb: 0, bb: 0 }),
    ...(level && { level }),
    year,
    month: monthNumber(month),
    day,
    hour,
    min,
    sec,
  };
}

const HEADER = /Game (\w+) \*{5}\s*\n(.*) - \w+,? ?(\w{3,9}) (\d\d?),? (\d\d?):(\d\d):(\d\d) .* (\d{4})/;

function inUsualWords(text: string): string {
  const [, maxSeats = 10] = /^Total number of players : \d+\/(\d+)/m.exec(text) ?? [];
  const usual = text
    .replace(/^(Table .*)(?= \((?:Real|Play) Money)/m, `$1 ${maxSeats}-max`)
    .replace(/^seat /gm, 'Seat ')
    .replace(/ is all-In(?: +(?=\[)|\.)/g, ' allin ')
    .replace(/ (folds|checks)\. *$/gm, ' $1')
    .replace(/ doesn't show \[/g, ' mucks [');
  // Older hands have no summary.
  return `${usual}\n** Summary **`;
}

/** "anna balance $9, bet $2, collected $5, net +$3[ Ah, Kd ]", older ones "anna wins $5 USD from the main pot". */
function readOwnLine(hand: ParsedHand, metadata: SourceLine): boolean {
  const { info, showdown } = hand;
  const line = metadata.raw.trimEnd();
  const player = playerAt(hand, line, 0);
  if (player === null) {
    if (line.includes(' Rake: ')) info.rake = readAmount(line, line.indexOf(' Rake: '));
    return /^Creating (?:Main|Side) Pot /.test(line);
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
  showdown.push({ player, type: 'collect', amount: readAmount(words, won), ...(cashout && { cashout }), metadata });
  // Older hands leave the rake out: it is what the winners did not get.
  if (words.startsWith(' wins ')) info.rake = roundChips(paidIn(hand) - collectedOf(hand));
  return true;
}

/** Newer hands say "is all-In" of the action before, whose chips may fall short by one: large numbers are rounded. */
function markAllIn({ board, preflop, flop, turn, river }: ParsedHand, player: string): boolean {
  const last = (board.card5 ? river : board.card4 ? turn : board.card1 ? flop : preflop).at(-1);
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
