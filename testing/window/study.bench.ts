/*
 * Measures how long a session of ten hands takes to be studied and the longest gap between two
 * frames meanwhile, with a session of one hand as the floor for both. It builds the application,
 * starts it on an empty data folder, signs in and lets `study` import and analyze the two sessions
 * one after the other. That order matters, because `study` opens each session by the number it is
 * given.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { build } from '../../tools/build';
import { skipFirstRun, startApplication } from '../application';
import { reportBench } from '../benchmark';
import { placeBrowser } from '../playersBrowser';
import { type ShortHand, writeShortHand } from '../shortHand';

/** From the press to a studied session of ten hands, each with a flop of its own, and how long the page stands still meanwhile. */
const HAND: ShortHand = {
  hero: 'BTN',
  cards: 'AhQd',
  preflop: 'BTN r2.5, BB c',
  flop: 'BB x, BTN b1.8, BB c',
  turn: 'BB x, BTN x',
  river: 'BB x, BTN b4, BB f',
};
/**
 * The first of the eleven boards goes to the session of one hand and the other ten to the long
 * one, so the long session meets no flop that was already solved.
 */
const [FIRST_BOARD, ...BOARDS] = [
  ...['Tc9c6d3h2s', 'Ks8s3d4h9c', 'Qh7h2c5dKd', 'Jc9c4d2s7h', 'As6d3h8cTc', 'Td8d5dKc2h'],
  ...['9s9d4cQh3s', 'KhQc6h5s2d', '7c6c2hAdJh', 'Ac8h8d3c5s', 'Jh5c3d9dKs'],
];

await build();
const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
const browser = placeBrowser(folder);
const app = await startApplication({ userData: join(folder, 'data'), env: browser.env });
try {
  await skipFirstRun(app);
  await browser.signIn(app);
  const [one, ten] = [await study(1, [FIRST_BOARD!]), await study(2, BOARDS)];
  reportBench('a session of ten hands is studied', {
    value: ten.seconds,
    floor: one.seconds,
    unit: 's',
    floorName: 'a session of one hand',
  });
  reportBench('the page stands still meanwhile', {
    value: ten.longestFrameMs,
    floor: one.longestFrameMs,
    unit: 'ms at most',
    floorName: 'a session of one hand',
  });
} finally {
  await app.stop();
  rmSync(folder, { recursive: true });
}

async function study(session: number, boards: string[]) {
  const file = join(folder, `table ${session}.txt`);
  // Makes every hand distinct in number and time. The fourth hand of session 2 gets number
  // 24000002103 and time 20:18:02. Each replacement changes the first match only.
  const texts = boards.map((board, i) =>
    writeShortHand({ ...HAND, board })
      .replace('24000000001', `2400000${session}${100 + i}`)
      .replace('20:15:00', `20:${15 + i}:0${session}`)
      .replace('Elara', `Elara ${session}`),
  );
  writeFileSync(file, texts.join('\n\n\n'));
  const { page } = app;
  await page.evaluate(path => window.ostelvan.watcher.importBulk([path], 'unknown'), file);
  // The number is taken to be the session's id, which holds because the data folder starts empty
  // and each import makes one session.
  await page.evaluate(id => location.assign(`#/session/${id}`), session);
  await page.locator('header ::-p-text(Analyze Session)').click();
  await page.locator('[role=dialog] ::-p-aria(Analyze[role="button"])').click();
  const startedMs = performance.now();
  // A handle keeps the object in the page, where it goes on changing. Its value is read once the
  // session is analyzed.
  const frames = await page.evaluateHandle(watchFrames);
  // Looks every 100 ms, so the measured time can be late by about that much.
  while (!(await page.$('header ::-p-text(Analyzed)'))) await wait(100);
  return { seconds: (performance.now() - startedMs) / 1000, longestFrameMs: (await frames.jsonValue()).longestMs };
}

/** Runs in the page, to its end. */
function watchFrames() {
  const frames = { longestMs: 0 };
  // Not awaited, because the loop has no end. The caller gets `frames` at once, and the loop keeps
  // updating that same object.
  void (async () => {
    for (let lastMs = performance.now(); ; ) {
      await new Promise(requestAnimationFrame);
      const nowMs = performance.now();
      // While the page is busy no frame callback runs, so the gap to the next one shows how long
      // it stood still.
      frames.longestMs = Math.max(frames.longestMs, nowMs - lastMs);
      lastMs = nowMs;
    }
  })();
  return frames;
}
