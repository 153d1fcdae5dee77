import { roundChips } from '../../figures/rounding';
import { sumOf } from '../../figures/sums';
import { type ParsedInfo, PLAY_MONEY } from '../parsedHand';
import { readAmount } from './amounts';

/**
 * The parts of a hand's first lines, empty where one is missing. Only so much of the text is looked at that no expression
 * can run away on a line without an end.
 */
export function matchHeader(pattern: RegExp, text: string): string[] {
  const parts = pattern.exec(text.slice(0, 600));
  if (!parts) throw new Error('its first line is not understood');
  return Array.from(parts, part => part ?? '');
}

/** "Omaha Pot Limit", "NL Texas Hold'em", "PLO-5" or "Omaha H/L(No Limit)" in our words. */
export function readGame(text: string): Pick<ParsedInfo, 'pokertype' | 'limit'> {
  const pokertype = GAMES.find(([words]) => words.test(text))?.[1] ?? 'other';
  const limit = /no.?limit|\bNL/i.test(text) ? 'nolimit' : /pot.?limit|\bPL/i.test(text) ? 'potlimit' : 'fixedlimit';
  return { pokertype, limit };
}

// The first that fits decides. Mixed games name the one that is played last: "HORSE (Omaha Hi/Lo Limit".
const GAMES: [words: RegExp, pokertype: string][] = [
  [/6\+ |short ?deck/i, 'shortdeck'],
  [/(?:split|swap|unfold|tempest) hold/i, 'other'], // its own cards or boards change in the middle of a hand
  [/(?:omaha|PLO|courchevel).*(?:hi.?lo|h\/l|8.or.better)/i, 'omahahilo'],
  [/omaha|PLO|courchevel/i, 'omaha'],
  [/hold.?.?em|NLH/i, 'holdem'],
  [/razz/i, 'razz'],
  [/stud/i, 'stud'],
  [/badugi/i, 'badugi'],
  [/draw/i, 'draw'],
];

/** "$0.05/$0.10 USD" or "10/20". */
export function readBlinds(text: string): Pick<ParsedInfo, 'sb' | 'bb'> {
  const [, sb, bb] = BLINDS.exec(text) ?? [];
  return sb && bb ? { sb: readAmount(sb), bb: readAmount(bb) } : { sb: 0, bb: readAmount(text) };
}

const BLINDS = /(\d[\d., ]*)\D{0,4}\/\D{0,4}(\d[\d., ]*)/;

/** The full price of a tournament: "$332.50+$332.50+$35.00 USD" is 700. */
export function readPrice(text: string): Pick<ParsedInfo, 'buyin' | 'currency'> {
  if (/freeroll/i.test(text)) return { buyin: 0 };
  const parts = PRICE.exec(text)?.[0].split('+') ?? [];
  const currency = readCurrency(text);
  return parts.length === 0 || !currency ? {} : { buyin: roundChips(sumOf(parts, readAmount)), currency };
}

const PRICE = /\d[\d.,]*(?: \d{3}(?!\d))*(?:[^\d+]{0,4}\+[^\d+]{0,4}\d[\d.,]*){0,3}/;

/**
 * The price that a tournament's name tells, as in "Daily Special $250": not a guarantee such as "$25M GTD", the prizes of a
 * "$100 Freeroll", or what a "Mega to $150 Main Event" is played for.
 */
export const readNamedPrice = (name: string) =>
  readPrice(/freeroll/i.test(name) ? name : (NAMED_PRICE.exec(name)?.[0] ?? ''));

const NAMED_PRICE = /(?<! to )[$€£¥]\d[\d,.]*(?![\d,.]|\s?(?:[KM]\b|Million|GTD))/i;

/** What a cash game is played for. Stakes without a currency are play chips. */
export const readStakesCurrency = (text: string): string => readCurrency(text) ?? PLAY_MONEY;

/**
 * The sign of an amount such as "€0.02", "0.02€" or "0.02 EUR", also when a wrong encoding broke the sign. A currency that
 * we don't list is told by its own code or sign, so that it is never taken for another: "RSD" of "RSD5", "R$" of "R$5".
 */
export const readCurrency = (text: string): string | undefined =>
  OTHER_CODE.exec(text)?.[0] ?? CURRENCIES.find(([words]) => words.test(text))?.[1] ?? OTHER_SIGN.exec(text)?.[0];

const CURRENCIES: [words: RegExp, sign: string][] = [
  [/€|EUR|â‚¬|\u0080|\ufffd|\?\d/, '€'],
  [/£|GBP/, '£'],
  [/₮|USDT|â‚®/, '₮'],
  [/₹|INR/, '₹'],
  [/¥|CNY|JPY/, '¥'],
  [/\$|USD/, '$'],
];

// "$5 CAD" and "C$5" are no US dollars, whatever the sign says.
const OTHER_CODE =
  /(?<=^|\d ?)(?!EUR|GBP|INR|CNY|JPY|USD)[A-Z]{3}(?![A-Za-z])|(?<![A-Za-z])(?:(?!USD|EUR|GBP|INR|CNY|JPY)[A-Z]{3}(?= ?\d)|(?!US)[A-Z]{1,2}\$)/;
const OTHER_SIGN = /(?<!\p{L})\p{L}{1,3}(?=\d)|\p{Sc}|(?<=\d)\p{L}{1,3}(?!\p{L})/u;

/** The date parts as written, from the first time that looks like "2024/03/05 7:08:09". */
export function readDate(text: string): Pick<ParsedInfo, 'year' | 'month' | 'day' | 'hour' | 'min' | 'sec'> {
  const [, year, month, day, hour, min, sec] = DATE.exec(text) ?? [];
  return year ? { year, month, day, hour, min, sec } : {};
}

// Old PokerStars hands have a dash between the two: "2008/08/31 - 04:25:28". Old ACR hands leave out zeros: "16:1:21".
const DATE = /(\d{4})[/.-](\d\d?)[/.-](\d\d?)[ T-]+(\d\d?):(\d\d?)(?::(\d\d?))?/;
