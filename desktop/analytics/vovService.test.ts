/*
 * Runs the classification of hands, and the statistics made from it, on real databases, mostly in
 * memory. open gives a test its database with a service on it, store puts hands into a session of
 * their own, and readStats takes a picture of both statistics tables. Several tests let the
 * statistics grow while hands are classified, rebuild them from the facts, and expect equal
 * pictures. countStats is a second way to such numbers, counted from the generated hands without
 * the fact tables, so a mistake shared by growing and rebuilding can show too.
 */
import { copyFileSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import { processHands } from '../../handHistory/processHands';
import type { PlayedHand } from '../../testing/hands/playedHand';
import { createRandom } from '../../testing/hands/random';
import { generateSession } from '../../testing/hands/sessions';
import { createDatabaseService } from '../database/databaseService';
import { handRow } from '../database/handRow';
import { createVovService, initVovService } from './vovService';

vi.spyOn(console, 'info').mockReturnValue();
vi.setConfig({ testTimeout: 30_000 }); // thousands of hands, on a machine that may be busy

test('statistics that grew hand by hand equal those made from all facts', async () => {
  const { database, vov, store, readStats } = open();
  const random = createRandom(7);
  const hands = processHands(generateSession({ seed: 3, hands: 5000, isNasty: true }).text);
  // A portion has at least one hand, so the loop moves on, and slice cuts the last one short, so
  // next ends exactly at the number of hands.
  for (let next = 0; next < hands.length; ) {
    const portion = hands.slice(next, next + random.between(1, 900));
    store(portion);
    await vov.classifyAllUnprocessed();
    next += portion.length;
  }

  const grown = readStats();
  // Two empty tables would be equal as well, so this makes sure that there is something to
  // compare.
  expect(grown.players.length).toBeGreaterThan(20);
  vov.rebuildMaterializedStats();
  expect(readStats()).toEqual(grown);
  const someNames = database
    .getDb()
    .prepare('SELECT player_name FROM player_stats_v1 LIMIT 50')
    .pluck()
    .all() as string[];
  // Recounting some players must neither change their rows nor touch those of the others.
  vov.rebuildMaterializedStats({ affectedActors: someNames });
  expect(readStats()).toEqual(grown);
});

test('the statistics of every player equal a count of what was played', async () => {
  const { database, vov, store } = open();
  const { text, hands } = generateSession({ seed: 11, hands: 1000, isNasty: true });
  const records = processHands(text);
  store(records);
  await vov.classifyAllUnprocessed();

  // Positions are looked up by the index of the hand, so records and hands must be in the same
  // order.
  const positions = records.map(({ playerChips }) => new Map(playerChips.map(({ name, pos }) => [name, pos])));
  const counted = countStats(hands, (hand, name) => positions[hand]!.get(name)!);
  const readStats = database.getDb().prepare('SELECT * FROM player_stats_v1 WHERE player_name = ?');
  expect(counted.size).toBeGreaterThan(20);
  for (const [name, stats] of counted) expect(readStats.get(name), name).toMatchObject(stats);
});

test('a hand that cannot be classified is a failure of its own, and is tried again at the next start', async () => {
  const { database, vov, store } = open();
  store(processHands(generateSession({ seed: 5, hands: 85 }).text));
  const damage = database.getDb().prepare('UPDATE hands SET raw_data = ? WHERE id = ?');
  damage.run('{"header": {"ha', 3);
  // Readable JSON without the parts of a hand: it passes the parser and fails in the
  // classification, which is logged as an error and not as a warning.
  damage.run('{"header": {}}', 50);
  const log = [vi.spyOn(console, 'warn').mockReturnValue(), vi.spyOn(console, 'error').mockReturnValue()];

  const progress: string[] = [];
  await vov.classifyAllUnprocessed((processed, total) => progress.push(`${processed} of ${total}`));
  // Progress is told after every 40 hands and at the end. The two that fail count as processed, so
  // the bar still gets full.
  expect(progress).toEqual(['40 of 85', '80 of 85', '85 of 85']);
  expect(log.map(({ mock }) => mock.calls.map(([line]) => line))).toEqual([
    ['[VovService] Failed to parse raw_data for hand 3:'],
    ['[VovService] Classification error for hand 50:'],
  ]);
  expect(database.getDb().prepare('SELECT hand_id, error FROM vov_classification_failures').all()).toEqual([
    { hand_id: 3, error: expect.stringContaining('SyntaxError: ') },
    { hand_id: 50, error: expect.stringContaining('TypeError: ') },
  ]);
  // A failed hand is no longer among the unclassified ones, or each run would take it up again.
  expect([vov.countClassificationFailures(), vov.getUnclassifiedHandIds()]).toEqual([2, []]);
  // Starting the service through initVovService puts both hands back among the unclassified.
  expect(initVovService(database.connection).getUnclassifiedHandIds()).toEqual([3, 50]);
});

test('a hand that two batches hold is stored and counted once', () => {
  const { database, vov, store, readStats } = open();
  store(processHands(generateSession({ seed: 5, hands: 30 }).text));
  const hands = vov.getHandsForClassification([1, 2, 3]).map(({ id, raw_data, session_id }) => ({
    parsed: JSON.parse(raw_data),
    handDbId: id,
    sessionId: session_id,
  }));
  // The first hand is given twice, but one batch classifies it once.
  const batch = vov.classifyHands([hands[0]!, hands[0]!, hands[1]!]);
  expect(batch.results.length).toBe(2);
  // Nothing is stored yet, so all three hands are classified once more, and the batch now holds
  // five results for three hands.
  batch.results.push(...vov.classifyHands(hands).results);
  vov.storeClassifiedBatch(batch);
  vov.storeClassifiedBatch(batch);
  expect(vov.classifyHands(hands).results).toEqual([]);

  const grown = readStats();
  vov.rebuildMaterializedStats();
  expect(readStats()).toEqual(grown);
  expect(database.getDb().prepare('SELECT COUNT(*) FROM hand_fact_v1').pluck().get()).toBe(3);
});

test('players without a hand lose their rows, and a hand that was deleted meanwhile gets no facts', async () => {
  const { database, vov, store, readStats } = open();
  store(processHands(generateSession({ seed: 1, hands: 60 }).text));
  await vov.classifyAllUnprocessed();
  const before = readStats();
  const deleted = store(processHands(generateSession({ seed: 2, hands: 60, heroName: 'Someone else' }).text));
  // Classified while hand 61 exists and has no facts yet, and kept back until it has been deleted.
  // After the next run the service would pass the hand over and give no result.
  const late = vov.classifyHands([
    { parsed: processHands(generateSession({ seed: 3, hands: 1 }).text)[0]!, handDbId: 61, sessionId: deleted },
  ]);
  await vov.classifyAllUnprocessed();
  expect(readStats()).not.toEqual(before);

  database.getDb().prepare('DELETE FROM sessions WHERE id = ?').run(deleted);
  const { spotFactsDeleted, handFactsDeleted } = vov.rebuildMaterializedStats();
  // The 60 hand facts of the deleted session were still there, and it is the rebuild that removes
  // them.
  expect([handFactsDeleted, spotFactsDeleted > 200]).toEqual([60, true]);
  // This result points to a hand that is gone, so storing it must change nothing.
  vov.storeClassifiedBatch(late);
  expect(readStats()).toEqual(before);
  expect(vov.rebuildMaterializedStats({ affectedActors: [] })).toMatchObject({
    playerStatsRows: before.players.length,
  });
});

test('where players are named by their places, only the hero has statistics', async () => {
  const { vov, store, readStats } = open();
  store(processHands(generateSession({ seed: 1, hands: 60, room: 'ignition' }).text));
  await vov.classifyAllUnprocessed();
  const grown = readStats();
  expect(grown).toMatchObject({ players: [{ player_name: 'Hero', total_hands: 60 }], villains: [] });
  vov.rebuildMaterializedStats();
  expect(readStats()).toEqual(grown);
});

test('a new library is classified beside the old facts, and nothing is ever half there', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'vov-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  const { database, vov, store, readStats, readSchema } = open(join(folder, 'library.db'));
  const schema = readSchema();
  const kept = store(processHands(generateSession({ seed: 1, hands: 800, isNasty: true }).text));
  const deleted = store(processHands(generateSession({ seed: 2, hands: 4200 }).text));
  const query = (sql: string) => database.getDb().prepare(sql).pluck().all();

  // What lies on the disk while the indexes are made is what a kill would leave there.
  const watch = setInterval(() => {
    // Waits until at least 15 of the new indexes exist, still under their temporary names.
    if (query("SELECT name FROM sqlite_schema WHERE name LIKE 'new_idx%'").length < 15) return;
    clearInterval(watch);
    // What was committed last may be in the write-ahead log only, so the database file needs its
    // -wal beside it.
    for (const end of ['', '-wal']) copyFileSync(join(folder, `library.db${end}`), join(folder, `killed.db${end}`));
  });
  const progress: number[] = [];
  const run = vov.classifyAllUnprocessed(processed => {
    progress.push(processed);
    // Of 1,200 processed hands at most 800 are from the kept session, so at least 400 of the
    // deleted one have been processed by now. This tests both facts that lose their hand and hands
    // that are gone before their turn.
    if (processed === 1200) database.getDb().prepare('DELETE FROM sessions WHERE id = ?').run(deleted);
  });
  // Who asks meanwhile is answered once everybody can read the facts.
  await vov.classifyAllUnprocessed();
  // Read before run is awaited: the second call must not return until the facts can be read from
  // their proper table.
  expect(query('SELECT COUNT(*) FROM hand_fact_v1')).toEqual([800]);
  await run;
  // The indexes count too, so that nobody looks at a full bar while they are made.
  expect(progress.filter(processed => processed > 2000 && processed < 5000).length).toBeGreaterThanOrEqual(15);
  // Fails as soon as progress has once gone back, since toSorted compares against an ordered copy.
  expect(progress).toEqual(progress.toSorted((a, b) => a - b));
  expect(query('SELECT DISTINCT session_id FROM spot_fact_v1')).toEqual([kept]);
  // No temporary table or index may be left over, and the definitions must be those from the
  // start.
  expect([readSchema(), query('PRAGMA integrity_check')]).toEqual([schema, ['ok']]);
  const grown = readStats();
  vov.rebuildMaterializedStats();
  expect(readStats()).toEqual(grown);

  const killed = open(join(folder, 'killed.db'));
  // The copy may hold unfinished tables and indexes besides the proper ones, so more definitions
  // are allowed here than after the next run.
  expect(killed.readSchema()).toEqual(expect.arrayContaining(schema));
  expect(killed.readStats()).toEqual({ players: [], villains: [] });
  await killed.vov.classifyAllUnprocessed();
  // The session was deleted before the copy was made, so finishing the killed run leads to the
  // same statistics.
  expect([killed.readSchema(), killed.readStats()]).toEqual([schema, grown]);
});

