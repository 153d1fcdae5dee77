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
    .replace(/ (folds|checks)\.$/gm, ' $1')
    .replace(/ doesn't show \[/g, ' mucks [');
  // Older hands have no summary.
  return `${usual}\n** Summary **`;
}

/** "anna balance $9, bet $2, collected $5, net +$3[ Ah, Kd ]", older ones "anna wins $5 USD from the main pot". */
function readOwnLine(hand: ParsedHand, metadata: SourceLine): boolean {
  const { info, seats, showdown } = hand;
  const line = metadata.raw.trimEnd();
  // Players chat in the middle of the hand: "anna: raises again?"
  const speaker = playerAt(hand, line, 0);
  if (speaker !== null && line[speaker.length] === ':') return true;
  if (/^Creating (?:Main|Side) Pot /.test(line)) return true;
  if (line.endsWith(' allin')) {
    // Newer hands say it of the action before, whose chips may fall short of the stack by one: large numbers are rounded.
    const last = [hand.preflop, hand.flop, hand.turn, hand.river].flat().at(-1);
    const isSaidBefore = last?.metadata.lineno === metadata.lineno - 1 && last.player === speaker;
    if (isSaidBefore) last.allin = true;
    return isSaidBefore;
  }
  if (line.includes(' Rake: ')) info.rake = readAmount(line, line.indexOf(' Rake: '));
  if (!line.includes(' balance ') && !line.includes(' wins ')) return false;
  const player = seats.find(
    seat => line.startsWith(seat.player) && RESULT.test(line.slice(seat.player.length)),
  )?.player;
  if (!player) return false;

  const result = line.slice(player.length);
  const cards = holeCards(readCards(result));
  if (cards) showdown.push({ player, type: 'show', ...cards, metadata });
  const won = result.search(/ (?:collected|wins) \D{0,4}\d/);
  if (won === -1) return true;
  const cashout = result.startsWith(' Cashed out');
  showdown.push({ player, type: 'collect', amount: readAmount(result, won), ...(cashout && { cashout }), metadata });
  // Older hands leave the rake out: it is what the winners did not get.
  if (result.startsWith(' wins ')) info.rake = roundChips(paidIn(hand) - collectedOf(hand));
  return true;
}

const RESULT = /^ (?:(?:Cashed out +)?balance |wins \D{0,4}\d)/;

const paidIn = ({ posts, preflop, flop, turn, river }: ParsedHand) =>
  [...posts, ...preflop, ...flop, ...turn, ...river].reduce(
    (sum, { type, amount = 0 }) => (type === 'bet-returned' ? sum : sum + amount),
    0,
  );
