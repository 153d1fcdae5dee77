import type { HandRecord } from '../../handHistory/handRecord';
import type { ClassWeights } from '../../poker/rangeText';
import { GRID_RANKS, handClassOfCombo, handGridNames } from '../../poker/startingHands';
import type { HeroDecision } from '../heroDecisions';
import { type PlayedChart, playedChartAt } from '../preflop/chartAtTable';
import { isClear, type PlayedMix, playedMix } from '../preflop/chartPlays';
import { shareOfDeals } from '../preflop/chartReading';
import { decisionsBefore, raisersBefore } from '../preflop/table';
import { normalizePositionName } from '../seatLabels';

/**
 * A decision of the hero before the flop in tags such as "[PREFLOP:SCENARIO:RFI]": one for each family that seats, stack, cards and
 * charts have an answer for. The stack is that at the start of the hand.
 */
export function preflopTagsOf(hand: HandRecord, decision: HeroDecision, stackBb: number): string[] {
  const { playerChips, info, header, preflopSummary } = hand;
  const before = decisionsBefore(hand, decision.actionIndex);
  const raisers = raisersBefore(hand, decision.actionIndex);
  const isLimped = raisers.length === 0 && before.some(({ action }) => action.type === 'call');
  const seatOf = (player: number) => normalizePositionName(playerChips[player]!.pos);
  const opener = raisers[0] === info.heroSeatIndex ? undefined : raisers[0];
  const { cards } = preflopSummary;
  const handClass = cards && handClassOfCombo(cards.card1 + cards.card2);
  const charts = playedChartAt(hand, decision.actionIndex);

  const values: Record<string, string | null | undefined> = {
    SCENARIO: isLimped ? null : SCENARIOS[raisers.length],
    ACTION: actionOf(decision, raisers.length),
    POSITION: GROUPS[seatOf(info.heroSeatIndex)],
    VS: raisers.length > 0 ? versusOf(GROUPS[seatOf(raisers.at(-1)!)], raisers.length) : null,
    OPENER: opener === undefined ? null : (OPENERS[seatOf(opener)] ?? GROUPS[seatOf(opener)]),
    STACK: STACKS.find(({ fromBb }) => Math.round(stackBb) >= fromBb)!.value,
    GAME: header.gametype === 'cashgame' ? 'CASH' : 'MTT',
    HAND: handClass && kindOfHand(handClass),
    ...(charts && chartValues(charts, handClass)),
  };
  return Object.entries(values).flatMap(([family, value]) => (value ? [`[PREFLOP:${family}:${value}]`] : []));
}

/** By the number of raises before. */
const SCENARIOS = ['RFI', '3BET_VS_OPEN', '4BET_VS_3BET', 'FLAT_VS_4BET'];
const RAISES = ['OPEN', 'THREE_BET', 'FOUR_BET'];

function actionOf({ action: { type, allin } }: HeroDecision, raises: number): string | null {
  if (type === 'fold') return 'FOLD';
  if (type === 'call') return raises > 0 ? 'CALL' : null;
  if (type !== 'raise') return null;
  return allin ? 'JAM' : (RAISES[raises] ?? null);
}

const GROUPS: Partial<Record<string, string>> = {
  UTG: 'EP',
  UTG1: 'EP',
  UTG2: 'MP',
  MP: 'MP',
  LJ: 'MP',
  HJ: 'LP',
  CO: 'LP',
  BTN: 'LP',
  SB: 'BLINDS',
  BB: 'BLINDS',
};
const OPENERS: Partial<Record<string, string>> = {
  UTG: 'UTG',
  UTG1: 'UTG1',
  LJ: 'LJ',
  HJ: 'HJ',
  CO: 'CO',
  BTN: 'BTN',
  SB: 'SB',
};

/** Later raises are told by who raised early and who late. */
function versusOf(group: string | undefined, raises: number): string | null {
  if (raises === 1) return `${group}_OPEN`;
  if (raises === 2) return group === 'BLINDS' ? 'BLIND_3BET' : group === 'LP' ? 'LP_3BET' : 'EP_3BET';
  return group === 'EP' || group === 'MP' ? 'EP_4BET' : 'LP_4BET';
}

