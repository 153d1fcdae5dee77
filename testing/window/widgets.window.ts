/*
 * Checks the widgets in a real page, with a real pointer and keyboard: analysis figures, coach
 * comments, hover cards, the range painter and the replay bar. The tests share one gallery page,
 * and each opens its own scenes first, so nothing carries over from the one before. Whatever
 * appears or goes after an input is polled for, while the painted range is read at once.
 */
import type { ElementHandle } from 'puppeteer-core';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import type { ServiceHand } from '../../bridge/service';
import { openGallery } from '../gallery/openGallery';

let gallery: Awaited<ReturnType<typeof openGallery>>;
let page: typeof gallery.page;
const open = async (scenes: string, width = 1280, height = 900) => {
  await page.setViewport({ width, height });
  await gallery.open(scenes);
};

beforeAll(async () => {
  gallery = await openGallery();
  page = gallery.page;
});
afterAll(() => gallery.close());

test('over a solved decision every widget says what the solve says', async () => {
  await open('widgets/AnalysisCards,widgets/renderAnalysisTool,widgets/EquityPanel');
  const hand: ServiceHand = await page.evaluate(async () => (await fetch('/solved.json')).json());
  // The last snapshot is the decision that is compared; the widgets are expected to show its
  // figures.
  const { solver, snapshotInput } = hand.analysis!.snapshots.at(-1)!;
  const { handFeatures, comboStrategy, blockerImpact, optimalStrategy } = solver!;
  const { potOdds } = snapshotInput;
  // Besides guarding the example hand, this narrows the type, so the odds below can be read
  // without further checks.
  if (!potOdds.isFacingBet) throw new Error('The hand must end against a bet');
  const whole = (value: number) => `${Math.round(value)}%`;
  const textOf = (box: string) =>
    page.$eval(`[aria-label="A solved decision"] [aria-label="${box}"]`, element => element.textContent);

  const equity = handFeatures!.equityVsRange!;
  // These boxes show the equity with one decimal, while the sentence checked below rounds it:
  // 42.36 is looked for as 42.4% and then as 42%.
  for (const box of ['equity', '<equity>', 'compact', 'odds'])
    expect(await textOf(box)).toContain(`${equity.toFixed(1)}%`);
  expect(await textOf('equity')).toContain(`with ${whole(equity)} equity`);

  expect(await textOf('odds')).toContain(`${potOdds.impliedOddsPercentage.toFixed(1)}%`);
  for (const box of ['odds', 'equity', 'compact']) {
    expect(await textOf(box)).toContain(potOdds.potOddsRatio);
    // This value is a fraction, unlike the frequencies further down, which are percentages
    // already: 0.667 becomes 67%.
    expect(await textOf(box)).toContain(whole(potOdds.mdf_if_heads_up * 100));
  }

  for (const { frequency } of comboStrategy!.topActions) expect(await textOf('mix')).toContain(whole(frequency));
  for (const { frequency } of optimalStrategy.actionFrequencies)
    expect(await textOf('<mix>')).toContain(whole(frequency));
  for (const box of ['blocker', '<blockers>', 'compact']) {
    expect(await textOf(box)).toContain(whole(blockerImpact!.valueBlockedPct));
  }
  expect(await textOf('blocker')).toContain('bluffs free'); // he faces a bet
});

