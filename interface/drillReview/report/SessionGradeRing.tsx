/*
 * Draws the session grade as an arc with a number that counts up inside it, both over
 * `COUNT_UP_MS` so that they finish together. A null score gives a dash and a tooltip with the
 * reason.
 */
import { ScoreArc } from '../../pieces/ScoreArc';
import { COUNT_UP_MS, useCountUp } from './useCountUp';

/**
 * Also sets the radius, keeping the stroke inside the box: size 84 gives (84 − 5) / 2 − 1 = 38.5.
 */
const STROKE = 5;

/** The grade of a whole session, from 0 to 100. */
export function SessionGradeRing({ score, size = 96 }: { score: number | null; size?: number }) {
  // For the visible number alone; the label for screen readers uses the final score from the
  // start.
  const counted = useCountUp(score);
  return (
    <span
      role="img"
      aria-label={score === null ? 'Not graded' : `Grade ${Math.round(score)}`}
      title={score === null ? 'Too few decisions for a grade' : undefined}
    >
      <ScoreArc
        score={score}
        size={size}
        stroke={STROKE}
        radius={(size - STROKE) / 2 - 1}
        durationMs={COUNT_UP_MS}
        drawsIn
        className="text-accent"
      >
        <span className="flex flex-col items-center text-text" aria-hidden>
          <b className="text-[30px] leading-8">{score === null ? '—' : Math.round(counted)}</b>
          <span className="font-semibold text-[11px] text-text-2 leading-3 tracking-[0.08em]">GRADE</span>
        </span>
      </ScoreArc>
    </span>
  );
}
