import { meanOf, sumOf } from '../../../figures/sums';
import { errorsOf } from '../../findings/chance';

/** How far the mean of so many hands may lie from that of all by chance, when hands are scored as these. */
export function chanceOfMean(scores: readonly number[], hands: number): number {
  const mean = meanOf(scores, score => score);
  const variance = sumOf(scores, score => (score - mean) ** 2) / Math.max(1, scores.length - 1);
  return errorsOf() * Math.sqrt(variance / hands);
}
