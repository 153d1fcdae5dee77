import type { PlaceScale, Plot, ValueScale } from './scales';

export type Point = { x: number; y: number };

/** The points to draw a line through, one for each value or as many as the eye can tell apart. */
export const linePoints = (values: number[], { left, right }: Plot, places: PlaceScale, scale: ValueScale): Point[] =>
  drawnPlaces(values, Math.round(right - left)).map(place => ({ x: places.xOf(place), y: scale.yOf(values[place]!) }));

/**
 * The places worth drawing: of those that share a column, only the highest and the lowest. A line of 20,000 points looks the
 * same and is drawn at once.
 */
export function drawnPlaces(values: number[], columns: number): number[] {
  const last = values.length - 1;
  if (last <= columns) return values.map((_, place) => place);
  const places = new Set([0]);
  for (let column = 0; column < columns; column++) {
    const from = Math.floor((column / columns) * last) + 1;
    const to = Math.floor(((column + 1) / columns) * last);
    let [low, high] = [from, from];
    for (let place = from; place <= to; place++) {
      if (values[place]! < values[low]!) low = place;
      if (values[place]! > values[high]!) high = place;
    }
    places.add(Math.min(low, high)).add(Math.max(low, high));
  }
  return [...places.add(last)];
}

/** A smooth line that never passes a point above or below: a monotone cubic interpolation after Fritsch and Carlson. */
export function monotoneCurvePath(points: Point[]): string {
  const slopes = points.slice(1).map(({ x, y }, i) => (y - points[i]!.y) / (x - points[i]!.x || 1));
  const tangents = tangentsOf(slopes);
  return pathThrough(points, (from, to, i) => {
    const third = (to.x - from.x) / 3;
    return [
      { x: from.x + third, y: from.y + tangents[i]! * third },
      { x: to.x - third, y: to.y - tangents[i + 1]! * third },
    ];
  });
}

const TENSION = 0.35;

/** A line that swings softly through its points, and so a little above a peak, but never out of the plot. */
export function softCurvePath(points: Point[], { top, bottom }: Plot): string {
  const handles = points.map((point, i) => {
    const [before, after] = [points[i - 1] ?? point, points[i + 1] ?? point];
    const [fromPx, toPx] = [distance(before, point), distance(point, after)];
    const handleAt = (px: number) => {
      const share = (TENSION * px) / (fromPx + toPx || 1);
      const y = point.y + share * (after.y - before.y);
      return { x: point.x + share * (after.x - before.x), y: Math.max(top, Math.min(bottom, y)) };
    };
    return { before: handleAt(-fromPx), after: handleAt(toPx) };
  });
  return pathThrough(points, (_from, _to, i) => [handles[i]!.after, handles[i + 1]!.before]);
}

/** Closes a line to the area between it and `baseY`. */
export const areaPath = (line: string, { left }: Plot, { baseY }: ValueScale) =>
  `${line}V${shown(baseY)}H${shown(left)}Z`;

/** `controlsOf` says which two points bend the line from one of its points to the next. */
function pathThrough(points: Point[], controlsOf: (from: Point, to: Point, i: number) => [Point, Point]): string {
  const [start, ...rest] = points;
  if (!start) return '';
  const curves = rest.map((to, i) => `C${[...controlsOf(points[i]!, to, i), to].map(written).join(' ')}`);
  return `M${written(start)}${curves.join('')}`;
}

function tangentsOf(slopes: number[]): number[] {
  const tangents = [
    slopes[0] ?? 0,
    ...slopes.slice(1).map((slope, i) => meanOf(slopes[i]!, slope)),
    slopes.at(-1) ?? 0,
  ];
  slopes.forEach((slope, i) => {
    if (slope === 0) {
      tangents[i] = 0;
      tangents[i + 1] = 0;
      return;
    }
    const steepness = Math.hypot(tangents[i]! / slope, tangents[i + 1]! / slope);
    if (steepness <= 3) return;
    tangents[i]! *= 3 / steepness;
    tangents[i + 1]! *= 3 / steepness;
  });
  return tangents;
}

/** At a peak or a valley the line lies flat. */
const meanOf = (before: number, after: number) => (before * after <= 0 ? 0 : (before + after) / 2);

const distance = (a: Point, b: Point) => Math.hypot(b.x - a.x, b.y - a.y);
const written = ({ x, y }: Point) => `${shown(x)} ${shown(y)}`;
const shown = (px: number) => Number(px.toFixed(2));
