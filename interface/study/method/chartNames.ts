import type { SolverRef } from '../../solves/solves';
import scenarioTexts from './data/chartScenarioTexts.json';

type RangeChart = Partial<SolverRef['rangeCharts']['oop']>;

/** "BB call vs BTN open". Null for a chart that doesn't tell. */
export function chartScenarioLabel({ scenario, seat, versus }: RangeChart): string | null {
  if (!scenario || !seat) return null;
  const known: string | undefined = (scenarioTexts as Partial<Record<string, string>>)[scenario];
  const text = known ?? `{seat} ${scenario.toLowerCase().replaceAll('_', ' ')}`;
  const phrase = known && !versus ? text.split(' vs ')[0]! : text;
  return phrase.replace('{seat}', seat.toUpperCase()).replace('{vs}', versus?.toUpperCase() ?? '');
}

const GAMES: ReadonlyMap<string | undefined, string> = new Map([
  ['mtt', 'tournament'],
  ['cash', 'cash'],
]);

/** "6-max cash chart, 100bb" */
export function chartLabel(chart: RangeChart | undefined): string | null {
  if (!chart) return null;
  const { players, game_type, stack_bb } = chart;
  const words = [players && `${players}-max`, GAMES.get(game_type), 'chart'].filter(Boolean).join(' ');
  return stack_bb ? `${words}, ${stack_bb}bb` : words;
}
