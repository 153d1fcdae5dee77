/*
 * Tests the screens for studied hands in a gallery page against a study service that really
 * solves. Two hands that differ only by exchanged suits are studied once in `beforeAll`, and the
 * tests open them by id. What is drawn is read through labels and texts and compared with the
 * page's own stores, which the scenes put on `window`. Several tests disturb the service or a
 * worker on purpose and check that the screen recovers.
 */
import type { KeyInput } from 'puppeteer-core';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import type { Replay } from '../../interface/replay';
import type { StudyState } from '../../interface/solves/studyStore';
import type { StreetArtifact } from '../../solver/street';
import { openGallery } from '../gallery/openGallery';
import { changeNext, requestsTo } from '../localService';
import type { ShortHand } from '../shortHand';
import { openStudyService } from '../studyService';

/** Few hands and short stacks, so that a street is solved in a second or two. */
const HAND: ShortHand = {
  hero: 'UTG',
  cards: 'AhAd',
  board: 'Qs7s2c5h9d',
  preflop: 'UTG r2.5, MP f, CO f, BTN f, SB r11, BB f, UTG r24, SB c',
  flop: 'SB x, UTG x',
  turn: 'SB x, UTG b16, SB c',
  river: 'SB x, UTG x',
  stacks: { SB: 50, UTG: 50 },
};
/** The same hand with hearts and spades exchanged. */
const IN_OTHER_SUITS: ShortHand = { ...HAND, cards: 'AsAd', board: 'Qh7h2c5s9d' };

let gallery: Awaited<ReturnType<typeof openGallery>>;
let page: typeof gallery.page;
let service: Awaited<ReturnType<typeof openStudyService>>;
/**
 * Ids given by the service, empty until `beforeAll` has studied both hands.
 */
let [hand, twin] = ['', ''];

beforeAll(async () => {
  // Gallery and service do not need each other to start, so they start together. The two hands are
  // studied one after the other.
  [gallery, service] = await Promise.all([openGallery(), openStudyService()]);
  page = gallery.page;
  await page.setViewport({ width: 1280, height: 900 });
  hand = await service.study(HAND);
  twin = await service.study(IN_OTHER_SUITS);
});
afterAll(() => Promise.all([gallery.close(), service.close()]));

/**
 * Opens a scene for a hand and returns once it can be read. The strategy grid alone is not enough:
 * the turn and the river each have a card that can be changed, so at least two of those must be
 * there. `parameters` can add to the usual ones, as `above` does for two hands.
 */
async function open(id: string, scene = 'study/RangeScreen', parameters = {}) {
  const { url, token } = service;
  await gallery.open(scene, { service: url, token, hand: id, ...parameters });
  await page.waitForSelector('[aria-label="Strategy by starting hand"]');
  await page.waitForFunction(() => document.querySelectorAll('[title^="Pick a different card"]').length >= 2);
}

const labels = (selector: string) => page.$$eval(selector, elements => elements.map(({ ariaLabel }) => ariaLabel));
const texts = (selector: string) => page.$$eval(selector, elements => elements.map(({ textContent }) => textContent));
/**
 * Joins all second-level headings, so an unexpected second one makes a comparison fail.
 */
const heading = async () => (await texts('h2')).join();
const goTo = (decision: string) => page.locator(`[aria-label="Hand timeline"] [aria-label="${decision}"]`).click();
const PATH = '[aria-label="Continuous solved action path"]';

/** What the store has of the decision, for comparing it with what is drawn. */
const studied = () =>
  page.evaluate(() => {
    // `nodeIndex` is matched against the `node_index` of each node and not used as a position in
    // the list, so the order of the nodes does not matter.
    const { artifact, nodeIndex } = (window as unknown as StudyWindow).studyStore.getState();
    return { board: artifact.viewer.board, node: artifact.viewer.nodes.find(node => node.node_index === nodeIndex)! };
  });
type StudyWindow = {
  studyStore: { getState: () => { artifact: StreetArtifact; nodeIndex: number } };
  replayStore: Replay;
  showHand: (id: string) => Promise<void>;
};

