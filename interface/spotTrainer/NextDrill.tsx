/*
 * Draws a button that calls trainer.next and a line of text beside or below it. The text is the
 * failure if there is one, else the work in progress, else the keys to press.
 */
import { ArrowRight, LoaderCircle } from 'lucide-react';
import { useStore } from 'zustand';
import { COMMANDS } from '../../bridge/commands';
import { classes } from '../look';
import { Button, KeyCaps } from '../pieces';
import type { Trainer } from './trainer';

const { next } = COMMANDS.spotTrainer;

/** Leads on to the next spot, and says why it can't. */
export function NextDrill({ trainer, isInRow = false }: { trainer: Trainer; isInRow?: boolean }) {
  const isLoading = useStore(trainer.store, state => state.isLoading);
  const failure = useStore(trainer.store, state => state.failure);
  // False unless something is loading, so a leftover inWork text doesn't hide the key hint.
  const inWork = useStore(trainer.store, state => state.isLoading && state.inWork);
  // A click made with the keyboard has a detail of 0 and a single mouse click 1, so both pass the
  // test below; a double click's second press has 2.
  return (
    <div className={classes('flex items-center gap-x-4 gap-y-2', !isInRow && 'flex-col')}>
      <Button
        look="main"
        disabled={isLoading}
        // The second press of a double click was meant for the answer.
        onClick={({ detail }) => detail < 2 && trainer.next()}
        className="h-11! min-w-44 text-[15px]!"
      >
        {next.tooltip}
        {isLoading ? (
          <LoaderCircle size={16} className="animate-spin" aria-hidden />
        ) : (
          <ArrowRight size={16} strokeWidth={1.75} aria-hidden />
        )}
      </Button>
      <p className="type-small flex h-6 items-center gap-1.5 text-text-2">
        {failure ? (
          <span role="alert" className="text-bad">
            {failure.text}
          </span>
        ) : inWork ? (
          <span role="status">{inWork}</span>
        ) : (
          <>
            Press <KeyCaps keys={next.keys} /> to continue
          </>
        )}
      </p>
    </div>
  );
}
