import type { Grammar } from '../../../reading/sayLines';
import {
  DETAILS,
  QUESTION_WORDS,
  type QuestionWord,
  SAID_DEEDS,
  SAID_SEATS,
  SAID_STREETS,
  SAID_SUBJECTS,
} from './questionWords';

type Place = {
  /** What may be said here. Nothing where the text is to be pointed at. */
  words: readonly QuestionWord[];
  /** What is still to be told of the last word: who does what, a seat, or where a passage of the text begins and ends. */
  expects: 'who' | 'deed' | 'seat' | 'first' | 'last' | null;
  /** What may follow once that is told. */
  next: readonly QuestionWord[];
  /** The sign with which the passage begins. */
  first: number;
};

/** What is said of a play that the question supposes or tells, in this order. */
const OF_PLAY = ['size', ...SAID_STREETS, 'instead'] as const;
const ENDS = ['if', 'told', 'and', 'end'] as const;
const LONGEST_PASSAGE = 6;

const saying = (words: readonly QuestionWord[]): Place => ({ words, expects: null, next: [], first: 0 });
const expecting = (
  expects: Place['expects'],
  words: readonly QuestionWord[],
  next: readonly QuestionWord[] = [],
): Place => ({ words, expects, next, first: 0 });

function placeAfter({ words, expects, next }: Place, word: QuestionWord): Place {
  if (expects === 'who') return expecting('deed', SAID_DEEDS);
  if (expects === 'deed') return saying([...OF_PLAY, ...ENDS]);
  if (expects === 'seat') return saying(next);
  // Each detail comes once, so what is left stands behind it.
  const rest = words.slice(words.indexOf(word) + 1);
  switch (word) {
    case 'and':
      return saying(SAID_SUBJECTS);
    case 'nothing':
    case 'foreign':
      return saying(['and', 'end']);
    case 'if':
    case 'told':
      return expecting('who', ['he', 'I', ...SAID_SEATS]);
    case 'size':
    case 'card':
    case 'deep':
      return expecting('first', [], rest);
    case 'from':
    case 'vs':
    case 'folded':
      return expecting('seat', SAID_SEATS, rest);
    default:
      return saying((SAID_SUBJECTS as readonly string[]).includes(word) ? [...DETAILS, ...ENDS] : rest);
  }
}

/** What a question may say, in the order of its words. */
export const QUESTION_GRAMMAR: Grammar<Place> = {
  words: QUESTION_WORDS,
  start: saying(SAID_SUBJECTS),
  placeAfter(place, said) {
    if (typeof said === 'string') return placeAfter(place, said as QuestionWord);
    return place.expects === 'first' ? { ...place, expects: 'last', first: said.sign } : saying(place.next);
  },
  canSay: ({ words }, word) => words.includes(word as QuestionWord),
  canPoint: ({ expects, first }, signs, sign) =>
    !signs[sign]!.said &&
    (expects === 'first' || (expects === 'last' && sign >= first && sign < first + LONGEST_PASSAGE)),
};
