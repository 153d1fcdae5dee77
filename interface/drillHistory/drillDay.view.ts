import type { DrillDay, DrillTone } from '../../bridge/service';
import { countOf } from '../../words/forms';
import { attemptTone, conceptGroups, dayBrief } from './dayBrief.view';

export type ResultFilter = 'all' | DrillTone;

const FILTERS: { value: ResultFilter; label: string }[] = [
  { value: 'all', label: 'All' },
  { value: 'success', label: 'Correct' },
  { value: 'warning', label: 'In mix' },
  { value: 'danger', label: 'Off' },
];

/** A day on which something was drilled: what it was like as a whole, and the answers that pass the filter. */
export function drillDayView({ totalSpots, accuracy, attempts }: DrillDay, filter: ResultFilter) {
  const passing = (wanted: ResultFilter) =>
    attempts.filter(attempt => wanted === 'all' || attemptTone(attempt) === wanted);
  const groups = conceptGroups(passing(filter));
  const spots = countOf(totalSpots, 'spot');
  return {
    brief: dayBrief(attempts),
    pulse: attempts
      .toSorted((a, b) => a.createdAt - b.createdAt)
      .map(attempt => ({ id: attempt._id, tone: attemptTone(attempt) })),
    accuracy: accuracy === null ? null : `${Math.round(accuracy * 100)}%`,
    note: accuracy === null ? spots : `accuracy, the mix counts half · ${spots}`,
    filters: FILTERS.map(({ value, label }) => ({
      value,
      label,
      count: passing(value).length,
      isChosen: value === filter,
    })),
    groups,
    /** In the order in which the groups show them. */
    listed: groups.flatMap(group => group.attempts),
  };
}
