/*
 * Gives a player's range before the flop as a share for each hand. A tournament place that matches
 * the scenario, seats and stack is answered from its solved jam-or-fold game, and everything else
 * from the charts. Null, for missing input or a line without a chart, becomes a 404 at the
 * endpoint.
 */
import type { PlayerRange } from '../../bridge/service';
import { chartSeatOf, PREFLOP_PLACES } from '../../drills/preflopSpots';
import { CHART_SETTING, type ChartScenario, chartLine } from '../../poker/preflopCharts';
import { rangeOfLine } from '../../study/preflop/chartReading';
import type { Jams } from './jams';

/** What a player does before the flop with each hand: by the charts, or as the jam-or-fold game was solved. Null for neither. */
export async function preflopRange(query: URLSearchParams, jams: Jams): Promise<PlayerRange | null> {
  // A parameter of blanks alone counts as missing.
  const given = (name: string) => query.get(name)?.trim() || null;
  const [scenario, position, versus] = [given('scenario'), given('position'), given('versus')];
  if (!scenario || !position) return null;
  const named = { position, scenario, versus, label: chartLine(scenario, position, versus), matched: true as const };

  // All must match exactly. A missing stackBB turns into 0 here, and a missing versus is null like
  // the villain of a place without one.
  const jam = PREFLOP_PLACES.find(
    place =>
      place.gameType === 'mtt' &&
      place.scenario === scenario &&
      place.hero === position &&
      place.villain === versus &&
      place.stackBb === Number(given('stackBB')),
  );
  if (jam) {
    // Not null, since jams refuses only places that are not mtt.
    const { shares } = (await jams(jam))!;
    // Drops the traces that solving leaves: 0.004 goes, 0.3 stays.
    const rangeObject = Object.fromEntries(Object.entries(shares).filter(([, share]) => share > 0.005));
    const { stackBb } = jam;
    const { players } = CHART_SETTING;
    return { ...named, rangeObject, stackBB: stackBb, requestedStack: stackBb, gameType: 'mtt', players };
  }

  const weights = rangeOfLine({
    scenario: scenario as ChartScenario,
    seat: chartSeatOf(position),
    versus: versus === null ? null : chartSeatOf(versus),
  });
  const { stackBb, gameType, players } = CHART_SETTING;
  return weights && { ...named, rangeObject: weights, stackBB: stackBb, requestedStack: stackBb, gameType, players };
}
