/*
 * Fills an in-memory database with two generated sessions of 400 hands each, then compares what
 * the hand library answers with what plain JavaScript finds in the same rows. `beforeAll` stores
 * the hands and takes the snapshot `stored`, against which filters, orders and pages are judged.
 * The tests share this one database and run from top to bottom, so a change that would mislead a
 * later test is put back by the test that made it. The last tests look at the query plans instead
 * of the rows, since a page read through the wrong index gives the same answer, only slowly.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import type { HandLibraryFilter } from '../../../bridge/requests/db';
import type { HandRow, LibraryHandRow } from '../../../bridge/rows';
import type { HandRecord } from '../../../handHistory/handRecord';
import { processHands } from '../../../handHistory/processHands';
import { createRandom } from '../../../testing/hands/random';
import { generateSession } from '../../../testing/hands/sessions';
import { createDatabaseService } from '../databaseService';
import { handRow } from '../handRow';
import { prepareHandLibrary } from './handLibrary';

vi.spyOn(console, 'info').mockReturnValue();
const database = createDatabaseService(':memory:');
let stored: HandRow[];

beforeAll(() => {
  database.initialize();
  database.getDb().exec(`
    INSERT INTO sessions (local_id, filename) VALUES ('a', 'a'), ('b', 'b');
    INSERT INTO sittings (room) VALUES ('x'), ('y');
  `);
  const random = createRandom(1);
  // An entry that is listed twice is drawn twice as often: `[0, 0, 1]` makes about one hand in
  // three a favorite.
  const oneOf = <Value>(values: Value[]) => values[random.between(0, values.length - 1)]!;
  for (const [index, room] of (['pokerstars', 'winamax'] as const).entries()) {
    // Session 1 starts on 5 January 2026 at 19:00 UTC and session 2 a day later, so the bound
    // "2026-01-06T12" of the date filters falls between the two starts.
    const startedAtMs = Date.UTC(2026, 0, 5 + index, 19);
    const { text } = generateSession({ seed: index, hands: 400, isNasty: true, room, startedAtMs });
    const rows = processHands(text).map((record, place) => handRow(record, index + 1, place));
    // Lower-case "btn" and null are mixed in because hands can name the button in several ways or
    // have no position, and the position filters must cope with all of them.
    database.insertHandsBatch(rows.map(row => ({ ...row, hero_position: oneOf([row.hero_position, 'btn', null]) })));
  }
  for (const { id } of database.getHands()) {
    // The values sit at the edges of the conditions. Four of the five notes count as none, and the
    // tag "71" contains "7" without being it.
    database.updateHand(id, {
      sitting_id: oneOf([1, 2, null]),
      is_favorite: oneOf([0, 0, 1]),
      analysis_status: oneOf(['pending', 'complete', 'error', null]),
      notes: oneOf([null, '', '{}', 'null', '{"text":"over-bets %"}']),
      tags: oneOf(['[]', '', '["Bluff"]', '["7","71"]', '["100%"]']),
    });
  }
  // Read by a plain statement, not through the library that is under test. Later comparisons need
  // these rows in ascending order of id.
  stored = database.getDb().prepare('SELECT * FROM hands').all() as HandRow[];
});

/**
 * The lower bound is excluded and the upper one included, as in the labels: a pot of exactly 10
 * belongs to "0-10bb" and not to "10-20bb". A lower bound of -1 lets 0 in, and null fits no range.
 */
const isBetween = (value: number | null, above: number, atMost: number) =>
  value !== null && value > above && value <= atMost;
const hasNotes = ({ notes }: HandRow) => notes !== null && !['', '{}', 'null'].includes(notes);
/**
 * The ranks are sorted by character code, digits first, so `ranks` must be given in that order:
 * "K" and "A" become "AK", "T" and "9" become "9T".
 */
const hasRanks = ({ hero_cards }: HandRow, ranks: string) =>
  hero_cards !== null && [hero_cards[0], hero_cards[2]].sort().join('') === ranks;
