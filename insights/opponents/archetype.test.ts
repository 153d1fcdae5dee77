import { expect, test } from 'vitest';
import { type ArchetypeStats, classifyArchetype } from './archetype';

const player = (hands: number, vpip?: number, pfr?: number, threeBet?: number, wtsd?: number, bbPer100?: number) => ({
  total_hands: hands,
  vpip_pct: vpip,
  pfr_pct: pfr,
  three_bet_pct: threeBet,
  wtsd_pct: wtsd,
  bb_per_100: bbPer100,
});

test.each<[string, ArchetypeStats, string | null, string]>([
  ['too few hands', player(49, 40, 30, 13), null, 'low'],
  ['a maniac', player(50, 40, 30, 13), 'Maniac', 'low'],
  ['a maniac who seldom 3-bets', player(200, 40, 30, 12), 'Maniac', 'medium'],
  ['who does so heads-up', { ...player(200, 40, 30, 13), hands_heads_up: 100 }, null, 'low'],
  ['who loses by calling', player(500, 40, 10, 2, 35, -5), 'Calling Station', 'high'],
  ['who loses and gives up', player(199, 40, 10, 2, 25, -5), 'Fish', 'low'],
  ['a long winner', player(1000, 22, 18, 7, 25, 3), 'Shark', 'high'],
  ['a short winner', player(999, 22, 18, 7, 25, 3), 'TAG', 'high'],
  ['between the labels', player(999, 22, 18, undefined, 25, 3), null, 'low'],
  ['between them, and raising less', player(999, 23, 16, 3), null, 'low'],
  ['who plays and 3-bets much', player(500, 31, 23, 9), 'LAG', 'high'],
  ['who plays much, and seldom 3-bets', player(500, 27, 20, 5), 'LAG', 'high'],
  ['who plays much, and limps', player(500, 28, 8, 2, 28), null, 'low'],
  ['who plays little, and limps', player(500, 18, 6, 2), null, 'low'],
  ['who waits for aces', player(100, 10, 8, 2), 'Rock', 'low'],
  ['who 3-bets kings too', player(100, 10, 8, 3.5), 'Nit', 'low'],
  ['only his VPIP is unknown', player(900, undefined, 18, 7, 25, 3), null, 'low'],
])('%s', (_name, stats, archetype, confidence) => {
  expect(classifyArchetype(stats)).toMatchObject({ archetype, confidence });
});

test('a fish who is ahead is not called a loser', () => {
  const described = [-5, 5].map(bbPer100 => classifyArchetype(player(500, 40, 10, 2, 25, bbPer100)).description);
  expect(described).toEqual(['Loose-passive losing player', 'Loose-passive player']);
});
