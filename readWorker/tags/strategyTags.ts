/*
 * Explains the strategy in tags: what the hand is played for, how its actions are mixed, and how
 * it sits in its range. The three exported functions work from the same decision and don't depend
 * on each other. Goals follow from the role that was found for the hand, mixes from the
 * frequencies in the block, and reasons from the make-up of the range together with the judgement.
 * Shares of a range and frequencies are in percent here, while a hand's place runs from 0 to 1.
 */
import { roundTo } from '../../figures/rounding';
import { CLEAR_SHARE } from '../../study/bestPlay';
import {
  type Decision,
  isAirHeavy,
  isBalanced,
  isBigBet,
  isDrawHeavy,
  isMarginalHeavy,
  isOverbet,
  isValueHeavy,
  kindOf,
} from './decision';
import { allOf, firstOf, type SolverTag } from './solverTag';
import type { TagAction } from './tagBlock';

/** What the hand is played for, and what the range prefers. */
export function strategyTags({ block, main, role, flags, isRiver, judged, equityDelta, hero, villain }: Decision) {
  // True only for a judged hand, which is why judged can be read below without another check.
  const isWaiting = judged?.played.play === 'check' || judged?.played.play === 'call';
  return [
    ...firstOf(
      role === 'value' && '[STRAT:GOAL:EXTRACT_VALUE]',
      role === 'protection' && '[STRAT:GOAL:DENY_EQUITY]',
      isWaiting && !judged.truths.isAhead && flags.length > 0 && !isRiver && '[STRAT:GOAL:REALIZE_EQUITY]',
    ),
    ...allOf(
      role === 'trap' && '[STRAT:CONCEPT:RANGE_PROTECTION]',
      (equityDelta ?? 0) > 10 &&
        !block.hasFewerNuts &&
        hero.nuts > 1.5 * villain.nuts &&
        '[STRAT:CONCEPT:LEVERAGE_NUTS]',
      role === 'pot_control' && '[STRAT:CONCEPT:POT_CONTROL]',
      main === 'bet' && '[STRAT:RANGE:LEAN_TOWARD_AGGRESSION]',
      main === 'check' && '[STRAT:RANGE:LEAN_TOWARD_CHECK]',
    ),
  ];
}

/** What is played now one way and now another. */
export function mixTags(decision: Decision): SolverTag[] {
  const { block } = decision;
  const [first, second] = block.comboStrategy?.topActions ?? [];
  // A hand with two actions is settled here. If the second is played 20% of the time or less the
  // hand counts as unmixed, and the range's mix is not used in its place.
  if (first && second) return second.frequency > 20 ? handMixTags(decision, first, second) : [];
  const actions = block.optimalStrategy.actionFrequencies;
  if (actions.length < 2) return [];
  // Sizes of one kind fall together, so two bet sizes and a check give BET_CHECK. Two bet sizes
  // alone leave one kind and no ACTIONS tag, though the reason is still given. The hyphen goes, so
  // 'all-in' is written ALLIN.
  const kinds = [...new Set(actions.map(kindOf))].map(kind => kind.replace('-', '').toUpperCase());
  return allOf(evTag(actions), kinds.length > 1 && `[MIX:ACTIONS:${kinds.join('_')}]`);
}

function handMixTags({ hero, isWet, flags }: Decision, first: TagAction, second: TagAction): SolverTag[] {
  // The order matters: 'bet check' and 'check bet' lead to different tags, and which it is depends
  // on the order of topActions.
  const kinds = `${kindOf(first)} ${kindOf(second)}`;
  const isWeakRange = isAirHeavy(hero) || isMarginalHeavy(hero);
  const areSizesApart = !!first.sizing && !!second.sizing && first.sizing.category !== second.sizing.category;
  return [
    `[MIX:FREQ:${roundTo(first.frequency, 0)}/${roundTo(second.frequency, 0)}]`,
    ...firstOf(
      kinds === 'bet check' && isWeakRange && '[MIX:BET_CHECK:PROTECT_WEAK_RANGE]',
      kinds === 'bet check' && '[MIX:BET_CHECK:RANGE_BALANCE]',
      kinds === 'check bet' && '[MIX:CHECK_BET:DECEPTIVE_LINE]',
      kinds === 'bet bet' && areSizesApart && '[MIX:SIZE_VARIATION:UNPREDICTABILITY]',
      kinds === 'bet bet' && '[MIX:BET_SIZING]',
    ),
    evTag([first, second]),
    ...allOf(isWet && flags.length > 0 && '[MIX:CONTEXT:DRAW_HEAVY_BOARD]'),
  ];
}

/** Whether the actions are worth the same. */
function evTag(actions: readonly TagAction[]): SolverTag {
  // A missing value counts as 0. Values of 3.2 and 2.9 lie 0.3 apart and are indifferent; from 0.5
  // on the mix is put down to balance.
  const evs = actions.map(({ ev }) => ev ?? 0);
  return Math.max(...evs) - Math.min(...evs) < 0.5 ? '[MIX:REASON:EV_INDIFFERENT]' : '[MIX:REASON:GTO_BALANCE]';
}

