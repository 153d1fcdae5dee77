import { sum, sumOf } from '../figures/sums';
import { formatActionCode, rawActionKey } from './actionCodes';
import { swapComboCards } from './startingHands';
import { serializeWeightedCombos } from './weightedCombos';

export type SolveSide = 'oop' | 'ip';
export const otherSide = (side: SolveSide): SolveSide => (side === 'oop' ? 'ip' : 'oop');

/** One decision of a solved game tree, as the solver sends it. Amounts are in solver chips. */
export type SolveViewerNode = {
  node_index: number;
  /** The action codes that lead here from the root. */
  history: string[];
  /** The codes to choose from. Every list of frequencies follows its order. */
  menu: string[];
  edges: SolveEdge[];
  actor: SolveSide;
  /** By starting hand: "AKs". */
  combos: Record<string, SolveCombo[]>;
  classes: Record<string, number[]>;
  aggregate: number[];
  range_oop?: SolveReach[] | null;
  range_ip?: SolveReach[] | null;
  board: string[];
  pot: number;
  stack_oop: number;
  stack_ip: number;
};

export type SolveEdge = {
  action: string;
  kind: 'decision' | 'street_end' | 'terminal';
  child_node_index?: number | null;
};
export type SolveReach = { combo: string; reach: number };
export type SolveCombo = {
  combo: string;
  frequencies: number[];
  input_weight: number;
  weight?: number;
  action_ev?: number[];
};

/** A solve's viewer, or whatever else holds its nodes. */
export type SolveNodes = { nodes: readonly SolveViewerNode[] };

/** What one action at a node leads to. */
export type SolveStep = {
  action: string;
  child_node_index: number | null;
  closes_street: boolean;
  pot: number;
  stack_oop: number;
  stack_ip: number;
  /** Weighted range texts. */
  oop_range: string;
  ip_range: string;
};

// A combo that is played less often than this does not reach the next node.
const LEAST_REACH = 1e-9;

export function findChildNode(viewer: SolveNodes, node: SolveViewerNode, action: string): SolveViewerNode | null {
  const key = rawActionKey(action);
  const edge = node.edges.find(candidate => rawActionKey(candidate.action) === key);
  if (edge?.kind === 'decision' && edge.child_node_index != null) {
    return viewer.nodes.find(({ node_index }) => node_index === edge.child_node_index) ?? null;
  }
  const path = [...node.history.map(rawActionKey), key];
  const leadsHere = ({ history }: SolveViewerNode) =>
    history.length === path.length && history.every((code, i) => rawActionKey(code) === path[i]);
  return viewer.nodes.find(leadsHere) ?? null;
}

export function stepSolverNode(viewer: SolveNodes, node: SolveViewerNode, action: string): SolveStep {
  const place = node.menu.findIndex(code => rawActionKey(code) === rawActionKey(action));
  if (place < 0) throw new Error(`Action ${action} is not in node ${node.node_index}`);

  const child = findChildNode(viewer, node, action);
  const isCall = formatActionCode(action) === 'Call';
  const isPassive = isCall || formatActionCode(action) === 'Check';
  const hasBothRanges = Boolean(node.range_oop?.length && node.range_ip?.length);

  const callChips = isCall ? Math.abs(node.stack_oop - node.stack_ip) : 0;
  const stackAfter = (side: SolveSide, stack: number) => (side === node.actor ? Math.max(0, stack - callChips) : stack);
  const playedShares = playedSharesAt(node, place);
  const rangeAfter = (side: SolveSide, range: SolveReach[] | null | undefined) => {
    const shareOf = (combo: string) => (side === node.actor ? (playedShares.get(combo) ?? 0) : 1);
    const weighted = (range ?? []).map(({ combo, reach }) => ({ combo, weight: reach * shareOf(combo) }));
    return serializeWeightedCombos(weighted.filter(({ weight }) => weight > LEAST_REACH));
  };
  return {
    action,
    child_node_index: child?.node_index ?? null,
    closes_street: hasBothRanges && child === null && isPassive,
    pot: node.pot + callChips,
    stack_oop: stackAfter('oop', node.stack_oop),
    stack_ip: stackAfter('ip', node.stack_ip),
    oop_range: rangeAfter('oop', node.range_oop),
    ip_range: rangeAfter('ip', node.range_ip),
  };
}

/** The actions that end the street, with the line that led there in words at its end. */
export function streetClosingActions(viewer: SolveNodes, node: SolveViewerNode) {
  return node.menu
    .map(action => stepSolverNode(viewer, node, action))
    .filter(step => step.closes_street)
    .map(step => ({ ...step, history: [...node.history, formatActionCode(step.action)] }));
}

/** A copy in which nobody plays an action less often than `threshold`: its share goes to the others. */
export function thresholdNodeFrequencies(node: SolveViewerNode, threshold: number): SolveViewerNode {
  const combos = Object.fromEntries(
    Object.entries(node.combos).map(([handClass, members]) => [
      handClass,
      members.map(combo => ({ ...combo, frequencies: withoutRareActions(combo.frequencies, threshold) })),
    ]),
  );
  const mixOf = (members: SolveCombo[]) => {
    const weight = sumOf(members, combo => combo.input_weight);
    if (weight === 0) return null;
    const mean = node.menu.map(
      (_, i) => sumOf(members, combo => combo.input_weight * (combo.frequencies[i] ?? 0)) / weight,
    );
    return withoutRareActions(mean, threshold);
  };
  const classes = Object.entries(combos).flatMap(([handClass, members]) => {
    const mix = mixOf(members);
    return mix ? [[handClass, mix] as const] : [];
  });
  return {
    ...node,
    combos,
    classes: Object.fromEntries(classes),
    aggregate: mixOf(Object.values(combos).flat()) ?? node.aggregate,
  };
}

/** How often each combo takes the action at a place of the menu. Its cards may stand in either order. */
function playedSharesAt(node: SolveViewerNode, place: number): Map<string, number> {
  const entries = Object.values(node.combos)
    .flat()
    .map(({ combo, frequencies }) => [combo, frequencies[place] ?? 0] as const);
  return new Map(
    entries.flatMap(([combo, share]) => [[combo, share] as const, [swapComboCards(combo), share] as const]),
  );
}

function withoutRareActions(frequencies: number[], threshold: number): number[] {
  const kept = frequencies.map(frequency => (frequency < threshold ? 0 : frequency));
  const total = sum(kept);
  if (total > 0) return kept.map(frequency => frequency / total);
  const mostPlayed = frequencies.indexOf(Math.max(...frequencies));
  return frequencies.map((_, i) => (i === mostPlayed ? 1 : 0));
}
