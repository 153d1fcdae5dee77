/*
 * Checks the functions behind the archive on a small fixed set of sessions: filtering, order,
 * grouping into rows, the summary's row, the question before deleting, and the totals. LISTS is
 * the common data, and ANALYZED is the same with analysis results added. The helper rows runs
 * filterSessions and then archiveRows, in the order the screen does, and keys joins the result
 * into one short string to compare.
 */
import { expect, test } from 'vitest';
import type { SessionSittingLink } from '../../bridge/requests';
import type { SessionRow, SittingRow } from '../../bridge/rows';
import type { SessionLists } from '../sessions/sessionsStore';
import { archiveRows, findGroup, importsView, totalsView } from './archive.view';
import { selectionToDelete } from './deletion.view';
import { barOfNight, recentNights, runningResultView } from './recentForm/recentForm.view';
import { filterSessions } from './sessionFilters';
import type { SessionFlags } from './sessionFlags';
import { analyzedSittings } from './sessionStatus';
import { sessionsViewState, type ViewSettings } from './sessionsViewState';

/**
 * Fixed so that the date ranges don't depend on the day of the run. Thirty days earlier is March 1
 * at 12:00, so session 1, which starts at 20:00 that day, is just inside.
 */
const NOW_MS = Date.parse('2026-03-31T12:00:00Z');

/**
 * A cash game of 100 hands that ended even, unless changes say otherwise. The cast hides the
 * columns left out here, so code under test that begins to read another one gets undefined.
 */
const session = (id: number, day: number, changes: Partial<SessionRow> = {}) =>
  ({
    id,
    title: `Night ${id}`,
    filename: `${id}.txt`,
    room: 'pokerstars',
    game_type: 'cashgame',
    stakes: '0.25/0.5',
    hand_count: 100,
    watched_count: 0,
    hero_win_loss_bb: 0,
    session_start: `2026-03-${String(day).padStart(2, '0')}T20:00:00Z`,
    ...changes,
  }) as SessionRow;
/**
 * Takes its start from session(), so a sitting and a session of the same day begin at the same
 * moment.
 */
const sitting = (id: number, day: number, table_count: number) =>
  ({ id, table_count, session_start: session(id, day).session_start }) as SittingRow;
const link = (session_id: number, sitting_id: number) => ({ session_id, sitting_id }) as SessionSittingLink;

/** One table, two tables side by side, a file of two evenings, and a tournament. */
const LISTS: SessionLists = {
  sessions: [
    session(5, 30, { game_type: 'tournament', stakes: '10/20', hero_win_loss_bb: 40, room: 'ggpoker' }),
    session(4, 20, { title: '(9) Lyra', stakes: '0.05/0.1', hero_win_loss_bb: -30, hand_count: 300 }),
    session(3, 10, { title: 'Vega 10', hero_win_loss_bb: 12 }),
    session(2, 10, { title: 'Vega 9', hero_win_loss_bb: -3 }),
    session(1, 1, { stakes: null }),
  ],
  sittings: [sitting(43, 21, 1), sitting(42, 20, 1), sitting(30, 10, 2), sitting(10, 1, 1)],
  links: [link(1, 10), link(2, 30), link(3, 30), link(4, 42), link(4, 43)],
};

/** He went broke in it, although his big blinds add up to 40. */
const ENDS = new Map([[5, { place: 7, isOver: true, net: { amount: -0.3, currency: '$' } }]]);

/** The newest is being played. Two tables were analysed together, and one session has grown since its analysis. */
const ANALYZED: SessionLists = {
  ...LISTS,
  sessions: LISTS.sessions.map(row => {
    // Session 4 has its score as a number, 3 as a string, and 2 has JSON that can't be parsed. The
    // score case expects 80 before 9, which comparing them as text would turn round, and lists
    // session 2 among those without a score.
    const analysis_summary = { 4: '{"sessionScore":9}', 3: '{"sessionScore":"80"}', 2: '{' }[row.id] ?? null;
    // Session 1 is marked complete, but 99 of its 100 hands were uploaded, so it is expected among
    // the pending ones. Sessions 2 and 3 are not complete themselves and count through sitting 30.
    const isDone = row.id === 4 || row.id === 1;
    return {
      ...row,
      analysis_summary,
      analysis_complete: isDone ? 1 : 0,
      uploaded_hand_count: row.id === 1 ? 99 : null,
      sitting_id: row.id === 2 || row.id === 3 ? 30 : null,
    };
  }),
  sittings: LISTS.sittings.map(row => ({ ...row, analysis_complete: row.id === 30 ? 1 : 0 })),
};

