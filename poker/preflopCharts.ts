import { fillText } from '../words/fillText';
import chartScenarioTexts from './data/chartScenarioTexts.json';
import { RANGE_PRESETS } from './rangePresets';
import { type ClassWeights, rangeTextToWeights } from './rangeText';

/** What a player did before the flop: "FLAT_VS_OPEN" called an open. */
export type ChartScenario = keyof typeof chartScenarioTexts;
export type ChartSeat = (typeof CHART_SEATS)[number];

/** In the order of play before the flop. */
export const CHART_SEATS = ['UTG', 'MP', 'CO', 'BTN', 'SB', 'BB'] as const;

/** What all charts are made for. */
export const CHART_SETTING = { players: 6, gameType: 'cash', stackBb: 100 } as const;

const LABELS: Partial<Record<ChartScenario, (seat: string, versus: string) => string>> = {
  RFI: seat => seat,
  FLAT_VS_OPEN: (seat, versus) => `${seat} - Flat vs ${versus}`,
  '3BET_VS_OPEN': (seat, versus) => `${seat} - 3Bet ${versus}`,
  FLAT_VS_3BET: (seat, versus) => `${seat} - Flat ${versus} 3bet`,
  '4BET_VS_3BET': (seat, versus) => `${seat} - 4bet ${versus}`,
  FLAT_VS_4BET: (seat, versus) => `${seat} - Flat ${versus} 4bet`,
};

// "UTG - 4bet MP/CO" is the chart for both.
const RANGES = new Map(
  RANGE_PRESETS.flatMap(({ label, range }) => {
    const [start = '', ...others] = label.split('/');
    return [start, ...others.map(other => start.replace(/\w+$/, other))].map(name => [name, range] as const);
  }),
);

/** How often each starting hand is played so. Null for a line without a chart. */
export function lineWeights(
  scenario: ChartScenario,
  seat: ChartSeat,
  versus: ChartSeat | null = null,
): ClassWeights | null {
  const range = RANGES.get(LABELS[scenario]?.(seat, versus ?? '') ?? '');
  return range === undefined ? null : rangeTextToWeights(range);
}

/** "BB call vs BTN open". Stored solves may name charts that are no longer there. */
export function chartLine(scenario: string, seat: string, versus: string | null): string {
  const text = (chartScenarioTexts as Partial<Record<string, string>>)[scenario];
  if (!text) return `${seat} ${scenario.toLowerCase().replaceAll('_', ' ')}`;
  return fillText(versus === null ? text.split(' vs ')[0]! : text, { seat, vs: versus });
}
