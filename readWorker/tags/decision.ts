import { sumOf } from '../../figures/sums';
import { type ActionKind, actionKindOf, type Play } from '../../poker/actionCodes';
import { type DrawFlag, isDrawArchetype, isValueArchetype, type MadeTier } from '../../study/archetype';
import type { SolversPlay } from '../../study/bestPlay';
import type { HandFeatures } from '../../study/handFacts';
import type { RangeSide } from '../../study/rangeSide';
import { capitalized } from '../../words/forms';
import type { HandTruths } from '../truths/handTruths';
import type { SnapshotContext } from './snapshotContext';
import type { SizeCategory, TagAction, TagBlock } from './tagBlock';

/** What a hand does, and what is true of it. */
export type JudgedHand = { played: SolversPlay; truths: HandTruths; isOnlyPlay: boolean };

/** What the tags ask of a decision, found once for all of them. */
export type Decision = {
  block: TagBlock;
  context: SnapshotContext;
  /** What the whole range does most. */
  main: ActionKind;
  size: SizeCategory | null;
  /** Nothing of a hand is known where only the range is read. */
  hand: HandFeatures | null;
  judged: JudgedHand | null;
  role: HandRole | null;
  /** What the hand does most, all sizes of a bet together. */
  own: TagAction | null;
  /** The draws that one card completes. */
  flags: readonly DrawFlag[];
  strength: HandStrength;
  isValue: boolean;
  isStrong: boolean;
  isWet: boolean;
  isRiver: boolean;
  hero: RangeShares;
  villain: RangeShares;
  equityDelta: number | null;
};

/** What the hand is played for. The first that holds, and null where none does. */
type HandRole = (typeof ROLES)[number][0];
type RoleFacts = JudgedHand & {
  isRiver: boolean;
  isLast: boolean;
  isMade: boolean;
  isDrawing: boolean;
  required: number;
};

const ROLES = [
  ['value', it => isBetting(it) && it.truths.isPaid],
  ['protection', it => isBetting(it) && it.truths.isAhead && !it.isRiver],
  ['semibluff', it => isBluffing(it) && it.isDrawing && !it.isRiver],
  ['turned', it => isBluffing(it) && it.isMade && it.truths.ahead >= 0.2],
  ['bluff', isBluffing],
  ['trap', it => isPlay(it, 'check') && it.truths.isFarAhead && !(it.isRiver && it.isLast)],
  ['pot_control', it => it.truths.keepsPotSmall && it.truths.equity >= 0.4 && it.truths.equity <= 0.75],
  [
    'see_card',
    it =>
      isPlay(it, 'check') &&
      it.isDrawing &&
      !it.isRiver &&
      !it.truths.isAhead &&
      !(it.truths.isBetAt && it.truths.foldsToBet),
  ],
  ['weak', it => isPlay(it, 'check') && it.truths.equity < 0.4],
  ['bluffcatch', it => isPlay(it, 'call') && !it.truths.isAhead && it.truths.ahead >= 0.15 && it.truths.behind >= 0.2],
  ['price', it => isPlay(it, 'call') && it.truths.equity >= it.required],
] as const satisfies [string, (it: RoleFacts) => boolean][];

const isPlay = ({ played }: RoleFacts, ...plays: Play[]) => plays.includes(played.play);
const isBetting = (it: RoleFacts) => isPlay(it, 'bet', 'raise');
/** Better hands go on, and he is to fold. */
function isBluffing(it: RoleFacts) {
  const { equity, bet, foldsOnlyWorse } = it.truths;
  return isBetting(it) && equity < 0.5 && !foldsOnlyWorse && bet !== null && bet.calls.equity < 0.5;
}

/** A code has its size, anything else is the kind itself. */
export const kindOf = ({ action }: Pick<TagAction, 'action'>): ActionKind =>
  /\d/.test(action) ? actionKindOf(action) : (action.toLowerCase() as ActionKind);

export const isOverbet = (size: SizeCategory | null) => size === 'overbet' || size === 'massive-overbet';
export const isBigBet = (size: SizeCategory | null) => size === 'large' || isOverbet(size);

type HandStrength = 'unavailable' | 'strong' | 'medium' | 'marginal' | 'weak';

/** How much of a range is worth what, in percent. Nuts are trips and better. */
type RangeShares = { value: number; draw: number; marginal: number; air: number; nuts: number };

const STRONG_TIERS: readonly MadeTier[] = ['Trips', 'Straight', 'Flush', 'FullHouse', 'Quads', 'StraightFlush'];

export function readDecision(block: TagBlock, context: SnapshotContext, judged: JudgedHand | null): Decision {
  const { recommendedAction } = block.optimalStrategy;
  const hand = block.handFeatures ?? null;
  const flags = (hand?.drawFlags ?? []).filter(flag => flag !== 'BACKDOOR_FD');
  const isRiver = context.street === 'RIVER';
  const facts = judged && {
    ...judged,
    isRiver,
    isLast: block.nextToAct === 'ip',
    isMade: hand !== null && hand.madeTier !== 'HighCard',
    isDrawing: flags.length > 0,
    required: context.potOdds?.requiredEquity ?? 0,
  };
  return {
    block,
    context,
    main: kindOf(recommendedAction),
    size: recommendedAction.sizing?.category ?? null,
    hand,
    judged,
    role: (facts && ROLES.find(([, holds]) => holds(facts))?.[0]) ?? null,
    own: judged && ownAction(block, judged.played),
    flags,
    strength: strengthOf(hand),
    isValue: hand !== null && isValueArchetype(hand.archetype),
    isStrong: hand !== null && STRONG_TIERS.includes(hand.madeTier),
    // On the river nothing is left to draw to.
    isWet: !isRiver && block.boardAnalysis.textureTags.includes('wet'),
    isRiver,
    hero: sharesOf(block.heroRange),
    villain: sharesOf(block.villainRange),
    equityDelta: block.rangeAdvantage?.equityDelta ?? null,
  };
}

const STRENGTHS: readonly (readonly [least: number, strength: HandStrength])[] = [
  [70, 'strong'],
  [55, 'medium'],
  [40, 'marginal'],
  [0, 'weak'],
];

function strengthOf(hand: HandFeatures | null): HandStrength {
  const equity = hand?.equityVsRange ?? null;
  if (!hand || equity === null) return 'unavailable';
  return STRENGTHS.find(([least]) => equity + drawBonus(hand.drawFlags) >= least)![1];
}

/** What a draw adds to a hand's equity in percent. */
const DRAW_BONUS = {
  COMBO_DRAW: 12,
  FLUSH_DRAW: 8,
  OESD: 5,
  DOUBLE_GUT: 4,
  GUTSHOT: 2,
  BACKDOOR_FD: 1,
} satisfies Record<DrawFlag, number>;

/** A combo draw has its parts in it. */
const drawBonus = (flags: readonly DrawFlag[]) =>
  flags.includes('COMBO_DRAW') ? DRAW_BONUS.COMBO_DRAW : sumOf([...new Set(flags)], flag => DRAW_BONUS[flag]);

const ownAction = ({ comboStrategy }: TagBlock, { code }: SolversPlay) =>
  comboStrategy?.topActions.find(({ action }) => action === code || action === capitalized(actionKindOf(code))) ?? null;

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
