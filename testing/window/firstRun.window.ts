/*
 * Takes the application through its first start, once with hands already on the computer and once
 * with an empty folder that the user picks. Each test writes hand files into a temporary folder,
 * starts the application with an environment that points there, and clicks through the setup.
 * Afterwards it checks the stored room settings and adds a new file, which must be imported
 * without further clicks. The running application is held in one shared variable, which the hook
 * after each test stops.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { afterAll, afterEach, expect, test, vi } from 'vitest';
import { type RunningApplication, startApplication } from '../application';
import { readTotals } from '../backgroundWork';
import { generateLibrary } from '../hands/library';
import { generateSession } from '../hands/sessions';
import type { WrittenRoom } from '../hands/writers';
import { placeProgram } from '../programs';

const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
const computer = join(folder, 'computer');
const home = join(folder, 'home');
const POKERSTARS = join(computer, 'C/Users/Player/AppData/Local/PokerStars/HandHistory');
const WINAMAX = join(computer, 'C/Users/Player/AppData/Roaming/winamax/documents/accounts');

let app: RunningApplication;
/**
 * The name chooses the data folder, so a second start under the same name finds what the first one
 * stored.
 */
const start = async (name: string, env: NodeJS.ProcessEnv) => {
  // The temporary folder comes first in the path, so a program placed there is found before one of
  // the same name on the system.
  const path = `${folder}:${process.env.PATH}`;
  app = await startApplication({ userData: join(folder, name), env: { DISPLAY: '', HOME: home, PATH: path, ...env } });
};
// This hook sees the application that was started last, as each start replaces the variable.
afterEach(async () => {
  expect(app.pageErrors).toEqual([]);
  await app.stop();
});
afterAll(() => rmSync(folder, { recursive: true }));

const button = (name: string) => app.page.locator(`::-p-aria(${name}[role="button"])`);
const shows = (text: string) => app.page.waitForSelector(`::-p-text(${text})`);
const storesHands = (hands: number) =>
  vi.waitFor(async () => expect((await readTotals(app)).hands).toBe(hands), { interval: 200 });
/**
 * Reduces each room to the three values that setup decides: its name, its folder and whether it is
 * watched.
 */
const readRooms = async () =>
  (await app.page.evaluate(() => window.ostelvan.db.getRoomConfigs())).map(room => [
    room.room_name,
    room.folder_path,
    room.auto_watch,
  ]);

test('finds the hands of this computer, imports them all and watches their folders from then on', async () => {
  // Each call writes 300 hands, which makes the 600 expected below, in however many files the
  // generator yields.
  const files = [...writeLibrary(POKERSTARS, 'pokerstars'), ...writeLibrary(WINAMAX, 'winamax')];
  await start('found', { OSTELVAN_HH_DETECT_ROOT: computer });
  await shows('Found hands from PokerStars and');
  await button(`Import ${files.length} files`).click();
  await button('Skip for now').click();
  await shows(`600 hands from ${files.length} files are ready to review.`);
  expect(await readTotals(app)).toMatchObject({ hands: 600 });
  await button('Open dashboard').click();
  await shows('Watching: 2 rooms');
  expect(await readRooms()).toEqual([
    ['pokerstars', POKERSTARS, 1],
    ['winamax', WINAMAX, 1],
  ]);

  await app.stop();
  // Same data, but no detection root this time: the two watched rooms have to come from what was
  // stored. The 5 new hands then raise the total from 600 to 605.
  await start('found', {});
  await shows('Watching: 2 rooms');
  write(join(WINAMAX, 'Hero/history/new.txt'), generateSession({ seed: 77, hands: 5, room: 'winamax' }).text);
  await storesHands(605);
});

test('watches the empty folder that the user chose, and asks for his language as it is stored', async () => {
  const usual = join(home, 'Documents/PokerStars/HandHistory');
  writeLibrary(usual, 'pokerstars');
  const chosen = join(folder, 'chosen');
  mkdirSync(chosen);
  // The fake chooser prints the folder's path, as zenity does for a folder that the user has
  // picked.
  placeProgram(folder, 'zenity', `echo '${chosen}'`);

  await start('chosen', {});
  // The language is stored first and the page then reloaded, so setup has to start from the stored
  // value and show German as already chosen.
  await app.page.evaluate(() => window.ostelvan.db.setPreference('analysisLanguage', 'de'));
  await app.reload();
  await button('PokerStars').click();
  // Two quick presses must move on by one step only, so the step with the folder still has to
  // appear.
  await pressTwice('Continue');
  await shows(usual);
  await button('Change PokerStars').click();
  await shows('No hands here yet.');
  await button('Continue').click();
  await app.page.waitForSelector('::-p-aria(German Deutsch[role="radio"])[aria-checked=true]');
  await pressTwice('Continue');
  await button('Skip for now').click();
  await shows('No hands yet. Play a session and Ostelvan picks it up automatically.');
  await button('Get started').click();
  await shows('Watching: Pokerstars');
  expect(await readRooms()).toEqual([['pokerstars', chosen, 1]]);
  write(join(chosen, 'new.txt'), generateSession({ seed: 78, hands: 5 }).text);
  // The usual folder holds 300 hands, so a total of exactly 5 also shows that it was not imported.
  await storesHands(5);
});

/** Both presses come before the screen can change. */
const pressTwice = (name: string) =>
  button(name)
    .map(element => {
      for (const _ of [1, 2]) (element as HTMLElement).click();
      return true;
    })
    .wait();

function writeLibrary(path: string, room: WrittenRoom) {
  // The seed is the length of the room's name, 10 for pokerstars and 7 for winamax, so the rooms
  // get different hands that are the same in each run.
  const files = [...generateLibrary({ seed: room.length, hands: 300, rooms: [room] })];
  for (const { name, text } of files) write(join(path, 'Hero', name), text);
  return files;
}

function write(file: string, text: string) {
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, text);
}
