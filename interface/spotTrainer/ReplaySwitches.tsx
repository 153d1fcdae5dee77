/*
 * Two controls over the trainer's store: one calls `replayAgain`, the other flips `isAnimated`
 * through `setAnimated`. Nothing is held here, so the narrow and the wide layout can replace each
 * other at any time and still show the same state.
 */
import { Clapperboard, RotateCcw } from 'lucide-react';
import { useStore } from 'zustand';
import { COMMANDS } from '../../bridge/commands';
import { classes } from '../look';
import { IconButton, KeyCaps } from '../pieces';
import type { Trainer } from './trainer';

const { replay } = COMMANDS.spotTrainer;

/** Plays the hand again, and says whether each new one is played at all. In a narrow window only their signs are shown. */
export function ReplaySwitches({ trainer, isNarrow = false }: { trainer: Trainer; isNarrow?: boolean }) {
  const { spot, answer, isLoading, isAnimated } = useStore(trainer.store);
  // A replay makes sense only between the arrival of a spot and the answer to it.
  const isOffered = spot !== null && answer === null;
  const switchLabel = `Auto-animate ${isAnimated ? 'on' : 'off'}`;
  const toggle = () => trainer.setAnimated(!isAnimated);
  // Here the replay button stays in sight but is disabled when there is nothing to replay.
  if (isNarrow) {
    return (
      <div className="flex">
        <IconButton
          icon={RotateCcw}
          label={replay.tooltip}
          disabled={!isOffered || isLoading}
          onClick={trainer.replayAgain}
        />
        <IconButton
          icon={Clapperboard}
          label={switchLabel}
          aria-pressed={isAnimated}
          onClick={toggle}
          className={isAnimated ? 'text-accent!' : ''}
        />
      </div>
    );
  }
  // Here it turns invisible instead and still takes up its room, so the switch below it doesn't
  // jump when the answer is given.
  return (
    <div className="-mx-2 mt-auto flex flex-col items-start pt-6">
      <button
        type="button"
        disabled={isLoading}
        onClick={trainer.replayAgain}
        className={classes(SWITCH, !isOffered && 'invisible')}
      >
        <RotateCcw size={16} strokeWidth={1.75} aria-hidden />
        {replay.tooltip}
        <KeyCaps keys={['r']} />
      </button>
      <button type="button" aria-pressed={isAnimated} onClick={toggle} className={SWITCH}>
        <Clapperboard size={16} strokeWidth={1.75} className={isAnimated ? 'text-accent' : ''} aria-hidden />
        {switchLabel}
      </button>
    </div>
  );
}

/**
 * Shared by both wide buttons, so that they line up.
 */
const SWITCH =
  'type-small flex h-8 items-center gap-2 rounded-lg px-2 text-text-2 transition hover:bg-card-hover hover:text-text disabled:opacity-40';
