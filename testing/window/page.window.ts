/*
 * Checks what the page does around its screens: the first run, code that comes late or not at all,
 * an import from the sidebar, and the check of the version. Each test starts an application of its
 * own, and after it the page must have thrown no error, so a failure that the page survives still
 * fails the test. Late and broken code is made by intercepting the window's requests for files
 * under `/assets/` by the name of their folder.
 */
import { mkdirSync, mkdtempSync, rmSync, utimesSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { HTTPRequest } from 'puppeteer-core';
import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type RunningApplication, skipFirstRun, startApplication } from '../application';
import { generateLibrary } from '../hands/library';
import { generateSession } from '../hands/sessions';
import { changeNext } from '../localService';
import { placeProgram } from '../programs';
import { recordTexts } from './recordTexts';

const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
const hands = join(folder, 'hands');
afterAll(() => rmSync(folder, { recursive: true }));

let app: RunningApplication;
beforeEach(async () => {
  // The folder comes first in PATH, so that a program placed there is taken instead of the
  // system's.
  const env = { PATH: `${folder}:${process.env.PATH}`, HOME: folder, DISPLAY: '', OSTELVAN_SERVICE_TEST: '1' };
  app = await startApplication({ env });
});
afterEach(async () => {
  expect(app.pageErrors).toEqual([]);
  await app.stop();
});

/**
 * Serves twice: as the sign that a screen is still loading, and in `countBlanks` as something that
 * keeps the window from counting as blank.
 */
const SHAPE = '[role=status][aria-label=Loading]';
const click = (name: string) => app.page.locator(`::-p-aria(${name})`).click();
const shows = (text: string) => app.page.waitForSelector(`::-p-text(${text})`);
const goTo = (path: string) => app.page.evaluate(to => location.assign(`#${to}`), path);
const isAt = (path: string) => vi.waitFor(() => expect(app.page.url()).toBe(`http://ostelvan.localhost/#${path}`));

test('every address leads to the first run until that is complete, and then to its screen', async () => {
  await isAt('/onboarding');
  // A mark that a real load of the page would wipe out. Finding it at the end proves that all the
  // steps between happened in one page.
  await app.page.evaluate(() => Object.assign(window, { isSamePage: true }));
  await goThroughFirstRun();
  await shows('Your results will appear here');
  expect(await app.page.evaluate(() => window.ostelvan.db.getPreference('onboarding_complete'))).toBe('true');

  // Before the page lies an empty one, from which nobody would find back.
  for (let steps = 0; steps < 3; steps++) await press('Control', '[');
  await shows('Your results will appear here');

  await app.page.evaluate(() => dispatchEvent(new Event('onboarding-reset')));
  await isAt('/onboarding');
  await goTo('/');
  await isAt('/onboarding');
  // Covers an address that changes while the page is still leading away from the one before.
  await comeBackAtOnce('/');
  await isAt('/onboarding');
  await goThroughFirstRun();
  await shows('Your results will appear here'); // until then the old screen stays
  await goTo('/onboarding');
  await shows('Skip for now');
  // An address without a screen leads to the start.
  await goTo('/nowhere');
  await isAt('/');
  expect(await app.page.evaluate(() => 'isSamePage' in window)).toBe(true);
});

test('while the code of a screen comes, its shape stands in the frame, and the window is never blank', async () => {
  await skipFirstRun(app);
  await shows('Your results will appear here');
  // Both watchers are installed before the first screen is opened, so that the first change is
  // covered too.
  const hold = await holdCode();
  const readBlanks = await countBlanks();
  // The parameter `folder` names the folder of the code, not the temporary one. The code is held
  // before the screen is opened and released once the shape has been seen, so the shape can't be
  // missed however fast the code would come.
  const opens = async (folder: string, open: () => Promise<void>, text: string, shape = `aside + main ${SHAPE}`) => {
    const release = hold(folder);
    await open();
    await app.page.waitForSelector(shape);
    release();
    await shows(text);
  };

  await opens('players', () => app.page.locator('aside >>> ::-p-aria(Players)').click(), 'Enable Analysis');
  await opens('analyze', () => goTo('/analyze'), 'Describe any spot');
  // The shape is looked for without the sidebar beside it.
  await opens('handDetail', () => goTo('/hand/1'), 'Hand not found', SHAPE);
  // Read before the next step, because a reload throws away the page in which the counter lives.
  expect(await readBlanks()).toBe(0);
  const startAt = async (path: string) => {
    await goTo(path);
    await app.reload(); // the page that is left has the same shape
  };
  // The change of address may already ask for the code, and the reload asks again, so requests of
  // a page that is gone can be among those held.
  await opens('spots', () => startAt('/spots'), 'Enable Analysis');
});

