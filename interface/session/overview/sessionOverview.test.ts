/*
 * Checks the figures, texts and warnings of the overview without rendering anything. The first
 * table feeds `analyzePreflopStats` directly, and the later ones go through the shared `session`
 * with a few fields changed, together with a measure of the playing style or null. The last table
 * covers the separate label made from title, room and kind of game.
 */
import { expect, test } from 'vitest';
import type { TournamentEnds } from '../../sessions/tournamentEnds';
import type { ShownSession } from '../openSession';
import { sessionGameLabel } from '../sessionGameLabel';
import { analyzePreflopStats } from './preflopStats';
import { preflopWarnings, sessionOverviewView } from './sessionOverview.view';

// The figures sit on or near the limits. In "raises little" the gap of 7, the 3-bet of 4.5 and the
// aggression of 2.9 fall between rules and give no key. In "had few chances" a gap of exactly 10
// is not yet wide.
test.each<[string, Parameters<typeof analyzePreflopStats>[0], string[]]>([
  ['plays well', { vpip: 22, pfr: 18, threeBet: 6, aggression: 2 }, ['vpip_ok', 'gap_solid', 'tb_ok', 'agg_ok']],
  [
    'does nothing',
    { vpip: 0, pfr: 0, threeBet: 0, aggression: 0 },
    ['vpip_nitty', 'pfr_very_low', 'gap_solid', 'tb_very_low', 'agg_passive'],
  ],
  ['raises little', { vpip: 12, pfr: 5, threeBet: 4.5, aggression: 2.9 }, ['vpip_tight', 'pfr_very_low']],
  [
    'plays everything',
    { vpip: 36, pfr: 23, threeBet: 11, aggression: 3.1 },
    ['vpip_very_loose', 'pfr_high', 'gap_large', 'tb_very_high', 'agg_manic'],
  ],
  ['had few chances', { vpip: 30, pfr: 20, threeBet: null, aggression: null }, ['vpip_loose']],
])('who %s', (_name, stats, keys) => {
  // The lists are compared in order, so this also fixes the sequence of the figures.
  expect(analyzePreflopStats(stats).map(({ key }) => key)).toEqual(keys);
});

/**
 * The times are built from local parts, with month 1 for February, so the expected dates hold in
 * any time zone. From 21:00 to 1:30 makes the 4h 30m.
 */
const session: ShownSession = {
  id: 7,
  title: null,
  filename: '',
  room: 'pokerstars',
  game_type: 'cashgame',
  stakes: '0.05/0.1',
  hand_count: 1200,
  watched_count: 0,
  hero_win_loss_bb: -12.34,
  vpip_pct: 0,
  pfr_pct: 0,
  three_bet_pct: 0,
  session_start: new Date(2026, 1, 3, 21).toISOString(),
  session_end: new Date(2026, 1, 4, 1, 30).toISOString(),
  created_at: '',
  active_ms: null,
  is_collection: 0,
  collection_stakes: null,
  remote_id: null,
  uploaded_hand_count: null,
  milestones: null,
  analysis_summary: null,
  analysis_complete: 0,
};

/**
 * The entry is filed under the session's id, 7, and its place happens to be 7 too. The cash game
 * cases have the same id but show no place, since only tournaments look it up.
 */
const ENDS: TournamentEnds = new Map([[7, { place: 7, isOver: true, net: { amount: -55, currency: '$' } }]]);

// The tournament has neither a start nor a creation time, so its date is unknown and its duration
// is dropped. Its stakes are left out as well, and its result is in money in place of big blinds.
test.each<[Partial<ShownSession>, object, string[]]>([
  [
    {},
    { title: 'Session 7', result: { text: '-12.3', tone: 'bad' } },
    ['Feb 3, 2026', '4h 30m', '0.05/0.1', 'PokerStars'],
  ],
  [
    { hero_win_loss_bb: 0, hand_count: 0 },
    { result: { text: '+0.0', tone: 'good' }, volume: 'No data' },
    expect.anything(),
  ],
  [{ hand_count: 60, watched_count: 12 }, { volume: '60 hands · 12 only watched' }, expect.anything()],
  [
    { game_type: 'MTT', session_start: null, filename: 'a.txt' },
    { result: { text: '-$55', unit: null } },
    ['Unknown date', 'PokerStars', '7th place'],
  ],
  [
    { is_collection: 1, collection_stakes: '0.05/0.1,0.1/0.25' },
    { isCollection: true },
    ['Feb 3 – 4, 2026', '4h 30m', 'Mixed', 'PokerStars'],
  ],
])('the header with %o', (changes, shown, details) => {
  const view = sessionOverviewView({ ...session, ...changes }, ENDS, null);
  expect(view).toMatchObject(shown);
  expect(view.details.map(({ text }) => text)).toEqual(details);
});

// The session has a 3-bet rate of 0, and only the measure decides whether that reads "—" or "0%".
// Two players get their figures but no warnings.
test.each([
  ['no chance', 6, 0, null, ['0%', '0%', '—', '—'], ['vpip_nitty', 'pfr_very_low', 'gap_solid']],
  ['chances', 6, 3, 1.25, ['0%', '0%', '0%', '1.3'], expect.arrayContaining(['tb_very_low', 'agg_low'])],
  ['one opponent', 2, 3, 6, ['0%', '0%', '0%', '6.0'], []],
])('the figures with %s', (_name, players, threeBetChances, aggressionFactor, figures, keys) => {
  const measure = { players, threeBetChances, aggressionFactor };
  const { tiles } = sessionOverviewView(session, ENDS, measure);
  expect(tiles.map(({ figure }) => figure)).toEqual(figures);
  // One point of aggression is 20% of the bar: 1.25 fills 25%, and 6 would fill 120% without the
  // cap.
  expect(tiles.at(-1)!.barPct).toBe(Math.min(100, (aggressionFactor ?? 0) * 20));
  expect(preflopWarnings(session, measure).map(({ key }) => key)).toEqual(keys);
});

// A title wins over the rest. Without one, the label is made of the room and the kind of game, and
// with none of the three it is "Unknown".
test.each([
  ['2 tables', 'pokerstars', 'cashgame', '2 tables'],
  [null, 'pokerstars', 'MTT', 'Pokerstars Tournament'],
  [null, 'GGPoker', 'cashgame', 'Ggpoker Cash Game'],
  [null, null, null, 'Unknown'],
])('the title %j of %s and %s', (title, room, game_type, label) => {
  expect(sessionGameLabel({ title, room, game_type })).toBe(label);
});
