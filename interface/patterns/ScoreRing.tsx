import { ScoreArc } from '../pieces/ScoreArc';

type ScoreRingProps = {
  value?: number | null;
  size?: number;
  stroke?: number;
  className?: string;
};

/** A figure from 0 to 100 with a ring that closes with it. Draws nothing without one. */
export function ScoreRing({ value, size = 30, stroke = 2.5, className }: ScoreRingProps) {
  if (typeof value !== 'number' || !Number.isFinite(value)) return null;
  return (
    <ScoreArc score={value} size={size} stroke={stroke} durationMs={500} className={className}>
      <span className="font-semibold text-[11px] tabular-nums">{Math.round(value)}</span>
    </ScoreArc>
  );
}
