import { mkdirSync, mkdtempSync, rmSync, utimesSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { type RunningApplication, startApplication } from '../application';
import { generateLibrary } from '../hands/library';
import { generateSession } from '../hands/sessions';
import { changeNext } from '../localService';
import { placeProgram } from '../programs';
import { recordTexts } from './recordTexts';

const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
const hands = join(folder, 'hands');

let app: RunningApplication;
beforeAll(async () => {
  app = await startApplication({
    userData: join(folder, 'data'),
    env: { PATH: `${folder}:${process.env.PATH}`, DISPLAY: '', OSTELVAN_SERVICE_TEST: '1' },
  });
});
afterAll(async () => {
  expect(app.pageErrors).toEqual([]);
  await app.stop();
  rmSync(folder, { recursive: true });
});

const click = (name: string) => app.page.locator(`::-p-aria(${name})`).click();
const shows = (text: string) => app.page.waitForSelector(`::-p-text(${text})`);
const goTo = (path: string) => app.page.evaluate(to => location.assign(`#${to}`), path);
const isAt = (path: string) => vi.waitFor(() => expect(app.page.url()).toBe(`http://ostelvan.localhost/#${path}`));

test('every address leads to the first run until that is complete, and then to its screen', async () => {
  await isAt('/onboarding');
  await app.page.evaluate(() => Object.assign(window, { isSamePage: true }));
  await skipFirstRun();
  await shows('Your results will appear here');
  expect(await app.page.evaluate(() => window.ostelvan.db.getPreference('onboarding_complete'))).toBe('true');

  // Before the page lies an empty one, from which nobody would find back.
  for (let steps = 0; steps < 3; steps++) await press('Control', '[');
  await shows('Your results will appear here');

  await app.page.evaluate(() => dispatchEvent(new Event('onboarding-reset')));
  await isAt('/onboarding');
  await goTo('/');
  await isAt('/onboarding');
  await skipFirstRun();
  await isAt('/');
  await goTo('/onboarding');
  await shows('Skip for now');
  await goTo('/nowhere');
  await isAt('/');
  expect(await app.page.evaluate(() => 'isSamePage' in window)).toBe(true);
});

test('the frame stays in sight while a screen opens for the first time', async () => {
  await goTo('/');
  await shows('Your results will appear here');
  const wasHidden = await app.page.evaluate(async () => {
    const frame = document.querySelector('aside')!;
    let wasHidden = false;
    location.hash = '#/leaks';
    while (!wasHidden && !document.querySelector('main')?.textContent.includes('Enable Analysis')) {
      await new Promise(resolve => setTimeout(resolve, 10));
      wasHidden = !frame.checkVisibility();
    }
    return wasHidden;
  });
  expect(wasHidden).toBe(false);
  await goTo('/');
});

test('a folder chosen in the sidebar is imported, the banner tells how far it is, the badge what is new', async () => {
  mkdirSync(hands);
  for (const { name, text } of generateLibrary({ seed: 1, hands: 4000, rooms: ['pokerstars'] })) {
    writeFileSync(join(hands, name), text);
  }
  for (const seed of [2, 3]) {
    const startedAtMs = Date.now() - seed * 24 * 60 * 60 * 1000;
    const file = join(hands, `recent ${seed}.txt`);
    writeFileSync(file, generateSession({ seed, hands: 100, startedAtMs }).text);
    utimesSync(file, startedAtMs / 1000, startedAtMs / 1000); // one written just now is still being played
  }
  placeProgram(folder, 'zenity', `echo '${hands}'`);
  await app.page.evaluate(() => void window.ostelvan.vov.enableVov());
  const told = await recordTexts(app.page, '[role=status]');

  await app.page.locator('aside >>> ::-p-aria(Import Hands)').click();
  await app.page.locator('::-p-text(Your whole hand history)').click();
  await vi.waitFor(async () => expect(await told()).toContain('4,200 hands imported and analyzed'));
  const texts = (await told()).join('\n');
  const counts = [...texts.matchAll(/file \d+ of \d+ · ([\d,]+) hands/g)].map(([, count]) => count);
  expect(new Set(counts).size).toBeGreaterThan(2);
  await app.page.waitForSelector('::-p-aria(2 unanalyzed sessions)');
});

test('an unsupported version stops everything, and a check that fails stops nothing', async () => {
  const serviceUrl = await findServiceUrl();
  await changeNext(serviceUrl, 'GET /v1/app/version-check', { refusal: { status: 503 } });
  await app.reload();
  await shows('Welcome back');
  await changeNext(serviceUrl, 'GET /v1/app/version-check', {
    answer: { supported: false, message: 'Please update.', minVersion: '9.0.0' },
  });
  await app.reload();
  await shows('Minimum required version: 9.0.0');
  expect(await app.page.$$('nav')).toEqual([]);
});

async function skipFirstRun() {
  await app.page.evaluate(() => localStorage.setItem('ostelvan_seen_guide', 'true'));
  await click('Skip for now');
  await click('Get started');
}

async function press(...keys: string[]) {
  for (const key of keys) await app.window.keyboard.down(key as never);
  for (const key of keys.reverse()) await app.window.keyboard.up(key as never);
}

const findServiceUrl = () => app.page.evaluate(() => window.ostelvanOutside!.serviceUrl!);
