/*
 * Gives the cockpit its controls for the replay: a button for each street, Prev and Next for
 * single actions, and the keyboard commands for the same moves. Everything shown is read from the
 * replay store, and moves act on that store, so buttons and keys can't drift apart. The line of
 * actions above the buttons folds away when isLineShown is false.
 */
import { ChevronLeft, ChevronRight } from 'lucide-react';
import { COMMANDS } from '../../bridge/commands';
import type { DecisionSnapshot } from '../../study/decisionSnapshot';
import { useCommands } from '../commands/useCommands';
import { classes } from '../look';
import { Button } from '../pieces/Button';
import { type Replay, useReplay, useReplayStore } from '../replay';
import { replayMoves } from '../table';
import { StreetActionLine } from './StreetActionLine';
import { activeStreetAt, cockpitMoves, cockpitStreets, isAtEnd, isAtStart } from './streets';
import { tourTarget } from './tour/tourSteps';

type CockpitMovesProps = { decision: DecisionSnapshot; isLineShown: boolean; onInteraction?: () => void };

/** What moves the replay: street by street, and action by action. */
export function CockpitMoves({ decision, isLineShown, onInteraction }: CockpitMovesProps) {
  const replay = useReplayStore();
  const hand = useReplay(state => state.hand);
  // Missing as long as there is no analysis; the streets are then worked out without snapshots.
  const snapshots = useReplay(state => state.analysisData?.snapshots);
  const activeStreet = useReplay(activeStreetAt);
  // Read as two booleans, which disable Prev at the start and Next at the end.
  const [atStart, atEnd] = [useReplay(isAtStart), useReplay(isAtEnd)];
  const streets = cockpitStreets({ hand, activeStreet, snapshots });
  // Builds a handler and runs nothing yet. When it is called, onInteraction comes first, so the
  // parent hears of the move before the replay changes.
  const move = (act: (replay: Replay) => void) => () => {
    onInteraction?.();
    act(replay);
  };
  // Shared by the buttons and the keys, so both report the interaction in the same way.
  const [previous, next] = [move(cockpitMoves.previous), move(cockpitMoves.next)];
  useCommands(COMMANDS.replay, {
    previousAction: previous,
    nextAction: next,
    jumpToStreet: ({ key }) => {
      // The streets count from 1 on the keyboard: key 1 gives index 0. A number without a street
      // finds undefined and is ignored.
      const tab = streets[Number(key) - 1];
      // A key isn't stopped by a disabled button, so the test for a reached street is repeated
      // here. The last pair of brackets runs the handler that move has just built.
      if (tab?.isReached) move(() => cockpitMoves.toStreet(replay, tab))();
    },
    // This and the three below go to the replay directly, without telling onInteraction.
    playPause: () => replayMoves.playPause(replay),
    skipToStart: () => replayMoves.skipToStart(replay),
    skipToEnd: () => replayMoves.skipToEnd(replay),
    restart: () => replayMoves.restart(replay),
    // Whoever has a list of hands leads through it.
    previousHand: null,
    nextHand: null,
    toggleTimeline: null,
  });
  // The folded line stays in the document so that its height and opacity can change smoothly;
  // inert keeps focus and clicks out of it meanwhile. Prev and Next are left out when the hand has
  // no actions to step through.
  return (
    <>
      <div
        inert={!isLineShown}
        className={classes(
          'overflow-hidden transition-[max-height,opacity] duration-200',
          isLineShown ? 'max-h-20 min-h-5' : 'max-h-0 opacity-0',
        )}
      >
        <StreetActionLine decision={decision} activeStreet={activeStreet} />
      </div>
      <div className="flex flex-wrap items-center gap-2 py-2">
        <div {...tourTarget('scrub')} role="toolbar" aria-label="Streets" className="grid flex-1 grid-cols-4 gap-1">
          {streets.map(tab => (
            <button
              key={tab.street}
              type="button"
              aria-pressed={tab.isActive}
              disabled={!tab.isReached}
              onClick={move(() => cockpitMoves.toStreet(replay, tab))}
              className={classes(
                'relative h-9 rounded-control border px-3 font-mono text-[12px] transition',
                tab.isActive
                  ? 'border-transparent bg-white/12 font-semibold'
                  : tab.isReached
                    ? 'border-line text-text-2 hover:bg-card-hover hover:text-text'
                    : 'border-line-strong border-dashed text-text-3',
              )}
            >
              {tab.label}
              {tab.hasMistake && (
                <span
                  role="img"
                  aria-label="with a mistake"
                  className="absolute top-1.5 right-1.5 size-1.5 rounded-full bg-[#e8503b]"
                />
              )}
            </button>
          ))}
        </div>
        {Boolean(hand?.actionScript?.length) && (
          <div className="flex gap-1">
            <Button
              icon={ChevronLeft}
              aria-label="Previous action"
              disabled={atStart}
              onClick={previous}
              className="px-3!"
            >
              Prev
            </Button>
            <Button aria-label="Next action" disabled={atEnd} onClick={next} className="px-3!">
              Next
              <ChevronRight size={16} strokeWidth={1.75} aria-hidden />
            </Button>
          </div>
        )}
      </div>
    </>
  );
}
