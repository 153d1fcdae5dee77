/*
 * Measures how long the reads behind the screens take, each once at first and once more after
 * another hand was stored. One connection imports and classifies hands while a second one answers
 * the reads, both on the same database file. Every time is reported against a full pass through
 * the decisions, which grows with the library as well. The order matters: the library is filled
 * before the yardstick is taken and an opponent is chosen.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { processHands } from '../../handHistory/processHands';
import { reportBench } from '../../testing/benchmark';
import { generateSession } from '../../testing/hands/sessions';
import { createDatabaseService } from '../database/databaseService';
import { handRow } from '../database/handRow';
import { createVovService, type VovService } from './vovService';

// The reads that screens send: the first time, and right after a new hand. Name the database of a large library to measure with
// that: a copy, since hands are added to it. Without one a small library is made.
const HANDS = 20_000;

// Silences log lines such as the one getAllPlayerStats writes on each call.
console.info = () => {};
const folder = mkdtempSync(join(tmpdir(), 'reads-'));
const path = process.argv[2] ?? join(folder, 'bench.db');
const [writer, reader] = [createDatabaseService(path), createDatabaseService(path)];

try {
  for (const database of [writer, reader]) database.initialize();
  const importing = createVovService(writer.connection);
  if (!process.argv[2]) await play(importing, HANDS, 1);
  const vov = createVovService(reader.connection);
  const db = reader.getDb();
  // NOT INDEXED forces SQLite through the whole table.
  const passMs = await msOf(() => db.prepare('SELECT SUM(result_bb_x100) FROM spot_fact_v1 NOT INDEXED').get());
  // The opponent with most hands gives the reads about a single player the most rows to work on.
  const name = db
    .prepare("SELECT player_name FROM player_stats_v1 WHERE player_name <> 'Hero' ORDER BY total_hands DESC LIMIT 1")
    .pluck()
    .get() as string;

  const floor = { floor: passMs, unit: 'ms', floorName: 'one pass through all decisions' };
  // Timed before the loop, so that work done only on the first call is not charged to the first
  // read listed.
  reportBench('the first answer about the hero', { value: await msOf(() => vov.getHeroStatsSummary()), ...floor });
  // The outer entries() numbers the reads from 0. With seed + 2 the new hands get seeds from 2 on,
  // since seed 1 made the small library.
  for (const [seed, [read, ask]] of Object.entries(readsOf(vov, name)).entries()) {
    const firstMs = await msOf(ask);
    await play(importing, 1, seed + 2);
    vov.clearPatternsCache(); // as after every import
    reportBench(read, { value: firstMs, ...floor });
    reportBench(`${read} after a new hand`, { value: await msOf(ask), ...floor });
  }
} finally {
  // Both connections are closed before the folder goes, as some systems refuse to delete an open
  // file. A database named on the command line lies outside the folder and stays.
  for (const database of [writer, reader]) database.close();
  rmSync(folder, { recursive: true });
}

/**
 * Gives functions rather than answers, so nothing runs until it is timed. Their order here is the
 * order of measurement.
 */
function readsOf(vov: VovService, name: string): Record<string, () => unknown> {
  const monthAgo = new Date(Date.now() - 30 * 24 * 3600_000).toISOString();
  const spots = [1, 2, 4, 6, 7, 9, 10, 20, 22, 24, 26, 28, 50, 52, 54, 58, 62, 66, 80, 82, 84, 86, 88, 92];
  const counts = spots.map(spot => ({ spotTypeIds: [spot], primaryActions: [4, 5, 6] }));
  return {
    'the hero’s context of all time': () => vov.getHeroPatternsContext(),
    'the hero’s context of a month': () => vov.getHeroPatternsContext(monthAgo),
    'the headlines of the dashboard': () => vov.getDashboardHeadlines(monthAgo),
    'the counts of 24 spots': () => vov.getHeroSpotCounts(counts, null, [5, 6]),
    'the range of a spot': () => vov.getHeroSpotRange([1]),
    'the boards of a spot': () => vov.getHeroSpotBoardBreakdown([20, 21]),
    'the analysis of a spot': () => vov.getHeroSpotAnalytics([20, 21], [4, 5, 6], 'aggressor'),
    'the hands of a spot': () => vov.getHeroSpotHands([1], [5], null, null, null, null, 10, 0),
    'examples of a spot': () => vov.getExampleHandsForInsight({ spotTypeId: 1 }),
    'what the hero does unlike others': () => vov.getHeroInsights(),
    'what an opponent does wrong': () => vov.getVillainInsights(name),
    'the context of an opponent': () => vov.getVillainPatternsContext(name),
    'the profile of an opponent': () => vov.buildVillainProfiles([name], {}, null, null),
    'the range of an opponent': () => vov.getVillainPositionRange(name, 1),
    'the record against an opponent': () => vov.getHeadToHeadResults(name),
    'the statistics of the hero': () => vov.getHeroPlayerStats(),
    'the list of players': () => vov.getAllPlayerStats({ minHands: 10, limit: 10_000 }),
    'what is usual among players': () => vov.getPopulationStats(),
    'whom the hero should fear': () => vov.getPlayerIntelligence(6),
  };
}

/**
 * Stores the hands under a session of their own and waits for their classification, so that the
 * next read finds them among the facts. The random local_id keeps repeated calls apart.
 */
async function play(vov: VovService, hands: number, seed: number) {
  const newSession = writer.getDb().prepare("INSERT INTO sessions (local_id, filename) VALUES (random(), 'a.txt')");
  const sessionId = Number(newSession.run().lastInsertRowid);
  const records = processHands(generateSession({ seed, hands }).text);
  writer.insertHandsBatch(records.map((record, index) => handRow(record, sessionId, index)));
  await vov.classifyAllUnprocessed();
}

/**
 * Awaiting works for plain values too, so the same clock serves reads that answer at once and
 * those that return a promise.
 */
async function msOf(work: () => unknown): Promise<number> {
  const startedMs = performance.now();
  await work();
  return performance.now() - startedMs;
}
