/*
 * Checks the solved jam-or-fold ranges in two ways: against expected shares and their own values,
 * and against what the coach advises in the same spots. The solver is called directly in this
 * process, and openJams keeps its result for each place.
 */
import { expect, test } from 'vitest';
import { PREFLOP_PLACES, preflopSpots } from '../../drills/preflopSpots';
import { spotRecordOf } from '../../drills/spotHand';
import { allInSpotAt } from '../../study/allIn/allInSpot';
import { withOpenDecision } from '../../study/openDecision';
import { shareOfDeals } from '../../study/preflop/chartReading';
import { preflopAdvice } from '../../study/preflopAdvice';
import { studyWork } from '../solving/studyWork';
import { openJams } from './jams';

const jams = openJams({ solveJamOrFold: async game => studyWork.solveJamOrFold(game) });

test.each([
  ['SB', 10, 0.71],
  ['UTG', 10, 0.23],
  ['UTG', 20, 0.13],
])('the %s jams with %s big blinds what wins more than a fold', async (hero, stackBb, share) => {
  const place = PREFLOP_PLACES.find(at => at.scenario === 'SHOVE' && at.hero === hero && at.stackBb === stackBb)!;
  const { shares, evBb } = (await jams(place))!;
  // One digit allows a difference of 0.05, so 0.71 stands for anything between 0.66 and 0.76.
  expect(shareOfDeals(shares)).toBeCloseTo(share, 1);
  // Hands within 0.05bb of a fold are nearly even and may go either way, so they are not judged.
  const isClear = ([, worth]: [string, number]) => Math.abs(worth) > 0.05;
  // Collects each clear hand whose main play contradicts the sign of its value. Naming them makes
  // a failure readable.
  const wrong = Object.entries(evBb)
    .filter(isClear)
    .filter(([hand, worth]) => shares[hand]! > 0.5 !== worth > 0);
  expect(wrong).toEqual([]);
});

test.each([
  ['UTG', null, 15],
  ['BB', 'BTN', 20],
])('the coach advises what the trainer asks for: %s against %s with %sbb', async (hero, villain, stackBb) => {
  const place = PREFLOP_PLACES.find(at => at.hero === hero && at.villain === villain && at.stackBb === stackBb)!;
  const { evBb } = (await jams(place))!;
  // This second call gets the kept result, not another solve.
  const { candidates, spotWith } = preflopSpots(place, (await jams(place))!);
  const wrong = candidates.flatMap(({ combo }) => {
    const hand = withOpenDecision(spotRecordOf({ ...spotWith(combo), _id: '' }), 'preflop');
    // The open decision is the last entry of the script.
    const turn = hand.actionScript.length - 1;
    const { plays, handClass } = preflopAdvice(hand, turn, studyWork.answerAllIn(allInSpotAt(hand, turn)!))!;
    return plays.includes(evBb[handClass]! > 0 ? 'all-in' : 'fold') ? [] : `${handClass}: ${plays}`;
  });
  expect(wrong).toEqual([]);
});
