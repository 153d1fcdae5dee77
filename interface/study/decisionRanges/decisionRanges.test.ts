/*
 * Checks which reason is given first when ranges are missing, and which decisions count as
 * unsolved.
 */
import { expect, test } from 'vitest';
import type { HandDecision } from '../../replay';
import { missingRangesText, unsolvedDecisions } from './decisionRanges.view';

/**
 * Holds just the fields that the tested functions read, hence the cast.
 */
const decision = (index: number, street: string, hero = true) =>
  ({ index, street, hero, seat: hero ? 'BB' : 'BTN' }) as HandDecision;

test('a decision without ranges says why, and the timeline shows the hero’s own ones', () => {
  const titles = [decision(1, 'preflop', false), decision(2, 'turn', false), decision(3, 'turn')].map(
    shown => missingRangesText(shown, { status: 'missing', street: null })?.eyebrow,
  );
  expect(titles).toEqual(['Preflop', 'BTN decision', 'turn']);

  // Decision 3 leads to snapshot 1, which has solver data. Decision 4 has no entry, while 1 is
  // preflop and 2 the opponent's, so 4 alone remains.
  const analysis = {
    decisionPointIndices: [{ actionIndex: 3, snapshotIndex: 1 }],
    snapshots: [{ street: 'FLOP' }, { street: 'FLOP', hasSolverData: true }],
  };
  const decisions = [decision(1, 'preflop'), decision(2, 'flop', false), decision(3, 'flop'), decision(4, 'turn')];
  expect([...unsolvedDecisions(analysis, decisions)]).toEqual([4]);
});
