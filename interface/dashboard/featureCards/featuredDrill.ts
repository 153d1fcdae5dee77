/*
 * Picks the drill of the day from the date alone, without storing anything.
 */
import { DRILL_CONCEPTS } from '../../../drills/concepts';

/** One concept for all players, from midnight to midnight in UTC. */
export function featuredDrill(now: Date, isReturning: boolean) {
  // Sorted by slug, so the order of the source list does not matter.
  const candidates = [...DRILL_CONCEPTS]
    .filter(([, { category, hidden, comingSoon }]) => category !== 'meta' && !hidden && !comingSoon)
    .filter(([, { fullHandOnly }]) => !fullHandOnly)
    .sort(([a], [b]) => a.localeCompare(b, 'en'));
  // 24 December 2026 becomes 20261224; with 20 candidates that is place 4.
  const day = Number(now.toISOString().slice(0, 10).replaceAll('-', ''));
  const [concept, { name, icon }] = candidates[day % candidates.length]!;
  const reason = isReturning
    ? "Today's featured spot — fresh reps to keep the streak alive."
    : "Today's featured spot — a clean place to warm up.";
  return { concept, title: name, icon, reason };
}
