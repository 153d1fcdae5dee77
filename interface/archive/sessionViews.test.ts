/*
 * Checks the archive's view functions on plain data, without rendering anything. Small fixtures
 * build a session or sitting group with changeable columns, and the tests pass it on with one
 * fixed moment, one buy-in and a map of tournament ends. Those maps are keyed by the fixture's id
 * 7, so a changed id would lose its price and its end. The later tests leave the groups aside and
 * check date ranges, hours, ages and bar heights directly.
 */
import { expect, test } from 'vitest';
import type { TournamentEnd } from '../../bridge/requests';
import type { SessionRow, SittingRow } from '../../bridge/rows';
import { formatDateRange } from '../sessions/sessionLabels';
import type { TournamentEnds } from '../sessions/tournamentEnds';
import { formatTimeAgo, playedHours } from './recentForm/recentForm.view';
import { scaleResultBars } from './recentForm/resultBars.view';
import { groupOfSession, groupOfSitting } from './sessionGroups';
import { sessionSummaryView } from './summary/sessionSummary.view';
import { sessionRowView } from './table/sessionRow.view';

/**
 * Months count from zero, so this is noon on 31 March 2026 by the local clock. Rows of 2026 show
 * no year beside it, while June 2025 does.
 */
const NOW_MS = new Date(2026, 2, 31, 12).getTime();
const BUY_INS = new Map([[7, '$11']]);
/**
 * The id is present with null, which is not the same as the empty map that the first case of the
 * tournament ends test uses.
 */
const UNKNOWN: TournamentEnds = new Map([[7, null]]);
/** A moment of the local clock, as it is stored. */
const at = (month: number, day: number, hours = 20, minutes = 0) =>
  new Date(2026, month - 1, day, hours, minutes).toISOString();

/**
 * The changes are spread last, so they win over the base row of 200 hands from 9:05 PM to 11 PM.
 * Columns that are not listed are undefined, not null, and the cast hides that from the compiler.
 */
const session = (changes: Partial<SessionRow>) =>
  groupOfSession({
    id: 7,
    title: 'Vega',
    room: 'pokerstars',
    game_type: 'cashgame',
    stakes: '0.25/0.5',
    hand_count: 200,
    watched_count: 0,
    hero_win_loss_bb: 0,
    vpip_pct: 0,
    pfr_pct: 18.04,
    session_start: at(2, 3, 21, 5),
    session_end: at(2, 3, 23),
    is_collection: 0,
    collection_stakes: null,
    ...changes,
  } as SessionRow);
/**
 * Only two hours long, but it crosses midnight, so it must count as two calendar days.
 */
const collection = session({
  is_collection: 1,
  collection_stakes: '0.05/0.1,0.1/0.25',
  session_start: at(2, 3, 23),
  session_end: at(2, 4, 1),
});
/** Some browsers write a narrow blank before "PM". */
const plain = (text: string | null | undefined) => text?.replaceAll('\u202f', ' ');

// The objects name only what a case is about, because toMatchObject ignores every other property
// of the row.
test.each<[string, ReturnType<typeof session>, object]>([
  [
    'nothing won is no loss',
    session({}),
    { date: 'Feb 3', year: null, result: { text: '+0.0', unit: 'BB', tone: 'good' } },
  ],
  ['last year', session({ session_start: '2025-06-03T12:00:00Z' }), { date: 'Jun 3', year: '2025' }],
  [
    'a tournament',
    session({ game_type: 'tournament' }),
    { badge: { label: 'Deep Run' }, stakes: '$11', stakesTitle: 'Buy-in' },
  ],
  ['without a title', session({ title: null, filename: '' }), { title: 'Session #7' }],
  [
    'nine digits',
    session({ hero_win_loss_bb: -123_456_789, hand_count: 123_456_789 }),
    { hands: '123.5M', result: { text: '-123.5M' } },
  ],
  [
    'several stakes kept together',
    collection,
    { date: 'Feb 3 – 4', stakes: 'Mixed', stakesTitle: '0.05/0.1 · 0.1/0.25', details: null },
  ],
])('a row: %s', (_name, group, shown) => {
  expect(sessionRowView(group, BUY_INS, NOW_MS, UNKNOWN)).toMatchObject(shown);
});

