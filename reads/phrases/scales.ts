/*
 * Puts figures such as shares, percentiles and ratios into words. A figure is looked up in a table
 * of thresholds through one shared function, and the word found is either the answer itself or the
 * end of a copy key. Amounts, gaps and ratios with an empty side branch on their own instead.
 * Nothing is kept between calls.
 */
import { copyText } from '../copy/copy';

/** From which figure on a word holds, the largest first. The last one holds for the rest. */
type Scale<Word> = readonly (readonly [least: number, word: Word])[];
/**
 * Even a negative figure reaches this step, so a scale that ends with it has a word for every
 * figure but NaN, which passes no comparison and would make the lookup throw.
 */
const REST = Number.NEGATIVE_INFINITY;
/**
 * The first step that fits wins, so thresholds must fall from step to step: on SHARES, 0.5 fails
 * 0.75 and 0.55 and stops at 0.42, about_half. A figure equal to a threshold gets that step's
 * word.
 */
const wordOn = <Word>(scale: Scale<Word>, figure: number): Word => scale.find(([least]) => figure >= least)![1];

const SHARES = [
  [0.75, 'nearly_all'],
  [0.55, 'most'],
  [0.42, 'about_half'],
  [0.29, 'about_a_third'],
  [0.2, 'about_a_quarter'],
  [0.12, 'one_in_six'],
  [0.07, 'one_in_ten'],
  [REST, 'sliver'],
] as const;
export const shareWord = (share: number) => copyText(`outlook.line_filter.share.${wordOn(SHARES, share)}`);

const FOLD_SHARES = [
  [0.85, 'nearly_all'],
  [0.7, 'most'],
  [0.55, 'more_than_half'],
  [0.4, 'close_to_half'],
  [0.2, 'some'],
  [REST, 'little'],
] as const;
export const foldShareWord = (share: number) => copyText(`outlook.line_filter.fold.${wordOn(FOLD_SHARES, share)}`);

/** 0 for never, 5 for always. */
export type Grade = 0 | 1 | 2 | 3 | 4 | 5;
/**
 * A Grade is an index into this list, so its order must match the numbers in GRADES: 0.5 stops at
 * 0.45, gives 3 and reads "often".
 */
const GRADE_WORDS = ['never', 'rarely', 'sometimes', 'often', 'usually', 'always'] as const;
const GRADES: Scale<Grade> = [
  [0.9, 5],
  [0.65, 4],
  [0.45, 3],
  [0.25, 2],
  [0.1, 1],
  [REST, 0],
];
export const gradeIndex = (freq: number) => wordOn(GRADES, freq);
export const gradeWordAt = (grade: Grade) => copyText(`read.line_filter.grade.${GRADE_WORDS[grade]}`);
export const gradeWord = (freq: number) => gradeWordAt(gradeIndex(freq));

const FREQUENCIES: Scale<string> = [
  [0.85, 'almost every time'],
  [0.7, 'far more often than not'],
  [0.55, 'more often than not'],
  [0.47, 'about half the time'],
  [0.4, 'nearly half the time'],
  [0.25, 'a meaningful share of the time'],
  [REST, 'once in a while'],
];
export const frequencyPhrase = (freq: number) => wordOn(FREQUENCIES, freq);

type Amount = keyof typeof OFTEN_PHRASES;
const OFTEN_PHRASES = {
  'a lot': 'a lot of the time',
  'a fair bit': 'a fair bit of the time',
  'a little': 'now and then',
  barely: 'every so often',
};
/**
 * Unlike on the scales, a share right on a border gets the lower word: 0.4 is "a little", 0.41 "a
 * fair bit".
 */
export function amountWord(share: number): Amount {
  if (share > 0.66) return 'a lot';
  if (share > 0.4) return 'a fair bit';
  return share > 0.18 ? 'a little' : 'barely';
}
export const oftenPhrase = (share: number) => OFTEN_PHRASES[amountWord(share)];

const STANDINGS: Scale<string> = [
  [0.9, 'one of the best hands you can have here'],
  [0.7, 'near the top of your range'],
  [0.55, 'in the upper middle of your range'],
  [0.4, 'in the middle of your range'],
  [0.2, 'in the lower middle of your range'],
  [REST, 'at the bottom of your range'],
];
export const standingPhrase = (percentile: number) => wordOn(STANDINGS, percentile);

/**
 * Both phrases divide what he has by what he needs, so 30 against 25 is 1.2 and lands on "over" in
 * either. Only the copy key differs.
 */
const RELATIONS = [
  [1.6, 'well_over'],
  [1.15, 'over'],
  [0.9, 'about'],
  [0.6, 'under'],
  [REST, 'well_under'],
] as const;
/** What somebody has, beside what he needs: "less than that". */
export const relationPhrase = (has: number, needs: number) =>
  copyText(`outlook.relation.${wordOn(RELATIONS, has / needs)}`);
/** What he needs, beside what he has. */
export const needRelationPhrase = (has: number, needs: number) =>
  copyText(`outlook.need_relation.${wordOn(RELATIONS, has / needs)}`);

const RATIOS = [
  [3, 'far_more'],
  [1.7, 'twice'],
  [1.25, 'more'],
  [0.8, 'about'],
  [0.55, 'fewer'],
  [REST, 'far_fewer'],
] as const;
/**
 * Empty sides are settled first, so the division only meets positive figures: 12 against 6 is 2,
 * "twice".
 */
export function ratioPhrase(his: number, yours: number): string {
  if (yours <= 0) return copyText(his <= 0 ? 'outlook.ratio.neither' : 'outlook.ratio.only_him');
  return copyText(his <= 0 ? 'outlook.ratio.only_you' : `outlook.ratio.${wordOn(RATIOS, his / yours)}`);
}

/** How far two actions are apart, in solver chips. */
export function gapPhrase(gapChips: number): string {
  // Ten chips count as one big blind and the sign is dropped, so -4 and 4 both read 0.4.
  const gapBb = Math.abs(gapChips) / 10;
  if (gapBb < 0.05) return copyText('gap_phrase.even');
  return gapBb < 0.3 ? copyText('gap_phrase.hair') : copyText('gap_phrase.measured', { gapBb: gapBb.toFixed(1) });
}
