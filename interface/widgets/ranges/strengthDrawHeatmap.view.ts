import { sumOf } from '../../../figures/sums';
import type { DecisionAction, DecisionArchetype, DecisionCategory } from '../../../study/decisionSnapshot';

export const STRENGTHS = [
  'Straight+',
  'Trips',
  'Two Pair',
  'Overpair',
  'Top Pair',
  'Middle Pair',
  'Weak Pair',
  'High Card',
] as const;
export const DRAWS = ['None', 'BDFD', 'Gutshot', 'OESD', 'FD', 'Combo'] as const;
type Strength = (typeof STRENGTHS)[number];
type Draw = (typeof DRAWS)[number];

export type HeatmapCell = { percent: number; topAction: DecisionAction | null; examples: string[]; level: number };

const TIER_ROWS: ReadonlyMap<string, Strength> = new Map([
  ['Straight', 'Straight+'],
  ['Flush', 'Straight+'],
  ['FullHouse', 'Straight+'],
  ['Quads', 'Straight+'],
  ['StraightFlush', 'Straight+'],
  ['Trips', 'Trips'],
  ['TwoPair', 'Two Pair'],
]);
const PAIR_ROWS: ReadonlyMap<string, Strength> = new Map([
  ['OverPair', 'Overpair'],
  ['TopPair', 'Top Pair'],
  ['MiddlePair', 'Middle Pair'],
]);
const FLAG_COLUMNS: ReadonlyMap<string, Draw> = new Map([
  ['FD', 'FD'],
  ['FLUSH_DRAW', 'FD'],
  ['OESD', 'OESD'],
  ['OPEN_ENDED', 'OESD'],
  ['GUTSHOT', 'Gutshot'],
  ['GUT_SHOT', 'Gutshot'],
  ['BDFD', 'BDFD'],
  ['BACKDOOR_FLUSH', 'BDFD'],
  ['BACKDOOR_FD', 'BDFD'],
]);

function strengthOf({ madeTier, pairSubtype }: DecisionArchetype): Strength {
  const isPair = madeTier === 'Pair' || (!madeTier && pairSubtype);
  if (isPair) return PAIR_ROWS.get(pairSubtype ?? '') ?? 'Weak Pair';
  return TIER_ROWS.get(madeTier ?? '') ?? 'High Card';
}

function drawOf({ drawFlags = [] }: DecisionArchetype): Draw {
  if (drawFlags.includes('COMBO_DRAW')) return 'Combo';
  return drawFlags.map(flag => FLAG_COLUMNS.get(flag)).find(Boolean) ?? 'None';
}

// The least part of the fullest cell that each level takes.
const LEVEL_STARTS = [0, 0.1, 0.25, 0.45, 0.65, 0.85];

/** Where the hands of a range lie, between made hands and draws. */
export function strengthDrawHeatmap(categories: DecisionCategory[]) {
  const held = categories.filter(({ archetype }) => archetype);
  const cells = STRENGTHS.map(strength =>
    DRAWS.map((draw): Omit<HeatmapCell, 'level'> => {
      const inside = held.filter(({ archetype }) => strengthOf(archetype!) === strength && drawOf(archetype!) === draw);
      return {
        percent: sumOf(inside, ({ percentOfRange = 0 }) => percentOfRange),
        topAction: inside.flatMap(({ strategyActions = [] }) => strategyActions.slice(0, 1))[0] ?? null,
        examples: inside.flatMap(({ displayName, name }) => displayName ?? name ?? []).slice(0, 3),
      };
    }),
  );
  const maximum = Math.max(1, ...cells.flat().map(({ percent }) => percent));
  const levelOf = (percent: number) =>
    percent > 0 ? LEVEL_STARTS.findLastIndex(start => percent / maximum >= start) + 1 : 0;
  return {
    maximum,
    rows: cells.map(row => row.map((cell): HeatmapCell => ({ ...cell, level: levelOf(cell.percent) }))),
  };
}
