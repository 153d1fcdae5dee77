/*
 * Checks what hisWayIn reads about the other player's betting and folding. Two nulls inside the
 * object mean that he is spoken of without a known habit; null in its place means that he isn't,
 * or that prizes matter too.
 */
import { expect, test } from 'vitest';
import { hisWayIn } from './hisWay';

const STRONG = 'hardly ever as a bluff';

// A call share turns into its complement. It is written as 1 - 0.7 because toEqual compares
// exactly and floating point doesn't give 0.3.
test.each<[text: string, way: ReturnType<typeof hisWayIn>]>([
  ['he never folds a king', { bets: null, folds: 0 }],
  ["he doesn't fold enough", { bets: null, folds: 'less' }],
  ['he folds way too much', { bets: null, folds: 'more' }],
  ['and if he folds only half the time', { bets: null, folds: 0.5 }],
  ['he calls like 70%', { bets: null, folds: 1 - 0.7 }],
  ['he only calls with top pair', { bets: null, folds: 'the rest' }],
  ['he folds everything but sets', { bets: null, folds: 'the rest' }],
  ["he's a nit", { bets: STRONG, folds: 'more' }],
  ['nobody bluffs here', { bets: STRONG, folds: null }],
  ['this guy barrels everything', { bets: 'often as a bluff', folds: null }],
  ['if he bluffs half as often', { bets: 0.5, folds: null }],
  ['what if he bets all in', { bets: null, folds: null }],
  ['he looked nervous', { bets: null, folds: null }],
  ["it's the bubble and he's a nit", null],
  ['I am tired', null],
])('how the other one plays: %s', (text, way) => {
  expect(hisWayIn(text)).toEqual(way);
});
