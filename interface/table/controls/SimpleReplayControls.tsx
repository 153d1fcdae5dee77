/*
 * Draws three buttons, back, play or pause, and forward, for a replay of a single hand. It shares
 * `replayControlsView` and `replayMoves` with the larger bar, so both agree on where a hand starts
 * and ends and on what a step does.
 */
import { ChevronLeft, ChevronRight, Pause, Play } from 'lucide-react';
import { useShallow } from 'zustand/react/shallow';
import { COMMANDS } from '../../../bridge/commands';
import { giveKeysToScreen } from '../../kit/keys';
import { useReplay, useReplayStore } from '../../replay/replayStore';
import { ControlHint } from './ControlButton';
import { replayControlsView } from './replayControls.view';
import { replayMoves, useReplayKeys } from './replayMoves';

/** No more than it takes to step through a single hand, with the same keys as the whole bar. */
export function SimpleReplayControls() {
  const replay = useReplayStore();
  // The shallow comparison covers the whole view, not just the three fields taken from it here.
  const { isPlaying, isAtStart, isAtEnd } = useReplay(useShallow(replayControlsView));
  useReplayKeys();
  // `as const` keeps each `move` a literal, which lets it index `COMMANDS.replay` and
  // `replayMoves` below. Play has no `disabled`, since at the end it starts the hand again; what
  // remains of an entry is spread onto its button.
  const buttons = [
    { move: 'previousAction', label: 'Previous', icon: ChevronLeft, disabled: isAtStart },
    { move: 'playPause', label: isPlaying ? 'Pause' : 'Play', icon: isPlaying ? Pause : Play },
    { move: 'nextAction', label: 'Next', icon: ChevronRight, disabled: isAtEnd },
  ] as const;
  return (
    <div role="toolbar" aria-label="Replay" className="flex justify-center gap-3 py-3" onMouseDown={giveKeysToScreen}>
      {buttons.map(({ move, label, icon: Icon, ...state }) => (
        <ControlHint key={move} text={label} keys={COMMANDS.replay[move].keys}>
          <button
            type="button"
            aria-label={label}
            onClick={() => replayMoves[move](replay)}
            className="grid size-10 place-items-center rounded-full bg-white/8 text-text transition hover:bg-white/14 active:scale-95 disabled:cursor-not-allowed disabled:bg-transparent disabled:text-faint"
            {...state}
          >
            <Icon size={20} strokeWidth={1.75} aria-hidden />
          </button>
        </ControlHint>
      ))}
    </div>
  );
}