test('code that can not be read costs only what it is for, and is read when somebody asks again', async () => {
  const file = join(folder, 'played.txt');
  writeFileSync(file, generateSession({ seed: 4, hands: 60 }).text);
  await app.page.evaluate(async path => {
    localStorage.setItem('tablePreferences', '{"showHud":true}');
    await window.ostelvan.vov.enableVov();
    await window.ostelvan.watcher.importBulk([path], 'auto');
  }, file);
  await skipFirstRun(app);
  const breakCode = await letCodeBreak();

  // Set before the screen is opened for the first time, since code that the page has already read
  // would not be requested again.
  breakCode('leaks');
  await goTo('/leaks');
  await shows("This screen can't be shown right now");
  breakCode(null);
  await click('Try again');
  await shows('My Leaks');

  await goTo('/hand/1');
  breakCode('dossiers');
  const viewProfile = async () => {
    await app.page.locator('[aria-label^="Statistics of"]').click();
    await click('View Profile →');
  };
  await viewProfile();
  await shows("This player's file can't be shown right now");
  breakCode(null);
  // Opening the profile again is the second try here; there is no button to press for it.
  await viewProfile();
  await shows('Known Positions');
});

test('a folder chosen in the sidebar is imported, the banner tells how far it is, the badge what is new', async () => {
  await skipFirstRun(app);
  mkdirSync(hands);
  for (const { name, text } of generateLibrary({ seed: 1, hands: 4000, rooms: ['pokerstars'] })) {
    writeFileSync(join(hands, name), text);
  }
  for (const seed of [2, 3]) {
    // The seed is also the age in days, so the two sessions lie two and three days back.
    const startedAtMs = Date.now() - seed * 24 * 60 * 60 * 1000;
    const file = join(hands, `recent ${seed}.txt`);
    writeFileSync(file, generateSession({ seed, hands: 100, startedAtMs }).text);
    utimesSync(file, startedAtMs / 1000, startedAtMs / 1000); // one written just now is still being played
  }
  // `zenity` prints the chosen folder, so a script that echoes the path acts as a person who has
  // picked it.
  placeProgram(folder, 'zenity', `echo '${hands}'`);
  // `void` drops the promise, so that `evaluate` does not wait for it.
  await app.page.evaluate(() => void window.ostelvan.vov.enableVov());
  // Starts before the import, because texts of the banner may be gone before a single look would
  // find them.
  const told = await recordTexts(app.page, '[role=status]');

  await app.page.locator('aside >>> ::-p-aria(Import Hands)').click();
  await app.page.locator('::-p-text(Your whole hand history)').click();
  // 4,000 hands of the library and twice 100 recent ones.
  await vi.waitFor(async () => expect(await told()).toContain('4,200 hands imported and analyzed'));
  const texts = (await told()).join('\n');
  // From "file 3 of 12 · 1,200 hands" this takes "1,200". At least three different counts show
  // that the banner moved on and did not jump from start to end.
  const counts = [...texts.matchAll(/file \d+ of \d+ · ([\d,]+) hands/g)].map(([, count]) => count);
  expect(new Set(counts).size).toBeGreaterThan(2);
  // The two recent sessions; those of the library are not counted as new.
  await app.page.waitForSelector('::-p-aria(2 unanalyzed sessions)');
});

