import { scoreBand } from './coachRead.view';

const STROKE = 5;

/** A score from 0 to 100. Null draws no arc. */
export function ScoreRing({ score, size = 84 }: { score: number | null; size?: number }) {
  const [middle, radius] = [size / 2, size / 2 - STROKE];
  const around = 2 * Math.PI * radius;
  const color = score === null ? '#707277' : scoreBand(score).color;
  return (
    <span className="relative grid place-items-center" style={{ width: size, height: size }}>
      <svg viewBox={`0 0 ${size} ${size}`} className="-rotate-90 absolute inset-0" fill="none" aria-hidden>
        <circle cx={middle} cy={middle} r={radius} strokeWidth={STROKE} className="stroke-white/8" />
        {score !== null && (
          <circle
            cx={middle}
            cy={middle}
            r={radius}
            stroke={color}
            strokeWidth={STROKE}
            strokeLinecap="round"
            strokeDasharray={`${(score / 100) * around} ${around}`}
            className="animate-[fill-ring_0.9s_0.15s_var(--ease-calm)_backwards]"
          />
        )}
      </svg>
      <span className="font-bold leading-none" style={{ fontSize: size * 0.32, color }}>
        {score ?? '—'}
      </span>
    </span>
  );
}
