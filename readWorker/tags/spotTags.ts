/*
 * Describes the spot in tags: the action and its purpose, the hand, the board, the two ranges, the
 * depth of the stacks, the price and the position. Each exported function takes the same finished
 * decision and reads from it without changing it, so they can be called in any order. Where tags
 * exclude one another they stand in a list from which the first that holds is taken, so the narrow
 * cases come before the general ones. Tags that can stand side by side are collected together
 * instead.
 */
import { roundTo } from '../../figures/rounding';
import { type Decision, isAirHeavy, isCondensed, isOverbet, isPolarized, kindOf } from './decision';
import { allOf, firstOf, type SolverTag } from './solverTag';
import type { TagAction } from './tagBlock';

/** A hand that wins no more of his range is not far ahead. */
const isThin = (equity: number) => equity <= 0.7;

/** What the hand does, and what for. */
export function actionTags(decision: Decision): SolverTag[] {
  const { block, own, judged, role, hand, hero, isStrong, isValue, isRiver, strength, context } = decision;
  // Without a judged hand, or without its own action in the block, no purpose can be named. What
  // remains is the size that is recommended for the range.
  if (!judged || !own) return rangeActionTags(block.optimalStrategy.recommendedAction);
  const { sizing, frequency } = own;
  const isSmall = sizing?.category === 'small';
  const isOver = isOverbet(sizing?.category ?? null);
  // One pair that is no value hand but still has medium strength. It counts as vulnerable only
  // while it is ahead and cards are still to come.
  const isModest = hand?.madeTier === 'Pair' && !isValue && strength === 'medium';
  const isVulnerable = isModest && judged.truths.isAhead && !isRiver;
  // All-in with no more behind than is in the pot. An unknown stack counts as 100 big blinds.
  const isCommitted = kindOf(own) === 'all-in' && (context.effectiveStackBB ?? 100) <= context.potBB;

  switch (judged.played.play) {
    case 'check':
      // The narrower trap comes first, or the plain one would hide it. A check whose role is none
      // of these gets no tag.
      return firstOf(
        role === 'trap' && isStrong && isAirHeavy(hero) && '[ACTION:CHECK:PROTECT_RANGE]',
        role === 'trap' && '[ACTION:CHECK:TRAP]',
        role === 'pot_control' && '[ACTION:CHECK:POT_CONTROL]',
        role === 'see_card' && '[ACTION:CHECK:REALIZE_EQ]',
        role === 'weak' && '[ACTION:CHECK:WEAK]',
      );
    case 'bet':
      // The size tag stands beside the purpose and doesn't compete with it. Among small value bets
      // equity decides: 0.65 is VALUE_THIN, 0.8 is VALUE_INDUCE. STANDARD is left for bets that no
      // role above explains, and an overbet doesn't get it.
      return [
        ...sizeTag('BETSIZE', own),
        ...firstOf(
          role === 'value' && isCommitted && '[ACTION:ALLIN:COMMITTED]',
          role === 'value' && isThin(judged.truths.equity) && isSmall && '[ACTION:BET:VALUE_THIN]',
          role === 'value' && isSmall && '[ACTION:BET:VALUE_INDUCE]',
          role === 'value' && isVulnerable && '[ACTION:BET:VALUE_PROTECT]',
          role === 'value' && isOver && '[ACTION:BET:VALUE_POLARIZE]',
          role === 'value' && '[ACTION:BET:VALUE_STRONG]',
          role === 'protection' && '[ACTION:BET:PROTECTION]',
          role === 'semibluff' && '[ACTION:BET:SEMI_BLUFF]',
          role === 'turned' && '[ACTION:BET:TURN_INTO_BLUFF]',
          role === 'bluff' && isOver && '[ACTION:BET:BLUFF_POLARIZED]',
          role === 'bluff' && '[ACTION:BET:BLUFF]',
          !isOver && '[ACTION:BET:STANDARD]',
        ),
      ];
    case 'call':
      return firstOf(
        role === 'bluffcatch' && '[ACTION:CALL:BLUFF_CATCH]',
        role === 'price' && '[ACTION:CALL:POT_ODDS]',
      );
    case 'fold':
      return [`[ACTION:FOLD:${roundTo(frequency, 0)}%]`];
    case 'raise':
      // Raises have fewer purposes than bets: a bluff with a made hand is tagged like any other
      // bluff, and protection has no tag of its own, so it ends in STANDARD unless the raise is an
      // overbet.
      return [
        ...sizeTag('RAISESIZE', own),
        ...firstOf(
          role === 'value' && isCommitted && '[ACTION:ALLIN:COMMITTED]',
          role === 'value' && isOver && '[ACTION:RAISE:VALUE_POLARIZED]',
          role === 'value' && '[ACTION:RAISE:VALUE]',
          role === 'semibluff' && '[ACTION:RAISE:SEMI_BLUFF]',
          (role === 'bluff' || role === 'turned') && isOver && '[ACTION:RAISE:BLUFF_POLARIZED]',
          (role === 'bluff' || role === 'turned') && '[ACTION:RAISE:BLUFF]',
          !isOver && '[ACTION:RAISE:STANDARD]',
        ),
      ];
  }
}

