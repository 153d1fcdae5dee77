import type { Card } from '../../poker/cards';
import type { EquityPoint } from '../../poker/rangeTextEquity';
import type { SolveSide } from '../../poker/solverNode';
import type { CompositionGroup, PolicyAction } from '../../study/nodePolicy';
import type { StudyStreet } from '../../study/solves';
import type { BoardMap } from './boardMap';
import type { LineFilter } from './lineFilter';
import type { RegionTable, Response, Tier } from './regionTable';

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

export type ResponseRead = {
  label: string;
  kind: 'check' | 'bet';
  heroFreq: number;
  villainReachLive: number;
  regions: RegionTable['regions'];
  tierFold: { tier: Tier; arrive: number; foldFrac: number }[];
  categories: (CompositionGroup & { act: Partial<Record<Response, number>> })[];
  /** The combos that mostly answer so. */
  sets: Partial<Record<Response, string[]>>;
};

/** The villain's hands that fold to the main bet and bet themselves after a check. */
export type FoldStabRead = {
  betLabel: string;
  foldsToBet: number;
  stabsAfterCheck: number;
  overlap: number;
  topRefs: string[];
  overlapRefs: string[];
};

/** How the hero raises after his check. */
export type CheckRaiseRead = {
  villainBetLabel: string;
  share: number;
  categories: { desc: string; tier: Tier; combos: string[]; raiseFreq: number }[];
  byCombo: Record<string, number>;
};
