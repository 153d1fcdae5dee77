/*
 * Checks how a question is split up by `streetByStreet`: into a play for each street where a line
 * is told, and into a bet for each size named in turn. Both tables start from the same bare
 * question, so the text makes the difference between their rows.
 */
import { expect, test } from 'vitest';
import { streetByStreet } from './streetByStreet';
import { talkQuestion } from './talk';

/**
 * Takes the other fields from a talk question. The subject has to be one of play, or the line
 * isn't looked for.
 */
const choice = { ...talkQuestion({ ofHand: 'result' }), talk: null, subject: 'choice' as const };

// An empty line means that no plan is read. In "bet flop, give up" the second deed names no street
// and takes the one after the flop, as check/fold.
test.each<[text: string, line: string]>([
  ['so the best line is just check check fold??', 'flop check, turn check, river fold'],
  ['the plan is bet flop, give up after?', 'flop bet, turn check/fold'],
  ['call turn, fold river', 'turn call, river fold'],
  // These speak of one decision.
  ['can I check, call?', ''],
  ['call, raise, fold?', ''],
  ['check-call the river with the rest', ''],
  ['flop raise turn bet river shove', ''],
])('a line has a play for each street: %s', (text, line) => {
  // Plays of a line come back as `asGood`. A question returned as it was keeps its own subject and
  // drops out here.
  const told = streetByStreet(choice, text).filter(({ subject }) => subject === 'asGood');
  expect(told.map(({ streets, actions }) => `${streets} ${actions.join('/')}`).join(', ')).toBe(line);
});

test.each<[text: string, sizes: number[]]>([
  ['my sizes, 3 then 8. good?', [3, 8]],
  ['sizing check: 1.8 then 6.5 then 14. any of those off', [1.8, 6.5, 14]],
  ['I bet 6 there, then he folded', []],
])('each bet that is named in turn is judged: %s', (text, sizes) => {
  // Sizes in turn are read for a verdict, but not for a choice.
  const told = streetByStreet({ ...choice, subject: 'verdict' }, text).filter(({ size }) => size);
  expect(told.map(({ size }) => size)).toEqual(sizes.map(bb => ({ bb, unit: 'open' })));
});
