/*
 * Checks on which side of other players somebody falls, and what those others are taken to be when
 * he plays at tables of several sizes. The helpers make pools with a known average, so that the
 * expected sides can be worked out by hand. The later tests turn to thin data: few hands, few
 * players and few flops.
 */
import { expect, test } from 'vitest';
import type { Side } from '../findings/difference';
import {
  type JudgedStats,
  type OtherPlayer,
  type OtherPlayers,
  PLAYERS_IN_GENERAL,
  populationsOf,
  sideOfPlayer,
  toOtherPlayer,
} from './population';

/** Others who play so many of their hands, some more and some less. */
const playing = (pct: number, players = 40, hands = 500): OtherPlayer[] =>
  Array.from({ length: players }, (_, number) => {
    // The remainder spreads them evenly: for 26 they play 20, 26 and 32 %, which leaves the
    // average at about 26.
    const vpip_pct = pct + 6 * ((number % 3) - 1);
    return toOtherPlayer({ total_hands: hands, vpip_pct, vpip_opps: hands }, `player ${number}`);
  });
const measured = (tables: Partial<OtherPlayers>): OtherPlayers => ({
  ...{ headsUp: [], threeHanded: [], sixMax: [], fullRing: [] },
  ...tables,
});
const hero = (vpip_pct: number, hands: Partial<JudgedStats> = {}): JudgedStats => ({
  player_name: 'Hero',
  total_hands: 6000,
  vpip_pct,
  vpip_opps: 6000,
  ...hands,
});

// At six-max tables they play 26 % of their hands, and heads-up 68 %.
test.each<[string, JudgedStats, Partial<OtherPlayers>, Side | null]>([
  ['as they do', hero(27), { sixMax: playing(26) }, 'normal'],
  ['clearly more', hero(36), { sixMax: playing(26) }, 'high'],
  ['clearly more, and a third even more', hero(38), { sixMax: [...playing(24, 30), ...playing(46, 15)] }, 'high'],
  [
    'as they do, a sixth of it heads-up',
    hero(33, { hands_heads_up: 1000 }),
    { sixMax: playing(26), headsUp: playing(68) },
    'normal',
  ],
  [
    'as few there as elsewhere',
    hero(24, { hands_heads_up: 1000 }),
    { sixMax: playing(26), headsUp: playing(68) },
    'low',
  ],
  [
    'as they do, a sixth of it heads-up against a few',
    hero(33, { hands_heads_up: 1000 }),
    { sixMax: playing(26), headsUp: playing(68, 9) },
    'normal',
  ],
  [
    'more, a sixth of it heads-up against a few',
    hero(42, { hands_heads_up: 1000 }),
    { sixMax: playing(26), headsUp: playing(68, 9) },
    null,
  ],
  ['heads-up alone, against too few', hero(90, { hands_heads_up: 6000 }), { headsUp: playing(68, 9) }, null],
  ['heads-up alone, and clearly more', hero(90, { hands_heads_up: 6000 }), { headsUp: playing(68) }, 'high'],
  ['more than players in general', hero(36), {}, 'high'],
])('who plays %s', (_name, player, tables, side) => {
  // With 1000 of 6000 hands heads-up, the pools weigh out at 26 × 5/6 + 68 × 1/6 = 33. So 33 is
  // normal, and 24 is low although it is close to the 26 of six-max. Nine heads-up players are one
  // short of LEAST_PLAYERS, and then 42 gets no verdict.
  expect(sideOfPlayer(player, 'vpip_pct', populationsOf(measured(tables))(player))).toBe(side);
});

test('a few hands against somebody else say little about flops, which are rare everywhere', () => {
  const others = (pct: number, players: number, hands: number) =>
    Array.from({ length: players }, (_, number) =>
      toOtherPlayer({ total_hands: hands, cbet_flop_pct: pct, cbet_flop_opps: hands / 20 }, `player ${number}`),
    );
  // 120 of 6000 hands are 2 %, so the expected average is 50 × 0.98 + 90 × 0.02 = 50.8, although
  // the heads-up pool has just three players with 5 flops each.
  const populationOf = populationsOf(measured({ sixMax: others(50, 40, 1000), headsUp: others(90, 3, 100) }));
  const { stats } = populationOf({ total_hands: 6000, hands_heads_up: 120 });
  expect(stats?.cbet_flop_pct.avg).toBeCloseTo(51, 0);
});

test('who is judged is none of the others, and a single caller changes the measure little', () => {
  // She has twice the hands of the nine others together. Weighted by hands the average would be
  // 70, and counted by heads 36, but 31 is expected below.
  const anna = toOtherPlayer({ total_hands: 9000, vpip_pct: 90, vpip_opps: 9000 }, 'anna');
  // Nine and Anna make exactly the ten that a pool needs.
  const populationOf = populationsOf(measured({ sixMax: [...playing(30, 9), anna] }));
  expect(populationOf({ ...hero(50), player_name: 'anna' }).sampleSize).toBe(null); // without her there are too few
  expect(populationOf(hero(50))).toMatchObject({ sampleSize: 10, stats: { vpip_pct: { avg: expect.closeTo(31, 0) } } });
});

test('a few flops tell nothing', () => {
  const sideOfCbet = (cbet_flop_pct: number, cbet_flop_opps: number) =>
    sideOfPlayer({ total_hands: 500, cbet_flop_pct, cbet_flop_opps }, 'cbet_flop_pct', PLAYERS_IN_GENERAL);
  // The same 100 % says nothing after 4 flops and is high after 40. Plenty of flops alone don't
  // make 66 % stand out.
  expect([sideOfCbet(100, 4), sideOfCbet(100, 40), sideOfCbet(66, 4000)]).toEqual([null, 'high', 'normal']);
});
