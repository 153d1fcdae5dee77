/*
 * Checks the words that narrateDrills makes of hand-written results: the opening of the summary
 * and the choice of headline. No case hands in slips, so habits are not tried here.
 */
import { expect, test } from 'vitest';
import { narrateDrills } from './coachRead';

/** "6 2 4": so many spots, correct and acceptable answers. */
const results = (...counts: string[]) =>
  counts.map((text, place) => {
    const [spots, correct, acceptable] = text.split(' ').map(Number) as [number, number, number];
    const concept = ['cbet-ip', 'double-barrel', 'facing-cbet'][place]!;
    return { concept, spots, correct, acceptable, accuracy: (correct + acceptable / 2) / spots };
  });

test('agreement counts whole answers, and accuracy says what it counts', () => {
  // Weighed by spots: 2 + 4 / 2 and 2 + 0 make 6 of 10.
  expect(narrateDrills(results('6 2 4', '4 2 0'), []).summary).toMatch(
    /^You answered 10 spots across 2 concepts and agreed with the solver in 4\. Another 4 were in its mix, which counts half\. That is an accuracy of 60%\./,
  );
});

// The second case totals 1.5 of 4, yet names no leak because two spots are too few. In the last,
// 14 missed spots outweigh 3, though the other concept has the lower accuracy.
test.each([
  ['a fair score over concepts without a habit', results('10 7 0', '10 6 2'), 'Solid all round, with room everywhere'],
  ['a red score over concepts that were hardly played', results('2 1 0', '2 0 1'), 'There is much to gain everywhere'],
  [
    'one good concept among many poor answers',
    results('4 4 0', '2 0 0', '2 0 0'),
    'C-Betting (IP) is sharp, and the rest needs work',
  ],
  ['many poor answers beside a few wrong ones', results('20 6 0', '3 0 0'), 'C-Betting (IP) costs you most'],
])('the headline of %s', (_name, concepts, headline) => {
  expect(narrateDrills(concepts, []).headline).toBe(headline);
});
