import { formatActionCode } from '../../poker/actionCodes';
import type { Card } from '../../poker/cards';
import { type SolveStep, type SolveViewerNode, stepSolverNode } from '../../poker/solverNode';
import { rangeWithoutDeadCards } from '../../poker/weightedCombos';
import {
  type SolveJob,
  type SolveSpot,
  type SolveViewer,
  type StudySelection,
  streetOfBoard,
} from '../../study/solves';
import { isSameBoard } from './evidence';

/** The wish to see the next street after an action and a card. */
export type RunoutRequest = {
  /** The same for the same card after the same action. */
  key: string;
  card: Card;
  /** What the next street starts from. */
  root: SolveSpot;
  label: string;
  sourceArtifactId: string;
  sourceSolveKey: string;
  sourceNodeIndex: number;
  sourceAction: string;
  returnSelection: StudySelection;
};
/** The next street on its way, or the one that could not be solved. */
export type PendingRunout = RunoutRequest & { job: SolveJob };

export type RunoutSource = {
  root: SolveSpot;
  viewer: SolveViewer;
  node: SolveViewerNode;
  job: SolveJob;
  selection: StudySelection;
  artifactId: string;
};

export function runoutRequest(source: RunoutSource, action: string, card: Card): RunoutRequest {
  const { root, viewer, node, job, selection, artifactId } = source;
  const branch = stepSolverNode(viewer, node, action);
  const sourceSolveKey = job.result?.metadata?.solve_key || job.solve_key;
  return {
    key: [sourceSolveKey, node.node_index, action, card].join(':'),
    card,
    root: continuationRoot({ root, viewer, node, boundary: branch, card }),
    label: `${formatActionCode(action)} · ${card}`,
    sourceArtifactId: artifactId,
    sourceSolveKey,
    sourceNodeIndex: node.node_index,
    sourceAction: action,
    returnSelection: selection,
  };
}

type Continuation = Pick<RunoutSource, 'root' | 'viewer' | 'node'> & { boundary: SolveStep; card: Card };

/** The street after a closing action: both ranges as they get there, without the card that came. */
export function continuationRoot({ root, viewer, node, boundary, card }: Continuation): SolveSpot {
  const mismatch = boardMismatchReason(root, viewer, node);
  if (mismatch) throw new Error(`Cannot open next street: ${mismatch}`);
  if (node.board.includes(card)) throw new Error(`${card} is already on the board`);
  const board = [...node.board, card];
  const street = streetOfBoard(board);
  return {
    ...root,
    tag: [root.tag || 'solve', street, card, node.node_index].join('-'),
    board,
    pot: boundary.pot,
    stack_oop: boundary.stack_oop,
    stack_ip: boundary.stack_ip,
    oop_range: rangeWithoutDeadCards(boundary.oop_range, board),
    ip_range: rangeWithoutDeadCards(boundary.ip_range, board),
    positions: viewer.positions,
    next_to_act: 'oop',
    line: [...node.history, formatActionCode(boundary.action)].join(' / '),
    preset: `${root.preset}_${street}_subgame`,
  };
}

/** Why a node can't be gone on from: it belongs to another board. */
export function boardMismatchReason(
  root: Pick<SolveSpot, 'board'>,
  viewer: Pick<SolveViewer, 'board'>,
  node: Pick<SolveViewerNode, 'board'>,
): string | null {
  const [rootCards, viewerCards, nodeCards] = [root, viewer, node].map(({ board }) => board.join(' '));
  if (!sameCards(root.board, viewer.board)) {
    return `source root board ${rootCards} does not match viewer board ${viewerCards}`;
  }
  if (!sameCards(viewer.board, node.board)) return `viewer board ${viewerCards} does not match node board ${nodeCards}`;
  return null;
}

/** In whatever order. */
export const sameCards = (a: readonly Card[], b: readonly Card[]) => isSameBoard(a.toSorted(), b.toSorted());
