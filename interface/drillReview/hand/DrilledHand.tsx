/*
 * Lays out the hand that the surrounding replay holds, together with its coach, and covers the
 * time of loading and failure. The load state comes in as props, while the hand itself is read
 * from the replay, so the two can be apart for a while. A failure takes the place of everything
 * else and offers a retry.
 */
import { RotateCw } from 'lucide-react';
import { COMMANDS } from '../../../bridge/commands';
import { CoachInterface } from '../../coach';
import { useCommands } from '../../commands/useCommands';
import { HandAnalysisPanel } from '../../handReview';
import { classes } from '../../look';
import { useMediaQuery } from '../../look/useMediaQuery';
import { Button } from '../../pieces';
import { EmptyState } from '../../pieces/EmptyState';
import { isStudyAnalysis, useReplay, useReplayStore } from '../../replay';
import { RangeScreen, useSolverHydration } from '../../study';
import { replayMoves } from '../../table';
import { NarrowHand } from './NarrowHand';
import type { useDrilledHand } from './useDrilledHand';

type DrilledHandProps = ReturnType<typeof useDrilledHand>;

/** The hand of the replay around it, and the coach beside it or, in a narrow place, below. */
export function DrilledHand({ isReady, failure, retry }: DrilledHandProps) {
  useSolverHydration();
  const replay = useReplayStore();
  useCommands(COMMANDS.drilledHand, { restart: () => replayMoves.restart(replay) });
  // The id of the hand that is in the replay now, not of the one being loaded. It is undefined
  // while there is none, and then only the loading text shows. As the key of the coach it gives
  // each hand a fresh one.
  const shownId = useReplay(({ hand }) => hand?._id);
  // This measures the window, whereas the 880px classes below measure the container. A wide window
  // can therefore still stack the two parts.
  const isNarrow = useMediaQuery('(max-width: 1023px)');
  // The narrow view needs at least one snapshot and an analysis that is not a study. Without them
  // a small window gets the stacked parts.
  const hasCockpit = useReplay(
    ({ analysisData }) => isNarrow && !isStudyAnalysis(analysisData) && Boolean(analysisData?.snapshots?.length),
  );
  if (failure) {
    return (
      <div role="alert" className="py-24">
        <EmptyState
          title={failure}
          action={
            <Button icon={RotateCw} onClick={retry}>
              Retry
            </Button>
          }
        />
      </div>
    );
  }
  // While loading, the old hand is inert, so nobody acts on it. Dimming and text wait 150 ms, so a
  // quick load shows neither.
  return (
    <div className="@container relative min-h-0 flex-1">
      {shownId !== undefined && (
        // The hand before stays until the next one is there, so that nothing blinks between them.
        <div
          inert={!isReady}
          className={classes(
            'flex h-full transition-opacity @max-[880px]:flex-col @max-[880px]:overflow-y-auto',
            !isReady && 'opacity-40 delay-150',
          )}
        >
          {hasCockpit ? (
            <NarrowHand />
          ) : (
            <>
              <div className="relative min-w-0 flex-1 @max-[880px]:h-[440px] @max-[880px]:flex-none">
                <HandAnalysisPanel />
                <RangeScreen />
              </div>
              <CoachInterface
                key={shownId}
                className="shrink-0 border-line p-4 @max-[880px]:min-h-[70vh] @max-[880px]:border-t @min-[880px]:w-[42%] @min-[880px]:max-w-[560px] @min-[880px]:border-l"
              />
            </>
          )}
        </div>
      )}
      {!isReady && (
        <p
          role="status"
          className="type-small absolute inset-0 flex items-center justify-center gap-2 transition-opacity delay-150 starting:opacity-0"
        >
          <span className="size-1.5 animate-pulse rounded-full bg-accent" aria-hidden />
          Loading hand…
        </p>
      )}
    </div>
  );
}
