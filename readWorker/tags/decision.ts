import { sumOf } from '../../insights/findings/groupBy';
import { type ActionKind, actionKindOf } from '../../poker/actionCodes';
import {
  type DrawFlag,
  type HandArchetype,
  isDrawArchetype,
  isValueArchetype,
  type MadeTier,
} from '../../study/archetype';
import type { HandFeatures } from '../../study/handFacts';
import type { RangeSide } from '../../study/rangeSide';
import type { SnapshotContext } from './snapshotContext';
import type { SizeCategory, TagAction, TagBlock } from './tagBlock';

/** What the tags ask of a decision, found once for all of them. */
export type Decision = {
  block: TagBlock;
  context: SnapshotContext;
  /** What the whole range does most. */
  main: ActionKind;
  size: SizeCategory | null;
  /** Nothing of a hand is known where only the range is read. */
  hand: HandFeatures | null;
  flags: readonly DrawFlag[];
  strength: HandStrength;
  isValue: boolean;
  isStrong: boolean;
  isWet: boolean;
  hero: RangeShares;
  villain: RangeShares;
  equityDelta: number | null;
};

/** A code has its size, anything else is the kind itself. */
export const kindOf = ({ action }: Pick<TagAction, 'action'>): ActionKind =>
  /\d/.test(action) ? actionKindOf(action) : (action.toLowerCase() as ActionKind);

export const isOverbet = (size: SizeCategory | null) => size === 'overbet' || size === 'massive-overbet';
export const isBigBet = (size: SizeCategory | null) => size === 'large' || isOverbet(size);

type HandStrength = 'unavailable' | 'strong' | 'medium' | 'marginal' | 'weak';

/** How much of a range is worth what, in percent. */
type RangeShares = { value: number; draw: number; marginal: number; air: number; nuts: number };

const STRONG_TIERS: readonly MadeTier[] = ['Trips', 'Straight', 'Flush', 'FullHouse', 'Quads', 'StraightFlush'];
export const isWeakPair = ({ madeTier, pairSubtype }: Pick<HandArchetype, 'madeTier' | 'pairSubtype'>) =>
  madeTier === 'Pair' && (pairSubtype === 'MiddlePair' || pairSubtype === 'WeakPair');

export function readDecision(block: TagBlock, context: SnapshotContext): Decision {
  const { recommendedAction } = block.optimalStrategy;
  const hand = block.handFeatures ?? null;
  return {
    block,
    context,
    main: kindOf(recommendedAction),
    size: recommendedAction.sizing?.category ?? null,
    hand,
    flags: hand?.drawFlags ?? [],
    strength: strengthOf(hand),
    isValue: hand !== null && isValueArchetype(hand.archetype),
    isStrong: hand !== null && STRONG_TIERS.includes(hand.madeTier),
    isWet: block.boardAnalysis.textureTags.includes('wet'),
    hero: sharesOf(block.heroRange),
    villain: sharesOf(block.villainRange),
    equityDelta: block.rangeAdvantage?.equityDelta ?? null,
  };
}

const STRENGTHS: readonly (readonly [least: number, strength: HandStrength])[] = [
  [70, 'strong'],
  [55, 'medium'],
  [40, 'marginal'],
  [Number.NEGATIVE_INFINITY, 'weak'],
];

function strengthOf(hand: HandFeatures | null): HandStrength {
  const equity = hand?.equityVsRange ?? null;
  if (!hand || equity === null) return 'unavailable';
  return STRENGTHS.find(([least]) => equity + drawBonus(hand.drawFlags) >= least)![1];
}

/** What a draw adds to a hand's equity in percent. */
const DRAW_BONUS = {
  FLUSH_DRAW: 8,
  OESD: 5,
  DOUBLE_GUT: 4,
  GUTSHOT: 2,
  BACKDOOR_FD: 1,
  COMBO_DRAW: 0,
} satisfies Record<DrawFlag, number>;
const COMBO_DRAW_BONUS = 12;

const drawBonus = (flags: readonly DrawFlag[]) =>
  flags.includes('COMBO_DRAW') ? COMBO_DRAW_BONUS : sumOf([...new Set(flags)], flag => DRAW_BONUS[flag]);

function sharesOf({ categories }: RangeSide<unknown>): RangeShares {
  const shares: RangeShares = { value: 0, draw: 0, marginal: 0, air: 0, nuts: 0 };
  for (const { archetype, percentOfRange } of categories) {
    const kind = isValueArchetype(archetype)
      ? 'value'
      : isDrawArchetype(archetype)
        ? 'draw'
        : archetype.madeTier === 'Pair'
          ? 'marginal'
          : 'air';
    shares[kind] += percentOfRange;
    if (STRONG_TIERS.includes(archetype.madeTier)) shares.nuts += percentOfRange;
  }
  return shares;
}

export const isValueHeavy = ({ value }: RangeShares) => value > 40;
export const isDrawHeavy = ({ draw }: RangeShares) => draw > 25;
export const isMarginalHeavy = ({ marginal }: RangeShares) => marginal > 30;
export const isAirHeavy = ({ air }: RangeShares) => air > 40;
export const isBalanced = ({ value, draw, marginal, air }: RangeShares) =>
  value >= 20 && value <= 40 && draw >= 10 && draw <= 30 && air + marginal >= 30 && air + marginal <= 60;
export const isPolarized = ({ value, air, marginal }: RangeShares) => value > 22 && air > 22 && marginal < 30;
export const isCondensed = ({ marginal }: RangeShares) => marginal > 32;

/** Whether a hand that could be shown down is played as a bluff. */
export function isTurningIntoBluff(decision: Decision): boolean {
  const { block, main, size, strength, isWet, equityDelta, villain, hand } = decision;
  const isBetting = main === 'bet' || main === 'raise';
  const isModest = strength === 'marginal' || strength === 'weak';
  const actions = block.comboStrategy?.topActions ?? [];
  const alsoFolds = actions.length === 2 && actions.some(action => kindOf(action) === 'fold');
  if (isBetting && isModest && isBigBet(size)) {
    const delta = equityDelta ?? 0;
    const score =
      Number(strength === 'weak') +
      Number(isOverbet(size)) +
      (delta < -5 ? 3 : delta < 0 ? 1 : 0) +
      (isValueHeavy(villain) ? 2 : 0) +
      Number(isWet) +
      (alsoFolds ? 2 : 0);
    return score >= 2;
  }
  const ownBet = actions.find(action => kindOf(action) === 'bet' || kindOf(action) === 'raise');
  const isBigOwnBet = isBigBet(ownBet?.sizing?.category ?? null);
  if (alsoFolds && isBigOwnBet && (strength === 'marginal' || strength === 'medium')) return true;
  return isBetting && isModest && hand!.equityVsRange! < 35;
}
