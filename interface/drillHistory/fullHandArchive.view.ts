/*
 * Turns past sessions into the figures of the archive, row by row and in total. A session may lack
 * its summary or parts of it, so figures fall back to another source or to null. Rows and totals
 * take the session score from the same scoreOf, which keeps them consistent.
 */
import type { PastDrillPlay } from '../../bridge/service';
import { DRILL_CONCEPTS, getConceptName } from '../../drills/concepts';
import { mean, sumOf } from '../../figures/sums';
import { scoreIfTelling } from '../drillPlay/grading/sessionScore';
import { dayOf } from './calendarDays';

const HOUR_MS = 3_600_000;
const GOOD_HAND_FROM = 75;

/** One line of the archive. Null figures are shown as a dash. */
export function archiveRowView(session: PastDrillPlay, nowMs: number) {
  const { accuracyBuckets: buckets, handsIndex: hands = [], review } = session.summary ?? {};
  // Drops hands without a score, while a score of 0 stays in.
  const scores = hands.flatMap(({ handScore }) => (Number.isFinite(handScore) ? handScore! : []));
  const matched = (buckets?.['matched-top'] ?? 0) + (buckets?.['matched-mix'] ?? 0);
  const good = scores.filter(score => score >= GOOD_HAND_FROM).length;
  // Decisions are preferred; a missing count or one of 0 falls back to scored hands. If there are
  // none of those either, accuracy is null instead of a division by 0.
  const [hits, of, unit] = buckets?.decisionCount
    ? [matched, buckets.decisionCount, 'decisions']
    : [good, scores.length, 'hands'];
  const [focus, ...others] = session.conceptIds;
  return {
    when: whenLabel(session.startedAt, nowMs),
    focus: focus ? getConceptName(focus) : 'Drill',
    category: DRILL_CONCEPTS.get(focus ?? '')?.category ?? ('meta' as const),
    moreConcepts: others.length,
    hands: session.totalHandsPlayed || session.totalHandIds.length || hands.length || null,
    accuracy: of > 0 ? { pct: Math.round((hits / of) * 100), hint: `${hits} of ${of} ${unit} matched` } : null,
    mistakes: scores.length > 0 ? sumOf(hands, ({ mistakeCount }) => mistakeCount) : null,
    isCostly: hands.some(({ maxSeverity }) => maxSeverity >= 3),
    handScore: scoreIfTelling(session.summary, scores.length > 0 ? Math.round(mean(scores)) : null),
    netBb: hands.length > 0 ? sumOf(hands, ({ profit }) => profit) : (review?.netEvBB ?? null),
    score: scoreOf(session),
  };
}

const scoreOf = ({ summary }: PastDrillPlay) => scoreIfTelling(summary, summary?.review?.sessionScore ?? null);

/** "Today", "Yesterday", "Tue" or "Dec 4", and the time of day. */
function whenLabel(startedAt: number, nowMs: number) {
  const start = new Date(startedAt);
  const ageHours = (nowMs - startedAt) / HOUR_MS;
  const time = start.toLocaleTimeString(undefined, { hour: 'numeric', minute: '2-digit', hour12: false });
  // Age alone isn't enough: a session from 22:00 seen at 09:00 is 11 hours old, yet from
  // yesterday.
  if (ageHours < 24 && dayOf(start) === dayOf(new Date(nowMs))) return { day: 'Today', time };
  if (ageHours < 48) return { day: 'Yesterday', time };
  const day: Intl.DateTimeFormatOptions = ageHours < 7 * 24 ? { weekday: 'short' } : { month: 'short', day: 'numeric' };
  return { day: start.toLocaleDateString(undefined, day), time };
}

/** What all listed sessions come to. */
export function archiveTotals(sessions: readonly PastDrillPlay[]) {
  // Sessions without a score vanish here, so they don't pull the average down. The checks for an
  // empty list below avoid a best score of -Infinity.
  const scores = sessions.flatMap(session => scoreOf(session) ?? []);
  return {
    sessions: sessions.length,
    hands: sumOf(sessions, ({ totalHandsPlayed, totalHandIds }) => totalHandsPlayed || totalHandIds.length),
    avgScore: scores.length > 0 ? Math.round(mean(scores)) : null,
    bestScore: scores.length > 0 ? Math.max(...scores) : null,
  };
}
