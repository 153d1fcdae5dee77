/*
 * Draws one block of a training plan as a row-wide button, with its glyph, its place in the plan,
 * title, street and progress. The row passes the block on to RepsMeter, which asks
 * planBlockProgress for the numbers and planStillWrong for the verdict, then turns both into a bar
 * and a count. Nothing is stored here, so a new block prop is enough to bring the row up to date.
 */
import {
  type PlanBlock,
  planBlockProgress,
  planBlockStreet,
  planBlockTitle,
  planStillWrong,
} from '../../drills/trainingPlan';
import { classes } from '../look';
import { TonePill } from '../pieces/TonePill';
import { HandFunctionGlyph } from './HandFunctionGlyph';

/**
 * `index` counts from 0 and is shown plus one, so index 0 of 3 reads "Block 1 of 3". `onOpenPlan`
 * is not told which block was clicked.
 */
type PlanBlockRowProps = { block: PlanBlock; index: number; total: number; onOpenPlan: () => void };

/** A block of the plan in one line. */
export const PlanBlockRow = ({ block, index, total, onOpenPlan }: PlanBlockRowProps) => (
  <button
    type="button"
    onClick={onOpenPlan}
    className="flex w-full flex-wrap items-center gap-x-4 gap-y-2 rounded-card border border-line bg-card px-4 py-3 text-left transition hover:bg-card-hover"
  >
    <HandFunctionGlyph street={block.street} handFunction={block.handFunction} size={26} />
    <span className="type-small text-text-2">
      Block {index + 1} of {total}
    </span>
    <span className="min-w-0 truncate font-semibold">{planBlockTitle(block)}</span>
    <TonePill tone="street">{planBlockStreet(block)}</TonePill>
    <RepsMeter block={block} />
  </button>
);

/** High enough for the bar to be seen after a single hand. */
const LEAST_PCT = 6;

function RepsMeter({ block }: { block: PlanBlock }) {
  const { played, target, done, fraction } = planBlockProgress(block);
  // Finished reps alone do not turn the meter green: a block that is done but still wrong keeps
  // the accent colour.
  const isGood = done && !planStillWrong([block]);
  // A fraction of 0.02 would give 2%, which is lifted to 6% once a hand is played. With no hand
  // played the floor is 0. A fraction above 1 is not capped here, but the track cuts off what
  // sticks out.
  const pct = Math.max(fraction * 100, played > 0 ? LEAST_PCT : 0);
  return (
    <span className="type-small ml-auto flex items-center gap-3 text-text-2">
      <span className="h-1 w-20 overflow-hidden rounded-full bg-white/10">
        <span
          className={classes('block h-full rounded-full', isGood ? 'bg-good' : 'bg-accent')}
          style={{ width: `${pct}%` }}
        />
      </span>
      <span>
        <b className={classes('font-semibold', isGood ? 'text-good' : 'text-text')}>{played}</b>/{target} reps
      </span>
    </span>
  );
}
