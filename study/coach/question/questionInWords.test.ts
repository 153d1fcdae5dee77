/*
 * Checks the wording from end to end. Each line holds a message and, behind the tilde, what the
 * model would say of it; that second part is turned into codes, decoded by saidQuestions and put
 * into words, while the hands are read from the message alone.
 */
import { expect, test } from 'vitest';
import { exampleOf } from '../../../tools/questionReader/meanings';
import { readHoldings } from './holdings';
import { questionInWords } from './questionInWords';
import { QUESTION_WORDS } from './questionWords';
import { saidQuestions } from './saidQuestions';

test.each([
  [
    'does he fold the turn if i bet half pot ~ reply fold turn if I bet size "half pot"',
    'how often he folds on the turn if you bet (half pot)',
  ],
  ['he jams. call with jj? ~ choice call hands told he all-in', 'whether to call with JJ after he goes all-in'],
  ['what does the cutoff open ~ preflopRange open from CO', 'which hands CO opens before the flop'],
  ['which worse hands call ~ standing call', 'which better and worse hands call'],
  ['can he have a set ~ opponentRange hands', 'whether he can have three of a kind'],
  ['what if he is a nit ~ unknown', null],
])('%s', (line, words) => {
  const { signs, said } = exampleOf(line);
  // A word's code is its place in QUESTION_WORDS. A sign pointed at counts on from the end of that
  // list, so sign 3 becomes its length plus 3.
  const codes = said.map(one =>
    typeof one === 'string' ? QUESTION_WORDS.indexOf(one) : QUESTION_WORDS.length + one.sign,
  );
  expect(questionInWords(saidQuestions(codes, signs)[0]!, readHoldings(line.split(' ~ ')[0]!))).toBe(words);
});
