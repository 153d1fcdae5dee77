/** The round step that cuts a range into about so many parts. */
export function niceStep(range: number, count: number): number {
  const raw = range / Math.max(1, count);
  const magnitude = 10 ** Math.floor(Math.log10(raw));
  return magnitude * ([1, 2, 2.5, 5].find(step => step >= raw / magnitude) ?? 10);
}

/** Round values from below the lowest to above the highest, with 0 among them. */
export function niceTicks(low: number, high: number, count = 4): number[] {
  const [from, to] = [Math.min(0, low), Math.max(0, high)];
  return ticksAround(from, to, niceStep(to - from || 1, count));
}

/** Round values from below the lowest to above the highest: as many as there is room for, with 0 only when it lies there. */
export function closeTicks(low: number, high: number, most: number): number[] {
  if (low === high) return closeTicks(low - 1, high + 1, most);
  const magnitude = 10 ** Math.max(0, Math.floor(Math.log10((high - low) / (most - 1))));
  const choices = [1, 2, 5, 10, 20].map(step => ticksAround(low, high, step * magnitude));
  return choices.find(ticks => ticks.length <= most)!;
}

function ticksAround(low: number, high: number, step: number): number[] {
  const first = Math.floor(low / step);
  return Array.from({ length: Math.ceil(high / step) - first + 1 }, (_, i) => Number(((first + i) * step).toFixed(6)));
}
