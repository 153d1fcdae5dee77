import { actionSizeOf, isSizedAggression } from '../../poker/actionCodes';
import type { Card } from '../../poker/cards';
import { chipsToBb, clamp01 } from '../../poker/numberFormats';
import type { SolveSide } from '../../poker/solverNode';
import type { HandArchetype } from '../../study/archetype';
import { handArchetypeOf } from '../../study/archetype';
import type { BlockerImpact } from '../../study/blockerImpact';
import { blockerImpactOf } from '../../study/blockerImpact';
import type { BoardSummary } from '../../study/boardSummary';
import { boardSummaryOf } from '../../study/boardSummary';
import type { NextStreetAnalysis } from '../../study/nextCardOutlook';
import { nextStreetOf } from '../../study/nextCardOutlook';
import { type RangeAdvantage, type RangeSide, rangeAdvantageOf, rangeSideOf } from '../../study/rangeSide';
import { roundTo } from '../../study/rounding';
import type { NodeCombo, ReadNode } from '../nodes/readNode';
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
  heroRange: RangeSide<TagAction>;
  villainRange: RangeSide<TagAction>;
  optimalStrategy: OptimalStrategy;
  // Only for a combo that the node holds.
  comboStrategy?: ComboStrategy;
  handFeatures?: HandFeatures;
  blockerImpact?: BlockerImpact;
};

type ArchetypeFields = Pick<HandArchetype, 'madeTier' | 'pairSubtype' | 'drawFlags'>;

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

export type ComboStrategy = ArchetypeFields & {
  heroHand: string;
  archetype: HandArchetype;
  category: string;
  equityVsRange: number | null;
  topActions: TagAction[];
  recommendedAction: string;
  confidence: 'high' | 'medium' | 'low';
};

export type HandFeatures = ArchetypeFields & {
  archetype: HandArchetype;
  categoryName: string;
  equityVsRange: number | null;
  nextStreetAnalysis: NextStreetAnalysis | null;
};

/** A combo of the node, and what it wins there. */
export type ReadHand = { hero: NodeCombo; equity: HeroEquity };

export function buildTagBlock(read: NodeRead, node: ReadNode, hand: ReadHand | null): TagBlock {
  const { board, pot, actor, fineComp, heroEvMean } = read;
  const heroRange = rangeSideOf(fineComp.hero, board, ({ act, ev }) =>
    byFrequency(node.menu.map(({ label }) => tagAction(label, act[label]!, ev && ev[label]!, pot))).slice(0, 2),
  );
  const villainRange = rangeSideOf<TagAction>(fineComp.villain, board);
  const evShare = heroEvMean !== null && pot > 0 ? heroEvMean / pot : null;
  const heroEquity = read.rangeEquity ?? equityByEv(evShare);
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
    heroRange,
    villainRange,
    optimalStrategy: {
      recommendedAction: actions[0]!,
      actionFrequencies: actions.filter(({ freq }) => freq >= 0.05).slice(0, 5),
    },
    ...(hand && handFacts(read, node, hand)),
  };
}

/** Ranges that can't meet have no equity. What the hero's wins of the pot stands in for it, where it is credible. */
const equityByEv = (evShare: number | null) =>
  evShare !== null && evShare >= -0.1 && evShare <= 1.1 ? clamp01(evShare) : null;

function handFacts({ board, pot, evAvailable, fineComp }: NodeRead, node: ReadNode, { hero, equity }: ReadHand) {
  const { combo, freqs, evs } = hero;
  const archetype = handArchetypeOf(combo, board);
  const { displayName, ...features } = archetype;
  const equityVsRange = equity.whole && roundTo(equity.whole.equity * 100, 1);
  const actions = byFrequency(
    node.menu.map(({ label }, i) => tagAction(label, freqs[i]!, evAvailable ? roundTo(evs[i]!, 2) : null, pot)),
  );
  const [best] = actions as [TagAction];
  return {
    comboStrategy: {
      heroHand: combo,
      archetype,
      category: displayName,
      ...features,
      equityVsRange,
      topActions: actions.slice(0, 2),
      recommendedAction: best.action,
      confidence: best.frequency >= 75 ? 'high' : best.frequency >= 50 ? 'medium' : 'low',
    },
    handFeatures: {
      ...features,
      archetype,
      categoryName: displayName,
      equityVsRange,
      nextStreetAnalysis: equity.whole && nextStreetOf(equity.whole),
    },
    blockerImpact: blockerImpactOf(combo, fineComp.villain, board),
  } satisfies Partial<TagBlock>;
}

const byFrequency = (actions: readonly TagAction[]) => actions.toSorted((a, b) => b.freq - a.freq);

const ACTION_NAMES: Partial<Record<string, string>> = { X: 'Check', C: 'Call', F: 'Fold', A: 'All-in' };

const tagAction = (code: string, freq: number, ev: number | null, pot: number): TagAction => ({
  action: ACTION_NAMES[code[0]!] ?? code,
  freq,
  frequency: roundTo(freq * 100, 1),
  ev,
  sizing: actionSizing(code, pot),
});

// Shares of the pot below which a bet is called so.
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
