import { Check, LoaderCircle, Play } from 'lucide-react';
import { motion } from 'motion/react';
import {
  type PlanBlock,
  type PlanBlockState,
  planBlockProgress,
  planBlockStreet,
  planBlockTitle,
  planStillWrong,
} from '../../drills/trainingPlan';
import { classes } from '../look';
import { arriving } from '../look/motion';
import { Button } from '../pieces/Button';
import { TonePill } from '../pieces/TonePill';
import { HandFunctionGlyph } from '../trainingPlan';
import { PlanCitation } from './PlanCitation';

type PlanBlockCardProps = {
  block: PlanBlock;
  /**
   * Counted from 0. The number shown is the block's own `order`, or this plus 1 without one,
   * padded to two digits: index 2 gives "03".
   */
  index: number;
  state: PlanBlockState;
  /** A drill for this block is being started. */
  isBusy: boolean;
  /** A drill for another block is being started. */
  isLocked: boolean;
  /** Hears the card's index, and -1 when the pointer leaves it. */
  onHover: (index: number) => void;
  onStart: (block: PlanBlock) => void;
};

/**
 * `bar` and `glyph` are classes, but `accent` is a CSS colour, because the glyph takes it as a
 * prop. A new `PlanBlockState` needs an entry here and in `START_LABELS`.
 */
const BLOCK_STATE_TONES = {
  done: { bar: 'bg-good', glyph: 'opacity-60', accent: 'rgb(255 255 255 / 35%)' },
  active: { bar: 'bg-accent', glyph: '', accent: '#ee7b30' },
  todo: { bar: 'bg-white/35', glyph: 'opacity-80', accent: '#ee7b30' },
};

export function PlanBlockCard({ block, index, state, isBusy, isLocked, onHover, onStart }: PlanBlockCardProps) {
  const tones = BLOCK_STATE_TONES[state];
  // The function takes a list of blocks, so a list of one gives the words for this block alone.
  const stillWrong = planStillWrong([block]);
  return (
    <motion.li
      {...arriving(index)}
      onPointerEnter={() => onHover(index)}
      onPointerLeave={() => onHover(-1)}
      className={classes(
        'flex flex-wrap items-center gap-x-4 gap-y-3 rounded-card border px-5 py-4',
        state === 'active' ? 'border-line-strong bg-white/6' : 'border-line bg-card',
      )}
    >
      <span className="type-small w-5 font-mono text-text-2">{String(block.order ?? index + 1).padStart(2, '0')}</span>
      <span className={tones.glyph}>
        <HandFunctionGlyph street={block.street} handFunction={block.handFunction} size={34} accent={tones.accent} />
      </span>
      <div className="min-w-0 flex-1 basis-48">
        <div className="flex flex-wrap items-center gap-x-3 gap-y-1">
          <h3 className="font-semibold text-[17px] leading-6">{planBlockTitle(block)}</h3>
          <TonePill tone="street">{planBlockStreet(block)}</TonePill>
        </div>
        <div className="flex flex-wrap items-center gap-x-4">
          {stillWrong && <span className="type-small font-medium text-caution">{stillWrong}</span>}
          {state === 'done' && !stillWrong && (
            <span className="type-small flex items-center gap-1 font-medium text-good">
              <Check size={16} strokeWidth={1.75} aria-hidden />
              Done
            </span>
          )}
          <PlanCitation block={block} />
        </div>
      </div>
      <div className="ml-auto flex items-center gap-4">
        <BlockRepsBar block={block} tone={stillWrong ? BLOCK_STATE_TONES.todo.bar : tones.bar} />
        <BlockStartButton state={state} isBusy={isBusy} isLocked={isLocked} onClick={() => onStart(block)} />
      </div>
    </motion.li>
  );
}

/** High enough for the bar to be seen after a single hand. */
const LEAST_PCT = 6;

/**
 * Shows how many of the block's hands are played. The width follows `fraction` but never falls
 * below `LEAST_PCT`: 0.025 would be 2.5% and is drawn as 6%. The count beside it stops at the
 * target, so 45 hands of 40 read "40/40", while the title still says "45 of 40 hands".
 */
function BlockRepsBar({ block, tone }: { block: PlanBlock; tone: string }) {
  const { played, target, fraction } = planBlockProgress(block);
  // Before the first hand there is no bar, or the least width would show progress that isn't
  // there.
  if (target === 0 || played === 0) return null;
  return (
    <span title={`${played} of ${target} hands`} className="type-small flex items-center gap-3 text-text-2">
      <span className="h-1 w-14 overflow-hidden rounded-full bg-white/10">
        <motion.span
          initial={{ width: 0 }}
          animate={{ width: `${Math.max(fraction * 100, LEAST_PCT)}%` }}
          transition={{ duration: 0.5 }}
          className={`block h-full rounded-full ${tone}`}
        />
      </span>
      {Math.min(played, target)}/{target}
    </span>
  );
}

const START_LABELS = { done: 'Play again', active: 'Start', todo: 'Play' };

type BlockStartButtonProps = { state: PlanBlockState; isBusy: boolean; isLocked: boolean; onClick: () => void };

/**
 * Disabled both while its own block starts and while another does, so that a second drill can't be
 * started from the cards meanwhile. Only its own start shows the spinner, which takes the place of
 * an icon of the same size, so with the fixed width the row doesn't move.
 */
const BlockStartButton = ({ state, isBusy, isLocked, onClick }: BlockStartButtonProps) => (
  <Button
    look={state === 'active' ? 'main' : 'plain'}
    disabled={isBusy || isLocked}
    aria-busy={isBusy}
    tabIndex={state === 'active' ? 0 : undefined} // there the keyboard begins
    onClick={onClick}
    className="w-[124px] px-3!"
  >
    {isBusy ? (
      <LoaderCircle size={16} strokeWidth={1.75} className="animate-spin" aria-hidden />
    ) : (
      <Play size={16} strokeWidth={1.75} aria-hidden />
    )}
    {START_LABELS[state]}
  </Button>
);
