/*
 * Draws the round buttons that move a replay, and the hint that floats beside a control. `move` is
 * the single key into both `COMMANDS.replay` and `replayMoves`, so a button's tooltip, accessible
 * name and effect belong together. The hint stands on its own because the play and speed buttons
 * wrap themselves in it too.
 */
import type { LucideIcon } from 'lucide-react';
import type { ComponentProps } from 'react';
import { COMMANDS } from '../../../bridge/commands';
import { classes } from '../../look/classes';
import { FloatingCard } from '../../pieces/FloatingCard';
import { KeyCaps } from '../../pieces/KeyCaps';
import { useReplayStore } from '../../replay/replayStore';
import { replayMoves } from './replayMoves';

type ControlButtonProps = {
  /**
   * Only moves with a fixed text. Play and pause share one move whose label changes, so that
   * button is built separately.
   */
  move: 'previousHand' | 'restart' | 'previousAction' | 'nextAction' | 'nextHand';
  icon: LucideIcon;
  disabled?: boolean;
  size?: 'md' | 'lg';
};

/** A round button of the replay controls. */
export function ControlButton({ move, icon: Icon, disabled, size = 'md' }: ControlButtonProps) {
  // The store itself, not a selected value: the move reads the state at the moment of the click.
  const replay = useReplayStore();
  const { tooltip, keys } = COMMANDS.replay[move];
  return (
    <ControlHint text={tooltip} keys={keys}>
      <button
        type="button"
        aria-label={tooltip}
        disabled={disabled}
        onClick={() => replayMoves[move](replay)}
        className={classes(
          'grid shrink-0 place-items-center rounded-full text-text-2 transition active:scale-95',
          'hover:bg-white/8 hover:text-text disabled:cursor-not-allowed disabled:bg-transparent disabled:text-faint',
          size === 'lg' ? 'size-10' : 'size-8',
        )}
      >
        <Icon size={size === 'lg' ? 20 : 16} strokeWidth={1.75} aria-hidden />
      </button>
    </ControlHint>
  );
}

type ControlHintProps = { text: string; keys?: string[]; children: ComponentProps<typeof FloatingCard>['children'] };

/**
 * Without `keys`, as for the playback speed, the text stands alone.
 */
export const ControlHint = ({ text, keys, children }: ControlHintProps) => (
  <FloatingCard
    isUntouchable
    openAfterMs={300}
    className="flex items-center gap-2 px-2.5 py-1.5 text-[12px] leading-5"
    content={
      <>
        {text}
        {keys && <KeyCaps keys={keys} />}
      </>
    }
  >
    {children}
  </FloatingCard>
);