test('a player of several rooms has one row for each, and one over all', async () => {
  const { vov, store } = open();
  store(processHands(generateSession({ seed: 1, hands: 40 }).text));
  store(processHands(generateSession({ seed: 2, hands: 60, room: 'ggpoker' }).text));
  await vov.classifyAllUnprocessed();

  const rows = vov.getPlayerStatsBatch(['Hero', 'nobody']);
  expect(rows.map(row => row.total_hands).sort()).toEqual([40, 60]);
  expect(vov.getPlayerStatsBatch(['Hero'], rows[1]!.room_id!)).toEqual([rows[1]]);
  // Percentages over all rooms come from summed counts, not from the mean of the rows: 5 of 10 and
  // 10 of 40 make 15 of 50, which is 30%, while the mean of 50% and 25% would be 37.5%.
  const sum = (column: 'total_result_bb_x100' | 'vpip_opps' | 'vpip_actions') => rows[0]![column] + rows[1]![column];
  // The result is in hundredths of a big blind. Dividing by 100 gives big blinds, and over 100
  // hands that is already the figure per 100 hands.
  expect(vov.getVillainProfileSummary('Hero')).toMatchObject({
    player_name: 'Hero',
    room_id: null,
    total_hands: 100,
    bb_per_100: sum('total_result_bb_x100') / 100,
    vpip_opps: sum('vpip_opps'),
    vpip_pct: (sum('vpip_actions') * 100) / sum('vpip_opps'),
    first_seen: rows.map(row => row.first_seen).sort()[0],
    last_seen: rows.map(row => row.last_seen).sort()[1],
  });
  expect(vov.getVillainProfileSummary('nobody')).toBe(null);
});

