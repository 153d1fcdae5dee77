import type { DrillResult } from '../../bridge/service';
import { sumOf } from '../../figures/sums';
import type { Period, ResultCount } from './drillStorage';

export const DAY_MS = 24 * 3600_000;

/** The named time zone, or that of this computer. */
export function timeZoneOr(name: string | null): string {
  const own = Intl.DateTimeFormat().resolvedOptions().timeZone;
  try {
    return Intl.DateTimeFormat('en', { timeZone: name || own }).resolvedOptions().timeZone;
  } catch {
    return own;
  }
}

/** "2026-12-24", as the calendar of this time zone says it. */
export const dayOf = (atMs: number, timeZone: string) => localTime(atMs, timeZone).toISOString().slice(0, 10);

/** From midnight to midnight, which can be 23 or 25 hours. */
export const periodOf = (day: string, timeZone: string): Period => ({
  fromMs: midnight(day, timeZone),
  untilMs: midnight(dayAfter(day), timeZone),
});

export const dayAfter = (day: string) => new Date(Date.parse(day) + DAY_MS).toISOString().slice(0, 10);

/** Null for anything but a day or a month that there is. */
export function readDate(text: string | null, form: 'day' | 'month'): string | null {
  const day = form === 'day' ? text : `${text}-01`;
  const isDay = /^\d{4}-\d\d-\d\d$/.test(day ?? '') && new Date(`${day}T00:00Z`).toJSON()?.startsWith(day!);
  return isDay ? text : null;
}

function midnight(day: string, timeZone: string): number {
  const utcMs = Date.parse(day);
  const offsetAt = (atMs: number) => localTime(atMs, timeZone).getTime() - atMs;
  // The clock may have been changed between that midnight and the one in Greenwich.
  return utcMs - offsetAt(utcMs - offsetAt(utcMs));
}

const clocks = new Map<string, Intl.DateTimeFormat>();

/** What the clocks show there, written as if it were UTC. */
function localTime(atMs: number, timeZone: string): Date {
  const clock =
    clocks.get(timeZone) ?? new Intl.DateTimeFormat('sv', { timeZone, dateStyle: 'short', timeStyle: 'medium' });
  clocks.set(timeZone, clock);
  return new Date(`${clock.format(atMs).replace(' ', 'T')}Z`);
}

/** What an acceptable answer counts for. */
const ACCEPTABLE_SHARE = 0.5;

/** The most practised first. */
export const conceptTotals = (counts: readonly ResultCount[]) =>
  [...new Set(counts.map(({ concept }) => concept))]
    .map(concept => {
      const totals = totalsOf(counts.filter(row => row.concept === concept));
      return { ...totals, concept, accuracy: totals.accuracy! };
    })
    .sort((a, b) => b.spots - a.spots);

/** `accuracy` is a fraction. Null without answers. */
export function totalsOf(counts: readonly ResultCount[]) {
  const countOf = (result: DrillResult) => sumOf(counts, row => (row.result === result ? row.count : 0));
  const [correct, acceptable, incorrect] = [countOf('correct'), countOf('acceptable'), countOf('incorrect')];
  const spots = correct + acceptable + incorrect;
  const accuracy = spots === 0 ? null : (correct + ACCEPTABLE_SHARE * acceptable) / spots;
  return { spots, correct, acceptable, incorrect, accuracy };
}
