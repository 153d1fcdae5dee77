import { shallow } from 'zustand/shallow';
import type { ActionScriptEntry } from '../../handHistory/handRecord';
import type { Replay, ReplayStore } from './createReplay';
import { isInBlindsPhase } from './replayPosition';

/**
 * Steps through the hand while `autoPlay` is on, for as long as there is the replay. A step by hand, another speed or another
 * hand starts the wait anew.
 */
export function startAutoplay(replay: Replay) {
  let nextStep: ReturnType<typeof setTimeout> | undefined;
  replay.subscribe(
    ({ autoPlay, currentActionIndex, playbackSpeed }) => [autoPlay, currentActionIndex, playbackSpeed],
    () => {
      clearTimeout(nextStep);
      const step = findNextStep(replay.getState());
      if (step) nextStep = setTimeout(step.act, step.delayMs);
    },
    { equalityFn: shallow },
  );
}

function findNextStep(replay: ReplayStore): { act: () => void; delayMs: number } | null {
  const { hand, autoPlay, currentActionIndex, playbackSpeed } = replay;
  if (!autoPlay || !hand) return null;
  if (isInBlindsPhase(replay)) return { act: replay.advanceFromBlinds, delayMs: playbackSpeed };
  if (!hand.actionScript?.length) return null;

  const next = hand.actionScript[currentActionIndex + 1];
  if (!next) return { act: () => replay.setAutoPlay(false), delayMs: 0 };
  return {
    act: () => replay.setCurrentActionIndex(currentActionIndex + 1),
    delayMs: playbackSpeed * waitBefore(next),
  };
}

/** How long to look at the table before an entry appears, in relation to the chosen speed. */
function waitBefore(entry: ActionScriptEntry): number {
  if (entry.isNewStreet) return entry.street === 'showdown' ? 2 : 1.3;
  const { type, allin } = entry.action;
  if (allin) return 1.3;
  return WAITS.get(type) ?? 1;
}

const WAITS: ReadonlyMap<string, number> = new Map([
  ['bet', 1.3],
  ['raise', 1.3],
  ['all-in', 1.3],
  ['call', 1.6],
  ['fold', 0.6],
]);
