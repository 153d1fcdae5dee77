import { type KeyboardEvent, type ReactNode, useEffect, useRef, useState } from 'react';
import { useStore } from 'zustand';
import { classes } from '../../look';
import { AskField } from '../../pieces/AskField';
import type { Trainer } from '../trainer';

type CoachFieldProps = { trainer: Trainer; placeholder?: string; onAsk?: () => void };

/** So long the verdict has the player's eyes to itself. */
const FOCUS_AFTER_MS = 400;

/** Where the player asks about the spot. As long as nothing is written, Space still leads on to the next one. */
export function CoachField({ trainer, placeholder = 'Ask about this spot...', onAsk }: CoachFieldProps) {
  const [text, setText] = useState('');
  const frame = useRef<HTMLDivElement>(null);
  const isWaiting = useStore(trainer.chat.store, ({ messages }) => messages.at(-1)?.isStreaming ?? false);
  const isNudged = useStore(trainer.store, ({ nudge }) => nudge !== null) && text === '';
  useEffect(() => {
    const focus = () => frame.current?.querySelector('input')?.focus({ preventScroll: true });
    const timer = setTimeout(focus, FOCUS_AFTER_MS);
    return () => clearTimeout(timer);
  }, []);

  function leadOn(event: KeyboardEvent) {
    if (event.key !== ' ' || text !== '') return;
    event.preventDefault();
    trainer.next();
  }
  return (
    <div ref={frame}>
      <NudgeGlow isActive={isNudged}>
        <AskField
          label="Ask the coach about this spot"
          sendLabel="Send"
          placeholder={placeholder}
          value={text}
          onChange={event => setText(event.target.value)}
          onKeyDown={leadOn}
          onSend={() => {
            if (isWaiting) return;
            trainer.askCoach(text.trim());
            setText('');
            onAsk?.();
          }}
        />
      </NudgeGlow>
    </div>
  );
}

/** Draws the eye of a new player to the field, now and then. */
const NudgeGlow = ({ isActive, children }: { isActive: boolean; children: ReactNode }) => (
  <div className={classes('rounded-control', isActive && 'nudge-glow')}>{children}</div>
);
