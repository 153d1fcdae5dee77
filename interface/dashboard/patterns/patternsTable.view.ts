import { countOf } from '../../../words/forms';
import { type PatternEntry, variedOrder } from '../../patterns';

const MOST_ROWS = 6;
/** So many rows are kept for patterns from practice, where there are any. */
const MOST_PRACTICE_ROWS = 2;

/** The few patterns that the dashboard has room for: not all of one street, and some of practice where real ones fill it. */
export function shownPatterns(entries: readonly PatternEntry[]): PatternEntry[] {
  const played = entries.filter(({ isPractice }) => !isPractice);
  const practised = entries.filter(({ isPractice }) => isPractice);
  if (played.length < MOST_ROWS) return varied([...played, ...practised], MOST_ROWS);
  const kept = practised.slice(0, MOST_PRACTICE_ROWS);
  return [...varied(played, MOST_ROWS - kept.length), ...kept];
}

const varied = (entries: readonly PatternEntry[], count: number) =>
  variedOrder(
    entries.map(entry => ({ entry, street: entry.pattern.street })),
    count,
  ).map(({ entry }) => entry);

/** "across 3 sessions". Nothing where nobody knows when the hands were played. */
export const sessionsText = (sessions: unknown) =>
  typeof sessions === 'number' && sessions > 0 ? `across ${countOf(sessions, 'session')}` : undefined;
