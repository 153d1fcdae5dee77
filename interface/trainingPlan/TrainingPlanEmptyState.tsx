/*
 * Fills the place of a training plan that does not exist yet with a heading, an explanation, ways
 * to go on and a made-up example. The words and medallion tiers come from emptyPlanView, while the
 * example is drawn from the fixed SAMPLE_PLAN_BLOCKS and never from the user's plan. `isCompact`
 * runs through both halves: it picks other words, a lower heading level and smaller type, and
 * leaves the medallion out.
 */
import { motion } from 'motion/react';
import type { TrainingPlan } from '../../drills/trainingPlan';
import { appear, classes } from '../look';
import { WaysToPatterns } from '../patterns';
import { TonePill } from '../pieces/TonePill';
import { emptyPlanView, SAMPLE_PLAN_BLOCKS } from './emptyPlan.view';
import { HandFunctionGlyph } from './HandFunctionGlyph';
import { PlanAscentMedallion } from './PlanAscentMedallion';

/**
 * `isCompact` counts as false when left out, which gives the full version with the medallion.
 */
type TrainingPlanEmptyStateProps = { plan: TrainingPlan; isCompact?: boolean };

/** Says what a plan is made of, beside an example of one. */
export function TrainingPlanEmptyState({ plan, isCompact = false }: TrainingPlanEmptyStateProps) {
  const { title, text, tiers } = emptyPlanView(plan, isCompact);
  // The name needs its capital letter, since JSX would take a lower-case `title` for the HTML
  // element of that name.
  const Title = isCompact ? 'h3' : 'h2';
  return (
    <motion.section
      {...appear}
      aria-label="Training plan"
      className={classes(
        '@container overflow-hidden rounded-card border border-line bg-card',
        isCompact ? 'p-6' : 'p-8 low:p-6',
      )}
    >
      <div className="grid items-center gap-8 @min-[760px]:grid-cols-[minmax(0,1fr)_minmax(0,380px)]">
        <div>
          {!isCompact && <PlanAscentMedallion tiers={tiers} width={196} className="mb-4" />}
          <p className="type-caption text-text-2">Built from your own mistakes</p>
          <Title className="type-title mt-1">{title}</Title>
          <p className={classes('mt-2 max-w-[56ch] text-text-2', isCompact && 'type-small')}>{text}</p>
          <WaysToPatterns isMain className="mt-5" />
        </div>
        <SamplePlanList isCompact={isCompact} />
      </div>
    </motion.section>
  );
}

/**
 * The example is hidden from screen readers, so it is not read out as a plan the user has. It also
 * disappears when the surrounding section, which is the size container, is narrower than 760px,
 * the same width at which the grid gets its second column. Titles serve as React keys and must
 * differ between samples.
 */
const SamplePlanList = ({ isCompact }: { isCompact: boolean }) => (
  <div
    aria-hidden
    className="grid min-w-0 grid-cols-[minmax(0,1fr)] gap-2 opacity-62 mask-[linear-gradient(#000_33%,rgb(0_0_0/28%))] @max-[759px]:hidden"
  >
    <p className="type-caption text-text">Example</p>
    {SAMPLE_PLAN_BLOCKS.map(({ street, handFunction, title, pattern }, place) => (
      <div key={title} className="flex items-center gap-3 rounded-control border border-line px-3 py-2.5">
        <span className="w-3 text-text-2">{place + 1}</span>
        <HandFunctionGlyph street={street} handFunction={handFunction} size={isCompact ? 26 : 30} />
        <div className="min-w-0 flex-1">
          <p className="truncate font-medium">{title}</p>
          <p className="type-small truncate text-text-2">
            {isCompact ? `“${pattern}”` : `From your pattern “${pattern}”`}
          </p>
        </div>
        <TonePill tone="street">{street}</TonePill>
      </div>
    ))}
  </div>
);
