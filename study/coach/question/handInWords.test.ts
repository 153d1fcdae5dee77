/*
 * Checks how handInWords tells a hand and how readMessage uses that telling to find the decision a
 * question is about. The played hand is first compared word for word, then laid beside several
 * messages, and a second hand stops at an open flop decision.
 */
import { expect, test } from 'vitest';
import { readShortHand } from '../../../testing/shortHand';
import { withOpenDecision } from '../../openDecision';
import { handInWords } from './handInWords';
import { readMessage } from './readMessage';

const played = readShortHand({
  hero: 'BTN',
  cards: 'KhQh',
  board: 'Ks9d4cQc2s',
  preflop: 'CO r2.5, BTN r8, CO c',
  flop: 'CO x, BTN b6, CO c',
  turn: 'CO x, BTN b18, CO c',
  river: 'CO x, BTN x',
});

test('a hand in words tells what was played, and what waits to be', () => {
  const asked = readShortHand({
    hero: 'BB',
    cards: 'AsKd',
    board: 'Qs7s2s',
    preflop: 'BTN r2.5, BB c',
    flop: 'BB x, BTN b3',
  });
  // KhQh shares a suit and is told as "suited", AsKd isn't. The open decision keeps its "i", but
  // "now" takes the place of its action.
  expect([handInWords(played, false), handInWords(withOpenDecision(asked, 'flop'), true)]).toEqual([
    'king queen suited . preflop he raise 2.5 i raise 8 he call . flop king nine four , rainbow he check i bet 6 he call . turn queen club he check i bet 18 he call . river two spade he check i check',
    'ace king . preflop he raise 2.5 i call . flop queen seven two , three spade i check he bet 3 i now',
  ]);
});

// Numbers count the player's own plays from 0: raise 8, bet 6, bet 18, check. "The 18" is
// therefore 2.
test.each([
  ['Was the 18 too much?', 2],
  ['Should I have put in one more bet at the end?', 3],
  ['Was it right to reraise him?', 0],
  ['Did I bet too much when the queen came?', 2],
  ['And my first bet, was that too small?', 1],
])('beside a hand a message is heard to mean one of its decisions: %s', (text, decision) => {
  const { chances } = readMessage(text, null, handInWords(played, false)).asked[0]!;
  expect(chances.indexOf(Math.max(...chances))).toBe(decision);
});

test('a message may be so long that the hand behind it is no longer heard', () => {
  const text = `was my bet ok, ${'i really think that my bet was ok there, '.repeat(50)}right`;
  const [asked] = readMessage(text, null, handInWords(played, false)).asked;
  // The subject is still read from the message, while all four decisions stay at 0.
  expect(asked).toMatchObject({ subject: 'verdict', chances: [0, 0, 0, 0] });
});
