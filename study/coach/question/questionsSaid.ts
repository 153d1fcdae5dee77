import { withBesideBet } from './besideBet';
import { cardsMeant } from './cardNamed';
import type { CoachQuestion } from './coachQuestion';
import { JUDGED } from './coachQuestion';
import { flopNamed } from './flopNamed';
import {
  handsMeant,
  holdingsOf,
  isHalfNamed,
  isOfSuits,
  oneCardIn,
  withCardsSaid,
  withoutPassages,
} from './handsNamed';
import { asHighCard, type Holding, isKind, SHOWN } from './holdings';
import { inTalk } from './inTalk';
import { questionOf } from './questionOf';
import type { Subject } from './questionWords';
import type { SaidQuestion } from './saidQuestions';
import { streetByStreet } from './streetByStreet';
import { asPlayed, isSupposedAnew } from './supposed';
import { talkQuestion } from './talk';
import { isWider, READ_AS } from './widerSubjects';
import { asWorded, withSuits } from './worded';

/**
 * "KK is just a fold, what about QQ?" is about his own play, whatever was asked before. So are "What if I had QQ?", "With a king, snap?"
 * "Would your advice change if he bet 3bb?" and "Same hand in the cutoff?"
 */
const OWN_PLAY =
  /\b(?:is|be|its|it['’]s|that['’]s) (?:just |only |always )?an? (?:fold|call)\b[^?]*\b(?:what|how) about\b|\b(?:advice|answer|decision|verdict) changes?\b|\bchanges? (?:your|my|the) (?:advice|answer|decision|verdict|play)\b|\bsnap\b|\bsame (?:hand|cards)\b/i;
