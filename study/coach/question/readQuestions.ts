import { chosenIn } from './askedBack';
import type { AskedSubject, CoachQuestion } from './coachQuestion';
import { withPercentages } from './figuresTold';
import { holdingsOf } from './handsNamed';
import { isKind, readHoldings } from './holdings';
import { type HandBeside, type Meaning, readMeanings } from './meanings';
import { questionInWords } from './questionInWords';
import type { SaidQuestion } from './saidQuestions';
import { SENTENCE_END } from './sentences';
import { type AskedBefore, beforeNext } from './signsInTalk';
import { courtesyIn, courtesyToRemark, isOfFault, talkIn, talkQuestion } from './talk';
import { isWider } from './widerSubjects';

/** What is less likely to tell him what he wants to know is asked back. */
const CLEAR_FROM = 0.85;
const HEDGED_FROM = 0.05;
/** What is less likely isn't asked back about. */
const OFFERED_FROM = 0.15;
const MOST_OFFERED = 2;
const REWORDED: readonly AskedSubject[] = [
  ...(['mistakes', 'equity', 'callWorth', 'neededBluffs', 'valueBets', 'nextCards'] as const),
  ...(['asGood', 'turningPoint', 'ownCards', 'difference', 'enough', 'options', 'talk'] as const),
  ...(['hisVerdict', 'replyHands', 'opponentRange', 'rangeAdvantage'] as const),
];
const IN_SO_MANY_WORDS: readonly AskedSubject[] = ['hisVerdict', 'lesson', 'boardLesson'];
const STREETS = ['flop', 'turn', 'river'] as const;
/** "He needs 2 be bluffing" */
const SPELLED_2 = /\b2(?= (?:be|do|get|make|win|lose|fold|call|pay|raise|bet|play)\b)/gi;
/** From here on the answer needn't say what the question was taken for. */
const SURE_FROM = 0.97;

/** What the last of these messages asks. */
export const readTalk = (messages: readonly string[]) => goOnReading(messages, null).questions;

/** The same with what stands before them, and with what the next message can take up. */
export function goOnReading(messages: readonly string[], begun: AskedBefore | null, hand: HandBeside | null = null) {
  let questions: CoachQuestion[] = [];
  let before = begun;
  for (const text of messages) {
    questions = readQuestions(text, before, hand);
    before = beforeNext(text, questions, before);
  }
  return { questions, before };
}

/**
 * What a text asks, with what it takes up from the message before: "And on the turn?" Empty when nothing is understood, or nothing
 * surely.
 */
export function readQuestions(
  typed: string,
  before: AskedBefore | null = null,
  hand: HandBeside | null = null,
): CoachQuestion[] {
  const text = withPercentages(typed.replace(SPELLED_2, 'to'), before?.told ?? []);
  const last = before?.last ?? null;
  const offered = last?.talk && 'mayMean' in last.talk ? last.talk.mayMean : [];
  const chosen = chosenIn(text, offered);
  if (chosen) return withNamed(chosen.questions, text);
  const courtesy = courtesyIn(text);
  if (courtesy) return [talkQuestion({ courtesy })];
  const sentences = text.split(SENTENCE_END).filter(sentence => sentence.trim());
  const talks = sentences.map(sentence => talkIn(sentence.replace(/[?!.\s]+$/, '')));
  const about = sentences.filter((_, place) => !talks[place]).join('');
  const questions = [
    ...talks.flatMap(talk => (talk ? talkQuestion(talk) : [])),
    ...(about.trim() ? questionsAbout(about, before, hand) : []),
  ];
  const remark = questions.length === 0 ? courtesyToRemark(text) : null;
  return remark ? [talkQuestion({ courtesy: remark })] : questions.filter(isNew);
}

/** "So KK is just a fold, what about QQ?" may be heard as both hands, twice. */
function isNew(question: CoachQuestion, place: number, all: readonly CoachQuestion[]): boolean {
  const said = (one: CoachQuestion) => JSON.stringify({ ...one, follows: null, actions: [] });
  return question.actions.length > 0 || !all.slice(0, place).some(one => said(one) === said(question));
}

