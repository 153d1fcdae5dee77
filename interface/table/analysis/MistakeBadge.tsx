/*
 * Renders the card for a mistaken decision from the parts that `mistakeView` prepares. Each part
 * may be null and then leaves no trace, so the card shrinks to what is known. The kind alone is
 * certain, and it also picks the colours.
 */
import { TriangleAlert } from 'lucide-react';
import type { ReactNode } from 'react';
import type { DecisionMistake } from '../../../study/decisionSnapshot';
import { classes } from '../../look/classes';
import { mistakeView } from './mistake.view';

/** What went wrong at a decision, what was better, and what it cost. */
export function MistakeBadge({ mistake, isVisible }: { mistake?: DecisionMistake | null; isVisible: boolean }) {
  // A decision without a mistake and a card not yet to be shown both draw nothing, so callers need
  // no check of their own.
  if (!isVisible || !mistake) return null;
  const { kind, street, loss, played, best, sentence } = mistakeView(mistake);
  const isMild = kind === 'Inaccuracy';
  return (
    <section
      className={classes(
        'rounded-xl border bg-raised-2 p-4 shadow-raised',
        isMild ? 'border-line-strong' : 'border-bad/40',
      )}
    >
      <header className={classes('type-caption flex items-center gap-2', isMild ? 'text-caution' : 'text-[#ff8a7d]')}>
        <TriangleAlert size={16} strokeWidth={1.75} aria-hidden />
        {kind}
        {street && ` · ${street}`}
        {loss && <span className="ml-auto normal-case tracking-normal">{loss}</span>}
      </header>
      {sentence && <p className="type-small mt-2 text-text">{sentence}</p>}
      <dl className="mt-2 space-y-1">
        {played && <Row label="You played">{played}</Row>}
        {best && (
          <Row label="Solver">
            <b className="font-semibold text-text">{best}</b>
          </Row>
        )}
      </dl>
    </section>
  );
}

/**
 * The label never shrinks, so a long action wraps on its own side.
 */
const Row = ({ label, children }: { label: string; children: ReactNode }) => (
  <div className="type-small flex justify-between gap-4 text-text-2">
    <dt className="shrink-0">{label}</dt>
    <dd className="text-right">{children}</dd>
  </div>
);
