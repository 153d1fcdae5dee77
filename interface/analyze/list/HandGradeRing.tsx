import { CircleHelp, NotebookText, TriangleAlert } from 'lucide-react';
import type { ReactNode } from 'react';
import { classes } from '../../look';
import { DotSphereSpinner } from '../../table';
import type { HandRowView } from './analyzedHandRow.view';
import { SCORE_COLORS, scoreTone } from './handLabels';

const RADIUS = 17;
const LENGTH = 2 * Math.PI * RADIUS;
const MARK = { size: 16, strokeWidth: 1.75, 'aria-hidden': true };

/** The score of a hand, or a mark that says why there is none. */
export function HandGradeRing({
  status,
  score,
  isDecisionPoint,
}: Pick<HandRowView, 'status' | 'score' | 'isDecisionPoint'>) {
  const isWorking = status.key === 'working';
  const shown = isWorking || status.key === 'done' ? score : null;
  if (isWorking && shown === null) return <DotSphereSpinner size={40} />;

  const marks: Partial<Record<HandRowView['status']['key'], ReactNode>> = {
    done: isDecisionPoint && <CircleHelp {...MARK} />,
    failed: <TriangleAlert {...MARK} />,
    notes: <NotebookText {...MARK} />,
  };
  const pct = Math.max(0, Math.min(100, shown ?? 0));
  const color = shown === null ? 'text-text-2' : SCORE_COLORS[scoreTone(shown)];
  return (
    <span className={classes('relative grid size-10 shrink-0 place-items-center', color)}>
      <svg viewBox="0 0 40 40" className="-rotate-90 absolute inset-0" fill="none" strokeWidth={3} aria-hidden>
        <circle cx={20} cy={20} r={RADIUS} stroke="rgb(255 255 255 / 8%)" />
        {shown !== null && (
          <circle
            cx={20}
            cy={20}
            r={RADIUS}
            stroke="currentColor"
            strokeLinecap="round"
            strokeDasharray={`${(LENGTH * pct) / 100} ${LENGTH}`}
            className="transition-[stroke-dasharray] duration-700"
          />
        )}
      </svg>
      <span className="font-semibold text-[13px] leading-none">
        {shown === null ? marks[status.key] || '–' : Math.round(shown)}
      </span>
    </span>
  );
}
