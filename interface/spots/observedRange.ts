import type { HeroRangeRow } from '../../bridge/requests';
import { sumOf } from '../../figures/sums';
import { type DecisionSpot, lineActions, SPOT_ACTION_FILTERS } from '../../insights/spots/decisionSpots';
import { liveCombosOfClass } from '../../poker/startingHands';

/**
 * How strongly each hand shines, for each of its combos: those with which he took the line. When he never did, those of another
 * action, which is named.
 */
export function observedRange(rows: HeroRangeRow[], spot: DecisionSpot) {
  const line = lineActions(spot);
  const taken = SPOT_ACTION_FILTERS.filter(({ key }) => rows.some(row => row[key] > 0));
  const shown = line.some(action => taken.includes(action)) ? line : taken.slice(0, 1);
  const seen = rows
    .map(row => ({ hand: row.handLabel, count: sumOf(shown, ({ key }) => row[key]) }))
    .filter(({ count }) => count > 0)
    .map(cell => ({ ...cell, perCombo: cell.count / comboCount(cell.hand) }));
  const most = Math.max(...seen.map(({ perCombo }) => perCombo));
  const cells = new Map(
    seen.map(({ hand, count, perCombo }) => [hand, { count, opacity: 0.15 + (0.85 * perCombo) / most }]),
  );
  return { otherAction: shown === line ? null : shown[0]?.label, cells };
}

const comboCount = (handClass: string) => liveCombosOfClass(handClass, []).length;