test('a hand shows its whole path, with the cards that came and what the player did', async () => {
  await open(hand);
  expect(await labels(`${PATH} [title^="Pick"] [role=img]`)).toEqual(['5♥', '9♦']);
  // The hand has a bet of 16bb on the turn. The path shows it at the solved size of 16.2bb, while
  // the timeline keeps the size that was played.
  expect(await labels(`${PATH} [aria-label$="what you did"]`)).toEqual([
    'Check, what you did',
    'Bet 16.2bb, what you did',
    'Check, what you did',
  ]);
  const { node } = await studied();
  // The store counts in tenths of a big blind, so 490 would read as 49bb. The third figure is the
  // stack divided by the pot, with one decimal.
  expect(await texts('dl dd')).toEqual([
    `${node.pot / 10}bb`,
    `${node.stack_ip / 10}bb`,
    (node.stack_ip / node.pot).toFixed(1),
  ]);
  const aces = await page.$eval('[data-hand=AA]', cell => cell.ariaLabel!);
  // Takes the numbers that stand before a percent sign, in the order of the label. They are paired
  // with the actions by position, so both must list them alike.
  const shares = aces.match(/[\d.]+(?=%)/g)!.map(Number);
  for (const [action, share] of node.classes.AA!.entries()) {
    // The label is rounded, so a difference below 1.5 percentage points is accepted.
    expect(Math.abs(shares[action]! - share * 100)).toBeLessThan(1.5);
  }
});

test('a solve that is stored in other suits shows the cards of the hand', async () => {
  await open(twin);
  await goTo('Flop · You check');
  // The board in the store must carry the suits of this hand, hearts here, whichever suits the
  // solve was stored in.
  await vi.waitFor(async () => expect((await studied()).board).toEqual(['Qh', '7h', '2c']));
  expect(await labels(`${PATH} [title^="Pick"] [role=img]`)).toEqual(['5♠', '9♦']);
  // The first hand's flop is the same solve, so one of the two was renamed.
  const [own, key] = await page.evaluate(() => {
    const { artifact } = (window as unknown as StudyWindow).studyStore.getState();
    return [artifact.viewer.board, artifact.metadata.solve_key] as const;
  });
  await open(hand);
  await goTo('Flop · You check');
  await vi.waitFor(async () => expect((await studied()).board).toEqual(['Qs', '7s', '2c']));
  const other = await page.evaluate(
    () => (window as unknown as StudyWindow).studyStore.getState().artifact.metadata.solve_key,
  );
  // Boards in different suits with one and the same solve key: this shows that both hands really
  // share a stored solve, without which the test would say nothing about renaming.
  expect([own, key]).toEqual([['Qh', '7h', '2c'], other]);
  await page.hover('[data-hand=QQ]');
  // Queens make six combinations, and three of them hold the queen on the board. Returning false
  // until three are shown keeps `waitUntil` asking, so a half-drawn panel is not compared.
  const combos = await vi.waitUntil(async () => {
    const shown = await labels('[aria-label*=" · "][aria-label^=Q]');
    return shown.length === 3 && shown;
  });
  expect(combos.map(label => label!.slice(0, 4))).toEqual(['QdQh', 'QcQh', 'QcQd']); // the queen of spades is on the board
});

test('of two hands that lie over each other each shows and moves its own ranges', async () => {
  await open(hand, 'study/RangeScreenAbove', { above: twin });
  const [below, above] = ['main', '[role=dialog]'];
  // Collects what tells the two hands apart for one of the layers: the turn and river cards, the
  // current decision and the heading of the ranges.
  const seen = async (table: string) => [
    ...(await labels(`${table} ${PATH} [title^="Pick"] [role=img]`)),
    ...(await labels(`${table} [aria-label="Hand timeline"] [aria-current]`)),
    ...(await texts(`${table} [data-range-screen] h2`)),
  ];
  const first = ['5♥', '9♦', 'River · You check', 'Check'];
  await vi.waitFor(async () => {
    expect(await seen(above)).toEqual(['5♠', '9♦', 'River · You check', 'Check']);
    expect(await seen(below)).toEqual(first);
  });
  // Two steps back from the player's check on the river pass the other player's check and reach
  // the call on the turn. The keys must move the upper hand and leave the lower one where it was.
  await page.keyboard.press('ArrowLeft');
  await page.keyboard.press('ArrowLeft');
  await vi.waitFor(async () => {
    expect(await seen(above)).toEqual(['5♠', '9♦', 'Turn · SB calls 16bb', 'Check · Bet 16.2bb']);
  });
  expect(await seen(below)).toEqual(first);
  await page.keyboard.press('Escape'); // back to the table above
  await page.keyboard.press('Escape');
  await page.waitForSelector(above, { hidden: true });
  expect(await seen(below)).toEqual(first);
});

