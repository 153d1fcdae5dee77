import { groupBy, sumOf } from '../../insights/findings/groupBy';
import type { Card } from '../../poker/cards';
import type { EquityPoint } from '../../poker/rangeTextEquity';
import { equityOfRanges } from '../../poker/rangeTextEquity';
import type { SolveSide } from '../../poker/solverNode';
import type { CompositionGroup, PolicyAction } from '../../study/nodePolicy';
import { roundTo } from '../../study/rounding';
import type { StudyStreet } from '../../study/solves';
import { streetOfBoard } from '../../study/solves';
import { facedBetAt } from '../nodes/facedBet';
import { classAt, isAggressive, mostPlayed, type NodeCombo, playedAs, type ReadNode, rangeAt } from '../nodes/readNode';
import { childId, type SolveForest } from '../nodes/solveForest';
import { heaviest, massOf, shareOf } from '../nodes/sums';
import { orNull } from '../orNull';
import type { BoardMap } from './boardMap';
import { buildBoardMap } from './boardMap';
import type { LineFilter } from './line/lineFilter';
import { buildLineFilter } from './line/lineFilter';
import type { RegionTable, Response, Tier } from './regionTable';
import { ANSWERS, regionTable } from './regionTable';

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

const TIER_ORDER: readonly Tier[] = ['strong', 'pair', 'draw', 'air'];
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
  const check = policy.find(({ label }) => label.startsWith('X'));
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

type MixedAction = { label: string; freq: number; played: number; won: number; meanEv: number };

/** What some combos of the player who acts do together, each by how often it gets here. */
function mixOf({ menu, actor }: ReadNode, members: readonly NodeCombo[]): MixedAction[] {
  const total = reachOf(members, actor);
  return menu.map(({ label }, i) => {
    let [played, won, evs] = [0, 0, 0];
    for (const { reach, freqs, evs: ownEvs } of members) {
      played += reach[actor] * freqs[i]!;
      won += reach[actor] * freqs[i]! * ownEvs[i]!;
      evs += reach[actor] * ownEvs[i]!;
    }
    return { label, freq: played / total, played, won, meanEv: evs / total };
  });
}

const reachOf = (members: readonly NodeCombo[], side: SolveSide) => sumOf(members, ({ reach }) => reach[side]);
const weighted = (range: readonly NodeCombo[], side: SolveSide) =>
  range.map(({ combo, reach }) => ({ combo, weight: reach[side] }));

/** The hand classes of a range, the largest first. */
function classesOf(node: ReadNode, range: readonly NodeCombo[], side: SolveSide) {
  const total = reachOf(range, side);
  return [...groupBy(range, held => classAt(node, held).desc)]
    .map(([desc, members]) => ({ desc, members, mass: reachOf(members, side) }))
    .sort((a, b) => b.mass - a.mass)
    .map(({ desc, members, mass }) => {
      const { tier } = classAt(node, members[0]!);
      const combos = members.map(({ combo }) => combo);
      return { members, group: { desc, tier, share: shareOf(mass, total), combos } satisfies CompositionGroup };
    });
}

