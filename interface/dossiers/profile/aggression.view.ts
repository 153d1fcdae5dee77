const AVERAGE = 2;
const LEAST_SCALE = 4;

/** Where a street stands on the scale, whose ends the most aggressive one decides. Null without a factor. */
export function aggressionPlace(factor: number | null, all: (number | null)[]) {
  if (factor === null) return null;
  const scale = Math.max(LEAST_SCALE, ...all.map(other => other ?? 0));
  const leftPct = 50 + ((factor - AVERAGE) / (2 * scale)) * 100;
  const tone: 'aggressive' | 'passive' | 'neutral' =
    factor >= 2.6 ? 'aggressive' : factor < 1.4 ? 'passive' : 'neutral';
  return { leftPct: Math.min(100, Math.max(0, leftPct)), tone, word: wordOf(factor) };
}

function wordOf(factor: number): string {
  if (factor >= 3) return 'Very Aggro';
  if (factor >= 2) return 'Aggro';
  return factor >= 1.4 ? 'Neutral' : 'Passive';
}
