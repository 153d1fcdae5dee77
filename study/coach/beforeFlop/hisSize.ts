/*
 * Answers whether the opponent's raise was a normal size by filling in the preflop details the
 * question may leave out and passing it on to sizeOfHis. It gives null unless a size, the opponent
 * and nothing but bets or raises are named.
 */
import { raisesBefore } from '../../preflop/table';
import type { CoachQuestion } from '../question/coachQuestion';
import { sizeOfHis } from './preflopSizes';
import type { PreflopFacts } from './preflopWorth';

/** "His 9bb, is that a normal size?" */
export function hisSize({ hand, decision, question }: Omit<PreflopFacts, 'charts'>): string | null {
  const { subject, isAboutOpponent, size, actions, preflop } = question;
  const isRaise = actions.length > 0 && actions.every(type => type === 'raise' || type === 'bet');
  if (!isAboutOpponent || !size || !isRaise || !JUDGING.includes(subject)) return null;
  const raises = raisesBefore(hand, decision.actionIndex).length - 1;
  const open = { seat: null, versus: null, isRaised: true, isCalled: false, isStreetNamed: false };
  // The order of the spreads matters: what the question names replaces the defaults, but the
  // counted raises replace both. After two raises the last was made over one, so raises is 1.
  return sizeOfHis({ hand, decision, question: { ...question, preflop: { ...open, ...preflop, raises } } });
}
const JUDGING: readonly CoachQuestion['subject'][] = ['hisVerdict', 'reply', 'verdict', 'mistakes', 'replyHands'];
