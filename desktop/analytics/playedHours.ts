import type { PlayedHour } from '../../insights/sessions/archive/schedule';
import type { HandsBetween } from './queries/countedHands';

const MINUTE_MS = 60_000;
const HOUR_MS = 60 * MINUTE_MS;

/**
 * The hands of each hour in which the player was at the table, by the clock of this computer. A clock is asked once for an
 * hour, not for each hand, and the way leads from one played hour to the next.
 */
export function readPlayedHours(sumHandsBetween: (from: string, to: string) => HandsBetween): PlayedHour[] {
  const hours: PlayedHour[] = [];
  let { next } = sumHandsBetween('', '');
  while (next !== null) {
    const time = new Date(next);
    const end = Number.isNaN(time.getTime()) ? '' : endOfHour(time);
    // A text that is no time, or none as we write them, belongs to no hour.
    if (end <= next) {
      next = sumHandsBetween(next, `${next}\0`).next;
      continue;
    }
    const { next: following, ...results } = sumHandsBetween(next, end);
    hours.push({ hour: time.getHours(), weekday: time.getDay(), ...results });
    next = following;
  }
  return hours;
}

/** Where the player lives, a full hour may fall between two of the world's clock. */
function endOfHour(time: Date): string {
  const localMs = time.getTime() - time.getTimezoneOffset() * MINUTE_MS;
  const leftMs = HOUR_MS - (((localMs % HOUR_MS) + HOUR_MS) % HOUR_MS);
  return new Date(time.getTime() + leftMs).toISOString();
}
