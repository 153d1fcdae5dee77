/*
 * Works out which range to show of the player who isn't acting at a node, and how to colour it. By
 * default that is his range on arrival; a chosen response moves on to the node after that action,
 * where he acts and his own strategy gives the colours. A highlight that points to another node of
 * the same board goes before both and is shown without such colours. The result holds the ranges
 * and texts, plus functions that look up a single hand on demand.
 */
import { groupBy } from '../../../figures/groupBy';
import { meanOf, sumOf } from '../../../figures/sums';
import { actionKey, actionWords, inThirdPerson, sortActionMenu } from '../../../poker/actionCodes';
import { formatPctShort } from '../../../poker/numberFormats';
import { otherSide, type SolveCombo, type SolveSide, type SolveViewerNode } from '../../../poker/solverNode';
import { handClassOfCombo } from '../../../poker/startingHands';
import { nodeAt, type SolveViewer } from '../../../study/solves';
import { type EvidenceHighlight, ghostClassesFor, highlightClassesFor, isSameBoard } from '../../solves/evidence';
import type { ShownCombo } from '../ranges/comboGrid.view';

/** An action after which the other player acts next. */
export type LensResponse = { id: string; label: string; child: SolveViewerNode };

type Lens = {
  node: SolveViewerNode;
  viewer: SolveViewer;
  highlight: EvidenceHighlight | null;
  /** A response's code, or "arrival". */
  lens: string;
  heroSide: SolveSide | null;
};

export const ARRIVAL = 'arrival';

/** Says who acts by his seat, and "you" of nobody but the hero. */
export function responsesOf(node: SolveViewerNode, viewer: SolveViewer, heroSide: SolveSide | null): LensResponse[] {
  // An action gives a response only if its edge leads to a decision and the other side makes it.
  // The rest are dropped, so this list can be shorter than the menu.
  return sortActionMenu(node.menu).flatMap(code => {
    const edge = node.edges.find(({ action }) => action === code);
    const child = edge?.kind === 'decision' ? nodeAt(viewer, edge.child_node_index) : undefined;
    if (!child || child.actor === node.actor) return [];
    const words = actionWords(code);
    const label =
      node.actor === heroSide
        ? `You ${words}`
        : `${viewer.positions[node.actor].toUpperCase()} ${inThirdPerson(words)}`;
    return [{ id: code, label, child }];
  });
}

/**
 * Codes are compared by their keys and not as raw text, so a code from a highlight or a lens
 * needn't be written exactly as in the menu.
 */
export const findResponse = (responses: readonly LensResponse[], code: string | null | undefined) =>
  code ? responses.find(({ id }) => actionKey(id) === actionKey(code)) : undefined;

/** The range that the panel shows, and what it is coloured by. */
export function arrivalReach({ node, viewer, highlight, lens, heroSide }: Lens) {
  const responses = responsesOf(node, viewer, heroSide);
  const own = highlight && isSameBoard(highlight.board, node.board) ? highlight : null;
  // The action that a highlight names wins over the lens. ARRIVAL is turned into null, so it finds
  // no response and leaves the arrival range.
  const active =
    findResponse(responses, highlight?.responseAction) ?? findResponse(responses, lens === ARRIVAL ? null : lens);
  // Only a highlight on this board, without also and for a different node, takes the panel
  // elsewhere. If nodeAt finds nothing, the panel falls back to the response or the node.
  const evidenceNode =
    own && !own.also && own.nodeIndex !== node.node_index ? nodeAt(viewer, own.nodeIndex) : undefined;

  const shown = evidenceNode ?? active?.child ?? node;
  // With a response this is also the side that acts in the child, as responsesOf keeps no other
  // children. That is why the child's combos can colour this range.
  const side = evidenceNode ? own!.actor : otherSide(node.actor);
  const range = (side === 'oop' ? shown.range_oop : shown.range_ip) ?? [];
  const coloring = evidenceNode ? undefined : active?.child;

  // Without an evidence node, a highlight of the current node still marks hands when a response's
  // child is shown.
  const isMeant = own && (own.nodeIndex === shown.node_index || (!evidenceNode && own.nodeIndex === node.node_index));
  const byClass = groupBy(range, ({ combo }) => handClassOfCombo(combo));
  // The plain mean over the combos listed for a hand: reaches of 1 and 0.5 give 0.75. Combos that
  // the range leaves out don't lower it.
  const reaches = new Map([...byClass].map(([hand, entries]) => [hand, meanOf(entries, ({ reach }) => reach)]));
  const seat = viewer.positions[side].toUpperCase();
  return {
    side,
    responses,
    active,
    evidenceNode,
    coloring,
    board: shown.board,
    title: `${seat} range`,
    eyebrow: evidenceNode ? (own!.label ?? '') : coloring ? afterwards(active!.label) : 'Arrival reach',
    reaches,
    largest: Math.max(0, ...reaches.values()),
    lit: highlightClassesFor(isMeant ? own : null, side),
    hatched: ghostClassesFor(isMeant ? own : null, side),
    color: own?.color ?? '#ffffff',
    claim: own?.label || 'hands',
    mixOf: (hand: string) => (coloring ? responseMix(coloring, coloring.combos[hand] ?? []) : null),
    combosOf: (hand: string): ShownCombo[] => {
      // A combo of the range that the child doesn't list keeps its weight but gets no frequencies
      // field at all.
      const played = new Map((coloring?.combos[hand] ?? []).map(({ combo, frequencies }) => [combo, frequencies]));
      return (byClass.get(hand) ?? []).map(({ combo, reach }) => {
        const frequencies = played.get(combo);
        return { combo, weight: reach, ...(frequencies && { frequencies }) };
      });
    },
    subtitleOf: (hand: string) => `${formatPctShort(reaches.get(hand) ?? 0)} reach`,
  };
}

/** "After you bet 3.3bb", "After BB bets 1.8bb" */
const afterwards = (label: string) => `After ${label.replace(/^You /, 'you ')}`;

/**
 * Averages the frequencies by how much of each combo gets there. With weights 1 and 0.5 and
 * frequencies 0.6 and 0 for an action, its share is 0.6 / 1.5 = 0.4. Null when no weight is left,
 * which also avoids dividing by zero.
 */
function responseMix({ menu }: SolveViewerNode, combos: readonly SolveCombo[]): number[] | null {
  const weight = sumOf(combos, ({ input_weight }) => input_weight);
  if (weight <= 0) return null;
  return menu.map(
    (_, action) => sumOf(combos, combo => combo.input_weight * (combo.frequencies[action] ?? 0)) / weight,
  );
}
