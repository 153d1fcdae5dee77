import type { BettingStreet, HandRecord, ScriptAction } from '../handHistory/handRecord';
import { actionKindOf, actionSizeOf, isBetOrRaise, isSizedAggression } from '../poker/actionCodes';
import { chipsToBb } from '../poker/numberFormats';
import type { SolveEdge, SolveSide } from '../poker/solverNode';
import { ALL_IN_FROM } from '../solver/betting';
import type { StreetNode } from '../solver/street';
import { isDecision } from './handActions';

/** One action of the two players of a solved flop, as it was played. */
export type StreetMove = {
  /** Its place in the script of the hand. */
  actionIndex: number;
  side: SolveSide;
  type: string;
  /** What he then has in front of him. */
  totalBb: number;
  /** The same in parts of what both can lose on this street. */
  stackShare: number;
};

/** The same action in a solve. */
export type SolvedMove = {
  move: StreetMove;
  /** Where it was decided. */
  node: StreetNode;
  /** Null when the solve offers nothing like it. */
  code: string | null;
  /** The solve lacks the size, and the code is the nearest one if any is near. */
  isNearest: boolean;
  /** What he then has in front of him, in chips of the solve. */
  chips: number;
};

export type SolvedLine = {
  /** As many as the solve can follow. */
  moves: SolvedMove[];
  /** The action that led to the next street. */
  closing: { node: StreetNode; actionIndex: number } | null;
  /** Where somebody still has to decide. Null after the last action, and once the line has left the solve. */
  next: StreetNode | null;
};

export function streetMoves(hand: HandRecord, street: BettingStreet, players: Record<SolveSide, number>): StreetMove[] {
  const { actionScript, header } = hand;
  const isHere = (entry: HandRecord['actionScript'][number]): entry is ScriptAction =>
    !entry.isNewStreet && entry.street === street && isDecision(entry);
  const stacks = Object.values(players).map(
    player => actionScript.find(entry => isHere(entry) && entry.playerIndex === player) as ScriptAction | undefined,
  );
  const stack = Math.min(...stacks.map(first => first?.action.chips ?? Number.POSITIVE_INFINITY));
  return actionScript.flatMap((entry, actionIndex) => {
    if (!isHere(entry)) return [];
    const { type, chipsInFront = 0 } = entry.action;
    const side = entry.playerIndex === players.oop ? 'oop' : 'ip';
    return [{ actionIndex, side, type, totalBb: chipsInFront / header.bb, stackShare: chipsInFront / stack }];
  });
}

/** Finds every move in a solved street. Pots differ once a size was read at the nearest one, so sizes follow the pot. */
export function followMoves(nodes: StreetNode[], moves: StreetMove[], potBb: number): SolvedLine {
  const followed: SolvedMove[] = [];
  const [root] = nodes as [StreetNode];
  const chipsPerBb = root.pot / potBb;
  let node: StreetNode | undefined = root;
  for (const move of moves) {
    if (node?.actor !== move.side) return { moves: followed, closing: null, next: null };
    const code = codeOf(node, move, chipsPerBb);
    const isNearest = !PASSIVE_CODES[move.type] && !(code && isPlayedSize(code, move));
    followed.push({ move, node, code, isNearest, chips: move.totalBb * chipsPerBb });

    const actionIndex: number = code === null ? -1 : node.menu.indexOf(code);
    const edge: SolveEdge | undefined = node.edges[actionIndex];
    if (edge?.kind === 'street_end') return { moves: followed, closing: { node, actionIndex }, next: null };
    node = edge?.kind === 'decision' ? nodes.find(({ node_index }) => node_index === edge.child_node_index) : undefined;
  }
  return { moves: followed, closing: null, next: node ?? null };
}

const PASSIVE_CODES: Partial<Record<string, string>> = { check: 'X', call: 'C', fold: 'F' };

/** A bet of half the size, or twice, is another bet. */
export const MOST_APART = 2;

function codeOf({ menu }: StreetNode, { type, totalBb, stackShare }: StreetMove, chipsPerBb: number): string | null {
  const passive = PASSIVE_CODES[type];
  if (passive) return menu.includes(passive) ? passive : null;

  const allIn = menu.find(code => actionKindOf(code) === 'all-in');
  if (allIn && stackShare >= ALL_IN_FROM) return allIn;
  const chips = totalBb * chipsPerBb;
  const nearest = nearestSize(menu.filter(isSizedAggression), chips);
  return nearest && timesApart(nearest, chips) <= MOST_APART ? nearest : null;
}

/**
 * By which code a move is graded and told. The line may go on as after an all-in, but a bet that leaves chips behind is none, and one
 * that leads out of the solve still has its price. Null where nothing like it can be done.
 */
export function gradedCode({ node: { menu }, move, code, chips }: SolvedMove): string | null {
  const isPlain = PASSIVE_CODES[move.type] !== undefined || move.stackShare >= ALL_IN_FROM;
  if (isPlain || !menu.some(other => actionKindOf(other) === 'all-in')) return code;
  return nearestSize(menu.filter(isBetOrRaise), chips) ?? `${menu.includes('F') ? 'R' : 'B'} ${Math.round(chips)}`;
}

const timesApart = (code: string, chips: number) => Math.exp(Math.abs(Math.log(actionSizeOf(code) / chips)));
const nearestSize = (codes: readonly string[], chips: number) =>
  codes.toSorted((a, b) => timesApart(a, chips) - timesApart(b, chips))[0];

/** Sizes are whole chips in a solve, and players round them too. */
export const isSameSize = (playedBb: number, solvedBb: number) => Math.abs(playedBb / solvedBb - 1) <= 0.05;

function isPlayedSize(code: string, { totalBb, stackShare }: StreetMove): boolean {
  if (actionKindOf(code) === 'all-in' && stackShare >= 1) return true;
  return isSameSize(totalBb, chipsToBb(actionSizeOf(code)));
}
