/** By their tilt. The front card is drawn last. */
const CARDS = [-21, 21, -10.5, 10.5, 0];

/** Five cards, fanned out. They brighten one after the other. */
export const DrillCardsFan = ({ width }: { width: number }) => (
  <svg viewBox="0 0 260 170" width={width} fill="none" className="drill-fan" aria-hidden>
    {CARDS.map(angle => (
      <g key={angle} transform={`rotate(${angle} 130 260)`}>
        <rect
          x={102}
          y={26 + Math.abs(angle) * 0.5}
          width={56}
          height={82}
          rx={8}
          fill={angle === 0 ? 'var(--color-raised-2)' : 'var(--color-ground)'}
          stroke="#fff"
          strokeWidth={1.5}
          strokeOpacity={0.6 - Math.abs(angle) * 0.015}
          style={{ animationDelay: `${(angle / 10.5 + 2) * 0.92}s` }}
        />
        {angle === 0 && <circle cx={130} cy={67} r={5} fill="#ee7b30" className="drill-fan-dot" />}
      </g>
    ))}
  </svg>
);
