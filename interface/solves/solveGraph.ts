import type { SolveReach, SolveViewerNode } from '../../poker/solverNode';
import { serializeWeightedCombos } from '../../poker/weightedCombos';
import {
  type DecisionRef,
  type GraphArtifact,
  nodeAt,
  type SolveArtifact,
  type SolveGraph,
  type SolveJob,
  type StudyStreet,
} from '../../study/solves';

/** What is solved of a hand. */
export type StudiedSolves = {
  /** The decision's own solve, and the next cards that the player has had solved. */
  graph: SolveGraph;
  /** The solves of the streets that were played, each linked to the one before. */
  playedArtifacts: Record<string, GraphArtifact>;
};

export const EMPTY_GRAPH: SolveGraph = { rootArtifactId: null, activeArtifactId: null, artifacts: {} };

const STREET_ORDER = { flop: 0, turn: 1, river: 2 } satisfies Record<StudyStreet, number>;

/** One solve as a graph of its own. */
export function graphFromArtifact(artifact: SolveArtifact | null, solveKey: string | null): SolveGraph {
  if (!artifact || !solveKey) return EMPTY_GRAPH;
  const entry = graphArtifactOf(artifact, solveKey);
  return { rootArtifactId: solveKey, activeArtifactId: solveKey, artifacts: { [solveKey]: entry } };
}

export function graphArtifactOf(artifact: SolveArtifact, solveKey: string): GraphArtifact {
  const { board = [], street = 'flop', positions, nodes = [] } = artifact.viewer;
  const root = nodes[0];
  return {
    id: solveKey,
    street,
    root: {
      board,
      pot: root?.pot ?? 0,
      stack_oop: root?.stack_oop ?? 0,
      stack_ip: root?.stack_ip ?? 0,
      oop_range: weightedText(root?.range_oop),
      ip_range: weightedText(root?.range_ip),
      positions: positions ?? { oop: 'OOP', ip: 'IP' },
      next_to_act: root?.actor ?? 'oop',
      preset: artifact.metadata?.profile ?? '',
      line: '',
    },
    job: jobOf({ solve_key: solveKey, state: 'succeeded', progress: 100, result: artifact }),
    parent: null,
  };
}

/** A job with what is known of it. */
export const jobOf = (known: Pick<SolveJob, 'solve_key' | 'state'> & Partial<SolveJob>): SolveJob => ({
  job_id: known.solve_key,
  progress: 0,
  result: null,
  snapshot: null,
  error: null,
  created_at: '',
  updated_at: '',
  ...known,
});

const weightedText = (range: SolveReach[] | null | undefined) =>
  serializeWeightedCombos(
    (range ?? []).filter(({ reach }) => reach > 0).map(({ combo, reach }) => ({ combo, weight: reach })),
  );

/** The check or call after which the next card comes. */
export const streetClosingAction = (node: SolveViewerNode | null | undefined): string | null =>
  node?.menu.find(
    code => code !== 'F' && node.edges.some(({ action, kind }) => action === code && kind === 'street_end'),
  ) ?? null;

/** Links the solves of the streets that were played, each to the node that the street before was left at. */
export function linkPlayedStreets(entries: readonly { entry: GraphArtifact; ref: DecisionRef }[]) {
  const sorted = entries.toSorted((a, b) => STREET_ORDER[a.entry.street] - STREET_ORDER[b.entry.street]);
  const byId = new Map(sorted.map(({ entry }) => [entry.id, entry]));
  const linked = sorted.map(({ entry, ref }): GraphArtifact => {
    const parent = ref.parent && byId.get(ref.parent.solveKey);
    const node = parent?.job.result && nodeAt(parent.job.result.viewer, ref.parent!.nodeIndex);
    const action = streetClosingAction(node);
    if (!parent || !node || !action) return entry;
    return {
      ...entry,
      parent: {
        artifactId: parent.id,
        nodeIndex: node.node_index,
        action,
        runout: entry.root.board.at(-1) ?? '',
        label: '',
        returnSelection: { nodeIndex: node.node_index, handClass: 'AA', combo: null },
      },
    };
  });
  return { linked: Object.fromEntries(linked.map(entry => [entry.id, entry])), order: linked.map(({ id }) => id) };
}

/** The decision's own solve, among others, knows the street before only as one of the played ones. */
export const withParents = (artifacts: Record<string, GraphArtifact>, played: Record<string, GraphArtifact>) =>
  Object.fromEntries(
    Object.entries(artifacts).map(([id, entry]) => [id, entry.parent ? entry : (played[id] ?? entry)]),
  );

/** A solve of the hand, with the street before it. */
export function solveOf({ graph, playedArtifacts }: StudiedSolves, id: string): GraphArtifact | undefined {
  const own = graph.artifacts[id];
  return own?.parent ? own : (playedArtifacts[id] ?? own);
}

/** The streets to go through: those that were played, as long as one of them is shown, or those that lead to another card. */
export function streetTrail(solves: StudiedSolves, playedIds: readonly string[], shownId: string | null) {
  const { graph, playedArtifacts } = solves;
  const lastPlayed = playedIds.at(-1);
  const isPlayed = shownId === graph.rootArtifactId || (shownId !== null && playedIds.includes(shownId));
  return isPlayed && lastPlayed && playedArtifacts[lastPlayed]
    ? artifactChain({ ...graph.artifacts, ...playedArtifacts }, lastPlayed)
    : artifactChain({ ...playedArtifacts, ...withParents(graph.artifacts, playedArtifacts) }, shownId);
}

/** The solves that lead to one of them, the first street first. */
export function artifactChain(artifacts: Record<string, GraphArtifact>, id: string | null): GraphArtifact[] {
  const chain: GraphArtifact[] = [];
  let next = id === null ? undefined : artifacts[id];
  while (next && !chain.includes(next)) {
    chain.unshift(next);
    next = next.parent ? artifacts[next.parent.artifactId] : undefined;
  }
  return chain;
}
