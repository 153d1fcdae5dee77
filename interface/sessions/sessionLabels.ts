import type { SessionRow } from '../../bridge/rows';
import { isTournamentGame } from '../../handHistory/countedPlay';
import { toEpochMs } from './sessionFormats';

type Time = string | number | null | undefined;

export const isTournament = (session: Pick<SessionRow, 'game_type'>) => isTournamentGame(session.game_type);

/** One imported file that the player keeps together instead of splitting it into nights. */
export const isCollectionSession = (session: Pick<SessionRow, 'is_collection'>) => session.is_collection === 1;

type Stakes = Pick<SessionRow, 'is_collection' | 'stakes' | 'collection_stakes'> & Played;
type Played = { stakes: string | null; currency?: string | null };

/** The stakes of a collection with several, for the place where "Mixed" is explained: "0.05/0.1 · 0.1/0.25". */
export const collectionStakesTitle = (session: Stakes) =>
  isCollectionSession(session) && session.collection_stakes?.includes(',')
    ? session.collection_stakes.split(',').join(' · ')
    : null;

export const sessionStakesLabel = (session: Stakes) =>
  collectionStakesTitle(session) ? 'Mixed' : stakesLabel(session);

/** "0.5/1". What is played for stands behind it where that has no sign of its own: "5/10 RSD", "50/100 play". */
export const stakesLabel = ({ stakes, currency }: Played) =>
  stakes && currency && /^\p{L}/u.test(currency) ? `${stakes} ${currency}` : stakes || null;

// Made once: making one takes longer than all else in a row of a list.
const day = new Intl.DateTimeFormat('en-US', { month: 'short', day: 'numeric' });
const clock = new Intl.DateTimeFormat('en-US', { hour: 'numeric', minute: '2-digit' });

/** "Feb 3" */
export const formatDay = (timeMs: number) => day.format(timeMs);
/** "9:05 PM" */
export const formatClock = (timeMs: number) => clock.format(timeMs);

/** "Feb 3", "Feb 3 – 9" or "Jan 30 – Feb 2", on wish with the year of the end. Null unless both times are known. */
export function formatDateRange(start: Time, end: Time, { withYear = false } = {}): string | null {
  const [startMs, endMs] = [toEpochMs(start), toEpochMs(end)];
  if (startMs === null || endMs === null) return null;
  const [from, to] = [new Date(startMs), new Date(endMs)];
  const [firstDay, lastDay] = [formatDay(startMs), formatDay(endMs)];
  const isSameMonth = from.getMonth() === to.getMonth() && from.getFullYear() === to.getFullYear();
  const isSameDay = isSameMonth && from.getDate() === to.getDate();
  const range = isSameDay ? firstDay : `${firstDay} – ${isSameMonth ? to.getDate() : lastDay}`;
  return withYear ? `${range}, ${to.getFullYear()}` : range;
}
