import { roundTo } from '../figures/rounding';
import type { HandRecord } from '../handHistory/handRecord';
import { chartLine } from '../poker/preflopCharts';
import type { ClassWeights } from '../poker/rangeText';
import { otherSide } from '../poker/solverNode';
import { handClassOfCombo } from '../poker/startingHands';
import { orderedCombo } from '../solver/hands';
import type { StreetArtifact } from '../solver/street';
import type { AllInAnswer } from './allIn/allInAnswer';
import { answerByPrice } from './allIn/priceAnswer';
import { inBb } from './commentRules';
import { decisionComment } from './decisionComment';
import type { FlopSpot } from './flopSpot';
import { solveErrorChips } from './grading';
import { type HeroDecision, heroDecisions } from './heroDecisions';
import { findCombo } from './nodePolicy';
import { nodeInSuits } from './nodeSuits';
import { NO_GRADE_REASONS, unknownReason } from './noGrade';
import { type ExploitAdjustment, exploitAdjustments } from './opponent/exploitAdjustments';
import { commentOf, preflopAdvice } from './preflop/advice';
import { areChartsFor, borrowedChartNote } from './preflop/chartAtTable';
import { shareOfDeals } from './preflop/chartReading';
import { theSeat } from './seatLabels';
import { type SolverBlock, solverBlockOf } from './solverBlock';
import type { StudiedDecision } from './studyStreet';

/** What the solve has to say about a decision, in figures and in words. */
export type DecisionRead = { solver: SolverBlock | null; comment: string; exploitations: ExploitAdjustment[] };

/** Null for a decision that the solve doesn't have. */
export function readDecision(
  artifact: StreetArtifact,
  heroCards: readonly string[],
  { input }: HeroDecision,
  { ref, row, grade, noGrade, isNearest }: StudiedDecision,
): DecisionRead | null {
  const { viewer } = artifact;
  const solved = ref && viewer.nodes.find(({ node_index }) => node_index === ref.nodeIndex);
  if (!solved) return null;
  const node = nodeInSuits(solved, ref.suitMap);
  const combo = orderedCombo(heroCards.join(''));
  if (unknownReason(noGrade)) {
    const answer = noGrade === 'allIn' && answerByPrice(node, combo, input);
    const cost = grade?.evLossBb ? `Your ${row.played} gave up at least ${inBb(grade.evLossBb)}. ` : '';
    const comment = answer ? cost + answer.sentence : NO_GRADE_REASONS[noGrade!];
    return { solver: null, comment, exploitations: [] };
  }
  const block = solverBlockOf(node, viewer.positions, combo);
  if (!grade) return { solver: block, comment: NO_GRADE_REASONS[noGrade!], exploitations: [] };
  const held = findCombo(node, combo);
  const exploitations = held ? exploitAdjustments(viewer, node, held, solveErrorChips(artifact)) : [];
  // Screens set this against the value of the recommended action, and what lies between them is what the hand lost.
  const { ev } = block.optimalStrategy.recommendedAction;
  const evHero = ev === null ? block.evHero : roundTo(ev - grade.evLossBb, 2);
  const comment = decisionComment({ row, grade, block, input, isNearest, faced: node.history.at(-1) });
  return { solver: { ...block, evHero }, comment, exploitations };
}

/** The comment on each decision before the flop, in order. Null where there is nothing to say. */
export function preflopComments(
  hand: HandRecord,
  spot: FlopSpot,
  allIns: readonly (AllInAnswer | null)[] = [],
): (string | null)[] {
  const decisions = heroDecisions(hand).filter(({ street }) => street === 'preflop');
  return decisions.map(({ actionIndex }, place) => {
    const isLast = place === decisions.length - 1;
    if (isLast && areChartsFor(hand, actionIndex)) return preflopComment(spot);
    const advice = preflopAdvice(hand, actionIndex, allIns[place]);
    return advice && commentOf(isLast ? { ...advice, ranges: null } : advice);
  });
}

/** The last decision before the flop. The range of the solve comes from its chart. */
function preflopComment({ players, heroSide, heroCards }: FlopSpot): string {
  const { range, shares, chart, seat } = players[heroSide];
  const other = players[otherSide(heroSide)];
  const handClass = handClassOfCombo(heroCards.join(''));
  const borrowed = borrowedChartNote(chart, seat, other.seat);
  // The charts have other names for some seats. One that is borrowed is told by its own.
  const versus = borrowed ? chart.versus : chart.versus && other.seat;
  const line = chartLine(chart.scenario, borrowed ? chart.seat : seat, versus);
  const percent = Math.round(shares[handClass]! * 100);
  const rule = CHART_WORDS.find(({ upTo }) => percent <= upTo)!;
  return [
    `${borrowed ? `${borrowed} ` : ''}The chart for "${line}" ${rule.has(handClass, percent)}.`,
    `**Ranges:** Played by the charts, ${theSeat(seat)} comes to this flop with ${percentOfDeals(range)}% of all hands and ${theSeat(other.seat)} with ${percentOfDeals(other.range)}%.`,
    '---',
    `> **Takeaway:** ${rule.advice(handClass, borrowed ? 'By the nearest chart' : `From ${theSeat(seat)}`)}`,
  ].join('\n\n');
}

type ChartWords = {
  upTo: number;
  has: (handClass: string, percent: number) => string;
  advice: (handClass: string, where: string) => string;
};
const CHART_WORDS: ChartWords[] = [
  {
    upTo: 0,
    has: handClass => `leaves ${handClass} out`,
    advice: (handClass, where) => `${where}, ${handClass} is played in another way.`,
  },
  {
    upTo: 99,
    has: (handClass, percent) => `has ${handClass} in it ${percent}% of the time`,
    advice: (handClass, where) => `${where}, ${handClass} is played in more than one way, and this is one of them.`,
  },
  {
    upTo: 100,
    has: handClass => `always has ${handClass} in it`,
    advice: (handClass, where) => `${where}, ${handClass} is always played like this.`,
  },
];

const percentOfDeals = (range: ClassWeights) => roundTo(shareOfDeals(range) * 100, 1);
