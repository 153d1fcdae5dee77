import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import type { AnalysisSnapshot } from '../../bridge/service';
import type { StreetArtifact } from '../../solver/street';
import { type RunningApplication, skipFirstRun, startApplication } from '../application';
import { placeBrowser } from '../playersBrowser';
import { CHECKED_ACES } from '../quickHands';
import { writeShortHand } from '../shortHand';

const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
const userData = join(folder, 'data');
const browser = placeBrowser(folder);
const env = { ...browser.env, OSTELVAN_SERVICE_TEST: '1' };

let app: RunningApplication;
beforeAll(async () => {
  app = await startApplication({ userData, env });
  await skipFirstRun(app);
  await browser.signIn(app);
  const file = join(folder, 'hand.txt');
  writeFileSync(file, writeShortHand(CHECKED_ACES));
  await app.page.evaluate(async path => {
    await window.ostelvan.watcher.importBulk([path], 'unknown');
    await window.ostelvan.analysis.analyzeHand(1);
  }, file);
  await vi.waitFor(async () => expect(await isAnalyzed()).toBe(true), { interval: 200 });
  await openHand();
});
afterAll(async () => {
  expect(app.pageErrors).toEqual([]);
  await app.stop();
  rmSync(folder, { recursive: true });
});

const isAnalyzed = () =>
  app.page.evaluate(async () => (await window.ostelvan.db.getHand(1))?.analysis_status === 'complete');

async function openHand() {
  await app.window.setViewport({ width: 1280, height: 900 });
  await app.page.evaluate(() => location.assign('#/hands'));
  await app.page.locator('tbody tr[aria-rowindex]').click();
  await app.page.waitForSelector('[aria-label=Coach]');
}

const tab = (name: string) => app.page.locator(`[aria-label=Coach] ::-p-aria(${name}[role="tab"])`);
const conversation = () => app.page.$eval('[role=log]', log => log.textContent!);

/** How often the solver checks with a starting hand, as its solve has it. */
const checkShares = (handClass: string) =>
  app.page.evaluate(async wanted => {
    const { token } = await window.ostelvan.auth.getToken();
    const { snapshots } = (await window.ostelvan.db.getAnalysis(1))!;
    const decisions: AnalysisSnapshot[] = JSON.parse(snapshots!);
    return Promise.all(
      ['FLOP', 'TURN'].map(async street => {
        const { solveKey, nodeIndex } = decisions.find(one => one.street === street)!.solverRef!;
        const url = `${window.ostelvanOutside!.serviceUrl}/v1/artifacts/${solveKey}`;
        const solve: StreetArtifact = await (
          await fetch(url, { headers: { Authorization: `Bearer ${token}` } })
        ).json();
        const { classes, menu } = solve.viewer.nodes[nodeIndex]!;
        const pct = classes[wanted]![menu.indexOf('X')]! * 100;
        return `${pct >= 0.05 && pct < 1 ? pct.toFixed(1) : Math.round(pct)}%`;
      }),
    );
  }, handClass);

test('a question typed below the table is answered beside it, for each decision with its own figure', async () => {
  await app.page
    .locator('input[placeholder="Ask about this spot..."]')
    .fill('How often do I check with KK on the flop and on the turn?');
  await app.window.keyboard.press('Enter');
  await app.page.waitForSelector('::-p-aria(Good answer[role="button"])');
  const shares = [...(await conversation()).matchAll(/solver checks ([\d.]+%)/g)].map(([, share]) => share);
  expect(shares).toEqual(await checkShares('KK'));
});

test('the conversation is there after a restart, and goes on', async () => {
  const before = await conversation();
  await app.stop();
  app = await startApplication({ userData, env });
  await browser.signIn(app);
  await openHand();
  await tab('Chat').click();
  await app.page.waitForSelector('::-p-aria(Good answer[role="button"])');
  const answered = (text: string) => text.replace(/Reading the \w+'s solve\s*/g, '').replace(/\s+/g, ' ');
  expect(answered(await conversation())).toBe(answered(before));

  await app.page.locator('[aria-label=Coach] input').fill('And with AKs?');
  await app.window.keyboard.press('Enter');
  await vi.waitFor(async () => expect((await conversation()).match(/With AKs the solver checks/g)).toHaveLength(2));
});

test('the decision in view has its comment, and its notes stay while the player looks at something else', async () => {
  await tab('Notes').click();
  await app.page.locator('[aria-label=Coach] .tiptap').click();
  await app.window.keyboard.type('Ask him again');
  await tab('Insight').click();
  await app.window.keyboard.press('3');
  await app.page.waitForSelector('[aria-label=Coach] ::-p-text(SB decision · Turn)');
  await app.page.locator('[aria-label=Coach] ::-p-text(Go to your decision)').click();
  await app.page.waitForSelector('[aria-label=Coach] ::-p-text(Takeaway)');
  await tab('Notes').click();
  expect(await app.page.$eval('.tiptap', editor => editor.textContent)).toBe('Ask him again');
});
