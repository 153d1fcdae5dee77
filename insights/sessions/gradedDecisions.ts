import { roundTo } from '../../figures/rounding';
import { countOf } from '../../words/forms';

/** "2 decisions graded, 0.5bb given up": what is told in place of a score. Only mistakes and inaccuracies have a price here. */
export const gradedText = (decisions: number, lossBb: number) =>
  [
    `${countOf(decisions, 'decision')} graded`,
    lossBb === 0 ? 'nothing to correct' : `${roundTo(lossBb, lossBb < 0.1 ? 2 : 1).toLocaleString()}bb given up`,
  ].join(', ');