/** How the hand sits in its range, and what that asks of it. Only for a hand. */
export const reasoningTags = (decision: Decision): SolverTag[] =>
  decision.block.comboStrategy ? [...rangeReasons(decision), ...handReasons(decision)] : [];

function rangeReasons({ main, size, own, role, judged, hero, isValue, isWet, equityDelta }: Decision): SolverTag[] {
  // Several of these can hold at once, and the first in the list below wins: with 42% value and
  // 45% air the range is VALUE_HEAVY. The figure written is the share of that kind.
  const heavy = (kind: 'value' | 'draw' | 'marginal' | 'air') =>
    `[REASONING:RANGE:COMPOSITION:${kind.toUpperCase()}_HEAVY:${roundTo(hero[kind], 0)}%]` as const;
  // The betting strategies need a bet as the range's main action, and one whose size is known.
  const isBet = main === 'bet' && size !== null;
  // The range and this hand must both prefer the check before it can be said to protect the
  // others.
  const isChecking = main === 'check' && judged?.played.play === 'check';
  return [
    ...firstOf(
      isValueHeavy(hero) && heavy('value'),
      isDrawHeavy(hero) && heavy('draw'),
      isMarginalHeavy(hero) && heavy('marginal'),
      isAirHeavy(hero) && heavy('air'),
      isBalanced(hero) && '[REASONING:RANGE:COMPOSITION:BALANCED]',
    ),
    ...allOf(
      isValue && isMarginalHeavy(hero) && '[REASONING:BALANCE_MARGINAL_RANGE]',
      role === 'turned' && isBigBet(own?.sizing?.category ?? null) && '[REASONING:TURN_MARGINAL_TO_BLUFF]',
      isChecking && isValue && isAirHeavy(hero) && '[REASONING:PROTECT_WEAK_RANGE]',
    ),
    ...firstOf(
      isBet && size === 'small' && isMarginalHeavy(hero) && '[REASONING:RANGE:STRATEGY:SMALL_BET_MARGINAL_RANGE]',
      isBet &&
        isOverbet(size) &&
        hero.value > 30 &&
        hero.air > 30 &&
        '[REASONING:RANGE:STRATEGY:OVERBET_POLARIZED_RANGE]',
      isBet && hero.value > 20 && hero.air > 20 && '[REASONING:RANGE:STRATEGY:BALANCE_BETTING]',
    ),
    ...firstOf(
      (equityDelta ?? 0) > 10 && isWet && '[REASONING:RANGE:STRATEGY:LEVERAGE_ADVANTAGE_WET_BOARD]',
      (equityDelta ?? 0) > 10 && '[REASONING:RANGE:STRATEGY:LEVERAGE_ADVANTAGE]',
    ),
  ];
}

/**
 * From high to low, as the first bound that is reached gives the place: 0.7 misses 0.85 and is
 * RANGE_UPPER_MID.
 */
const PLACES: readonly (readonly [least: number, place: string])[] = [
  [0.85, 'RANGE_TOP'],
  [0.6, 'RANGE_UPPER_MID'],
  [0.4, 'RANGE_MID'],
  [0.2, 'RANGE_LOWER_MID'],
  [0, 'RANGE_BOTTOM'],
];

function handReasons({ block, judged }: Decision): SolverTag[] {
  // Callers must have checked that there is a comboStrategy, and topActions has to hold at least
  // one action.
  const [top] = block.comboStrategy!.topActions as [TagAction];
  const isMixed = top.frequency > 20 && top.frequency < 80 && '[REASONING:HAND:STRATEGY:MIXED_CANDIDATE]';
  if (!judged) return allOf(isMixed);
  const { played, truths, isOnlyPlay } = judged;
  // Null where the hand has no known place. Then the strength tag is dropped, and the others are
  // tested as usual.
  const place = truths.place === null ? null : PLACES.find(([least]) => truths.place! >= least)![1];
  // PURE_ACTION and MANDATORY can both appear. The first asks for a frequency of 99.5, the second
  // for a clear share of the judged play, and a fold is never called mandatory.
  return allOf(
    place !== null && `[REASONING:HAND:STRENGTH:${place}]`,
    isMixed,
    isOnlyPlay && top.frequency >= 99.5 && '[REASONING:HAND:STRATEGY:PURE_ACTION]',
    isOnlyPlay &&
      played.share >= CLEAR_SHARE &&
      played.play !== 'fold' &&
      `[REASONING:HAND:STRATEGY:MANDATORY_${played.play.toUpperCase()}]`,
    (block.blockerImpact?.valueBlockedPct ?? 0) > 30 && '[REASONING:HAND:STRATEGY:EXPLOIT_BLOCKERS]',
  );
}
