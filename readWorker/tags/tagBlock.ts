import { roundTo } from '../../figures/rounding';
import { actionKindOf, actionSizeOf, isBetOrRaise, isSizedAggression } from '../../poker/actionCodes';
import type { Card } from '../../poker/cards';
import { chipsToBb, clamp01 } from '../../poker/numberFormats';
import { otherSide, type SolveSide } from '../../poker/solverNode';
import type { HandArchetype } from '../../study/archetype';
import { type BoardSummary, boardSummaryOf } from '../../study/boardSummary';
import { type HandFacts, handFactsOf } from '../../study/handFacts';
import { type RangeAdvantage, type RangeSide, rangeAdvantageOf, rangeSideOf } from '../../study/rangeSide';
import { capitalized } from '../../words/forms';
import type { NodeCombo, ReadNode } from '../nodes/readNode';
import { hasMoreNuts } from '../ranges/classifyNodeRead';
import type { NodeRead } from '../ranges/nodeRead';
import type { HeroEquity } from '../record/heroEquity';

/**
 * What the tags are made of. It looks like the solver block of the service, but speaks in action codes ("B 33"), its `freq`
 * is a fraction, and its values are solver chips. The hero is whoever acts.
 */
export type TagBlock = {
  nodeId: string;
  sim: 1;
  board: Card[];
  nextToAct: SolveSide;
  boardAnalysis: BoardSummary;
  /** `heroEvShare` is the part of the pot that the hero's range wins. All in percent. */
  rangeAdvantage: (RangeAdvantage & { heroEvShare: number | null }) | null;
  /** The other range clearly holds the best hands more often. */
  hasFewerNuts: boolean;
  heroRange: RangeSide<TagAction>;
  villainRange: RangeSide<TagAction>;
  optimalStrategy: OptimalStrategy;
} & Partial<TagHandFacts>; // only for a combo that the node holds

/** The combo's strategy tells its kind of hand as well. */
type TagHandFacts = HandFacts<TagAction> & {
  comboStrategy: Omit<HandArchetype, 'displayName'> & { category: string };
};

/** "Check", "Call", "Fold", "All-in", or the code of a bet or a raise. */
export type TagAction = {
  action: string;
  /** As a fraction, and in percent. */
  freq: number;
  frequency: number;
  ev: number | null;
  sizing: ActionSizing | null;
};
export type ActionSizing = { potFraction: number; percentage: number; amountBB: number; category: SizeCategory };
export type SizeCategory = 'small' | 'medium' | 'large' | 'overbet' | 'massive-overbet';

export type OptimalStrategy = {
  recommendedAction: TagAction;
  /** Those that are played at least now and then. */
  actionFrequencies: TagAction[];
};

/** A combo of the node, and what it wins there. */
export type ReadHand = { hero: NodeCombo; equity: HeroEquity };

export function buildTagBlock(read: NodeRead, node: ReadNode, hand: ReadHand | null): TagBlock {
  const { board, pot, actor, fineComp, heroEvMean, boardMap } = read;
  const heroRange = rangeSideOf(fineComp.hero, board, ({ act, ev }) =>
    byFrequency(node.menu.map(({ label }) => tagAction(label, act[label]!, ev && ev[label]!, pot))).slice(0, 2),
  );
  const villainRange = rangeSideOf<TagAction>(fineComp.villain, board);
  const evShare = heroEvMean !== null && pot > 0 ? heroEvMean / pot : null;
  const heroEquity = read.rangeEquity ?? (read.price ? null : equityByEv(evShare));
  const actions = byFrequency(read.policy.mix.map(({ label, freq, ev }) => tagAction(label, freq, ev, pot)));
  return {
    nodeId: node.id,
    sim: 1,
    board,
    nextToAct: actor,
    boardAnalysis: boardSummaryOf(board),
    rangeAdvantage:
      heroEquity === null
        ? null
        : {
            ...rangeAdvantageOf(heroEquity * 100, heroRange, villainRange),
            heroEvShare: evShare === null ? null : roundTo(evShare * 100, 1),
          },
    hasFewerNuts: hasMoreNuts(boardMap[otherSide(actor)].pct_profile.nut_share, boardMap[actor].pct_profile.nut_share),
    heroRange,
    villainRange,
    optimalStrategy: {
      recommendedAction: actions[0]!,
      actionFrequencies: actions.filter(({ freq }) => freq >= 0.05).slice(0, 5),
    },
    ...(hand && factsOfHand(read, node, hand)),
  };
}

/**
 * Ranges that can't meet have no equity. What the hero's wins of the pot stands in for it, where it is credible. Against a bet it
 * isn't: whoever folds wins nothing, however good his range is.
 */
const equityByEv = (evShare: number | null) =>
  evShare !== null && evShare >= -0.1 && evShare <= 1.1 ? clamp01(evShare) : null;

function factsOfHand(
  { board, pot, evAvailable, fineComp }: NodeRead,
  { menu }: ReadNode,
  { hero: { combo, freqs, evs }, equity }: ReadHand,
): TagHandFacts {
  const actions = byFrequency(
    menu.map(({ label }, i) => tagAction(label, freqs[i]!, evAvailable ? roundTo(evs[i]!, 2) : null, pot)),
  );
  const facts = handFactsOf({ combo, board, actions, equity: equity.whole, villain: fineComp.villain });
  const { displayName, ...features } = facts.comboStrategy.archetype;
  return { ...facts, comboStrategy: { ...facts.comboStrategy, ...features, category: displayName } };
}

const byFrequency = (actions: readonly TagAction[]) => actions.toSorted((a, b) => b.freq - a.freq);

const tagAction = (code: string, freq: number, ev: number | null, pot: number): TagAction => ({
  action: isBetOrRaise(code) ? code : capitalized(actionKindOf(code)),
  freq,
  frequency: roundTo(freq * 100, 2),
  ev,
  sizing: actionSizing(code, pot),
});

const SIZE_CATEGORIES: readonly (readonly [below: number, category: SizeCategory])[] = [
  [0.5, 'small'],
  [0.75, 'medium'],
  [1, 'large'],
  [1.5, 'overbet'],
  [Number.POSITIVE_INFINITY, 'massive-overbet'],
];

/** Null for what has no amount. */
export function actionSizing(code: string, pot: number): ActionSizing | null {
  const chips = actionSizeOf(code);
  if (!isSizedAggression(code) || !Number.isFinite(chips)) return null;
  const share = pot > 0 ? chips / pot : 0;
  return {
    potFraction: roundTo(share, 3),
    percentage: roundTo(share * 100, 0),
    amountBB: roundTo(chipsToBb(chips), 1),
    category: SIZE_CATEGORIES.find(([below]) => share < below)![1],
  };
}
