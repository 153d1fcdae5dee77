/** A day as the calendar names it where the player is: "2026-12-24". */
export function dayOf(time: Date): string {
  const twoDigits = (value: number) => String(value).padStart(2, '0');
  return `${time.getFullYear()}-${twoDigits(time.getMonth() + 1)}-${twoDigits(time.getDate())}`;
}

/** Free of time zones, in which a day may have 23 hours. */
export function addDays(day: string, days: number): string {
  const date = new Date(`${day}T00:00:00Z`);
  date.setUTCDate(date.getUTCDate() + days);
  return date.toISOString().slice(0, 10);
}

/** So many days up to the last one, oldest first. */
export const daysUpTo = (last: string, count: number) =>
  Array.from({ length: count }, (_, place) => addDays(last, place + 1 - count));

/** "2026-12" of each, the latest first. */
export const monthsOf = (days: readonly string[]) => [...new Set(days.map(day => day.slice(0, 7)))].reverse();

/** "Thursday, December 24" */
export const longDayLabel = (day: string) =>
  new Date(`${day}T00:00:00`).toLocaleDateString(undefined, { weekday: 'long', month: 'long', day: 'numeric' });
