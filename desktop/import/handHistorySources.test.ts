/*
 * Builds folder trees under a temporary root and checks which of them are taken for sources of
 * hand histories. The root reaches the code through an environment variable that is read anew at
 * each call. The two platform runs and the test of the fullest folder share one tree that keeps
 * growing: the latter needs the PokerStars.EU file of the win32 run, so it has to come after it.
 * The last two tests point the variable at subfolders of their own.
 */
import { mkdirSync, mkdtempSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest';
import { detectHandHistorySources, findSourceFolder } from './handHistorySources';
import sources from './handHistorySources.json';

const root = mkdtempSync(join(tmpdir(), 'ostelvan-'));
afterAll(() => rmSync(root, { recursive: true }));
beforeEach(() => void vi.stubEnv('OSTELVAN_HH_DETECT_ROOT', root));
// Takes back the platform that a run of test.each sets; without one, a root means win32.
afterEach(() => void vi.unstubAllEnvs());

function write(...paths: string[]) {
  for (const path of paths) {
    mkdirSync(dirname(join(root, path)), { recursive: true });
    writeFileSync(join(root, path), '');
  }
}

const LOCAL = 'C/Users/Player/AppData/Local';
const LIBRARY = 'Users/Player/Library';
/**
 * The order counts: sources are detected rooms first, then trackers, and the lists are compared
 * unsorted.
 */
const FOLDERS = {
  win32: {
    pokerstars: `${LOCAL}/PokerStars.EU/HandHistory`,
    acr: 'C/AmericasCardroom/handHistory',
    winamax: 'C/Users/Player/AppData/Roaming/winamax/documents/accounts',
    ipoker: 'C/Program Files (x86)/Some Room/data/hero/History/Data',
    '888poker': 'C/Users/Player/Documents/888poker/HandHistory',
    partypoker: 'C/Program Files/PartyGaming/PartyPoker/HandHistory',
    ignition: 'C/Bovada Poker/Hand History',
    pt4: `${LOCAL}/PokerTracker 4/Processed`,
    hm3: 'C/HM3Archive',
    h2n: 'C/MyHandsArchive_H2N',
  },
  darwin: {
    pokerstars: `${LIBRARY}/Application Support/PokerStarsUK/HandHistory`,
    winamax: 'Users/Player/Documents/Winamax Poker/accounts',
    ipoker: `${LIBRARY}/Containers/com.room/Data/Library/Application Support/Room/hero/History/Data`,
    '888poker': `${LIBRARY}/Application Support/888poker/888poker/HandHistory`,
    partypoker: 'Users/Player/partypoker/HandHistory',
    ignition: 'Applications/Ignition.APP/Contents/MacOS/Hand History',
    pt4: 'Users/Player/Documents/PokerTracker/Processed',
  },
};

test.each(['win32', 'darwin'] as const)('finds every source that has folders on %s', async platform => {
  vi.stubEnv('OSTELVAN_HH_DETECT_PLATFORM', platform);
  const folders = Object.entries(FOLDERS[platform]);
  const known = Object.entries({ ...sources.rooms, ...sources.trackers }).filter(([, { paths }]) => platform in paths);
  write(...folders.map(([, folder]) => `${folder}/Hero/a.TXT`));
  const detected = await detectHandHistorySources();
  expect(detected.map(({ id, path }) => [id, path])).toEqual(folders.map(([id, folder]) => [id, join(root, folder)]));
  // A source that gets paths for this platform in the JSON but no folder above fails here.
  expect(folders.map(([id]) => id)).toEqual(known.map(([id]) => id));
  expect(detected.every(({ fileCount, files }) => fileCount === 1 && files[0]!.endsWith('a.TXT'))).toBe(true);
});

test('takes the fullest folder, the first of equals, and looks four levels deep', async () => {
  const pathOf = async () => (await findSourceFolder('pokerstars'))?.path;
  // HandHistory itself is depth 0, so folder 4 is still read and folder 5 is not, and .csv is no
  // watched extension: 0 files against 1 in PokerStars.EU.
  write(`${LOCAL}/PokerStars/HandHistory/1/2/3/4/5/too-deep.txt`, `${LOCAL}/PokerStars/HandHistory/notes.csv`);
  expect(await pathOf()).toBe(join(root, LOCAL, 'PokerStars.EU/HandHistory'));
  // Now it is 1 against 1, and an equal count does not replace the folder that was found earlier.
  write(`${LOCAL}/PokerStars/HandHistory/1/2/3/4/b.xml`);
  expect(await pathOf()).toBe(join(root, LOCAL, 'PokerStars/HandHistory'));
});

test('finds Documents that OneDrive keeps on another disk', async () => {
  vi.stubEnv('OSTELVAN_HH_DETECT_ROOT', join(root, 'cloud'));
  // The first file is there only to create the Player folder, in which the link is laid.
  write('cloud/C/Users/Player/hello.txt', 'cloud/D/Dokumente/888poker/HandHistory/a.txt');
  const cloud = join(root, 'cloud/C/Users/Player/OneDrive - Club');
  symlinkSync(join(root, 'cloud/D'), cloud, 'junction');
  expect((await findSourceFolder('888poker'))?.path).toBe(join(cloud, 'Dokumente/888poker/HandHistory'));
});

test('an empty folder is found, but it is no detected source', async () => {
  vi.stubEnv('OSTELVAN_HH_DETECT_ROOT', join(root, 'other'));
  write('other/C/HM3Archive/readme.md');
  // A .md file does not count, so the folder has 0 files: enough to be found, too few to be
  // detected.
  expect(await findSourceFolder('hm3')).toEqual({ path: join(root, 'other/C/HM3Archive'), fileCount: 0, files: [] });
  expect([await detectHandHistorySources(), await findSourceFolder('unknown')]).toEqual([[], null]);
});
