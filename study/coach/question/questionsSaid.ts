import type { CoachQuestion } from './coachQuestion';
import { handsMeant, holdingsOf, isHalfNamed } from './handsNamed';
import { inTalk } from './inTalk';
import { questionOf } from './questionOf';
import type { SaidQuestion } from './saidQuestions';
import { talkQuestion } from './talk';
import { asWorded, isOfOtherSuits, withSuits } from './worded';

/** Puts what the model has read into the form that the answers take, with what it takes up from before. */
export function questionsSaid(
  said: readonly SaidQuestion[],
  text: string,
  about: CoachQuestion | null,
): CoachQuestion[] {
  if (said[0]?.subject === 'foreign') return [talkQuestion({ courtesy: 'foreign' })];
  const holdings = holdingsOf(
    said.map(one => withSuits(one, text)),
    text,
  );
  const questions: CoachQuestion[] = [];
  for (const [place, one] of said.entries()) {
    const { subject } = one;
    if (subject === 'nothing' || subject === 'foreign') continue;
    const before = questions.at(-1) ?? about;
    // Alone, "And with AK?" asks what to do.
    const alone = subject === 'again' ? 'choice' : subject;
    const isVague = one.hasHands && holdings[place]!.length === 0;
    const named = handsMeant(holdings[place]!, one, text, before);
    // "Does he do this with garbage?" Where nobody can tell which hands these are, all that he does it with are shown.
    const question = questionOf(
      { ...one, subject: subject === 'reply' && isVague && named.length === 0 ? 'replyHands' : alone },
      named,
    );
    const asked = inTalk(asWorded(question, text), one, before);
    const isUnnamed = (isVague && isHalfNamed(one, text, before)) || (one.hasHands && isOfOtherSuits(text));
    questions.push(isUnnamed ? talkQuestion({ ofWhichHand: asked }) : asked);
  }
  return questions;
}
