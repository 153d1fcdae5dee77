import { roundTo } from '../../figures/rounding';

const NUMBER_WORDS = 'No One Two Three Four Five Six Seven Eight Nine Ten'.split(' ');

/** At the start of a sentence: "Three hands", "12 hands". */
export const counted = (count: number, one: string, many: string) =>
  `${NUMBER_WORDS[count] ?? count.toLocaleString('en')} ${count === 1 ? one : many}`;

/** "12.5bb" */
export const inBb = (bb: number) => `${roundTo(bb, 1).toLocaleString('en')}bb`;
