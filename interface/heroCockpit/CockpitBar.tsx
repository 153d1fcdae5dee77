import { Pause, Play, RotateCcw } from 'lucide-react';
import type { ReactNode } from 'react';
import { useStore } from 'zustand';
import { takeKey } from '../kit/keys';
import { AskField } from '../pieces/AskField';
import { Button } from '../pieces/Button';
import { IconButton } from '../pieces/IconButton';
import { useReplay, useReplayStore } from '../replay';
import { replayMoves } from '../table';
import { type CockpitChat, isReplying } from './chat/cockpitChat';
import { tourTarget } from './tour/tourSteps';

type CockpitBarProps = {
  /** Null where the decision has no figures. */
  onSolver: (() => void) | null;
  /** What there is to do beside. */
  children: ReactNode;
};

/** Stays at hand below the cockpit, however far that is scrolled. The nearest place with `contain-layout` holds it. */
export function CockpitBar({ onSolver, children }: CockpitBarProps) {
  const replay = useReplayStore();
  const isPlaying = useReplay(({ autoPlay }) => autoPlay);
  return (
    <div className="fixed inset-x-3 bottom-14 low:bottom-3 z-20 flex h-14 items-center gap-2 rounded-card border border-line-strong bg-raised px-2 shadow-raised">
      <span {...tourTarget('play')} className={CONTROL}>
        <IconButton
          icon={isPlaying ? Pause : Play}
          label={isPlaying ? 'Pause' : 'Play'}
          onClick={() => replayMoves.playPause(replay)}
        />
      </span>
      <span
        {...tourTarget('solver')}
        title={onSolver ? undefined : 'No solver data for this decision'}
        className={CONTROL}
      >
        <Button look="quiet" disabled={!onSolver} onClick={onSolver ?? undefined} className="px-2!">
          Solver
        </Button>
      </span>
      {children}
    </div>
  );
}

/** As high as the bar, so that the arrow of the tour stands above it. */
const CONTROL = 'grid place-items-center self-stretch';

type QuestionFieldProps = { chat: CockpitChat; value: string; onChange: (text: string) => void };

export function QuestionField({ chat, value, onChange }: QuestionFieldProps) {
  const isBusy = useStore(chat.store, isReplying);
  return (
    <AskField
      label="Ask the coach"
      sendLabel="Send"
      placeholder="Ask the coach about this spot…"
      className="min-w-0 flex-1"
      value={value}
      isBusy={isBusy}
      onChange={event => onChange(event.target.value)}
      onKeyDown={event => {
        if (event.key !== 'Escape') return;
        takeKey(event); // it leaves the field, and nothing around it closes
        event.currentTarget.blur();
      }}
      onSend={() => {
        chat.ask(value);
        onChange('');
      }}
    />
  );
}

export const NewHandButton = ({ onReset }: { onReset: () => void }) => (
  <Button look="main" icon={RotateCcw} onClick={onReset} className="ml-auto">
    New hand
  </Button>
);