test('patterns are built once, and again after the facts have changed', async () => {
  const { vov, store } = open();
  store(processHands(generateSession({ seed: 1, hands: 5 }).text));
  let builds = 0;
  // Each build gives the next number, so the number shows whether an answer was built anew or
  // kept.
  const read = () => vov.readPatternsInSteps('villain:anna:full', { spots: 0 }, [() => ({ spots: ++builds })]);
  expect([await read(), await read()]).toEqual([{ spots: 1 }, { spots: 1 }]);
  await vov.classifyAllUnprocessed();
  const lateAnswer = read();
  vov.rebuildMaterializedStats(); // while it is being built: answered, but not kept
  expect([await lateAnswer, await read(), await read()]).toEqual([{ spots: 2 }, { spots: 3 }, { spots: 3 }]);
});

test('without the tables of facts there is nothing to read, and nothing fails', async () => {
  const { database, vov, store } = open();
  store(processHands(generateSession({ seed: 1, hands: 5 }).text));
  for (const table of [
    'no_action_fact_v1',
    'spot_fact_v1',
    'hand_fact_v1',
    'player_stats_v1',
    'hero_vs_villain_stats_v1',
  ]) {
    database.getDb().exec(`DROP TABLE ${table}`);
  }
  // Five hands are waiting, yet without tables to write to none is counted.
  expect(await vov.classifyAllUnprocessed()).toEqual({ processed: 0, total: 0 });
  expect(vov.rebuildMaterializedStats()).toEqual({
    spotFactsDeleted: 0,
    handFactsDeleted: 0,
    playerStatsRows: 0,
    heroVillainRows: 0,
  });
  expect(vov.getPlayersOfHands([1])).toEqual([]);
});

