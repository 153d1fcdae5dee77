/*
 * Draws a score as a coloured arc with the number inside, a spinner while it is pending, or a dash
 * when there is none.
 */
import { LoaderCircle } from 'lucide-react';
import { ScoreArc } from '../../pieces/ScoreArc';
import { finiteOr } from '../journey';

type HandScoreRingProps = { score?: number | null; size?: number; pending?: boolean };

/**
 * The first match wins, so the order must fall: 65 misses 80 and takes the colour of 60. The last
 * bound catches every number, so find cannot come back empty.
 */
const COLORS = [
  { from: 80, color: '#4bde80' },
  { from: 60, color: '#facc15' },
  { from: 40, color: '#fb923c' },
  { from: Number.NEGATIVE_INFINITY, color: '#f87171' },
];

/** How a drilled hand was played, or that this is still found out. */
export function HandScoreRing({ score, size = 32, pending = false }: HandScoreRingProps) {
  // Pending hides even a score that is given.
  const known = pending ? null : finiteOr(score, null);
  return (
    <ScoreArc
      score={known}
      size={size}
      radius={13}
      stroke={3}
      color={known === null ? undefined : COLORS.find(({ from }) => known >= from)!.color}
    >
      {pending ? (
        <LoaderCircle size={14} strokeWidth={1.75} className="animate-spin text-text-2" aria-label="Being graded" />
      ) : (
        <span className="font-semibold text-[11px] text-text leading-none">{known ?? '–'}</span>
      )}
    </ScoreArc>
  );
}
