/*
 * Draws a tower of tiers as a decorative SVG. `medallionShape` turns the wanted tiers into a
 * height, corners and the place of the marker, and the component only paints them. The order of
 * the elements is the order of the layers: glow and shadow, then the tiers, then the light. The
 * gradients are defined in the same SVG and reached through ids with a common prefix.
 */
import { useId } from 'react';
import { CENTRE_X, cornersText, MEDALLION_WIDTH, type MedallionTier, medallionShape } from './medallion';

type PlanAscentMedallionProps = {
  /**
   * The first tier carries the shadow and is the only one with a fill, so the shape needs at least
   * one.
   */
  tiers: readonly MedallionTier[];
  /** The place of a tier that stands out. */
  hovered?: number;
  /**
   * The height follows from it, so the proportions hold: half of `MEDALLION_WIDTH` also gives half
   * the height.
   */
  width?: number;
  className?: string;
};

/**
 * Spread over the polygon after its edge gradient, so the `stroke` of `pending` replaces that
 * gradient. The opacity for a hovered tier is spread later still and lifts 0.5 or 0.75 to 1;
 * `done` and `active` are there already.
 */
const TIER_LOOKS = {
  done: { opacity: 1, strokeWidth: 1.15 },
  active: { opacity: 1, strokeWidth: 1.5 },
  todo: { opacity: 0.5, strokeWidth: 1.15 },
  pending: { opacity: 0.75, strokeWidth: 1.1, strokeDasharray: '3.5 4', stroke: 'rgb(255 255 255 / 26%)' },
};

/** A plan as a tower, with a tier for each of its blocks and a light where the player stands. */
export function PlanAscentMedallion({
  tiers: wanted,
  hovered,
  width = MEDALLION_WIDTH,
  className,
}: PlanAscentMedallionProps) {
  // SVG ids count for the whole page. Without a prefix for each instance, a second medallion would
  // refer to the gradients of the first.
  const id = `plan-ascent-${useId()}`;
  // A `markerY` of null means that no light is drawn; the test is against null because 0 would be
  // a valid height. For tiers that are done, the corners 2 to 4 get dots keyed by `x`, so these
  // three must differ in it.
  const { height, middleY, tiers, markerY } = medallionShape(wanted);
  return (
    <svg
      viewBox={`0 0 ${MEDALLION_WIDTH} ${height}`}
      width={width}
      height={(width * height) / MEDALLION_WIDTH}
      fill="none"
      className={className}
      aria-hidden
    >
      <MedallionGradients id={id} />
      <ellipse cx={CENTRE_X} cy={middleY} rx={124} ry={height / 2} fill={`url(#${id}-glow)`} />
      <ellipse cx={CENTRE_X} cy={tiers[0]!.y + 26} rx={78} ry={15} fill={`url(#${id}-shadow)`} opacity={0.55} />
      {tiers.map(({ state, corners }, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a tier is its place
        <g key={place}>
          <polygon
            points={cornersText(corners)}
            stroke={`url(#${id}-edge)`}
            fill={place === 0 ? `url(#${id}-fill)` : undefined}
            {...TIER_LOOKS[state]}
            {...(place === hovered && { opacity: 1 })}
            className="transition-opacity duration-250"
          />
          {state === 'done' &&
            corners.slice(2, 5).map(({ x, y }) => <circle key={x} cx={x} cy={y} r={1.9} fill="white" opacity={0.4} />)}
        </g>
      ))}
      {markerY !== null && (
        <>
          <circle cx={CENTRE_X} cy={markerY} r={15} fill={`url(#${id}-core)`} />
          <circle
            cx={CENTRE_X}
            cy={markerY}
            r={2.6}
            className="animate-[breathe_4.6s_ease-in-out_infinite] fill-accent opacity-92"
          />
        </>
      )}
    </svg>
  );
}

/**
 * Gradients are measured by default on the box of the shape they paint, so the one edge gradient
 * runs from faint at the top to 0.42 at the bottom of every tier that uses it. The stops of the
 * shadow name no colour and are therefore black. The suffixes must match the `url(#…)` references
 * above.
 */
const MedallionGradients = ({ id }: { id: string }) => (
  <defs>
    <linearGradient id={`${id}-edge`} x2="0" y2="1">
      <stop stopColor="white" stopOpacity={0.045} />
      <stop offset="0.45" stopColor="white" stopOpacity={0.13} />
      <stop offset="1" stopColor="white" stopOpacity={0.42} />
    </linearGradient>
    <linearGradient id={`${id}-fill`} x2="0" y2="1">
      <stop stopColor="white" stopOpacity={0.014} />
      <stop offset="1" stopColor="white" stopOpacity={0.06} />
    </linearGradient>
    <radialGradient id={`${id}-glow`}>
      <stop stopColor="white" stopOpacity={0.07} />
      <stop offset="0.55" stopColor="white" stopOpacity={0.02} />
      <stop offset="1" stopColor="white" stopOpacity={0} />
    </radialGradient>
    <radialGradient id={`${id}-shadow`}>
      <stop stopOpacity={0.5} />
      <stop offset="1" stopOpacity={0} />
    </radialGradient>
    <radialGradient id={`${id}-core`}>
      <stop stopColor="#EE7B30" stopOpacity={0.34} />
      <stop offset="1" stopColor="#EE7B30" stopOpacity={0} />
    </radialGradient>
  </defs>
);
