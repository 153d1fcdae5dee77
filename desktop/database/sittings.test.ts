/*
 * Checks how hands are grouped into sittings: where a pause cuts, which rows survive a change,
 * which sitting a session points to, and what collections and interrupted work do to the links.
 * Most tests store hands through `play`, which inserts them and then brings the session's figures
 * and its sittings up to date, and read the outcome back with `sittings`. Each test gets a new
 * database, so ids start from 1 again. The later tests look at query plans and at the order of
 * results.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { processHands } from '../../handHistory/processHands';
import { createRandom } from '../../testing/hands/random';
import { generateSession } from '../../testing/hands/sessions';
import { looksLikeCollection } from './collections';
import { createDatabaseService, type DatabaseService } from './databaseService';
import { handRow } from './handRow';
import { prepareDashboardTotals } from './queries/dashboardTotals';
import { prepareSittings } from './queries/sittings';

vi.spyOn(console, 'info').mockReturnValue();
/**
 * One parsed hand is the pattern for the stored rows; the tests change its time and, where needed,
 * its winnings.
 */
const [record] = processHands(generateSession({ seed: 1, hands: 1 }).text);

let database: DatabaseService;
beforeEach(() => {
  database = createDatabaseService(':memory:');
  database.initialize();
});

/** A file with one hand at each of these times of a day, such as "9:05". */
function play(times: string[], { sessionId = 0, room = 'pokerstars', gameType = 'cashgame' } = {}): number {
  const addSession = database.getDb().prepare(`
    INSERT INTO sessions (local_id, filename, room, game_type, stakes) VALUES (?, 'a.txt', ?, ?, '1/2')
  `);
  // Session 0 means a new one. With an existing id, `room` and `gameType` have no effect.
  const id = sessionId || Number(addSession.run(Math.random(), room, gameType).lastInsertRowid);
  // Added hands continue the numbering of the session, so they stand after those already there.
  const known = database.getHands({ session_id: id }).length;
  database.insertHandsBatch(
    times.map((time, index) => ({ ...handRow(record!, id, known + index), timestamp: at(time), hero_winning_bb: 1 })),
  );
  database.updateSessionStats(id);
  database.recomputeSittingsForSessions([id]);
  return id;
}

/**
 * "9:05" becomes 09:05 UTC on one fixed day. Other text passes unchanged, which is how a test
 * stores a time that can't be read.
 */
const at = (time: string) => (/^\d+:\d+$/.test(time) ? `2026-01-05T${time.padStart(5, '0')}:00.000Z` : time);
/**
 * Oldest first, each as its start and its number of hands, such as "10:00 2".
 */
const sittings = () =>
  database
    .getSittings()
    .map(({ session_start, hand_count }) => `${session_start!.slice(11, 16)} ${hand_count}`)
    .toReversed();

// A pause as long as the limit keeps a sitting together and one minute more cuts it: 30 and 31
// minutes, or 15 and 16 on CoinPoker. The unreadable time is skipped, and the 20 minutes between
// its neighbours count.
test.each<[room: string, times: string[], sittings: string[]]>([
  ['pokerstars', ['10:00', '10:30', '11:01'], ['10:00 2', '11:01 1']],
  ['CoinPoker', ['10:00', '10:15', '10:31'], ['10:00 2', '10:31 1']],
  ['pokerstars', ['10:00', 'yesterday', '10:20'], ['10:00 2']],
])('%s at %j: %j', (room, times, expected) => {
  play(times, { room });
  expect(sittings()).toEqual(expected);
});

test('lists without the key moments have everything else', () => {
  play(['9:00']);
  const [session] = database.getSessions();
  const [sitting] = database.getSittings();
  const moments = { milestones: '[{}]', analysis_summary: '{}' };
  database.updateSession(session!.id, moments);
  database.updateSitting(sitting!.id, moments);
  const short = { withoutMilestones: true };
  // Makes sure that the moments were stored at all; otherwise the comparisons with null below
  // would hold for empty columns too.
  expect([database.getSessions()[0]!.milestones, database.getSittings()[0]!.milestones]).toEqual(['[{}]', '[{}]']);
  expect(database.getSessions(short)).toEqual(database.getSessions().map(row => ({ ...row, milestones: null })));
  expect(database.getSittings(short)).toEqual(database.getSittings().map(row => ({ ...row, milestones: null })));
});

