import { expect, test } from 'vitest';
import { joinParts } from './joinParts';

test('parts become one object, and those that share a name do not compile', () => {
  const hands = { getHand: () => 'a hand' };
  const sessions = { getSession: () => 'a session' };
  expect(joinParts(hands, sessions)).toEqual({ ...hands, ...sessions });
  // @ts-expect-error: when this compiles, a part can take a name from another
  joinParts(hands, sessions, { getHand: () => 'another' });
});
