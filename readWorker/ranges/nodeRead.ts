import { roundTo } from '../../figures/rounding';
import { sumOf } from '../../figures/sums';
import { actionKindOf } from '../../poker/actionCodes';
import type { Card } from '../../poker/cards';
import type { EquityPoint } from '../../poker/rangeTextEquity';
import { equityOfRanges } from '../../poker/rangeTextEquity';
import type { SolveSide } from '../../poker/solverNode';
import type { CompositionGroup, PolicyAction } from '../../study/nodePolicy';
import type { StudyStreet } from '../../study/solves';
import { streetOfBoard } from '../../study/solves';
import { facedBetAt } from '../nodes/facedBet';
import { classAt, type NodeCombo, type ReadNode, rangeAt } from '../nodes/readNode';
import type { SolveForest } from '../nodes/solveForest';
import { shareOf } from '../nodes/sums';
import { orNull } from '../orNull';
import type { BoardMap } from './boardMap';
import { buildBoardMap } from './boardMap';
import type { LineFilter } from './line/lineFilter';
import { buildLineFilter } from './line/lineFilter';
import { classesOf, type MixedAction, mixOf, reachOf, TIER_ORDER } from './rangeParts';
import type { Tier } from './regionTable';
import {
  type CheckRaiseRead,
  checkRaiseOf,
  type FoldStabRead,
  foldStabOf,
  type ResponseRead,
  responsesTo,
} from './responses';

/**
 * A decision as the whole range sees it. The hero is whoever acts, the player or not. Amounts are solver chips, shares and
 * frequencies fractions. Only combos that the board leaves count.
 */
export type NodeRead = {
  street: StudyStreet;
  actor: SolveSide;
  pot: number;
  board: Card[];
  spr: number | null;
  /** Null where he faces no bet. */
  price: NodePrice | null;
  /** In the order of the menu. */
  policy: { mix: NodeAction[]; checkShare: number | null };
  tierPolicy: TierPolicy[];
  boardMap: BoardMap;
  evAvailable: boolean;
  heroEvMean: number | null;
  rangeEquity: number | null;
  /** Both ranges from their best hand to their worst. */
  equityCurves: BySide<EquityPoint[]> | null;
  comboEquity: BySide<Record<string, number>> | null;
  /** The classes of both ranges, the largest first. */
  fineComp: { hero: HeroClass[]; villain: CompositionGroup[] };
  /** What the villain answers to each check, bet and raise. */
  responses: ResponseRead[];
  foldStab: FoldStabRead | null;
  lineFilter: LineFilter | null;
  checkRaise: CheckRaiseRead | null;
};
type BySide<Value> = { hero: Value; villain: Value };

export type NodePrice = {
  betLabel: string;
  toCall: number;
  requiredEq: number;
  /** How much of his range he has to defend, and how much he does. */
  mdf: number;
  continueShare: number;
};

/** `combos` is how much of the range takes the action. */
export type NodeAction = PolicyAction & { combos: number };
export type ActionShare = { label: string; freq: number };
export type TierPolicy = { tier: Tier; share: number; mix: ActionShare[] };

/** A class of the hero's range: how often it takes each action, and what that is worth. */
export type HeroClass = CompositionGroup & { act: Record<string, number>; ev: Record<string, number> | null };

const LEAST_EV = 1e-9;

/** Null where no hand of the player who acts gets to the decision. */
export function buildNodeRead(forest: SolveForest, node: ReadNode): NodeRead | null {
  const range = rangeAt(node, node.actor);
  if (range.length === 0) return null;

  const { board, pot, actor, villain, stacks } = node;
  const total = reachOf(range, actor);
  const mix = mixOf(node, range);
  const evAvailable = mix.some(({ won }) => Math.abs(won) > LEAST_EV);
  const equity = equityOfRanges(weighted(node.ranges[actor], actor), weighted(node.ranges[villain], villain), board);
  const policy = mix.map(
    ({ label, freq, played, won }): NodeAction => ({
      label,
      freq: roundTo(freq, 4),
      ev: evAvailable && played > 0 ? roundTo(won / played, 2) : null,
      combos: roundTo(played, 2),
    }),
  );
  const check = policy.find(({ label }) => actionKindOf(label) === 'check');
  return {
    street: streetOfBoard(board),
    actor,
    pot,
    board,
    spr: pot > 0 ? roundTo(Math.min(stacks.oop, stacks.ip) / pot, 2) : null,
    price: priceOf(forest, node, mix),
    policy: { mix: policy, checkShare: check?.freq ?? null },
    tierPolicy: TIER_ORDER.flatMap(tier => {
      const members = range.filter(held => classAt(node, held).tier === tier);
      if (members.length === 0) return [];
      const own = mixOf(node, members).map(({ label, freq }) => ({ label, freq: roundTo(freq, 4) }));
      return { tier, share: shareOf(reachOf(members, actor), total), mix: own };
    }),
    boardMap: buildBoardMap(node),
    evAvailable,
    heroEvMean: evAvailable ? roundTo(sumOf(mix, ({ won }) => won) / total, 2) : null,
    rangeEquity: equity?.equity ?? null,
    equityCurves: equity && { hero: equity.hero, villain: equity.villain },
    comboEquity: equity?.byCombo ?? null,
    fineComp: {
      hero: classesOf(node, range, actor).map(({ members, group }) => {
        const own = mixOf(node, members);
        const byLabel = (figureOf: (action: MixedAction) => number) =>
          Object.fromEntries(own.map(action => [action.label, figureOf(action)]));
        return {
          ...group,
          act: byLabel(({ freq }) => roundTo(freq, 4)),
          ev: evAvailable ? byLabel(({ meanEv }) => roundTo(meanEv, 2)) : null,
        };
      }),
      villain: classesOf(node, node.ranges[villain], villain).map(({ group }) => group),
    },
    responses: responsesTo(forest, node, policy),
    foldStab: foldStabOf(forest, node, policy),
    lineFilter: orNull(() => buildLineFilter(forest, node)),
    checkRaise: checkRaiseOf(forest, node),
  };
}

function priceOf(forest: SolveForest, node: ReadNode, mix: readonly MixedAction[]): NodePrice | null {
  const fold = mix.find(({ label }) => actionKindOf(label) === 'fold');
  const bet = fold && facedBetAt(forest, node);
  if (!fold || !bet) return null;
  return {
    betLabel: bet.label,
    toCall: bet.toCall,
    requiredEq: roundTo(bet.requiredEquity, 4),
    mdf: roundTo(bet.mdf, 4),
    continueShare: roundTo(1 - fold.freq, 4),
  };
}

const weighted = (range: readonly NodeCombo[], side: SolveSide) =>
  range.map(({ combo, reach }) => ({ combo, weight: reach[side] }));