test('an unsupported version stops everything, and a check that fails stops nothing', async () => {
  await skipFirstRun(app);
  const serviceUrl = await findServiceUrl();
  // Arranged before the reload, because the page asks for the version as it loads. The refusal
  // must not keep the start screen away.
  await changeNext(serviceUrl, 'GET /v1/app/version-check', { refusal: { status: 503 } });
  await app.reload();
  await shows('Welcome back');
  await changeNext(serviceUrl, 'GET /v1/app/version-check', {
    answer: { supported: false, message: 'Please update.', minVersion: '9.0.0' },
  });
  await app.reload();
  await shows('Minimum required version: 9.0.0');
  // Without navigation there is no way past the message.
  expect(await app.page.$$('nav')).toEqual([]);
});

async function goThroughFirstRun() {
  await app.page.evaluate(() => localStorage.setItem('ostelvan_seen_guide', 'true'));
  await click('Skip for now');
  await click('Get started');
}

/** Goes to an address, and once more in the moment in which the page leads elsewhere. Ends when it has done so again. */
const comeBackAtOnce = (path: string) =>
  app.page.evaluate(to => {
    // The page leads elsewhere through `history.replaceState`, so wrapping it shows the exact
    // moment. The first call sets the address again right after the page has left it, and the
    // second ends the wait. `bind` is needed because the browser refuses the method without its
    // `history`. A page that does not lead away twice leaves the promise open, and the test runs
    // into its time limit.
    const replace = history.replaceState.bind(history);
    return new Promise<void>(resolve => {
      history.replaceState = (...state) => {
        replace(...state);
        history.replaceState = (...again) => {
          replace(...again);
          resolve();
        };
        location.hash = to;
      };
      location.hash = to;
    });
  }, path);

/** Answers a function that keeps the code of a folder from the page, until the function that this one gives is called. */
async function holdCode() {
  // Shared by the listener and the functions below; it names one folder at a time. While
  // interception is on, a request waits until it is answered, so whatever is not held has to be
  // continued at once.
  let held: { folder: string; requests: HTTPRequest[] } | null = null;
  await app.window.setRequestInterception(true);
  app.window.on('request', request => {
    if (held && request.url().includes(`/assets/${held.folder}-`)) held.requests.push(request);
    else void request.continue();
  });
  return (folder: string) => {
    // Kept apart from `held`, so that a release finds its own requests even when another folder is
    // held by then.
    const own = { folder, requests: [] as HTTPRequest[] };
    held = own;
    return () => {
      // Cleared first, so that requests which come from now on pass straight through.
      held = null;
      for (const request of own.requests) request.continue().catch(() => {}); // a page that was left waits no more
    };
  };
}

/** Answers a function that names the folder whose code the page can't read from now on. */
async function letCodeBreak() {
  let broken: string | null = null;
  await app.window.setRequestInterception(true);
  // Reads `broken` at each request, so a change takes effect with the next one. `null` lets
  // everything through.
  app.window.on('request', request => {
    if (broken && request.url().includes(`/assets/${broken}-`)) void request.respond({ status: 500 });
    else void request.continue();
  });
  return (folder: string | null) => {
    broken = folder;
  };
}

/** Answers a function that says how often the window has shown neither text nor shape since. */
async function countBlanks() {
  // The handle keeps the object in the page, where the timer goes on counting in it, and the
  // returned function reads the current number.
  const blanks = await app.page.evaluateHandle(shape => {
    const counted = { blanks: 0 };
    setInterval(() => {
      // biome-ignore lint/performance/useDomNodeTextContent: what is hidden doesn't count
      if (!document.body.innerText.trim() && !document.querySelector(shape)?.checkVisibility()) counted.blanks++;
    }, 5);
    return counted;
  }, SHAPE);
  return () => blanks.evaluate(counted => counted.blanks);
}

async function press(...keys: string[]) {
  // Keys go down in order and up in reverse: Control, `[`, then `[`, Control. So Control is still
  // held while the other key is pressed.
  for (const key of keys) await app.window.keyboard.down(key as never);
  for (const key of keys.reverse()) await app.window.keyboard.up(key as never);
}

const findServiceUrl = () => app.page.evaluate(() => window.ostelvanOutside!.serviceUrl!);