test('a sitting keeps its row while its first hand stays, and its analysis while the number of its hands does', () => {
  const morning = play(['9:00', '9:10']);
  const evening = play(['20:00', '20:10']);
  const [last, first] = database.getSittings();
  for (const { id } of [first!, last!]) database.updateSitting(id, { analysis_complete: 1, remote_id: `7e${id}` });

  // 20:20 joins the evening at its end. The first hand stays, so the row and its `remote_id` do;
  // the count goes from 2 to 3, so the analysis is no longer complete.
  play(['20:20'], { sessionId: evening });
  expect(database.getSitting(last!.id)).toMatchObject({
    hand_count: 3,
    analysis_complete: 0,
    remote_id: `7e${last!.id}`,
  });
  expect(database.getSitting(first!.id)).toMatchObject({ hand_count: 2, analysis_complete: 1 });

  // Both hands come shortly before an existing sitting, 15 minutes before 9:00 and 10 before
  // 20:00, and become its first hand. The old rows go, and the sessions must point to the new
  // ones.
  play(['8:45', '19:50']);
  expect(sittings()).toEqual(['08:45 3', '19:50 4']);
  expect(database.getSitting(first!.id)).toBeNull();
  const [, joined] = database.getSittings();
  expect(database.getSession(morning)).toMatchObject({ sitting_id: joined!.id });
  // A key that is no column must be refused by name. The cast only gets it past the type check.
  expect(() => database.updateSitting(joined!.id, { title: 'x', 'id = 1': 1 } as never)).toThrow('"id = 1"');
});

test('the main sitting of a session is the one with most of its hands, also when only the last one grew', () => {
  const session = play(['9:00', '9:01', '9:02', '12:00']);
  const [, morning] = database.getSittings();
  // Now three hands stand against three, and the earlier sitting stays the main one. The next hand
  // makes it four against three, and the main sitting changes.
  play(['12:01', '12:02'], { sessionId: session });
  expect(database.getSession(session)).toMatchObject({ sitting_id: morning!.id });
  play(['12:03'], { sessionId: session });
  expect(database.getSession(session)).toMatchObject({ sitting_id: database.getSittings()[0]!.id });
});

test('tournaments belong to no sitting, and a collection only until the player says otherwise', () => {
  const cup = play(['10:00'], { gameType: 'tournament' });
  // Two files at one table limit share a sitting: 10:20 lies 20 minutes after 10:00, while 11:00
  // comes 40 minutes later and starts its own.
  const [file] = [play(['10:00', '11:00']), play(['10:20'])];
  expect(sittings()).toEqual(['10:00 2', '11:00 1']);

  database.setSessionCollection(file!, true);
  expect(sittings()).toEqual(['10:20 1']);
  // The stakes of a collection come from its hands, not from the "1/2" in the row of the session.
  expect(database.getSession(file!)).toMatchObject({
    is_collection: 1,
    sitting_id: null,
    collection_stakes: '0.05/0.1',
  });
  expect(database.getSessionSittingLinks().map(link => link.session_id)).not.toContain(file);
  database.setSessionCollection(file!, false);
  expect(sittings()).toEqual(['10:00 2', '11:00 1']);
  expect(database.getSession(file!)).toMatchObject({ is_collection: 0, collection_stakes: null });

  expect(() => database.setSessionCollection(cup, true)).toThrow('Only cash sessions can be collections');
  expect(() => database.setSessionCollection(99, true)).toThrow('Session not found: 99');
});

test.each([
  [5, 8, true],
  [5, 10, false],
  [2, 8, false],
])('%d bursts of %d hands: a collection is %s', (bursts, hands, isCollection) => {
  // Each burst has a day of its own, with a minute between hands. With bursts of 8, index 17 falls
  // on the 3rd at 12:01.
  const times = Array.from({ length: bursts * hands }, (_, index) => {
    const day = 1 + Math.floor(index / hands);
    return { timestamp: new Date(Date.UTC(2026, 0, day, 12, index % hands)).toISOString() };
  });
  expect(looksLikeCollection(times)).toBe(isCollection);
});

test('hands that are linked little by little never return to a sitting that they have left', async () => {
  // One hand a minute from 0:00 to 19:59, so all 1200 belong to a single sitting.
  const day = Array.from(
    { length: 1200 },
    (_, minute) => `${Math.floor(minute / 60)}:${String(minute % 60).padStart(2, '0')}`,
  );
  const file = play(day);
  database.getDb().exec('UPDATE hands SET sitting_id = NULL');
  // Not awaited on purpose: the first slice of 500 hands is linked before the call returns, and
  // the session becomes a collection while 700 still wait. The remaining slices must notice that
  // and link none.
  const linking = database.recomputeSittingsForSessionsInSlices([file]);
  expect(linkedHands()).toBe(500);
  database.setSessionCollection(file, true);
  await linking;
  expect(linkedHands()).toBe(0);
});

