import { roundTo } from '../../study/rounding';
import {
  type Decision,
  isAirHeavy,
  isCondensed,
  isOverbet,
  isPolarized,
  isTurningIntoBluff,
  isWeakPair,
  kindOf,
} from './decision';
import { allOf, firstOf, type SolverTag } from './solverTag';

/** What is done, and what for: by the hand where there is one, else by the range. */
export function actionTags(decision: Decision): SolverTag[] {
  const { block, hand, strength, flags, hero, isValue, isStrong, isWet } = decision;
  const action = block.comboStrategy?.topActions[0] ?? block.optimalStrategy.recommendedAction;
  const { sizing } = action;
  const isSmall = sizing?.category === 'small';
  const isOver = isOverbet(sizing?.category ?? null);
  const sizeTag = (family: 'BETSIZE' | 'RAISESIZE') =>
    allOf(sizing && `[${family}:${sizing.category.toUpperCase()}:${sizing.percentage}%]`);
  const isDrawing = flags.length > 0;

  switch (kindOf(action)) {
    case 'check':
      return firstOf(
        hand !== null &&
          ['StraightFlush', 'Quads', 'FullHouse', 'Flush'].includes(hand.madeTier) &&
          isAirHeavy(hero) &&
          '[ACTION:CHECK:PROTECT_RANGE]',
        (hand?.madeTier === 'Trips' || hand?.madeTier === 'FullHouse') && '[ACTION:CHECK:TRAP]',
        strength === 'marginal' && '[ACTION:CHECK:POT_CONTROL]',
        isDrawing && '[ACTION:CHECK:REALIZE_EQ]',
        strength === 'weak' && '[ACTION:CHECK:WEAK]',
      );
    case 'bet': {
      const isBluff = isTurningIntoBluff(decision);
      const isThinValue = strength === 'medium' && !isBluff && hand?.madeTier !== 'HighCard';
      return [
        ...sizeTag('BETSIZE'),
        ...firstOf(
          isValue && isSmall && '[ACTION:BET:VALUE_INDUCE]',
          isValue && isOver && '[ACTION:BET:VALUE_POLARIZE]',
          isValue && '[ACTION:BET:VALUE_STRONG]',
          isThinValue && isSmall && '[ACTION:BET:VALUE_THIN]',
          isThinValue && '[ACTION:BET:VALUE_PROTECT]',
          isBluff && '[ACTION:BET:TURN_INTO_BLUFF]',
          isDrawing && hand?.madeTier === 'HighCard' && '[ACTION:BET:SEMI_BLUFF]',
          strength === 'weak' && isOver && '[ACTION:BET:BLUFF_POLARIZED]',
          strength === 'weak' && '[ACTION:BET:BLUFF]',
          isWet && '[ACTION:BET:PROTECTION]',
          '[ACTION:BET:STANDARD]',
        ),
      ];
    }
    case 'call':
      return [(hand?.equityVsRange ?? 0) > 50 ? '[ACTION:CALL:POT_ODDS]' : '[ACTION:CALL:BLUFF_CATCH]'];
    case 'fold':
      return [`[ACTION:FOLD:${roundTo(action.frequency, 0)}%]`];
    case 'raise': {
      const isForValue = isStrong || hand?.pairSubtype === 'OverPair';
      return [
        ...sizeTag('RAISESIZE'),
        ...firstOf(
          isForValue && isOver && '[ACTION:RAISE:VALUE_POLARIZED]',
          isForValue && '[ACTION:RAISE:VALUE]',
          isDrawing && '[ACTION:RAISE:SEMI_BLUFF]',
          isOver && '[ACTION:RAISE:BLUFF_POLARIZED]',
          '[ACTION:RAISE:BLUFF]',
        ),
      ];
    }
    case 'all-in':
      return ['[ACTION:ALLIN:COMMITTED]'];
  }
}

