/*
 * Shows one of three things, chosen from the trainer's state: a waiting line, the buttons for the
 * answer, or the way to the next spot. A press on a button goes to trainer.answer, and once the
 * store holds an answer NextDrill takes the buttons' place.
 */
import { useStore } from 'zustand';
import type { DrillSpot } from '../../drills/drillSpot';
import { facingBetBB, spotActionsOf } from '../../drills/grading';
import { preflopPresetsOf } from '../../drills/preflopSizes';
import { DrillActionButtons } from '../drillSpots';
import { NextDrill } from './NextDrill';
import { PulsingDots } from './SpotActionHistory';
import { canAnswer, type Trainer } from './trainer';

/** Below the table: the answer, and then the way on. */
export const AnswerArea = ({ trainer }: { trainer: Trainer }) => (
  <div className="flex h-[88px] shrink-0 items-center justify-center max-sm:h-32">
    <Controls trainer={trainer} />
  </div>
);

/**
 * The order of the checks matters: an answered spot leads on whatever canAnswer says.
 */
function Controls({ trainer }: { trainer: Trainer }) {
  const state = useStore(trainer.store);
  const { spot, answer, isLoading, inWork } = state;
  if (!spot) return <Waiting text={inWork ?? 'Loading drill...'} />;
  if (answer) return <NextDrill trainer={trainer} />;
  if (!canAnswer(state)) return <Waiting text="Replaying hand..." />;
  // The key remounts the buttons for another spot, so no state inside them is carried over.
  return (
    <DrillActionButtons
      key={spot._id}
      actions={spotActionsOf(spot)}
      onSelect={trainer.answer}
      disabled={isLoading}
      bbSizeChips={spot.bbSizeChips}
      potBB={spot.potBB}
      stackBB={spot.stackBB}
      facingBetBB={facingBetBB(spot)}
      street={spot.street}
      {...preflopSizes(spot)}
    />
  );
}

/**
 * After the flop it adds no props at all.
 */
function preflopSizes(spot: DrillSpot) {
  if (spot.street !== 'PREFLOP') return {};
  const { presets, defaultSize } = preflopPresetsOf(spot);
  return { preflopPresets: presets, preflopDefaultBB: defaultSize };
}

const Waiting = ({ text }: { text: string }) => (
  <p role="status" className="type-small flex animate-[arrive_0.25s_0.15s_backwards] items-center gap-2 text-text-2">
    {text}
    <PulsingDots />
  </p>
);
