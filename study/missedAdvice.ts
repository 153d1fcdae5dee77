import type { HandRecord } from '../handHistory/handRecord';
import { handClassOfCombo } from '../poker/startingHands';
import type { HeroDecision } from './heroDecisions';
import { OWN_CHOICE_FROM } from './knownValues';
import { type PreflopAdvice, preflopAdvice } from './preflop/advice';
import { playedChartAt } from './preflop/chartAtTable';
import { playedMix } from './preflop/chartPlays';

/** What was to do before the flop where the hero did something else. Nobody has a price for that, but it is no praise either. */
export function missedAdvice(hand: HandRecord, decisions: readonly HeroDecision[]): PreflopAdvice[] {
  const own = decisions.filter(({ street, isAutoPlayed }) => street === 'preflop' && !isAutoPlayed);
  return own.flatMap(decision => {
    const advice = preflopAdvice(hand, decision.actionIndex);
    return advice?.verdict && !isAdvised(hand, decision, advice.verdict) ? [advice] : [];
  });
}

/** The charts may mix several plays. Where they don't know a decision, the verdict names each play that is right. */
function isAdvised(hand: HandRecord, { actionIndex, action: { type } }: HeroDecision, verdict: string): boolean {
  const charts = playedChartAt(hand, actionIndex);
  const { cards } = hand.preflopSummary;
  if (!charts || !cards) return verdict.toLowerCase().includes(type);
  return playedMix(charts, handClassOfCombo(cards.card1 + cards.card2)).some(
    ({ play, percent }) =>
      percent >= OWN_CHOICE_FROM * 100 && (['call', 'fold'].includes(play) ? play : 'raise') === type,
  );
}