/** What for differs from hand to hand. */
const rangeActionTags = (action: TagAction) =>
  kindOf(action) === 'bet'
    ? sizeTag('BETSIZE', action)
    : kindOf(action) === 'raise'
      ? sizeTag('RAISESIZE', action)
      : [];

/**
 * An action without a size gives no tag.
 */
const sizeTag = (family: 'BETSIZE' | 'RAISESIZE', { sizing }: TagAction) =>
  allOf(sizing && `[${family}:${sizing.category.toUpperCase()}:${sizing.percentage}%]`);

/** What the hand is, and what it can become. */
export function handTags({ hand, flags, isStrong, isValue, block, judged }: Decision): SolverTag[] {
  if (!hand) return [];
  const { madeTier, pairSubtype, drawFlags, categoryName, nextStreetAnalysis } = hand;
  // An unjudged hand counts as 0. It can't be VALUE_PREMIUM then, but a high card without draws
  // still comes out as AIR.
  const equity = judged?.truths.equity ?? 0;
  // Looks at the draws without the backdoor flush draw, while drawFlags still has it. A backdoor
  // draw therefore counts for MULTI_DRAW and REDRAW_POTENTIAL, but doesn't make a hand DRAW_WEAK.
  const has = (flag: (typeof flags)[number]) => flags.includes(flag);
  const [isMade, isPair] = [madeTier !== 'HighCard', madeTier === 'Pair'];
  const { valueBlockedPct = 0, bluffsUnblockedPct = 0 } = block.blockerImpact ?? {};
  return [
    ...firstOf(
      // Trips that everybody has are no monster.
      isStrong && equity >= 0.5 && '[HAND:TYPE:VALUE_PREMIUM]',
      isValue && !isStrong && '[HAND:TYPE:VALUE_MARGINAL]',
      (has('COMBO_DRAW') || (has('FLUSH_DRAW') && has('OESD'))) && '[HAND:TYPE:DRAW_STRONG]',
      flags.length > 0 && '[HAND:TYPE:DRAW_WEAK]',
      (pairSubtype === 'MiddlePair' || pairSubtype === 'WeakPair') && '[HAND:TYPE:VALUE_WEAK]',
      !isMade && flags.length === 0 && equity < 0.3 && '[HAND:TYPE:AIR]',
    ),
    ...allOf(
      `[HAND:ARCHETYPE:${categoryName}]`,
      drawFlags.length >= 2 && '[HAND:FEATURES:MULTI_DRAW]',
      has('COMBO_DRAW') && '[HAND:FEATURES:COMBO_DRAW]',
      drawFlags.includes('BACKDOOR_FD') && '[HAND:FEATURES:BACKDOOR_POTENTIAL]',
      has('DOUBLE_GUT') && '[HAND:FEATURES:DOUBLE_BELLY_BUSTER]',
      drawFlags.length > 0 && isMade && '[HAND:FEATURES:REDRAW_POTENTIAL]',
      (valueBlockedPct > 20 || bluffsUnblockedPct > 80) && '[HAND:FEATURES:BLOCKER_RELEVANT]',
      isPair && (nextStreetAnalysis?.summary.stdDev ?? 0) > 20 && '[HAND:FEATURES:VULNERABLE]',
    ),
  ];
}

/** How the cards lie, and what the next one does to the hand. */
export function boardTags({ block, hand, context, isRiver }: Decision): SolverTag[] {
  const { textureTags } = block.boardAnalysis;
  const is = (word: string) => textureTags.includes(word);
  const next = hand?.nextStreetAnalysis?.summary;
  // Names the street that the best and the worst card belong to. It is used only where there is a
  // summary of the next street.
  const street = context.street === 'FLOP' ? 'TURN' : 'RIVER';
  return [
    ...(isRiver ? [] : [wetnessTag(textureTags)]),
    ...allOf(is('paired') && '[BOARD:TEXTURE:PAIRED]'),
    ...(next
      ? allOf(
          next.stdDev > 15 || next.gains + next.losses > 30
            ? '[BOARD:NEXT_STREET:SWINGY]'
            : '[BOARD:NEXT_STREET:LIKELY_STATIC]',
          `[BOARD:BEST_${street}:${next.bestCard}]`,
          `[BOARD:WORST_${street}:${next.worstCard}]`,
        )
      : []),
  ];
}

