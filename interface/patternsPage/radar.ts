export const RADAR = { size: 300, center: 150, radius: 104, labels: 134 };

/** Smaller, the shape would fall into the centre. */
const LEAST_SHARE = 0.06;

/** The first of the axes points straight up, the others follow clockwise. */
export function radarPoint(axis: number, axes: number, share: number, radius = RADAR.radius) {
  const angle = (2 * Math.PI * axis) / axes - Math.PI / 2;
  return {
    x: RADAR.center + Math.cos(angle) * radius * share,
    y: RADAR.center + Math.sin(angle) * radius * share,
  };
}

export const shownShare = (score: number) => Math.max(LEAST_SHARE, score);

/** The corners of the shape, for a polygon: "150.0,46.0 ..." */
export const radarPolygonPoints = (shares: readonly number[]) =>
  shares
    .map((share, axis) => radarPoint(axis, shares.length, share))
    .map(({ x, y }) => `${x.toFixed(1)},${y.toFixed(1)}`)
    .join(' ');
