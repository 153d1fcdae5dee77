import type { ActionKind } from '../../poker/actionCodes';
import { roundTo } from '../../study/rounding';
import {
  type Decision,
  isAirHeavy,
  isBalanced,
  isBigBet,
  isDrawHeavy,
  isMarginalHeavy,
  isOverbet,
  isValueHeavy,
  isWeakPair,
  kindOf,
} from './decision';
import { allOf, firstOf, type SolverTag } from './solverTag';
import type { TagAction } from './tagBlock';

/** What the range plays for. */
export function strategyTags({ main, hand, flags, isValue, isStrong, isWet, equityDelta, hero, villain }: Decision) {
  return [
    ...firstOf(
      main === 'bet' && isValue && '[STRAT:GOAL:EXTRACT_VALUE]',
      main === 'bet' && isWet && '[STRAT:GOAL:DENY_EQUITY]',
      (main === 'check' || main === 'call') && flags.length > 0 && '[STRAT:GOAL:REALIZE_EQUITY]',
    ),
    ...allOf(
      main === 'check' && isStrong && '[STRAT:CONCEPT:RANGE_PROTECTION]',
      (equityDelta ?? 0) > 10 && hero.nuts > 1.5 * villain.nuts && '[STRAT:CONCEPT:LEVERAGE_NUTS]',
      hand !== null && isWeakPair(hand) && '[STRAT:CONCEPT:POT_CONTROL]',
      main === 'bet' && '[STRAT:RANGE:LEAN_TOWARD_AGGRESSION]',
      main === 'check' && '[STRAT:RANGE:LEAN_TOWARD_CHECK]',
    ),
  ];
}

/** What is played now one way and now another. */
export function mixTags(decision: Decision): SolverTag[] {
  const { block } = decision;
  const [first, second] = block.comboStrategy?.topActions ?? [];
  if (first && second) return second.frequency > 20 ? handMixTags(decision, first, second) : [];
  const actions = block.optimalStrategy.actionFrequencies;
  if (actions.length < 2) return [];
  const kinds = [...new Set(actions.map(kindOf))].map(kind => kind.replace('-', '').toUpperCase());
  return allOf(evTag(actions), kinds.length > 1 && `[MIX:ACTIONS:${kinds.join('_')}]`);
}

function handMixTags({ hero, isWet, flags }: Decision, first: TagAction, second: TagAction): SolverTag[] {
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
  const evs = actions.map(({ ev }) => ev ?? 0);
  return Math.max(...evs) - Math.min(...evs) < 0.5 ? '[MIX:REASON:EV_INDIFFERENT]' : '[MIX:REASON:GTO_BALANCE]';
}

/** How the hand sits in its range, and what that asks of it. Only for a hand. */
export const reasoningTags = (decision: Decision): SolverTag[] =>
  decision.block.comboStrategy ? [...rangeReasons(decision), ...handReasons(decision)] : [];

function rangeReasons({ main, size, hand, hero, isValue, isStrong, isWet, equityDelta }: Decision): SolverTag[] {
  const heavy = (kind: 'value' | 'draw' | 'marginal' | 'air') =>
    `[REASONING:RANGE:COMPOSITION:${kind.toUpperCase()}_HEAVY:${roundTo(hero[kind], 0)}%]` as const;
  const isShownDown = hand !== null && hand.madeTier !== 'HighCard' && (hand.equityVsRange ?? 100) < 50;
  const isSmallPair = hand?.madeTier === 'Pair' && !isValue;
  const isBet = main === 'bet' && size !== null;
  return [
    ...firstOf(
      isValueHeavy(hero) && heavy('value'),
      isDrawHeavy(hero) && heavy('draw'),
      isMarginalHeavy(hero) && heavy('marginal'),
      isAirHeavy(hero) && heavy('air'),
      isBalanced(hero) && '[REASONING:RANGE:COMPOSITION:BALANCED]',
    ),
    ...allOf(
      isValue && !isStrong && isMarginalHeavy(hero) && '[REASONING:BALANCE_MARGINAL_RANGE]',
      isBigBet(size) && (isSmallPair || isShownDown) && '[REASONING:TURN_MARGINAL_TO_BLUFF]',
      main === 'check' && isValue && isAirHeavy(hero) && '[REASONING:PROTECT_WEAK_RANGE]',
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

const PLACES: readonly (readonly [least: number, place: string])[] = [
  [85, 'RANGE_TOP'],
  [60, 'RANGE_UPPER_MID'],
  [40, 'RANGE_MID'],
  [20, 'RANGE_LOWER_MID'],
  [0, 'RANGE_BOTTOM'],
];
const MANDATORY: readonly ActionKind[] = ['bet', 'check', 'call', 'raise'];

function handReasons({ block }: Decision): SolverTag[] {
  const { topActions, confidence } = block.comboStrategy!;
  const [top] = topActions as [TagAction];
  const kind = kindOf(top);
  const place = top.ev === null ? null : PLACES.find(([least]) => placeInRange(block, top.ev!) >= least)![1];
  return allOf(
    place !== null && `[REASONING:HAND:STRENGTH:${place}]`,
    top.frequency > 20 && top.frequency < 80 && '[REASONING:HAND:STRATEGY:MIXED_CANDIDATE]',
    top.frequency >= 90 && '[REASONING:HAND:STRATEGY:PURE_ACTION]',
    confidence === 'high' &&
      top.frequency > 75 &&
      MANDATORY.includes(kind) &&
      `[REASONING:HAND:STRATEGY:MANDATORY_${kind.toUpperCase()}]`,
    (block.blockerImpact?.valueBlockedPct ?? 0) > 30 && '[REASONING:HAND:STRATEGY:EXPLOIT_BLOCKERS]',
  );
}

/** How many classes of the range win less than this with what they do most, in percent. */
function placeInRange({ heroRange }: Decision['block'], ev: number): number {
  const evs = heroRange.categories.flatMap(({ strategyActions }) => strategyActions?.[0]?.ev ?? []);
  return evs.length === 0 ? 50 : (evs.filter(other => other < ev).length / evs.length) * 100;
}
