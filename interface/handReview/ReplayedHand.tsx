import { AnimatePresence, motion } from 'motion/react';
import { type ReactNode, useLayoutEffect } from 'react';
import { classes } from '../look';
import { EmptyState } from '../pieces/EmptyState';
import { type ReplayHand, useReplay, useReplayStore } from '../replay';
import { RangesButton } from '../study';
import { PokerTable, ReplayControls } from '../table';

type ReplayedHandProps = {
  /** Above the table. */
  header?: ReactNode;
  hasRanges?: boolean;
  /** The upright table alone. */
  forceVertical?: boolean;
  /** Of the table. */
  className?: string;
};

/** The hand of the replay around it, large, with its controls. */
export function ReplayedHand({ header, hasRanges = true, forceVertical = false, className }: ReplayedHandProps) {
  const hand = useReplay(state => state.getCurrentHand());
  useAnalysisOf(hand);
  if (!hand) {
    return (
      <EmptyState title="No Hand Selected" text="Choose a hand from the timeline to start replay" className="py-24!" />
    );
  }
  return (
    <div className="@container flex h-full flex-col gap-3 p-4">
      {!forceVertical && header}
      <div className="relative min-h-0 flex-1">
        <AnimatePresence mode="wait" initial={false}>
          <motion.div
            key={hand._id}
            initial={{ opacity: 0, x: 30 }}
            animate={{ opacity: 1, x: 0 }}
            exit={{ opacity: 0, x: -30 }}
            transition={{ duration: 0.2, ease: [0.4, 0, 0.2, 1] }}
            className={classes('mx-auto h-full', className)}
          >
            <PokerTable showControls={false} fitsHeight forceVertical={forceVertical} />
          </motion.div>
        </AnimatePresence>
        {/* In a wide place the corner is free beside the rounded table. */}
        {hasRanges && (
          <div className="absolute bottom-0 left-0 hidden @min-[40rem]:block">
            <RangesButton />
          </div>
        )}
      </div>
      {!forceVertical && (
        <div>
          <ReplayControls />
          {hasRanges && (
            <div className="flex justify-center @min-[40rem]:hidden">
              <RangesButton />
            </div>
          )}
        </div>
      )}
    </div>
  );
}

/** Of a hand that was loaded with its analysis, more may be known by now than came with it. */
function useAnalysisOf(hand: ReplayHand | null) {
  const replay = useReplayStore();
  // biome-ignore lint/correctness/useExhaustiveDependencies: with another hand, not with another record of the same one
  useLayoutEffect(() => {
    const { hand: loaded, analysisData, setAnalysisData } = replay.getState();
    const isLoadedWithIt = analysisData !== null && loaded?._id === hand?._id;
    if (!isLoadedWithIt) setAnalysisData(hand?.analysis ?? null);
  }, [replay, hand?._id]);
}
