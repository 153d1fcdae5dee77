import { roundTo } from '../figures/rounding';
import { POSITIONS } from '../handHistory/positions';
import { CHART_SETTING, type ChartScenario, type ChartSeat, chartWeights } from '../poker/preflopCharts';
import type { ClassWeights } from '../poker/rangeText';
import { combosForHandClass, handGridNames } from '../poker/startingHands';
import { type ChartFamily, chartPlays } from './preflopPlays';
import { answerChart, chartSeatPair, openerWhoWas3Bet, seatChart, type TableSeat } from './seatCharts';
import { normalizePositionName } from './seatLabels';

/** Which decision before the flop is asked for, and who takes it. */
export type ChartDecisionRequest = {
  decision: ChartFamily;
  position: string;
  /** Whose raise he answers. */
  versus?: string;
  stackBB: number;
  gameType: string;
  /** At the table. */
  players?: number;
  /** What he has done there: the hands with which he goes on are wanted. */
  branch?: LineAction;
};
export type LineAction = 'raise' | 'jam' | 'call';

/** In the order in which charts show them. */
export const CHART_ACTIONS = ['raise', 'jam', 'call', 'fold', 'unknown'] as const;
export type ChartAction = (typeof CHART_ACTIONS)[number];

/** `weight` is how much of a starting hand comes to the decision, the others how much of all of it does that. */
export type ChartCell = { weight: number } & Partial<Record<ChartAction, number>>;

/** What the charts do at one decision before the flop. */
export type ChartDecision = {
  /** By starting hand. One that never comes here is missing. */
  hands: Record<string, ChartCell>;
  /** In percent of all that comes here. */
  shares: Partial<Record<ChartAction, number>>;
  /** Charts that would tell the unknown hands: "5-bet". */
  missing: string[];
  /** The range that comes here: "open". Absent where every hand does. */
  prior?: { label: string };
  /** What is played, in percent of all hands. */
  rangePct: number;
  stackBB: number;
  branch?: { charted: boolean; action: LineAction; stackBB: number };
};

const PRIORS: Partial<Record<ChartFamily, { label: string; scenario: ChartScenario }>> = {
  '3bet': { label: 'open', scenario: 'RFI' },
  '4bet': { label: '3-bet', scenario: '3BET_VS_OPEN' },
};
/** Seats that only raise or fold against an open, so that no chart of calls is missing. */
const NEVER_CALL_OPENS: readonly ChartSeat[] = ['MP', 'CO', 'SB'];
const { stackBb: CHART_BB } = CHART_SETTING;

/** The answer is the same for every depth and game: there are no other charts yet. Null where no chart has the spot. */
export function chartDecision({
  decision,
  position,
  versus,
  players,
  branch,
}: Omit<ChartDecisionRequest, 'stackBB' | 'gameType'>): ChartDecision | null {
  const seats = seatsOf(decision, tableSeat(position, players), versus ? tableSeat(versus, players) : null);
  if (!seats) return null;
  const plays = chartPlays(decision, seats.own, seats.versus);
  const prior = PRIORS[decision];
  const comesHere = prior
    ? chartWeights(prior.scenario, seats.own, decision === '3bet' ? null : seats.versus)
    : EVERY_HAND;
  const held = branch ? heldHands(branch, decision, seats) : null;
  if (!held && (!comesHere || plays.every(({ weights }) => !weights))) return null;

  const missing = [
    ...plays.filter(({ play, weights }) => !weights && !(play === 'call' && raisesOrFolds(decision, seats.own))),
    ...(decision === '4bet' ? [{ play: '5-bet' }] : []),
  ].map(({ play }) => play);
  // Where two charts want the same hands, the raise goes first. What somebody has done goes before all others.
  const wanted: [ChartAction, ClassWeights][] = [
    ...(held ? [[held.action, held.weights] as [ChartAction, ClassWeights]] : []),
    ...plays
      .toReversed()
      .flatMap(({ play, weights }): [ChartAction, ClassWeights][] =>
        weights ? [[play === 'call' ? 'call' : 'raise', weights]] : [],
      )
      .filter(([action]) => action !== held?.action),
  ];
  const hands = Object.fromEntries(
    handGridNames.flatMap(handClass => {
      const weight = Math.max(comesHere?.[handClass] ?? 0, held?.weights[handClass] ?? 0);
      return weight > 0 ? [[handClass, cellOf(handClass, weight, wanted, missing.length > 0)]] : [];
    }),
  );
  return {
    hands,
    ...figuresOf(hands),
    missing,
    ...(prior && { prior: { label: prior.label } }),
    stackBB: CHART_BB,
    ...(branch && { branch: { charted: held !== null, action: held?.action ?? branch, stackBB: CHART_BB } }),
  };
}