/** A database with a service on it, in memory unless it has a path. */
function open(path = ':memory:') {
  const database = createDatabaseService(path);
  database.initialize();
  const newSession = database.getDb().prepare("INSERT INTO sessions (local_id, filename) VALUES (random(), 'a.txt')");
  return {
    database,
    vov: createVovService(database.connection),
    store(hands: ReturnType<typeof processHands>) {
      const sessionId = Number(newSession.run().lastInsertRowid);
      database.insertHandsBatch(hands.map((hand, index) => handRow(hand, sessionId, index)));
      return sessionId;
    },
    /** The definitions of all tables and indexes. SQLite puts the name of a renamed table in quotes. */
    readSchema: () =>
      (database.getDb().prepare('SELECT sql FROM sqlite_schema').pluck().all() as (string | null)[])
        .map(sql => sql?.replaceAll('"', '') ?? '')
        .sort(),
    /** Everything but the time of writing and the rows' own ids. */
    readStats() {
      // Ordered by name and room, since growing and rebuilding may write the rows in a different
      // order.
      const read = (table: string, name: string) =>
        (
          database.getDb().prepare(`SELECT * FROM ${table} ORDER BY ${name}, room_id`).all() as Record<
            string,
            unknown
          >[]
        ).map(({ id, updated_at, ...row }) => row);
      return {
        players: read('player_stats_v1', 'player_name'),
        villains: read('hero_vs_villain_stats_v1', 'villain_name'),
      };
    },
  };
}

