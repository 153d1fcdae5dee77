/*
 * Runs withTrueWords over stored analyses and headlines to see that it rewords only what needs it.
 * The snapshots share one comment, whose Ranges paragraph shows whether figures were dropped or
 * kept.
 */
import { expect, test } from 'vitest';
import type { DecisionSnapshot } from './decisionSnapshot';
import { withTrueWords } from './earlierWords';

const COMMENT = [
  'With a pocket pair you called a bet of 3bb. The solver does the same every time.',
  '**Math:** Calling 3bb takes 25% equity.',
  "**Ranges:** You have more of the strong hands: 2% of your range is top pair or better, and 20% of BB's.",
  '---',
  '> **Takeaway:** A clear one.',
].join('\n\n');

const stored = (board: string, more: DecisionSnapshot = {}): DecisionSnapshot => ({
  heroCards: ['Ah', 'Ad'],
  snapshotInput: { board: board.match(/../g)! },
  solverRef: { version: 'v3' },
  solver: { pot: 10 },
  streetComment: COMMENT,
  ...more,
});

test('older analyses call a pair on a paired board what it is, and keep no figures that took it for another', () => {
  // Only the first should change: its board is paired and it lacks knowsPairs. The second board
  // has three ranks, and the third snapshot carries the flag.
  const { snapshots } = withTrueWords({
    snapshots: [stored('7s7d3c'), stored('7s6d3c'), stored('7s7d3c', { knowsPairs: true })],
  });
  const [told, ...others] = snapshots;
  // A dot matches no line break, so Math followed directly by the rule proves that the Ranges
  // paragraph is gone.
  expect(told!.streetComment).toMatch(/^With an overpair you called a bet of 3bb\. .*\n\n\*\*Math:.*\n\n---\n\n> /);
  expect(told!.solver).toBeUndefined();
  for (const other of others) expect(other).toMatchObject({ streetComment: COMMENT, solver: { pot: 10 } });
});

test.each([
  ['The solver seldom plays your bet on the turn, but it cost nothing', 'bet size on the turn'],
  ['The solver seldom plays your fold on the turn, but it cost nothing', 'your fold on the turn'],
])('"%s" speaks of one size', (headline, words) => expect(withTrueWords({ headline }).headline).toContain(words));
