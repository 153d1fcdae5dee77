import { roundTo } from '../../figures/rounding';
import { type Decision, isAirHeavy, isCondensed, isOverbet, isPolarized, kindOf } from './decision';
import { allOf, firstOf, type SolverTag } from './solverTag';
import type { TagAction } from './tagBlock';

/** A hand that wins no more of his range is not far ahead. */
const isThin = (equity: number) => equity <= 0.7;

/** What the hand does, and what for. */
export function actionTags(decision: Decision): SolverTag[] {
  const { block, own, judged, role, hero, isStrong, context } = decision;
  if (!judged || !own) return rangeActionTags(block.optimalStrategy.recommendedAction);
  const { sizing, frequency } = own;
  const isSmall = sizing?.category === 'small';
  const isOver = isOverbet(sizing?.category ?? null);
  const isCommitted = kindOf(own) === 'all-in' && (context.effectiveStackBB ?? 100) <= context.potBB;

  switch (judged.played.play) {
    case 'check':
      return firstOf(
        role === 'trap' && isStrong && isAirHeavy(hero) && '[ACTION:CHECK:PROTECT_RANGE]',
        role === 'trap' && '[ACTION:CHECK:TRAP]',
        role === 'pot_control' && '[ACTION:CHECK:POT_CONTROL]',
        role === 'see_card' && '[ACTION:CHECK:REALIZE_EQ]',
        role === 'weak' && '[ACTION:CHECK:WEAK]',
      );
    case 'bet':
      return [
        ...sizeTag('BETSIZE', own),
        ...firstOf(
          role === 'value' && isCommitted && '[ACTION:ALLIN:COMMITTED]',
          role === 'value' && isThin(judged.truths.equity) && isSmall && '[ACTION:BET:VALUE_THIN]',
          role === 'value' && isSmall && '[ACTION:BET:VALUE_INDUCE]',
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

const sizeTag = (family: 'BETSIZE' | 'RAISESIZE', { sizing }: TagAction) =>
  allOf(sizing && `[${family}:${sizing.category.toUpperCase()}:${sizing.percentage}%]`);

/** What the hand is, and what it can become. */
export function handTags({ hand, flags, isStrong, isValue, block, judged, role }: Decision): SolverTag[] {
  if (!hand) return [];
  const { madeTier, categoryName, nextStreetAnalysis } = hand;
  const equity = judged?.truths.equity ?? 0;
  const has = (flag: (typeof flags)[number]) => flags.includes(flag);
  const [isMade, isPair] = [madeTier !== 'HighCard', madeTier === 'Pair'];
  // With a pair or good cards beside it, a draw to eight cards or more wins about as often as a made hand.
  const hasManyOuts = (has('FLUSH_DRAW') || has('OESD') || has('DOUBLE_GUT')) && (isPair || equity >= 0.45);
  return [
    ...firstOf(
      isStrong && (judged?.truths.place ?? 0) >= 0.8 && '[HAND:TYPE:VALUE_PREMIUM]',
      !isValue && (has('COMBO_DRAW') || hasManyOuts) && '[HAND:TYPE:DRAW_STRONG]',
      isMade && role !== 'value' && equity >= 0.5 && isThin(equity) && '[HAND:TYPE:VALUE_MARGINAL]',
      isPair && !isValue && equity < 0.5 && '[HAND:TYPE:VALUE_WEAK]',
      !isMade && flags.length > 0 && '[HAND:TYPE:DRAW_WEAK]',
      !isMade && flags.length === 0 && equity < 0.3 && '[HAND:TYPE:AIR]',
    ),
    ...allOf(
      `[HAND:ARCHETYPE:${categoryName}]`,
      flags.length >= 2 && '[HAND:FEATURES:MULTI_DRAW]',
      has('COMBO_DRAW') && '[HAND:FEATURES:COMBO_DRAW]',
      hand.drawFlags.includes('BACKDOOR_FD') && '[HAND:FEATURES:BACKDOOR_POTENTIAL]',
      has('DOUBLE_GUT') && '[HAND:FEATURES:DOUBLE_BELLY_BUSTER]',
      flags.length > 0 && isMade && '[HAND:FEATURES:REDRAW_POTENTIAL]',
      (block.blockerImpact?.valueBlockedPct ?? 0) > 20 && '[HAND:FEATURES:BLOCKER_RELEVANT]',
      isPair && (nextStreetAnalysis?.summary.stdDev ?? 0) > 20 && '[HAND:FEATURES:VULNERABLE]',
    ),
  ];
}

/** How the cards lie, and what the next one does to the hand. */
export function boardTags({ block, hand, context, isRiver }: Decision): SolverTag[] {
  const { textureTags, wetness } = block.boardAnalysis;
  const is = (word: string) => textureTags.includes(word);
  const next = hand?.nextStreetAnalysis?.summary;
  const street = context.street === 'FLOP' ? 'TURN' : 'RIVER';
  return [
    ...allOf(wetness !== null && !isRiver && `[BOARD:WETNESS:${wetness.toUpperCase()}]`),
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

/** Whose range is ahead, and why. */
export function rangeTags({ block, equityDelta, hero, villain }: Decision): SolverTag[] {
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
      block.hasMoreNuts && '[RANGE:REASON:NUT_ADVANTAGE]',
    ),
    ...firstOf(isPolarized(hero) && '[RANGE:HERO:POLARIZED]', isCondensed(hero) && '[RANGE:HERO:CONDENSED]'),
    ...firstOf(
      isPolarized(villain) && '[RANGE:VILLAIN:POLARIZED]',
      isCondensed(villain) && '[RANGE:VILLAIN:CONDENSED]',
    ),
  ];
}

/** How deep the stacks are beside the pot, and what that asks of a hand that wants to play for them. */
export function sprTags({ context, hand, isValue, isRiver, judged, role }: Decision): SolverTag[] {
  const ratio = (context.effectiveStackBB ?? 100) / (context.potBB || 1);
  const written = roundTo(ratio, 1).toFixed(1);
  const isFlop = context.street === 'FLOP';
  const isPlaying = judged !== null && judged.played.play !== 'fold' && judged.truths.equity >= 0.5;
  if (ratio < 2) return allOf('[SPR:SHALLOW:<2]', isValue && isPlaying && '[SPR:STRATEGY:COMMITTED]');
  if (ratio < 6) {
    const isProtecting =
      hand?.madeTier === 'Pair' && isPlaying && !isRiver && (role === 'value' || role === 'protection');
    return allOf(`[SPR:MEDIUM:${written}]`, isProtecting && '[SPR:STRATEGY:PROTECTION_PRIORITY]');
  }
  if (ratio < 13) {
    return allOf(`[SPR:DEEP:${written}]`, isValue && isPlaying && isFlop && '[SPR:STRATEGY:BUILD_POT]');
  }
  return allOf(`[SPR:VERY_DEEP:${written}]`, isFlop && '[SPR:STRATEGY:MULTI_STREET_PLAY]');
}

/** A price is good or bad for who calls. */
export function potOddsTags({ context: { potOdds }, judged, main }: Decision): SolverTag[] {
  if (!potOdds) return [];
  const isCalling = (judged?.played.play ?? main) === 'call';
  return allOf(
    isCalling && `[POTODDS:${potOdds.potOddsCategory}]`,
    `[POTODDS:RATIO:${potOdds.potOddsRatio}_NEED:${potOdds.impliedOddsPercentage}%]`,
  );
}

export const positionTags = ({ block }: Decision): SolverTag[] => [
  block.nextToAct === 'ip' ? '[POSITION:IP]' : '[POSITION:OOP]',
];
