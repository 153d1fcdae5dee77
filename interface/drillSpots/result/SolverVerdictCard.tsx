/*
 * Shows a verdict as a single line that toggles the full result panel beneath it. The line is
 * judged here by resultView, and the panel does its own judging once it is opened.
 */
import { type ComponentProps, useState } from 'react';
import { classes } from '../../look';
import { OpenMark } from '../../pieces/OpenMark';
import { DrillResultPanel } from './DrillResultPanel';
import { resultView } from './result.view';
import { VerdictIcon } from './VerdictIcon';

/**
 * Takes whatever the panel takes; props that the card does not use itself, such as the session,
 * are passed on to it.
 */
type SolverVerdictCardProps = ComponentProps<typeof DrillResultPanel> & { className?: string };

/** The verdict in one line above a conversation. It opens into the whole panel. */
export function SolverVerdictCard({ spot, selectedAction, className, ...panel }: SolverVerdictCardProps) {
  // Has to stand above the early return, so that the hook runs on every render, also while there
  // is no answer yet.
  const [isOpen, setOpen] = useState(false);
  if (!spot || !selectedAction) return null;
  const { verdict } = resultView(spot, selectedAction);
  // The frequency is shown without decimals, so 34.6 reads "(35%)". The panel exists only while
  // the card is open, so a closed card requests no charts.
  return (
    <section className={classes('rounded-xl border border-line-strong bg-card', className)}>
      <button
        type="button"
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
        className="type-small -outline-offset-2 flex h-10 w-full items-center gap-2 rounded-xl px-3 text-left font-medium hover:bg-card-hover"
      >
        <VerdictIcon verdict={verdict} />
        <span className="min-w-0 flex-1 truncate">
          {verdict.message}
          {verdict.mixFreq !== undefined && ` (${verdict.mixFreq.toFixed(0)}%)`}
        </span>
        <OpenMark isOpen={isOpen} className="text-text-2 duration-200" />
      </button>
      {isOpen && (
        <div className="max-h-[50vh] overflow-y-auto border-line border-t p-3">
          <h3 className="type-caption mb-3 text-text-2">Solver Analysis</h3>
          <DrillResultPanel spot={spot} selectedAction={selectedAction} {...panel} />
        </div>
      )}
    </section>
  );
}
