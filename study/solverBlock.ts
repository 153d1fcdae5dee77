/*
 * Builds everything from one node without changing it. The policy of the node is worked out once
 * and feeds both range sides, the strategy and the grid of the player to act, while the equity
 * comes from what each side still holds. These figures are for the whole range; a combo that the
 * node knows adds its own through factsOfCombo, which reuses the villain's groups.
 */
import { roundTo } from '../figures/rounding';
import type { Card } from '../poker/cards';
import { chipsToBb } from '../poker/numberFormats';
import { comboEquityVsRange, rangeVsRangeEquity } from '../poker/rangeEquity';
import type { SolveSide } from '../poker/solverNode';
import type { StreetNode } from '../solver/street';
import { type BoardSummary, boardSummaryOf } from './boardSummary';
import { type HandFacts, handFactsOf } from './handFacts';
import { knownValues } from './knownValues';
import { type CompositionGroup, findCombo, type HeroGroup, nodePolicyOf, reachOf } from './nodePolicy';
import { actorGrid, type ClassGrid, rangeGrid } from './rangeGrid';
import { type RangeAdvantage, type RangeSide, rangeAdvantageOf, rangeSideOf } from './rangeSide';
import { type StrategyAction, strategyAction } from './strategyAction';

/**
 * What a solve says about one decision, for the screens that show it. The hero is the player to act. Amounts are in big
 * blinds, frequencies in percent.
 */
export type SolverBlock = {
  nodeId: string;
  board: Card[];
  nextToAct: SolveSide;
  positions: Record<SolveSide, string>;
  pot: number;
  /**
   * Comes from the node's policy, which isn't told the combo, so it is the same whichever combo is
   * asked for.
   */
  evHero: number | null;
  boardAnalysis: Omit<BoardSummary, 'wetness'> & { wetness: string | null };
  /** The difference has two names. */
  rangeAdvantage: (RangeAdvantage & { delta: number }) | null;
  heroRange: RangeSide<StrategyAction>;
  villainRange: RangeSide<StrategyAction>;
  rangeGrid: { actor: ClassGrid; other: ClassGrid };
  /**
   * Also for the range: a combo's own mix can put another action first.
   */
  optimalStrategy: { recommendedAction: StrategyAction; actionFrequencies: StrategyAction[] };
} & Partial<HandFacts<StrategyAction>>; // only for a combo that can be here

/** The combo is written as the node writes it. */
export function solverBlockOf(
  node: StreetNode,
  positions: Record<SolveSide, string>,
  combo: string | null = null,
): SolverBlock {
  const { board, actor } = node;
  const other = actor === 'oop' ? 'ip' : 'oop';
  const policy = nodePolicyOf(node);
  const { hero, villain } = policy.fineComp;
  const heroRange = rangeSideOf(hero, board, group => topActionsOf(group, node));
  const villainRange = rangeSideOf<StrategyAction>(villain, board);
  const equity = rangeVsRangeEquity(reachOf(node, actor), reachOf(node, other), board);
  // Needs both range sides ready, and the equity in percent. Without an equity there is no
  // advantage either.
  const advantage = equity && rangeAdvantageOf(equity.equity * 100, heroRange, villainRange);
  // The order matters below: the first is recommended, and at most five with 5 percent or more are
  // listed. Shares of 0.33, 0.5 and 0.17 put the second one first.
  const strategy = policy.mix
    .map(({ label, freq, ev }) => strategyAction(label, freq, ev, node.pot))
    .sort((a, b) => b.frequency - a.frequency);
  // Taken out so that its code can be replaced by a word; null stays null.
  const { wetness, ...texture } = boardSummaryOf(board);
  return {
    nodeId: String(node.node_index),
    board,
    nextToAct: actor,
    positions,
    pot: chipsToBb(node.pot),
    evHero: policy.heroEvMean === null ? null : roundTo(chipsToBb(policy.heroEvMean), 2),
    boardAnalysis: { ...texture, wetness: wetness && WETNESS_WORDS[wetness] },
    rangeAdvantage: advantage && { ...advantage, delta: advantage.equityDelta },
    heroRange,
    villainRange,
    rangeGrid: { actor: actorGrid(node, policy), other: rangeGrid(node, other) },
    optimalStrategy: {
      recommendedAction: strategy[0]!,
      actionFrequencies: strategy.filter(({ frequency }) => frequency >= 5).slice(0, 5),
    },
    ...(combo && factsOfCombo(node, combo, villain)),
  };
}

const WETNESS_WORDS = { wet: 'Wet', semi_wet: 'Semi-Wet', dry: 'Dry' };

/**
 * The two most played actions of a group. Sorting a copy keeps the node's menu in order, on which
 * the indexes of frequencies and values rest.
 */
const topActionsOf = ({ act, ev }: HeroGroup, { menu, pot }: StreetNode) =>
  menu
    .toSorted((a, b) => act[b]! - act[a]!)
    .slice(0, 2)
    .map(code => strategyAction(code, act[code]!, ev[code]!, pot));

function factsOfCombo(
  node: StreetNode,
  combo: string,
  villain: CompositionGroup[],
): Partial<HandFacts<StrategyAction>> {
  const solved = findCombo(node, combo);
  // An unknown combo adds no fields, and the rest of the block stands.
  if (!solved) return {};
  const { board, actor, menu, pot } = node;
  const equity = comboEquityVsRange(combo, reachOf(node, actor === 'oop' ? 'ip' : 'oop'), board);
  // Without values in the solve every action gets a null EV, but keeps its frequency.
  const values = solved.action_ev && knownValues(node, solved);
  // Frequencies and values follow the menu by index, so they must be joined to their codes before
  // the sort.
  const actions = menu
    .map((code, i) => strategyAction(code, solved.frequencies[i]!, values?.[i] ?? null, pot))
    .sort((a, b) => b.frequency - a.frequency);
  return handFactsOf({ combo, board, actions, equity, villain });
}
