import { sum, sumOf } from '../figures/sums';
import { type Card, FULL_DECK } from '../poker/cards';
import type { SolveSide } from '../poker/solverNode';
import type { StreetArtifact, StreetNode, StreetProblem } from '../solver/street';
import { BET_SIZES } from '../study/flopProblem';
import { LEAST_SHARE, nextStreet } from '../study/nextStreet';
import { drawItem } from './drawItem';
import { type HandFunction, handFunctionOf } from './handFunction';

/** Gives numbers from 0 to 1. */
export type Chance = () => number;

/** A decision of a solved street and a hand to decide for, in the suits of the solve. */
export type DrawnDecision = { codes: string[]; nodeIndex: number; combo: string };
/** What both have done on a street, the card that comes, and what is to be solved there. */
export type DrawnStreet = { codes: string[]; problem: StreetProblem };

/** Two hands seldom want the same card. */
const DEALS_TRIED = 100;

/** Of all that bet. A size that fewer choose leaves only odd hands, and what is right against those is right against nobody else. */
const USUAL_SIZE = 0.15;

/**
 * Follows a line such as "XB", a check and a bet. Of several usual sizes each comes as often as it is played. Null for a line that
 * the solve hardly ever takes.
 */
function followLine({ viewer }: StreetArtifact, played: string, chance: Chance) {
  let node: StreetNode | null = viewer.nodes[0]!;
  let closing: { nodeIndex: number; actionIndex: number } | null = null;
  const codes: string[] = [];
  for (const letter of played) {
    if (!node) return null;
    const { menu, aggregate, edges, node_index: nodeIndex } = node as StreetNode;
    const fitting = menu
      .map((code, actionIndex) => ({ code, actionIndex, weight: aggregate[actionIndex]! }))
      .filter(({ code }) => code[0] === letter);
    const least = Math.max(LEAST_SHARE, USUAL_SIZE * sumOf(fitting, ({ weight }) => weight));
    const options = fitting.filter(({ weight }) => weight >= least);
    if (options.length === 0) return null;
    const { code, actionIndex } = drawItem(options, chance());
    const child: number | null | undefined = edges[actionIndex]!.child_node_index;
    codes.push(code);
    closing = { nodeIndex, actionIndex };
    node = child == null ? null : viewer.nodes[child]!;
  }
  return { codes, node, closing };
}

export type WantedDecision = {
  /** What leads there: "XB". */
  played: string;
  /** What the hand then does: "R" raises, "CR" calls or raises. A kind of hand does it mostly. */
  does?: string;
  handFunction?: HandFunction;
};

/** A kind of hand whose hands come this much more seldom than others is nothing that a player meets there. */
const SELDOM = 0.05;
const MOSTLY = 0.5;

/** Draws the hand by how often it gets there. */
export function drawDecision(
  artifact: StreetArtifact,
  { played, does, handFunction }: WantedDecision,
  chance: Chance,
): DrawnDecision | null {
  const { codes, node } = followLine(artifact, played, chance) ?? {};
  if (!codes || !node) return null;
  const all = Object.values(node.combos).flat();
  const most = all.reduce((weight, { input_weight }) => Math.max(weight, input_weight), 0);
  const isWanted = ({ combo, input_weight }: (typeof all)[number]) =>
    !handFunction || (input_weight >= SELDOM * most && handFunctionOf(combo, artifact.viewer.board) === handFunction);
  const hands = all.filter(isWanted).map(({ combo, frequencies, input_weight }) => {
    const share = sum(frequencies.filter((_, action) => !does || does.includes(node.menu[action]![0]!)));
    return { combo, weight: handFunction && share < MOSTLY ? 0 : input_weight * share };
  });
  if (!hands.some(({ weight }) => weight > 0)) return null;
  return { codes, nodeIndex: node.node_index, combo: drawItem(hands, chance()).combo };
}

/** What both hold at a decision, in the suits of the solve. */
export type DrawnDeal = { codes: string[]; hands: Record<SolveSide, string> };

/** Draws both hands by how often they get there, so that nobody's cards say more about the other's than at a table. */
export function drawDeal(artifact: StreetArtifact, wanted: WantedDecision, chance: Chance): DrawnDeal | null {
  for (let tried = 0; tried < DEALS_TRIED; tried++) {
    const decision = drawDecision(artifact, wanted, chance);
    if (!decision) return null;
    const { codes, nodeIndex, combo } = decision;
    const { actor, range_oop, range_ip } = artifact.viewer.nodes[nodeIndex]!;
    const others = (actor === 'oop' ? range_ip : range_oop).map(({ combo, reach }) => ({ combo, weight: reach }));
    const other = drawItem(others, chance()).combo;
    const isDealt = [combo.slice(0, 2), combo.slice(2)].some(card => other.includes(card));
    if (!isDealt) return { codes, hands: actor === 'oop' ? { oop: combo, ip: other } : { oop: other, ip: combo } };
  }
  return null;
}

/** Closes the street with a line such as "XBC", and deals a card, any unless told which. Null where no betting is left. */
export function drawNextStreet(
  artifact: StreetArtifact,
  played: string,
  chance: Chance,
  wanted?: Card,
): DrawnStreet | null {
  const { codes, closing } = followLine(artifact, played, chance) ?? {};
  if (!codes || !closing) return null;
  const cards = FULL_DECK.filter(card => !artifact.viewer.board.includes(card));
  const card = wanted ?? cards[Math.floor(chance() * cards.length)]!;
  const problem = nextStreet(artifact, { ...closing, card });
  return problem && { codes, problem: { ...problem, betSizes: BET_SIZES } };
}
