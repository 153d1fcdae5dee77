import type { HandRecord, ScriptAction } from '../handHistory/handRecord';
import { seatName } from '../handHistory/positions';
import { type ChartScenario, type ChartSeat, chartWeights } from '../poker/preflopCharts';
import type { ClassWeights } from '../poker/rangeText';
import { liveCombosOfClass } from '../poker/startingHands';
import { chartSeats } from './seatCharts';

/** What the charts let somebody do before the flop, each play with its hands. He folds the rest. */
export type PreflopPlays = {
  /** As the table calls him, also where the charts have another name. */
  seat: string;
  /** Whose raise he answers. */
  versus: string | null;
  plays: { play: PreflopPlay; weights: ClassWeights }[];
};
export type PreflopPlay = 'raise' | 'call' | '3-bet' | '4-bet';

/** Decisions that have charts, by the number of raises before: nobody has raised, he faces an open, a 3-bet, a 4-bet. */
export const CHART_FAMILIES = ['rfi', 'open', '3bet', '4bet'] as const;
export type ChartFamily = (typeof CHART_FAMILIES)[number];

/** Who faces a 3-bet has opened himself, and who faces a 4-bet has 3-bet. */
const CHOICES: Record<ChartFamily, [play: PreflopPlay, scenario: ChartScenario][]> = {
  rfi: [['raise', 'RFI']],
  open: [
    ['call', 'FLAT_VS_OPEN'],
    ['3-bet', '3BET_VS_OPEN'],
  ],
  '3bet': [
    ['call', 'FLAT_VS_3BET'],
    ['4-bet', '4BET_VS_3BET'],
  ],
  '4bet': [['call', 'FLAT_VS_4BET']],
};

/** What can be played there, with its chart where there is one. */
export const chartPlays = (family: ChartFamily, seat: ChartSeat, versus: ChartSeat) =>
  CHOICES[family].map(([play, scenario]) => ({
    play,
    scenario,
    weights: chartWeights(scenario, seat, family === 'rfi' ? null : versus),
  }));

/** At an action before the flop, for whoever takes it. Null for a line without charts. */
export function preflopPlaysAt(hand: HandRecord, actionIndex: number): PreflopPlays | null {
  const { playerIndex } = hand.actionScript[actionIndex] as ScriptAction;
  const before = hand.actionScript
    .slice(0, actionIndex)
    .filter((entry): entry is ScriptAction => !entry.isNewStreet && entry.street === 'preflop');
  if (before.some(({ action }) => action.type === 'call')) return null;
  const raisers = before.filter(({ action }) => action.type === 'raise').map(raise => raise.playerIndex);
  return preflopPlaysOf(hand, raisers, playerIndex);
}

/** For a player who comes to act after these raises. */
export function preflopPlaysOf(hand: HandRecord, raisers: readonly number[], player: number): PreflopPlays | null {
  const family = CHART_FAMILIES[raisers.length];
  const others = new Set(raisers.filter(raiser => raiser !== player));
  const hasOwnRaises = raisers.filter(raiser => raiser === player).length === Math.floor(raisers.length / 2);
  if (!family || !hasOwnRaises || others.size > 1) return null;

  const [raiser] = others;
  const isOpener = raisers.length % 2 === 0;
  // Whoever opens needs no opponent: the big blind stands for all who are left.
  const seats = chartSeats(hand, isOpener ? player : raiser!, isOpener ? (raiser ?? 1) : player);
  const [own, versus] = isOpener ? [seats.opener, seats.other] : [seats.other, seats.opener];
  const plays = chartPlays(family, own, versus).flatMap(({ play, weights }) => (weights ? [{ play, weights }] : []));
  const nameOf = (index: number) => seatName(hand.playerChips[index]!.pos);
  return plays.length === 0
    ? null
    : { seat: nameOf(player), versus: raiser === undefined ? null : nameOf(raiser), plays };
}

/** How often one hand is played in each way, in percent, the most frequent first. */
export function preflopMix({ plays }: PreflopPlays, handClass: string): { play: string; percent: number }[] {
  const chosen = plays.map(({ play, weights }) => ({ play, percent: Math.round((weights[handClass] ?? 0) * 100) }));
  const folded = Math.max(0, 100 - chosen.reduce((sum, { percent }) => sum + percent, 0));
  return [...chosen, { play: 'fold', percent: folded }]
    .filter(({ percent }) => percent > 0)
    .sort((a, b) => b.percent - a.percent);
}

/** How much of all that can be dealt a range has, from 0 to 1. */
export const shareOfDeals = (range: ClassWeights): number =>
  Object.entries(range).reduce(
    (sum, [handClass, weight]) => sum + weight * liveCombosOfClass(handClass, []).length,
    0,
  ) / 1326;
