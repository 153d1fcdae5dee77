/** "0:07" */
export function formatElapsedClock(ms: number): string {
  // A start later than now counts as 0, never negative.
  const seconds = Math.max(0, Math.floor(ms / 1000));
  return `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;
}
