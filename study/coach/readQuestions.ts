import type { BettingStreet } from '../../handHistory/handRecord';
import { RANK_WORDS } from '../../handHistory/told/cardWords';
import type { ActionKind } from '../../poker/actionCodes';
import { ACTIONS, type Condition, isAboutOpponent, splitCondition } from './conditions';
import { type Holding, readHoldings } from './holdings';
import { type NamedPreflop, readPreflopWords } from './preflopWords';
import { OF_OPPONENT, SUBJECTS, type Subject } from './subjects';

/** One thing that a player wants to know of his hand. What he doesn't name is empty. */
export type CoachQuestion = {
  subject: Subject;
  streets: BettingStreet[];
  holdings: Holding[];
  actions: ActionKind[];
  /** It is about the other one's play. */
  isAboutOpponent: boolean;
  /** Null for what really happened. */
  condition: Condition | null;
  /** "Which hands does CO open?" */
  seat: string | null;
  /** "What if the river is an ace?" */
  rank: string | null;
  /** The decision before the flop that it names. */
  preflop: NamedPreflop | null;
};
type Sentence = Omit<CoachQuestion, 'subject'> & { subject: Subject | null };

const STREETS: [BettingStreet, RegExp][] = [
  ['preflop', /\bpre-?flop\b|before the flop|\b[34]-?bet(?!.*\b(?:flop|turn|river)\b)/],
  ['flop', /(?<!pre-?|before the )\bflop\b/],
  ['turn', /\bturn\b/],
  ['river', /\briver\b/],
];
const WHOLE_HAND = /(?:each|every|all) (?:street|decision)s?|(?:whole|entire) hand/;

/** "And on the turn?" asks the same once more. */
const FOLLOW_UP = /^(?:and|also|same|what about|how about)\b/;
/** The point in "2.5bb" ends no sentence. */
const SENTENCE_END = /[?!\n]+|\.(?=\s|$)/;

/**
 * What a text asks, sentence by sentence. A street or a hand that is only mentioned, "I have JJ on the flop.", belongs to the
 * question after it. Empty when nothing is understood.
 */
export function readQuestions(text: string, before: CoachQuestion | null = null): CoachQuestion[] {
  const questions: CoachQuestion[] = [];
  let mentioned: Sentence = {
    subject: null,
    streets: [],
    holdings: [],
    actions: [],
    isAboutOpponent: false,
    condition: null,
    seat: null,
    rank: null,
    preflop: null,
  };
  for (const part of text.replaceAll('’', "'").split(SENTENCE_END)) {
    const sentence = readSentence(part.trim());
    const { subject } = sentence;
    const earlier = FOLLOW_UP.test(part.trim().toLowerCase()) ? (questions.at(-1) ?? before) : null;
    if (subject) questions.push({ ...completed(sentence, earlier ?? mentioned), subject });
    // "What does he shove with? And with AQs?": all his hands are told, so the player asks for his own play.
    else if (earlier && ALL_HIS_HANDS.includes(earlier.subject) && sentence.holdings.length > 0)
      questions.push({ ...sentence, streets: earlier.streets, subject: 'choice' });
    else if (earlier && mentionsSomething(sentence))
      questions.push({ ...completed(sentence, earlier), subject: earlier.subject });
    else mentioned = completed(sentence, mentioned);
  }
  if (questions.length > 0 || !mentionsSomething(mentioned)) return questions;
  return [{ ...mentioned, subject: 'choice' }];
}

function readSentence(text: string): Sentence {
  const words = text.toLowerCase();
  const found = <Name>(table: [Name, RegExp][], where: string) =>
    table.filter(([, said]) => said.test(where)).map(([name]) => name);
  const { main, condition, isUnclear } = splitCondition(words);
  const rank = COMING_CARD.exec(words)?.[1] ?? null;
  const sentence = {
    streets: WHOLE_HAND.test(words) ? (['flop', 'turn', 'river'] as const).slice() : found(STREETS, words),
    holdings: readHoldings(text),
    actions: found(ACTIONS, main),
    isAboutOpponent: isAboutOpponent(main),
    condition,
    seat: SEAT.exec(words)?.[0].toUpperCase().replace('BUTTON', 'BTN') ?? null,
    rank: rank && (RANK_WORDS[rank] ?? rank.toUpperCase()),
    preflop: readPreflopWords(words),
  };
  if (rank) return { ...sentence, subject: 'nextCards', condition: null };
  if (isUnclear) return { ...sentence, subject: 'unknown' };
  return { ...sentence, subject: subjectOf(main, sentence) };
}

function subjectOf(
  main: string,
  { isAboutOpponent: isOpponents, condition, holdings, actions }: Omit<Sentence, 'subject'>,
): Subject | null {
  const own = SUBJECTS.find(({ asked }) => asked.test(main))?.subject ?? null;
  if (isOpponents) {
    const isPlay = own === null && actions.length + holdings.length > 0;
    return isPlay ? 'reply' : own && (OF_OPPONENT[own] ?? own);
  }
  if (own || !condition) return own;
  // "What if he bets?" asks for the answer, "What if I bet?" for what that is worth.
  return condition.by === 'opponent' ? 'choice' : 'comparison';
}

const SEAT = /\b(?:utg(?:\+[12])?|lj|hj|mp|co|btn|button|sb)\b/;
const COMING_CARD = new RegExp(
  `\\b(?:if|when) (?:the )?(?:turn|river|next card)? ?(?:is|comes|brings|were)? ?(?:an? )?(${Object.keys(RANK_WORDS).join('|')}|[2-9tjqka](?![a-z]))\\b(?= *(?:$|,|comes|hits|falls|on the))`,
);

const ALL_HIS_HANDS: readonly Subject[] = ['replyHands', 'opponentRange'];

/** What a sentence leaves out is as it was said before. */
const completed = (sentence: Sentence, before: Sentence): Sentence => ({
  subject: sentence.subject,
  streets: sentence.streets.length > 0 ? sentence.streets : before.streets,
  holdings: sentence.holdings.length > 0 ? sentence.holdings : before.holdings,
  actions: sentence.actions.length > 0 ? sentence.actions : before.actions,
  isAboutOpponent: sentence.isAboutOpponent || before.isAboutOpponent,
  condition: sentence.condition ?? before.condition,
  seat: sentence.seat ?? before.seat,
  rank: sentence.rank ?? before.rank,
  preflop: sentence.preflop ?? before.preflop,
});

const mentionsSomething = ({ streets, holdings, actions }: Sentence) =>
  streets.length + holdings.length + actions.length > 0;
