import { cardsMeant } from './cardNamed';
import type { CoachQuestion } from './coachQuestion';
import { handsMeant, holdingsOf, isHalfNamed, isOfSuits, oneCardIn, withoutSuits } from './handsNamed';
import { asHighCard, isKind, SHOWN } from './holdings';
import { inTalk } from './inTalk';
import { questionOf } from './questionOf';
import type { SaidQuestion } from './saidQuestions';
import { streetByStreet } from './streetByStreet';
import { talkQuestion } from './talk';
import { asWorded, withSuits } from './worded';

/** "What was he doing with that?" */
const OF_HIS_PLAY: readonly SaidQuestion['subject'][] = ['reply', 'replyHands', 'comparison'];
const POINTING = /\b(?:with|w|w\/|on|his) (?:that|this|it|those|hand|cards|trash|garbage|junk|crap|rubbish)\b/i;

/** "Was I ahead of what he showed?" */
const SHOWN_SAID = /\b(?:the hand|what) (?:that )?(?:he|she|they) (?:showed|shows|turned over|tabled)\b/i;

/** "KK is just a fold, what about QQ?" is about his own play, whatever was asked before. So is "What if I had QQ?" */
const OWN_PLAY =
  /\b(?:is|be|its|it['’]s|that['’]s) (?:just |only |always )?an? (?:fold|call)\b[^?]*\b(?:what|how) about\b/i;
const IF_HELD = /\bif i (?:have|had|hold|held)\b/i;

const isOfSameBet = ({ subject, size, streets, holdings, condition }: CoachQuestion, told: CoachQuestion) =>
  subject === 'sizing' &&
  size !== null &&
  'than' in size &&
  (told.subject === 'sizing' || (told.subject === 'choice' && told.size !== null)) &&
  streets.every(street => told.streets.includes(street)) &&
  holdings.length + told.holdings.length === 0 &&
  !(condition || told.condition || told.isAboutOpponent);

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
  const isOwnPlay = OWN_PLAY.test(text) || (about?.isAboutOpponent && IF_HELD.test(text));
  const questions: CoachQuestion[] = [];
  for (const [place, read] of said.entries()) {
    const one: SaidQuestion = read.subject === 'again' && isOwnPlay ? { ...read, subject: 'choice' } : read;
    const { subject } = one;
    if (subject === 'nothing' || subject === 'foreign') continue;
    const before = questions.at(-1) ?? about;
    // Alone, "And with AK?" asks what to do.
    const alone = subject === 'again' ? 'choice' : subject;
    const isVague = one.hasHands && holdings[place]!.length === 0;
    // "Does it matter if I have the queen of diamonds?"
    const isOfBlocker = subject === 'blockers' && IF_HELD.test(text) && oneCardIn(text) !== null;
    const isOfCard = isOfBlocker || (isVague && isHalfNamed(one, text, before));
    const ownCard = isOfCard ? oneCardIn(text) : null;
    const meant = ownCard ? [] : withoutSuits(handsMeant(holdings[place]!, one, text, before), one, text);
    const isOfShown =
      meant.length === 0 &&
      ((isVague && OF_HIS_PLAY.includes(subject) && POINTING.test(text)) || SHOWN_SAID.test(text));
    const isHalf = isOfCard && meant.length === 0;
    // "KQ bluffs, and my AQ with the flush draw doesn't?" tells of AQ what it has.
    const classes = meant.filter(holding => !isKind(holding));
    const isOfClasses =
      classes.length > 0 && (subject === 'comparison' || (subject === 'bettingRange' && isOfSuits(text)));
    const isOfBluffs = subject === 'comparison' && meant.length > 1 && /\bbluff/i.test(text);
    const highCards = isOfBluffs ? meant.flatMap(one => asHighCard(one) ?? []) : [];
    const hands = highCards.length === meant.length ? highCards : isOfClasses ? classes : meant;
    const named = isOfShown ? [SHOWN] : ownCard ? [ownCard] : hands;
    // "Does he do this with garbage?" Where nobody can tell which hands these are, all that he does it with are shown.
    const question = questionOf(
      { ...one, subject: subject === 'reply' && isVague && named.length === 0 ? 'replyHands' : alone },
      named,
    );
    const ofCards = subject === 'nextCards' ? { ...question, card: cardsMeant(question.card, text) } : question;
    const worded = asWorded(ofCards, text, before);
    if (worded.talk) {
      questions.push(worded);
      continue;
    }
    // "What if he had AK?" is no "again" any more, and "Why 50 50? Which one do I pick?" asks for no source.
    const isReworded = (subject === 'again' || subject === 'source') && worded.subject !== question.subject;
    const asked = inTalk(worded, isReworded ? { ...one, subject: 'choice' } : one, before);
    const told = questions.at(-1);
    // "So I should have bet 34? Why so big?" All sizes are told at once.
    if (told && isOfSameBet(asked, told))
      questions[questions.length - 1] = { ...told, subject: 'sizing', size: told.size ?? asked.size };
    else questions.push(...(isHalf && !ownCard ? [talkQuestion({ ofWhichHand: asked })] : streetByStreet(asked, text)));
  }
  return questions;
}
