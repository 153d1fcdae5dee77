import { roundTo } from '../../figures/rounding';
import { CHART_SETTING } from '../../poker/preflopCharts';
import { combosForHandClass } from '../../poker/startingHands';
import { readPrice } from './callPrice';
import { whyUncharted } from './chartLimits';
import { atPrice, readingAfter } from './chartPrice';
import { borrowedPlay, CHART_FAMILIES, type ChartFamily, type HandPlay } from './chartReading';
import { chartSpotOf, tableSeat } from './chartSpot';
import { readChartsAt } from './chartTables';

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
  /** What a call costs there, as `priceText` writes it. */
  price?: string;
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
  /** Charts that would tell the unknown hands. None of these are missing, but a service with other charts may miss some. */
  missing: string[];
  /** The chart of another decision serves for a part of it. */
  isBorrowed?: true;
  /** The range that comes here: "open". Absent where every hand does. */
  prior?: { label: string };
  /** What is played, in percent of all hands. */
  rangePct: number;
  stackBB: number;
  branch?: { charted: boolean; action: LineAction; stackBB: number };
};

const PRIORS: Partial<Record<ChartFamily, string>> = { '3bet': 'open', '4bet': '3-bet' };
const { stackBb: CHART_BB } = CHART_SETTING;

/** The answer is the same for every depth and game that the charts know: there are no others yet. Null where none has the spot. */
export function chartDecision({
  decision,
  position,
  versus,
  players = CHART_SETTING.players,
  stackBB,
  price: paid,
  branch,
}: Omit<ChartDecisionRequest, 'gameType' | 'stackBB'> & { stackBB?: number }): ChartDecision | null {
  // The hands with which somebody went on are those of a solve, which has told how far its charts are.
  if (!branch && whyUncharted({ raises: CHART_FAMILIES.indexOf(decision), players, stackBb: stackBB })) return null;
  const own = tableSeat(position, players);
  const spot = own && chartSpotOf(decision, own, versus ? tableSeat(versus, players) : null);
  if (!spot) return null;
  const play = branch && (branch === 'call' ? 'call' : 'raise');
  const price = readPrice(paid);
  const after = play ? readingAfter(spot, play, { own, players, price }) : null;
  const charted = after ?? readChartsAt(spot, own, players);
  if (!charted) return null;
  const reading = after ?? atPrice(charted, price, players);
  const hands = Object.fromEntries(
    Object.entries(reading.hands).flatMap(([handClass, hand]) => (hand.reach > 0 ? [[handClass, cellOf(hand)]] : [])),
  );
  const prior = PRIORS[decision];
  // Who calls an open though the charts never do from his seat has those of another one.
  const borrowed = charted.spot.seat === spot.seat ? borrowedPlay(charted) : play;
  return {
    hands,
    ...figuresOf(hands),
    missing: [],
    ...(borrowed && (!play || play === borrowed) && { isBorrowed: true }),
    ...(prior && { prior: { label: prior } }),
    stackBB: CHART_BB,
    // An all-in without a chart of its own takes the raise.
    ...(play && { branch: { charted: after !== null, action: after ? play : branch, stackBB: CHART_BB } }),
  };
}

function cellOf({ reach, ...hand }: HandPlay): ChartCell {
  const cell: ChartCell = { weight: reach };
  for (const play of ['raise', 'call', 'fold'] as const) {
    if (hand[play] > 0) cell[play] = roundTo(hand[play] * reach, 4);
  }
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
