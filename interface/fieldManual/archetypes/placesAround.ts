const FARTHEST = 2;

/** Who stands around the one in front, and how far to the right of it, the shorter way around the ring. */
export function placesAround(index: number, count: number): { place: number; offset: number }[] {
  return Array.from({ length: count }, (_, place) => {
    const steps = place - index;
    const offset = steps > count / 2 ? steps - count : steps < -count / 2 ? steps + count : steps;
    return { place, offset };
  }).filter(({ offset }) => Math.abs(offset) <= FARTHEST);
}