function priceOf(forest: SolveForest, node: ReadNode, mix: readonly MixedAction[]): NodePrice | null {
  const fold = mix.find(({ label }) => label.startsWith('F'));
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

/** The decision after an action, if it is the villain's. */
function villainAfter(forest: SolveForest, { id, villain }: ReadNode, slot: number): ReadNode | null {
  const child = slot < 0 ? null : forest.nodeAt(childId(id, slot));
  return child?.actor === villain ? child : null;
}

const responsesTo = (forest: SolveForest, node: ReadNode, policy: readonly NodeAction[]): ResponseRead[] =>
  node.menu.flatMap((action, slot) => {
    const { villain } = node;
    const isCheck = action.letter === 'X';
    const child = isCheck || isAggressive(action) ? villainAfter(forest, node, slot) : null;
    if (!child) return [];
    const answers = Object.entries(isCheck ? ANSWERS.toCheck : ANSWERS.toBet) as [Response, string][];
    const range = rangeAt(child, villain);
    const total = reachOf(range, villain);
    const shareThat = (members: readonly NodeCombo[], letters: string) =>
      shareOf(
        sumOf(members, held => held.reach[villain] * playedAs(child, held, letters)),
        reachOf(members, villain),
      );
    const { villain_reach_live, regions } = regionTable(child, villain, [], Object.fromEntries(answers));
    return {
      label: action.label,
      kind: isCheck ? 'check' : 'bet',
      heroFreq: policy[slot]!.freq,
      villainReachLive: villain_reach_live,
      regions,
      tierFold: TIER_ORDER.flatMap(tier => {
        const members = range.filter(held => classAt(child, held).tier === tier);
        if (members.length === 0) return [];
        return { tier, arrive: shareOf(reachOf(members, villain), total), foldFrac: shareThat(members, 'F') };
      }),
      categories: classesOf(child, range, villain).map(({ members, group }) => ({
        ...group,
        act: Object.fromEntries(answers.map(([answer, letters]) => [answer, shareThat(members, letters)])),
      })),
      sets: Object.fromEntries(
        answers.map(([answer, letters]) => [
          answer,
          range.filter(held => playedAs(child, held, letters) >= 0.5).map(({ combo }) => combo),
        ]),
      ),
    };
  });

function foldStabOf(forest: SolveForest, node: ReadNode, policy: readonly NodeAction[]): FoldStabRead | null {
  const { menu, villain } = node;
  const freqs = policy.map(({ freq }) => freq);
  const bet = mostPlayed(freqs, place => isAggressive(menu[place]!));
  const afterBet = villainAfter(forest, node, bet);
  const afterCheck = villainAfter(
    forest,
    node,
    menu.findIndex(({ letter }) => letter === 'X'),
  );
  if (!afterBet || !afterCheck) return null;

  const hands = rangeAt(afterCheck, villain).flatMap(held => {
    const facing = afterBet.byCombo.get(held.combo);
    if (!facing) return [];
    const [folds, stabs] = [playedAs(afterBet, facing, 'F'), playedAs(afterCheck, held, 'BRA')];
    return { combo: held.combo, reach: held.reach[villain], folds, stabs, weight: held.reach[villain] * folds * stabs };
  });
  const total = sumOf(hands, ({ reach }) => reach);
  if (total === 0) return null;
  return {
    betLabel: menu[bet]!.label,
    foldsToBet: shareOf(
      sumOf(hands, ({ reach, folds }) => reach * folds),
      total,
    ),
    stabsAfterCheck: shareOf(
      sumOf(hands, ({ reach, stabs }) => reach * stabs),
      total,
    ),
    overlap: shareOf(massOf(hands), total),
    topRefs: heaviest(
      hands.filter(({ weight }) => weight > 0),
      4,
    ),
    overlapRefs: hands.filter(({ folds, stabs }) => folds >= 0.5 && stabs >= 0.5).map(({ combo }) => combo),
  };
}

function checkRaiseOf(forest: SolveForest, node: ReadNode): CheckRaiseRead | null {
  const { menu, actor, villain } = node;
  const afterCheck = villainAfter(
    forest,
    node,
    menu.findIndex(({ letter }) => letter === 'X'),
  );
  const betting = afterCheck ? rangeAt(afterCheck, villain) : [];
  if (!afterCheck || betting.length === 0) return null;

  const played = mixOf(afterCheck, betting).map(action => action.played);
  const bet = mostPlayed(played, place => isAggressive(afterCheck.menu[place]!));
  const facing = villainAfter(forest, afterCheck, bet);
  const range = facing ? rangeAt(facing, actor) : [];
  if (!facing || range.length === 0) return null;

  const raiseOf = (held: NodeCombo) => playedAs(facing, held, 'RA');
  const shareOfRaises = (members: readonly NodeCombo[]) =>
    shareOf(
      sumOf(members, held => held.reach[actor] * raiseOf(held)),
      reachOf(members, actor),
    );
  return {
    villainBetLabel: afterCheck.menu[bet]!.label,
    share: shareOfRaises(range),
    categories: [...groupBy(range, held => classAt(facing, held).desc)]
      .map(([desc, members]) => ({
        desc,
        tier: classAt(facing, members[0]!).tier,
        combos: members.map(({ combo }) => combo),
        raiseFreq: shareOfRaises(members),
      }))
      .sort((a, b) => b.raiseFreq - a.raiseFreq),
    byCombo: Object.fromEntries(range.map(held => [held.combo, roundTo(raiseOf(held), 4)])),
  };
}
