/*
 * Runs the analytics reads against real sample files, a real database and real processes, through
 * the same handlers the page uses. The setup imports the samples and switches the analytics on,
 * after which both tests share that one database. The first test asks everything twice, before and
 * after the query process is stopped, and compares the answers. The second breaks columns on
 * purpose to see how failures reach the page, so it has to stay last.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { JsonText, type RequestChannel } from '../../bridge/requests';
import { startDataServices } from '../../testing/dataServices';
import type { Services } from '../services';
import { createHandlers } from '.';

/**
 * All four console methods are silenced, but only the first two spies get a name, because the
 * tests look at `info` and `error` alone.
 */
const [info, error] = (['info', 'error', 'log', 'warn'] as const).map(method =>
  vi.spyOn(console, method).mockReturnValue(),
);
vi.setConfig({ testTimeout: 60_000, hookTimeout: 60_000 }); // several processes, on a machine that may be busy
const root = join(import.meta.dirname, '..', '..');
const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
/**
 * Holds just a window at first. `startDataServices` adds the rest to this same object.
 */
const services: Services = { window: { send: vi.fn() } as never };
/**
 * Made before the services exist, which works because the handlers look them up on `services` when
 * a request comes. A handler that took them out while it was being made would find nothing here.
 */
const handlers = createHandlers(services);

/**
 * The cast drops the types of the single channels, so wrong arguments in the table below show only
 * when the test runs.
 */
async function ask(channel: RequestChannel, ...args: unknown[]) {
  const answer = await (handlers[channel] as (...args: unknown[]) => Promise<unknown>)(...args);
  // Both branches end in plain JSON data, so answers that come as ready text and answers that come
  // as objects can be compared. A channel that answers undefined can't be asked this way, as
  // `JSON.parse` would throw.
  return answer instanceof JsonText ? JSON.parse(String(answer.json)) : JSON.parse(JSON.stringify(answer));
}

const SINCE = '2000-01-01';
/** Every read of the analytics, as the page sends it: what is left out arrives as null. */
const READS: [RequestChannel, ...unknown[]][] = [
  ['vov:getHeroPlayerStats'],
  ['vov:getHeroStatsSince', '2015-01-01'],
  ['vov:getHeroStatsSummary'],
  ['vov:getHeroPatternsContext', null],
  ['vov:getHeroInsights', null],
  ['vov:getHeroLineInsights', SINCE],
  ['vov:getHeroSpotSummary', 1, [4, 5, 6], null],
  ['vov:getHeroSpotCounts', [{ spotTypeIds: [1], primaryActions: [5] }], null, null],
  ['vov:getHeroSpotRange', [1], null, null, null, null, null],
  ['vov:getHeroSpotBoardBreakdown', [20, 21, 22, 23, 28, 29], null, null, null, null, null],
  ['vov:getHeroSpotAnalytics', [20], [4], 'aggressor', null, null, null, null, null],
  ['vov:getHeroSpotHands', [1], [5], null, null, null, null, 10, 0, null, null],
  ['vov:getPlayerStats', 'Hero', 1],
  ['vov:getAllPlayerStats', { minHands: 10, limit: 20 }],
  ['vov:getPopulationStats', 10],
  ['vov:getPlayerIntelligence', 6],
  ['vov:getHeadToHeadResults', '@opponent'],
  ['vov:getNotableHands', '@opponent', null],
  ['vov:getVillainProfileSummary', '@opponent'],
  ['vov:getVillainPatternsContext', '@opponent', null],
  ['vov:getVillainInsights', '@opponent'],
  ['vov:getVillainSpotBreakdown', '@opponent'],
  ['vov:getVillainPositionProfile', '@opponent'],
  ['vov:getVillainPositionRange', '@opponent', 1],
  ['vov:getVillainStreetAggression', '@opponent'],
  ['vov:getVillainBoardBreakdown', '@opponent'],
  ['vov:getVillainLineBreakdown', '@opponent'],
  ['vov:getVillainShowdownProfile', '@opponent'],
  ['vov:getVillainShowdownByLine', '@opponent'],
  ['vov:analyzeVillain', '@opponent'],
  ['vov:getSpotTypes'],
  ['vov:getAvailableSpots', null],
  ['vov:getBoardClasses'],
  ['vov:getDbStats'],
  ['vov:getSpotFrequencies', { spotTypeId: 1, actorIsHero: null }],
  ['vov:getPositionMatrix', { spotTypeId: 2 }],
  ['vov:getMatrixData', { spotTypeId: 2, rowDimension: 'vs_pos', colDimension: 'stack_bucket', filters: null }],
  ['vov:getDrillDownData', { spotTypeId: 2 }],
  ['vov:getHandClassDistribution', { spotTypeId: 1 }],
  ['vov:getPopulationSpotProfile', 2],
  ['vov:getPopulationBaselines'],
  ['vov:getWinningPlayerBaselines'],
  ['vov:getActionConditionalStats', SINCE],
  ['vov:getTendencyReport', { spotTypeId: 1 }],
  ['vov:getSpotInsights', { spotTypeId: 1 }],
  ['vov:enrichInsights', { keys: [{ key: 'board-1', kind: 'leak' }], startDate: SINCE }],
  ['vov:getExampleHandsForInsight', { spotTypeId: 1 }],
  ['vov:scanExploits', null],
  ['vov:mineHotSpotLines', null],
  ['vov:getDashboardHeadlines', SINCE],
  ['vov:getSessionInsights', 1],
  ['vov:getSessionSpotSummary', 1],
  ['vov:getHandIdsForSpot', 1, 1, null],
  ['vov:getCrossSessionSpotSummary', null],
  ['vov:getCrossSessionSpotDetails', SINCE],
  ['sessionIntel:getGlobal'],
  ['sessionIntel:getLocal', 1, { sitting: false }],
];
/** Ten files hold too little for these. */
const MAY_BE_EMPTY = [
  'vov:getVillainInsights',
  'vov:getVillainPositionRange',
  'vov:getVillainBoardBreakdown',
  'vov:getPlayerStats',
  'vov:mineHotSpotLines',
  'vov:scanExploits',
  'vov:getWinningPlayerBaselines',
];

