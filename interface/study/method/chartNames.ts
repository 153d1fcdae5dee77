/*
 * Puts a preflop chart into words: `chartScenarioLabel` tells who does what against whom,
 * `chartLabel` which chart it is. Fields may be missing, and are then left out or make the answer
 * null.
 */
import { chartLine } from '../../../poker/preflopCharts';
import type { SolverRef } from '../../../study/studyRecords';

type RangeChart = Partial<SolverRef['rangeCharts']['oop']>;

/** "BB call vs BTN open". Null for a chart that doesn't tell. */
export const chartScenarioLabel = ({ scenario, seat, versus }: RangeChart): string | null =>
  scenario && seat ? chartLine(scenario, seat.toUpperCase(), versus?.toUpperCase() || null) : null;

const GAMES: ReadonlyMap<string | undefined, string> = new Map([
  ['mtt', 'tournament'],
  ['cash', 'cash'],
]);

/** "6-max cash chart, 100bb" */
export function chartLabel(chart: RangeChart | undefined): string | null {
  if (!chart) return null;
  const { players, game_type, stack_bb } = chart;
  // Unknown games and missing player counts drop out, down to a bare "chart".
  const words = [players && `${players}-max`, GAMES.get(game_type), 'chart'].filter(Boolean).join(' ');
  return stack_bb ? `${words}, ${stack_bb}bb` : words;
}
