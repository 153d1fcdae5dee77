/**
 * Turns a timestamp into a short age, counted in full spans of 24 hours rather than calendar days,
 * so 23 hours ago is still Today.
 */
const DAY_MS = 86_400_000;
const SHORT_DATE = new Intl.DateTimeFormat('en-US', { month: 'short', day: 'numeric' });

/** "Today", "Yday", "3d", "Mar 5" */
export function formatHandAge(timestamp: string | null, nowMs: number): string {
  const playedMs = timestamp ? Date.parse(timestamp) : Number.NaN;
  if (Number.isNaN(playedMs)) return '—';
  const days = Math.max(0, Math.floor((nowMs - playedMs) / DAY_MS));
  if (days >= 7) return SHORT_DATE.format(playedMs);
  return ['Today', 'Yday'][days] ?? `${days}d`;
}