/**
 * One suit or connected cards outweigh two suits, so a board that is both two-tone and connected
 * is WET. This goes by other words than isWet of the decision, which looks for the tag 'wet', so
 * the two can differ.
 */
function wetnessTag(textureTags: readonly string[]): SolverTag {
  if (textureTags.includes('monotone') || textureTags.includes('connected')) return '[BOARD:WETNESS:WET]';
  return textureTags.includes('two-tone') ? '[BOARD:WETNESS:SEMI_WET]' : '[BOARD:WETNESS:DRY]';
}

/** Whose range is ahead, and why. */
export function rangeTags({ block, equityDelta, hero, villain }: Decision): SolverTag[] {
  // The steps below run downwards and rely on their order: 5 is HERO_SLIGHT, -3 still NEUTRAL, -12
  // VILLAIN_STRONG. The last one has no condition and takes what is left, from just under -3 down
  // to -10. The reasons are tested apart from these steps, so one can appear without an advantage
  // for the hero.
  if (!block.rangeAdvantage || equityDelta === null) return [];
  return [
    ...firstOf(
      equityDelta > 10 && '[RANGE:ADVANTAGE:HERO_STRONG]',
      equityDelta > 3 && '[RANGE:ADVANTAGE:HERO_SLIGHT]',
      equityDelta >= -3 && '[RANGE:ADVANTAGE:NEUTRAL]',
      equityDelta < -10 && '[RANGE:ADVANTAGE:VILLAIN_STRONG]',
      '[RANGE:ADVANTAGE:VILLAIN_SLIGHT]',
    ),
    ...firstOf(
      block.rangeAdvantage.valueDelta > 5 && '[RANGE:REASON:VALUE_ADVANTAGE]',
      !block.hasFewerNuts && hero.nuts > 1.2 * villain.nuts && '[RANGE:REASON:NUT_ADVANTAGE]',
    ),
    ...firstOf(isPolarized(hero) && '[RANGE:HERO:POLARIZED]', isCondensed(hero) && '[RANGE:HERO:CONDENSED]'),
    ...firstOf(
      isPolarized(villain) && '[RANGE:VILLAIN:POLARIZED]',
      isCondensed(villain) && '[RANGE:VILLAIN:CONDENSED]',
    ),
  ];
}

/** How deep the stacks are beside the pot, and what that asks of a hand that goes on. */
export function sprTags({ context, hand, isValue, isRiver, judged }: Decision): SolverTag[] {
  // Unknown stacks count as 100 big blinds, and a pot that was rounded to 0 counts as 1 to keep
  // the division finite. With a pot of 6 and no known stack the ratio is about 16.7, which is
  // VERY_DEEP.
  const ratio = (context.effectiveStackBB ?? 100) / (context.potBB || 1);
  const written = roundTo(ratio, 1).toFixed(1);
  // A whole range counts as going on, but a hand that is known and not judged doesn't.
  const isPlaying = judged ? judged.played.play !== 'fold' : hand === null;
  const hasStreets = isPlaying && !isRiver;
  // Here the river counts too, while the strategies for deeper stacks need a street to come.
  if (ratio < 2) return allOf('[SPR:SHALLOW:<2]', isPlaying && isValue && '[SPR:STRATEGY:COMMITTED]');
  // The bounds are held against the unrounded ratio, so 5.96 is written as 6.0 and is still
  // MEDIUM.
  if (ratio < 6) {
    const isPair = hand?.madeTier === 'Pair';
    return allOf(`[SPR:MEDIUM:${written}]`, hasStreets && isPair && '[SPR:STRATEGY:PROTECTION_PRIORITY]');
  }
  if (ratio < 13) return allOf(`[SPR:DEEP:${written}]`, hasStreets && isValue && '[SPR:STRATEGY:BUILD_POT]');
  return allOf(`[SPR:VERY_DEEP:${written}]`, hasStreets && '[SPR:STRATEGY:MULTI_STREET_PLAY]');
}

/**
 * A required equity of 0.25 gives "[POTODDS:RATIO:3.0:1_NEED:25%]". The percentage is the equity
 * that a call needs.
 */
export const potOddsTags = ({ context: { potOdds } }: Decision): SolverTag[] =>
  potOdds
    ? [
        `[POTODDS:${potOdds.potOddsCategory}]`,
        `[POTODDS:RATIO:${potOdds.potOddsRatio}_NEED:${potOdds.impliedOddsPercentage}%]`,
      ]
    : [];

export const positionTags = ({ block }: Decision): SolverTag[] => [
  block.nextToAct === 'ip' ? '[POSITION:IP]' : '[POSITION:OOP]',
];
