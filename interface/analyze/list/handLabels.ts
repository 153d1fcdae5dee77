/*
 * Turns the raw values of a hand into the short labels, colours and bar heights of the list. The
 * labels for pot type, position and stack give null for a missing value, so that a caller can
 * leave them out. Scores pass through `scoreTone`, whose result is the key into `SCORE_COLORS`.
 */
import type { PotTypeKey } from '../../../handHistory/handRecord';
import { seatName } from '../../../handHistory/positions';
import { formatRelativeTime } from '../../sessions/sessionFormats';
import potTypeShortLabels from './potTypeShortLabels.json';

/**
 * `satisfies` makes the compiler ask for a label for each pot type other than the two excluded. A
 * type that isn't in the map has no label.
 */
const POT_TYPE_SHORT_LABELS = new Map(
  Object.entries(potTypeShortLabels satisfies Record<Exclude<PotTypeKey, 'walk' | 'aipf'>, string>),
);

export const potTypeShortLabel = (potType: string | null | undefined) =>
  POT_TYPE_SHORT_LABELS.get(potType?.toLowerCase() ?? '') ?? null;

/** "BTN", which some call "BU". */
export function positionLabel(position: string | null | undefined): string | null {
  return position ? seatName(position.toUpperCase()) : null;
}

/**
 * A stack of 0 counts as unknown, too. 99.6 gives "100bb".
 */
export const stackLabel = (stackBb: number | null | undefined) => (stackBb ? `${Math.round(stackBb)}bb` : null);

export const isTournamentText = (gameType: string | null | undefined) => /tourn|mtt/i.test(gameType ?? '');

export type ScoreTone = 'good' | 'fair' | 'poor';

/**
 * The bounds belong to the upper tone: 80 is good, 79.6 is fair, 60 is fair.
 */
export function scoreTone(score: number): ScoreTone {
  if (score >= 80) return 'good';
  return score >= 60 ? 'fair' : 'poor';
}

export const SCORE_COLORS: Record<ScoreTone, string> = { good: 'text-good', fair: 'text-caution', poor: 'text-accent' };

/**
 * Keeps a bar visible at a score of 0. The rest is spread over the other 88 percent: 0 gives 12,
 * 50 gives 56, 100 gives 100.
 */
const SCORE_BAR_FLOOR = 12;
/** In percent of the height of the strip. */
export const scoreBarHeight = (score: number) =>
  SCORE_BAR_FLOOR + (Math.max(0, Math.min(100, score)) / 100) * (100 - SCORE_BAR_FLOOR);

const MINUTE_MS = 60_000;
const DAY_MS = 24 * 60 * MINUTE_MS;

/** "Now", "12m", "3h", "2d", "Feb 3" */
export function formatAnalyzedAge(timeMs: number | null, nowMs: number): string {
  // Only whole minutes from 1 to 59 are told here; a missing time and all other ages go to
  // `formatRelativeTime`.
  const minutes = timeMs === null ? 0 : Math.floor((nowMs - timeMs) / MINUTE_MS);
  return minutes >= 1 && minutes < 60 ? `${minutes}m` : formatRelativeTime(timeMs, nowMs);
}

const weekday = new Intl.DateTimeFormat('en-US', { weekday: 'long' });
const monthAndDay = new Intl.DateTimeFormat('en-US', { month: 'long', day: 'numeric' });

/** "Today", "Yesterday", "Tuesday", "February 3". Counted in the player's own days, however long they are. */
export function dayGroupLabel(timeMs: number | null, nowMs = Date.now()): string {
  if (timeMs === null) return 'Earlier';
  // Both ends are midnights, but a day with a clock change has 23 or 25 hours. Rounding takes
  // 23/24 to 1, where cutting off would give 0.
  const days = Math.round((new Date(nowMs).setHours(0, 0, 0, 0) - new Date(timeMs).setHours(0, 0, 0, 0)) / DAY_MS);
  if (days <= 0) return 'Today';
  if (days === 1) return 'Yesterday';
  // Stops at 6 days, since a hand 7 days old would bear the name of today's weekday.
  return (days < 7 ? weekday : monthAndDay).format(timeMs);
}