// An undefined end leaves the map empty, while {} stands for a known entry whose place and result
// are still open. The 61.2 big blinds give way to money as soon as a net amount is there, and
// place 111 needs "th" although it ends in 1.
test.each<[string, number, Partial<TournamentEnd> | undefined, string | undefined, object]>([
  ['not before it is known', 70, undefined, undefined, { text: '', tone: 'none' }],
  ['while it is played', 40, {}, 'MTT', { text: '+61.2', unit: 'BB', tone: 'none' }],
  ['when he went broke early', 40, { isOver: true }, 'Early Exit', { text: '+61.2', tone: 'none' }],
  [
    'with its price lost',
    70,
    { place: 111, net: { amount: -55, currency: '$' } },
    '111th place',
    { text: '-$55', tone: 'bad' },
  ],
  ['with a prize', 9, { place: 1, net: { amount: 7.5, currency: '€' } }, '1st place', { text: '+€7.50', tone: 'good' }],
])('the end of a tournament is told %s', (_when, hand_count, end, badge, result) => {
  const group = session({ game_type: 'tournament', hand_count, hero_win_loss_bb: 61.2 });
  // Without an end the && yields undefined, and a Map made from undefined is empty.
  const ends: TournamentEnds = new Map(end && [[7, { place: null, net: null, isOver: false, ...end }]]);
  const row = sessionRowView(group, BUY_INS, NOW_MS, ends);
  expect(row.badge?.label).toBe(badge);
  expect(row.result).toMatchObject(result);
});

test('a sitting tells when it was played, a single minute only once', () => {
  const sitting = { table_count: 2, session_start: at(2, 3, 21, 5), hand_count: 1, hero_win_loss_bb: 1 } as SittingRow;
  const details = (changes: Partial<SittingRow>) =>
    plain(sessionRowView(groupOfSitting({ ...sitting, ...changes }, []), BUY_INS, NOW_MS, UNKNOWN).details);
  // From 9:05 to 11:00 PM is 1h 55m, but 6,000,000 ms of activity are 100 minutes, so the length
  // comes from the active time and not from the clock.
  expect(details({ session_end: at(2, 3, 23), active_ms: 6_000_000 })).toBe('9:05 PM–11:00 PM · 1h 40m');
  expect(details({ session_end: sitting.session_start, active_ms: 0 })).toBe('9:05 PM');
});

test('a summary shows a session by its pace and a collection by its days', () => {
  const fields = (group: ReturnType<typeof session>) =>
    Object.fromEntries(sessionSummaryView(group, BUY_INS, UNKNOWN).fields.map(({ label, value }) => [label, value]));
  // 5 big blinds lost in 200 hands make -2.50 per hundred. A VPIP of 0 becomes a dash, and 18.04
  // is rounded to one decimal.
  expect(fields(session({ hero_win_loss_bb: -5 }))).toEqual({
    Date: 'Tue, Feb 3, 2026',
    Duration: '1h 55m',
    Hands: '200',
    'BB/100': '-2.50',
    VPIP: '—',
    PFR: '18.0%',
  });
  expect(fields(collection)).toMatchObject({ Dates: 'Feb 3 – 4, 2026', Spans: '2 days' });
  // No hands must give a plain zero, not the NaN of 0 / 0.
  expect(fields(session({ hand_count: 0 }))['BB/100']).toBe('0.00');
  expect(fields(session({ watched_count: 200 }))['BB/100']).toBe('—');
  // Of 200 hands 100 were watched, so the loss of 5 is spread over the other 100 only.
  expect(fields(session({ hero_win_loss_bb: -5, watched_count: 100 }))['BB/100']).toBe('-5.00');
});

// A score of 0 has to survive as a score, so a mere truthiness check would fail here. The fourth
// strength is cut off, and the empty list of improvements leaves no heading behind. With 199 hands
// uploaded out of 200, a finished analysis no longer counts.
test.each<[string, Parameters<typeof session>[0], object]>([
  ['never analysed', {}, { isAnalyzed: false, canBeAnalyzed: true, score: null }],
  ['without hands', { hand_count: 0 }, { canBeAnalyzed: false }],
  ['only watched', { watched_count: 200 }, { canBeAnalyzed: false }],
  [
    'analysed',
    { analysis_complete: 1, analysis_summary: '{"sessionScore":0,"strengths":["a","b","c","d"]}' },
    {
      isAnalyzed: true,
      canBeAnalyzed: false,
      score: { value: 0, color: 'text-bad' },
      points: [{ title: 'Strengths', texts: ['a', 'b', 'c'] }],
    },
  ],
  [
    'graded in two decisions',
    {
      analysis_complete: 1,
      analysis_summary: '{"sessionScore":95,"gradedDecisions":2,"lossBb":0.5,"strengths":["a"]}',
    },
    { score: null, tooFew: '2 decisions graded, 0.5bb given up', points: [] },
  ],
  [
    'played on since its analysis',
    { analysis_complete: 1, uploaded_hand_count: 199 },
    { isAnalyzed: false, canBeAnalyzed: true },
  ],
])('the analysis of a session: %s', (_name, changes, view) => {
  expect(sessionSummaryView(session(changes), BUY_INS, UNKNOWN)).toMatchObject(view);
});

