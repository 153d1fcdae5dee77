import { useCallback, useState } from 'react';
import type { DrillCalendarDay, DrillDay } from '../../bridge/service';
import { useLastKnown, useLoaded } from '../kit/latest';
import { apiClient } from '../service';
import { daysUpTo, monthsOf } from './calendarDays';

const SHOWN_DAYS = 30;

/** The days up to today with their numbers of spots, and the chosen day with its answers. */
export function useSpotDays(today: string, chosen: string) {
  const [attempt, setAttempt] = useState(0);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another attempt reads them again
  const calendar = useLoaded(useCallback(() => readCalendar(daysUpTo(today, SHOWN_DAYS)), [today, attempt]));
  // biome-ignore lint/correctness/useExhaustiveDependencies: another attempt reads it again
  const { data, loading, error } = useLoaded(useCallback(() => readDay(chosen), [chosen, attempt]));
  const known = useLastKnown(calendar.data);
  return {
    /** Days without an answer of the service are empty. */
    strip: daysUpTo(today, SHOWN_DAYS).map(
      (date): DrillCalendarDay => known?.get(date) ?? { date, spots: 0, correct: 0, accuracy: null },
    ),
    /** It stays until the next one is there, and is old meanwhile. */
    day: useLastKnown(data),
    isOld: loading,
    hasFailed: error !== null,
    retry: () => setAttempt(attempt + 1),
  };
}

async function readCalendar(days: string[]): Promise<Map<string, DrillCalendarDay>> {
  const answers = await Promise.all(
    monthsOf(days).map(month => apiClient.get('/v1/drill/history/calendar', { params: { month } })),
  );
  return new Map(answers.flatMap(({ data }) => data.days).map(day => [day.date, day]));
}

const timeZone = () => Intl.DateTimeFormat().resolvedOptions().timeZone;
const MOST_AT_ONCE = 200;

/** With all of its answers, also on a day with very many. */
async function readDay(date: string): Promise<DrillDay> {
  const read = async (offset: number) =>
    (await apiClient.get('/v1/drill/history', { params: { date, limit: MOST_AT_ONCE, offset, tz: timeZone() } })).data;
  const day = await read(0);
  const attempts = [...day.attempts];
  while (attempts.length < day.totalSpots) {
    const more = (await read(attempts.length)).attempts;
    if (more.length === 0) break;
    attempts.push(...more);
  }
  return { ...day, attempts };
}
