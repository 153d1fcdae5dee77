/*
 * Derives from the replay's state what the control bars show, and holds the speeds that the speed
 * button goes through.
 */
import { capitalized } from '../../../words/forms';
import type { ReplayStore } from '../../replay/createReplay';
import { isInBlindsPhase, streetAt } from '../../replay/replayPosition';

/** In the order in which the speed button offers them. */
const PLAYBACK_SPEEDS = [
  { delayMs: 2000, label: '0.5x' },
  { delayMs: 1000, label: '1x' },
  { delayMs: 500, label: '2x' },
  { delayMs: 250, label: '4x' },
];
/**
 * Returns the list's own entry, which `nextPlaybackSpeed` relies on: it searches by identity, and
 * a copy would not be found and lead to 0.5x.
 */
export const playbackSpeedOf = (delayMs: number) =>
  PLAYBACK_SPEEDS.find(speed => speed.delayMs === delayMs) ?? PLAYBACK_SPEEDS[1]!;
export const nextPlaybackSpeed = (speed: (typeof PLAYBACK_SPEEDS)[number]) =>
  PLAYBACK_SPEEDS[(PLAYBACK_SPEEDS.indexOf(speed) + 1) % PLAYBACK_SPEEDS.length]!;

/** What the controls below the table show, and which of them do nothing now. */
export function replayControlsView(replay: ReplayStore) {
  // The end is the script's last index, 7 for eight actions. Without a script that is -1, so a
  // replay standing at -1 is at its end as well. During a change of hands, both neighbours count
  // as absent.
  const { hand, hands, currentHandIndex, currentActionIndex, isHandTransitioning } = replay;
  const isAtStart = isInBlindsPhase(replay);
  return {
    isPlaying: replay.autoPlay,
    street: capitalized(streetAt(replay)),
    handCount:
      hands.length > 0 && currentHandIndex >= 0
        ? `${(currentHandIndex + 1).toLocaleString()}/${hands.length.toLocaleString()}`
        : '1/1',
    isAtStart,
    isAtEnd: currentActionIndex === (hand?.actionScript?.length ?? 0) - 1,
    hasPreviousHand: !isHandTransitioning && replay.getHasPreviousHand(),
    hasNextHand: !isHandTransitioning && replay.getHasNextHand(),
  };
}
