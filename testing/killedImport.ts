import { mkdirSync, mkdtempSync, readFileSync, rmSync, utimesSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { expect, vi } from 'vitest';
import { createVovService } from '../desktop/analytics/vovService';
import { createDatabaseService } from '../desktop/database/databaseService';
import { processHands } from '../handHistory/processHands';
import { generateLibrary } from './hands/library';
import { createRandom } from './hands/random';
import { startImportProcess } from './importProcess';

/**
 * Kills the import process again and again while it imports a watched folder, whose files grow meanwhile. One of them holds
 * many games. In the end every hand must be there once, in its session, its slice and its sitting, with its facts.
 */
export async function killImports({ kills, hands, seed }: { kills: number; hands: number; seed: number }) {
  const root = mkdtempSync(join(tmpdir(), 'ostelvan-killed-'));
  const folder = join(root, 'hands');
  mkdirSync(folder);
  const random = createRandom(seed);
  const library = [...generateLibrary({ seed, hands, rooms: ['pokerstars', 'ggpoker'] })];
  const files = library.filter((_file, index) => index % 2 === 0);
  const exported = library.filter(file => !files.includes(file));
  const text = exported.map(file => file.text).join('\n\n');
  files.push({ name: 'export.txt', text, hands: exported.flatMap(file => file.hands) });
  // Nobody is writing any more: otherwise the import would wait for the rest of a hand that is cut in two.
  const writtenAt = Date.now() / 1000 - 60;
  const write = (part: number) => {
    for (const { name, text } of files) {
      writeFileSync(join(folder, name), text.slice(0, text.length * part));
      utimesSync(join(folder, name), writtenAt, writtenAt);
    }
  };
  const database = createDatabaseService(join(root, 'ostelvan.db'));
  try {
    database.initialize();
    database.setPreference('vov_enabled', '1');
    write(0.5);
    for (let kill = 0; kill < kills; kill++) {
      const process = await startImportProcess(join(root, 'ostelvan.db'));
      await process.call('startWatching', 'stars', folder);
      // The import begins after a second and a half.
      await wait(1400 + random.below(1200));
      if (kill === Math.floor(kills / 2)) write(1);
      await process.kill();
    }
    const startedAt = new Date().toISOString();
    const process = await startImportProcess(join(root, 'ostelvan.db'));
    await process.call('startWatching', 'stars', folder);
    const vov = createVovService(database.connection);
    await vi.waitFor(() => {
      expect(database.getRoomConfigByName('stars')!.last_scanned_at! > startedAt).toBe(true);
      expect(database.getSessionsWithLooseHands()).toEqual([]);
      expect(vov.getUnclassifiedHandIds()).toEqual([]);
    }, 300_000);
    await process.stop();

    const ask = (sql: string) => database.getDb().prepare(sql).pluck().all();
    const played = files.flatMap(({ text }) => processHands(text).map(({ header }) => header.handid));
    expect(ask('SELECT hand_id FROM hands ORDER BY hand_id')).toEqual(played.sort());
    expect(ask('SELECT SUM(hand_count) FROM sessions')).toEqual([played.length]);
    expect(ask('SELECT id FROM sessions WHERE file_hash IS NULL')).toEqual([]);
    expect(ask('SELECT SUM(hand_count) FROM sittings')).toEqual(
      ask("SELECT SUM(hand_count) FROM sessions WHERE game_type = 'cashgame' AND is_collection = 0"),
    );
    for (const { id, file_path } of database.getSessions().filter(session => session.source_file_path)) {
      const slice = processHands(readFileSync(file_path!, 'utf8')).map(({ header }) => header.handid);
      expect(slice.sort()).toEqual(ask(`SELECT hand_id FROM hands WHERE session_id = ${id} ORDER BY hand_id`));
    }
    database.close();
  } finally {
    rmSync(root, { recursive: true });
  }
}
