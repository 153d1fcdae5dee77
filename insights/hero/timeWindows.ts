/** How far back the hero looks at his own play. */
export const HERO_TIME_WINDOWS = [
  { label: 'Last 7 days', short: '7d', days: 7 },
  { label: 'Last 30 days', short: '30d', days: 30 },
  { label: 'All Time', short: 'All', days: null },
];
export const DEFAULT_TIME_WINDOW = 1;
export const ALL_TIME = 2;

/** From so many hands on it tells something that no leak was found. */
export const HANDS_FOR_LEAKS = 200;

/** Where so many days up to now begin, for sessions: at midnight, by the player's own clock. */
export const startOfDays = (days: number, nowMs: number) => {
  const start = new Date(nowMs);
  start.setHours(0, 0, 0, 0);
  return start.setDate(start.getDate() - days); // a day may have 23 or 25 hours
};

/** The start of the first day, in UTC. */
export function sinceDateOf(windowIndex: number, nowMs: number): string {
  const { days } = HERO_TIME_WINDOWS[windowIndex]!;
  if (days === null) return '2000-01-01T00:00:00.000Z';
  const start = new Date(nowMs);
  start.setUTCDate(start.getUTCDate() - days);
  return new Date(start.setUTCHours(0, 0, 0, 0)).toISOString();
}

/** How far so many decisions can be trusted. */
export function insightConfidenceTier(opps: number) {
  const tier = CONFIDENCE_TIERS.find(({ from }) => opps >= from)!;
  return { ...tier, tooltip: `${opps.toLocaleString()} opportunities — ${tier.sample}` };
}

const CONFIDENCE_TIERS = [
  { from: 100, label: 'Established', isVerified: true, sample: 'high confidence' },
  { from: 50, label: 'Likely Pattern', isVerified: false, sample: 'solid sample' },
  { from: 25, label: 'Emerging', isVerified: false, sample: 'pattern forming' },
  { from: Number.NEGATIVE_INFINITY, label: 'Early Signal', isVerified: false, sample: 'needs more data' },
];
