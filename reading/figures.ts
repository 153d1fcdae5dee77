/*
 * Reads amounts from signs, whether written in digits or in words, and scales them to the unit the
 * caller asks for. Digits are tried first, and only a sign without them is read as number words,
 * which may run over several signs. Shares of a pot take a path of their own, since fractions,
 * percentages and multiples need their neighbours to be understood. Null means that the sign has
 * no such reading. Nothing is kept between calls.
 */
import type { Sign } from './signs';

/** What a figure counts, as the text means it. */
export type FigureUnit = 'money' | 'cents' | 'thousands' | 'bb' | 'pot' | 'times' | 'more';

const SMALL =
  'zero one two three four five six seven eight nine ten eleven twelve thirteen fourteen fifteen sixteen seventeen eighteen nineteen'.split(
    ' ',
  );
const TENS = 'twenty thirty forty fifty sixty seventy eighty ninety'.split(' ');
const TIMES: Record<string, number> = { hundred: 100, thousand: 1000, grand: 1000, million: 1e6, k: 1000 };
const PARTS: Record<string, number> = {
  third: 1 / 3,
  thirds: 1 / 3,
  quarter: 0.25,
  quarters: 0.25,
  fifth: 0.2,
  fifths: 0.2,
  eighth: 0.125,
};
/**
 * These stand for a whole share by themselves, so "thirds" alone is 2/3 and "quarters" 0.75, in
 * place of the single parts from `PARTS`.
 */
const SHARES: Record<string, number> = {
  ...PARTS,
  half: 0.5,
  thirds: 2 / 3,
  quarters: 0.75,
  pot: 1,
  full: 1,
  pots: 1,
  potted: 1,
  potting: 1,
  whole: 1,
};
const FACTORS: Record<string, number> = {
  min: 2,
  minimum: 2,
  minr: 2,
  minraise: 2,
  minraises: 2,
  minraised: 2,
  miniraise: 2,
  click: 2,
  clicks: 2,
  clicked: 2,
  double: 2,
  doubles: 2,
  doubled: 2,
  twice: 2,
  triple: 3,
  triples: 3,
  tripled: 3,
  thrice: 3,
  minimal: 2,
  minbet: 1,
  mr: 2,
};

/** In cents. */
const COINS: Record<string, number> = {
  penny: 1,
  nickel: 5,
  nickels: 5,
  dime: 10,
  dimes: 10,
  quarter: 25,
  quarters: 25,
  half: 50,
};

