/*
 * Pins the sentences and figures that onboarding shows about imports: the closing text and its
 * failure note, the joining of room names, and the steps of a running count.
 */
import { expect, test } from 'vitest';
import { allSetView } from './allSet.view';
import { countOn, joinRoomNames } from './phrases';

// The sentence counts successful files, 5, and not the 7 found. When all fail, the sentence says
// so itself and `failed` stays null.
test.each([
  [{ hands: 1234, successful: 5, failed: 0 }, 7, '1,234 hands from 5 files are ready to review.', null],
  [{ hands: 80, successful: 5, failed: 2 }, 7, '80 hands from 5 files are ready to review.', '2 failed'],
  [{ hands: 0, successful: 7, failed: 0 }, 7, '7 hand history files are ready to analyze.', null],
  [{ hands: 0, successful: 0, failed: 7 }, 7, '7 files could not be imported.', null],
  [
    { hands: 0, successful: 0, failed: 0 },
    7,
    "7 files without Hold'em hands. Your next session comes in by itself.",
    null,
  ],
  [null, 0, 'No hands yet. Play a session and Ostelvan picks it up automatically.', null],
])('after %o of %i files', (importResults, totalFilesFound, text, failed) => {
  expect(allSetView({ importResults, totalFilesFound, watching: true })).toMatchObject({ text, failed });
});

test.each([
  [[], ''],
  [['ACR'], 'ACR'],
  [['ACR', 'Winamax'], 'ACR and Winamax'],
  [['ACR', 'Winamax', 'iPoker'], 'ACR, Winamax and iPoker'],
])('%j is read as "%s"', (names, text) => {
  expect(joinRoomNames(names)).toBe(text);
});

// A twelfth of what is left, but at least 1: 1200 / 12 gives 100, while 5 / 12 rounds to 0 and is
// raised to 1.
test.each([
  [0, 1200, 100],
  [0, 5, 1],
  [4, 5, 5],
])('a count at %i of %i goes on to %i', (count, total, next) => {
  expect(countOn(count, total)).toBe(next);
});