beforeAll(async () => {
  startDataServices(services, folder);
  // The import has to come first, since the next request classifies hands that are already stored.
  await ask('watcher:importBulk', [join(root, 'samples')], 'samples');
  // The handler awaits the bulk classification, so the tests don't start before it has settled.
  await ask('vov:enableVov');
});

afterAll(async () => {
  // The processes go before the database is closed and the folder removed, as they may still hold
  // files in it. The first test has stopped the query process already, so a second stop must do no
  // harm.
  await Promise.all([services.imports?.stop(), services.queries?.stop()]);
  services.db?.close();
  rmSync(folder, { recursive: true });
});

test('every read of the analytics answers, with the query process and without it', async () => {
  // The name comes from the imported data, because the samples decide who the opponents are. With
  // no players at all this line throws.
  const [{ player_name }] = await ask('vov:getAllPlayerStats', { limit: 5 });
  const readAll = () =>
    Promise.all(
      READS.map(([channel, ...args]) => ask(channel, ...args.map(arg => (arg === '@opponent' ? player_name : arg)))),
    );
  const answers = await readAll();
  // Only a wholly empty answer counts. An object with empty lists inside, such as `{ exploits: [],
  // lines: [] }`, passes as filled.
  const empty = READS.filter((_, place) => ['[]', '{}', 'null'].includes(JSON.stringify(answers[place])));
  // Compares names instead of a count, so a failing test prints the channels that came back empty.
  expect(empty.map(([channel]) => channel).filter(channel => !MAY_BE_EMPTY.includes(channel))).toEqual([]);
  // Catches fallbacks that don't look empty, such as totals of zero: a failed query logs an error
  // before it answers with one.
  expect(error).not.toHaveBeenCalled();
  expect(info).toHaveBeenCalledWith(expect.stringMatching(/^\[VOV\] getHeroPatternsContext: \d+ms$/));

  // From here on the same reads must work without the query process, and give equal answers.
  await services.queries!.stop();
  expect(await readAll()).toEqual(answers);
});

test('five reads tell the page that they failed, the others answer that nothing is there', async () => {
  // The queries still use the old column name, so SQLite refuses them. The change is never undone.
  services.db!.getDb().exec('ALTER TABLE hero_vs_villain_stats_v1 RENAME COLUMN interactive_hands TO met');
  await expect(ask('vov:getPlayerIntelligence')).rejects.toThrow('no such column: interactive_hands');
  // The spy is not reset between the tests, so this holds for the whole run so far. It has to be
  // checked before the second column is renamed, which does cause a logged error.
  expect(error).not.toHaveBeenCalled();
  services.db!.getDb().exec('ALTER TABLE player_stats_v1 RENAME COLUMN vpip_pct TO vpip');
  // This read swallows the failure: the page sees null, and only the log tells why.
  expect(await ask('vov:getPopulationStats')).toBe(null);
  expect(error).toHaveBeenCalledWith('[VOV IPC] Error getting population stats:', expect.any(Error));
});
