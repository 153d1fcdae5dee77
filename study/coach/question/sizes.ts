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

const NUMBER = '(\\d+(?:\\.\\d+)?|\\.\\d+)';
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

export function sizeIn(said: string): AskedSize | null {
  const text = withDigits(said.replace(/ ones?$/i, '')).replace(/\b(?:twice|double)\b(?! (?:as|that|it|his)\b)/, '2x');
  for (const [known, size] of SIZES) {
    const match = known.exec(text);
    if (match) return size(match);
  }
  return null;
}

/** "Twenty five" is "25". */
function withDigits(said: string): string {
  const signs = readSigns(said);
  const numbers = signs.map(({ kind }, at) => (kind === 'word' ? numberAt(signs, at) : null));
  return signs
    .flatMap(({ text, isGlued }, at) => {
      if (numbers[at] === null) return isGlued ? text : ` ${text}`;
      return at > 0 && numbers[at - 1] !== null ? [] : ` ${numbers[at]}`;
    })
    .join('')
    .trim();
}

const ONE_SIZE = String.raw`(?<![\w.])(\d+(?:\.\d+)?(?: ?(?:bbs?|x|% ?pot)\b)?|(?:half|full|a third|third|[123]\/[234])(?: (?:the )?pot)?|pot)(?![\w%/]|\.\d| ?(?:%|percent))`;
const RATHER = String.raw`\b(?:or|vs|versus|instead of|rather than|than|over|and not|does? that)\b`;
const TWO_SIZES = new RegExp(
  String.raw`${ONE_SIZE}[^\d.?!]{0,20}${RATHER}[^\d.?!]{0,20}?${ONE_SIZE}|\bbetween[^\d.?!]{0,15}?${ONE_SIZE}[^\d.?!]{0,10}\band\b[^\d.?!]{0,10}?${ONE_SIZE}`,
  'i',
);
/** "Would a third of the pot be better than 5bb?" */
const BETTER_SIZE = new RegExp(
  String.raw`${ONE_SIZE}[^\d.?!]{0,45}\b(?:better|worse|rather) than[^\d.?!]{0,15}?${ONE_SIZE}`,
  'i',
);
const OR_OTHER =
  /\b(?:or|than)\b[^\d.?!]{0,20}\b(?:(smaller|less|lower)|(bigger|larger|more)|(over-?bet\w*))\b(?! (?:often|likely|hands|than))/i;
const ONE_OR_ALL_IN = new RegExp(
  String.raw`${RATHER} (?:(?:a|the|my|just|betting|bet|bet of|normal) ){0,2}${ONE_SIZE}|${ONE_SIZE} (?:or|vs|versus)\b`,
  'i',
);

/** "7 or 14, which one?", "Why 3 instead of 6?", "Half pot or pot?" Null where not two sizes are set against each other. */
export function twoSizesIn(text: string): [AskedSize, AskedSize] | null {
  const match = TWO_SIZES.exec(text) ?? BETTER_SIZE.exec(text) ?? [];
  const sizes = match.slice(1).flatMap(said => (said && sizeIn(said)) || []);
  return sizes.length === 2 ? [sizes[0]!, sizes[1]!] : null;
}

/** "6bb into 17, or smaller?", "20 into 30, or is overbetting better?" Null where it names no other way. */
export function otherWayIn(text: string): AskedSize | null {
  const [said, smaller, , overbet] = OR_OTHER.exec(text) ?? [];
  if (!said) return null;
  return overbet ? sizeIn(overbet) : { than: smaller ? 'smaller' : 'larger' };
}

/** "Shove or 30bb?", "Why is jamming better than the 15?" */
export function besideAllInIn(text: string): AskedSize | null {
  const said = (ONE_OR_ALL_IN.exec(text) ?? []).slice(1).find(Boolean);
  return said ? sizeIn(said) : null;
}
