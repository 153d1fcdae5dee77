import type { BettingStreet } from '../../../handHistory/handRecord';
import type { ActionKind } from '../../../poker/actionCodes';
import KNOWN from './data/knownWords.json';

/** What somebody does, as a question tells it: "bets half pot", "a 3-bet". */
export type Deed = {
  action: ActionKind;
  /** Which raise before the flop it is: 1 for an open. Null for any other play, and for "a raise". */
  raise: number | null;
  size: AskedSize | null;
  street: BettingStreet | null;
  /** "If he had shoved": in place of what was done. */
  isInstead: boolean;
};
export type AskedSize = { potShare: number } | { bb: number } | { than: 'larger' | 'smaller' };

/** After a number "bb" is a size. */
export const SEAT = '(?:utg(?:\\+[12])?|lj|hj|mp|co|btn|sb|(?<!\\d ?)bb)';
/** The raises before the flop, in the order in which they are made. */
const RAISES = ['open(?:[- ]rais(?:e|ing))?|rfi', '3-bet', '4-bet', '5-bet'];
export const RAISE = `${RAISES.join('|')}|(?:re-?)?rais(?:e|ing)`;
/** What can be said behind an article. */
export const BET = `${RAISE}|over-?bet|bet|shove|jam|all[- ]?in`;

/** Null for "a raise": that can be any. */
export function raiseCountOf(text: string | undefined): number | null {
  const place = RAISES.findIndex(said => new RegExp(`\\b(?:${said})`).test(text ?? ''));
  return place === -1 ? null : place + 1;
}

/** A 3-bet is a raise, and a limp a call. */
export const ACTIONS: [ActionKind, RegExp][] = [
  ['check', /\bcheck(?:s|ed|ing)?\b(?![- ]?rais)/],
  ['call', /\b(?:call|limp)(?:s|ed|ing)?\b/],
  ['fold', /\bfold(?:s|ed|ing)?\b/],
  ['bet', /(?<![3-6]-? ?)\bbet(?:s|ting)?\b|\boverbet/],
  ['raise', /\b(?:re-?|min-?)*rais(?:e|es|ed|ing)\b|\bcheck[- ]?rais|\b[3-6]-?bet|\bopen(?:s|ed|ing)?\b(?![- ]end)/],
  ['all-in', /\ball[- ]?in\b|\bjam|\bshov|\bpush/],
];

export const STREETS: [BettingStreet, RegExp][] = [
  ['preflop', /\bpre-?(?:flop)?\b|before the flop|\bdefended\b|\b[34]-?bet(?!.*\b(?:flop|turn|river|changes?)\b)/],
  ['flop', /(?<!pre-?|before the )\bflop\b/],
  ['turn', /\bturn\b/],
  ['river', /\briver\b/],
];

/** All of a table's names that are said. */
export const found = <Name>(table: [Name, RegExp][], text: string) =>
  table.filter(([, said]) => said.test(text)).map(([name]) => name);

/** What may stand beside an action without changing it. */
const WORDS_BESIDE = KNOWN.besideDeed.flatMap(line => line.split(' '));
const BESIDE_DEED = new Set(WORDS_BESIDE);
/** "half pot ". "Call and raise" are two plays. */
export const SIZE_WORDS = `(?:(?:${WORDS_BESIDE.filter(word => word !== 'and').join('|')}|\\d[\\w%/.]*)[ -])*?`;

/** "Folds to 70% of raises" */
const HABIT = /(?:%|percent|pct) of (?!(?:the |a )?pot)/;

/** Null where it is no play, or not only that: "is tired", "calls too much". */
export function deedIn(text: string, isTold = false): Deed | null {
  if (HABIT.test(text)) return null;
  const action = ACTIONS.findLast(([, said]) => said.test(text))?.[0];
  const rest = ACTIONS.reduce((left, [, said]) => left.replace(new RegExp(`(?:${said.source})\\w*`, 'g'), ' '), text);
  // "If he checks and then raises" is more than one answer of his.
  const isOneDeed = found(ACTIONS, text).length === 1 || action === 'all-in';
  if (!action || !(isOneDeed || isTold) || (rest.match(/[a-z'$€£]+/g) ?? []).some(word => !BESIDE_DEED.has(word)))
    return null;
  return {
    action,
    raise: raiseCountOf(text),
    size: sizeIn(text),
    street: found(STREETS, text)[0] ?? null,
    isInstead: /\bhad\b|instead/.test(text),
  };
}

const SIZES: [said: RegExp, size: (match: RegExpExecArray) => AskedSize][] = [
  [/(\d+(?:\.\d+)?) ?bbs?\b/, ([, bb]) => ({ bb: Number(bb) })],
  [/(?:bet|rais)\w* (?:to )?(\d+(?:\.\d+)?)\b(?! ?[%/x]| percent)/, ([, bb]) => ({ bb: Number(bb) })],
  [/(\d+(?:\.\d+)?) ?(?:%|percent|pct)/, ([, percent]) => ({ potShare: Number(percent) / 100 })],
  [/(\d) ?\/ ?(\d)/, ([, over, under]) => ({ potShare: Number(over) / Number(under) })],
  [/(\d+(?:\.\d+)?) ?(?:x|times) (?:the )?pot/, ([, times]) => ({ potShare: Number(times) })],
  [/two[- ]thirds/, () => ({ potShare: 2 / 3 })],
  [/third/, () => ({ potShare: 1 / 3 })],
  [/quarter/, () => ({ potShare: 0.25 })],
  [/half/, () => ({ potShare: 0.5 })],
  [/over-?bet/, () => ({ potShare: 1.5 })],
  [/\bpot\b/, () => ({ potShare: 1 })],
  [/bigger|larger|(?<!how )\b(?:big|large)\b|\bmore\b|too much/, () => ({ than: 'larger' })],
  [/smaller|(?<!how )\bsmall\b|\bless\b|too little/, () => ({ than: 'smaller' })],
];

export function sizeIn(deed: string): AskedSize | null {
  for (const [said, size] of SIZES) {
    const match = said.exec(deed);
    if (match) return size(match);
  }
  return null;
}
