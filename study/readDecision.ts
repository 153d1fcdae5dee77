import { roundTo } from '../figures/rounding';
import type { HandRecord } from '../handHistory/handRecord';
import type { ClassWeights } from '../poker/rangeText';
import { otherSide } from '../poker/solverNode';
import { orderedCombo } from '../solver/hands';
import type { StreetArtifact } from '../solver/street';
import type { AllInAnswer } from './allIn/allInAnswer';
import { unjudgedAnswer } from './coach/unsolved/unjudged';
import { inBb } from './commentRules';
import { decisionComment } from './decisionComment';
import type { FlopSpot } from './flopSpot';
import { solveErrorChips } from './grading';
import { type HeroDecision, heroDecisions } from './heroDecisions';
import { findCombo } from './nodePolicy';
import { nodeInSuits } from './nodeSuits';
import { NO_GRADE_REASONS, unknownReason } from './noGrade';
import { type ExploitAdjustment, exploitAdjustments } from './opponent/exploitAdjustments';
import { borrowedChartNote, whyUnchartedAt } from './preflop/chartAtTable';
import { shareOfDeals } from './preflop/chartReading';
import { commentOf, preflopAdvice } from './preflopAdvice';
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
    const answer = noGrade === 'allIn' && unjudgedAnswer(node, combo, input);
    const cost = grade?.evLossBb ? `Your ${row.played} gave up at least ${inBb(grade.evLossBb)}. ` : '';
    const comment = answer ? cost + answer.reason : NO_GRADE_REASONS[noGrade!];
    return { solver: null, comment, exploitations: [] };
  }
  const block = solverBlockOf(node, viewer.positions, combo);
  if (noGrade || !grade) return { solver: block, comment: NO_GRADE_REASONS[noGrade!], exploitations: [] };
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
    const advice = preflopAdvice(hand, actionIndex, allIns[place]);
    if (place < decisions.length - 1) return advice && commentOf(advice);
    const told = advice?.sentence ?? whyUnchartedAt(hand, actionIndex) ?? '';
    const takeaway = advice && `---\n\n> **Takeaway:** ${advice.headline}.`;
    return [told, rangesAfter(spot, told), takeaway].filter(Boolean).join('\n\n');
  });
}

/** The hands with which the solve begins. */
function rangesAfter({ players, heroSide }: FlopSpot, told: string): string {
  const [own, other] = [players[heroSide], players[otherSide(heroSide)]];
  const borrowed = borrowedChartNote(own.chart, own.seat, other.seat);
  const ranges = `Played by the charts, ${theSeat(own.seat)} comes to this flop with ${percentOfDeals(own.range)}% of all hands and ${theSeat(other.seat)} with ${percentOfDeals(other.range)}%.`;
  return `**Ranges:** ${[ranges, borrowed && !told.includes(borrowed) && borrowed].filter(Boolean).join(' ')}`;
}

const percentOfDeals = (range: ClassWeights) => roundTo(shareOfDeals(range) * 100, 1);