/**
 * Throws when the hero's cards are unknown, so a caller has to rule out null first, as `hasRanks`
 * does.
 */
const isSuited = ({ hero_cards }: HandRow) => hero_cards![1] === hero_cards![3];
const boardOf = ({ raw_data }: HandRow) => Object.values((JSON.parse(raw_data) as HandRecord).board ?? {});
const isButton = ({ hero_position }: HandRow) => ['BU', 'BTN', 'btn'].includes(hero_position ?? '');

// Each row pairs a filter with the same question asked in JavaScript. Unknown labels and empty
// values must ask nothing, even "constructor", which a lookup in a plain object would find. The
// tag "1__%" must find nothing: as a LIKE pattern it would match "100%", but tags are compared as
// text. With a combo given, the search for "x" is ignored.
test.each<[HandLibraryFilter, (hand: HandRow) => boolean]>([
  [{}, () => true],
  [{ session_id: 2, is_vpip: true }, hand => hand.session_id === 2 && hand.is_vpip === 1],
  [{ sitting_id: 1, is_vpip: false }, hand => hand.sitting_id === 1 && hand.is_vpip === 0],
  [{ room: 'winamax' }, hand => hand.room === 'winamax'],
  [{ analysis_status: 'error', is_favorite: true }, hand => hand.analysis_status === 'error' && hand.is_favorite === 1],
  [{ is_analyzed: true }, hand => hand.analysis_status === 'complete'],
  [{ is_analyzed: false }, hand => hand.analysis_status !== 'complete'],
  [{ has_notes: true }, hasNotes],
  [{ has_notes: false }, hand => !hasNotes(hand)],
  [{ has_tags: true }, hand => !['[]', ''].includes(hand.tags)],
  [{ has_tags: false, tags: [], room: '', result: 'all', pot_sizes: ['huge', 'constructor'] }, () => true],
  [{ tags: ['bluff', '7'] }, hand => /"Bluff"|"7"/.test(hand.tags)],
  [{ tags: ['1__%'] }, () => false],
  [{ hero_position: 'bu' }, isButton],
  [{ hero_positions: ['BTN', 'sb'] }, hand => isButton(hand) || hand.hero_position === 'SB'],
  [{ pot_type: 'SRP' }, hand => hand.pot_type === 'srp'],
  [{ pot_types: ['AIPF', '3bp'] }, hand => ['aipf', '3bp'].includes(hand.pot_type!)],
  [
    { pot_sizes: ['0-10bb', '20-50bb'] },
    hand => isBetween(hand.total_pot_bb, -1, 10) || isBetween(hand.total_pot_bb, 20, 50),
  ],
  [
    { stack_depths: ['0-20', '200+'] },
    hand => isBetween(hand.effective_stack, -1, 20) || isBetween(hand.effective_stack, 200, Infinity),
  ],
  [{ result: 'winners' }, hand => hand.hero_winning_bb! > 0],
  [{ result: 'losers' }, hand => hand.hero_winning_bb! < 0],
  [{ textures: ['paired', 'monotone'] }, hand => hand.is_paired === 1 || hand.is_monotone === 1],
  [{ highest_cards: ['A', '9'] }, hand => ['A', '9'].includes(hand.highest_card!)],
  [{ hero_combo: { rank1: 'A', rank2: 'K' } }, hand => hasRanks(hand, 'AK')],
  [
    { hero_combo: { rank1: 'K', rank2: 'A', suited: false }, search: 'x' },
    hand => hasRanks(hand, 'AK') && !isSuited(hand),
  ],
  [{ hero_combo: { rank1: '9', rank2: 'T', suited: true } }, hand => hasRanks(hand, '9T') && isSuited(hand)],
  [{ search: 'aH' }, hand => Boolean(hand.hero_cards?.includes('Ah'))],
  [{ hero_ranks: 'A' }, hand => Boolean(hand.hero_cards?.includes('A'))],
  [{ hero_ranks: 'KQ', is_suited: false }, hand => hasRanks(hand, 'KQ') && !isSuited(hand)],
  [{ is_pocket_pair: true }, hand => hand.hero_cards !== null && hand.hero_cards[0] === hand.hero_cards[2]],
  [{ is_suited: true }, hand => hand.hero_cards !== null && isSuited(hand)],
  [{ board_cards: ['Ah'], result: 'losers' }, hand => hand.hero_winning_bb! < 0 && boardOf(hand).includes('Ah')],
  [{ startDate: '2026-01-06T12' }, hand => hand.timestamp! >= '2026-01-06T12'],
  [{ endDate: '2026-01-06T12' }, hand => hand.timestamp! <= '2026-01-06T12'],
])('%j finds what a plain look at every hand finds', (filter, isWanted) => {
  const found = database.getHands(filter).map(hand => hand.id);
  // The library answers in its own order, so the ids are sorted before they are compared with the
  // snapshot.
  expect(found.sort((a, b) => a - b)).toEqual(stored.filter(isWanted).map(hand => hand.id));
});

