/*
 * Runs the start jobs on databases filled with generated hands. The tests spoil or leave out
 * derived data, in two of them cut the first run off with an error thrown once, and start again.
 * The stored rows must then equal those from before the damage, or those that a fresh calculation
 * gives.
 */
import { expect, test, vi } from 'vitest';
import type { HandRow } from '../../bridge/rows';
import { processHands } from '../../handHistory/processHands';
import { openLibrary } from '../../testing/analytics';
import { generateSession } from '../../testing/hands/sessions';
import { createVovService } from '../analytics/vovService';
import { createDatabaseService } from '../database/databaseService';
import { handRow } from '../database/handRow';
import { countStyle } from '../database/playingStyle';
import { runStartJobs } from './startJobs';

vi.spyOn(console, 'info').mockReturnValue();
vi.setConfig({ testTimeout: 30_000 }); // many hands, on a machine that may be busy

test('what an earlier version made of the hands becomes what this one makes of them', async () => {
  const database = createDatabaseService(':memory:');
  database.initialize();
  const db = database.getDb();
  db.exec(`
    INSERT INTO sessions (local_id, filename, room, game_type, stakes, currency) VALUES
      ('a', 'a', 'pokerstars', 'cashgame', '0.05/0.1', '$'), ('b', 'b', 'pokerstars', 'cashgame', '0.05/0.1', '$')
  `);
  for (const id of [1, 2]) {
    const records = processHands(generateSession({ seed: id, hands: 200 }).text);
    database.insertHandsBatch(records.map((record, index) => handRow(record, id, index)));
    database.addToSessionStyle(id, [countStyle(records)]);
  }
  const vov = createVovService(database.connection);
  await vov.classifyAllUnprocessed();
  for (const id of [1, 2]) database.updateSessionStats(id);
  // The order matters: the facts come first, then the session figures, then the sittings, as in
  // the jobs themselves.
  database.recomputeSittingsForSessions([1, 2]);

  const tables = ['hands', 'sessions', 'sittings', 'spot_fact_v1', 'no_action_fact_v1', 'player_stats_v1'];
  /** Sittings are named by their start: those of a wrong day take other ids. */
  const readAll = () => {
    const starts = new Map(database.getSittings().map(sitting => [sitting.id, sitting.session_start]));
    // Ids and times of writing may differ after a repair, so they are dropped, and sorting makes
    // the order of the rows irrelevant.
    return tables.map(table => {
      const rows = db.prepare(`SELECT * FROM ${table}`).all() as Record<string, unknown>[];
      return rows
        .map(({ id, created_at, updated_at, sitting_id, ...row }) =>
          JSON.stringify({ ...row, sitting: starts.get(sitting_id as number) }),
        )
        .sort();
    });
  };
  const right = readAll();

  // Every third hand is wrong in its record, its columns and its facts, also in its day.
  const hands = db.prepare('SELECT * FROM hands WHERE id % 3 = 0').all() as HandRow[];
  for (const { id, raw_data } of hands) {
    const record = JSON.parse(raw_data);
    record.info.heroWinningBB += 5;
    record.info.isHero3B = true;
    // Without a time of its own in the record, the hand takes the time that its text gives now.
    // Had the record kept one, the wrong day in the column would be left as it is.
    record.header.timestamp = null;
    const wrong = { timestamp: '2099-01-01T00:00:00.000Z', hero_winning_bb: 99, is_vpip: 1 } as const;
    database.updateHand(id, { raw_data: JSON.stringify(record), ...wrong });
  }
  // The spoiled spot facts belong to the same hands as the spoiled records, because facts are
  // compared only for hands whose columns changed. The no-action facts vanish for all hands, so
  // those of the unchanged ones are left to the backfill job.
  db.exec(`
    UPDATE spot_fact_v1 SET ts = 1, taken_action_id = 6, actor_name = actor_name || '?' WHERE hand_id % 3 = 0;
    DELETE FROM no_action_fact_v1;
    UPDATE player_stats_v1 SET total_hands = 1;
    UPDATE hands SET sitting_id = NULL WHERE session_id = 2;
    UPDATE sessions SET currency = 'play', stakes = '5/10' WHERE id = 1;
  `);
  // Carries the wrong hands into the figures of both sessions, so that these need repair too.
  for (const id of [1, 2]) database.updateSessionStats(id);

  // The first run is cut off after its first step.
  const emit = vi.fn();
  const needs = { emit, isInteractive: () => false };
  const { getHandsAfter } = database;
  // This first one passes the call on to the real function, so that the error below hits the
  // second read, when one step is already stored.
  const read = vi.spyOn(database, 'getHandsAfter').mockImplementationOnce(getHandsAfter);
  read.mockImplementationOnce(() => {
    throw new Error('cut off');
  });
  const errors = vi.spyOn(console, 'error').mockReturnValue();
  // Does not reject: each job's error is caught and logged, and the next job still runs.
  await runStartJobs(database, vov, needs);
  expect(errors).toHaveBeenCalledOnce();
  expect(emit).not.toHaveBeenCalled();
  await runStartJobs(database, vov, needs);
  // The first step took 50 of the 400 hands and stored its cursor, which leaves 350. Both sessions
  // count, since the list of rewritten sessions is stored with each step that changes hands.
  expect(emit).toHaveBeenCalledWith('hands-recomputed', expect.objectContaining({ scanned: 350, sessions: 2 }));
  expect(readAll()).toEqual(right);

  read.mockClear();
  await runStartJobs(database, vov, needs);
  // The done mark ends the job before it reads a hand.
  expect(read).not.toHaveBeenCalled();
});

