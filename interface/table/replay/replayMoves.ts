import type { Keys } from '../../kit/keys';
import { isInBlindsPhase } from './replayPosition';
import { replayStore } from './replayStore';

/** What the buttons and keys below the table do. They all move the one replay. */
export const replayControls = {
  playPause: () => {
    const { autoPlay, setAutoPlay } = replayStore.getState();
    if (!autoPlay && isAtEnd()) restart();
    setAutoPlay(!autoPlay);
  },
  nextAction: () => {
    const replay = replayStore.getState();
    if (replay.viewMode === 'range' && replay.stepDecision(1)) return;
    if (isInBlindsPhase(replay)) replay.advanceFromBlinds();
    else if (replay.currentActionIndex < lastIndex()) replay.setCurrentActionIndex(replay.currentActionIndex + 1);
  },
  previousAction: () => {
    const replay = replayStore.getState();
    if (replay.viewMode === 'range' && replay.stepDecision(-1)) return;
    if (replay.currentActionIndex > 0) replay.setCurrentActionIndex(replay.currentActionIndex - 1);
    else if (replay.currentActionIndex === 0) restart();
  },
  nextHand: () => {
    const { isHandTransitioning, goToNextHand } = replayStore.getState();
    if (!isHandTransitioning) goToNextHand();
  },
  previousHand: () => {
    const { isHandTransitioning, goToPreviousHand } = replayStore.getState();
    if (!isHandTransitioning) goToPreviousHand();
  },
  restart,
  end: () => replayStore.setState({ currentActionIndex: lastIndex() }),
  toggleTimeline: () => replayStore.getState().toggleVerticalTimeline(),
};

type StreetIndex = 'preflopIndex' | 'flopIndex' | 'turnIndex' | 'riverIndex' | 'showdownIndex';

/** Nothing happens for a street that the hand never reached. */
function jumpToStreet(street: StreetIndex) {
  const { getStreetIndices, setCurrentActionIndex } = replayStore.getState();
  const index = getStreetIndices()[street];
  if (index !== null) setCurrentActionIndex(index);
}

function restart() {
  replayStore.setState({ currentActionIndex: -1, showBlindsPhase: true });
}

const lastIndex = () => (replayStore.getState().hand?.actionScript?.length ?? 0) - 1;
const isAtEnd = () => lastIndex() >= 0 && replayStore.getState().currentActionIndex >= lastIndex();

/** For `useKeys`, wherever the controls are shown. */
export const REPLAY_KEYS: Keys = unlessShifted({
  ' ': replayControls.playPause,
  ArrowLeft: replayControls.previousAction,
  ArrowRight: replayControls.nextAction,
  ArrowUp: replayControls.previousHand,
  ArrowDown: replayControls.nextHand,
  v: replayControls.toggleTimeline,
  Home: restart,
  r: restart,
  End: replayControls.end,
  1: () => jumpToStreet('preflopIndex'),
  2: () => jumpToStreet('flopIndex'),
  3: () => jumpToStreet('turnIndex'),
  4: () => jumpToStreet('riverIndex'),
  5: () => jumpToStreet('showdownIndex'),
});

function unlessShifted(keys: Record<string, () => void>): Keys {
  const acts = Object.entries(keys).map(([key, act]) => [key, (event: KeyboardEvent) => event.shiftKey || act()]);
  return Object.fromEntries(acts);
}
