import { type Card, RANKS, SUITS, type Suit } from '../../poker/cards';
import type { SolveReach, SolveViewerNode } from '../../poker/solverNode';
import type { SolveArtifact } from '../../study/solves';

type SuitMap = Partial<Record<string, string>>;

// Every decision of a hand reads the same solves. The renamed ones go when their originals do.
const renamedSolves = new WeakMap<SolveArtifact, Map<string, SolveArtifact>>();

/** A solve in the suits of the hand it is read for. One solve serves every hand that differs in its suits alone. */
export function remapArtifactSuits(artifact: SolveArtifact, suitMap: SuitMap = {}): SolveArtifact {
  const changes = Object.entries(suitMap).filter(([from, to]) => from !== to);
  if (changes.length === 0) return artifact;
  const key = changes.map(change => change.join('')).join();
  const renamed = renamedSolves.get(artifact) ?? new Map<string, SolveArtifact>();
  const known = renamed.get(key) ?? rename(artifact, suitMap);
  renamedSolves.set(artifact, renamed.set(key, known));
  return known;
}

function rename(artifact: SolveArtifact, suitMap: SuitMap): SolveArtifact {
  const renameCard = (card: Card) =>
    card.length < 2 ? card : card.slice(0, -1) + (suitMap[card.at(-1)!] ?? card.at(-1));
  const combos = new Map<string, string>();
  const renameCombo = (combo: string) => {
    const known = combos.get(combo);
    if (known) return known;
    const renamed = combo.length === 4 ? inOrder(renameCard(combo.slice(0, 2)), renameCard(combo.slice(2))) : combo;
    combos.set(combo, renamed);
    return renamed;
  };
  const renameAll = <Entry extends { combo: string }>(entries: Entry[]): Entry[] =>
    entries.map(entry => ({ ...entry, combo: renameCombo(entry.combo) }));
  const renameRange = (range: SolveReach[] | null | undefined) => range && renameAll(range);

  const renameNode = (node: SolveViewerNode): SolveViewerNode => ({
    ...node,
    board: node.board.map(renameCard),
    combos: Object.fromEntries(Object.entries(node.combos).map(([hand, entries]) => [hand, renameAll(entries)])),
    range_oop: renameRange(node.range_oop),
    range_ip: renameRange(node.range_ip),
  });
  const { viewer } = artifact;
  return {
    ...artifact,
    viewer: { ...viewer, board: viewer.board.map(renameCard), nodes: viewer.nodes.map(renameNode) },
  };
}

/** The lower rank first, equal ranks by their suits. */
function inOrder(card: Card, other: Card): string {
  const place = (one: Card) => RANKS.indexOf(one[0]!) * 4 + SUITS.indexOf(one[1] as Suit);
  return place(card) <= place(other) ? card + other : other + card;
}
