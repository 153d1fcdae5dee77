/*
 * Starts the application on user folders whose databases are damaged or come from a newer version,
 * and checks what it asks and what is left on the disk. Each test makes its own temporary folder,
 * prepares the files, starts the application on it and removes the folder at the end. Files are
 * compared only after the application has stopped or ended, when it can no longer write to them.
 */
import { mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import Database from 'better-sqlite3';
import { expect, test, vi } from 'vitest';
import { SERVICE_FILE, SERVICE_FILE_VERSION } from '../../bridge/outside';
import { createDatabaseService } from '../../desktop/database/databaseService';
import { hasEnded, isAsked, startApplication } from '../application';

test('damaged files are asked about before anything else, and nothing of them is lost', async () => {
  const userData = mkdtempSync(join(tmpdir(), 'ostelvan-'));
  const service = join(userData, 'service');
  mkdirSync(service);
  // 12,000 characters without the header of an SQLite file, so neither file can be opened as a
  // database.
  const damaged = 'no database '.repeat(1000);
  writeFileSync(join(userData, 'ostelvan.db'), damaged);
  writeFileSync(join(service, 'service.db'), damaged);

  const app = await startApplication({ userData, env: { DISPLAY: '' }, endsWithQuestion: true });
  // One question for each of the two damaged files. The second is waited for by its number, so
  // that Enter isn't pressed twice on the first.
  for (const question of [1, 2]) {
    await isAsked(app.page, question);
    await app.window.keyboard.press('Enter');
  }
  await app.page.waitForSelector('::-p-text(Where do you play?)');
  expect(await app.page.evaluate(() => window.ostelvanOutside?.serviceUrl)).toContain('http://127.0.0.1');
  expect(app.pageErrors).toEqual([]);
  await app.stop();
  for (const folder of [userData, service]) {
    // Comparing with a list of one shows two things: each folder has exactly one file set aside,
    // and its content is still complete.
    const aside = readdirSync(folder).filter(name => name.includes('-damaged-'));
    expect(aside.map(name => readFileSync(join(folder, name), 'utf8'))).toEqual([damaged]);
  }

  // The second start finds the folder as the first one left it, and here no question is announced.
  const again = await startApplication({ userData, env: { DISPLAY: '' } });
  await again.stop();
  rmSync(userData, { recursive: true });
});

test('an older version says that the account belongs to a newer one, and leaves it alone', async () => {
  const userData = mkdtempSync(join(tmpdir(), 'ostelvan-'));
  mkdirSync(join(userData, 'service'));
  const file = join(userData, 'service', SERVICE_FILE);
  const account = new Database(file);
  account.pragma('journal_mode = WAL');
  // One above the version this code knows is enough to count as newer.
  account.exec(`CREATE TABLE of_tomorrow (id); PRAGMA user_version = ${SERVICE_FILE_VERSION + 1}`);
  // Closing the last connection moves the write-ahead log into the main file, so the bytes read
  // next are the whole database.
  account.close();
  const before = readFileSync(file);

  const app = await startApplication({ userData, env: { DISPLAY: '' }, answers: ['Go on without signing in'] });
  await app.page.waitForSelector('::-p-text(Where do you play?)');
  await app.stop();
  expect(readFileSync(file).equals(before)).toBe(true);
  await vi.waitFor(() => rmSync(userData, { recursive: true })); // the browser may still be writing
});

test('an older version says that the hands belong to a newer one, and changes nothing', async () => {
  const userData = mkdtempSync(join(tmpdir(), 'ostelvan-'));
  const hands = join(userData, 'ostelvan.db');
  const newer = createDatabaseService(hands);
  newer.initialize();
  // The hands are marked as newer by the name of a migration, not by user_version as the account
  // is.
  newer.getDb().exec("INSERT INTO _migrations (name) VALUES ('900_of_tomorrow.sql')");
  newer.close();
  const before = readFileSync(hands);

  const app = await startApplication({ userData, env: { DISPLAY: '' }, endsWithQuestion: true });
  await isAsked(app.page, 1);
  // The list is compared as a whole, so a further button beside Quit, such as one to go on, would
  // fail the test.
  const said = await app.page.$$eval('h1, button', parts => parts.map(part => part.textContent));
  expect(said).toEqual(['Your hands need a newer Ostelvan', 'Quit']);
  await app.window.keyboard.press('Enter').catch(() => {}); // the window may be gone before the key is up
  await hasEnded(app.process);
  expect(readFileSync(hands).equals(before)).toBe(true);
  // The application has to end before it sets up the folder of the service, which the start would
  // otherwise leave behind.
  expect(readdirSync(userData)).not.toContain('service');
  await vi.waitFor(() => rmSync(userData, { recursive: true })); // the browser may still be writing
});
