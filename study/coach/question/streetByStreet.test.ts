import { expect, test } from 'vitest';
import { streetByStreet } from './streetByStreet';
import { talkQuestion } from './talk';

const choice = { ...talkQuestion({ ofHand: 'result' }), talk: null, subject: 'choice' as const };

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
  const told = streetByStreet(choice, text).filter(({ subject }) => subject === 'asGood');
  expect(told.map(({ streets, actions }) => `${streets} ${actions.join('/')}`).join(', ')).toBe(line);
});
