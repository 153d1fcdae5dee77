/*
 * Checks by a table of plays when a kind of mistake still counts as a habit, and which score is
 * then reported. Each row lists what was played, what was best and how many times; the score is
 * null where no habit is left.
 */
import { expect, test } from 'vitest';
import type { ReviewedDecision } from '../hands/reviewedHand';
import { stillWrongIn } from './stillWrong';

type Kind = Parameters<typeof stillWrongIn>[0];
/**
 * An all-in is stored as a bet with a flag beside it, so the code under test has to read the flag
 * to tell the two apart.
 */
const decision = (played: string, best: string) => {
  const isAllIn = (play: string) => play === 'all-in';
  const asPlay = (play: string) => (isAllIn(play) ? 'bet' : play);
  return {
    played: asPlay(played),
    best: asPlay(best),
    allIn: { played: isAllIn(played), best: isAllIn(best) },
    label: played === best ? 'correct' : 'mistake',
  } as ReviewedDecision;
};

test.each<[string, Kind, [played: string, best: string, times: number][], right: [number, number] | null]>([
  [
    'who calls every bet',
    'overcontinue',
    [
      ['call', 'fold', 8],
      ['call', 'call', 3],
    ],
    [0, 8],
  ],
  [
    'who raises instead of folding',
    'overcontinue',
    [
      ['raise', 'fold', 2],
      ['fold', 'fold', 1],
    ],
    [1, 3],
  ],
  ['one mistake, which is none yet', 'overcontinue', [['call', 'fold', 1]], null],
  [
    'who folds three times of four',
    'overcontinue',
    [
      ['call', 'fold', 2],
      ['fold', 'fold', 6],
    ],
    null,
  ],
  [
    'who raises instead of calling, which is no fold',
    'overfold',
    [
      ['fold', 'call', 2],
      ['raise', 'call', 1],
    ],
    [1, 3],
  ],
  ['another mistake', 'overraise', [['fold', 'call', 8]], null],
  [
    'who has bet nothing',
    'missed_aggression',
    [
      ['check', 'bet', 3],
      ['bet', 'check', 1],
    ],
    [0, 3],
  ],
  [
    'who moves in where a small bet is right',
    'overshove',
    [
      ['all-in', 'bet', 2],
      ['bet', 'bet', 1],
      ['all-in', 'all-in', 4],
    ],
    [1, 3],
  ],
])('%s', (_name, kind, played, right) => {
  // In the row with six right folds, two wrong calls of eight stay below a third, 8 / 3 = 2.67, so
  // nothing is reported.
  const decisions = played.flatMap(([play, best, times]) => Array(times).fill(decision(play, best)));
  expect(stillWrongIn(kind, decisions)).toEqual(right ? { right: right[0], asked: right[1] } : undefined);
});
