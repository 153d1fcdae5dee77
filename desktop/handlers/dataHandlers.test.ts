/*
 * Asks the handlers as the page would, with one shared services object, one temporary folder and a
 * mock in place of the window. The tests build on each other and need their order: the first ones
 * run while the services are still missing, then one starts them and imports the samples, and the
 * later ones work on what is stored by then. Run alone, a later test would find no database.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { homedir, tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test, vi } from 'vitest';
import { JsonText, type RequestChannel } from '../../bridge/requests';
import { sumOf } from '../../figures/sums';
import { startDataServices } from '../../testing/dataServices';
import type { Services } from '../services';
import { createHandlers } from '.';

for (const method of ['log', 'info', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
vi.setConfig({ testTimeout: 30_000 }); // several processes, on a machine that may be busy
const root = join(import.meta.dirname, '..', '..');
const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
const send = vi.fn();
const services: Services = { window: { send } as never };
/**
 * Made while `services` holds just the window. The parts added later are seen because the handlers
 * look them up in this same object at each request.
 */
const handlers = createHandlers(services);

const answerTo = (channel: RequestChannel, ...args: unknown[]) =>
  (handlers[channel] as (...args: unknown[]) => Promise<unknown>)(...args);

/** Asks as the page does. */
async function ask(channel: RequestChannel, ...args: unknown[]) {
  // An answer may arrive as JSON text that is not parsed yet. Parsing it here lets both forms be
  // compared with the same expected value.
  const answer = await answerTo(channel, ...args);
  return answer instanceof JsonText ? JSON.parse(String(answer.json)) : answer;
}

afterAll(async () => {
  // The processes are stopped and the database is closed before the folder they were started with
  // is deleted.
  await Promise.all([services.imports?.stop(), services.queries?.stop()]);
  services.db?.close();
  rmSync(folder, { recursive: true });
});

test.each<[RequestChannel, unknown[], unknown]>([
  ['db:getSessions', [], []],
  ['db:getTournamentBuyIns', [[1]], {}],
  ['db:getHand', [1], null],
  ['vov:getPlayerStatsBatch', [['anna']], []],
  ['vov:getGateStatus', [], { enabled: false, total: 0, classified: 0, pending: 0 }],
  ['vov:enableVov', [], { processed: 0, total: 0, error: 'Database not initialized' }],
  ['watcher:start', ['stars', '/'], { success: false, filesFound: 0, error: 'Watcher service not initialized' }],
  ['watcher:scan', ['~/nowhere'], { path: join(homedir(), 'nowhere'), exists: false, fileCount: 0, files: [] }],
])('%s answers before its service is there', async (channel, args, expected) => {
  // These channels must answer, not reject, so that a screen has something to show during
  // start-up.
  expect(await ask(channel, ...args)).toEqual(expected);
});

test('writes fail before the database is there', async () => {
  // The two messages differ because hands are written through `services.db` and preferences
  // through `services.entries`.
  await expect(ask('db:insertHand', {})).rejects.toThrow('Database service not initialized');
  await expect(ask('db:setPreference', 'theme', 'dark')).rejects.toThrow('Database not initialized');
});

test('every read gives the same answer with the query process and without it', async () => {
  startDataServices(services, folder);
  const imported = await ask('watcher:importBulk', [join(root, 'samples')], 'samples');
  expect(imported).toMatchObject({ successfulImports: 10, failedImports: 0 });
  expect(send).toHaveBeenCalledWith('watcher:bulk-import-complete', imported);

  const reads: [RequestChannel, ...unknown[]][] = [
    ['db:getSessions', { limit: 3 }],
    ['db:getSittings'],
    ['db:getSessionSittingLinks'],
    ['db:getTournamentBuyIns', [1, 2, 3, 4, 5]],
    ['db:getTournamentEnds', [1, 2, 3, 4, 5]],
    ['db:getHands', { room: 'pokerstars', sortBy: 'profit' }],
    ['db:getHandResults', { session_id: 1 }],
    ['db:getPerformanceData'],
    ['db:getSessionPerformanceData'],
    ['db:getDashboardStats'],
    ['db:getCashoutHeroes'],
    ['vov:getPlayerStatsBatch', ['Hero']],
  ];
  const readAll = () => Promise.all(reads.map(read => ask(...read)));
  // Kept from the time when the query process runs, to be compared with the answers after its
  // stop. They stand in the order of `reads`, so index 4 is `db:getTournamentEnds`.
  const answers = await readAll();
  // The class of the answer shows which way it came: JSON text while the query process runs, a
  // plain array once it is stopped. Without these two checks the comparison could pass with both
  // rounds taking the same way.
  expect(await answerTo('db:getHands')).toBeInstanceOf(JsonText);
  expect(answers[4]).not.toEqual([]);

  await services.queries!.stop();
  expect(await answerTo('db:getHands')).toBeInstanceOf(Array);
  expect(await readAll()).toEqual(answers);
});

test('hand analytics are switched on once, and follow every delete', async () => {
  const heroHands = async () => {
    const rows = await ask('vov:getPlayerStatsBatch', ['Hero']);
    return sumOf(rows, (row: { total_hands: number }) => row.total_hands);
  };
  // Asked twice at the same time on purpose. Both callers must get the full count, yet the page
  // may be told of the end just once.
  const runs = await Promise.all([ask('vov:enableVov'), ask('vov:enableVov')]);
  const { total } = await ask('vov:getGateStatus');
  expect(runs).toEqual([1, 2].map(() => ({ processed: total, total })));
  expect(send.mock.calls.filter(([channel]) => channel === 'vov:classification-complete')).toHaveLength(1);
  expect(await heroHands()).toBe(total);

  const [session] = await ask('db:getSessions');
  await ask('db:deleteSession', session.id);
  // The gate must lose exactly the hands of the deleted session: of 50 hands with 20 in the
  // session, 30 would be left, all classified and none pending.
  const left = total - session.hand_count;
  expect(await ask('vov:getGateStatus')).toEqual({ enabled: true, total: left, classified: left, pending: 0 });
  // The delete answers before the counted figures have followed, so this has to be tried until
  // they agree.
  await vi.waitFor(async () => expect(await heroHands()).toBe(left));

  await ask('vov:disableVov');
  expect(await ask('vov:isVovEnabled')).toBe(false);
});

test('settings come back as what they were', async () => {
  await ask('db:setPreference', 'sound', true);
  await ask('db:updateSettings', { theme: 'dark', rooms: ['a'] });
  // A single preference comes back as text, so `true` is read as 'true', while reading all of them
  // below gives the values in their own types. An absent key gives null.
  expect([await ask('db:getPreference', 'sound'), await ask('db:getPreference', 'absent')]).toEqual(['true', null]);
  expect(await ask('db:getAllPreferences')).toEqual({ sound: true, theme: 'dark', rooms: ['a'] });
});

test.each(['db:clearAllData', 'db:resetDatabase'] as const)(
  'after %s the same files can be imported again',
  async empty => {
    await ask(empty);
    expect([await ask('db:getSessions'), await ask('db:getSittings')]).toEqual([[], []]);
    // The same ten successes as in the first import: nothing remembered of the emptied data may
    // make a file count as known.
    const imported = await ask('watcher:importBulk', [join(root, 'samples')], 'samples');
    expect(imported).toMatchObject({ successfulImports: 10, failedImports: 0 });
  },
);