// The last value is the direction, 1 for ascending and -1 for descending. A word that names no
// order falls back to "recent".
test.each<[string, (hand: HandRow) => unknown, 1 | -1]>([
  ['session_order', hand => hand.index_in_session, 1],
  ['oldest', hand => hand.timestamp, 1],
  ['profit', hand => hand.hero_winning_bb, -1],
  ['loss', hand => hand.hero_winning_bb, 1],
  ['stack_high', hand => hand.effective_stack, -1],
  ['stack_low', hand => hand.effective_stack, 1],
  ['recent', hand => hand.timestamp, -1],
  ['any other word', hand => hand.timestamp, -1],
])('the pages of "%s" hold every hand once, in order', (sortBy, sortedBy, direction) => {
  const pages = [0, 300, 600].flatMap(offset => database.getHands({ sortBy, limit: 300, offset }));
  expect(new Set(pages.map(hand => hand.id)).size).toBe(stored.length);
  const values = pages.map(hand => sortedBy(hand) as number);
  expect(values.every((value, index) => index === 0 || !((value - values[index - 1]!) * direction < 0))).toBe(true);
  // An offset without a limit has a path of its own: the library passes -1 as the limit, which
  // SQLite takes as no limit.
  expect(database.getHands({ sortBy, offset: 790 }).map(hand => hand.id)).toEqual(
    pages.slice(790).map(hand => hand.id),
  );
  // The limit must count the hands that are left after the board was checked, so the expected nine
  // are picked from the whole list in the same order.
  const withAce = pages.filter(hand => boardOf(hand).includes('Ah')).map(hand => hand.id);
  expect(database.getHands({ sortBy, board_cards: ['Ah'], limit: 9 }).map(hand => hand.id)).toEqual(
    withAce.slice(0, 9),
  );
});

test.each(['recent', 'oldest', 'profit', 'loss', 'stack_high', 'stack_low'])(
  'pages that begin behind the last row hold every hand of "%s" once, also while others come and go',
  sortBy => {
    // Hands without a value are the lowest: they end a descending order and begin an ascending
    // one. Paging therefore has to cross from one kind to the other. These nulls stay in the
    // database; the later tests take only ids, rooms and records from `stored`.
    database.getDb().exec(`
      UPDATE hands SET effective_stack = NULL WHERE id % 5 = 0;
      UPDATE hands SET timestamp = NULL WHERE id % 9 = 0;
    `);
    const whole = database.getHands({ sortBy, room: 'winamax' });
    const found: HandRow[] = [];
    for (;;) {
      // On the first round `found` is empty, so `after` is undefined and the page starts at the
      // first row.
      const page = database.getHands({ sortBy, room: 'winamax', limit: 70, after: found.at(-1) });
      if (page.length === 0) break;
      found.push(...page);
      const [arrived] = database.getHands({ room: 'pokerstars', limit: 1 });
      // The changed hand jumps to the far end of the result and stack orders between two pages. It
      // belongs to another room, so the expected list stays as it was, and its new room makes the
      // next round pick a different hand.
      database.updateHand(arrived!.id, { room: 'ipoker', hero_winning_bb: 9000, effective_stack: 9000 });
    }
    expect(found.map(hand => hand.id)).toEqual(whole.map(hand => hand.id));
    // The next order, and the test by score, need the rooms as they were.
    database.getDb().exec("UPDATE hands SET room = 'pokerstars' WHERE room = 'ipoker'");
  },
);

