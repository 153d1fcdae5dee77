import { roundTo } from '../../figures/rounding';
import { chipsToBb } from '../../poker/numberFormats';
import { findChildNode } from '../../poker/solverNode';
import { orderedCombo } from '../../solver/hands';
import type { StreetArtifact, StreetNode, StreetReach } from '../../solver/street';
import { choiceAt, type Grade, gradeAction, lossPctOf, playIn, solveErrorChips } from '../grading';
import type { HeroDecision, SnapshotInput } from '../heroDecisions';
import { findCombo } from '../nodePolicy';
import { nodeInSuits } from '../nodeSuits';
import type { NoGrade } from '../noGrade';
import { nodePotOdds } from '../price/potOdds';
import { type SolverBlock, solverBlockOf } from '../solverBlock';
import type { SolverRef, StudyDecision } from '../studyRecords';

/** A decision of a hand as its analysis has it. */
export type AskedDecision = HeroDecision & {
  row: StudyDecision;
  /** Null where the hand had left the solve, and before the flop. */
  ref: SolverRef | null;
  noGrade?: NoGrade;
  /** Before the flop, how many have raised before him. */
  raises: number | null;
  /** The solve has only a size near the played one. */
  isNearest: boolean;
};

/** A decision with the place in the solve where it was taken, all in the suits of the hand. */
export type DecisionSpot = {
  decision: AskedDecision;
  node: StreetNode;
  /** The player's own hand, "KdAh". */
  combo: string;
  /** It is about what both came to this street with, and nothing that was done there. */
  isArrival?: boolean;
  /** The other player's seat. */
  opponent: string;
  grade: Grade | null;
  /** How often both play the line that leads here, from 0 to 1. */
  lineShare: number;
  /** What the opponent did just before, and where he chose it. Null when the street began with this decision. */
  before: { node: StreetNode; code: string } | null;
  /** What somebody has to decide after an action. Null when that is nothing on this street. */
  nodeAfter: (code: string, node?: StreetNode) => StreetNode | null;
  /** The same hand at another node of the street, where the player decides too. */
  at: (node: StreetNode) => DecisionSpot;
  /** The code of a check or call that waits with the own hand, which the solve undervalues. */
  slowPlay: () => string | undefined;
  /** Takes a moment to work out, so only the answers that need it ask for it. */
  block: () => SolverBlock;
};

/** Null for a decision that the solve doesn't have. */
export function decisionSpotOf(
  artifact: StreetArtifact,
  heroCards: readonly string[],
  decision: AskedDecision,
): DecisionSpot | null {
  const { viewer } = artifact;
  const { nodes, positions } = viewer;
  const { ref, row, input } = decision;
  const solved = ref && nodes.find(({ node_index }) => node_index === ref.nodeIndex);
  if (!solved) return null;
  const combo = orderedCombo(heroCards.join(''));
  const inSuits = (node: StreetNode) => nodeInSuits(node, ref.suitMap);
  const parentOf = ({ node_index }: StreetNode) =>
    nodes.find(({ edges }) => edges.some(({ child_node_index }) => child_node_index === node_index));

  function spotAt(node: StreetNode, decision: AskedDecision, grade: Grade | null): DecisionSpot {
    let block: SolverBlock | undefined;
    let lineShare = 1;
    for (let at = node, parent = parentOf(at); parent; at = parent, parent = parentOf(at)) {
      lineShare *= parent.aggregate[parent.menu.indexOf(at.history.at(-1)!)]!;
    }
    const parent = parentOf(node);
    return {
      decision,
      node,
      combo,
      opponent: opponentIn(input),
      grade,
      lineShare,
      before: parent ? { node: inSuits(parent), code: node.history.at(-1)! } : null,
      nodeAfter(code, from = node) {
        const child = findChildNode(viewer, from, code) as StreetNode | null;
        return child && inSuits(child);
      },
      at: other => {
        const { street, heroOrdinal, actionIndex, played } = decision.row;
        const potOdds = nodePotOdds(nodes, other);
        const { noGrade: _own, ...asked } = decision;
        const stackBb = chipsToBb(Math.min(other.stack_oop, other.stack_ip));
        const input = { ...decision.input, potOdds, pot_bb: potOdds.potBB, stack_bb: stackBb };
        return spotAt(
          other,
          { ...asked, row: { street, heroOrdinal, actionIndex, played, graded: false }, input },
          null,
        );
      },
      slowPlay() {
        const own = findCombo(node, combo);
        const code = own && choiceAt(node.menu, own.frequencies);
        const grade = code && gradeAction(node, own, { code }, solveErrorChips(artifact));
        return grade ? grade.actions.find(({ isSlowPlay }) => isSlowPlay)?.actionId : undefined;
      },
      block: () => (block ??= solverBlockOf(node, positions, combo)),
    };
  }

  const node = inSuits(solved);
  const own = findCombo(node, combo);
  const code = own && row.playedActionId;
  const { amountBB } = decision.action;
  const chipsPerBb = nodes[0]!.pot / ref.actual.potBb;
  const otherSize =
    decision.isNearest && amountBB !== null ? { chips: amountBB * chipsPerBb, totalBb: amountBB } : null;
  const play = code && playIn(artifact, code, otherSize);
  const grade = play && !decision.noGrade ? gradeAction(node, own, play, solveErrorChips(artifact)) : null;
  return spotAt(node, decision, grade && asStored(grade, row, node));
}

/** What the player has read of his loss holds, also where an earlier version has priced his size in another way. */
function asStored(grade: Grade, { label, evLossBb, bestActionId }: StudyDecision, { pot }: StreetNode): Grade {
  const { played } = grade;
  if (!label || !bestActionId || evLossBb === undefined || evLossBb === grade.evLossBb) return grade;
  return {
    ...grade,
    label,
    evLossBb,
    bestCode: bestActionId,
    lossPct: lossPctOf(evLossBb, chipsToBb(pot)),
    played: { ...played, lossBb: evLossBb, evBb: roundTo(played.evBb + grade.evLossBb - evLossBb, 2) },
  };
}

export const opponentIn = ({ positions, next_to_act }: SnapshotInput) =>
  positions[next_to_act === 'oop' ? 'ip' : 'oop'];

/** What the figures of a decision are against: "all that BB can hold here", or the hands that made his bet. */
export function hisHandsWords(
  { node, opponent, isArrival }: Pick<DecisionSpot, 'node' | 'opponent' | 'isArrival'>,
  who: string = opponent,
): string {
  if (isArrival) return `all hands with which ${who} came to the ${STREET_OF[node.board.length]}`;
  return node.menu.includes('F') ? `the hands with which ${who} bets here` : `all that ${who} can hold here`;
}
const STREET_OF: Record<number, string> = { 3: 'flop', 4: 'turn', 5: 'river' };

/** The same decision with what both began its street with. */
export function onArrival(spot: DecisionSpot): DecisionSpot {
  const begun = (range: StreetReach[]) => range.map(held => ({ ...held, reach: held.root_weight }));
  const { node } = spot;
  const ranges = { range_oop: begun(node.range_oop), range_ip: begun(node.range_ip) };
  return { ...spot, isArrival: true, node: { ...node, ...ranges } };
}
