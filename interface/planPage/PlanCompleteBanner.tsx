/*
 * Sums up a finished plan in a banner: a medallion, a title, the result and the next focus, if
 * there is one. What `planStillWrong` says of its blocks decides the wording: with it the plan is
 * only "played", without it "complete" and the reps are counted.
 */
import { motion } from 'motion/react';
import { type lastCompletedPlan, planStillWrong } from '../../drills/trainingPlan';
import { countOf } from '../../words/forms';
import { appear, classes } from '../look';
import { PlanAscentMedallion } from '../trainingPlan';

/**
 * `lastCompletedPlan` can give nothing, so the caller has to check that before it draws the
 * banner.
 */
type PlanCompleteBannerProps = { finished: NonNullable<ReturnType<typeof lastCompletedPlan>> };

/** The plan before this one, until the first hand of this one. */
export const PlanCompleteBanner = ({ finished: { title, blocks, reps, next } }: PlanCompleteBannerProps) => {
  const stillWrong = planStillWrong(blocks);
  const eyebrow = stillWrong ? 'Plan played' : 'Plan complete';
  // The medallion shows each block as done even when some hands are still wrong; only the words
  // and their colour tell the difference.
  return (
    <motion.section
      {...appear}
      aria-label={eyebrow}
      className="flex items-center gap-6 rounded-card border border-line bg-card px-6 py-4"
    >
      <PlanAscentMedallion tiers={blocks.map(() => ({ state: 'done' }))} width={120} className="shrink-0" />
      <div className="min-w-0">
        <p className={classes('type-caption', stillWrong ? 'text-text-2' : 'text-good')}>{eyebrow}</p>
        <p className="type-title">{title || 'Your last plan'}</p>
        <p className="type-small text-text-2">
          {stillWrong ?? `${reps} reps across ${countOf(blocks.length, 'block')}.`}
          {next?.title && (
            <>
              {' '}
              Next focus: <b className="font-semibold text-text">{next.title}</b>.
            </>
          )}
        </p>
      </div>
    </motion.section>
  );
};
