/*
 * Runs the schema steps against real database files in one temporary folder and looks at what they
 * leave behind. Several tests bring a file up to date, put in rows as an earlier version would
 * have left them, delete a step's row from `_migrations` and start again, so that just this step
 * meets the old data. Others start from a file with the first tables, break a step off, or offer a
 * file that can't or mustn't be opened. The tests share the folder and the spies on the console,
 * so each needs file names of its own and must expect earlier lines in a spy.
 */
import { spawnSync } from 'node:child_process';
import { mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import BetterSqlite3, { type Database } from 'better-sqlite3';
import { afterAll, expect, test, vi } from 'vitest';
import { bootstrapMainDatabase } from './bootstrap';
import { createDatabaseService } from './databaseService';
import { NewerFileError } from './fileFailures';
import { readMigration } from './migrate';
import { BASE_COLUMNS } from './queries/schemaPatches';

/**
 * Counted from the folder and not from the list in `migrate.ts`: a step whose file is there but
 * which nobody entered in the list makes the counts below differ.
 */
const MIGRATIONS = readdirSync(join(import.meta.dirname, 'migrations')).length;
const folder = mkdtempSync(join(tmpdir(), 'ostelvan-migrate-'));
afterAll(() => rmSync(folder, { recursive: true }));
/**
 * Keeps the output quiet and also serves as evidence: each step that runs announces itself through
 * `console.info`.
 */
const log = vi.spyOn(console, 'info').mockReturnValue();

test('every road to a database ends in the same schema', () => {
  // The first road: a file that was in use and then reset. The preference is there to show that
  // the reset really emptied it.
  const reset = createDatabaseService(join(folder, 'reset.db'));
  reset.initialize();
  reset.setPreference('vov_enabled', '1');
  reset.resetDatabase();
  expect(reset.getPreference('vov_enabled')).toBeNull();

  const { database } = bootstrapMainDatabase(join(folder, 'main.db'));
  const schema = schemaOf(database!.getDb());
  expect(schema.migrations).toBe(MIGRATIONS);
  // The texts come from `schemaOf`: the declared type, then whether null is allowed, then a
  // default if there is one.
  expect(schema.columns['hands.remote_id']).toBe('TEXT null');
  expect(schema.columns['settings.value']).toBe('TEXT not null');
  expect(schema.indexes.filter(name => name.startsWith('idx_sf_')).length).toBe(20);
  expect(schemaOf(reset.getDb())).toEqual(schema);

  // Closed before the service opens the same path, so that the steps run over the service's own
  // connection alone.
  const old = createOldFile(join(folder, 'old.db'));
  old.close();
  const carriedOver = createDatabaseService(join(folder, 'old.db'));
  carriedOver.initialize();
  // The file carried over is expected to have neither of these two columns. `toEqual` would report
  // them, so they are taken out of the expectation and the rest must match exactly.
  const { 'settings.key': _key, 'settings.value': _value, ...columns } = schema.columns;
  expect(schemaOf(carriedOver.getDb())).toEqual({ ...schema, columns });

  // A second start of a file that is up to date must find nothing to do: one repeated step or one
  // column added late would leave a line here.
  log.mockClear();
  carriedOver.close();
  carriedOver.initialize();
  expect(log.mock.calls).toEqual([]);
});

test('an old file keeps what it holds, and its hands get the new columns', () => {
  const old = createOldFile(join(folder, 'filled.db'));
  old.exec(`
    INSERT INTO sessions (local_id, filename, remote_id, game_type, session_start) VALUES
      ('s1', 'cash.txt', '651234567890123456789e12', 'cashgame', '2025-10-01T10:00:00.000Z'),
      ('s2', 'cup.txt', NULL, 'tournament', NULL)
  `);
  const insert = old.prepare(`
    INSERT INTO hands (local_id, session_id, raw_data, timestamp, hero_winning_bb) VALUES (?, ?, ?, ?, ?)
  `);
  // `isPaired` is deliberately no boolean: the text 'yes' must end as 0 in `is_paired`, while the
  // real `true` of `isRainbow` becomes 1.
  const info = { isRainbow: true, isPaired: 'yes', highestCard: 'K' };
  // Both players cash out, but only the hero's name may be stored. His name holds a dot, a space
  // and brackets, which a search that took it for a pattern would get wrong.
  const cashOut = {
    info,
    playerChips: [
      { name: 'Ann', hero: false },
      { name: 'b. (old)', hero: true },
    ],
    raw: { original: 'Hand #1\nAnn cashed out the hand for $3\nb. (old): Receives Cashout ($2.10)\n' },
  };
  insert.run('h1', 1, JSON.stringify(cashOut), '2026-01-05T10:00:00.000Z', -2.5);
  // JSON that breaks off in the middle. The steps that read `raw_data` must pass over it without
  // failing, and its result still counts: -2.5 + 4 - 1 gives the 0.5 of `red_line_bb` below.
  insert.run('h2', 1, '{"info": {"isRainb', '2026-01-05T10:20:00.250Z', 4);
  insert.run('h3', 1, JSON.stringify({ info }), '2026-01-05T11:00:00.000Z', -1);
  insert.run('h4', 2, JSON.stringify({ header: { gametype: 'tournament', gameno: '812' } }), null, 0);
  insert.run('h5', 2, '', null, 0);
  old.close();

  // The session's start moves from the October date in the file to its first hand. Of the two
  // pauses, the one of 20 minutes and 250 ms counts as play; the next, of almost 40 minutes, is
  // too long and adds nothing to `active_ms`.
  const database = createDatabaseService(join(folder, 'filled.db'));
  database.initialize();
  expect(database.getSession(1)).toMatchObject({
    remote_id: null, // nobody has asked the service yet whether it knows it
    red_line_bb: 0.5,
    session_start: '2026-01-05T10:00:00.000Z',
    play_start: '2026-01-05T10:00:00.000Z',
    play_end: '2026-01-05T11:00:00.000Z',
    active_ms: 20 * 60_000 + 250,
  });
  // The id is not lost although the session shows none: it is still found here. It reads like a
  // number with an exponent, so it must come back as the same text, digit for digit.
  expect(database.getIdentifiedContainers('')).toMatchObject([{ remote_id: '651234567890123456789e12' }]);
  const hands = ['h1', 'h2', 'h3', 'h4', 'h5'].map(id => database.getHandByLocalId(id));
  const texture = { is_rainbow: 1, is_paired: 0, highest_card: 'K' };
  const nothing = { is_rainbow: 0, highest_card: null, cashout_hero: null, tournament_id: null };
  // In the order h1 to h5. The broken record and the empty one end with the same values as a hand
  // without these facts, and h4 gets its tournament from `gameno` in the header.
  expect(hands).toMatchObject([
    { ...texture, cashout_hero: 'b. (old)', raw_data: JSON.stringify(cashOut), hero_winning_bb: -2.5 },
    nothing,
    { ...texture, cashout_hero: null },
    { ...nothing, tournament_id: '812' },
    nothing,
  ]);
});

test('hands in which nothing was graded lose the score that they once got, and others keep theirs', () => {
  const database = createDatabaseService(join(folder, 'scores.db'));
  database.initialize();
  // The three cases side by side: no decision graded, two graded, and no study at all. Only a
  // count that is known to be 0 takes the score away; where the count is unknown, 80 stays.
  database.getDb().exec(`
    INSERT INTO sessions (local_id, filename) VALUES ('s', 'a.txt');
    INSERT INTO hands (local_id, session_id, raw_data) VALUES ('h1', 1, ''), ('h2', 1, ''), ('h3', 1, '');
    INSERT INTO hand_analysis (hand_id, hand_score, study, generated_at) VALUES
      (1, 100, '{"scoredDecisionCount":0}', ''), (2, 90, '{"scoredDecisionCount":2}', ''), (3, 80, NULL, '');
    DELETE FROM _migrations WHERE name = '043_ungraded_hands.sql';
  `);
  database.close();
  database.initialize();
  expect([1, 2, 3].map(id => database.getAnalysis(id)!.hand_score)).toEqual([null, 90, 80]);
  database.close();
});

test('an old review learns from its hands on how many decisions it rests', () => {
  const database = createDatabaseService(join(folder, 'reviews.db'));
  database.initialize();
  database.getDb().exec(`
    INSERT INTO sessions (local_id, filename, analysis_summary) VALUES
      ('s1', 'a.txt', '{"sessionScore":95}'), ('s2', 'b.txt', '{"sessionScore":80}'), ('s3', 'c.txt', '{broken');
    INSERT INTO hands (local_id, session_id, raw_data) VALUES ('h1', 1, ''), ('h2', 1, ''), ('h3', 2, ''), ('h4', 3, '');
    INSERT INTO hand_analysis (hand_id, mistakes, study, generated_at) VALUES
      (1, '[{"evLoss":3}]', '{"scoredDecisionCount":2,"inaccuracies":[{"evLoss":0.5}]}', ''),
      (2, NULL, '{"scoredDecisionCount":1}', ''), (3, '{}', NULL, ''), (4, '', '{"scoredDecisionCount":1}', '');
    INSERT INTO sittings (analysis_summary) VALUES ('{"sessionScore":95}');
    UPDATE hands SET sitting_id = 1 WHERE local_id = 'h2';
    DELETE FROM _migrations WHERE name = '050_graded_decisions.sql';
  `);
  database.close();
  database.initialize();
  // The first session adds up h1 and h2: 2 + 1 decisions, and a loss of 3 from the mistakes plus
  // 0.5 from the inaccuracies. The second has no hand with a count, so its review stays as it was,
  // and so does one that isn't valid JSON.
  expect([1, 2, 3].map(id => database.getSession(id)!.analysis_summary)).toEqual([
    '{"sessionScore":95,"gradedDecisions":3,"lossBb":3.5}',
    '{"sessionScore":80}',
    '{broken',
  ]);
  // The sitting holds h2 alone, so it gets 1 decision and no loss, whatever the session of the
  // same hand adds up to. The texts are compared as they are stored, hence 0.0 and not 0.
  expect(database.getDb().prepare('SELECT analysis_summary FROM sittings').pluck().all()).toEqual([
    '{"sessionScore":95,"gradedDecisions":1,"lossBb":0.0}',
  ]);
  database.close();
});

test('old reviews of tournaments no longer begin with a sum of rising blinds', () => {
  const database = createDatabaseService(join(folder, 'tournaments.db'));
  database.initialize();
  const graded = 'The solver graded 1 decision.';
  const review = (first: string) => JSON.stringify({ summary: `${first} ${graded}` });
  // The first three cover winning, losing and breaking even, with a comma in the thousands and a
  // single hand. The others must stay: a cash game, a sentence that merely resembles the pattern,
  // and a broken review.
  const reviews: [type: string, before: string, after: string][] = [
    ['MTT', review('You won 74.2bb over 46 hands.'), JSON.stringify({ summary: graded })],
    ['MTT', review('You lost 1,020bb over 1 hand.'), JSON.stringify({ summary: graded })],
    ['MTT', review('You came out even over 1,200 hands.'), JSON.stringify({ summary: graded })],
    ['Cash', review('You won 74.2bb over 46 hands.'), review('You won 74.2bb over 46 hands.')],
    ['MTT', review('You took over the table in 9 hands.'), review('You took over the table in 9 hands.')],
    ['MTT', '{broken', '{broken'],
  ];
  const insert = database.getDb().prepare(`
    INSERT INTO sessions (local_id, filename, game_type, analysis_summary) VALUES (?, '', ?, ?)
  `);
  // The table is empty before this, so the rows get the ids 1, 2, 3 and so on. The check below
  // relies on it when it reads `place + 1`.
  for (const [place, [type, before]] of reviews.entries()) insert.run(`s${place}`, type, before);
  database.getDb().exec("DELETE FROM _migrations WHERE name = '052_tournament_reviews.sql'");
  database.close();
  database.initialize();
  expect(reviews.map((_, place) => database.getSession(place + 1)!.analysis_summary)).toEqual(
    reviews.map(([, , after]) => after),
  );
  database.close();
});

test('calls before the flop leave the aggression factor, and every player is counted again', () => {
  const database = createDatabaseService(join(folder, 'aggression.db'));
  database.initialize();
  database.getDb().exec(`
    INSERT INTO player_stats_v1 (player_name, room_id, vpip_actions, pfr_actions, bets_and_raises, calls, aggression_factor)
      VALUES ('wild', 1, 50, 20, 60, 50, 1.2), ('calm', 1, 10, 10, 9, 0, NULL);
    DELETE FROM _migrations WHERE name = '053_aggression_after_flop.sql';
  `);
  // Set so that its removal can be seen: by deleting this preference, the step asks for the hands
  // to be read again.
  database.setPreference('hands_reparsed', 'v4');
  database.close();
  database.initialize();
  // For 'wild', 60 bets and raises over 50 calls made 1.2. Without the 20 raises and the 50 - 20 =
  // 30 calls before the flop, 40 over 20 remain, which is 2. 'calm' never called, so there is
  // nothing to divide by and the factor stays null.
  const factors = database.getDb().prepare('SELECT aggression_factor FROM player_stats_v1').pluck().all();
  expect([factors, database.getPreference('hands_reparsed')]).toEqual([[2, null], null]);
  database.close();
});

test('hands that the player only watched leave his rates, in old files as in new ones', () => {
  const database = createDatabaseService(join(folder, 'watched.db'));
  database.initialize();
  const figures = () => database.getSession(1)!;
  database.getDb().exec(`
    INSERT INTO sessions (local_id, filename, hand_count, vpip_pct) VALUES ('s', 'a.txt', 4, 25);
    INSERT INTO hands (local_id, session_id, raw_data, hero_position, is_vpip, is_showdown) VALUES
      ('h1', 1, '', 'BTN', 1, 1), ('h2', 1, '', 'SB', 0, 0), ('h3', 1, '', NULL, 0, 1), ('h4', 1, '', NULL, 0, 1);
    DELETE FROM _migrations WHERE name IN ('044_watched_hands.sql', '049_watched_showdowns.sql');
  `);
  database.close();
  database.initialize();
  // The two hands without a position are the watched ones. One of the two played hands was
  // entered, so 25 percent of four becomes 50 percent of two, and the showdowns of h3 and h4 don't
  // count.
  const played = { hand_count: 4, watched_count: 2, vpip_pct: 50, showdown_count: 1 };
  expect(figures()).toMatchObject(played);
  // The same figures reckoned anew from the hands. If step and recalculation disagreed, a
  // session's rates would jump at its next update.
  database.updateSessionStats(1);
  expect(figures()).toMatchObject(played);
  database.close();
});

test('a step that fails keeps no other from running, and is tried again at the next start', () => {
  const path = join(folder, 'failed.db');
  const before = new BetterSqlite3(path);
  // A view that occupies the name of the table: the steps that need the real `sittings` fail, and
  // the others have no reason to.
  before.exec('CREATE VIEW sittings AS SELECT 1 AS id');
  before.close();
  const errors = vi.spyOn(console, 'error').mockReturnValue();

  const database = createDatabaseService(path);
  database.initialize();
  expect(new Set(errors.mock.calls.map(([line]) => line))).toEqual(
    new Set([
      'Migration 023_sittings.sql failed:',
      'Migration 034_currencies.sql failed:',
      'Migration 038_remote_source.sql failed:',
      'Migration 039_due_results.sql failed:',
      'Migration 044_watched_hands.sql failed:',
      'Migration 045_confirmed_ids.sql failed:',
      'Migration 050_graded_decisions.sql failed:',
    ]),
  );
  // Exactly the seven failed steps are left unrecorded, which is what makes the next start try
  // them again. Until then the hands can already be read.
  expect(schemaOf(database.getDb()).migrations).toBe(MIGRATIONS - 7);
  expect(database.getHands()).toEqual([]);

  database.getDb().exec('DROP VIEW sittings');
  database.close();
  database.initialize();
  expect(schemaOf(database.getDb()).migrations).toBe(MIGRATIONS);
  expect(database.tableExists('sittings')).toBe(true);
});

// Each case gives the words for the test's name, the rest of a CREATE TRIGGER statement, and a
// function that starts the service on the prepared file and lets the trap end the step.
test.each<[string, string, (path: string) => void]>([
  [
    'fails half-way',
    "BEFORE UPDATE ON sittings BEGIN SELECT RAISE(ABORT, 'no'); END",
    path => {
      const errors = vi.spyOn(console, 'error').mockReturnValue();
      const database = createDatabaseService(path);
      database.initialize();
      expect(errors).toHaveBeenLastCalledWith('Migration 044_watched_hands.sql failed:', expect.any(Error));
      database.close();
    },
  ],
  [
    'is killed before it is recorded',
    'BEFORE INSERT ON _migrations BEGIN SELECT die(); END',
    path => {
      // This runs in a process of its own, since the kill would otherwise take the test runner
      // with it. `die` exists only on the connection that registers it, so the connection is
      // opened before `initialize`. The trigger calls it when the step is about to be recorded:
      // its changes are made by then, but not committed.
      const script = `
        import { createDatabaseService } from './desktop/database/databaseService.ts';
        const database = createDatabaseService(${JSON.stringify(path)});
        database.connection.open();
        database.getDb().function('die', () => process.kill(process.pid, 'SIGKILL'));
        database.initialize();
      `;
      const options = ['--import', './testing/typescript.mjs', '--input-type=module', '--eval', script];
      // The relative paths in the options and in the script count from the working directory, so
      // it has to be two folders above this one.
      const { signal, stderr } = spawnSync(process.execPath, options, { cwd: join(import.meta.dirname, '../..') });
      expect(signal, String(stderr)).toBe('SIGKILL');
    },
  ],
])('a step that %s has changed nothing, and the next start makes up for it', (name, trap, breakOff) => {
  const path = join(folder, `${name}.db`);
  const database = createDatabaseService(path);
  database.initialize();
  // The trap is set last, after the first start has recorded its steps, so only the repeated step
  // can run into it.
  database.getDb().exec(`
    INSERT INTO sessions (local_id, filename, hand_count, vpip_pct) VALUES ('s', 'a.txt', 2, 25);
    INSERT INTO sittings (hand_count, vpip_pct) VALUES (2, 25);
    INSERT INTO hands (local_id, session_id, sitting_id, raw_data, hero_position) VALUES
      ('h1', 1, 1, '', 'BTN'), ('h2', 1, 1, '', NULL);
    DELETE FROM _migrations WHERE name = '044_watched_hands.sql';
    CREATE TRIGGER trap ${trap};
  `);
  database.close();
  breakOff(path);

  // A separate connection, because `initialize` would repeat the step at once. This one shows what
  // the broken run left in the file, and later what the service has committed.
  const file = new BetterSqlite3(path);
  const rates = 'SELECT vpip_pct FROM sessions UNION ALL SELECT vpip_pct FROM sittings';
  const recorded = "SELECT 1 FROM _migrations WHERE name = '044_watched_hands.sql'";
  expect(file.prepare(rates).pluck().all()).toEqual([25, 25]);
  expect(file.prepare(recorded).get()).toBeUndefined();
  // Has to go before the next start: it would stop the step again, or call a function that this
  // service's connection doesn't know.
  file.exec('DROP TRIGGER trap');
  database.initialize();
  // 25 percent of two hands, one of them only watched, is 50 percent of the one played. A step
  // applied twice would show here as another number.
  expect(file.prepare(rates).pluck().all()).toEqual([50, 50]);
  expect(file.prepare(recorded).get()).toBeDefined();
  for (const open of [file, database]) open.close();
});

test('a database that cannot be opened is logged, and the start goes on', () => {
  const errors = vi.spyOn(console, 'error').mockReturnValue();
  // The spy may still hold the lines of earlier tests, and the whole list is compared below.
  errors.mockClear();
  // An ordinary file where the path needs a folder: the database can be neither opened nor created
  // there.
  writeFileSync(join(folder, 'file'), '');
  expect(bootstrapMainDatabase(join(folder, 'file', 'ostelvan.db'))).toEqual({ failure: expect.any(Error) });
  expect(errors.mock.calls.map(([line]) => line)).toEqual(['Failed to initialize database:']);
});

test('a file that a newer version has changed is refused by every process, and stays as it is', () => {
  const path = join(folder, 'newer.db');
  const newer = createDatabaseService(path);
  newer.initialize();
  newer.setPreference('hands_reparsed', 'as the newer version reads them');
  // The unknown name is what marks the file as newer. The dropped index and the odd preference are
  // differences that a start might put right, and the comparison of the bytes would show it.
  newer.getDb().exec("DROP INDEX idx_hands_by_time; INSERT INTO _migrations (name) VALUES ('900_of_tomorrow.sql')");
  newer.close();
  const bytes = readFileSync(path);

  vi.spyOn(console, 'error').mockReturnValue();
  expect(bootstrapMainDatabase(path)).toEqual({ failure: expect.any(NewerFileError) });
  const worker = createDatabaseService(path);
  // Both functions are handed over without their object, so they must work without `this`.
  for (const open of [worker.initialize, worker.ensureReady]) expect(open).toThrow(NewerFileError);
  expect(worker.isReady()).toBe(false);
  expect(readFileSync(path).equals(bytes)).toBe(true);
  // Not even a log or a copy may be left beside the file. The check goes by prefix, so no other
  // test may use names that begin with 'newer'.
  expect(readdirSync(folder).filter(name => name.startsWith('newer'))).toEqual(['newer.db']);
});

/** A file as the first version made it: the tables without the columns that later versions brought. */
function createOldFile(path: string): Database {
  const old = new BetterSqlite3(path);
  // Only the SQL is run and nothing is noted in `_migrations`, so the service later takes the
  // first step for one still to be made and runs it over the existing tables.
  old.exec(readMigration('001_initial.sql')!);
  for (const [table, column] of BASE_COLUMNS) {
    if (column !== 'study') old.exec(`ALTER TABLE ${table} DROP COLUMN ${column}`);
  }
  return old;
}

/** Without the order of the columns, which an old file can't change. */
function schemaOf(database: Database) {
  // One row a column, named like 'hands.remote_id', so that a difference between two files names
  // the table and the column at once.
  const columns = database
    .prepare(`
      SELECT t.name || '.' || c.name AS name, c.type || IIF(c."notnull", ' not null', ' null') ||
        COALESCE(' ' || c.dflt_value, '') AS type
      FROM pragma_table_list AS t, pragma_table_info(t.name) AS c
      WHERE t.schema = 'main' AND t.name NOT LIKE 'sqlite_%'
    `)
    .all() as { name: string; type: string }[];
  // Indexes that SQLite makes itself for PRIMARY KEY and UNIQUE have no SQL and are left out.
  // Sorting makes the lists comparable, whatever the order of creation.
  const indexes = "SELECT name FROM sqlite_schema WHERE type = 'index' AND sql IS NOT NULL ORDER BY name";
  return {
    columns: Object.fromEntries(columns.map(({ name, type }) => [name, type])),
    indexes: database.prepare(indexes).pluck().all() as string[],
    migrations: database.prepare('SELECT COUNT(*) FROM _migrations').pluck().get(),
  };
}
