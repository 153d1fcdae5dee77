/*
 * Reads the size of a bet out of somebody's words. `sizeIn` first writes number words as digits
 * and a bare "twice" or "double" as "2x", then goes down the table of patterns, where the first
 * that matches decides. What comes out is a share of the pot, a number with the unit it was told
 * in, or merely larger or smaller. The order of the table is therefore part of its meaning, and a
 * new pattern has to be placed with those below it in mind.
 */
import { numberAt } from '../../../reading/figures';
import { readSigns } from '../../../reading/signs';

/** The size of a bet or raise, as somebody tells it. */
export type AskedSize =
  /** "20%" alone may be a share of something else. */
  | { potShare: number; isOpen?: true }
  /** Without a unit it counts big blinds. "If he bets 30" leaves that open. */
  | { bb: number; unit?: 'money' | 'times' | 'open' | 'asMuch' }
  /** `isMost`: "the big one" of several, and not the next that is bigger. */
  | { than: 'larger' | 'smaller'; isMost?: true };

/**
 * Has exactly one capturing group, which the patterns built from it count on: the one for money
 * holds it twice and reads groups 1 and 2. ".5" is a number too.
 */
const NUMBER = '(\\d+(?:\\.\\d+)?|\\.\\d+)';
/**
 * What says more stands first. "2/3 pot" must meet the fraction before the pattern for times the
 * pot, which would find "3 pot" and make it 3 pots. "3x" comes before the bare number, which would
 * lose its unit, and "half pot" meets "half" (0.5) before "pot" (1). The patterns have no i flag,
 * so they expect lower case.
 */
const SIZES: [said: RegExp, size: (match: RegExpExecArray) => AskedSize][] = [
  [/half (?:as|of (?:that|it|this)|that|it|his)\b/, () => ({ bb: 0.5, unit: 'asMuch' })],
  [/(?:twice|double) (?:as|that|it|his)\b/, () => ({ bb: 2, unit: 'asMuch' })],
  [/smaller|less/, () => ({ than: 'smaller' })],
  [/\dx as|bigger|larger/, () => ({ than: 'larger' })],
  [/\bb(\d+)/, ([, percent]) => ({ potShare: Number(percent) / 100 })],
  [new RegExp(`${NUMBER} ?(?:%|percent|pct) (?:of )?(?:the )?pot`), ([, share]) => ({ potShare: Number(share) / 100 })],
  [new RegExp(`${NUMBER} ?(?:%|percent|pct)`), ([, share]) => ({ potShare: Number(share) / 100, isOpen: true })],
  [/(\d) ?\/ ?(\d)/, ([, over, under]) => ({ potShare: Number(over) / Number(under) })],
  [/(\d)[- ]?thirds?\b/, ([, thirds]) => ({ potShare: Number(thirds) / 3 })],
  [
    /(\d)[- ]?quarters?\b|(\d)[- ]fourths?\b/,
    ([, quarters, fourths]) => ({ potShare: Number(quarters ?? fourths) / 4 }),
  ],
  [new RegExp(`${NUMBER} ?(?:x|times)? ?(?:the )?(?:full )?pot`), ([, times]) => ({ potShare: Number(times) })],
  // "9x" are nines, and nobody raises to nine times.
  [new RegExp(`(?!\\b[7-9]x)${NUMBER} ?(?:x\\b|times)`), ([, times]) => ({ bb: Number(times), unit: 'times' })],
  [
    new RegExp(`[$€£] ?${NUMBER}|${NUMBER} ?(?:[$€£]|dollars|bucks|euros?|quid|chips)`),
    ([, before, behind]) => ({ bb: Number(before ?? behind), unit: 'money' }),
  ],
  [new RegExp(`${NUMBER} ?(?:c|ct|cents?)\\b`), ([, cents]) => ({ bb: Number(cents) / 100, unit: 'money' })],
  [new RegExp(`${NUMBER} ?(?:bbs?|bigs?|big blinds?|blinds?)\\b`), ([, bb]) => ({ bb: Number(bb) })],
  [new RegExp(NUMBER), ([, bb]) => ({ bb: Number(bb), unit: 'open' })],
  [/third/, () => ({ potShare: 1 / 3 })],
  [/quarter/, () => ({ potShare: 0.25 })],
  [/half/, () => ({ potShare: 0.5 })],
  [/over-?be?t|more than (?:the )?pot/, () => ({ potShare: 1.5 })],
  [/\bpot/, () => ({ potShare: 1 })],
  [/small|little|tiny|lower|low\b|min|cheap|light/, () => ({ than: 'smaller' })],
  [/big|more|much|huge|high|massive|giant|heavy|fat|bomb|blast/, () => ({ than: 'larger' })],
];

/**
 * Null when no pattern finds a size. Where several sizes are named, the place in the table
 * decides, not the place in the text.
 */
export function sizeIn(said: string): AskedSize | null {
  // "The big one" loses its "one" before number words are looked for, so that it isn't taken for a
  // 1. "Double" alone becomes "2x", and "twice the pot" becomes "2x the pot", a share of 2.
  // "Double his" stays as it is for the pattern that gives `asMuch`.
  const text = withDigits(said.replace(/ ones?$/i, '')).replace(/\b(?:twice|double)\b(?! (?:as|that|it|his)\b)/, '2x');
  for (const [known, size] of SIZES) {
    // The patterns have no g flag, so each search starts at the front and the shared table carries
    // nothing over from one call to the next.
    const match = known.exec(text);
    if (match) return size(match);
  }
  return null;
}

/** "Twenty five" is "25". */
function withDigits(said: string): string {
  const signs = readSigns(said);
  // Runs parallel to the signs. Signs that aren't words, such as digits, get null and so keep
  // their text.
  const numbers = signs.map(({ kind }, at) => (kind === 'word' ? numberAt(signs, at) : null));
  return signs
    .flatMap(({ text, isGlued }, at) => {
      // Compared with null, since a zero is a number as well.
      if (numbers[at] === null) return isGlued ? text : ` ${text}`;
      // A run of number words is written once, with the value found at its first word. For "twenty
      // five" the first gives " 25" and the second gives nothing.
      return at > 0 && numbers[at - 1] !== null ? [] : ` ${numbers[at]}`;
    })
    .join('')
    .trim();
}
