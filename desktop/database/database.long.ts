/*
 * Starts a writer process twenty times on the same database file, kills it at a random moment, and
 * then opens the file in the test's own process to see what survived. The writer prints a running
 * total after each batch, so the last total it printed is the least that the file must hold. The
 * number of hands found after one kill is where the next writer starts counting, so the rounds
 * build on one another.
 */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { afterAll, expect, test, vi } from 'vitest';
import { createDatabaseService } from './databaseService';

const folder = mkdtempSync(join(tmpdir(), 'ostelvan-killed-'));
afterAll(() => rmSync(folder, { recursive: true }));
vi.spyOn(console, 'info').mockReturnValue();

const BATCH = 200;
const MIGRATIONS = readdirSync(join(import.meta.dirname, 'migrations')).length;

/** Stores one batch of hands after the other, and says after each one how many are safe. */
const WRITER = `
  import { createDatabaseService } from './desktop/database/databaseService.ts';
  import { handRow } from './desktop/database/handRow.ts';
  import { processHands } from './handHistory/processHands.ts';
  import { generateSession } from './testing/hands/sessions.ts';
  console.info = () => {};
  const [path, stored] = process.argv.slice(1);
  const database = createDatabaseService(path);
  database.initialize();
  database.getDb().exec("INSERT OR IGNORE INTO sessions (id, local_id, filename) VALUES (1, 'a', 'a')");
  const rows = processHands(generateSession({ seed: 1, hands: ${BATCH} }).text).map(record => handRow(record, 1, 0));
  for (let next = Number(stored); ; next += ${BATCH}) {
    const numbered = rows.map((row, index) => ({ ...row, local_id: String(next + index), hand_id: String(next + index) }));
    database.insertHandsBatch(numbered);
    console.log(next + ${BATCH});
  }
`;

test('a process that is killed while it writes loses no stored hand and doubles none', async () => {
  const path = join(folder, 'ostelvan.db');
  let stored = 0;
  for (let round = 0; round < 20; round++) {
    const writer = spawn(
      process.execPath,
      ['--import', 'tsx', '--input-type=module', '--eval', WRITER, path, String(stored)],
      { cwd: join(import.meta.dirname, '../..'), stdio: ['ignore', 'pipe', 'inherit'] },
    );
    let output = '';
    writer.stdout.on('data', text => {
      output += text;
    });
    // Every third one dies early, perhaps while it still makes the tables.
    if (round % 3 > 0) await once(writer.stdout, 'data');
    await wait(Math.random() * 500);
    writer.kill('SIGKILL');
    // The close event comes after the output stream has ended, so nothing the writer printed
    // before its death is missed below.
    await once(writer, 'close');

    const database = createDatabaseService(path);
    database.initialize();
    const ask = (sql: string) => database.getDb().prepare(sql).pluck().get();
    expect(ask('PRAGMA integrity_check')).toBe('ok');
    // Output of 200, 400 and 600 promises 600. A writer that died before its first batch printed
    // nothing, which gives 0, and then the count of the round before has to stand.
    const promised = Number(output.trim().split('\n').at(-1)) || stored;
    stored = ask('SELECT COUNT(*) FROM hands') as number;
    // There may be more than promised, when the kill fell between the commit and the print.
    expect(stored).toBeGreaterThanOrEqual(promised);
    expect(stored % BATCH).toBe(0);
    expect(ask('SELECT COUNT(DISTINCT hand_id) FROM hands')).toBe(stored);
    expect(ask('SELECT COUNT(*) FROM _migrations')).toBe(MIGRATIONS);
    database.close();
  }
  // That is more than 4,000 hands, so the writers must have stored more than one batch per round
  // on average.
  expect(stored).toBeGreaterThan(20 * BATCH);
});
