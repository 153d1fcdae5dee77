import { expect, test } from 'vitest';
import { PLAYERS_IN_GENERAL } from '../../../insights/opponents/population';
import type { TournamentEnds } from '../../sessions/tournamentEnds';
import type { ShownSession } from '../openSession';
import { sessionGameLabel } from '../sessionGameLabel';
import { analyzePreflopStats } from './preflopStats';
import { sessionOverviewView } from './sessionOverview.view';

test.each([
  ['plays as others do', [22, 18, 6], 1000, 6, ['vpip_ok', 'gap_solid', 'tb_ok']],
  ['plays nothing', [0, 0, 0], 1000, 6, ['vpip_nitty', 'pfr_very_low', 'gap_solid', 'tb_very_low']],
  ['raises little', [12, 5, 4.5], 1000, 6, ['vpip_tight', 'pfr_very_low']],
  ['is a little tight', [14, 9, 3], 1000, 6, ['vpip_tight', 'pfr_low', 'gap_solid', 'tb_low']],
  ['is a little loose', [34, 23, 7], 1000, 6, ['vpip_loose', 'gap_large', 'tb_ok']],
  ['plays everything', [41, 30, 13], 1000, 9, ['vpip_very_loose', 'pfr_high', 'gap_large', 'tb_very_high']],
  ['plays everything in few hands', [41, 30, 13], 50, 6, []],
  ['plays most hands against one opponent', [70, 60, 7], 1000, 2, undefined],
  ['folds too much against one opponent', [37, 30, 10], 1000, 2, undefined],
  ['hardly plays against one opponent', [11, 9, 4.5], 1000, 2, ['vpip_nitty', 'pfr_low']],
])('who %s', (_name, [vpip, pfr, threeBet], hands, players, keys) => {
  const measure = {
    players,
    threeBetChances: hands,
    postflopDecisions: hands,
    population: PLAYERS_IN_GENERAL,
  };
  const stats = { vpip: vpip!, pfr: pfr!, threeBet: threeBet! };
  expect(analyzePreflopStats(stats, hands, measure)?.map(({ key }) => key)).toEqual(keys);
});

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
  aggression: null,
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

const ENDS: TournamentEnds = new Map([[7, { place: 7, isOver: true, net: { amount: -55, currency: '$' } }]]);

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

test.each([
  ['no chance', 0, [0, 0, null, null]],
  ['chances that he let pass', 3, [0, 0, 0, 0]],
])('with %s', (_name, chances, pcts) => {
  const measure = {
    players: 6,
    threeBetChances: chances,
    postflopDecisions: chances,
    population: PLAYERS_IN_GENERAL,
  };
  expect(sessionOverviewView(session, ENDS, measure).tiles.map(({ pct }) => pct)).toEqual(pcts);
});

test.each([
  ['2 tables', 'pokerstars', 'cashgame', '2 tables'],
  [null, 'pokerstars', 'MTT', 'Pokerstars Tournament'],
  [null, 'GGPoker', 'cashgame', 'Ggpoker Cash Game'],
  [null, null, null, 'Unknown'],
])('the title %j of %s and %s', (title, room, game_type, label) => {
  expect(sessionGameLabel({ title, room, game_type })).toBe(label);
});