// The year is told once, taken from the end, even where the start lies in the year before. The
// month is dropped from the end only if both dates share month and year, and a missing start gives
// no range at all.
test.each([
  [at(2, 3), at(2, 3, 23), 'Feb 3, 2026'],
  [at(1, 30), at(2, 2), 'Jan 30 – Feb 2, 2026'],
  ['2025-12-30T12:00:00Z', at(1, 2), 'Dec 30 – Jan 2, 2026'],
  ['2025-02-03T12:00:00Z', at(2, 9), 'Feb 3 – Feb 9, 2026'],
  [null, at(2, 9), null],
])('from %s to %s', (start, end, range) => {
  expect(formatDateRange(start, end, { withYear: true })).toBe(range);
});

test('tables played side by side count once, and breaks do not count', () => {
  const played = (...times: [string, string, number?][]) =>
    playedHours(
      times.map(
        ([session_start, session_end, active_ms = null]) => ({ session_start, session_end, active_ms }) as SessionRow,
      ),
    );
  const evening: [string, string][] = [
    [at(2, 3, 23, 30), at(2, 4, 0, 30)],
    [at(2, 3, 20), at(2, 3, 22)],
    [at(2, 3, 20, 30), at(2, 3, 23)],
  ];
  // Given out of order on purpose: 20:00–22:00 and 20:30–23:00 merge into three hours, and
  // 23:30–0:30 adds one.
  expect(played(...evening)).toBe(4);
  // The extra table has its own active time of 5,400,000 ms, so its 1.5 hours are added to the 4
  // although its span overlaps the others.
  expect(played(...evening, [at(2, 3, 20), at(2, 3, 23), 5_400_000])).toBe(5.5);
  expect(played([at(2, 3, 22), at(2, 3, 20)])).toBe(0);
});

// Each unit is rounded down: 34 days are 4 full weeks, and from 35 days on months are told. A
// moment in the future still reads as just now.
test.each([
  ['-5m', 'Just now'],
  ['1m 59s', 'Just now'],
  ['2m 30s', '2m ago'],
  ['23h 59m', '23h ago'],
  ['6d', '6d ago'],
  ['34d', '4w ago'],
  ['35d', '1mo ago'],
])('%s old', (age, text) => {
  const UNIT_SECONDS: Record<string, number> = { s: 1, m: 60, h: 3600, d: 86_400 };
  // parseInt stops at the unit letter, which is then looked up by itself: "1m 59s" becomes 60 + 59
  // = 119 seconds.
  const seconds = age
    .split(' ')
    .reduce((sum, part) => sum + Number.parseInt(part, 10) * UNIT_SECONDS[part.at(-1)!]!, 0);
  expect(formatTimeAgo(NOW_MS - seconds * 1000, NOW_MS)).toBe(text);
});

// Heights follow the square root of a result. For 4 and -1 the roots 2 and 1 share 90 as 60 and
// 30, and zero lies 60 from the top. A tiny win of 0.0001 is still drawn 3 high.
test.each([
  ['a win and a loss', [4, -1, 0], { zero: 60, heights: [60, 30, 0] }],
  ['only wins', [9, 0.0001], { zero: 90, heights: [90, 3] }],
  ['only losses', [-9], { zero: 0, heights: [90] }],
  ['nothing won or lost', [0], { zero: 0, heights: [0] }],
])('bars of %s', (_name, results, scaled) => {
  const bars = results.map(result => ({ result, isCounted: true }));
  expect(scaleResultBars(bars, 90)).toEqual(scaled);
});

// Results that are not counted get half the room on their side whatever their amount, so 700
// stands no higher than any other win: half of 60 is 30, half of 30 is 15. Their mere presence
// opens both sides, which moves zero to 45 beside wins alone.
test.each([
  ['beside cash games', [4, -1], { zero: 60, heights: [60, 30, 30, 15, 0] }],
  ['beside wins alone', [4], { zero: 45, heights: [45, 22.5, 22.5, 0] }],
  ['alone', [], { zero: 45, heights: [22.5, 22.5, 0] }],
])('a won and a lost tournament, and one whose end is unknown, %s', (_name, results, scaled) => {
  const cash = results.map(result => ({ result, isCounted: true }));
  const tournaments = [700, -2, 0].map(result => ({ result, isCounted: false }));
  expect(scaleResultBars([...cash, ...tournaments], 90)).toEqual(scaled);
});
