import type { BettingStreet } from '../../handHistory/handRecord';
import type { ActionType } from '../strategyAction';
import { type Holding, readHoldings } from './holdings';
import { SUBJECTS, type Subject } from './subjects';

/** One thing that a player wants to know of his hand. What he doesn't name is empty. */
export type CoachQuestion = {
  subject: Subject;
  streets: BettingStreet[];
  holdings: Holding[];
  actions: ActionType[];
};
type Sentence = Omit<CoachQuestion, 'subject'> & { subject: Subject | null };

const STREETS: [BettingStreet, RegExp][] = [
  ['preflop', /\bpre-?flop\b|before the flop/],
  ['flop', /(?<!pre-?|before the )\bflop\b/],
  ['turn', /\bturn\b/],
  ['river', /\briver\b/],
];
const WHOLE_HAND = /(?:each|every|all) (?:street|decision)s?|(?:whole|entire) hand/;

const ACTIONS: [ActionType, RegExp][] = [
  ['check', /\bcheck(?:s|ing)?\b/],
  ['call', /\bcall(?:s|ing)?\b/],
  ['fold', /\bfold(?:s|ing)?\b/],
  ['bet', /\bbet(?:s|ting)?\b|\bbarrel/],
  ['raise', /\bre-?rais|\brais(?:e|es|ing)\b|\bcheck-?rais/],
  ['all-in', /\ball[- ]?in\b|\bjam|\bshov/],
];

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
  let mentioned: Sentence = { subject: null, streets: [], holdings: [], actions: [] };
  for (const part of text.replaceAll('’', "'").split(SENTENCE_END)) {
    const sentence = readSentence(part.trim());
    const { subject } = sentence;
    const earlier = FOLLOW_UP.test(part.trim().toLowerCase()) ? (questions.at(-1) ?? before) : null;
    if (subject) questions.push({ ...completed(sentence, earlier ?? mentioned), subject });
    else if (earlier && mentionsSomething(sentence))
      questions.push({ ...completed(sentence, earlier), subject: earlier.subject });
    else mentioned = completed(sentence, mentioned);
  }
  if (questions.length > 0 || !mentionsSomething(mentioned)) return questions;
  return [{ ...mentioned, subject: 'choice' }];
}

function readSentence(text: string): Sentence {
  const words = text.toLowerCase();
  const found = <Name>(table: [Name, RegExp][]) => table.filter(([, said]) => said.test(words)).map(([name]) => name);
  return {
    subject: SUBJECTS.find(({ asked }) => asked.test(words))?.subject ?? null,
    streets: WHOLE_HAND.test(words) ? ['flop', 'turn', 'river'] : found(STREETS),
    holdings: readHoldings(text),
    actions: found(ACTIONS),
  };
}

/** What a sentence leaves out is as it was said before. */
const completed = (sentence: Sentence, before: Sentence): Sentence => ({
  subject: sentence.subject,
  streets: sentence.streets.length > 0 ? sentence.streets : before.streets,
  holdings: sentence.holdings.length > 0 ? sentence.holdings : before.holdings,
  actions: sentence.actions.length > 0 ? sentence.actions : before.actions,
});

const mentionsSomething = ({ streets, holdings, actions }: Sentence) =>
  streets.length + holdings.length + actions.length > 0;
