import type { AskedSubject, CoachQuestion } from './coachQuestion';

/** What can be other than it was: what the player holds, how much everybody has, and how the hand goes on. */
type Supposed = 'hand' | 'stacks' | 'course';

/** Where these name a hand, it is in the place of the player's own. */
const OF_OWN_HAND: readonly AskedSubject[] = ['choice', 'comparison', 'frequency', 'sizing', 'options', 'callWorth'];

function supposedIn({ subject, holdings, isAboutOpponent, depthBb, card, condition, isPast }: CoachQuestion) {
  const isOtherHand = holdings.length > 0 && !isAboutOpponent && OF_OWN_HAND.includes(subject);
  const isOtherCourse = (card !== null && !isPast) || (condition !== null && !condition.isTold);
  const all: (Supposed | false)[] = [isOtherHand && 'hand', depthBb !== null && 'stacks', isOtherCourse && 'course'];
  return all.filter(one => one !== false);
}

/** "Do I open AQ?" "And if he 3-bets?", "And if an ace comes?" With the hand that was supposed it goes on so. */
const goesOn = ({ condition, card, depthBb }: CoachQuestion) =>
  depthBb === null &&
  (card !== null ||
    (condition !== null &&
      !condition.isInstead &&
      (condition.by === 'player' || condition.after !== null || condition.action !== 'bet')));

/**
 * One thing is supposed at a time. "What if the turn is a 2?" "Would you call with KK?" asks of the turn that came, and "And if he only bets
 * 3?" behind that of the player's own hand. What supposes nothing goes on from there: "On a blank river?" "How big?"
 */
export function isSupposedAnew(question: CoachQuestion, before: CoachQuestion): boolean {
  const was = supposedIn(before);
  if (was.length === 0) return false;
  // "If the river had been a black ten?" "And if he shoves instead of 16?" He bet 16 on the one that came.
  if (question.condition?.isInstead && question.card === null && before.card !== null) return true;
  const isOther = supposedIn(question).some(one => !was.includes(one));
  return isOther && !(was.includes('hand') && goesOn(question));
}

/** The question before as it is asked of the hand that was played. What answered a supposed bet is over with it. */
export function asPlayed(before: CoachQuestion): CoachQuestion {
  const supposed = supposedIn(before);
  return {
    ...before,
    holdings: supposed.includes('hand') ? [] : before.holdings,
    depthBb: null,
    ...(supposed.includes('course') && {
      card: null,
      condition: null,
      preflop: null,
      streets: [],
      actions: [],
      size: null,
    }),
  };
}