/** What the hand is, and what it can become. */
export function handTags({ hand, flags, isStrong, block }: Decision): SolverTag[] {
  if (!hand) return [];
  const { madeTier, pairSubtype, categoryName, nextStreetAnalysis } = hand;
  const has = (...some: (typeof flags)[number][]) => some.every(flag => flags.includes(flag));
  const isTopPair = pairSubtype === 'TopPair' || pairSubtype === 'OverPair';
  const isDraw = has('FLUSH_DRAW') || has('OESD') || has('GUTSHOT') || has('DOUBLE_GUT');
  const impact = block.blockerImpact;
  return [
    ...firstOf(
      isStrong && '[HAND:TYPE:VALUE_PREMIUM]',
      (madeTier === 'TwoPair' || isTopPair) && '[HAND:TYPE:VALUE_MARGINAL]',
      (has('COMBO_DRAW') || has('FLUSH_DRAW', 'OESD')) && '[HAND:TYPE:DRAW_STRONG]',
      isDraw && '[HAND:TYPE:DRAW_WEAK]',
      isWeakPair(hand) && '[HAND:TYPE:VALUE_WEAK]',
      madeTier === 'HighCard' && flags.length === 0 && '[HAND:TYPE:AIR]',
    ),
    ...allOf(
      `[HAND:ARCHETYPE:${categoryName}]`,
      flags.length >= 2 && '[HAND:FEATURES:MULTI_DRAW]',
      has('COMBO_DRAW') && '[HAND:FEATURES:COMBO_DRAW]',
      has('BACKDOOR_FD') && '[HAND:FEATURES:BACKDOOR_POTENTIAL]',
      has('DOUBLE_GUT') && '[HAND:FEATURES:DOUBLE_BELLY_BUSTER]',
      flags.length > 0 && madeTier !== 'HighCard' && '[HAND:FEATURES:REDRAW_POTENTIAL]',
      !!impact && (impact.valueBlockedPct > 20 || impact.bluffsUnblockedPct > 80) && '[HAND:FEATURES:BLOCKER_RELEVANT]',
      madeTier === 'Pair' && (nextStreetAnalysis?.summary.stdDev ?? 0) > 20 && '[HAND:FEATURES:VULNERABLE]',
    ),
  ];
}

/** How the cards lie, and what the next one does to the hand. */
export function boardTags({ block, hand, context }: Decision): SolverTag[] {
  const { textureTags, wetness } = block.boardAnalysis;
  const is = (word: string) => textureTags.includes(word);
  const next = hand?.nextStreetAnalysis?.summary;
  const street = context.street === 'FLOP' ? 'TURN' : 'RIVER';
  return [
    // On the river nothing is left to draw to.
    ...allOf(wetness !== null && context.street !== 'RIVER' && `[BOARD:WETNESS:${wetness.toUpperCase()}]`),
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
      hero.nuts > 1.2 * villain.nuts && '[RANGE:REASON:NUT_ADVANTAGE]',
    ),
    ...firstOf(isPolarized(hero) && '[RANGE:HERO:POLARIZED]', isCondensed(hero) && '[RANGE:HERO:CONDENSED]'),
    ...firstOf(
      isPolarized(villain) && '[RANGE:VILLAIN:POLARIZED]',
      isCondensed(villain) && '[RANGE:VILLAIN:CONDENSED]',
    ),
  ];
}

/** How deep the stacks are beside the pot. */
export function sprTags({ block, context, hand, isValue }: Decision): SolverTag[] {
  const ratio = (context.effectiveStackBB ?? 100) / (context.potBB || 1);
  const written = roundTo(ratio, 1).toFixed(1);
  if (ratio < 2) {
    const isFolding = kindOf(block.comboStrategy?.topActions[0] ?? block.optimalStrategy.recommendedAction) === 'fold';
    return allOf('[SPR:SHALLOW:<2]', isValue && !isFolding && '[SPR:STRATEGY:COMMITTED]');
  }
  if (ratio < 6) {
    return allOf(`[SPR:MEDIUM:${written}]`, hand?.madeTier === 'Pair' && '[SPR:STRATEGY:PROTECTION_PRIORITY]');
  }
  if (ratio < 13) return allOf(`[SPR:DEEP:${written}]`, isValue && '[SPR:STRATEGY:BUILD_POT]');
  return [`[SPR:VERY_DEEP:${written}]`, '[SPR:STRATEGY:MULTI_STREET_PLAY]'];
}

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
