import { sum } from '../../../figures/sums';
import { sayLines } from '../../../handHistory/told/reader/sayLines';
import { readSigns } from '../../../handHistory/told/reader/signs';
import { isSizedAggression } from '../../../poker/actionCodes';
import type { AskedSubject, CoachQuestion, NamedPreflop } from './coachQuestion';
import { type Holding, readHoldings } from './holdings';
import { QUESTION_GRAMMAR } from './questionGrammar';
import { questionInWords } from './questionInWords';
import { questionOf } from './questionOf';
import type { SaidSubject } from './questionWords';
import { type SaidQuestion, saidQuestions } from './saidQuestions';
import { courtesyIn, type Talk, talkIn } from './talk';
import { trainedNetwork } from './trained';

/** The point in "2.5bb" ends no sentence. */
const SENTENCE_END = /(?<=[?!\n])|(?<=\.)(?=\s|$)/;
const WAYS = 6;
/** What isn't so much likelier than anything else is asked back. */
const CLEAR_BY = 0.5;
/** What is less likely isn't asked back about. */
const OFFERED_FROM = 0.15;
const MOST_OFFERED = 2;
/** From here on the answer needn't say what the question was taken for. */
const SURE_FROM = 0.6;

/**
 * What a text asks, and of `last`, the question before, what it takes up: "And on the turn?" Empty when nothing is understood, or
 * nothing surely.
 */
export function readQuestions(text: string, last: CoachQuestion | null = null): CoachQuestion[] {
  const chosen = last?.talk && 'mayMean' in last.talk && choiceIn(text, last.talk.mayMean);
  if (chosen) return chosen.questions;
  const courtesy = courtesyIn(text);
  if (courtesy) return [talkQuestion({ courtesy })];
  const sentences = text.split(SENTENCE_END).filter(sentence => sentence.trim());
  const talks = sentences.map(sentence => talkIn(sentence.replace(/[?!.\s]+$/, '')));
  const about = sentences.filter((_, place) => !talks[place]).join('');
  return [
    ...talks.flatMap(talk => (talk ? talkQuestion(talk) : [])),
    ...(about.trim() ? questionsAbout(about, last) : []),
  ];
}

/** "Yes", "the second" and its very words choose among what was asked back. */
const CHOICES = [
  /^(?:(?:yes|yeah|ya|yep|yup|exactly|right|correct|sure|that|the|first|former|one|1|pls|please)(?: |$))+$/,
  /^(?:no )?(?:the )?(?:second|latter|last|other|2)(?: one)?(?: pls| please)?$/,
];
function choiceIn<Offered extends { words: string }>(text: string, offered: readonly Offered[]): Offered | undefined {
  const [said, ...words] = [text, ...offered.map(({ words }) => words)].map(one =>
    one
      .toLowerCase()
      .replace(/[^a-z0-9 ]/g, '')
      .trim(),
  );
  return offered[words.indexOf(said!)] ?? offered[CHOICES.findIndex(choice => choice.test(said!))];
}

type Meaning = {
  questions: SaidQuestion[];
  /** That this is meant in every detail. */
  chance: number;
  /** That it is about these subjects, whatever the details are. */
  subjectChance: number;
  /** That it is about these or such as are answered nearly alike. */
  kinChance: number;
};

/** Whoever asks for one of them is helped by the answer to another: "Should I raise?" and "What's a raise worth?" */
const KIN: readonly SaidSubject[][] = [
  // "What if he bets 9bb?" asks again, and for a choice.
  ['choice', 'comparison', 'options', 'callWorth', 'again'],
  ['opponentRange', 'replyHands'],
  ['rangeAdvantage', 'rangeDuel'],
  ['verdict', 'mistakes'],
  ['equity', 'standing'],
];
const OF_OWN_PLAY: readonly SaidSubject[] = ['choice', 'comparison', 'sizing', 'again'];
function kinOf({ subject, hasHands, size, card, isHis, from }: SaidQuestion): string | number {
  // "Which hands does the BTN 3-bet?"
  if (subject === 'preflopRange' && (isHis || from)) return kinOfSubject('replyHands');
  // "Does he bet AA?" asks for no other hands, and who names a size is told of all.
  if (subject === 'replyHands' && hasHands) return 'reply';
  // How to play after another card is told by what that card changes.
  if (card !== undefined && OF_OWN_PLAY.includes(subject)) return 'nextCards';
  if (size !== undefined && OF_OWN_PLAY.includes(subject)) return 'sizing';
  return kinOfSubject(subject);
}
const kinOfSubject = (subject: SaidSubject) => KIN.findIndex(some => some.includes(subject)) + 1 || subject;

