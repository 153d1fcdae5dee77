/*
 * Turns a plan block's progress into the banner's texts and numbers.
 */
import { type PlanBlockMatch, planBlockProgress, planStillWrong } from '../../../drills/trainingPlan';
import { countOf } from '../../../words/forms';

export function planBannerView({ block, index, total }: Pick<PlanBlockMatch, 'block' | 'index' | 'total'>) {
  const { played, target, done, fraction } = planBlockProgress(block);
  const stillWrong = planStillWrong([block]);
  const twoDigits = (number: number) => String(number).padStart(2, '0');
  // What is still wrong outranks being done: such a block shows its full target, yet isn't clear
  // and names the trouble. Index 2 of 12 reads "Block 03 of 12".
  return {
    place: `Block ${twoDigits(index + 1)} of ${twoDigits(total)}`,
    shown: done ? target : played,
    target,
    isClear: done && !stillWrong,
    left: stillWrong ?? (done ? 'Block clear' : `${countOf(Math.max(0, target - played), 'rep')} to go`),
    fraction: target > 0 ? fraction : null,
  };
}
