/*
 * Draws the score of a hand in a small ring, coloured by its tone. The row's status decides first
 * whether the score counts at all, and then whether a spinner, an icon or a dash takes its place.
 */
import { CircleHelp, NotebookText, TriangleAlert } from 'lucide-react';
import type { ReactNode } from 'react';
import { ScoreArc } from '../../pieces/ScoreArc';
import { DotSphereSpinner } from '../../table';
import type { HandRowView } from './analyzedHandRow.view';
import { SCORE_COLORS, scoreTone } from './handLabels';

const MARK = { size: 16, strokeWidth: 1.75, 'aria-hidden': true };

/** The score of a hand, or a mark that says why there is none. */
export function HandGradeRing({
  status,
  score,
  isDecisionPoint,
}: Pick<HandRowView, 'status' | 'score' | 'isDecisionPoint'>) {
  const isWorking = status.key === 'working';
  // Drops a score that a failed, notes or empty row may still carry, so that its mark shows. A
  // score of 0 stays a number, as only null counts as none.
  const shown = isWorking || status.key === 'done' ? score : null;
  if (isWorking && shown === null) return <DotSphereSpinner size={40} />;

  // `done` is false for a hand that is no decision point, and such a key, like one without an
  // entry, ends as the dash.
  const marks: Partial<Record<HandRowView['status']['key'], ReactNode>> = {
    done: isDecisionPoint && <CircleHelp {...MARK} />,
    failed: <TriangleAlert {...MARK} />,
    notes: <NotebookText {...MARK} />,
  };
  const color = shown === null ? 'text-text-2' : SCORE_COLORS[scoreTone(shown)];
  return (
    <ScoreArc score={shown} size={40} stroke={3} radius={17} className={color}>
      <span className="font-semibold text-[13px] leading-none">
        {shown === null ? marks[status.key] || '–' : Math.round(shown)}
      </span>
    </ScoreArc>
  );
}