test('a comment shows no trace of its markup', async () => {
  await open('widgets/CoachMarkdown');
  const text = await page.$eval('[aria-label=comment] .coach-text', element => element.textContent);
  expect(text).toContain('You hold AhKh on Board: Ks 7d 2c and need little equity');
  expect(text).toContain('Optimal Play');
  expect(text).toContain('SPR < 3 and equity > 50%');
  // Rejects leftover asterisks, backticks, pipes, brackets, hashes and link schemes. An angle
  // bracket counts only right before a letter or digit, so "SPR < 3" with its space passes and an
  // unrendered tag doesn't.
  expect(text).not.toMatch(/[*`|[\]#]|:\/\/|<\w/);
});

const card = () => page.$('[role=tooltip]');
const cardText = () => page.evaluate(() => document.querySelector('[role=tooltip]')?.textContent ?? null);

test('at every edge of a small window a word opens its card whole, by pointer, click and keyboard', async () => {
  await open('widgets/SolverTermHoverCard', 800, 600);
  const words = await page.$$('[role=button]');
  expect(words).toHaveLength(18);
  for (const word of words) {
    await word.hover();
    // The card of the word before may still be open, so its box is measured only once the card
    // belongs to this word.
    const box = await vi.waitUntil(async () => (await isAbout(word)) && (await card())?.boundingBox());
    // The four numbers are the gaps to the left, top, right and bottom of the 800 by 600 window. A
    // card at x 500 that is 289 wide leaves 11 on the right and just passes.
    expect([box.x, box.y, 800 - box.x - box.width, 600 - box.y - box.height].every(edge => edge >= 11)).toBe(true);
  }

  const [first] = words as [ElementHandle<Element>];
  await first.click(); // the pointer comes first, so this closes what it opened
  await vi.waitFor(async () => expect(await cardText()).toBeNull());
  await first.click();
  await vi.waitFor(async () => expect(await cardText()).toContain('equity'));
  await page.mouse.move(400, 200);
  await vi.waitFor(async () => expect(await cardText()).toBeNull());

  await first.focus();
  // Tab leads from the first word to the second, whose card is about pot odds. Escape closes the
  // card but leaves the focus there, so Enter can open the same one again.
  await page.keyboard.press('Tab');
  await vi.waitFor(async () => expect(await cardText()).toContain('Pot Odds'));
  await page.keyboard.press('Escape');
  await vi.waitFor(async () => expect(await cardText()).toBeNull());
  await page.keyboard.press('Enter');
  await vi.waitFor(async () => expect(await cardText()).toContain('Pot Odds'));
});

/** Whether the open card is the word's own. */
const isAbout = (word: ElementHandle<Element>) =>
  word.evaluate(element => document.querySelector('[role=tooltip]')?.id === element.getAttribute('aria-describedby'));

test('the mouse paints a range: a stroke adds or removes, and ends where it leaves the grid', async () => {
  await open('widgets/RangeGrid');
  const painter = (await page.$('[aria-label=Painter]'))!;
  // The mouse works in coordinates of the window, so the grid has to be in view before moveTo aims
  // at the centre of a cell.
  await painter.evaluate(element => element.scrollIntoView({ block: 'center' }));
  const range = () => painter.$eval('output', output => output.textContent);
  const moveTo = async (hand: string) => {
    const box = (await (await painter.$(`[data-hand="${hand}"]`))!.boundingBox())!;
    await page.mouse.move(box.x + box.width / 2, box.y + box.height / 2);
  };
  expect(await range()).toBe('AA KK AKs');
  await moveTo('AQs');
  await page.mouse.down();
  // The stroke began on AQs, which wasn't in the range, so it adds. KK is in already and stays; a
  // stroke that toggled cell by cell would drop it.
  for (const hand of ['KQs', 'KK', 'AKo']) await moveTo(hand);
  await page.mouse.up();
  // The button is up by now, so passing over QQ must leave it out.
  await moveTo('QQ');
  expect(await range()).toBe('AA KK AKs AQs KQs AKo');

  await moveTo('AA');
  await page.mouse.down();
  // This stroke begins on AA, which is in the range, so it removes AA and AKs.
  await moveTo('AKs');
  const { x, y } = (await painter.boundingBox())!;
  // Leaves the grid on the left with the button still down. Coming back over AKo must not go on
  // with the stroke, so AKo stays in the range.
  await page.mouse.move(x - 20, y);
  await moveTo('AKo');
  await page.mouse.up();
  expect(await range()).toBe('KK AQs KQs AKo');

  await painter.$eval('[data-hand="32s"]', cell => (cell as HTMLElement).focus());
  await page.keyboard.press('Space');
  expect(await range()).toBe('KK AQs KQs AKo 32s');
});

test('a graded hand replays: the decision that cost money is marked, with what was better', async () => {
  await open('table/ReplayControls');
  const bar = (await page.$('[role=toolbar]'))!;
  await bar.evaluate(element => element.scrollIntoView({ block: 'end' }));
  const isMarked = () => bar.evaluate(element => element.textContent!.includes('Mistake'));
  await page.keyboard.press('Home');
  await vi.waitFor(async () => expect(await isMarked()).toBe(false));
  await page.keyboard.press('End');
  await vi.waitFor(async () => expect(await isMarked()).toBe(true));
  await (await bar.$('::-p-text(Mistake)'))!.hover();
  // The text of the card is read without gaps between its parts, which is why the words run
  // together. Either of the two better actions is accepted.
  await vi.waitFor(async () => expect(await cardText()).toMatch(/FLOP.*BBYou playedFoldSolver(Call|All-in)/));
});
