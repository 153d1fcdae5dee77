const SIZE_PX = 26;
const RADIUS_PX = (SIZE_PX - 6) / 2;
const AROUND_PX = 2 * Math.PI * RADIUS_PX;

/** A score from 0 to 100. */
export const MomentScoreRing = ({ score }: { score: number }) => (
  <span role="img" aria-label={`Score ${score}`} className="relative grid size-[26px] shrink-0 place-items-center">
    <svg viewBox={`0 0 ${SIZE_PX} ${SIZE_PX}`} className="-rotate-90 absolute inset-0" fill="none" aria-hidden>
      <circle cx="50%" cy="50%" r={RADIUS_PX} strokeWidth="2" className="stroke-white/10" />
      <circle
        cx="50%"
        cy="50%"
        r={RADIUS_PX}
        strokeWidth="2"
        strokeDasharray={`${(score / 100) * AROUND_PX} ${AROUND_PX}`}
        className="stroke-text-2"
      />
    </svg>
    <span className="font-semibold text-[11px] leading-none tracking-[-0.06em]">{score}</span>
  </span>
);
