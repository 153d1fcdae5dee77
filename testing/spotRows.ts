import spotTypes from '../classification/data/spotTypes.json';
import { VOV_ACTION } from '../classification/dimensions';
import type { SpotStreet } from '../classification/spotIds';
import { sumOf } from '../figures/sums';
import type { AtTables } from '../insights/findings/difference';
import type { OpponentRows } from '../insights/opponents/opponentRows';
import type { PositionSlice, SpotRow } from '../insights/patternsContext';

type Counts = Partial<Record<keyof typeof VOV_ACTION, number>>;

/** What a player did in a spot, counted: `spotRow(22, { FOLD: 30, CALL: 10 })`. */
export function spotRow(spotTypeId: number, counts: Counts, positionSlices?: PositionSlice[]): SpotRow {
  const { display_name, street } = spotTypes.find(({ id }) => id === spotTypeId)!;
  const taken = Object.entries(counts) as [keyof typeof VOV_ACTION, number][];
  const opps = sumOf(taken, ([, count]) => count);
  return {
    spotTypeId,
    displayName: display_name,
    street: street as SpotStreet,
    opps,
    avgResultBbX100: 0,
    actions: taken.map(([actionLabel, count]) => ({
      actionLabel,
      actionId: VOV_ACTION[actionLabel],
      count,
      pct: (count * 100) / opps,
    })),
    ...(positionSlices && { positionSlices }),
  };
}

/** One side of a spot. The rates that are not given are 0. */
export const side = (
  sides: { isIP?: boolean; hasInitiative?: boolean },
  opps: number,
  rates: Partial<PositionSlice>,
): PositionSlice => ({
  isIP: false,
  hasInitiative: false,
  opps,
  foldPct: 0,
  checkPct: 0,
  callPct: 0,
  betPct: 0,
  raisePct: 0,
  betRaisePct: 0,
  ...sides,
  ...rates,
});

/** What he and the others did at one kind of table. What is left out happened to nobody. */
export const besideOthers = (own: Partial<OpponentRows>, others: Partial<OpponentRows>): AtTables[] => [
  {
    own: { spots: [], streetAggression: [], ...own },
    others: Array.from({ length: 20 }, () => ({ spots: [], streetAggression: [], ...others })),
  },
];

/** Others who do each thing as often: whoever has a habit differs from them. */
export const evenly = (spots: SpotRow[]): SpotRow[] =>
  spots.map(({ spotTypeId, positionSlices }) =>
    spotRow(
      spotTypeId,
      { FOLD: 300, CHECK: 300, CALL: 300, BET: 300, RAISE: 300 },
      positionSlices?.map(slice => side(slice, 600, { foldPct: 30, callPct: 30, checkPct: 30, betRaisePct: 30 })),
    ),
  );
