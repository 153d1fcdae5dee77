/*
 * Draws values as a filled polygon over three faint rings, with a spoke and a dot for each axis.
 * `radar` supplies the geometry, and the figures are also given as text for screen readers. Axis
 * names serve as keys, so they must differ.
 */
import { radar } from '../charts/radar';

type ShapeRadarProps = {
  /** Clockwise from the top, each from 0 to 1. */
  axes: readonly { name: string; value: number; color?: string }[];
  accent: string;
  size?: number;
};

/**
 * Keeps a value of 0 a little off the centre, so its corner and dot remain visible. The text still
 * says 0%, as it is made from the raw value.
 */
const LEAST = 0.06;

/** The shape of a decision: what matters most stands out. */
export function ShapeRadar({ axes, accent, size = 92 }: ShapeRadarProps) {
  const centre = size / 2;
  // At the default size of 92 the centre is 46 and the radius 36.8, which leaves 9.2 on each side
  // for strokes and dots.
  const { pointAt, outline } = radar({ centre, radius: size * 0.4, axes: axes.length });
  const shares = axes.map(({ value }) => Math.max(LEAST, value));
  const told = axes.map(({ name, value }) => `${name.toLowerCase()} ${Math.round(value * 100)}%`).join(', ');
  return (
    <svg
      viewBox={`0 0 ${size} ${size}`}
      width={size}
      height={size}
      role="img"
      aria-label={`Shape: ${told}`}
      className="shrink-0 overflow-visible"
    >
      <title>{told}</title>
      {[0.33, 0.66, 1].map(share => (
        <polygon key={share} points={outline(axes.map(() => share))} fill="none" className="stroke-white/7" />
      ))}
      {axes.map(({ name }, place) => {
        const { x, y } = pointAt(place, 1);
        return <line key={name} x1={centre} y1={centre} x2={x} y2={y} className="stroke-white/6" />;
      })}
      <polygon
        points={outline(shares)}
        fill={accent}
        fillOpacity={0.16}
        stroke={accent}
        strokeWidth={1.5}
        strokeLinejoin="round"
      />
      {axes.map(({ name, color = accent }, place) => {
        const { x, y } = pointAt(place, shares[place]!);
        return <circle key={name} cx={x} cy={y} r={2} fill={color} />;
      })}
    </svg>
  );
}
