/*
 * Checks the session figures on bare hand records that hold only flags and a result, so no hand
 * text has to be parsed.
 */
import { expect, test } from 'vitest';
import type { HandFlags, HandRecord } from './handRecord';
import { calculateSessionStats, createEmptyStats } from './sessionStats';

const recordsOf = (hands: Partial<HandFlags>[]) => hands.map(info => ({ info }) as HandRecord);

// The 3-bet share is 1 of the 2 hands that offered the chance, not of all 4. The total is 3.5 - 12
// = -8.5, and over 4 hands that averages -2.125.
test('the figures of a session', () => {
  const records = recordsOf([
    { isVPIP: true, isPFR: true, isHero3BOpp: true, isHero3B: true, heroWinningBB: 3.5 },
    { isVPIP: true, isHero3BOpp: true, heroWinningBB: -12 },
    { heroWinningBB: 0 },
    { heroWinningBB: 0 },
  ]);
  expect(calculateSessionStats(records)).toEqual({
    handCount: 4,
    vpipHands: 2,
    pfrHands: 1,
    threeBetHands: 1,
    vpipPct: 50,
    pfrPct: 25,
    threeBetPct: 50,
    totalWinLossBB: -8.5,
    avgWinLossBB: -2.125,
    biggestWinBB: 3.5,
    biggestLossBB: -12,
  });
});

// A division 0 / 0 would give NaN, which would fail both checks: the values of the empty figures
// have to be exactly the set {0}.
test('nothing is divided by nothing', () => {
  expect(calculateSessionStats(recordsOf([{ heroWinningBB: -1 }]))).toMatchObject({ threeBetPct: 0, biggestWinBB: 0 });
  expect(new Set(Object.values(createEmptyStats()))).toEqual(new Set([0]));
});