/** Counts straight from the hands as they were dealt. */
function countStats(hands: PlayedHand[], positionOf: (hand: number, name: string) => string) {
  const counted = new Map<string, Record<string, number>>();
  for (const [index, hand] of hands.entries()) {
    const actions = hand.actions.filter(action => action.type !== 'bet-returned');
    const folded = new Set(actions.filter(action => action.type === 'fold').map(action => action.seat));
    const dealtIn = hand.players.filter(player => !player.isSittingOut);
    const isShowdown = dealtIn.length - folded.size > 1;

    for (const { seat, name, net } of dealtIn) {
      const own = actions.filter(action => action.seat === seat);
      // An action counts only where there was an opportunity. Both keys are made even when nothing
      // is added, so a column that should have stayed at 0 is compared too.
      const count = (stat: string, isOpportunity: boolean, isTaken: boolean) => {
        const stats = counted.get(name) ?? {};
        counted.set(name, stats);
        stats[`${stat}_opps`] = (stats[`${stat}_opps`] ?? 0) + Number(isOpportunity);
        stats[`${stat}_actions`] = (stats[`${stat}_actions`] ?? 0) + Number(isOpportunity && isTaken);
      };

      for (const action of own) {
        const before = actions.slice(0, actions.indexOf(action)).filter(other => other.street === action.street);
        const raises = before.filter(other => other.type === 'raise');
        const isRaise = action.type === 'raise' || action.isAllIn; // an all-in call counts as aggressive
        if (action.street === 'preflop') {
          // What was done between the first raise and the second. With fewer than two raises the
          // slice means nothing, and the test of the length below keeps it from being used.
          const untilReraise = before.slice(before.indexOf(raises[0]!), before.indexOf(raises[1]!));
          const isColdAfter3Bet = raises.length === 2 && !untilReraise.some(other => other.type === 'call');
          // After a raise and a 3-bet, the decision of a player who has not raised counts. With a
          // call between the two raises it does not, nor does a decision after a third raise or
          // after a raise of his own.
          const isEntry = !raises.some(raise => raise.seat === seat) && (raises.length < 2 || isColdAfter3Bet);
          const isFirstIn = !before.some(other => other.type === 'call' || other.type === 'raise');
          count('vpip', isEntry, action.type === 'call' || isRaise);
          count('pfr', isEntry, isRaise);
          count('three_bet', isEntry && raises.length > 0, isRaise);
          count('steal', isFirstIn && ['CO', 'BU', 'SB'].includes(positionOf(index, name)), isRaise);
        }
        if (action.street === 'flop') {
          // Undefined when nobody raised, which equals no seat, so there is then no opportunity to
          // c-bet.
          const lastRaiser = actions.findLast(other => other.street === 'preflop' && other.type === 'raise')?.seat;
          const bets = before.filter(other => other.type === 'bet' || other.type === 'raise');
          const hasChecked = before.some(other => other.seat === seat && other.type === 'check');
          count('cbet_flop', seat === lastRaiser && bets.length === 0, action.type === 'bet');
          count('fold_to_cbet', seat !== lastRaiser && bets.length === 1 && !hasChecked, action.type === 'fold');
        }
      }
      // Someone who was all in before the flop acts on no later street and is not counted here.
      const sawFlop = own.some(action => action.street !== 'preflop');
      const isAtShowdown = isShowdown && own.length > 0 && !folded.has(seat);
      count('wtsd', sawFlop, isAtShowdown);
      // Winning means a net above 0, so breaking even is not counted.
      count('wwsf', sawFlop, net > 0);
      count('wsd', isAtShowdown, net > 0);
    }
  }
  return counted;
}