test('an order by score holds every hand once, the graded ones first', () => {
  // Scores run from 1 to 96 in steps of 5. None is 0, which would count as not graded, and with
  // only twenty different values many are equal, so the id has to decide between them: hands 7 and
  // 147 both get 56.
  const scores = new Map(stored.filter(({ id }) => id % 7 === 0).map(({ id }) => [id, 1 + ((id * 13) % 20) * 5]));
  const insert = database.getDb().prepare('INSERT INTO hand_analysis (hand_id, hand_score) VALUES (?, ?)');
  for (const [id, score] of scores) insert.run(id, score);
  for (const [sortBy, direction] of [
    ['score_high', -1],
    ['score_low', 1],
  ] as const) {
    const found: LibraryHandRow[] = [];
    for (;;) {
      const page = database.getLibraryHands({ sortBy, room: 'winamax', limit: 30, after: found.at(-1) });
      found.push(...page);
      // A page that is not full is the last one. Somewhere before it a page begins with graded
      // hands and is filled up with ungraded ones.
      if (page.length < 30) break;
    }
    const ids = stored.filter(({ room }) => room === 'winamax').map(({ id }) => id);
    expect(found.map(({ id }) => id).sort((a, b) => a - b)).toEqual(ids);
    // Hands without a score drop out here, and are expected as nulls behind the graded ones in
    // both directions.
    const graded = ids.flatMap(id => scores.get(id) ?? []).sort((a, b) => (a - b) * direction);
    expect(found.map(({ hand_score }) => hand_score)).toEqual([
      ...graded,
      ...Array(ids.length - graded.length).fill(null),
    ]);
  }
  database.getDb().exec('DELETE FROM hand_analysis');
});

test('the short form of a hand tells what its record tells, and a broken record hides no hand', () => {
  const { id, raw_data } = stored[5]!;
  const { info, header } = JSON.parse(raw_data);
  // Reads anew on each call, so it shows the changes made in between. With a session and no
  // `sortBy` the hands come in session order, which puts `stored[5]` at place 5.
  const listed = () => database.getListedHands({ session_id: 1, limit: 10 });
  expect(listed()[5]).toMatchObject({
    id,
    hero_winning: info.heroWinning,
    saw_flop: Number(info.sawFlop),
    game_type: header.gametype,
    big_blind: header.bb,
  });
  // Cut-off JSON is read as an empty record: the row stays in the list, and what comes from its
  // record is null.
  database.updateHand(id, { raw_data: '{"info":' });
  expect(listed()).toHaveLength(10);
  expect(listed()[5]).toMatchObject({ id, hero_winning: null, big_blind: null });
  database.updateHand(id, { raw_data });
});