function rows(
  changes: Partial<ViewSettings> = {},
  flags: SessionFlags = {},
  nightKey: string | null = null,
  lists = LISTS,
) {
  // Starts from the initial state and not the current one, so a change to the store elsewhere
  // can't alter the outcome.
  const settings = { ...sessionsViewState.getInitialState(), ...changes };
  // The status case expects these two, 5 and 1, ahead of the analyzed sessions.
  const statuses = { live: new Set([5]), unanalyzed: new Set([1]), analyzedSittings: analyzedSittings(lists.sittings) };
  const counted = filterSessions(lists.sessions, settings, NOW_MS, statuses.analyzedSittings);
  return archiveRows({
    lists,
    counted,
    settings,
    flags,
    buyIns: new Map([[5, '$0.30']]),
    ends: ENDS,
    statuses,
    nightKey,
  });
}
/**
 * In the keys, g30 is the sitting 30 and s5 the session 5. Session 1 is alone in its only sitting
 * and appears as s1, while session 4 spans two sittings and appears as g43 and g42.
 */
const keys = (...args: Parameters<typeof rows>) =>
  rows(...args)
    .map(row => row.key)
    .join(' ');

// Each case has a name, the arguments of rows and the expected keys. For profit_desc the cash
// results are 12, 0, -3 and -30, and the tournament comes last despite its 40. For stakes_desc the
// tournament goes by its price of 0.30, between big blinds of 0.5 and 0.1, and not by its blinds
// of 10/20. Equal values fall back to the newest first, as with the four sessions of 100 hands.
test.each<[string, Parameters<typeof rows>, string]>([
  ['tables of one sitting share a row, evenings of one file do not', [], 's5 g43 g42 g30 s1'],
  ['the oldest first', [{ sortBy: 'date_asc' }], 's1 g30 g42 g43 s5'],
  ['any other order shows each session alone', [{ sortBy: 'hands_desc' }], 's4 s5 s3 s2 s1'],
  ['the best cash games first, whatever a tournament brought', [{ sortBy: 'profit_desc' }], 's3 s1 s2 s4 s5'],
  ['equal ones from the newest on, in both directions', [{ sortBy: 'hands_asc' }], 's5 s3 s2 s1 s4'],
  ['numbers within names by their value, signs before them ignored', [{ sortBy: 'session_asc' }], 's4 s1 s5 s2 s3'],
  ['a tournament by its price, and last what has none', [{ sortBy: 'stakes_desc' }], 's3 s2 s5 s4 s1'],
  ['what has no price is last in both directions', [{ sortBy: 'stakes_asc' }], 's4 s5 s3 s2 s1'],
  ['a room', [{ filterRoom: 'ggpoker' }], 's5'],
  ['cash games', [{ filterGameType: 'cash' }], 'g43 g42 g30 s1'],
  ['the last 30 days', [{ filterDateRange: '30d' }], 's5 g43 g42 g30 s1'],
  ['the last 7 days', [{ filterDateRange: '7d' }], 's5'],
  ['a text in any case', [{ searchQuery: 'VEGA 9' }], 'g30'],
  ['a text that only the row shows', [{ searchQuery: '2 tables' }], 'g30'],
  [
    'a mark of a sitting, or of a session in it',
    [{ filterFlag: 'tilt' }, { 'sitting-42': { tilt: true }, 2: { tilt: true } }],
    'g42 g30',
  ],
  ['a picked evening, whatever is looked for', [{ searchQuery: 'nothing' }, {}, '4-42'], 'g42'],
  [
    'analysed sessions, also those of an analysed sitting',
    [{ filterAnalyzed: 'yes' }, {}, null, ANALYZED],
    'g43 g42 g30',
  ],
  ['what waits for its analysis', [{ filterAnalyzed: 'no' }, {}, null, ANALYZED], 's5 s1'],
  ['the status', [{ sortBy: 'status_asc' }, {}, null, ANALYZED], 's5 s1 s4 s3 s2'],
  ['the score, and last what has none', [{ sortBy: 'score_desc' }, {}, null, ANALYZED], 's3 s4 s5 s2 s1'],
  ['a picked file that shares its sitting', [{}, {}, '3'], 'g30'],
])('%s', (_name, args, expected) => {
  expect(keys(...args)).toBe(expected);
});

// The rows are limited to cash games, so s5 is not among them and has to be found through LISTS.
// Asking for s2 gives g30, the row that session 2 now shares.
test.each([
  ['a session that has come into a sitting', 's2', 'g30'],
  ['a row that a filter hides', 's5', 's5'],
  ['a sitting that is gone', 'g99', undefined],
])('the summary follows %s', (_name, key, found) => {
  expect(findGroup(key, rows({ filterGameType: 'cash' }), LISTS)?.key).toBe(found);
});

