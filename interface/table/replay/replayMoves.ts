/*
 * Maps buttons and keys to moves on a replay store. Each move reads the current state when it is
 * called, so the same functions serve any replay passed in. Positions are indexes into the hand's
 * action script, with -1 for the start before the first action. useReplayKeys binds the key table
 * to the replay of the surrounding component.
 */
import { type Keys, useKeys } from '../../kit/keys';
import type { Replay } from './createReplay';
import { isInBlindsPhase, type ReplayPosition } from './replayPosition';
import { useReplayStore } from './replayStore';

/** What the buttons and keys below a table do to its replay. */
export const replayMoves = {
  playPause: replay => {
    const state = replay.getState();
    const last = lastIndex(state);
    // Play at the end begins anew. The check for last >= 0 keeps a replay without actions out of
    // this, as its -1 >= -1 would otherwise count as the end.
    if (!state.autoPlay && last >= 0 && state.currentActionIndex >= last) restart(replay);
    state.setAutoPlay(!state.autoPlay);
  },
  nextAction: replay => {
    const state = replay.getState();
    // In the range view a step goes to the next decision. Only when stepDecision reports none does
    // it fall through to a single action.
    if (state.viewMode === 'range' && state.stepDecision(1)) return;
    if (isInBlindsPhase(state)) state.advanceFromBlinds();
    else if (state.currentActionIndex < lastIndex(state)) state.setCurrentActionIndex(state.currentActionIndex + 1);
  },
  previousAction: replay => {
    const state = replay.getState();
    if (state.viewMode === 'range' && state.stepDecision(-1)) return;
    // From the first action, index 0, one more step back returns to the blinds. At -1 nothing is
    // left to undo.
    if (state.currentActionIndex > 0) state.setCurrentActionIndex(state.currentActionIndex - 1);
    else if (state.currentActionIndex === 0) restart(replay);
  },
  nextHand: replay => {
    // A key held down would otherwise ask for further hands while one is still changing.
    const { isHandTransitioning, goToNextHand } = replay.getState();
    if (!isHandTransitioning) goToNextHand();
  },
  previousHand: replay => {
    const { isHandTransitioning, goToPreviousHand } = replay.getState();
    if (!isHandTransitioning) goToPreviousHand();
  },
  restart,
  // Without a hand this gives -1, the same index as the start.
  end: replay => replay.setState({ currentActionIndex: lastIndex(replay.getState()) }),
  toggleTimeline: replay => replay.getState().toggleVerticalTimeline(),
} satisfies Record<string, (replay: Replay) => void>;

type StreetIndex = 'preflopIndex' | 'flopIndex' | 'turnIndex' | 'riverIndex' | 'showdownIndex';

/** Nothing happens for a street that the hand never reached. */
const toStreet = (street: StreetIndex) => (replay: Replay) => {
  const { getStreetIndices, setCurrentActionIndex } = replay.getState();
  const index = getStreetIndices()[street];
  // Compared with null because 0 is a valid index that a plain truth test would skip.
  if (index !== null) setCurrentActionIndex(index);
};

function restart(replay: Replay) {
  // Both fields change in one update, so no subscriber sees the start without its blinds phase.
  replay.setState({ currentActionIndex: -1, showBlindsPhase: true });
}

const lastIndex = ({ hand }: ReplayPosition) => (hand?.actionScript?.length ?? 0) - 1;

/**
 * toStreet is called while this table is built, so it has to be declared above it.
 */
const MOVES_BY_KEY: Record<string, (replay: Replay) => void> = {
  ' ': replayMoves.playPause,
  ArrowLeft: replayMoves.previousAction,
  ArrowRight: replayMoves.nextAction,
  ArrowUp: replayMoves.previousHand,
  ArrowDown: replayMoves.nextHand,
  v: replayMoves.toggleTimeline,
  Home: restart,
  r: restart,
  End: replayMoves.end,
  1: toStreet('preflopIndex'),
  2: toStreet('flopIndex'),
  3: toStreet('turnIndex'),
  4: toStreet('riverIndex'),
  5: toStreet('showdownIndex'),
};

/** With Shift they do nothing. */
export const replayKeys = (replay: Replay): Keys =>
  Object.fromEntries(
    Object.entries(MOVES_BY_KEY).map(([key, move]) => [key, ({ shiftKey }) => shiftKey || move(replay)]),
  );

/** Lets the keys move the replay around the component. */
export const useReplayKeys = () => useKeys(replayKeys(useReplayStore()));
