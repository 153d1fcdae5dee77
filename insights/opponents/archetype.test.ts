import { expect, test } from 'vitest';
import { type ArchetypeStats, classifyArchetype } from './archetype';
import { type JudgedStats, PLAYERS_IN_GENERAL } from './population';

const player = (hands: number, vpip?: number, pfr?: number, threeBet?: number, wtsd?: number, bbPer100?: number) => ({
  total_hands: hands,
  vpip_pct: vpip,
  pfr_pct: pfr,
  three_bet_pct: threeBet,
  wtsd_pct: wtsd,
  bb_per_100: bbPer100,
});

test.each<[string, ArchetypeStats & JudgedStats, string | null, string]>([
  ['too few hands', player(49, 40, 30, 13), null, 'low'],
  ['a maniac', player(50, 40, 30, 13), 'Maniac', 'low'],
  ['a maniac who seldom 3-bets', player(200, 40, 30, 12), 'Maniac', 'medium'],
  ['who plays everything, and raises as the others do', player(500, 43, 21.5, 9, 32, -7), 'Fish', 'high'],
  [
    'who then bets and bets',
    { ...player(500, 43, 21.5, 9, 32, -7), aggression_factor: 5, bets_and_raises: 500, calls: 100 },
    'Maniac',
    'high',
  ],
  ['who loses by calling', player(500, 40, 10, 2, 35, -5), 'Calling Station', 'high'],
  ['who loses and gives up', player(199, 40, 10, 2, 25, -5), 'Fish', 'low'],
  ['a long winner', player(1000, 22, 18, 7, 25, 3), 'Shark', 'high'],
  ['a short winner', player(999, 22, 18, 7, 25, 3), 'TAG', 'high'],
  ['whose 3-bets are unknown', player(999, 22, 18, undefined, 25, 3), 'TAG', 'high'],
  ['who waits for aces', player(100, 10, 8, 2), 'Rock', 'low'],
  ['who 3-bets kings too', player(100, 10, 8, 3.5), 'Nit', 'low'],
  ['who plays a little more than the tight do', player(900, 23, 19, 6), 'TAG', 'high'],
  ['who plays and raises as most others do', player(900, 25, 16, 6), 'TAG', 'high'],
  ['who raises more, and plays hardly more', player(900, 31, 25, 9), 'TAG', 'high'],
  ['who 3-bets less than the loose do', player(900, 34, 25, 6), 'LAG', 'high'],
  ['who raises seldom, and calls seldom', player(900, 20, 13, 5), null, 'low'],
  [
    'who is wild before the flop, and calls after it',
    { ...player(900, 50, 26, 9), aggression_factor: 1.2 },
    'Fish',
    'high',
  ],
  ['who plays few hands, and raises seldom', player(900, 15.5, 8, 4), 'Nit', 'high'],
  ['who calls more than he raises', player(900, 27, 9, 6), 'Calling Station', 'high'],
  ['only his VPIP is unknown', player(900, undefined, 18, 7, 25, 3), null, 'low'],
])('%s', (_name, stats, archetype, confidence) => {
  expect(classifyArchetype(stats, PLAYERS_IN_GENERAL)).toMatchObject({ archetype, confidence });
});

test('a description says nothing that his figures deny', () => {
  const described = (hands: number, vpip: number, pfr: number, bbPer100: number) =>
    classifyArchetype(player(hands, vpip, pfr, 7, 25, bbPer100), PLAYERS_IN_GENERAL).description;
  // Who wins or loses does so for sure.
  expect([described(12_000, 28, 24, 0.4), described(90_000, 28, 24, 8)]).toEqual(['', 'Skilled, aggressive winner']);
  expect([described(9000, 42, 13, 30), described(9000, 42, 13, -90)]).toEqual(['', 'Loose-passive losing player']);
  // Who raises as the others do is neither aggressive nor passive.
  expect([described(90_000, 26, 19, 8), described(9000, 42, 19, -90), described(900, 26, 19, 0)]).toEqual(['', '', '']);
});

test('who is called loose plays more hands than the others', () => {
  const archetypeWhere = (usualPct: number) => {
    const { stats, ...population } = PLAYERS_IN_GENERAL;
    const vpip_pct = { ...stats!.vpip_pct, tables: [{ usual: { pct: usualPct, spread: 5, error: 0 }, share: 1 }] };
    return classifyArchetype(player(500, 37, 10, 2, 25, -5), { ...population, stats: { ...stats!, vpip_pct } })
      .archetype;
  };
  expect([26, 36].map(archetypeWhere)).toEqual(['Fish', 'Calling Station']);
});
