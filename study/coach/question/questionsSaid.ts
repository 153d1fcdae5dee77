import type { CoachQuestion } from './coachQuestion';
import { handsMeant, holdingsOf, isHalfNamed } from './handsNamed';
import { inTalk } from './inTalk';
import { questionOf } from './questionOf';
import type { SaidQuestion } from './saidQuestions';
import { talkQuestion } from './talk';

const FIRST_IN =
  /\bfold(?:s|ed)? (?:a?round )?to me\b|\bfirst (?:one )?in\b|\bnobody (?:has |had )?(?:opened|raised)\b/i;

/** "And from the cutoff, if it's folded to me?" */
const asFirstIn = (question: CoachQuestion): CoachQuestion =>
  question.preflop?.seat && question.preflop.raises === null && !question.condition && !question.isAboutOpponent
    ? { ...question, streets: ['preflop'], preflop: { ...question.preflop, raises: 0 } }
    : question;

/** Puts what the model has read into the form that the answers take, with what it takes up from before. */
export function questionsSaid(
  said: readonly SaidQuestion[],
  text: string,
  last: CoachQuestion | null,
): CoachQuestion[] {
  if (said[0]?.subject === 'foreign') return [talkQuestion({ courtesy: 'foreign' })];
  const holdings = holdingsOf(said, text);
  const questions: CoachQuestion[] = [];
  for (const [place, one] of said.entries()) {
    const { subject } = one;
    if (subject === 'nothing' || subject === 'foreign') continue;
    const before = questions.at(-1) ?? (last?.subject === 'talk' ? null : last);
    // Alone, "And with AK?" asks what to do.
    const alone = subject === 'again' ? 'choice' : subject;
    const isVague = one.hasHands && holdings[place]!.length === 0;
    if (isVague && isHalfNamed(one, text, before)) {
      questions.push(talkQuestion({ isHandUnnamed: true }));
      continue;
    }
    const named = handsMeant(holdings[place]!, one, text, before);
    // "Does he do this with garbage?" Where nobody can tell which hands these are, all that he does it with are shown.
    const question = questionOf(
      { ...one, subject: subject === 'reply' && isVague && named.length === 0 ? 'replyHands' : alone },
      named,
    );
    questions.push(inTalk(FIRST_IN.test(text) ? asFirstIn(question) : question, one, before));
  }
  return questions;
}
