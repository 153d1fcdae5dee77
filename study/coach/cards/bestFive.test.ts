/*
 * Pins the wording and the null cases of three functions that put a hand into words: what stopped
 * counting, how rare a flop was, and which cards make a higher flush. Boards are written as one
 * string and split into cards first.
 */
import { expect, test } from 'vitest';
import { floppedWords, higherFlushWords, uncountedWords } from './bestFive';

const cardsIn = (text: string) => text.match(/../g)!;

test.each([
  ['Jd4d', 'Js8c4h8dKc', 'Your fours no longer count. Your best five cards are **two pair (J J 8 8 K)**.'],
  ['3c3d', 'Kh8s2cKd8h', 'Your threes no longer count. Your best five cards are **two pair (K K 8 8 3)**.'],
  ['Ac8c', '9dTcJhQsKd', 'Your eight no longer counts. Your best five cards are **a straight (A K Q J T)**.'],
  // The second king leaves the nines as they are.
  ['9h4s', '9d5cKhKd', null],
  // A pair that became a flush is none that is lost.
  ['9h8h', '9d5h2hKh', null],
  ['AcKd', 'Kh7s4d7c2s', null],
])('what the board has made worthless is told: %s on %s', (combo, board, words) => {
  expect(uncountedWords(combo, cardsIn(board))).toBe(words);
});

// Two eights leave 50 cards and so 19600 flops. Both other eights with one of 48 cards make 48 of
// them, about 0.24%.
test.each([
  ['8d8h', '8s8cKd', /^8h8d flops four of a kind \*\*0\.24%\*\* of the time, about once in 408\.$/],
  ['KdQd', 'Kh7sQs', /two pair \*\*2%/],
  ['AhKh', 'Qh7h4h', /a flush \*\*0\.84%/],
])('how rare a flop was: %s on %s', (combo, flop, words) => {
  expect(floppedWords(combo, cardsIn(flop))).toMatch(words);
});

test('what anybody has is no rare flop', () => {
  // Two pair by a pair on the board is everybody's.
  expect(floppedWords('8d8h', cardsIn('KsKcQd'))).toBeNull();
  expect(floppedWords('8d8h', cardsIn('8s7cKd'))).toBeNull();
  expect(floppedWords('AdKh', cardsIn('KsKcKd'))).not.toBeNull();
});

test('a higher flush needs a higher card of the suit that is still out', () => {
  // The Kh lies on the board, so above the jack only two hearts are out.
  expect(higherFlushWords('JhTh', cardsIn('Kh8h3d4h3h'))).toBe('A higher flush has the Ah or Qh.');
  expect(higherFlushWords('AhTh', cardsIn('Kh8h3d4h3s'))).toBe('Nobody can have a higher flush.');
  // Four hearts in all are no flush yet.
  expect(higherFlushWords('JhTc', cardsIn('Kh8h3d4h3s'))).toBeNull();
});
