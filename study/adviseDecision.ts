import { roundTo } from '../figures/rounding';
import { orderedCombo } from '../solver/hands';
import type { StreetArtifact, StreetNode } from '../solver/street';
import { reverseSuits } from '../solver/suits';
import type { LikelyAnswer } from './coach/spot/spot';
import { unjudgedAnswer } from './coach/unsolved/unjudged';
import { sectionsOf } from './decisionComment';
import type { FlopSpot } from './flopSpot';
import { choiceAt, gradeAction, solveErrorChips } from './grading';
import type { HeroDecision } from './heroDecisions';
import { findCombo } from './nodePolicy';
import { comboInSuits, nodeInSuits } from './nodeSuits';
import { NO_GRADE_REASONS, unansweredReason } from './noGrade';
import { adviceOf } from './openDecision';
import { type ExploitAdjustment, exploitAdjustments } from './opponent/exploitAdjustments';
import { codeWords } from './playWords';
import { type SolverBlock, solverBlockOf } from './solverBlock';
import type { StudyAnswer } from './studyAnswer';
import type { StudiedDecision } from './studyStreet';

/** What the solve says to a decision that is still to be taken. */
export type DecisionAdvice = {
  answer: StudyAnswer;
  /** Why the solve has no answer. Null where it has one. */
  noGrade: 'question' | 'allIn' | null;
  /** Of an answer that doesn't come from the solve. */
  headline?: string;
  comment: string;
  solver: SolverBlock | null;
  exploitations: ExploitAdjustment[];
};

export function adviseDecision(
  artifact: StreetArtifact,
  { heroCards }: Pick<FlopSpot, 'heroCards'>,
  decision: HeroDecision,
  { ref, noGrade }: StudiedDecision,
): DecisionAdvice {
  const { nodes, positions } = artifact.viewer;
  const node = ref && nodes.find(({ node_index }) => node_index === ref.nodeIndex);
  const solved = node && findCombo(node, comboInSuits(heroCards.join(''), reverseSuits(ref.suitMap)));
  if (!node) return unanswered(decision);
  const combo = orderedCombo(heroCards.join(''));
  const ownNode = nodeInSuits(node, ref.suitMap);
  const unknown = () => likelyAdvice(decision, unjudgedAnswer(ownNode, combo, decision.input));
  if (!solved?.action_ev || unansweredReason(noGrade, decision.input)) return unknown();

  const { menu } = node;
  const { frequencies } = solved;
  const mostPlayedActionId = choiceAt(menu, frequencies);
  const gradeOf = (code: string) => gradeAction(node, solved, { code }, solveErrorChips(artifact));
  const grade = gradeOf(mostPlayedActionId);
  // The solver has never learned the line, or a mistake would pass for a good answer.
  if (!grade || !menu.every(gradeOf)) return unknown();
  const actions = grade.actions.map(({ amountBb: _, ...action }) => ({ ...action, words: codeWords(action.actionId) }));
  const answer: StudyAnswer = {
    answered: true,
    street: decision.street,
    facing: facingOf(decision),
    actions,
    mostPlayedActionId,
    lineFrequency: lineFrequencyOf(node, nodes),
  };

  const solver = solverBlockOf(ownNode, positions, combo);
  const sections = sectionsOf({ grade, block: solver, input: decision.input, isNearest: false });
  const mix = actions
    .filter(({ frequency }) => frequency >= 0.01)
    .sort((a, b) => b.frequency - a.frequency)
    .map(({ words, frequency }) => `${words} ${Math.round(frequency * 100)}%`);
  const comment = [
    `With your hand the solver plays: ${mix.join(', ')}.`,
    ...sections,
    '---',
    `> **Takeaway:** ${adviceOf(actions)}`,
  ];
  const exploitations = exploitAdjustments(artifact.viewer, node, solved, solveErrorChips(artifact));
  return { answer, noGrade: null, comment: comment.join('\n\n'), solver, exploitations };
}

/** Where no solve can judge the decision, it still has an answer: that of the coach. */
export const likelyAdvice = (
  decision: HeroDecision,
  { headline, reason }: Pick<LikelyAnswer, 'headline' | 'reason'>,
): DecisionAdvice => ({ ...unanswered(decision), noGrade: 'allIn', headline, comment: reason });

export const unanswered = ({ street, ...decision }: HeroDecision): DecisionAdvice => ({
  answer: {
    answered: false,
    street,
    facing: facingOf({ street, ...decision }),
    actions: [],
    mostPlayedActionId: null,
    lineFrequency: null,
  },
  noGrade: 'question',
  comment: NO_GRADE_REASONS.question,
  solver: null,
  exploitations: [],
});

/** What the opponent did last on this street. */
function facingOf({ input }: HeroDecision): StudyAnswer['facing'] {
  const { potOdds, positions, next_to_act, street, streetActionsHistory } = input;
  const seat = positions[next_to_act === 'oop' ? 'ip' : 'oop'];
  if (potOdds.isFacingBet) {
    return potOdds.isFacingRaise
      ? { seat, action: 'raise', amountBb: potOdds.raiseToBB }
      : { seat, action: 'bet', amountBb: potOdds.betAmountBB };
  }
  // The open decision itself stands last.
  return (streetActionsHistory[street] ?? []).length > 1 ? { seat, action: 'check', amountBb: null } : {};
}

/** How often the opponent's range takes the line that led here. */
function lineFrequencyOf({ node_index, actor }: StreetNode, nodes: readonly StreetNode[]): number | null {
  for (const node of nodes) {
    const place = node.edges.findIndex(({ child_node_index }) => child_node_index === node_index);
    if (place !== -1) return node.actor === actor ? null : roundTo(node.aggregate[place]!, 4);
  }
  return null;
}