// Each row gives a name, the migrations to run again, the preferences to set before that, and how
// many hands the first read must find. With the cursor at 60, the 40 of 100 hands behind it fit
// into the first step of 50.
test.each([
  ['the version before', ['054_decisions_counted.sql'], { hands_reparsed: 'v4' }, 0],
  ['an older one', ['053_aggression_after_flop.sql', '054_decisions_counted.sql'], { hands_reparsed: 'v4' }, 0],
  ['one that was still reading hands again', ['054_decisions_counted.sql'], { hands_reparse_cursor: '60' }, 40],
])('players whom %s has counted are counted anew, also after a stop', async (_, missing, preferences, scanned) => {
  const { database, vov, play } = openLibrary();
  await play({ seed: 1, hands: 100 });
  const db = database.getDb();
  const stats = db.prepare(
    'SELECT player_name, vpip_pct, bets_and_raises, aggression_factor FROM player_stats_v1 ORDER BY 1',
  );
  const right = stats.all();
  db.exec('UPDATE player_stats_v1 SET vpip_pct = 10, bets_and_raises = 5');
  // A migration whose name is gone from this table runs again at the `initialize` below.
  for (const name of missing) db.prepare('DELETE FROM _migrations WHERE name = ?').run(name);
  for (const [key, value] of Object.entries(preferences)) database.setPreference(key, value);
  database.initialize();

  const emit = vi.fn();
  const start = () => runStartJobs(database, vov, { emit, isInteractive: () => false });
  vi.spyOn(console, 'error').mockReturnValue();
  const read = vi.spyOn(database, 'getHandsAfter');
  // Fails when the player statistics of the step are already rebuilt. The done mark is set only
  // after all players, so the next start has to rebuild them again.
  vi.spyOn(vov, 'rebuildHeroVillainStats').mockImplementationOnce(() => {
    throw new Error('cut off');
  });
  await start();
  expect(read.mock.results[0]!.value.length).toBe(scanned);
  expect(emit).not.toHaveBeenCalled();
  await start();
  // Every player is counted anew, not just those of rewritten hands.
  expect(emit).toHaveBeenCalledWith('hands-recomputed', expect.objectContaining({ players: right.length }));
  expect(stats.all()).toEqual(right);
});

test('hands that an interrupted import has left without facts get them', async () => {
  const database = createDatabaseService(':memory:');
  database.initialize();
  const db = database.getDb();
  db.exec(`
    INSERT INTO sessions (local_id, filename, room, game_type, stakes, currency)
    VALUES ('a', 'a', 'pokerstars', 'cashgame', '0.05/0.1', '$')
  `);
  const records = processHands(generateSession({ seed: 1, hands: 100 }).text);
  database.insertHandsBatch(records.map((record, index) => handRow(record, 1, index)));
  const vov = createVovService(database.connection);
  // Only three of the 100 hands get facts, and the session gets no figures, as after an import
  // that stopped midway.
  vov.classifyStoredHands(vov.getHandsForClassification([1, 2, 3]));
  const emit = vi.fn();
  const start = () => runStartJobs(database, vov, { emit, isInteractive: () => false });

  await start(); // the player wants no analytics
  // The recompute runs in this start too, but it gives no facts to a hand that had none.
  expect(vov.countClassifiedHands()).toBe(3);
  database.setPreference('vov_enabled', '1');
  await start();
  expect(vov.getUnclassifiedHandIds()).toEqual([]);
  // 100 hands less the three that had facts already.
  expect(emit).toHaveBeenCalledWith('classification-progress', { processed: 97, total: 97, active: false });
  const stats = db.prepare('SELECT * FROM sessions');
  const [known] = stats.all();
  database.updateSessionStats(1);
  // Calculating the figures once more changes nothing, so the job must have brought them up to
  // date.
  expect(stats.all()).toEqual([known]);
});
