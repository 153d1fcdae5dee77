type ShapeRadarProps = {
  /** Clockwise from the top, each from 0 to 1. */
  axes: readonly { name: string; value: number; color?: string }[];
  accent: string;
  size?: number;
};

const LEAST = 0.06;

/** The shape of a decision: what matters most stands out. */
export function ShapeRadar({ axes, accent, size = 92 }: ShapeRadarProps) {
  const [middle, radius] = [size / 2, size * 0.4];
  const pointAt = (place: number, reach: number) => {
    const angle = ((place * 360) / axes.length - 90) * (Math.PI / 180);
    return [middle + Math.cos(angle) * radius * reach, middle + Math.sin(angle) * radius * reach] as const;
  };
  const outline = (reachOf: (place: number) => number) =>
    axes
      .map((_, place) =>
        pointAt(place, reachOf(place))
          .map(at => at.toFixed(1))
          .join(),
      )
      .join(' ');
  const reachOf = (place: number) => Math.max(LEAST, axes[place]!.value);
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
      {[0.33, 0.66, 1].map(reach => (
        <polygon key={reach} points={outline(() => reach)} fill="none" className="stroke-white/7" />
      ))}
      {axes.map(({ name }, place) => {
        const [x, y] = pointAt(place, 1);
        return <line key={name} x1={middle} y1={middle} x2={x} y2={y} className="stroke-white/6" />;
      })}
      <polygon
        points={outline(reachOf)}
        fill={accent}
        fillOpacity={0.16}
        stroke={accent}
        strokeWidth={1.5}
        strokeLinejoin="round"
      />
      {axes.map(({ name, color = accent }, place) => {
        const [cx, cy] = pointAt(place, reachOf(place));
        return <circle key={name} cx={cx} cy={cy} r={2} fill={color} />;
      })}
    </svg>
  );
}