const STACKS = [
  { fromBb: 100, value: 'DEEP' },
  { fromBb: 50, value: 'MIDSTACK' },
  { fromBb: 26, value: 'SHORT' },
  { fromBb: 0, value: 'RESHOVE' },
];

const heightOf = (rank: string) => 14 - GRID_RANKS.indexOf(rank);
const isBroadway = (rank: string) => heightOf(rank) >= 10;

function kindOfHand(handClass: string): string {
  const [high, low, kind] = [...handClass] as [string, string, string?];
  const gap = heightOf(high) - heightOf(low);
  if (gap === 0) return heightOf(high) >= 12 ? 'PREMIUM_PAIR' : 'POCKET_PAIR';
  if (kind === 's') {
    if (high === 'A') return 'SUITED_ACE';
    if (isBroadway(low)) return 'SUITED_BROADWAY';
    if (heightOf(low) >= 4 && gap <= 2) return gap === 1 ? 'SUITED_CONNECTOR' : 'SUITED_GAPPER';
    return heightOf(high) >= 12 ? 'MARGINAL' : 'TRASH';
  }
  if (isBroadway(low)) return high === 'A' ? 'BROADWAY' : 'OFFSUIT_BROADWAY';
  return high === 'A' || heightOf(low) >= 8 ? 'MARGINAL' : 'TRASH';
}

/** What the charts say of the whole range, and of the hand in it. */
function chartValues(charts: PlayedChart, handClass: string | undefined) {
  const played: ClassWeights = {};
  for (const { weights } of charts.plays) {
    for (const [hand, weight] of Object.entries(weights)) played[hand] = Math.min(1, (played[hand] ?? 0) + weight);
  }
  const playedPct = shareOfDeals(played) * 100;
  return {
    RANGE_SHAPE: shapeOf(charts),
    VPIP: playedPct < 15 ? 'TIGHT' : playedPct <= 30 ? 'MEDIUM' : 'WIDE',
    DENSITY: densestOf(played),
    MIX: handClass && mixOf(playedMix(charts, handClass)),
  };
}

/** "THIN" is a close decision between the first two. */
function mixOf(mix: PlayedMix): string {
  const [first, second] = mix;
  return isClear(mix) ? 'PURE' : first!.percent - second!.percent >= 20 ? 'SPLIT' : 'THIN';
}

/** Who only raises or folds does so from the top down. Who calls too raises his best hands and bluffs, but not after a 4-bet. */
function shapeOf({ spot, plays }: PlayedChart): string | null {
  if (spot.family === '4bet') return null;
  return plays.length > 1 ? 'POLAR' : 'LINEAR';
}

const DENSITIES: { value: string; has: (kind: string) => boolean }[] = [
  { value: 'PAIR_HEAVY', has: kind => kind.endsWith('PAIR') },
  { value: 'SUITED_ACE_HEAVY', has: kind => kind === 'SUITED_ACE' },
  { value: 'SC_HEAVY', has: kind => kind === 'SUITED_CONNECTOR' || kind === 'SUITED_GAPPER' },
  { value: 'BROADWAY_HEAVY', has: kind => kind.endsWith('BROADWAY') },
];

/** The kind of hands of which most are played. */
function densestOf(range: ClassWeights): string {
  const shares = DENSITIES.map(({ value, has }) => {
    const classes = handGridNames.filter(handClass => has(kindOfHand(handClass)));
    const shareWith = (weightOf: (handClass: string) => number) =>
      shareOfDeals(Object.fromEntries(classes.map(handClass => [handClass, weightOf(handClass)])));
    return { value, share: shareWith(handClass => range[handClass] ?? 0) / shareWith(() => 1) };
  });
  return shares.reduce((most, next) => (next.share > most.share ? next : most)).value;
}