/** What the model may read in a text, the likeliest subjects first, each in its likeliest form. */
export function readMeanings(text: string): Meaning[] {
  const signs = readSigns(text);
  const ways = sayLines(trainedNetwork(), QUESTION_GRAMMAR, signs, WAYS).map(({ codes, logChance }) => {
    const questions = saidQuestions(codes, signs);
    const subjects = questions.map(({ subject }) => subject);
    return { questions, chance: Math.exp(logChance), subjects: subjects.join(), kin: questions.map(kinOf).join() };
  });
  const meanings = ways.map(way => ({
    ...way,
    subjectChance: sum(ways.filter(other => other.subjects === way.subjects).map(({ chance }) => chance)),
    kinChance: sum(ways.filter(other => other.kin === way.kin).map(({ chance }) => chance)),
  }));
  return meanings
    .toSorted((a, b) => b.kinChance - a.kinChance || b.subjectChance - a.subjectChance || b.chance - a.chance)
    .filter(({ kin }, place, all) => all.findIndex(other => other.kin === kin) === place);
}

function questionsAbout(text: string, last: CoachQuestion | null): CoachQuestion[] {
  const [best, ...others] = readMeanings(text);
  if (!best) return [];
  if (best.kinChance - (others[0]?.kinChance ?? 0) < CLEAR_BY) {
    const mayMean = [best, ...others]
      .filter(({ kinChance }) => kinChance >= OFFERED_FROM)
      .flatMap(({ questions }) => {
        const words = wordsFor(questions, text);
        return words ? { words, questions: questionsSaid(questions, text, last) } : [];
      })
      .filter(({ words }, place, all) => all.findIndex(other => other.words === words) === place)
      .slice(0, MOST_OFFERED);
    return mayMean.length > 0 ? [talkQuestion({ mayMean })] : [];
  }
  const { questions: said, chance } = best;
  // What the question before was taken for is not taken up.
  const heard = chance >= SURE_FROM ? null : wordsFor(said, text);
  return questionsSaid(said, text, last).map(question => ({ ...question, heard }));
}

function wordsFor(said: readonly SaidQuestion[], text: string): string | null {
  const holdings = holdingsOf(said, text);
  const asked = said.flatMap((one, place) => questionInWords(one, holdings[place]!) ?? []);
  return [...new Set(asked)].join(', and ') || null;
}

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
    // "Does he do this with garbage?" Where nobody can tell which hands these are, all that he does it with are shown.
    const isVague = subject === 'reply' && one.hasHands && holdings[place]!.length === 0;
    const question = questionOf({ ...one, subject: isVague ? 'replyHands' : alone }, holdings[place]!);
    if (subject === 'again' && before) questions.push(behindOwnBet(takenUp(question, before), before));
    else if (isBareReason(one) && before) questions.push(reasonFor(question, before));
    else questions.push(before ? behindOwnBet(question, before) : question);
  }
  return questions;
}

/** "Should I 4-bet?" "And if he jams?" He does so over the 4-bet. */
function behindOwnBet(question: CoachQuestion, before: CoachQuestion): CoachQuestion {
  const { condition } = question;
  const bet =
    before.isAboutOpponent || before.condition
      ? undefined
      : before.actions.find(type => type === 'bet' || type === 'raise');
  if (!bet || condition?.by !== 'opponent' || condition.after || condition.isTold || condition.isInstead)
    return question;
  if (!isSizedAggression(condition.action)) return question;
  const raise = before.preflop?.raises == null ? null : before.preflop.raises + 1;
  return {
    ...question,
    condition: { ...condition, after: { action: bet, raise, size: before.size, street: null, isInstead: false } },
  };
}

/** "Am I ahead?" "Why?" The hands of the other one tell. */
const TOLD_BY_HANDS: Partial<Record<AskedSubject, AskedSubject>> = { equity: 'standing', reply: 'replyHands' };

