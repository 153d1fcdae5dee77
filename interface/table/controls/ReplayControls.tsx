/*
 * Lays out the replay bar: the hand count and mistake marker, the step buttons, and the street
 * with pot odds, spark and speed. What is shown and disabled comes from `replayControlsView`;
 * clicks and keys both end in `replayMoves`, which change the store and so bring a new view back
 * here. In a container of 54rem or more the three groups stand in one row, reordered by `order`;
 * below that the step buttons take a second row of their own.
 */
import { ChevronLeft, ChevronRight, Pause, Play, RotateCcw, SkipBack, SkipForward } from 'lucide-react';
import { useShallow } from 'zustand/react/shallow';
import { COMMANDS } from '../../../bridge/commands';
import { giveKeysToScreen } from '../../kit/keys';
import { useReplay, useReplayStore } from '../../replay/replayStore';
import { NeededEquityPill } from '../analysis/NeededEquityPill';
import { CoachBox } from './CoachBox';
import { ControlButton, ControlHint } from './ControlButton';
import { MistakeMarker } from './MistakeMarker';
import { QuestionSpark } from './QuestionSpark';
import { nextPlaybackSpeed, playbackSpeedOf, replayControlsView } from './replayControls.view';
import { replayMoves, useReplayKeys } from './replayMoves';

/** The bar below the table that steps through the hand and from hand to hand, with the keys that do the same. */
export function ReplayControls() {
  // The view is a new object on every call, so its fields are compared instead. Without
  // `useShallow`, each change in the store would look like a new view.
  const view = useReplay(useShallow(replayControlsView));
  // Undefined where there is no snapshot or it has no odds; the pill and its divider are then left
  // out.
  const potOdds = useReplay(replay => replay.getCurrentSnapshot()?.snapshotInput?.potOdds);
  useReplayKeys();

  return (
    <div className="w-full">
      <div role="toolbar" aria-label="Replay" className="@container" onMouseDown={giveKeysToScreen}>
        <div className="grid grid-cols-[1fr_auto] items-center gap-x-4 gap-y-1 py-2 @[54rem]:grid-cols-[1fr_auto_1fr] @[54rem]:py-3">
          <div className="flex items-center justify-end gap-2 @[54rem]:gap-3 @max-[54rem]:col-start-2 @max-[54rem]:row-start-1 @[54rem]:order-3 @[54rem]:justify-start">
            {potOdds?.isFacingBet && (
              <>
                <NeededEquityPill potOdds={potOdds} />
                <span className="h-4 w-px bg-line-strong" />
              </>
            )}
            <span
              key={view.street}
              role="status"
              aria-label="Street"
              className="type-small font-medium @[54rem]:min-w-16 transition-opacity duration-150 starting:opacity-0"
            >
              {view.street}
            </span>
            <QuestionSpark />
            <SpeedButton />
          </div>
          <div className="flex items-center justify-center gap-1 @max-[54rem]:col-span-2 @max-[54rem]:row-start-2 @[54rem]:order-2">
            <ControlButton move="previousHand" icon={SkipBack} disabled={!view.hasPreviousHand} />
            <ControlButton move="restart" icon={RotateCcw} disabled={view.isAtStart} />
            <ControlButton move="previousAction" icon={ChevronLeft} size="lg" disabled={view.isAtStart} />
            <PlayButton isPlaying={view.isPlaying} />
            <ControlButton move="nextAction" icon={ChevronRight} size="lg" disabled={view.isAtEnd} />
            <ControlButton move="nextHand" icon={SkipForward} disabled={!view.hasNextHand} />
          </div>
          <div className="flex items-center justify-end gap-2 @[54rem]:gap-3 @max-[54rem]:col-start-1 @max-[54rem]:row-start-1 @max-[54rem]:flex-row-reverse @[54rem]:order-1">
            <MistakeMarker />
            <span className="type-small text-text-2">{view.handCount}</span>
          </div>
        </div>
      </div>
      <CoachBox />
    </div>
  );
}

/**
 * Its width is fixed, so that the buttons beside it don't shift when the label changes between
 * "Play" and "Pause". It is never disabled: at the end of the hand, `playPause` starts over.
 */
function PlayButton({ isPlaying }: { isPlaying: boolean }) {
  const replay = useReplayStore();
  const Icon = isPlaying ? Pause : Play;
  const label = isPlaying ? 'Pause' : 'Play';
  return (
    <ControlHint text={label} keys={COMMANDS.replay.playPause.keys}>
      <button
        type="button"
        onClick={() => replayMoves.playPause(replay)}
        className="type-small mx-1 inline-flex h-10 w-[104px] items-center justify-center gap-2 rounded-full bg-text font-semibold text-ground transition hover:scale-103 active:scale-95"
      >
        <Icon size={16} strokeWidth={1.75} fill="currentColor" aria-hidden />
        {label}
      </button>
    </ControlHint>
  );
}

function SpeedButton() {
  const replay = useReplayStore();
  // The store holds only the delay. One that isn't in the list is treated as 1x: 750 ms would show
  // "1x", and the next press would set 500 ms.
  const speed = playbackSpeedOf(useReplay(({ playbackSpeed }) => playbackSpeed));
  // Goes round in a circle: after 4x, a delay of 250 ms, comes 0.5x with 2000 ms. What is stored
  // is the delay, not the label.
  const setNextSpeed = () => replay.getState().setPlaybackSpeed(nextPlaybackSpeed(speed).delayMs);
  return (
    <ControlHint text="Playback Speed">
      <button
        type="button"
        onClick={setNextSpeed}
        className="type-small h-8 min-w-11 rounded-control px-2 font-medium text-text-2 transition hover:bg-card-hover hover:text-text active:scale-95"
      >
        {speed.label}
      </button>
    </ControlHint>
  );
}