/** "How big should I have bet?" "Would you fold kings, too?" That is another play. */
const OTHER_PLAY = /\b(?:i|you|u|we|i['’]d)\b[^?]*\b(fold|call)\b/i;
function playSaid({ subject, hasHands, deeds }: SaidQuestion, text: string, about: CoachQuestion | null) {
  const [, play] = OTHER_PLAY.exec(text) ?? [];
  const isOther =
    subject === 'again' && hasHands && deeds.length === 0 && about && (!about.condition || about.condition.isInstead);
  return isOther && play && !about.actions.includes(play.toLowerCase() as 'fold' | 'call')
    ? (play.toLowerCase() as 'fold' | 'call')
    : null;
}
/** "What if he bets 40?" "And what does it cost to fold now?" "Are those calls on this river?" What was supposed is over. */
const AS_IT_IS =
  /\bright now\b|(?<!\b(?:what|and|so) )\bnow\W*$|\b(?:same|this) (?:board|runout|spot|place|seat|situation|flop|turn|river)\b/i;
/** "Which hands does he bet?" "And had the river been another 9?" There nobody's hands are known, but the player's own play is. */
const OTHER_CARD =
  /\b(?:if|had) (?:the )?(?:turn|river)\b|\b(?:heart|spade|club|diamond|blank|brick) (?:on the )?(?:turn|river)\b/i;
const OF_ALL_HANDS: readonly CoachQuestion['subject'][] = ['replyHands', 'valueBets', 'bluffs', 'bettingRange'];
/** "Is A7o a shove before the flop?" "And if I had A4 instead?" Where the hand has gone on, its own decision is meant. */
const HELD_INSTEAD = /\bif i (?:had|have|held|hold)\b[^?]*\b(?:instead|here)\b/i;
const isBackInHand = (text: string, before: CoachQuestion | null) =>
  HELD_INSTEAD.test(text) && before?.streets.join() === 'preflop' && isOfLaterStreet(before.follows);
const isOfLaterStreet = (question: CoachQuestion | null): boolean =>
  question !== null && (question.streets.some(street => street !== 'preflop') || isOfLaterStreet(question.follows));
const IF_HELD = /\bif i (?:have|had|hold|held)\b/i;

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
  const isBack = isBackInHand(text, about);
  const isOwnPlay =
    isBack ||
    OWN_PLAY.test(text) ||
    (about?.isAboutOpponent && IF_HELD.test(text)) ||
    (about && OF_ALL_HANDS.includes(about.subject) && OTHER_CARD.test(text));
  const questions: CoachQuestion[] = [];
  for (const [place, read] of said.entries()) {
    const play = playSaid(read, text, about);
    const one: SaidQuestion =
      read.subject === 'again' && (isOwnPlay || play)
        ? { ...read, subject: 'choice', deeds: play ? [play] : read.deeds }
        : read;
    const { subject } = one;
    if (subject === 'nothing' || subject === 'foreign') continue;
    const before = questions.at(-1) ?? (isBack ? null : about);
    const { hands, isHalf } = handsSaid(one, holdings[place]!, text, before);
    // "Does he do this with garbage?" Where nobody can tell which hands these are, all that he does it with are shown.
    const isOfAll = subject === 'reply' && one.hasHands && holdings[place]!.length + hands.length === 0;
    // Alone, "And with AK?" asks what to do.
    const wider = isWider(subject) ? subject : null;
    const readAs = wider ? READ_AS[wider] : subject === 'again' ? 'choice' : (subject as Subject);
    const question = questionOf({ ...one, subject: isOfAll ? 'replyHands' : readAs }, hands);
    // "He bets the flop 245" names a size.
    const sizes = [one.size, ...one.given.map(play => play.size)];
    const named = { ...question, flop: flopNamed(withoutPassages(text, sizes)) };
    const ofCards = subject === 'nextCards' ? { ...named, card: cardsMeant(question.card, text) } : named;
    const worded = asWorded(ofCards, text, before, wider);
    if (worded.talk) {
      questions.push(worded);
      continue;
    }
    // "What if he had AK?" is no "again" any more, "Why 50 50? Which one do I pick?" asks for no source, and "Is that a lot?" for no reason.
    const isReworded =
      worded.subject === 'difference' ||
      worded.subject === 'ownCards' ||
      (subject === 'comparison' && worded.subject === 'standing') ||
      ((subject === 'again' || subject === 'source') && worded.subject !== question.subject);
    const asked = asNotPlayed(
      inTalk(
        worded,
        isReworded ? { ...one, subject: 'choice' } : one,
        before && (AS_IT_IS.test(text) || isSupposedAnew(worded, before)) ? asPlayed(before) : before,
      ),
    );
    const told = questions.at(-1);
    // "Do I want the Td here? It blocks flush draws.", "So his jam is bad? Should be a call" ask one thing.
    const isOneThing = asked.subject === 'ownCards' || asked.subject === 'hisVerdict';
    if (isOneThing && told?.subject === asked.subject && told.actions.join() === asked.actions.join()) continue;
    // "Do we get it in?" "Are small pairs like 33 also a call?" The all-in is that of the question before.
    const isLeftOver = told?.subject === 'choice' && told.actions.join() === 'all-in' && !ALL_IN_SAID.test(text);
    if (isLeftOver && subject === 'choice' && asked.holdings.length === 0) {
      questions[questions.length - 1] = { ...asked, holdings: told.holdings };
      continue;
    }
    // "So I should have bet 34? Why so big?" All sizes are told at once.
    if (told && isOfSameBet(asked, told))
      questions[questions.length - 1] = { ...told, subject: 'sizing', size: told.size ?? asked.size };
    else
      questions.push(
        ...(isHalf && asked.subject !== 'ownCards'
          ? [talkQuestion({ ofWhichHand: asked })]
          : streetByStreet(asked, text).flatMap(one => withBesideBet(one, text))),
      );
  }
  return questions;
}

/** "Was the call bad?" "And if he only raises to 30 instead?" Nobody has played that, so it asks what to do. */
const asNotPlayed = (question: CoachQuestion): CoachQuestion =>
  JUDGED.includes(question.subject) && question.condition?.by === 'opponent' && question.condition.isInstead
    ? { ...question, subject: 'choice', isPast: false }
    : question;

const ALL_IN_SAID = /\b(?:shov|jam|push|all[- ]?in|rip|ship|stick|get|put|stack|commit|in\b)/i;

const isOfSameBet = ({ subject, size, streets, holdings, condition }: CoachQuestion, told: CoachQuestion) =>
  subject === 'sizing' &&
  size !== null &&
  'than' in size &&
  (told.subject === 'sizing' || (told.subject === 'choice' && told.size !== null)) &&
  streets.every(street => told.streets.includes(street)) &&
  holdings.length + told.holdings.length === 0 &&
  !(condition || told.condition || told.isAboutOpponent);

/** "What was he doing with that?" */
const OF_HIS_PLAY: readonly SaidQuestion['subject'][] = ['reply', 'replyHands', 'comparison'];
const POINTING =
  /\b(?:with|w|w\/|on|his) (?:that|this|it|those|hand|cards|trash|garbage|junk|crap|rubbish)\b|\b(?:he|she|they|villain) (?:\w+ )?folds? (?:it|that)\b/i;

const OF_ONE_PLAY: readonly SaidQuestion['subject'][] = ['again', 'choice', 'frequency', 'callWorth'];

/** "Was I ahead of what he showed?" */
const SHOWN_SAID = /\b(?:the hand|what) (?:that )?(?:he|she|they) (?:showed|shows|turned over|tabled)\b/i;

/** The hands that a question is about, and whether one is only half named: "And with a worse kicker?" */
function handsSaid(
  one: SaidQuestion,
  named: Holding[],
  text: string,
  before: CoachQuestion | null,
): { hands: Holding[]; isHalf: boolean } {
  const { subject } = one;
  const isVague = one.hasHands && named.length === 0;
  // "Does it matter if I have the queen of diamonds?"
  const isOfBlocker = subject === 'blockers' && IF_HELD.test(text) && oneCardIn(text) !== null;
  const isOfCard = isOfBlocker || (isVague && isHalfNamed(one, text, before));
  const ownCard = isOfCard ? oneCardIn(text) : null;
  const meant = ownCard ? [] : withCardsSaid(handsMeant(named, one, text, before), one, text);
  const isOfShown =
    meant.length === 0 && ((isVague && OF_HIS_PLAY.includes(subject) && POINTING.test(text)) || SHOWN_SAID.test(text));
  if (isOfShown) return { hands: [SHOWN], isHalf: isOfCard && !ownCard };
  if (ownCard) return { hands: [ownCard], isHalf: false };
  // "Why are queens better to bluff than jacks?" Queen high is meant.
  const isOfBluffs = subject === 'comparison' && meant.length > 1 && /\bbluff/i.test(text);
  const highCards = isOfBluffs ? meant.flatMap(holding => asHighCard(holding) ?? []) : [];
  if (highCards.length > 0 && highCards.length === meant.length) return { hands: highCards, isHalf: false };
  // "KQ bluffs, and my AQ with the flush draw doesn't?" tells of AQ what it has.
  const classes = meant.filter(holding => !isKind(holding));
  // "And with a flush draw, like ace jack of spades?"
  const isExample =
    (/\blike\b/i.test(text) || classes.some(holding => holding.length === 4)) && OF_ONE_PLAY.includes(subject);
  const isOfClasses = isExample || subject === 'comparison' || (subject === 'bettingRange' && isOfSuits(text));
  return { hands: classes.length > 0 && isOfClasses ? classes : meant, isHalf: isOfCard && meant.length === 0 };
}
