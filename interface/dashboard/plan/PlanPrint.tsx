import { classes } from '../../look';
import { cornersText, MEDALLION_WIDTH, type MedallionTier, medallionShape } from '../../trainingPlan';

/** The tower of a plan as a print of two inks, a little out of register. What is done is solid. */
export function PlanPrint({ tiers: wanted, className }: { tiers: readonly MedallionTier[]; className?: string }) {
  const { height, tiers } = medallionShape(wanted);
  return (
    <div className={classes('grid place-items-center py-4 pr-6', className)}>
      <svg viewBox={`0 0 ${MEDALLION_WIDTH} ${height}`} className="h-auto max-h-[220px] w-full" aria-hidden>
        {tiers.map(({ state, corners }, place) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a tier is its place
          <g key={place} strokeLinejoin="round">
            <polygon
              points={cornersText(corners.map(({ x, y }) => ({ x: x + 4, y: y + 5 })))}
              className="fill-[#f4e3cf] opacity-45 mix-blend-soft-light"
            />
            <polygon
              points={cornersText(corners)}
              className={state === 'done' ? 'fill-on-accent stroke-accent' : 'fill-accent stroke-on-accent'}
              strokeWidth={state === 'todo' ? 1.5 : 2.5}
              strokeDasharray={state === 'todo' ? '3 4' : undefined}
            />
          </g>
        ))}
      </svg>
    </div>
  );
}
