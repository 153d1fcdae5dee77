/*
 * Maps each replay command to what it does to the store, for buttons and keys alike. Buttons call
 * a move directly, while `replayKeys` binds the same moves to the keys in `COMMANDS.replay`. Each
 * move reads the state when it is called, so it never works on that of an earlier render.
 */
import { COMMANDS } from '../../../bridge/commands';
import { keysOf } from '../../commands/useCommands';
import { useKeys } from '../../kit/keys';
import type { Replay } from '../../replay/createReplay';
import { isInBlindsPhase, type ReplayPosition } from '../../replay/replayPosition';
import { useReplayStore } from '../../replay/replayStore';

/** What the buttons and keys below a table do to its replay. */
export const replayMoves = {
  playPause: replay => {
    const state = replay.getState();
    const last = lastIndex(state);
    // At the last action there is nothing left to play, so the hand goes back to the blinds first.
    // An empty script, with `last` at -1, is not restarted.
    if (!state.autoPlay && last >= 0 && state.currentActionIndex >= last) restart(replay);
    state.setAutoPlay(!state.autoPlay);
  },
  nextAction: replay => {
    const state = replay.getState();
    // In the range view a step goes to another decision. Only if `stepDecision` reports that it
    // didn't move does the ordinary step follow.
    if (state.viewMode === 'range' && state.stepDecision(1)) return;
    if (isInBlindsPhase(state)) state.advanceFromBlinds();
    else if (state.currentActionIndex < lastIndex(state)) state.setCurrentActionIndex(state.currentActionIndex + 1);
  },
  previousAction: replay => {
    const state = replay.getState();
    if (state.viewMode === 'range' && state.stepDecision(-1)) return;
    // Before action 0 come the blinds, which need their flag as well as the index -1; hence
    // `restart`.
    if (state.currentActionIndex > 0) state.setCurrentActionIndex(state.currentActionIndex - 1);
    else if (state.currentActionIndex === 0) restart(replay);
  },
  nextHand: replay => {
    const { isHandTransitioning, goToNextHand } = replay.getState();
    if (!isHandTransitioning) goToNextHand();
  },
  previousHand: replay => {
    const { isHandTransitioning, goToPreviousHand } = replay.getState();
    if (!isHandTransitioning) goToPreviousHand();
  },
  /** Nothing happens for a street that the hand never reached. */
  jumpToStreet: (replay, key) => {
    const { getStreetIndices, setCurrentActionIndex } = replay.getState();
    // The key's digit picks the street: "3" gives `STREETS[2]`, the turn.
    const index = getStreetIndices()[STREETS[Number(key) - 1]!];
    if (index !== null) setCurrentActionIndex(index);
  },
  skipToStart: restart,
  skipToEnd: replay => replay.setState({ currentActionIndex: lastIndex(replay.getState()) }),
  restart,
  toggleTimeline: replay => replay.getState().toggleVerticalTimeline(),
} satisfies Record<keyof typeof COMMANDS.replay, (replay: Replay, key: string) => void>;

const STREETS = ['preflopIndex', 'flopIndex', 'turnIndex', 'riverIndex', 'showdownIndex'] as const;

/**
 * Has to stay a function declaration: `replayMoves` above takes it as a value while the module
 * loads, when a `const` down here would not be set yet.
 */
function restart(replay: Replay) {
  replay.setState({ currentActionIndex: -1, showBlindsPhase: true });
}

const lastIndex = ({ hand }: ReplayPosition) => (hand?.actionScript?.length ?? 0) - 1;

export const replayKeys = (replay: Replay) =>
  keysOf(COMMANDS.replay, name => event => {
    // With Shift held, the keys do nothing here. Only `jumpToStreet` makes use of the key passed
    // along.
    if (!event.shiftKey) replayMoves[name](replay, event.key);
  });

/** Lets the keys move the replay around the component. */
export const useReplayKeys = () => useKeys(replayKeys(useReplayStore()));
