import { groupBy } from '../../figures/groupBy';
import type { Card } from '../../poker/cards';
import type { SolveSide, SolveViewerNode } from '../../poker/solverNode';
import { GRID_RANKS } from '../../poker/startingHands';
import type { GraphArtifact, SolveGraph, SolveViewer } from '../../study/solves';
import { type ReadNode, readNode } from './readNode';

/**
 * All solved streets of a hand as one tree. The first decision is "root", what follows an action is its place in the menu,
 * "0-1", and a street that has been solved for a next card begins with "0-1-c46". Nodes are read when they are first asked for.
 */
export type SolveForest = {
  spot: { positions: Record<SolveSide, string>; preset: string | null } | null;
  idFor: (artifactId: string, nodeIndex: number) => string | null;
  nodeAt: (id: string) => ReadNode | null;
  has: (id: string) => boolean;
  /** Where the next street begins after an action that closes one, for each card that has been solved. */
  cardNodesAfter: (id: string) => string[];
};

/** What a tree needs of a solved street. */
type SolvedStreet = Pick<GraphArtifact, 'id' | 'parent'> & {
  root: Pick<GraphArtifact['root'], 'positions' | 'preset'>;
  job: Pick<GraphArtifact['job'], 'result' | 'snapshot'>;
};

const DEFAULT_BB_SIZE_CHIPS = 10;
const CARD_ORDER = GRID_RANKS.toReversed().flatMap(rank => [...'shdc'].map(suit => rank + suit));
const cardIndex = (card: Card) => CARD_ORDER.indexOf(card);

/** `first` is the solve of the street where it all begins. Null where there is nothing of it. */
export function buildSolveForest(
  { artifacts }: { artifacts: Record<string, SolvedStreet> },
  first: SolvedStreet,
  bbSizeChips = DEFAULT_BB_SIZE_CHIPS,
): SolveForest | null {
  const nodes = new Map<string, SolveViewerNode>();
  const ids = new Map<string, string>();
  const cardNodes = new Map<string, string[]>();
  const continuations = groupBy(
    Object.values(artifacts).filter(({ parent }) => parent),
    ({ parent }) => keyOf(parent!.artifactId, parent!.nodeIndex, parent!.action),
  );

  function addStreet(artifact: SolvedStreet, id: string) {
    const inStreet = artifactViewer(artifact)?.nodes ?? [];
    const byIndex = new Map(inStreet.map(node => [node.node_index, node]));
    const start = byIndex.get(0) ?? inStreet[0];
    if (start) addNode(artifact, byIndex, start, id);
  }

  function addNode(
    artifact: SolvedStreet,
    inStreet: ReadonlyMap<number, SolveViewerNode>,
    node: SolveViewerNode,
    id: string,
  ) {
    const key = keyOf(artifact.id, node.node_index);
    if (ids.has(key)) return; // a damaged solve could lead in a circle
    ids.set(key, id);
    nodes.set(id, node);
    for (const [slot, action] of node.menu.entries()) {
      const edge = node.edges.find(candidate => candidate.action === action) ?? node.edges[slot];
      const next = childId(id, slot);
      const child = edge?.kind === 'decision' && inStreet.get(edge.child_node_index ?? -1);
      if (child) addNode(artifact, inStreet, child, next);
      if (edge?.kind !== 'street_end') continue;
      for (const street of continuations.get(keyOf(artifact.id, node.node_index, action)) ?? []) {
        const card = cardIndex(street.parent!.runout);
        if (card < 0) continue;
        const begin = `${next}-c${card}`;
        addStreet(street, begin);
        if (nodes.has(begin)) cardNodes.set(next, [...(cardNodes.get(next) ?? []), begin]);
      }
    }
  }

  addStreet(first, 'root');
  if (nodes.size === 0) return null;

  const read = new Map<string, ReadNode>();
  return {
    spot: first.root.positions ? { positions: first.root.positions, preset: first.root.preset ?? null } : null,
    idFor: (artifactId, nodeIndex) => ids.get(keyOf(artifactId, nodeIndex)) ?? null,
    has: id => nodes.has(id),
    cardNodesAfter: id => cardNodes.get(id) ?? [],
    nodeAt(id) {
      const node = nodes.get(id);
      if (!node) return null;
      const known = read.get(id) ?? readNode(id, node, bbSizeChips);
      read.set(id, known);
      return known;
    },
  };
}

/** What follows the action at a place of the menu. */
export const childId = (id: string, slot: number) => (id === 'root' ? String(slot) : `${id}-${slot}`);

/** The decision before, and the place of the action that led from it. Null where a street begins. */
export function stepBefore(id: string): { id: string; slot: number } | null {
  const slot = id.split('-').at(-1)!;
  if (!/^\d+$/.test(slot)) return null;
  return { id: id.slice(0, -slot.length - 1) || 'root', slot: Number(slot) };
}

const artifactViewer = ({ job }: SolvedStreet): Partial<SolveViewer> | undefined =>
  job.result?.viewer ?? job.snapshot?.viewer;

const keyOf = (...parts: (string | number)[]) => parts.join('#');

/** The solve that a solve goes back to. */
export function firstStreetOf({ artifacts }: SolveGraph, id: string): GraphArtifact | undefined {
  let street = artifacts[id];
  for (const seen = new Set<string>(); street?.parent && !seen.has(street.id); ) {
    seen.add(street.id);
    const before = artifacts[street.parent.artifactId];
    if (!before) break;
    street = before;
  }
  return street;
}
