export type Point = { x: number; y: number };

/** The round step that cuts a range into about so many parts. */
export function niceStep(range: number, count: number): number {
  const raw = range / Math.max(1, count);
  const magnitude = 10 ** Math.floor(Math.log10(raw));
  return magnitude * ([1, 2, 2.5, 5].find(step => step >= raw / magnitude) ?? 10);
}

/** Round values from below the lowest to above the highest, with 0 among them. */
export function niceTicks(low: number, high: number, count = 4): number[] {
  const [from, to] = [Math.min(0, low), Math.max(0, high)];
  const step = niceStep(to - from || 1, count);
  const first = Math.floor(from / step);
  return Array.from({ length: Math.ceil(to / step) - first + 1 }, (_, i) => Number(((first + i) * step).toFixed(6)));
}

/** The hands that are numbered below the chart, between its ends: 10, 20 and 30 of 37. */
export function handAxisTicks(hands: number): number[] {
  if (hands < 4) return [];
  const step = Math.max(1, niceStep(hands, 4));
  const ticks: number[] = [];
  for (let hand = step; hand < hands - 0.45 * step; hand += step) ticks.push(Math.round(hand));
  return ticks;
}

/**
 * The places worth drawing: of those that share a column, only the highest and the lowest. A curve of 20,000 hands looks the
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
  const [start, ...rest] = points;
  if (!start) return '';
  const slopes = rest.map(({ x, y }, i) => (y - points[i]!.y) / (x - points[i]!.x || 1));
  const tangents = tangentsOf(slopes);
  const curves = rest.map(({ x, y }, i) => {
    const from = points[i]!;
    const third = (x - from.x) / 3;
    const controls = [from.x + third, from.y + tangents[i]! * third, x - third, y - tangents[i + 1]! * third];
    return `C${[...controls, x, y].map(shown).join(' ')}`;
  });
  return `M${shown(start.x)} ${shown(start.y)}${curves.join('')}`;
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

const shown = (px: number) => Number(px.toFixed(2));
