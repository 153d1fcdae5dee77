/*
 * Turns the hero's last decision on a street into one line of advice. The hand gets its open
 * decision, heroDecisions reads it, and the input of the last one decides the text. Facing a bet,
 * he reads its price; otherwise the first entry of WHISPERS that fits his facts speaks.
 */
import { roundTo } from '../figures/rounding';
import type { HandRecord } from '../handHistory/handRecord';
import { boardSummaryOf } from '../study/boardSummary';
import { heroDecisions, type SnapshotInput } from '../study/heroDecisions';
import { withOpenDecision } from '../study/openDecision';
import type { PotOdds } from '../study/price/potOdds';

/** What the coach whispers at a decision of the player: what to look at, and never what to do. */
export function whisperOf(hand: HandRecord, street: 'flop' | 'turn' | 'river'): string {
  const { input } = heroDecisions(withOpenDecision(hand, street)).at(-1)!;
  const { potOdds } = input;
  const facts = { ...input, ...boardSummaryOf(input.board), isFirst: input.next_to_act === 'oop', street };
  // The find can't come up empty, because the last entry of WHISPERS holds for everything.
  return potOdds.isFacingBet ? priceOf(potOdds) : WHISPERS.find(({ when }) => when(facts))!.text;
}

type Facts = SnapshotInput & ReturnType<typeof boardSummaryOf> & { isFirst: boolean; street: string };

function priceOf({
  isFacingRaise,
  betAmountBB,
  potBB,
  requiredEquity,
}: Extract<PotOdds, { isFacingBet: true }>): string {
  // requiredEquity is a fraction, so 0.333 reads as 33%.
  const price = `${roundTo(betAmountBB, 1)}bb to win ${roundTo(potBB, 1)}bb: a call has to win ${Math.round(requiredEquity * 100)}% of the time.`;
  return isFacingRaise
    ? `${price} Who raises here for value, and what would he raise as a bluff?`
    : `${price} Which of his hands do you beat?`;
}

// The first that holds counts.
const WHISPERS: { when: (facts: Facts) => boolean; text: string }[] = [
  {
    // Stands before the entries about streets, so a stack of 40 with a pot of 50 gets this text on
    // the river too. An equal stack doesn't count.
    when: ({ stack_bb, pot_bb }) => stack_bb < pot_bb,
    text: 'There is less behind than in the pot. Think of the whole stack, whatever you do now.',
  },
  {
    when: ({ street, isFirst }) => street === 'river' && isFirst,
    text: 'No card comes any more. Which worse hands would call a bet, and which better ones would fold?',
  },
  {
    // May say that he has checked only because the entry above took the hero who acts first, and
    // priceOf every bet.
    when: ({ street }) => street === 'river',
    text: 'He has checked the river. Does your hand want to be called, to bluff, or to see the showdown for free?',
  },
  {
    when: ({ isPaired, street }) => isPaired && street === 'flop',
    text: 'A paired board. Who of you two has more trips here, and who knows it?',
  },
  {
    // The river never gets here, so there is still a card to come.
    when: ({ wetness }) => wetness === 'wet',
    text: 'Many cards change this board. What would a free card give him, and what would it give you?',
  },
  {
    when: ({ isFirst }) => isFirst,
    text: 'You act first. What does your whole range do here, and does this hand want anything else?',
  },
  {
    // Must stay last: it holds for everything, and its text needs a hero who isn't first.
    when: () => true,
    text: 'He has checked to you. What gets better by a bet: your hand, or the price of the next card?',
  },
];
