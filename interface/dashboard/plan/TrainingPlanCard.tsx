/*
 * Draws the dashboard card of a training plan: how far it is, its first block titles, a button to
 * the full plan and a picture of its tiers. Everything is worked out from the plan's blocks on
 * each render, with the rules for progress and state taken from the drills code. One list of block
 * states serves both the titles and the picture, so the two can't disagree.
 */
import { ArrowRight } from 'lucide-react';
import { motion } from 'motion/react';
import { useNavigate } from 'react-router';
import { planBlockCounts } from '../../../drills/planCitation';
import {
  planBlockProgress,
  planBlockState,
  planBlockTitle,
  planProgress,
  planStillWrong,
  type TrainingPlan,
} from '../../../drills/trainingPlan';
import { sum } from '../../../figures/sums';
import { appear, classes } from '../../look';
import { TonePill } from '../../pieces/TonePill';
import { PlanPrint } from './PlanPrint';
import './planCard.css';

/** So many blocks are named. */
const MOST_TITLES = 3;

/** The plan in short, printed in ink on orange. */
export function TrainingPlanCard({ plan: { title, blocks = [] } }: { plan: TrainingPlan }) {
  // The hook has to stand before the early return, since React needs the same hooks in the same
  // order on every render.
  const navigate = useNavigate();
  if (blocks.length === 0) return null;
  const progress = planProgress(blocks);
  // Blocks that are still wrong outrank completion, so a finished plan with such a block reads
  // 'played'. The count is shown only while the plan is incomplete: two done blocks with nothing
  // wrong read '2 down', a finished plan just 'complete'.
  const praise = planStillWrong(blocks) ? 'played' : progress.complete ? 'complete' : 'down';
  const counts = planBlockCounts(blocks);
  const reps = blocks.map(planBlockProgress);
  // Repetitions are added over all blocks, so 5 of 10 and 3 of 20 read 8/30. With a total target
  // of 0 the figure is left out.
  const [played, target] = [sum(reps.map(rep => rep.played)), sum(reps.map(rep => rep.target))];
  // One state for each block, in block order, because the titles look theirs up by position. With
  // five blocks the list names three and adds '+2 more', while the picture still gets all five
  // states.
  const states = blocks.map((block, place) => planBlockState(block, place, progress));
  return (
    <motion.section
      {...appear}
      aria-labelledby="dashboard-plan"
      className="@container overflow-hidden rounded-card text-on-accent"
    >
      <div className="plan-card relative flex items-stretch">
        <div className="min-w-0 flex-1 p-6">
          <p className="type-caption">
            Your training plan
            {progress.done > 0 && ` · ${progress.complete ? praise : `${progress.done} ${praise}`}`}
          </p>
          <h2 id="dashboard-plan" className="mt-1 font-bold text-[28px] leading-[34px] tracking-[-0.02em]">
            {title}.
          </h2>
          <div className="mt-3 flex flex-wrap items-center gap-2">
            <TonePill tone="inkStreet">{counts.blocks}</TonePill>
            {counts.confirmed && <TonePill tone="paper">{counts.confirmed}</TonePill>}
            {target > 0 && (
              <span className="type-small ml-1 font-semibold">
                {played}/{target} reps
              </span>
            )}
          </div>
          <ul className="type-small mt-4 flex flex-wrap gap-x-3 gap-y-1 font-medium">
            {blocks.slice(0, MOST_TITLES).map((block, place) => (
              <li
                key={block.key}
                className={classes(
                  'not-first:border-on-accent/35 not-first:border-l not-first:pl-3',
                  states[place] === 'todo' && 'opacity-70',
                )}
              >
                {planBlockTitle(block)}
              </li>
            ))}
            {blocks.length > MOST_TITLES && <li>+{blocks.length - MOST_TITLES} more</li>}
          </ul>
          <button
            type="button"
            onClick={() => navigate('/training-plan')}
            className="type-small mt-5 inline-flex h-10 items-center gap-2 rounded-control bg-on-accent px-4 font-semibold text-text transition hover:brightness-150 focus-visible:outline-on-accent"
          >
            View training plan
            <ArrowRight size={16} strokeWidth={1.75} aria-hidden />
          </button>
        </div>
        <PlanPrint tiers={states.map(state => ({ state }))} className="w-[38%] shrink-0 @max-[639px]:hidden" />
      </div>
    </motion.section>
  );
}
