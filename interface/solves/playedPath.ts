import { actionKey, actionKindOf, actionSizeOf, isSizedAggression } from '../../poker/actionCodes';
import { SOLVER_CHIPS_PER_BB } from '../../poker/numberFormats';
import type { SolveViewerNode } from '../../poker/solverNode';
import type { DecisionRef } from '../../study/solves';
import { streetClosingAction } from './solveGraph';

/** The way that a hand took through a solve, as far as the hero's decisions tell it. */
export type PlayedSolvePath = {
  solveKey: string;
  /** Action codes from the root. */
  path: string[];
  /** What was really bet at each of them, in big blinds: a solve has set sizes. Null where nothing was. */
  sizesBb?: (number | null)[];
  /** Where the hero decided last. */
  decisionNode: number | null;
};

/** What the path needs of a hand's analysis. */
export type PlayedAnalysis = {
  snapshots?: PlayedSnapshot[];
  mistakes?: PlayedCode[];
  inaccuracies?: PlayedCode[];
  sizeSubstitutions?: PlayedCode[];
};
type PlayedCode = { snapshotIndex: number; playedActionId?: string };
type PlayedSnapshot = {
  solverRef?: { version?: string; solveKey?: string; nodeIndex?: number; parent?: DecisionRef['parent'] } | null;
  /** False where the decision is another player's. */
  heroActs?: boolean;
  decisionPoint?: { heroAction?: { action?: HeroAction } };
  street?: string;
  snapshotInput?: { streetActionsHistory?: { [street: string]: string[] | undefined } } | null;
};
type HeroAction = { type?: string; allin?: boolean; amountBB?: unknown; raiseTo?: unknown; amount?: unknown };

export function playedSolvePath(
  analysis: PlayedAnalysis | null | undefined,
  solveKey: string | null | undefined,
  nodes: readonly SolveViewerNode[],
  bbSizeChips = SOLVER_CHIPS_PER_BB,
): PlayedSolvePath | null {
  if (!analysis || !solveKey || nodes.length === 0) return null;
  const byIndex = new Map(nodes.map(node => [node.node_index, node]));
  let path: string[] | null = null;
  let decision: SolveViewerNode | null = null;
  let done: readonly string[] = [];
  const consider = (node: SolveViewerNode, next: string | null) => {
    const candidate = next === null ? node.history : [...node.history, next];
    if (!path || candidate.length > path.length) path = candidate;
  };

  for (const [place, { solverRef, heroActs, street = '', snapshotInput }] of (analysis.snapshots ?? []).entries()) {
    const own = solverRef?.solveKey === solveKey && heroActs !== false ? byIndex.get(solverRef.nodeIndex!) : undefined;
    if (own) {
      consider(own, playedActionAtNode(analysis, place, own, bbSizeChips));
      if (!decision || own.history.length > decision.history.length) {
        decision = own;
        done = snapshotInput?.streetActionsHistory?.[street] ?? [];
      }
    }
    const { parent } = solverRef ?? {};
    const left = parent?.solveKey === solveKey ? byIndex.get(parent.nodeIndex) : undefined;
    if (left) consider(left, streetClosingAction(left));
  }
  const decisionNode = (decision as SolveViewerNode | null)?.node_index ?? null;
  return path && { solveKey, path, decisionNode, ...(done.length > 0 && { sizesBb: done.map(sizeIn) }) };
}

/** "bet 3.3" */
const sizeIn = (words: string) => Number(/^(?:bet|raise) ([\d.]+)$/.exec(words)?.[1]) || null;

/** What the hero did at a node, as a code of its menu. A size that the menu lacks becomes the nearest one. */
export function playedActionAtNode(
  analysis: PlayedAnalysis,
  snapshotIndex: number,
  { menu }: Pick<SolveViewerNode, 'menu'>,
  bbSizeChips = SOLVER_CHIPS_PER_BB,
): string | null {
  const { mistakes = [], inaccuracies = [], sizeSubstitutions = [] } = analysis;
  const graded = [...mistakes, ...inaccuracies, ...sizeSubstitutions].find(
    entry => entry.snapshotIndex === snapshotIndex && entry.playedActionId,
  );
  if (graded && menu.includes(graded.playedActionId!)) return graded.playedActionId!;

  const action = analysis.snapshots?.[snapshotIndex]?.decisionPoint?.heroAction?.action;
  const type = action?.type?.toLowerCase();
  if (!action || !type) return null;
  if (type === 'check' || type === 'call' || type === 'fold')
    return menu.find(code => actionKindOf(code) === type) ?? null;

  const sized = menu.filter(isSizedAggression);
  const allIn = action.allin && sized.find(code => actionKindOf(code) === 'all-in');
  if (allIn) return allIn;
  const ofKind = sized.filter(code => actionKindOf(code) === (type === 'raise' ? 'raise' : 'bet'));
  const pool = ofKind.length > 0 ? ofKind : sized;
  const chips = Number(action.amountBB ?? action.raiseTo ?? action.amount ?? Number.NaN) * bbSizeChips;
  const distance = (code: string) => Math.abs(actionSizeOf(code) - chips);
  if (!Number.isFinite(chips)) return pool[0] ?? null;
  return pool.reduce<string | null>((best, code) => (best && distance(best) <= distance(code) ? best : code), null);
}

type Position = Pick<SolveViewerNode, 'history'>;

export const isOnPlayedPath = (played: Pick<PlayedSolvePath, 'path'> | null | undefined, { history }: Position) =>
  Boolean(played && beginsWith(played.path, history));

/** What was played at a node on the way, as far as it is known. */
export const nextPlayedAction = (played: Pick<PlayedSolvePath, 'path'> | null | undefined, node: Position) =>
  (isOnPlayedPath(played, node) && played!.path[node.history.length]) || null;

/** Whether a row of actions begins with another one. */
export const beginsWith = (path: readonly string[], start: readonly string[]) =>
  start.length <= path.length && start.every((code, i) => actionKey(code) === actionKey(path[i]!));