test('a service that stops is told to the player, and the decision opens once it is back', async () => {
  await open(hand);
  const solver = `GET /v1/hands/${twin}/solver` as 'GET /v1/hands/:id/solver';
  // Ten minutes of delay keep the solve pending, so the service is stopped while the page still
  // waits for it. The path names the twin alone, and the cast fits it to the type of the general
  // route.
  await changeNext(service.url, solver, { delayMs: 600_000 });
  await page.evaluate(id => (window as unknown as StudyWindow).showHand(id), twin);
  await page.waitForSelector('::-p-text(Solving this spot)');
  await service.stop();
  await page.waitForSelector('::-p-text(Solve failed)');
  await service.start();
  await page.locator('::-p-text(Try again)').click();
  await page.waitForSelector('[aria-label="Strategy by starting hand"]');

  // Switches streets ten times without waiting. The last turn of the loop has `change` 9, which is
  // odd, so the board of the turn must remain even if an answer for the flop arrives late.
  for (let change = 0; change < 10; change++) {
    await goTo(change % 2 === 0 ? 'Flop · You check' : 'Turn · You bet 16bb');
  }
  await vi.waitFor(async () => expect((await studied()).board).toEqual(['Qh', '7h', '2c', '5s']));
  expect(await texts('header p')).toContain('UTG decision · Turn');
});

test('who steps quickly sees the equities of the decision where he rests, also after their worker was ended', async () => {
  await open(hand);
  await page.locator('[role=tab] ::-p-text(Equity)').click();
  const compared = () => texts('[aria-label="Equity distribution"] h3');
  await vi.waitFor(async () => expect(await compared()).toEqual(['UTG against SB on Qs 7s 2c 5h 9d']));
  // The arrow keys are meant for the range screen, so it gets the focus first.
  await page.focus('[data-range-screen]');
  // Five steps back and five forward, twice, end where they began. The three after that lead from
  // the river to the player's bet on the turn, hence the four cards.
  for (let step = 0; step < 20; step++) await page.keyboard.press(step % 10 < 5 ? 'ArrowLeft' : 'ArrowRight');
  for (let step = 0; step < 3; step++) await page.keyboard.press('ArrowLeft');
  await vi.waitFor(async () => expect(await compared()).toEqual(['UTG against SB on Qs 7s 2c 5h']));
  // One worker has to serve all these steps. More would mean that each change of decision started
  // its own.
  expect(page.workers()).toHaveLength(1);

  await page.keyboard.press('ArrowLeft');
  // The step is made and the worker closed right after it, so the equities of the new decision can
  // appear only if the page gets over the loss.
  await page.workers()[0]!.close();
  await vi.waitFor(async () => expect(await compared()).toEqual(['SB against UTG on Qs 7s 2c 5h']));
});

test('the filters leave exactly the hands that they name', async () => {
  await open(hand, 'study/RangeFiltersPanel');
  await goTo('Flop · You check');
  await page.locator('[aria-label=Draws] ::-p-text(Flush draw)').click();
  await page.waitForSelector('::-p-text(Filtered)');
  // A cell counts as shown if something inside it has a height, which is how the bars of the
  // actions are drawn.
  const shown = await page.$$eval('[aria-label="Strategy by starting hand"] [data-hand]:has([style*=height])', cells =>
    cells.map(cell => (cell as HTMLElement).dataset.hand),
  );
  const { node } = await studied();
  // Characters 1 and 3 of a combination such as `AsKs` are its suits. Two spades lie on the flop,
  // so two more make the draw. Combinations with no weight are not in the range and do not count.
  const drawing = Object.entries(node.combos).filter(([, combos]) =>
    combos.some(({ combo, input_weight }) => input_weight > 0 && combo[1] === 's' && combo[3] === 's'),
  );
  // Guards against a comparison of two empty lists, which would pass without showing anything.
  expect(drawing.length).toBeGreaterThan(0);
  expect(shown.toSorted()).toEqual(drawing.map(([handClass]) => handClass).sort());
  const shares = (await texts('[aria-label=Hands] li')).map(text => Number(/([\d.]+)%/.exec(text!)![1]));
  // Every row may be off by half a point from rounding, so the allowed error grows with the rows:
  // eight of them may miss 100 by less than 4.
  expect(Math.abs(shares.reduce((sum, share) => sum + share, 0) - 100)).toBeLessThan(0.5 * shares.length);

  // Another street is another range.
  const kinds = () => texts('[aria-label=Hands] li');
  const before = await kinds();
  // 9.8bb is what remains of the stack of 50 after 24 before the flop and the solved bet of 16.2
  // on the turn.
  await page.locator(`${PATH} ::-p-text(9.8bb)`).click(); // the river
  await vi.waitFor(async () => expect(await kinds()).not.toEqual(before));
  expect((await texts('span')).includes('Filtered')).toBe(false);
});

