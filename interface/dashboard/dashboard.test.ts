/*
 * Checks the pure functions behind the dashboard: the totals, the choice and look of recent
 * nights, and the drill of the day. Each test builds only the fields its function reads and casts
 * the rest away, so no database or rendering is involved.
 */
import { expect, test } from 'vitest';
import type { DashboardStats } from '../../bridge/requests';
import { defaultDrillPool } from '../../drills/concepts';
import type { NightRow } from '../sessions/nights';
import { featuredDrill } from './featureCards/featuredDrill';
import { latestNights, screenOfNight, sessionCardView } from './recentSessions.view';
import { totalsView } from './totals.view';

/**
 * The base that each case overrides. Its -61.25 BB is expected as -61.3, to one decimal.
 */
const STATS: DashboardStats = { totalHands: 1200, totalSessions: 3, totalProfitBB: -61.25, bb100: -5.1, basis: 'cash' };

test.each<[string, Partial<DashboardStats>, object]>([
  ['one currency', { totalProfitMoney: -30.6, currency: '€' }, { label: 'Profit', value: '-€30.60', note: '-61.3 BB' }],
  [
    'two currencies',
    {
      profitByCurrency: [
        { currency: '$', amount: 12 },
        { currency: '€', amount: -3.5 },
      ],
    },
    { label: 'Profit', value: '-61.3', suffix: 'BB', note: '+$12.00 · -€3.50' },
  ],
  ['tournaments alone', { basis: 'mtt' }, { label: 'MTT Profit', value: '-61.3', suffix: 'BB' }],
])('the profit in %s', (_name, changes, tile) => {
  // The third tile is the profit. `toEqual` ignores keys that are undefined, so a tile may carry
  // an undefined `suffix` or `counted` and still match.
  expect(totalsView({ ...STATS, ...changes })[2]).toEqual(tile);
});

test('results say what they count where that is less than all hands', () => {
  const counted = (changes: Partial<DashboardStats>) => totalsView({ ...STATS, ...changes }).map(tile => tile.counted);
  // 1,100 of 1,200 hands are cash, so both result tiles name their smaller base, while the counts
  // of hands and sessions stay without a note.
  expect(counted({ cashHands: 1100 })).toEqual([undefined, undefined, 'cash · 1,100 hands', 'cash · 1,100 hands']);
  expect(counted({ repeatedHands: 10 })[0]).toBe('each once · 10 repeated');
  expect(counted({ watchedHands: 1027 })[0]).toBe('1,027 more only watched');
  // When all 1,200 hands are cash there is nothing to explain, and no tile has a note.
  expect(counted({ cashHands: 1200 }).filter(Boolean)).toEqual([]);
  expect(counted({ basis: 'mtt', cashHands: 0 }).filter(Boolean)).toEqual([]);
});

test('the latest three nights are shown, and each opens where it is told', () => {
  const night = (night_key: string, fields: Partial<NightRow>) =>
    ({
      id: 1,
      night_key,
      hand_count: 10,
      session_start: null,
      created_at: '2026-03-01 00:00:00',
      ...fields,
    }) as NightRow;
  // The order is mixed on purpose. Nights 2 and 3 have no start and are placed by `created_at`,
  // while the two sittings go by their start although they were created on 1 March.
  const nights = [
    night('1-5', { night_sitting_id: 5, session_start: '2026-03-03T20:00:00Z' }),
    night('2', { id: 2, created_at: '2026-03-04 08:00:00' }),
    night('3', { id: 3 }),
    night('1-6', { night_sitting_id: 6, session_start: '2026-03-05T20:00:00Z' }),
  ];
  // By date this is 5, 4 and 3 March; night 3, of 1 March, drops out as the fourth. A night with a
  // sitting opens that sitting, any other its session.
  expect(latestNights(nights).map(screenOfNight)).toEqual(['/sitting/6', '/session/2', '/sitting/5']);
});

// The cases sit on the edges: 75 is good and 74.5 is not. A score of 100 with 4 of 9 hands graded
// stays plain, and one resting on 2 decisions is not shown as a score. A summary that cannot be
// parsed falls back to the number of hands.
test.each([
  [
    { analysis_complete: 1, analysis_summary: '{"sessionScore":75}' },
    '75',
    'good',
    /^Session score: 75\/100 — Strong play$/,
  ],
  [{ analysis_complete: 1, analysis_summary: '{"sessionScore":74.5}' }, '74.5', 'plain', /Solid with room to grow/],
  [{ analysis_complete: 1, analysis_summary: '{"sessionScore":49}' }, '49', 'caution', /Key areas to improve/],
  [
    {
      analysis_complete: 1,
      analysis_summary: '{"sessionScore":100,"gradedHands":4,"studiedHands":9,"gradedDecisions":10}',
    },
    '100',
    'plain',
    /4 of 9 hands graded$/,
  ],
  [
    { analysis_complete: 1, analysis_summary: '{"sessionScore":95,"gradedDecisions":2,"lossBb":0.5}' },
    'Analyzed',
    'dim',
    /^2 decisions graded, 0.5bb given up$/,
  ],
  [{ analysis_complete: 1, analysis_summary: '{broken' }, 'Analyzed', 'dim', /^10 hands processed$/],
] as const)('the score of %o', (analysis, text, tone, tooltip) => {
  const badge = sessionCardView({ hand_count: 10, ...analysis } as NightRow, new Map(), 0).analysis;
  expect(badge).toEqual({ text, tone, tooltip: expect.stringMatching(tooltip) });
});

// Zero is written with a plus but has no tone, and a missing result stays null instead of turning
// into 0.
test.each([
  [12.34, '+12.3', 'good'],
  [-1500, '-1.5k', 'bad'],
  [0, '+0.0', 'none'],
  [null, null, 'none'],
])('a session that brought %s', (hero_win_loss_bb, result, tone) => {
  const night = { hand_count: 10, hero_win_loss_bb } as NightRow;
  expect(sessionCardView(night, new Map(), 0)).toMatchObject({ result, tone });
});

test('the drill of the day is the same all day, and one that can be drilled', () => {
  const onDay = (time: string) => featuredDrill(new Date(time), true).concept;
  // The first and the last second of one UTC day.
  expect(onDay('2026-12-24T23:59:59Z')).toBe(onDay('2026-12-24T00:00:00Z'));
  const month = Array.from({ length: 31 }, (_, day) => onDay(`2026-12-${String(day + 1).padStart(2, '0')}T12:00:00Z`));
  const pool = defaultDrillPool('spot-trainer', new Set());
  // The days of one month are consecutive numbers, so the remainders repeat only once the whole
  // pool has had its turn.
  expect(new Set(month).size).toBe(Math.min(month.length, pool.length));
  expect(month.filter(slug => !pool.includes(slug))).toEqual([]);
});
