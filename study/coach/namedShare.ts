/*
 * Answers preflop questions about how wide the opponent's range is, in two directions. One turns a
 * named share or range into hand weights, measures each asked hand's equity against them and,
 * where a priced all-in is being called, adds a verdict. The other starts from the equity a call
 * needs and searches for the narrowest range that gives it. Both return null without the equity
 * table.
 */
import { roundTo } from '../../figures/rounding';
import { rangeTextToWeights } from '../../poker/rangeText';
import { handClassOfCombo, handGridNames } from '../../poker/startingHands';
import { type AllInAnswer, callAgainst, strongestOf } from '../allIn/allInAnswer';
import { equitiesAgainst } from '../allIn/jamOrFold';
import { neededEquity } from '../price/potOdds';
import { percentOfDeals, rangeWords } from './beforeFlop/preflopRanges';
import type { PreflopFacts } from './beforeFlop/preflopWorth';
import type { Condition } from './question/coachQuestion';

/** "What if he only shoves 20%?" Before the flop that is a share of all hands, and no size. */
export const shareNamed = (condition: Condition | null): number | null =>
  condition?.by === 'opponent' && condition.size && 'isOpen' in condition.size && condition.size.potShare <= 1
    ? condition.size.potShare
    : null;

/** How the player's hands stand against the best of all hands. Null where no such share is named. */
export function answerForShare(
  { question, decision, equities }: Omit<PreflopFacts, 'charts'>,
  allIn: AllInAnswer | null,
  asked: readonly string[],
): string | null {
  const { condition, hisRange } = question;
  // "20%" becomes 0.2. A range in any other form leaves room for a share in the condition, which
  // then takes precedence over that range.
  const share = hisRange?.endsWith('%') ? Number.parseInt(hisRange, 10) / 100 : shareNamed(condition);
  if ((share === null && hisRange === null) || !equities) return null;
  const named = share !== null || hisRange === null ? null : rangeTextToWeights(hisRange);
  // With every hand class at weight 1, a share of 0.2 is cut from all hands, not from a range he
  // is thought to hold.
  const range = named ?? strongestOf(Object.fromEntries(handGridNames.map(name => [name, 1])), share!, equities);
  const equityOf = equitiesAgainst(range, equities);
  const against = `${named ? '' : 'the best '}${percentOfDeals(range)}% of all hands (${rangeWords(range)})`;
  // The needed equity fits only a call against one opponent. Otherwise the answer gives equities
  // without a verdict.
  const isPriced = allIn?.play === 'call' && allIn.opponents === 1 && allIn.neededPct !== null;
  const answers = asked.map(handClass => {
    const equity = equityOf[handGridNames.indexOf(handClass)]!;
    // `neededPct` is a percentage and `equity` a fraction, hence the division. No `best` reads as
    // a close decision.
    const best = isPriced && callAgainst([equity], allIn.neededPct! / 100).best;
    const verdict = best
      ? `**${best === 'call' ? 'Call' : 'Fold'} ${handClass}.** `
      : isPriced
        ? "**It's close.** "
        : '';
    return `${verdict}${handClass} has **${Math.round(equity * 100)}%** equity against ${against}.`;
  });
  return [...answers, isPriced && neededEquity(decision.input.potOdds)].filter(Boolean).join(' ');
}

/** "How wide must he shove for my call to pay?" Null where that isn't about one all-in before the flop. */
export function widthNeeded(
  { hand, equities }: Omit<PreflopFacts, 'charts'>,
  allIn: AllInAnswer | null,
): string | null {
  if (!equities) return null;
  if (allIn?.play !== 'call' || allIn.opponents !== 1 || allIn.neededPct === null) return null;
  const { card1, card2 } = hand.preflopSummary.cards!;
  const own = handClassOfCombo(card1 + card2);
  const all = Object.fromEntries(handGridNames.map(name => [name, 1]));
  // Takes and returns percentages, so the result compares directly with `neededPct`.
  const equityOf = (percent: number) =>
    equitiesAgainst(strongestOf(all, percent / 100, equities), equities)[handGridNames.indexOf(own)]! * 100;
  // Widths are tried upwards from 1, so the first hit is the narrowest. If 45% is needed and 18
  // gives 44.6 but 19 gives 45.1, the width is 19. With no hit it is undefined.
  const width = Array.from({ length: 100 }, (_, place) => place + 1).find(one => equityOf(one) >= allIn.neededPct!);
  const needs = `A call needs ${roundTo(allIn.neededPct, 1)}% equity`;
  return width
    ? `${needs}, and ${own} has that when he goes all-in with some **${width}%** of all hands or more.`
    : `${needs}, and ${own} has less against any two cards.`;
}
