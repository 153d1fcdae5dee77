import { roundTo } from '../../figures/rounding';
import { type ChartScenario, type ChartSeat, lineWeights } from '../../poker/preflopCharts';
import type { ClassWeights } from '../../poker/rangeText';
import { handGridNames } from '../../poker/startingHands';

/** Decisions that have charts, by the number of raises before: nobody has raised, he faces an open, a 3-bet, a 4-bet. */
export const CHART_FAMILIES = ['rfi', 'open', '3bet', '4bet'] as const;
export type ChartFamily = (typeof CHART_FAMILIES)[number];

/** A decision before the flop, in the seats of the charts. `versus` is whose raise he answers. */
export type ChartSpot = { family: ChartFamily; seat: ChartSeat; versus: ChartSeat | null };
export type ChartPlay = 'raise' | 'call';
export type ChartName = { scenario: ChartScenario; seat: ChartSeat; versus: ChartSeat | null };

/** `reach` is how much of a starting hand comes to the decision. What that part does adds up to 1. */
export type HandPlay = { reach: number; raise: number; call: number; fold: number };

/** What the charts do at one decision with each of the 169 starting hands. */
export type ChartReading = {
  spot: ChartSpot;
  /** The charts that say so. A play that is no choice there has none. */
  charts: { raise: ChartName; call?: ChartName };
  hands: Record<string, HandPlay>;
};

const SCENARIOS: Record<ChartFamily, Partial<Record<ChartPlay, ChartScenario>>> = {
  rfi: { raise: 'RFI' },
  open: { raise: '3BET_VS_OPEN', call: 'FLAT_VS_OPEN' },
  '3bet': { raise: '4BET_VS_3BET', call: 'FLAT_VS_3BET' },
  '4bet': { raise: '5BET_SHOVE', call: 'FLAT_VS_4BET' },
};
/** Who faces a 3-bet has opened himself, and who faces a 4-bet has 3-bet. */
const RAISED_BEFORE: Partial<Record<ChartFamily, ChartFamily>> = { '3bet': 'rfi', '4bet': 'open' };
/** They only raise or fold against an open. */
const NEVER_CALL_OPENS: readonly ChartSeat[] = ['MP', 'CO', 'SB'];
/** No chart has the raise after a 4-bet. What these don't call they raise. */
export const RAISED_AGAIN: readonly string[] = ['AA', 'KK', 'QQ', 'AKs', 'AKo'];

/**
 * The one reading of the charts. Where two of them want the same hand, the raise comes first and the call takes what is left. But a
 * borrowed raise leaves to the decision's own chart what that one calls. Null where a chart is missing: what no chart places is no fold.
 */
export function readCharts(spot: ChartSpot): ChartReading | null {
  const name = `${spot.family} ${spot.seat} ${spot.versus}`;
  if (!known.has(name)) known.set(name, readAnew(spot));
  return known.get(name)!;
}
const known = new Map<string, ChartReading | null>();

function readAnew(spot: ChartSpot): ChartReading | null {
  const { family, seat } = spot;
  const call = chartOf('call', spot);
  const raise = family === '4bet' ? call && raisedAgain(spot, call) : chartOf('raise', spot);
  const neverCalls = family === 'rfi' || (family === 'open' && NEVER_CALL_OPENS.includes(seat));
  const before = RAISED_BEFORE[family];
  const prior = before ? readCharts({ family: before, seat, versus: before === 'rfi' ? null : spot.versus }) : null;
  if (!raise || (!call && !neverCalls) || (before && !prior)) return null;

  const charts = { raise: raise.name, ...(call && { call: call.name }) };
  const isRaiseBorrowed = borrowedPlay({ spot, charts }) === 'raise';
  const hands = handGridNames.map((handClass): [string, HandPlay] => {
    const called = call?.weights[handClass] ?? 0;
    const raises = Math.min(raise.weights[handClass] ?? 0, isRaiseBorrowed ? roundTo(1 - called, 4) : 1);
    const calls = Math.min(called, roundTo(1 - raises, 4));
    const { reach, raise: raisedBefore } = prior?.hands[handClass] ?? { reach: 1, raise: 1 };
    const fold = roundTo(1 - raises - calls, 4);
    return [handClass, { reach: roundTo(reach * raisedBefore, 4), raise: raises, call: calls, fold }];
  });
  return { spot, charts, hands: Object.fromEntries(hands) };
}

