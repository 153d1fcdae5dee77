import type { VillainRangeRow } from '../../../bridge/requests';

export const RANGE_ACTION_FILTERS = [
  { value: 'rfi', label: 'RFI' },
  { value: 'threeBet', label: '3-Bet' },
  { value: 'coldCall', label: 'Cold Call' },
  { value: 'limp', label: 'Limp' },
] as const;
export type RangeAction = (typeof RANGE_ACTION_FILTERS)[number]['value'];

export const availableActions = (rows: VillainRangeRow[]) =>
  RANGE_ACTION_FILTERS.filter(({ value }) => rows.some(row => row[value] > 0));

/** How strongly each hand shines: the one that was seen most stands for all of the light. */
export function rangeCellIntensity(rows: VillainRangeRow[], action: RangeAction) {
  const seen = rows.filter(row => row[action] > 0);
  const most = Math.max(...seen.map(row => row[action]));
  return new Map(seen.map(row => [row.handLabel, { opacity: 0.15 + (row[action] / most) * 0.85, count: row[action] }]));
}