test('what a list shows of an analysis is read without the rest of it', () => {
  const { id } = stored[5]!;
  const short = { headline: 'A fold too many', hand_score: 40, mistakes: '[{}]', study: '{"pipeline":"study-v3"}' };
  const rest = {
    tldr: null,
    snapshots: '[]',
    decision_point_indices: null,
    player_range_refs: null,
    generated_at: null,
  };
  database.insertAnalysis({ hand_id: id, ...short, ...rest });
  // The analysis is stored already in both rounds and only the status differs: it is shown for
  // "complete" alone.
  const [before, after] = ['pending', 'complete'].map(analysis_status => {
    database.updateHand(id, { analysis_status: analysis_status as 'complete' });
    return database.getListedHands({ session_id: 1, limit: 10 })[5]!.analysis;
  });
  expect([before, JSON.parse(after!)]).toEqual([null, short]);
  const inLibrary = database.getLibraryHands({ session_id: 1, limit: 10 })[5]!;
  // Headline and score are columns of their own in the library, so its short analysis leaves them
  // out.
  expect(JSON.parse(inLibrary.analysis!)).toEqual({ mistakes: short.mistakes, study: short.study });
  const plan = database.getDb().prepare(`
    EXPLAIN QUERY PLAN SELECT headline, hand_score, mistakes, study
    FROM hand_analysis INDEXED BY idx_hand_analysis_in_short WHERE hand_id = 1
  `);
  // A covering index answers without touching the table, where the large columns of the analysis
  // are.
  expect(plan.all()).toMatchObject([{ detail: expect.stringContaining('COVERING INDEX') }]);
});

test('a page is chosen from the index alone, whatever it is filtered and sorted by', () => {
  const { connection } = database;
  const statements: string[] = [];
  const library = prepareHandLibrary({
    ...connection,
    // Notes the text of each statement and passes it on, so the very SQL of the library can be
    // explained below.
    prepare: sql => {
      statements.push(sql);
      return connection.prepare(sql);
    },
  });
  // Nothing here marks a hand as worked on: `has_notes` is false, and tags and `is_analyzed` are
  // absent. The index is thus chosen by the sort order.
  const every: HandLibraryFilter = {
    room: 'x',
    analysis_status: 'x',
    is_vpip: true,
    is_favorite: true,
    has_notes: false,
    has_tags: true,
    hero_position: 'SB',
    pot_type: 'srp',
    pot_sizes: ['100+bb'],
    stack_depths: ['200+'],
    result: 'winners',
    textures: ['rainbow', 'twotone', 'monotone', 'paired', 'broadway'],
    highest_cards: ['A'],
    search: 'A',
    endDate: '2027',
  };
  for (const sortBy of ['oldest', 'profit', 'stack_high']) library.getHands({ ...every, sortBy });
  const after = { id: 1, timestamp: '2026', hero_winning_bb: 1, effective_stack: 1 };
  // "recent" runs downwards, so it takes a second statement for the hands without a time; the two
  // ascending orders take one each.
  for (const sortBy of ['recent', 'loss', 'stack_low']) library.getHands({ ...every, sortBy, after });
  library.getHands({ ...every, hero_combo: { rank1: 'A', rank2: 'K' } });
  // The rest is so rare that sorting what was found takes less than walking in order.
  const walks = statements.filter(sql => sql.includes('LIMIT')).length;
  library.getHands({ ...every, has_notes: true, tags: ['1'] });

  const pages = statements.filter(sql => sql.includes('LIMIT'));
  // Three first pages, four statements behind a row and one for the combo make 8 walks; the search
  // by notes and tags is the ninth.
  expect([walks, pages.length]).toEqual([8, 9]);
  for (const [place, sql] of pages.entries()) {
    const plan = connection.getDb().prepare(`EXPLAIN QUERY PLAN ${sql}`);
    // Explaining a statement does not run it, so null will do for each question mark, but their
    // number has to be right.
    const steps = plan.all(...Array(sql.split('?').length - 1).fill(null)) as { detail: string }[];
    const plainSteps = steps.map(step => step.detail);
    expect(plainSteps.join()).toMatch(/hands USING COVERING INDEX idx_hands_by_/);
    // The other sort is that of the page itself.
    const sorts = plainSteps.filter(step => step === 'USE TEMP B-TREE FOR ORDER BY').length;
    if (place < walks) expect(sorts).toBe(1);
  }
});