/** Some write 1,800 as "1.800" or "1'800". */
const DIGITS = /^[^\d.]*(?:([1-9]\d{0,2}(?:[.,'’]\d{3})+(?!\d))|(\d*\.?\d+))(k|m(?!t))?/;

/** The number that begins at a sign, or null: "1,200", "25k", "twelve hundred", "three fifty" (350), "two and a half". */
export function numberAt(signs: readonly Sign[], at: number): number | null {
  const { text } = signs[at]!;
  const digits = DIGITS.exec(text);
  if (digits) {
    // Separators are dropped only from a grouped number: "1.800" becomes 1800, but "1.80" stays
    // 1.8.
    const whole = digits[1]?.replace(/\D/g, '') ?? digits[2]!;
    const amount = Number(whole) * (digits[3] === 'k' ? 1000 : digits[3] === 'm' ? 1e6 : 1);
    const next = signs[at + 1];
    // "5 hundred" is 500. The test for bare digits keeps "25k" from being multiplied a second
    // time.
    if (next && TIMES[next.text] && /^\d+(?:\.\d+)?$/.test(text)) return amount * TIMES[next.text]!;
    if (next?.isGlued === false && next.text === '000') return amount * 1000;
    return Number.isFinite(amount) ? amount : null;
  }
  return wordsAt(signs, at);
}

function wordsAt(signs: readonly Sign[], from: number): number | null {
  // `total` holds what a thousand or more has closed, `current` the group still open, and `last`
  // the kind of word before, which decides what may follow. "Two thousand five hundred" puts 2000
  // in `total`, then makes `current` 5 and 500, which gives 2500.
  let total = 0;
  let current = 0;
  let last = '';
  for (let at = from; at < signs.length && at < from + 9; at++) {
    const { text } = signs[at]!;
    // A joint is passed over only between number words, so "twenty-five" goes on to 25, while "two
    // and a half" stops at 2.
    if ((text === '-' || text === 'and') && last && at + 1 < signs.length && isNumberWord(signs[at + 1]!.text))
      continue;
    if (text === 'hundred' && !last) {
      current = 100;
      last = 'times';
      continue;
    }
    // "A grand" starts from 1, which the next round multiplies to 1000. Any other "a" ends the
    // number.
    if (text === 'a' && !last && TIMES[signs[at + 1]?.text ?? '']) {
      current = 1;
      last = 'small';
      continue;
    }
    const small = SMALL.indexOf(text);
    const tens = TENS.indexOf(text) + 2;
    if (small >= 0 && (!last || last === 'times' || (last === 'tens' && small < 10))) {
      current += small;
      last = 'small';
    } else if (tens > 1 && (!last || last === 'times')) {
      current += tens * 10;
      last = 'tens';
    } else if (tens > 1 && last === 'small' && total === 0) {
      // Said like a price: "three fifty" is 3 * 100 + 50.
      current = current * 100 + tens * 10;
      last = 'tens';
    } else if (TIMES[text] && last) {
      // "Hundred" leaves the group open, so that "two hundred thousand" can still become 200000.
      if (text === 'hundred') current *= 100;
      else {
        total += (current || 1) * TIMES[text]!;
        current = 0;
      }
      last = 'times';
    } else break;
  }
  // No number word was found, which differs from "zero", whose answer is 0.
  if (!last) return null;
  return total + current;
}

const isNumberWord = (text: string) => SMALL.includes(text) || TENS.includes(text) || text in TIMES;

/** What the sign says in a unit, or null where it can't be meant so. */
export function amountAt(signs: readonly Sign[], at: number, unit: FigureUnit): number | null {
  const { text } = signs[at]!;
  // This must come before `numberAt`, which skips leading letters and would read "v2" as 2.
  if (isRaiseCount(signs, at) || OPPONENT.test(text)) return null;
  if (unit === 'pot') return shareAt(signs, at);
  if (unit === 'times' && FACTORS[text] !== undefined) return FACTORS[text]!;
  // Other forms of "min" also double, but not "minutes", "mind", "mine", "minor" or "minus".
  // "Minbet" never gets here, as `FACTORS` has it as 1.
  if (unit === 'times' && /^min(?!ut|d|e|or|us)/.test(text)) return 2;
  if (unit === 'cents' && COINS[text]) return COINS[text]! / 100;
  // "Fifty cents-a dollar"
  if ((unit === 'money' || unit === 'cents') && /^(?:dollar|buck|euro|quid)$/.test(text)) return 1;
  const number = numberAt(signs, at);
  if (number === null || number <= 0) return null;
  // `numberAt` stops before "and a half", so the half is added here.
  const isHalf = signs[at + 1]?.text === 'and' && signs[at + 2]?.text === 'a' && signs[at + 3]?.text === 'half';
  const whole = isHalf ? number + 0.5 : number;
  if (unit === 'bb' && (whole > MOST_BLINDS || isCurrency(signs, at))) return null;
  // Cents are answered in whole money: 50 gives 0.5.
  if (unit === 'cents') return whole / 100;
  if (unit === 'thousands') return whole * 1000;
  return whole;
}

/** "V2", "villain1" */
const OPPONENT = /^v(?:illain)?\d$/;

/** Nobody plays so deep: what is more are chips. */
const MOST_BLINDS = 700;

/** "$20", "20 euros" */
export const isCurrency = (signs: readonly Sign[], at: number) =>
  /[$€£]/.test(signs[at]!.text) || /^(?:dollars?|bucks?|euros?|quid)$/.test(signs[at + 1]?.text ?? '');

/** The figure in "3-bet", "4bets" and "a 3 bet" counts raises. */
function isRaiseCount(signs: readonly Sign[], at: number): boolean {
  // Up to three signs are needed, as the hyphen may be a sign of its own. "3bb" is no raise count,
  // because a second "b" rules it out.
  const [sign, next, behind] = signs.slice(at, at + 3).map(({ text }) => text);
  return /^[3-6]b(?!b)/.test(sign!) || (/^[3-6]$/.test(sign!) && /^bet/.test((next === '-' ? behind : next) ?? ''));
}

/** "half", "2/3", "two thirds", "75%", "b50", "0.6 pot". */
function shareAt(signs: readonly Sign[], at: number): number | null {
  const { text } = signs[at]!;
  const next = signs[at + 1]?.text ?? '';
  const behind = signs[at + 2]?.text ?? '';
  const number = numberAt(signs, at);
  // "Twice the pot"
  if (FACTORS[text] !== undefined && /^(?:the )?pot\b/.test(`${next} ${behind}`)) return FACTORS[text]!;
  if (number !== null && number < 10 && next === '/' && /^\d(?!\d)/.test(behind))
    return number / Number.parseInt(behind, 10);
  // "Two thirds", "three-quarter pot"
  const part = PARTS[next === '-' ? behind : next];
  // `PARTS` must be used here, not `SHARES`: "two thirds" is 2 * 1/3, while the 2/3 of `SHARES`
  // would count the two twice.
  if (number !== null && number <= 5 && part) return number * part;
  if (SHARES[text] !== undefined) return SHARES[text]!;
  if (number === null || number <= 0) return null;
  // From 10 on a bare number is a percentage, so "b50" is 0.5, whereas "5" needs a percent sign to
  // become 0.05.
  if (text.includes('%') || next === '%' || next === 'percent' || number >= 10) return number / 100;
  // "One" and "2" count pots only where it says so.
  return number <= 5 && (number % 1 > 0 || /^(?:x|times|pots?)$/.test(next) || /x$/.test(text)) ? number : null;
}
