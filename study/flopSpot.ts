import { roundTo } from '../figures/rounding';
import type { HandRecord, ScriptAction } from '../handHistory/handRecord';
import { seatName } from '../handHistory/positions';
import type { Card } from '../poker/cards';
import type { ClassWeights } from '../poker/rangeText';
import type { SolveSide } from '../poker/solverNode';
import type { PotProfile } from '../solver/street';
import { actionsOn } from './handActions';
import { type Assumption, chartAssumptions, type RangeChart, seatChartsOf, startStackBb } from './preflop/chartRanges';
import { raisersBefore, raiseVerb } from './preflop/table';
import { type Refusal, refusalOf } from './refusals';

/** A flop between two players, as a hand got there. */
export type FlopSpot = {
  board: Card[];
  profile: PotProfile;
  /** "CO opens, BTN 3-bets, CO calls" */
  line: string;
  isTournament: boolean;
  potBb: number;
  /** The smaller of the two stacks before the hand. */
  startStackBb: number;
  /** What the smaller of the two stacks has left: nobody can lose more. */
  stackBb: number;
  players: Record<SolveSide, FlopPlayer>;
  heroSide: SolveSide;
  /** Who raised last before the flop. */
  raiser: SolveSide;
  heroCards: [Card, Card];
  assumptions: Assumption[];
};

export type FlopPlayer = {
  /** His place in the hand record. */
  index: number;
  /** "BTN" */
  seat: string;
  chart: RangeChart;
  range: ClassWeights;
};

const PROFILES: Record<number, PotProfile> = { 1: 'srp', 2: '3bp', 3: '4bp' };
/** With less behind, nobody has a bet left. */
const LEAST_STACK_BB = 0.1;

/** The spot to solve or, in words for the player, why there is none. */
export function flopSpotOf(hand: HandRecord): FlopSpot | Refusal {
  const { playerChips, info, header, board, preflopSummary } = hand;
  const { cards } = preflopSummary;
  const preflop = actionsOn(hand, 'preflop');
  const folded = preflop.filter(({ action }) => action.type === 'fold').map(({ playerIndex }) => playerIndex);
  // The first to act after the flop comes first in the record.
  const left = [...playerChips.keys()].filter(index => !folded.includes(index));
  const [oop, ip] = left as [number, number];
  const raisers = raisersBefore(hand, hand.actionScript.length);

  if (!cards) return refusalOf('no_hero');
  if (folded.includes(info.heroSeatIndex)) return refusalOf('hero_folded');
  if (!board.card1 || !board.card2 || !board.card3) return refusalOf('no_flop');
  if (left.length !== 2) return refusalOf('multi_way_pot', { players: left.length });
  if (header.limit !== 'nolimit') return refusalOf('other_limit');
  if (hand.posts.some(({ type }) => type === 'straddle')) return refusalOf('straddled_pot');
  if (raisers.length === 0 || left.some(index => hasLimped(preflop, index))) return refusalOf('limped_pot');

  const stackBb = Math.min(chipsBehind(hand, oop), chipsBehind(hand, ip)) / header.bb;
  if (stackBb < LEAST_STACK_BB) return refusalOf('all_in_preflop');

  const line = preflopLine(hand, left);
  const charts = seatChartsOf(hand, [oop, ip]);
  if (!charts) return refusalOf('no_chart', { line });

  const playerAt = (index: number): FlopPlayer => ({
    index,
    seat: seatName(playerChips[index]!.pos),
    ...charts.get(index)!,
  });
  return {
    board: [board.card1, board.card2, board.card3],
    profile: PROFILES[raisers.length]!,
    line,
    isTournament: header.gametype !== 'cashgame',
    potBb: roundTo(header.pots.flop / header.bb, 2),
    startStackBb: startStackBb(hand, [oop, ip]),
    stackBb: roundTo(stackBb, 2),
    players: { oop: playerAt(oop), ip: playerAt(ip) },
    heroSide: info.heroSeatIndex === oop ? 'oop' : 'ip',
    raiser: raisers.at(-1) === oop ? 'oop' : 'ip',
    heroCards: [cards.card1, cards.card2],
    assumptions: chartAssumptions(hand, [oop, ip], charts),
  };
}

export const isRefusal = (spot: FlopSpot | Refusal): spot is Refusal => 'skipReason' in spot;

/** He called before anybody had raised. */
function hasLimped(preflop: ScriptAction[], player: number): boolean {
  const firstRaise = preflop.findIndex(({ action }) => action.type === 'raise');
  return preflop
    .slice(0, firstRaise)
    .some(({ action, playerIndex }) => playerIndex === player && action.type === 'call');
}

/** With what came back to him. */
function chipsBehind({ actionScript }: HandRecord, player: number): number {
  const last = actionScript.findLast(
    (entry): entry is ScriptAction => !entry.isNewStreet && entry.street === 'preflop' && entry.playerIndex === player,
  );
  return last?.action.chipsAfter ?? 0;
}

/** Who raised, and which calls of these players counted. */
function preflopLine(hand: HandRecord, players: number[]): string {
  const steps: string[] = [];
  let raises = 0;
  for (const { action, playerIndex } of actionsOn(hand, 'preflop')) {
    const seat = seatName(hand.playerChips[playerIndex]!.pos);
    if (action.type === 'raise') steps.push(`${seat} ${raiseVerb(raises++)}`);
    else if (action.type === 'call' && players.includes(playerIndex)) steps.push(`${seat} calls`);
  }
  return steps.join(', ');
}
