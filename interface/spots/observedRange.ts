import type { HeroRangeRow } from '../../bridge/requests';
import { SPOT_ACTION_FILTERS, type SpotActionKey } from '../../insights/spots/decisionSpots';
import { liveCombosOfClass } from '../../poker/startingHands';

/** How strongly each hand shines, for each of its combos. When the wanted action was never taken, another one is shown. */
export function observedRange(rows: HeroRangeRow[], wanted: SpotActionKey) {
  const isTaken = (key: SpotActionKey) => rows.some(row => row[key] > 0);
  const action = isTaken(wanted) ? wanted : (SPOT_ACTION_FILTERS.find(({ key }) => isTaken(key))?.key ?? wanted);
  const seen = rows
    .filter(row => row[action] > 0)
    .map(row => ({ hand: row.handLabel, count: row[action], perCombo: row[action] / comboCount(row.handLabel) }));
  const most = Math.max(...seen.map(({ perCombo }) => perCombo));
  const cells = new Map(
    seen.map(({ hand, count, perCombo }) => [hand, { count, opacity: 0.15 + (0.85 * perCombo) / most }]),
  );
  return { action, cells };
}

const comboCount = (handClass: string) => liveCombosOfClass(handClass, []).length;