function reasonFor(question: CoachQuestion, before: CoachQuestion): CoachQuestion {
  const subject = TOLD_BY_HANDS[before.subject] ?? (before.isAboutOpponent ? before.subject : null);
  if (subject) return { ...before, subject };
  return { ...takenUp(question, { ...before, actions: [], size: null }), subject: 'comparison' };
}

/** "Why?" is about what was answered last, "Why so small?" about a size. */
const isBareReason = ({ subject, deeds, streets, size, hasHands, given }: SaidQuestion) =>
  subject === 'comparison' && size === undefined && deeds.length + streets.length + given.length === 0 && !hasHands;

/** The hands that each question names, sentence by sentence: "How often do I bet AK? And 99?" */
function holdingsOf(said: readonly SaidQuestion[], text: string): Holding[][] {
  const naming = said.filter(({ hasHands }) => hasHands);
  const named = withoutFigures(text, said)
    .split(SENTENCE_END)
    .map(readHoldings)
    .filter(holdings => holdings.length > 0);
  const all = [...new Set(named.flat())];
  return said.map(one => {
    if (!one.hasHands) return [];
    const place = naming.indexOf(one);
    return named.length < naming.length || naming.length === 1 ? all : named[place]!;
  });
}

/** "If he bets 66" names no pair of sixes. */
const withoutFigures = (text: string, said: readonly SaidQuestion[]) =>
  said
    .flatMap(({ size, card, deep, given }) => [size, card, deep, ...given.map(play => play.size)])
    .reduce((left: string, passage) => {
      const at = passage ? left.toLowerCase().indexOf(passage) : -1;
      return at < 0 ? left : `${left.slice(0, at)} ${left.slice(at + passage!.length)}`;
    }, text);

const ALL_HIS_HANDS: readonly CoachQuestion['subject'][] = ['replyHands', 'opponentRange'];
/** What is the same for every hand that the player may hold. */
const OF_NO_HAND: readonly CoachQuestion['subject'][] = ['odds', 'pot', 'neededFolds', 'neededBluffs', 'impliedOdds'];

/** What a question leaves out is as it was asked before. */
function takenUp(question: CoachQuestion, before: CoachQuestion): CoachQuestion {
  const { streets, holdings, actions, condition } = question;
  // "What does he shove with? And with AQs?", "Does he fold? And if he raises?": the player asks for his own play.
  const isOwnPlay =
    (ALL_HIS_HANDS.includes(before.subject) && holdings.length > 0) ||
    (before.isAboutOpponent && condition?.by === 'opponent');
  // "What are the odds? And with A5s?"
  const isOtherHand = OF_NO_HAND.includes(before.subject) && holdings.length > 0;
  if ((isOwnPlay && actions.length === 0) || isOtherHand)
    return { ...question, subject: 'choice', streets: streets.length > 0 ? streets : before.streets };
  return {
    ...before,
    streets: streets.length > 0 ? streets : before.streets,
    holdings: holdings.length > 0 ? holdings : before.holdings,
    actions: actions.length > 0 ? actions : before.actions,
    size: question.size ?? (actions.length > 0 ? null : before.size),
    isPast: question.isPast || before.isPast,
    condition: condition ?? before.condition,
    folded: question.folded.length > 0 ? question.folded : before.folded,
    seat: question.seat ?? before.seat,
    card: question.card ?? (holdings.length > 0 ? null : before.card),
    preflop: preflopTakenUp(question.preflop, before.preflop),
    depthBb: question.depthBb ?? before.depthBb,
  };
}

/** "What do I open from UTG? And from the button?" */
const preflopTakenUp = (named: NamedPreflop | null, before: NamedPreflop | null): NamedPreflop | null =>
  named && before
    ? {
        ...named,
        raises: named.raises ?? before.raises,
        seat: named.seat ?? before.seat,
        versus: named.versus ?? before.versus,
      }
    : (named ?? before);

const talkQuestion = (talk: Talk): CoachQuestion => ({
  subject: 'talk',
  streets: [],
  holdings: [],
  actions: [],
  size: null,
  isPast: false,
  isAboutOpponent: false,
  condition: null,
  folded: [],
  seat: null,
  card: null,
  preflop: null,
  depthBb: null,
  talk,
  heard: null,
});
