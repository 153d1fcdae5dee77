import { expect, test } from 'vitest';
import { PREFLOP_PLACES } from '../../drills/preflopSpots';
import { shareOfDeals } from '../../study/preflop/chartReading';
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
  expect(shareOfDeals(shares)).toBeCloseTo(share, 1);
  const isClear = ([, worth]: [string, number]) => Math.abs(worth) > 0.05;
  const wrong = Object.entries(evBb)
    .filter(isClear)
    .filter(([hand, worth]) => shares[hand]! > 0.5 !== worth > 0);
  expect(wrong).toEqual([]);
});
