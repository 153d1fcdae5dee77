import { planBlockProgress } from '../../../drills/trainingPlan';
import { countOf } from '../../../words/forms';
import type { ReadPlanBlock } from '../../trainingPlan';

/** `played`: hands of this drill that the plan has not counted yet. */
export function planBannerView({ block, index, total }: Omit<ReadPlanBlock, 'readAtMs'>, played: number) {
  const progress = planBlockProgress(block);
  const { target } = progress;
  const count = progress.played + (Number(played) || 0);
  const shown = target > 0 ? Math.min(target, count) : count;
  const isClear = target > 0 && shown >= target;
  const twoDigits = (number: number) => String(number).padStart(2, '0');
  return {
    place: `Block ${twoDigits(index + 1)} of ${twoDigits(total)}`,
    shown,
    target,
    isClear,
    left: isClear ? 'Block clear' : `${countOf(Math.max(0, target - shown), 'rep')} to go`,
    fraction: target > 0 ? shown / target : null,
  };
}
