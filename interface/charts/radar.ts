type RadarPlace = { centre: number; radius: number; axes: number };

/** A chart around a centre. The first of its axes points straight up, the others follow clockwise. */
export function radar({ centre, radius, axes }: RadarPlace) {
  /** `share` of the way from the centre to the end of an axis. */
  const pointAt = (axis: number, share: number) => {
    const angle = (2 * Math.PI * axis) / axes - Math.PI / 2;
    return { x: centre + Math.cos(angle) * radius * share, y: centre + Math.sin(angle) * radius * share };
  };
  return {
    pointAt,
    /** The shape with a corner on each axis, for a polygon: "150.0,46.0 ..." */
    outline: (shares: readonly number[]) =>
      shares
        .map((share, axis) => pointAt(axis, share))
        .map(({ x, y }) => `${x.toFixed(1)},${y.toFixed(1)}`)
        .join(' '),
  };
}