// The title counts evenings or shared tables, while sessionIds names each file once: g42 and g43
// make 2 sessions but just the id 4. Deleting g42 alone removes file 4 and with it the evening
// g43, which the message must mention.
test.each<[string, string[], number[], string, RegExp | null]>([
  ['one evening of a file', ['g42'], [4], 'Delete 1 session', /cover 1 other session, which/],
  ['all evenings of a file', ['g42', 'g43'], [4], 'Delete 2 sessions', null],
  ['a file and one of its evenings', ['s4', 'g42'], [4], 'Delete 2 sessions', null],
  ['two tables played together, and another', ['g30', 's5'], [5, 2, 3], 'Delete 2 sessions', null],
])('deleting %s', (_name, selected, sessionIds, title, others) => {
  const question = selectionToDelete(new Set(selected), LISTS);
  expect(question).toMatchObject({ sessionIds, title });
  // A null in the table stays null here, so the case also fails if the sentence appears where it
  // should not.
  expect(question.message.match(/They also.*/)?.[0] ?? null).toEqual(others && expect.stringMatching(others));
});

test('every total counts the hands that were played, and says what else there is', () => {
  // The first session has 100 hands, 40 of them watched, which leaves 60 played; with the second
  // that makes 160. The running result leaves out the play money: 6 big blinds in 60 hands are 10
  // per 100.
  const counted = [
    session(1, 1, { watched_count: 40, hero_win_loss_bb: 6 }),
    session(2, 2, { currency: 'play', hero_win_loss_bb: 500 }),
  ];
  expect(importsView(counted)).toBe('2 imports · 160 hands total');
  expect(totalsView(counted, ENDS)).toBe('2 winning · 0 losing · 160 hands · 40 more only watched');
  const { volume, winRate } = runningResultView(counted, [], ENDS);
  expect([volume, winRate]).toEqual(['real money · 1 session · 60 hands · 0m', '+10.00 bb/100']);
});

test('the share of won sessions is one of those whose end is known', () => {
  const tournaments = [1, 2, 3, 4].map(id => session(id, id, { game_type: 'tournament' }));
  const watched = session(9, 9, { watched_count: 100 });
  const endOf = (amount: number) => ({ place: 1, isOver: true, net: { amount, currency: '$' } });
  // Tournaments without a given end remain in the data, so the share can be tested with some or
  // all ends unknown.
  const shareOf = (...ends: [number, ReturnType<typeof endOf>][]) =>
    runningResultView([...tournaments, watched], [], new Map(ends)).winShare;
  // One win among three known ends gives 33%; the fourth tournament does not lower it. The session
  // that was watched throughout is missing from the 4 sessions and 400 hands below.
  expect(shareOf([1, endOf(20)], [2, endOf(-5)], [3, endOf(-5)])).toBe('33% win of 3 known');
  expect(shareOf()).toBe('No end known');
  expect(runningResultView([...tournaments, watched], [], ENDS).volume).toBe('4 sessions · 400 hands · 0m');
});

test('a lost tournament is no win, and only who plays nothing else reads its big blinds', () => {
  const [tournament, ...cash] = LISTS.sessions;
  // Session 3 is the one winner. Sessions 2 and 4 lost big blinds, and the tournament counts as
  // lost by its net of -0.3. Session 1 ended at 0 and is neither.
  expect(totalsView(LISTS.sessions, ENDS)).toBe('1 winning · 3 losing · 700 hands');
  // Beside cash games the tournament changes nothing in the running result, whose 600 hands are
  // those of the four cash sessions.
  expect(runningResultView(LISTS.sessions, [], ENDS)).toEqual({
    ...runningResultView(cash, [], ENDS),
    volume: 'cash · 4 sessions · 600 hands · 0m',
  });
  // On its own the tournament does show its 40 big blinds, but isWin and the share follow the
  // money.
  expect(runningResultView([tournament!], [], ENDS)).toMatchObject({
    result: '+40.0',
    isWin: false,
    winShare: '0% win',
  });
  // Without links each session becomes a night of its own, hence five bars. The one that is not
  // counted is the tournament, labelled with its loss in money.
  const bars = recentNights({ ...LISTS, links: [] }).map(night => barOfNight(night, ENDS, NOW_MS));
  expect(bars).toHaveLength(LISTS.sessions.length);
  expect(bars.filter(({ isCounted }) => !isCounted)).toMatchObject([{ result: -0.3, text: '-$0.30' }]);
});
