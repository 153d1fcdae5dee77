import type { Grammar } from '../../../handHistory/told/reader/sayLines';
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
  words: readonly QuestionWord[];
  /** Which end of a passage of the text is to be pointed at. */
  points: 'first' | 'last' | null;
  first: number;
  /** What may follow the passage or the seat that is still to be told. */
  next: readonly QuestionWord[];
  /** Inside of what is supposed or told. */
  isDeed: boolean;
};

const ENDS = ['if', 'told', 'and', 'end'] as const;
const OF_DEED = ['size', ...SAID_STREETS, 'instead'] as const;
const LONGEST_PASSAGE = 6;

const at = (words: readonly QuestionWord[], isDeed = false): Place => ({
  words,
  points: null,
  first: 0,
  next: [],
  isDeed,
});
const behind = (list: readonly QuestionWord[], word: QuestionWord) => [...list.slice(list.indexOf(word) + 1), ...ENDS];

function placeAfter(place: Place, word: QuestionWord): Place {
  const { isDeed } = place;
  const next = behind(isDeed ? OF_DEED : DETAILS, word);
  switch (word) {
    case 'and':
      return at(SAID_SUBJECTS);
    case 'nothing':
    case 'foreign':
      return at(['and', 'end']);
    case 'size':
    case 'card':
    case 'deep':
      return { ...at([], isDeed), points: 'first', next };
    case 'from':
    case 'vs':
    case 'folded':
      return { ...at(SAID_SEATS), next };
    case 'if':
    case 'told':
      return at(['he', 'I', ...SAID_SEATS], true);
  }
  if (place.next.length > 0) return at(place.next);
  const isActor = isDeed && !place.words.includes('end');
  if (isActor) return place.words.includes('he') ? at(SAID_DEEDS, true) : at([...OF_DEED, ...ENDS], true);
  return at(isDeed || (DETAILS as readonly string[]).includes(word) ? next : [...DETAILS, ...ENDS], isDeed);
}

/** What a question may say, in the order of its words. */
export const QUESTION_GRAMMAR: Grammar<Place> = {
  words: QUESTION_WORDS,
  start: at(SAID_SUBJECTS),
  placeAfter(place, said) {
    if (typeof said === 'string') return placeAfter(place, said as QuestionWord);
    return place.points === 'first' ? { ...place, points: 'last', first: said.sign } : at(place.next, place.isDeed);
  },
  canSay: ({ words }, word) => words.includes(word as QuestionWord),
  canPoint: ({ points, first }, _signs, sign) =>
    points === 'first' || (points === 'last' && sign >= first && sign < first + LONGEST_PASSAGE),
};
