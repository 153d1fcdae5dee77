/*
 * Chooses the words and medallion tiers for a plan that is not there yet, and holds the sample
 * blocks shown beside them. The plan's `reason` is looked at first; `isCompact` then decides
 * between a short and a long wording. The tiers are worked out before that choice and are the same
 * in each case.
 */
import type { TrainingPlan } from '../../drills/trainingPlan';
import type { MedallionTier } from './medallion';

/** What stands where there is no plan yet. `isCompact` on the dashboard. */
export function emptyPlanView({ reason, bestThemeTitle, blocksAvailable }: TrainingPlan, isCompact: boolean) {
  // A missing or empty title falls back to words without quotation marks, so that the sentence
  // below still reads well.
  const theme = bestThemeTitle ? `“${bestThemeTitle}”` : 'something recurring';
  // Undefined or text that is no number becomes NaN, and `|| 0` turns that into 0.
  const available = Number(blocksAvailable) || 0;
  const done = Array.from({ length: available }, (): MedallionTier => ({ state: 'done' }));
  const tiers: MedallionTier[] = [...(available > 0 ? done : [{ state: 'todo' } as const]), { state: 'pending' }];
  if (reason === 'not_enough_blocks') {
    // Both wordings must end in a singular subject, because "appears here" follows directly.
    const next = isCompact ? 'Your plan' : 'Keep analyzing hands and running drills — your plan';
    return {
      tiers,
      title: 'A pattern is taking shape',
      text: `Ostelvan is already seeing ${theme} in how you play. ${next} appears here as soon as the read is solid.`,
    };
  }
  return isCompact
    ? {
        tiers,
        title: 'Your Training Plan',
        text: 'Your training plan will be ready once enough mistakes after the flop have come back with similar hands. Continue drilling and analyzing more hands.',
      }
    : {
        tiers,
        title: 'Your plan starts with your own hands',
        text: 'Analyze the hands you have played and run a few drills. Ostelvan watches for the mistakes that keep coming back, collects them under Patterns, and builds your plan around them — with the hands they came from attached.',
      };
}

/** What a plan can look like. */
export const SAMPLE_PLAN_BLOCKS = [
  {
    street: 'turn',
    handFunction: 'stable_bluff_catcher',
    title: 'Solid bluff catchers',
    pattern: 'Overfolding to turn barrels',
  },
  {
    street: 'flop',
    handFunction: 'pair_with_draw',
    title: 'Pairs with a draw',
    pattern: 'Betting hands that would rather check',
  },
  {
    street: 'river',
    handFunction: 'premium_value',
    title: 'Big made hands',
    pattern: 'Checking back winning rivers',
  },
];
