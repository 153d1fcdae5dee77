/*
 * Turns the number codes of a line into questions. A code below the length of `QUESTION_WORDS`
 * stands for the word at that place, and a code from there on points to a sign of the text.
 * `take`, `point` and `passage` all move the same cursor, so the order in which they are called is
 * the order in which the line is read. A question starts with its subject and runs to the next
 * "and" or to the end of the codes; the words between fill in its fields or those of the play
 * named last.
 */
import type { Sign } from '../../../reading/signs';
import {
  QUESTION_WORDS,
  type QuestionWord,
  SAID_DEEDS,
  SAID_STREETS,
  type SaidDeed,
  type SaidSeat,
  type SaidStreet,
  type SaidSubject,
} from './questionWords';

/** A question as the model says it, with passages of the text where it pointed. */
export type SaidQuestion = {
  /**
   * The word a question opens with; what follows "and" is again a subject.
   */
  subject: SaidSubject;
  isHis: boolean;
  isPast: boolean;
  /**
   * A play's own deed is read together with its "if" or "told" and doesn't land here. A deed word
   * anywhere else in the question does, even behind a play.
   */
  deeds: SaidDeed[];
  /**
   * The streets named before the first play. Behind a play, a street belongs to that play.
   */
  streets: SaidStreet[];
  /**
   * Tells that hands are named, not which. `wordsFor` gets those from `holdingsOf`, which is
   * handed the text as well.
   */
  hasHands: boolean;
  /** All that is supposed or told to have been done, in its order. */
  given: SaidPlay[];
} & Partial<Record<'size' | 'card' | 'deep', string>> &
  Partial<Record<'from' | 'vs' | 'folded', SaidSeat>>;

/**
 * Opened by "if" or "told", with who and deed right behind it in this order. Size, street and
 * "instead" may follow, and go to the latest play.
 */
export type SaidPlay = {
  /**
   * True for "told", what has happened; false for "if", what is supposed.
   */
  isTold: boolean;
  who: 'he' | 'I' | SaidSeat;
  deed: SaidDeed;
  size?: string;
  street?: SaidStreet;
  isInstead: boolean;
};

/**
 * `includes` on the narrow list wouldn't accept any question word, so the list is widened for the
 * test. The guard then narrows the word, which lets it be pushed among the deeds or streets.
 */
const isOneOf = <Word extends QuestionWord>(list: readonly Word[], word: QuestionWord): word is Word =>
  (list as readonly QuestionWord[]).includes(word);

/** Takes a line apart that keeps to the grammar. */
export function saidQuestions(codes: readonly number[], signs: readonly Sign[]): SaidQuestion[] {
  let at = 0;
  // Behind the last code this gives undefined, which ends the inner loop. The cursor is then past
  // the end, which ends the outer one too.
  const take = () => QUESTION_WORDS[codes[at++]!]!;
  // With n question words, the code n is sign 0 and n + 3 is sign 3.
  const point = () => codes[at++]! - QUESTION_WORDS.length;
  // Two codes, the first sign and the last, read in this order. The last is included, hence the +
  // 1: pointers 4 and 6 give the signs 4, 5 and 6.
  const passage = () => textOf(signs.slice(point(), point() + 1));
  const questions: SaidQuestion[] = [];
  while (at < codes.length) {
    const question: SaidQuestion = {
      subject: take() as SaidSubject,
      isHis: false,
      isPast: false,
      deeds: [],
      streets: [],
      hasHands: false,
      given: [],
    };
    questions.push(question);
    // The "and" is consumed here, so the outer loop goes on at the next subject.
    for (let word = take(); word && word !== 'and'; word = take()) {
      // Looked up anew for each word, since an "if" or "told" may just have added a play.
      // Undefined until the first one, and then a size is the question's own.
      const play = question.given.at(-1);
      if (word === 'if' || word === 'told')
        question.given.push({
          isTold: word === 'told',
          who: take() as SaidPlay['who'],
          deed: take() as SaidDeed,
          isInstead: false,
        });
      else if (word === 'instead') play!.isInstead = true;
      else if (word === 'size') (play ?? question).size = passage();
      else if (word === 'card' || word === 'deep') question[word] = passage();
      else if (word === 'from' || word === 'vs' || word === 'folded') question[word] = take() as SaidSeat;
      else if (word === 'his') question.isHis = true;
      else if (word === 'past') question.isPast = true;
      else if (word === 'hands') question.hasHands = true;
      else if (isOneOf(SAID_DEEDS, word)) question.deeds.push(word);
      else if (isOneOf(SAID_STREETS, word)) {
        // A second street behind the same play replaces the first, while the question's own
        // streets add up.
        if (play) play.street = word;
        else question.streets.push(word);
      }
    }
  }
  return questions;
}

/**
 * Puts a space before each sign but the first and those glued to what stands before them: "he",
 * "bets" and a glued "?" become "he bets?".
 */
const textOf = (signs: readonly Sign[]) =>
  signs.map(({ text, isGlued }, place) => (isGlued || place === 0 ? text : ` ${text}`)).join('');