function questionsAbout(text: string, before: AskedBefore | null, hand: HandBeside | null): CoachQuestion[] {
  const last = before?.about ?? null;
  const [best, ...others] = readMeanings(text, before, hand);
  if (!best) return [];
  // "He's tilting, jam?" The answer for any opponent is one, as long as it says so.
  const unknown = others.find(
    ({ questions }) => questions.length > 0 && questions.every(({ subject }) => subject === 'unknown'),
  );
  const isHedged = unknown !== undefined && unknown.chance >= HEDGED_FROM && best.toldChance > unknown.chance;
  // "So his jam is bad? Should be a call" judges him in so many words, and "one rule for draws" asks for a lesson.
  const isSaid = best.questions.some(one => IN_SO_MANY_WORDS.includes(one.subject) || isOfFault(one));
  if (best.toldChance + (isHedged ? unknown.chance : 0) < CLEAR_FROM && !isSaid) {
    const possible = [best, ...others].filter(({ toldChance }) => toldChance >= OFFERED_FROM);
    const mayMean = possible
      .flatMap(meaning => {
        const words = wordsFor(meaning, text, last);
        const questions = meaning.questions.map(question => ({ ...question, heard: null, isHedged: false }));
        return words ? { words, questions } : [];
      })
      .filter(
        ({ words }, place, all) => all.findIndex(other => withoutSizes(other.words) === withoutSizes(words)) === place,
      )
      .slice(0, MOST_OFFERED);
    const [only, ...more] = mayMean;
    if (!only) return best.questions;
    // Where nothing else comes to mind, this is answered, with what it was taken for.
    return more.length > 0
      ? [talkQuestion({ mayMean })]
      : only.questions.map(question => ({ ...question, heard: only.words }));
  }
  // What the question before was taken for is not taken up.
  const heard = best.toldChance >= SURE_FROM || best.questions.some(isOfFault) ? null : wordsFor(best, text, last);
  return best.questions.map(question => ({
    ...question,
    heard,
    isHedged: isHedged && !question.hisWay && question.depthBb === null,
  }));
}

/** "Yes, with K7 offsuit", "The second one, on the flop" */
function withNamed(questions: readonly CoachQuestion[], text: string): CoachQuestion[] {
  const named = readHoldings(text).filter(holding => !isKind(holding));
  const streets = STREETS.filter(street => new RegExp(`\\b${street}\\b`, 'i').test(text));
  return questions.map(question =>
    question.talk
      ? question
      : {
          ...question,
          holdings: named.length > 0 ? named : question.holdings,
          streets: question.streets.length > 0 ? question.streets : streets,
        },
  );
}

/** "whether to raise (3x)" is no other choice than "whether to raise". */
const withoutSizes = (words: string) => words.replace(/ \([^)]*\)/g, '');

/** "And on the turn?" is told with what was asked before. */
function spelledOut(said: SaidQuestion, last: CoachQuestion | null): SaidQuestion {
  if (said.subject !== 'again') return said;
  if (!last || last.subject === 'talk') return { ...said, subject: 'choice' };
  const { subject, actions, isAboutOpponent: isHis } = last;
  return {
    ...said,
    subject: asSaid(subject),
    isHis,
    deeds: said.deeds.length > 0 ? said.deeds : actions,
  };
}

/** The model knows its own subjects alone. */
function asSaid(subject: Exclude<AskedSubject, 'talk'>): SaidQuestion['subject'] {
  if (subject === 'boardLesson') return 'lesson';
  if (subject === 'calledEquity') return 'equity';
  if (subject === 'enough') return 'odds';
  if (subject === 'cardForRanges') return 'rangeAdvantage';
  if (subject === 'cardForHand') return 'nextCards';
  return subject === 'hisReason' || subject === 'playReason' || subject === 'difference' ? 'comparison' : subject;
}

function wordsFor({ said, questions }: Pick<Meaning, 'said' | 'questions'>, text: string, last: CoachQuestion | null) {
  if (questions.some(({ subject }) => subject === 'lesson' || subject === 'boardLesson'))
    return 'what to remember from this hand';
  if (questions.some(isOfFault)) return 'whether it was bad luck or your own play';
  if (questions.some(({ subject, isAboutOpponent }) => subject === 'odds' && isAboutOpponent))
    return 'what price he gets';
  // "Or was he just lucky?", "What were his outs?" Its words have told more than what was read.
  const isReworded = questions.some(({ subject, isAboutOpponent, hisWay, card }, place) => {
    // "What if the ace never comes?"
    if (card?.startsWith('-')) return true;
    if (hisWay?.bets || hisWay?.folds != null) return true;
    const one = said[place];
    if (one && isWider(one.subject)) return false;
    const isOfHisOuts = subject === 'nextCards' && isAboutOpponent;
    // "How much do I bet?" "And if he bets 8?" asks what to do.
    const isOfOwnAnswer = subject === 'choice' && one?.subject === 'again' && spelledOut(one, last).subject !== subject;
    const isOfLargestCall = subject === 'sizing' && isAboutOpponent && one?.subject !== 'sizing';
    // "Would a third of the pot with my whole range be better than 5bb?"
    const isOfSizes = subject === 'sizing' && one?.subject === 'bettingRange';
    return (
      one &&
      (isOfHisOuts ||
        isOfLargestCall ||
        isOfSizes ||
        isOfOwnAnswer ||
        (REWORDED.includes(subject) && spelledOut(one, last).subject !== subject))
    );
  });
  if (isReworded) return null;
  const holdings = holdingsOf(said, text);
  const asked = said.flatMap((one, place) => questionInWords(spelledOut(one, last), holdings[place]!) ?? []);
  return [...new Set(asked)].join(', and ') || null;
}