const EVERY_HAND: ClassWeights = Object.fromEntries(handGridNames.map(handClass => [handClass, 1]));
const raisesOrFolds = (decision: ChartFamily, seat: ChartSeat) =>
  decision === 'open' && NEVER_CALL_OPENS.includes(seat);

type Seats = { own: ChartSeat; versus: ChartSeat };

function seatsOf(decision: ChartFamily, own: TableSeat | null, versus: TableSeat | null): Seats | null {
  if (!own || (!versus && decision !== 'rfi')) return null;
  if (decision === 'open' || decision === '4bet') {
    const { opener, other } = chartSeatPair(versus!, own);
    return { own: other, versus: opener };
  }
  // Whoever opens needs no opponent: the big blind stands for all who are left.
  const { opener, other } = chartSeatPair(own, versus ?? { pos: 'BB', fromButton: 0 });
  return { own: opener, versus: other };
}

/** Seats that a table of this size doesn't have, counted from the button as players do. */
const USUAL_PLACES: Partial<Record<string, number>> = { BTN: 0, CO: 1, HJ: 2, MP: 2, LJ: 3, UTG: 3 };

function tableSeat(label: string, players: number = CHART_SETTING.players): TableSeat | null {
  const name = normalizePositionName(label);
  const seats = POSITIONS[players] ?? POSITIONS[CHART_SETTING.players]!;
  const index = seats.findIndex(pos => normalizePositionName(pos) === name);
  if (index !== -1) return { pos: seats[index]!, fromButton: seats.length - 1 - index };
  const fromButton = USUAL_PLACES[name];
  return fromButton === undefined ? null : { pos: name, fromButton };
}

/** The hands with which a solve begins after it. An all-in without a chart of its own takes the raise. */
function heldHands(branch: LineAction, decision: ChartFamily, { own, versus }: Seats) {
  const action = branch === 'call' ? 'call' : 'raise';
  const scenario = chartPlays(decision, own, versus).find(
    ({ play }) => (play === 'call') === (action === 'call'),
  )?.scenario;
  if (!scenario) return null;
  const isAnswer = decision === 'open' || decision === '4bet';
  const is3BetPot = scenario === '3BET_VS_OPEN' || scenario === 'FLAT_VS_3BET';
  const opener = is3BetPot ? openerWhoWas3Bet(isAnswer ? versus : own) : isAnswer ? versus : own;
  const chart = isAnswer
    ? answerChart(scenario, own, opener)
    : seatChart(scenario, opener, decision === 'rfi' ? null : versus);
  return chart && ({ action, weights: chart.range } as const);
}

function cellOf(
  handClass: string,
  weight: number,
  wanted: [ChartAction, ClassWeights][],
  hasUnknown: boolean,
): ChartCell {
  const cell: ChartCell = { weight };
  let left = weight;
  for (const [action, weights] of wanted) {
    const part = Math.min(left, weights[handClass] ?? 0);
    if (part > 0) cell[action] = part;
    left = roundTo(left - part, 4);
  }
  if (left > 0) cell[hasUnknown ? 'unknown' : 'fold'] = left;
  return cell;
}

function figuresOf(hands: Record<string, ChartCell>): Pick<ChartDecision, 'shares' | 'rangePct'> {
  const combosOf = (part: 'weight' | ChartAction) =>
    Object.entries(hands).reduce((sum, [hand, cell]) => sum + (cell[part] ?? 0) * combosForHandClass(hand).length, 0);
  const total = combosOf('weight');
  const shares = CHART_ACTIONS.map(action => [action, roundTo((combosOf(action) / total) * 100, 2)] as const);
  const played = combosOf('raise') + combosOf('jam') + combosOf('call');
  return {
    shares: Object.fromEntries(shares.filter(([, share]) => share > 0)),
    rangePct: roundTo((played / 1326) * 100, 2),
  };
}
