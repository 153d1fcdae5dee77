/*
 * Runs the database service against real SQLite files and checks what it stores, refuses, counts
 * and deletes. Before each test a new service is opened on a file in a folder of its own, so row
 * ids start at 1 and tests can name them outright. Hands come from generated sessions that pass
 * through the parser and `handRow`, and the expected figures are worked out from those same
 * records. Some tests open a second connection or a second service on the file, to hold a lock or
 * to play a later start of the program.
 */
import { existsSync, mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import BetterSqlite3 from 'better-sqlite3';
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import type { SessionRow } from '../../bridge/rows';
import { sumOf } from '../../figures/sums';
import type { ScriptAction } from '../../handHistory/handRecord';
import { processHands } from '../../handHistory/processHands';
import { generateSession } from '../../testing/hands/sessions';
import { createVovService } from '../analytics/vovService';
import { createDatabaseService, type DatabaseService } from './databaseService';
import { handRow } from './handRow';
import type { NewSession } from './queries/sessions';

vi.spyOn(console, 'info').mockReturnValue();
const warnings = vi.spyOn(console, 'warn').mockReturnValue();
const folder = mkdtempSync(join(tmpdir(), 'ostelvan-database-'));
afterAll(() => rmSync(folder, { recursive: true }));

let database: DatabaseService;
beforeEach(() => {
  warnings.mockClear();
  database = createDatabaseService(join(mkdtempSync(join(folder, 'a-')), 'ostelvan.db'));
  database.initialize();
});

test('nothing answers before the file is open, and everything after it is opened again', () => {
  database.close();
  expect(() => database.getSession(1)).toThrow('Database not initialized');
  expect(() => database.clearAllData()).toThrow('Database not initialized');
  // Unlike the reads above, this question has an answer while the file is closed.
  expect(database.tableExists('hands')).toBe(false);
  database.ensureReady();
  // Null now means that there is no such session; the closed service threw for the same call.
  expect(database.getSession(1)).toBeNull();
});

test('a batch of hands is stored whole or not at all', () => {
  const sessionId = addSession();
  const rows = recordsOf(1, 3).map((record, index) => handRow(record, sessionId, index));
  // The repeated row comes last, so three good inserts have gone through before the fourth fails
  // and all of them must be undone.
  expect(() => database.insertHandsBatch([...rows, rows[0]!])).toThrow('UNIQUE');
  expect(() => database.insertHandsBatch([rows[0]!, { ...rows[1]!, session_id: 99 }])).toThrow('FOREIGN KEY');
  const { room, ...withoutRoom } = rows[1]!;
  expect(() => database.insertHandsBatch([rows[0]!, withoutRoom as never])).toThrow('room');
  // One surviving row from any of the three failed batches would show here.
  expect(database.getHands()).toEqual([]);
  database.insertHandsBatch(rows);
  expect(database.getHands({ session_id: sessionId })).toMatchObject(rows);
});

test('a transaction holds the write lock from its beginning, so that no other can spoil it half-way', () => {
  // With a timeout of 0 this connection fails at once on a lock instead of waiting for it.
  const other = new BetterSqlite3(database.getDb().name, { timeout: 0 });
  database.connection.transact(() => {
    // So far the transaction has only read. Had it begun as a deferred one, it would hold no write
    // lock yet, and the other connection could begin its own.
    database.getSession(1);
    expect(() => other.exec('BEGIN IMMEDIATE')).toThrow('locked');
  });
});

test('known hands are found by room, tournament or session, in lists of any length', () => {
  const [cash, cup] = [addSession(), addSession()];
  const [row] = recordsOf(1, 1).map(record => handRow(record, cash, 0));
  // Hand number 700 occurs in two rooms on purpose, so a lookup that ignores room and session
  // cannot tell rows 1 and 2 apart.
  database.insertHandsBatch([
    { ...row!, local_id: '1', hand_id: '700', room: 'pokerstars' },
    { ...row!, local_id: '2', hand_id: '700', room: 'winamax', session_id: cup, tournament_id: '5' },
    { ...row!, local_id: '3', hand_id: '701', room: 'winamax', session_id: cup, tournament_id: '6' },
  ]);
  // More values than the 32,766 that SQLite by default lets one statement bind, so a lookup with
  // one placeholder per id would fail.
  const asked = ['', ...Array.from({ length: 40_000 }, (_, index) => String(index))];
  expect(database.getExistingHandIds([])).toEqual(new Set());
  expect(database.getExistingHandIds(asked)).toEqual(new Set(['700', '701']));
  expect(database.getExistingHandIds(asked, cash)).toEqual(new Set(['700']));
  // Session and room widen the search instead of narrowing it: the cash session gives 700, the
  // room gives 700 and 701. Were both required, nothing would be found, as the cash session has no
  // hand from that room.
  expect(database.getExistingHandIds(asked, cash, 'winamax')).toEqual(new Set(['700', '701']));
  expect(database.getExistingTournamentHandIds(asked, 'winamax', '6')).toEqual(new Set(['701']));
  expect(database.getHandsByHandIds(asked).get('701')).toBe(3);

  // The second entry finds nothing, because hand 701 lies in the other session. The first must
  // give row 1 and not row 2, which has the same hand number.
  const queue = [
    { handId: '700', sessionId: cash },
    { handId: '701', sessionId: cash },
    { handId: '701', sessionId: cup },
  ];
  expect(database.getHandsForClassification(queue).map(hand => hand.id)).toEqual([1, 3]);
});

test('a change names only columns that may change', () => {
  const sessionId = addSession();
  // A column name cannot be bound like a value, so an unknown key has to be refused before it
  // becomes part of a statement. The valid title beside it is not stored either, as the null title
  // below shows.
  expect(() => database.updateSession(sessionId, { title: 'x', 'title = 1; --': 1 } as never)).toThrow(
    'updateSession: sessions has no changeable column "title = 1; --"',
  );
  expect(() => database.updateSession(sessionId, { id: 9 })).toThrow('"id"');
  // A change without columns does nothing; an UPDATE with an empty SET list would be a syntax
  // error.
  database.updateSession(sessionId, {});
  expect(database.getSession(sessionId)).toMatchObject({ title: null });
  // Both values must come back as the same text. Read as a number, '12e5' would turn into 1200000.
  database.updateSession(sessionId, { title: "Anna's", remote_id: '12e5' });
  expect(database.getSession(sessionId)).toMatchObject({ title: "Anna's", remote_id: '12e5' });

  database.insertHand(handRow(recordsOf(1, 1)[0]!, sessionId, 0));
  const analysis = { headline: 'x', tldr: null, snapshots: null, mistakes: null, generated_at: null };
  const indices = { decision_point_indices: null, player_range_refs: null };
  expect(() => database.insertAnalysis({ hand_id: 1, hand_score: 101, ...analysis, ...indices })).toThrow('CHECK');
  database.insertAnalysis({ hand_id: 1, hand_score: 90, ...analysis, ...indices, analysis_source: '' as never });
  expect(() => database.updateAnalysis(1, { hand_id: 2 })).toThrow('"hand_id"');
  database.updateAnalysis(1, { study: '{}' });
  expect(database.getAnalysis(1)).toMatchObject({ analysis_source: 'synced', model_used: 'unknown', study: '{}' });
});

test("a room keeps what a change doesn't name", () => {
  // A room that isn't stored yet needs its display name. The later change to the same room does
  // without one and gets the same id back.
  expect(() => database.upsertRoomConfig({ room_name: 'acr' })).toThrow('display_name');
  const id = database.upsertRoomConfig({ room_name: 'acr', display_name: 'ACR', folder_path: '/h', files_found: 7 });
  const stored = { enabled: 1, auto_watch: 0, folder_path: '/h', icon_name: null, files_found: 7, hands_imported: 0 };
  expect(database.getRoomConfig(id)).toMatchObject(stored);
  expect(database.upsertRoomConfig({ room_name: 'acr', auto_watch: 1 })).toBe(id);
  expect(database.getRoomConfigs()).toMatchObject([{ ...stored, auto_watch: 1 }]);
});

test('the figures of a session equal a count of its hands', async () => {
  const sessionId = addSession();
  // With no hands stored, the refresh leaves the session's own count of 7 alone. Deleting the last
  // hand is different: `deleteHands` recounts, and the figures drop to zero.
  database.updateSessionStats(sessionId);
  expect(database.getSession(sessionId)).toMatchObject({ hand_count: 7 });

  const records = recordsOf(4, 500);
  database.insertHandsBatch(records.map((record, index) => handRow(record, sessionId, index)));
  // Cuts the JSON of the last hand short. Its other columns stay intact, so it still counts in the
  // hand count, VPIP, PFR and winnings, but not in figures that need the record itself.
  database.getDb().prepare("UPDATE hands SET raw_data = '{\"info' WHERE id = 500").run();
  database.updateSessionStats(sessionId);

  const count = (isCounted: (info: (typeof records)[0]['info']) => boolean) =>
    records.filter(({ info }) => isCounted(info)).length;
  const sum = (hands: typeof records) => sumOf(hands, ({ info }) => info.heroWinningBB);
  // Three-bets and aggression are expected from these 499 hands, the other figures from all 500.
  const readable = records.slice(0, 499);
  // Street markers carry no action of a player and are dropped along with the actions of the other
  // seats.
  const heroActions = readable.flatMap(({ actionScript, info }) =>
    actionScript.flatMap(entry => (!entry.isNewStreet && entry.playerIndex === info.heroSeatIndex ? [entry] : [])),
  );
  const isAggressive = ({ action }: ScriptAction) => action.type === 'bet' || action.type === 'raise';
  // Aggression is the share of bets and raises among all of the hero's actions on these three
  // streets, so checks, calls and folds lower it.
  const postflop = heroActions.filter(({ street }) => ['flop', 'turn', 'river'].includes(street));
  const threeBets = readable.filter(({ info }) => info.isHero3B).length;
  const chances = readable.filter(({ info }) => info.isHero3BOpp).length;
  const times = records.map(({ header }) => header.timestamp!);
  // Dividing by 5 turns a count out of 500 into a percentage: 125 hands would be 25. Three-bets
  // are measured against the chances to make one, not against all hands.
  expect(database.getSession(sessionId)).toMatchObject({
    hand_count: 500,
    vpip_hands: count(info => info.isVPIP),
    vpip_pct: count(info => info.isVPIP) / 5,
    pfr_pct: count(info => info.isPFR) / 5,
    showdown_count: count(info => info.sawShowdown),
    hero_win_loss_bb: expect.closeTo(sum(records)),
    red_line_bb: expect.closeTo(sum(records.filter(({ info }) => !info.sawShowdown))),
    three_bet_pct: expect.closeTo((threeBets / chances) * 100),
    aggression: expect.closeTo((postflop.filter(isAggressive).length / postflop.length) * 100),
    play_start: new Date(times[0]!).toISOString(),
    active_ms: times.at(-1)! - times[0]!,
  } satisfies Partial<SessionRow>);

  // The whole row is compared, so classifying the hands and counting again may not move a single
  // column.
  const known = database.getSession(sessionId);
  await createVovService(database.connection).classifyAllUnprocessed();
  database.updateSessionStats(sessionId);
  expect(database.getSession(sessionId)).toEqual(known);
});

test('deleted hands leave the figures, the facts and the statistics of their players', async () => {
  const [kept, deleted] = [storeSession(1, 60), storeSession(2, 60)];
  const vov = createVovService(database.connection);
  // This has to come before the deletes: they remove facts and note down the affected players only
  // when the fact tables exist.
  await vov.classifyAllUnprocessed();
  const read = (sql: string) => database.getDb().prepare(sql).pluck().all();

  const [first, ...others] = database.getHands({ session_id: deleted }).map(hand => hand.id);
  database.deleteHands(others);
  expect(database.getSession(deleted)).toMatchObject({ hand_count: 1 });
  database.deleteHands([first!]);
  const zeros = { hand_count: 0, hero_win_loss_bb: 0, vpip_pct: 0, aggression: 0, active_ms: 0, play_start: null };
  expect(database.getSession(deleted)).toMatchObject(zeros);
  // The facts go in the same transaction as the hands, so this is right before `finishDeletes` has
  // run. The players' statistics still have to wait for it.
  expect(vov.countClassifiedHands()).toBe(60);

  // The program ended before it could do the rest.
  const next = createDatabaseService(database.getDb().name);
  // The new service knows of the two deletes only through the notes that they left among the
  // preferences.
  next.initialize();
  await next.finishDeletes(createVovService(next.connection).forgetHands);
  next.close();
  expect(read('SELECT DISTINCT session_id FROM spot_fact_v1')).toEqual([kept]);
  // The hero played in both sessions, so 120 here would mean that the deleted hands still count.
  expect(read("SELECT total_hands FROM player_stats_v1 WHERE player_name = 'Hero'")).toEqual([60]);
  expect(read('SELECT player_name FROM player_stats_v1 ORDER BY 1')).toEqual(
    vov.getPlayersOfHands(database.getHands({ session_id: kept }).map(hand => hand.id)),
  );
  // A note is removed only after its work is done; one left here would be worked through again.
  expect(read("SELECT key FROM preferences WHERE key LIKE 'delete%'")).toEqual([]);
});

test('a deleted session takes along the file that was cut out for it, and no other', () => {
  // The `..` takes off the file name, which puts this folder beside the database file.
  const ownFolder = join(database.getDb().name, '../split-sessions');
  mkdirSync(ownFolder);
  // `join` resolves the `..`, so the third file lies beside the split folder and not in it.
  const [cutOut, players, tricky] = [join(ownFolder, 'a.txt'), join(folder, 'b.txt'), join(ownFolder, '../c.txt')];
  const ids = [cutOut, players, tricky].map(path => {
    writeFileSync(path, 'hands');
    return addSession({ file_path: path, source_file_path: '/export.txt' });
  });
  // The trigger makes the transaction fail and roll back. Files are removed only after the commit,
  // so the cut-out file must still be there for the session that stays.
  database.getDb().exec("CREATE TRIGGER no BEFORE DELETE ON sessions BEGIN SELECT RAISE(ABORT, 'refused'); END");
  expect(() => database.deleteSessions(ids)).toThrow('refused');
  expect(existsSync(cutOut)).toBe(true);

  database.getDb().exec('DROP TRIGGER no');
  database.deleteSessions(ids);
  expect([cutOut, players, tricky].map(existsSync)).toEqual([false, true, true]);
  expect(database.getSessions()).toEqual([]);
});

test('clearing all data deletes everything or says that it could not', () => {
  storeSession(1, 5);
  database.setPreference('vov_enabled', '1');
  const other = new BetterSqlite3(database.getDb().name);
  other.exec('BEGIN IMMEDIATE');
  // Shortens the wait for the lock that the other connection holds to 50 milliseconds, so that the
  // refusal comes quickly.
  database.getDb().pragma('busy_timeout = 50');
  expect(() => database.clearAllData()).toThrow('locked');
  other.exec('ROLLBACK');
  expect(database.getHands().length).toBe(5);

  // Clearing must also get by when one of the tables doesn't exist.
  database.getDb().exec('DROP TABLE vov_classification_failures');
  database.clearAllData();
  expect([database.getHands(), database.getSessions()]).toEqual([[], []]);
  expect(database.getPreference('vov_enabled')).toBe('1');
  // The session is gone, and foreign keys are still enforced on this connection after the
  // clearing.
  expect(() => database.insertHand(handRow(recordsOf(1, 1)[0]!, 1, 0))).toThrow('FOREIGN KEY');
});

const recordsOf = (seed: number, hands: number) => processHands(generateSession({ seed, hands }).text);

/**
 * The hand count of 7 has no hands behind it, which lets a test see whether a refresh has replaced
 * it. Fields passed in win over these defaults.
 */
function addSession(session: Partial<NewSession> = {}): number {
  return database.insertSession({
    local_id: `session_${Math.random()}`,
    remote_id: null,
    filename: 'a.txt',
    file_path: null,
    file_hash: null,
    title: null,
    room: 'pokerstars',
    game_type: 'cashgame',
    stakes: '0.05/0.10',
    hand_count: 7,
    vpip_hands: 0,
    hero_win_loss_bb: 0,
    vpip_pct: 0,
    pfr_pct: 0,
    three_bet_pct: 0,
    aggression: 0,
    session_start: null,
    session_end: null,
    sync_status: 'pending',
    synced_at: null,
    ...session,
  });
}

/**
 * The index restarts at 0 for each session; the `local_id` stays distinct because `handRow` builds
 * it from the session id as well.
 */
function storeSession(seed: number, hands: number): number {
  const sessionId = addSession();
  database.insertHandsBatch(recordsOf(seed, hands).map((record, index) => handRow(record, sessionId, index)));
  return sessionId;
}
