/** The part of a chart where its lines run, in px from its corner. */
export type Plot = { left: number; right: number; top: number; bottom: number };

export type PlaceScale = ReturnType<typeof placeScale>;
export type ValueScale = ReturnType<typeof valueScale>;

/** How far beside the plot the pointer still means its first or last place. */
const REACH_PX = 6;

/** Spreads the places from 0 to `last` over the width of the plot. */
export function placeScale({ left, right }: Plot, last: number) {
  const stepPx = (right - left) / Math.max(1, last);
  return {
    last,
    xOf: (place: number) => left + place * stepPx,
    /** Null beside the plot. */
    nearestTo: (x: number) =>
      x < left - REACH_PX || x > right + REACH_PX ? null : Math.max(0, Math.min(last, Math.round((x - left) / stepPx))),
  };
}

/** Spreads the values from the lowest to the highest tick over the height of the plot. */
export function valueScale({ top, bottom }: Plot, ticks: number[]) {
  const [low, high] = [ticks[0]!, ticks.at(-1)!];
  const yOf = (value: number) => bottom - ((value - low) / (high - low || 1)) * (bottom - top);
  return {
    ticks,
    yOf,
    /** Where areas begin: at zero, or at the edge nearest to it. */
    baseY: yOf(Math.max(low, Math.min(0, high))),
  };
}
