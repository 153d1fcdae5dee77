import { roundTo } from '../../figures/rounding';
import { countOf } from '../../words/forms';

/** "2 decisions graded, 0.5bb given up": what is told in place of a score. */
export const gradedText = (decisions: number, lossBb: number) =>
  `${countOf(decisions, 'decision')} graded, ${roundTo(lossBb, 1).toLocaleString()}bb given up`;
