import { actionKey, actionKindOf, actionSizeOf, formatActionCode, sortActionMenu } from '../../../poker/actionCodes';
import { chipsToBb, formatSolverBb, formatStudyBb } from '../../../poker/numberFormats';
import type { SolveSide, SolveViewerNode } from '../../../poker/solverNode';
import { isSameSize } from '../../../study/handLine';
import { type GraphArtifact, nodeAt, type SolveViewer } from '../../../study/solves';
import { type ActionLead, actionLead, type TakenAction } from '../../solves/actionLead';
import { beginsWith, nextPlayedAction, type PlayedSolvePath } from '../../solves/playedPath';
import type { PendingRunout } from '../../solves/runoutRequest';
import type { StudiedSolves } from '../../solves/solveGraph';

export type PathInput = {
  solves: StudiedSolves;
  /** From the first street down. */
  trail: readonly GraphArtifact[];
  shownId: string | null;
  shownNode: SolveViewerNode;
  pending: PendingRunout | null;
  /** The deepest node that was reached in each solve on the current line. */
  remembered: ReadonlyMap<string, number>;
  playedLines: ReadonlyMap<string, PlayedSolvePath>;
  heroSide: SolveSide | null;
};

export type PathStreet = {
  artifact: GraphArtifact;
  viewer: SolveViewer;
  stages: PathStage[];
  isShown: boolean;
  /** To its beginning, or to the choice of another card for it. */
  leadsTo: ActionLead;
  /** The next street, which is still being solved or could not be. */
  pending: PendingRunout | null;
};
export type PathStage = {
  node: SolveViewerNode;
  seat: string;
  stack: string;
  isShown: boolean;
  actions: PathAction[];
};
export type PathAction = {
  code: string;
  words: string;
  leadsTo: ActionLead;
  isOnLine: boolean;
  playedBy: 'hero' | 'villain' | null;
  /** The size that was really played, where the solve has only one near it. */
  playedSize: string | null;
};

const viewerOf = ({ job }: GraphArtifact) => job.result?.viewer ?? null;

/** The line through all solved streets, stage by stage. */
export function solvedPath(input: PathInput): PathStreet[] {
  const drawn = drawnTrail(input).filter(artifact => viewerOf(artifact)?.nodes.length);
  const leadOf = (taken: TakenAction) => actionLead(taken, input.solves, input.shownId);
  return drawn.map((artifact, place) => {
    const viewer = viewerOf(artifact)!;
    const next = drawn[place + 1];
    const isShown = artifact.id === input.shownId;
    const pending = !next && input.pending?.sourceArtifactId === artifact.id ? input.pending : null;
    const played = input.playedLines.get(artifact.id);
    // A street that was played but not looked at yet shows how far the hand got.
    const reached = isShown ? input.shownNode.node_index : played?.decisionNode;
    const left = next?.parent?.nodeIndex ?? pending?.sourceNodeIndex;
    const lastIndex = left ?? input.remembered.get(artifact.id) ?? reached;
    const last = nodeAt(viewer, lastIndex) ?? viewer.nodes[0]!;
    const closing =
      next?.parent?.action ?? (pending?.sourceNodeIndex === last.node_index ? pending.sourceAction : null);

    const stages = Array.from({ length: last.history.length + 1 }, (_, depth) => {
      const start = last.history.slice(0, depth);
      return viewer.nodes.find(({ history }) => history.length === depth && beginsWith(history, start));
    }).filter(node => node !== undefined);
    return {
      artifact,
      viewer,
      isShown,
      leadsTo: (place > 0 && artifact.parent && leadOf(artifact.parent)) || { to: 'street', artifactId: artifact.id },
      pending,
      stages: stages.map((node): PathStage => {
        const taken = node === last ? closing : last.history[node.history.length]!;
        const playedHere = nextPlayedAction(played, node);
        const isAction = (code: string, other: string | null) => other !== null && actionKey(code) === actionKey(other);
        return {
          node,
          seat: viewer.positions[node.actor].toUpperCase(),
          stack: formatSolverBb(node.actor === 'oop' ? node.stack_oop : node.stack_ip),
          isShown: isShown && node.node_index === input.shownNode.node_index,
          actions: sortActionMenu(node.menu).map(code => ({
            code,
            playedSize: isAction(code, playedHere) ? otherSize(code, played?.sizesBb?.[node.history.length]) : null,
            words: formatActionCode(code),
            leadsTo: leadOf({ artifactId: artifact.id, nodeIndex: node.node_index, action: code }),
            isOnLine: isAction(code, taken),
            playedBy: isAction(code, playedHere) ? (node.actor === input.heroSide ? 'hero' : 'villain') : null,
          })),
        };
      }),
    };
  });
}

/** Whoever is all-in has bet what there was. */
function otherSize(code: string, playedBb: number | null | undefined): string | null {
  const size = actionSizeOf(code);
  const isOther = playedBb && size && actionKindOf(code) !== 'all-in' && !isSameSize(playedBb, chipsToBb(size));
  return isOther ? formatStudyBb(playedBb) : null;
}

/** Later streets belong to the path only as long as the shown node is on the way to them. */
function drawnTrail({ trail, shownId, shownNode, pending }: PathInput): readonly GraphArtifact[] {
  const source = pending ? trail.findIndex(({ id }) => id === pending.sourceArtifactId) : -1;
  if (source >= 0) return trail.slice(0, source + 1);
  const shown = trail.findIndex(({ id }) => id === shownId);
  const next = shown < 0 ? undefined : trail[shown + 1];
  if (!next?.parent) return trail;
  const exit = nodeAt(viewerOf(trail[shown]!) ?? { nodes: [] }, next.parent.nodeIndex);
  return exit && beginsWith(exit.history, shownNode.history) ? trail : trail.slice(0, shown + 1);
}

/** Stepping back keeps the later stages of a line, another branch drops them. */
export function rememberNode(
  remembered: ReadonlyMap<string, number>,
  id: string,
  viewer: SolveViewer,
  shown: SolveViewerNode,
): ReadonlyMap<string, number> {
  const before = nodeAt(viewer, remembered.get(id));
  if (before && beginsWith(before.history, shown.history)) return remembered;
  return new Map(remembered).set(id, shown.node_index);
}
