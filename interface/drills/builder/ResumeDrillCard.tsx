/*
 * Shows the drill it is given as one large button, with its name and a line of details. Starting
 * it again is left to `onResume`.
 */
import { ArrowRight, Play } from 'lucide-react';
import type { LastDrill } from '../../drillPlay';
import { FORMATS } from './drillFilters';
import { ageText, lastDrillName } from './resume.view';

/** The drill that was started last, again. */
export function ResumeDrillCard({ drill, onResume }: { drill: LastDrill; onResume: () => void }) {
  const { mode, format, at } = drill;
  // Parts that don't apply come out as false or undefined, and are filtered away before joining,
  // so no stray dots appear. A full-hand drill with format 'all' and no `at` reads just "Full
  // Hand". The age is worked out while rendering, so it doesn't advance on its own.
  const details = [
    mode === 'full-hand' ? 'Full Hand' : 'Spot Trainer',
    format !== 'all' && FORMATS.find(({ value }) => value === format)?.label,
    at && ageText(at, Date.now()),
  ];
  return (
    <button
      type="button"
      onClick={onResume}
      className="group flex w-full items-center gap-4 rounded-card border border-line-strong bg-card px-4 py-3 text-left low:py-1.5 transition hover:bg-card-hover"
    >
      <span className="grid size-9 shrink-0 place-items-center rounded-control bg-accent/12 text-accent">
        <Play size={16} strokeWidth={1.75} aria-hidden />
      </span>
      <span className="min-w-0 flex-1">
        <span className="type-caption block text-text-2">Continue where you left off</span>
        <span className="block truncate font-semibold">{lastDrillName(drill)}</span>
      </span>
      <span className="type-small text-text-2 max-md:hidden">{details.filter(Boolean).join(' · ')}</span>
      <span className="type-small flex items-center gap-2 font-medium">
        Resume
        <ArrowRight
          size={16}
          strokeWidth={1.75}
          className="transition-transform group-hover:translate-x-0.5"
          aria-hidden
        />
      </span>
    </button>
  );
}