/** The play for which the chart of another decision has to serve. */
export const borrowedPlay = ({ spot, charts }: Pick<ChartReading, 'spot' | 'charts'>): ChartPlay | undefined =>
  (['raise', 'call'] as const).find(play => {
    const chart = charts[play];
    return chart && (chart.seat !== spot.seat || chart.versus !== spot.versus);
  });

type Chart = { name: ChartName; weights: ClassWeights };

function chartOf(play: ChartPlay, { family, seat, versus }: ChartSpot): Chart | null {
  const scenario = SCENARIOS[family][play];
  if (!scenario) return null;
  const own = lineWeights(scenario, seat, versus);
  if (own) return { name: { scenario, seat, versus }, weights: own };
  // Between the blinds some charts are missing. Those of an open on the button are the nearest.
  const [opener, other] = family === '3bet' ? [seat, versus] : [versus, seat];
  if (opener !== 'SB' || other !== 'BB') return null;
  const name: ChartName = { scenario, ...(family === '3bet' ? { seat: 'BTN', versus } : { seat, versus: 'BTN' }) };
  const weights = lineWeights(name.scenario, name.seat, name.versus);
  return weights && { name, weights };
}

const raisedAgain = ({ seat, versus }: ChartSpot, call: Chart): Chart => ({
  name: { scenario: '5BET_SHOVE', seat, versus },
  weights: Object.fromEntries(RAISED_AGAIN.map(handClass => [handClass, 1 - (call.weights[handClass] ?? 0)])),
});

/** Those who play a hand so, as parts of all that can be dealt. */
export const rangeOf = ({ hands }: ChartReading, play: ChartPlay): ClassWeights =>
  Object.fromEntries(
    Object.entries(hands).flatMap(([handClass, cell]) =>
      cell[play] * cell.reach > 0 ? [[handClass, roundTo(cell[play] * cell.reach, 4)]] : [],
    ),
  );

/**
 * Whose charts tell what somebody has who has played so. Who calls an open though the charts never do from his seat has the button's
 * calls: they are the nearest. Null for a play that no chart has.
 */
export function spotAfter(spot: ChartSpot, play: ChartPlay): ChartSpot | null {
  const isUnusualCall = play === 'call' && spot.family === 'open' && NEVER_CALL_OPENS.includes(spot.seat);
  const versus = spot.versus === 'BTN' ? 'CO' : spot.versus;
  if (!SCENARIOS[spot.family][play]) return null;
  return isUnusualCall ? { ...spot, seat: 'BTN', versus } : spot;
}

/** The decision at which somebody plays so. */
export const familyOf = (scenario: ChartScenario): ChartFamily | undefined =>
  CHART_FAMILIES.find(family => Object.values(SCENARIOS[family]).includes(scenario));

/** The range of a line that is named like a chart. */
export function rangeOfLine({ scenario, seat, versus }: ChartName): ClassWeights | null {
  const family = familyOf(scenario);
  const reading = family ? readCharts({ family, seat, versus: family === 'rfi' ? null : versus }) : null;
  return reading && rangeOf(reading, scenario === SCENARIOS[reading.spot.family].raise ? 'raise' : 'call');
}

/** How much of all that can be dealt a range has, from 0 to 1. */
export const shareOfDeals = (range: ClassWeights): number =>
  Object.entries(range).reduce((sum, [handClass, weight]) => sum + weight * combosOf(handClass), 0) / 1326;
/** In so many ways a starting hand is dealt. */
const combosOf = (handClass: string) => (handClass.length === 2 ? 6 : handClass.endsWith('s') ? 4 : 12);