test('hands that are stored with their sittings are in the right ones, also when an import was cut off', async () => {
  const random = createRandom(1);
  const db = database.getDb();
  const addSession = db.prepare(
    "INSERT INTO sessions (local_id, filename, room, game_type, stakes) VALUES (random(), 'a', 'a', 'cashgame', ?)",
  );
  // Each value of `stakes` forms a group of its own, so the rounds can't disturb one another.
  for (let stakes = 0; stakes < 50; stakes++) {
    const sessions = [1, 2, 3, 4].map(() => Number(addSession.run(stakes).lastInsertRowid));
    for (let step = 0; step < 12; step++) {
      const id = random.pick(sessions);
      const start = random.below(1200);
      // Pauses of 10, 15 and 25 minutes keep these four hands in one sitting. Their random start
      // may join them to earlier hands, or close the gap between two sittings.
      const times = [0, 10, 25, 50].map(minute => new Date(Date.UTC(2026, 0, 5, 0, start + minute)).toISOString());
      const hands = times.map((timestamp, index) => ({ ...handRow(record!, id, step * 4 + index), timestamp }));
      // The sittings are reserved before the hands exist, so that each hand can be stored with its
      // link.
      const sittings = database.reserveSittings(id, hands);
      database.insertHandsBatch(hands.map(hand => ({ ...hand, sitting_id: sittings.get(hand.timestamp) })));
      // About half of the imports stop here, with hands stored but figures and sittings not yet
      // brought up to date.
      if (random.below(2) === 0) continue;
      database.updateSessionStats(id);
      database.recomputeSittingsForSessions([id]);
    }
  }
  await database.recomputeSittingsForSessionsInSlices(database.getSessionsWithLooseHands());
  expect(database.getSessionsWithLooseHands()).toEqual([]);

  const read = db.prepare(`
    SELECT stakes, session_start, session_end, hand_count, table_count, hands.id
    FROM hands JOIN sittings ON sittings.id = sitting_id ORDER BY hands.id
  `);
  const hands = read.all();
  // Everything is built anew from the bare hands. The query leaves out the ids of sittings, since
  // new rows may get other ones; their figures must agree for each hand.
  db.exec('UPDATE hands SET sitting_id = NULL; DELETE FROM sittings');
  database.recomputeAllSittings();
  expect(hands).toEqual(read.all());
});

/**
 * `COUNT` of a column passes over null, so this gives the hands that have a sitting.
 */
const linkedHands = () => database.getDb().prepare('SELECT COUNT(sitting_id) FROM hands').pluck().get();

test('sittings and totals are read from indexes, and a record only where it alone knows', () => {
  const { connection } = database;
  const statements: string[] = [];
  // Passes statements on to the real connection and keeps their text, so the plans below are those
  // of the queries in use.
  const watched = {
    ...connection,
    prepare: (sql: string) => {
      statements.push(sql);
      return connection.prepare(sql);
    },
  } as typeof connection;
  prepareDashboardTotals(watched);
  prepareSittings(watched);

  const steps = statements
    .filter(sql => sql.includes('INDEXED BY'))
    .map(sql => connection.getDb().prepare(`EXPLAIN QUERY PLAN ${sql.replace(/@\w+|\?/g, 'NULL')}`))
    .flatMap(plan => (plan.all() as { detail: string }[]).map(step => step.detail))
    .filter(step => / hands\b/.test(step));
  // Guards against filters that match nothing, which would leave little to check.
  expect(steps.length).toBeGreaterThan(8);
  // Reading the table itself, or an index that lacks a needed column, would show up as a further
  // entry.
  expect(steps.filter(step => !step.includes('COVERING'))).toEqual([
    // SQLite doesn't say so, but the big blinds come from the index too.
    'SEARCH hands USING INDEX idx_hands_loose_blinds (session_id=? AND hero_position>?)',
    'SEARCH hands USING INDEX idx_hands_session_id (session_id=?)', // the currency of a session
    'SEARCH hands USING INTEGER PRIMARY KEY (rowid=?)', // the price of a tournament
  ]);
});

test('the results of a session and of a sitting come in the order of their lists', () => {
  const sessionId = play(['10:00', '10:20', '10:10', 'once']);
  play(['9:50', '10:05', '10:15', '12:00']);
  // Winnings equal to the id tell the hands apart. Hand 3 keeps its 1, the same as hand 1, so
  // equal results must not be merged. The first sitting, in order of time, gives 5, 1, 6, 1, 7, 2.
  database.getDb().exec('UPDATE hands SET hero_winning_bb = id WHERE id <> 3');
  const [night] = database.getSittings().toReversed();
  for (const container of [{ session_id: sessionId }, { sitting_id: night!.id }]) {
    const listed = database.getListedHands({ sortBy: 'session_id' in container ? '' : 'oldest', ...container });
    expect(database.getHandResults(container)).toEqual(listed.map(hand => hand.hero_winning_bb));
  }
  expect(database.getHandResults({ session_id: sessionId })).toEqual([1, 2, 1, 4]);
});