test('the next card is chosen by keyboard alone, and a street that failed is solved again', async () => {
  await open(hand);
  await goTo('Turn · You bet 16bb');
  await vi.waitFor(async () => expect(await heading()).toBe('Check'));
  const press = async (...keys: KeyInput[]) => {
    for (const key of keys) await page.keyboard.press(key);
  };
  // The first card in the path is the one of the turn, so choosing another asks for a new solve of
  // that street.
  await page.focus(`${PATH} [title^="Pick"]`);
  await press('Enter');
  await page.waitForFunction(() => document.activeElement?.ariaLabel === 'As · Suit pressure');
  const refusal = { status: 500, body: { error: { message: 'No room left' } } };
  // With a single refusal the second request would succeed, and the failure would not be seen.
  await changeNext(service.url, 'POST /v1/solves/continuation', { times: 2, refusal }); // it is asked twice
  // From the ace of spades one step down and one to the right lead to the king of hearts, which
  // the request below confirms.
  await press('ArrowDown', 'ArrowRight', 'Enter');
  await page.waitForSelector('::-p-text(Solve failed)');
  await page.focus('[aria-label="Retry runout solve"]');
  await press('Enter');
  await vi.waitFor(async () => expect(await heading()).toBe('Turn root'));
  const request = (await requestsTo(service.url)).findLast(({ path }) => path === '/v1/solves/continuation');
  expect(request!.body).toMatchObject({ runout: 'Kh', closing_action_index: 0 });
  // Only a street solved from another one has a `parent`. Two rows mean that there is one such
  // street, and its ranges must be filled but free of the king of hearts, since a card on the
  // board cannot be held.
  const ranges = await page.evaluate(() => {
    const { graph } = (window as unknown as { studyStore: { getState: () => StudyState } }).studyStore.getState();
    return Object.values(graph.artifacts).flatMap(({ root, parent }) =>
      parent ? [root.oop_range, root.ip_range] : [],
    );
  });
  expect(ranges.map(range => [range.length > 0, range.includes('Kh')])).toEqual([
    [true, false],
    [true, false],
  ]);
});

test('a decision chosen in the hand history moves table, timeline and tree, and T leads back to the table', async () => {
  await open(hand);
  await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
  const chosen = () => texts('[aria-label="Hand history"] [aria-current]');
  await vi.waitFor(async () => expect((await chosen()).join()).toContain('checks')); // the river
  await page.locator('[aria-label="Hand history"] button ::-p-text(bets)').click();
  await vi.waitFor(async () => {
    expect(await labels('[aria-label="Hand timeline"] [aria-current]')).toEqual(['Turn · You bet 16bb']);
    expect((await studied()).board).toHaveLength(4);
  });
  // The history shows the played size of the bet, with one decimal.
  expect((await chosen()).join()).toContain('16.0bb');
  const isShown = async () => (await page.$('[data-range-screen]')) !== null;
  await page.keyboard.press('Escape');
  await vi.waitFor(async () => expect(await isShown()).toBe(false));
  // The ranges are hidden at this point, so `T` must do nothing and `t` must show them. If `T`
  // switched as well, the two would cancel out and the wait would fail.
  for (const key of ['T', 't'] as const) await page.keyboard.press(key); // a capital letter only leads back
  await vi.waitFor(async () => expect(await isShown()).toBe(true));
  // The next hand was never studied.
  await page.evaluate(() => {
    const { hand, initializeWithHand, setViewMode } = (window as unknown as StudyWindow).replayStore.getState();
    // Without a remote id and an analysis the hand counts as not studied, so the ranges have
    // nothing to draw and say so.
    initializeWithHand({ ...hand, _id: '1', remote_id: null, analysis: null }, []);
    setViewMode('range');
  });
  await page.waitForSelector('::-p-text(Ranges appear once this hand is analyzed)');
  // The way back to the table has to work from that empty screen too.
  await page.keyboard.press('T');
  await vi.waitFor(async () => expect(await isShown()).toBe(false));
});
