/*
 * Plays through the page of a session: its list of hands, the replay, the notes and the keys. A
 * generated tournament of 60 hands is imported first, and the expected cards and order are
 * computed from the generator's own data, not read from the app. The tests share one application
 * and run in order, so window size, open panels and the chosen hand carry over from one to the
 * next. A second session exists only during the test of hands that arrive meanwhile, and the last
 * test deletes the first.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { generateSession } from '../hands/sessions';
import { shareApplication } from '../sharedApplication';
import { recordTexts } from './recordTexts';

const { app, restart, importText } = shareApplication();
const { text, hands } = generateSession({ seed: 8, hands: 60, isTournament: true, seats: 9 });

beforeAll(async () => {
  // This is the first import into the database, and `openSession` relies on it being session 1.
  await importText('tournament.txt', text);
  await app.reload();
  await openSession();
});

const button = (name: string) => app.page.locator(`::-p-aria(${name}[role="button"])`);
const shows = (wanted: string) => app.page.waitForSelector(`::-p-text(${wanted})`);
/** The hands that are seen at a place, as in `written`. */
async function handsIn(place: string) {
  const labels = await app.page.$$eval(`${place} [role=img]`, signs => signs.map(({ ariaLabel }) => ariaLabel ?? ''));
  // Keeps labels such as "10♠" and drops those of other pictures, which don't end in a suit.
  const cards = labels.filter(label => /^\w+[♥♦♠♣]$/.test(label));
  // Joins neighbours into hands of two and sorts within each, so the order of the deal doesn't
  // matter: A♠, K♥, 7♣, 7♦ become "A♠ K♥" and "7♣ 7♦". The place must therefore show its cards in
  // pairs, which a board wouldn't.
  return cards.flatMap((card, i) => (i % 2 === 0 ? [card, cards[i + 1]!].sort().join(' ') : []));
}
/** "10♠ Q♦" for the cards "Qd" and "Ts" */
const written = (cards: string[]) =>
  cards
    .map(card => card.replace('T', '10').replace(/[hdsc]$/, suit => SUITS[suit]!))
    .sort()
    .join(' ');
/**
 * Has to stand above `bestFirst`, which calls `written` while the module loads.
 */
const SUITS: Record<string, string> = { h: '♥', d: '♦', s: '♠', c: '♣' };

async function openSession() {
  await app.window.setViewport({ width: 1280, height: 900 });
  await app.page.evaluate(() => location.assign('#/session/1'));
  await shows('Session Progression');
}

async function sortByProfit() {
  await button('Sort hands').click();
  await app.page.locator('::-p-text(Profit, best first)').click();
}

/** As the file itself says: the hero's cards, best result first. */
const bestFirst = hands
  .map(({ players, hero }) => players.find(({ seat }) => seat === hero)!)
  .toSorted((a, b) => b.net - a.net)
  .map(({ cards }) => written(cards!));

test('the hands stand in the order of the results, and each is replayed from there', async () => {
  await sortByProfit();
  // Each row adds one pair, the hero's, so the pairs follow the order of the rows. Equal results
  // keep the order of the file in `bestFirst`, as the sort is stable.
  await vi.waitFor(async () => expect((await handsIn('li')).slice(0, 10)).toEqual(bestFirst.slice(0, 10)));

  await app.page.locator('li button').click();
  // Waits for the hero's cards among those at the table, goes to the end of the hand, and steps
  // down to the next. The disabled button proves that End has been carried out before the next key
  // follows. After five rounds the sixth best hand is open.
  for (const hand of bestFirst.slice(0, 5)) {
    await vi.waitFor(async () => expect(await handsIn('.player-slot')).toContain(hand));
    await app.window.keyboard.press('End');
    await app.page.waitForSelector('[aria-label="Next Action"]:disabled');
    await app.window.keyboard.press('ArrowDown');
  }
});

const openNotes = () => app.page.locator('::-p-aria(Notes[role="tab"])').click();

test('title, tags, notes and the look of the table are there after a restart', async () => {
  await button('Tag').click();
  for (const name of ['Tilt', 'Review']) await button(name).click();
  await app.window.keyboard.press('Escape');
  await openNotes();
  await app.page.locator('.tiptap').click();
  await app.window.keyboard.type('Too thin against him');
  // The text must have arrived in the editor before the next click takes the focus away.
  await app.page.waitForSelector('.tiptap::-p-text(Too thin against him)');
  await button('Workbench').click(); // the table now has room for more
  await button('Table Settings').click();
  await app.page.locator('::-p-text(Marine)').click();
  const felt = () => app.page.$eval('.table-felt', element => getComputedStyle(element).backgroundColor);
  const chosenFelt = await felt();
  await app.window.keyboard.press('Escape');
  // Kept to recognise the hand after the restart, when it is found by its note alone.
  const hand = await handsIn('.player-slot');
  // The Escape before closed the settings; this one leaves the hand, since the title belongs to
  // the session.
  await app.window.keyboard.press('Escape');
  await button('Edit title').click();
  await app.window.keyboard.type('The bubble');
  await app.window.keyboard.press('Enter');
  await app.page.waitForSelector('h1::-p-text(The bubble)');
  // The field for the title is gone after Enter, and the focus must be back on the button that
  // opened it, not lost to the page.
  expect(await app.page.evaluate(() => document.activeElement?.ariaLabel)).toBe('Edit title');

  await restart();
  await openSession();
  await app.page.waitForSelector('h1::-p-text(The bubble)');
  // The hand with the note is the sixth best, so in this order its row stands near the top of the
  // list.
  await sortByProfit();
  await app.page.locator('li button:has([aria-label="Has notes"])').click();
  await shows('2 tags');
  expect(await handsIn('.player-slot')).toEqual(hand);
  await openNotes();
  await app.page.waitForSelector('.tiptap::-p-text(Too thin against him)');
  expect(await felt()).toBe(chosenFelt);

  // Whoever writes notes hand after hand finds them open.
  await app.window.keyboard.press('ArrowDown');
  // The cards must have changed first, or the check for an empty editor could still meet the hand
  // before.
  await vi.waitFor(async () => expect(await handsIn('.player-slot')).not.toEqual(hand));
  await app.page.waitForSelector('[role=tab][aria-selected=true]::-p-text(Notes)');
  expect(await app.page.$eval('.tiptap', notes => notes.textContent)).toBe('');
});

test('with keys and mouse mixed, and a note written in between, each key does what the screen says', async () => {
  const { keyboard } = app.window;
  const press = async (keys: string, ...held: 'Control'[]) => {
    for (const key of held) await keyboard.down(key);
    // The cast satisfies the type of the key names; at run time the string is passed as it is.
    await keyboard.press(keys as 'Enter');
    for (const key of held) await keyboard.up(key);
  };
  const reaches = (path: string) => app.page.waitForFunction(wanted => location.hash === `#${wanted}`, {}, path);
  const street = (name: string) => app.page.waitForSelector(`[aria-label=Street]::-p-text(${name})`);
  await app.page.evaluate(() => location.assign('#/sessions'));
  // Once the list is gone, `openSession` can't be content with the page of the test before.
  await app.page.waitForFunction(() => !document.querySelector('[aria-label=Hands]'));
  await openSession();
  await app.page.locator('[aria-label=Hands] li:nth-child(2) button').click();

  await app.page.locator('::-p-aria(Timeline[role="tab"])').click();
  await app.page.locator('[role=tabpanel] button').click();
  // The click has left the focus on a button of the timeline. The space must start the replay all
  // the same, which the Pause button then shows.
  await press(' ');
  await button('Pause').click();
  await press('1');
  await street('Preflop');

  await openNotes();
  await app.page.locator('.tiptap').click();
  // The note contains a space and a 1, keys that the replay has just answered to.
  await keyboard.type('1 3 r ');
  await button('Full screen').click();
  // The caret must move along into the large editor, so that one can go on typing.
  await app.page.waitForSelector('section[aria-label=Notes] .tiptap:focus');
  await press('Escape');
  // Only waits for the button, without a click: it is back once Escape has closed the large
  // editor.
  await button('Full screen').wait();
  await app.page.locator('.tiptap').click();
  // Escape leaves the editor. Otherwise End would move the caret, and Next Action would not become
  // disabled.
  await press('Escape');
  await press('End');
  await app.page.waitForSelector('[aria-label="Next Action"]:disabled');
  await app.page.locator('.tiptap').click();
  // Here the editor is left by a click instead, and the arrow must again change the hand: from the
  // second row to 3/60.
  await button('Restart').click();
  await press('ArrowDown');
  await shows('3/60');

  await press('\\', 'Control');
  await app.page.waitForSelector('[aria-label="Show the hands"]');
  await press('\\', 'Control');
  await app.page.waitForSelector('[aria-label=Hands] li');
  // The order matters, because the last two keys walk through the history that the first three
  // leave behind: back from `/` to `/sessions`, then forward to `/` again.
  for (const [key, path] of [
    [',', '/settings'],
    ['2', '/sessions'],
    ['1', '/'],
    ['[', '/sessions'],
    [']', '/'],
  ] as const) {
    await press(key, 'Control');
    await reaches(path);
  }
});

// Each row gives the width, what has the focus at first, and the keys in order with the position
// each must reach. At 800 pixels Enter opens the list at 1, PageDown goes ten further to 11, and
// ArrowUp returns to 10.
test.each([
  [1280, '1', { ArrowDown: '2', End: '60', Home: '1' }],
  // In a narrow window the list is closed, and lies over the table while it is open.
  [800, 'Show the hands', { Enter: '1', PageDown: '11', ArrowUp: '10' }],
])('%i pixels wide: by keys alone to a hand, and back step by step', async (width, start, steps) => {
  const { keyboard } = app.window;
  // Accepts either the label of the focused element or the position of the row around it, so
  // buttons and hands are awaited in the same way.
  const isFocused = (wanted: string) =>
    app.page.waitForFunction(
      name => [document.activeElement?.ariaLabel, document.activeElement?.closest('li')?.ariaPosInSet].includes(name),
      {},
      wanted,
    );
  await app.page.evaluate(() => location.assign('#/sessions'));
  await app.page.waitForFunction(() => !document.querySelector('[aria-label=Hands]'));
  await app.window.setViewport({ width, height: 700 });
  await app.page.evaluate(() => location.assign('#/session/1'));
  await isFocused(start);
  for (const [key, reached] of Object.entries(steps)) {
    await keyboard.press(key as 'Enter');
    await isFocused(reached);
  }
  // The last position reached is the hand that Enter opens: 1 in the wide window, 10 in the narrow
  // one.
  const chosen = Object.values(steps).at(-1)!;
  await keyboard.press('Enter');
  await isFocused('Hand');
  await shows(`${chosen}/60`);

  await keyboard.press('c');
  await app.page.waitForFunction(() => !document.querySelector('[role=toolbar]'));
  // Escape goes back one step at a time: first the controls return, then the hand history closes,
  // and the third press leaves the hand.
  await keyboard.press('Escape');
  await app.page.waitForSelector('[role=toolbar]');
  await button('Hand history').click();
  await shows('Blinds & Antes');
  await keyboard.press('Escape');
  await app.page.waitForSelector('.player-slot');
  await keyboard.press('Escape');
  // In the wide window the focus returns to the row of the hand. In the narrow one the list has
  // closed again, so it returns to the button that opens it.
  await isFocused(width > 1100 ? chosen : start);
});

test('the speed button says how fast the hand is played, also after the table stood alone', async () => {
  // The window is still 800 pixels wide from the test before, so the list must be opened first.
  await app.page.locator('[aria-label="Show the hands"]').click();
  await app.page.locator('li button').click();
  // The button shows the present speed and each click raises it: from 1x to 2x, then from 2x to
  // 4x, which must still be there at the end.
  for (const speed of ['1x', '2x']) await app.page.locator(`button::-p-text(${speed})`).click();
  await app.window.keyboard.press('c');
  await app.page.waitForFunction(() => !document.querySelector('[role=toolbar]'));
  await app.window.keyboard.press('c');
  await app.page.waitForSelector('button::-p-text(4x)');
});

test.each([
  [800, 600],
  [1024, 640],
  [1100, 700],
  [1280, 800],
  [1920, 1080],
])('at %i by %i nothing of the replay is cut or covered', async (width, height) => {
  const { keyboard } = app.window;
  const toggleList = async () => {
    await keyboard.down('Control');
    await keyboard.press('\\');
    await keyboard.up('Control');
  };
  // A click made by script neither moves the pointer nor takes the focus from the hand, so the
  // keys keep working.
  const toggleCoach = () => app.page.$eval('button[aria-pressed]', coach => (coach as HTMLElement).click());
  // Without motion the positions don't depend on how far an animation has come.
  await app.window.emulateMediaFeatures([{ name: 'prefers-reduced-motion', value: 'reduce' }]);
  await app.window.setViewport({ width, height });
  await app.page.focus('[aria-label=Hand]');
  await keyboard.press('End');
  // Measured from the start, this passes through list changed, both changed, coach changed and
  // neither, then hides the controls. So each combination of the two panels is looked at.
  for (const change of [toggleList, toggleCoach, toggleList, toggleCoach, () => keyboard.press('c')]) {
    await change();
    await vi.waitFor(async () => expect(await app.page.evaluate(findCrowded)).toEqual([]));
  }
  // Brings the controls back for the next size.
  await keyboard.press('c');
});

/** Runs in the page. What is cut off, or lies on something else. */
async function findCrowded() {
  for (let frame = 0; frame < 3; frame++) await new Promise(requestAnimationFrame);
  const find = (selector: string, within: ParentNode = document) => [...within.querySelectorAll(selector)];
  const pane = find('[aria-label=Hand]')[0]!.getBoundingClientRect();
  // Of a seat the innermost visible elements count, not its box, so empty space around them may
  // overlap. Elements without an area are dropped, as they can't cover anything.
  const parts = [
    ...find('.player-slot').map((seat, i) => ({
      name: `seat ${i}`,
      elements: find(':not(:has(*), [aria-hidden])', seat),
    })),
    { name: 'pot and board', elements: find('[data-pot], .center-area [role=img]') },
    { name: 'controls', elements: find('[role=toolbar], [role=toolbar] button') },
    { name: 'notes', elements: find('.tiptap') },
  ].map(({ name, elements }) => ({
    name,
    rects: elements.map(element => element.getBoundingClientRect()).filter(rect => rect.width * rect.height > 0),
  }));
  const isCut = (rect: DOMRect) =>
    rect.left < pane.left || rect.top < pane.top || rect.right > pane.right || rect.bottom > pane.bottom;
  // Needs more than one pixel in both directions: a part that ends at 100 and one that begins at
  // 99 merely touch, while a beginning at 98 counts.
  const isOn = (a: DOMRect, b: DOMRect) =>
    Math.min(a.right, b.right) - Math.max(a.left, b.left) > 1 &&
    Math.min(a.bottom, b.bottom) - Math.max(a.top, b.top) > 1;
  // Comparing with later parts alone names each pair once, as in "seat 2 on controls".
  return parts.flatMap(({ name, rects }, i) => [
    ...(rects.some(isCut) ? [`${name} is cut`] : []),
    ...parts
      .slice(i + 1)
      .filter(other => rects.some(a => other.rects.some(b => isOn(a, b))))
      .map(other => `${name} on ${other.name}`),
  ]);
}

test('hands that are played meanwhile are no trap for a click, and the story goes on', async () => {
  // Splits in front of each heading, which stays with its hand, so any number of hands from the
  // start joins up to a proper file again.
  const played = generateSession({ seed: 9, hands: 60, startedAtMs: Date.now() - 3600_000 }).text.split(
    /(?=^PokerStars Hand #)/m,
  );
  // The same file grows from 40 to 60 hands, the way a file does during play.
  const importHands = (count: number) => importText('cash.txt', played.slice(0, count).join(''));
  await importHands(40);
  await app.page.evaluate(() => location.assign('#/session/2'));
  await button('Sort hands').click();
  await app.page.locator('::-p-text(Hand #, newest first)').click();

  const story = () => app.page.$eval('[aria-labelledby=session-story]', section => section.textContent);
  await shows('so far');
  const told = await story();

  const row = await app.page.waitForSelector('[aria-label=Hands] li:nth-child(5)');
  await row!.hover();
  // The fields of a rectangle are getters that would be lost on the way out of the page, hence
  // `toJSON`.
  const { x, y } = await row!.evaluate(element => element.getBoundingClientRect().toJSON() as DOMRect);
  // Asks what lies at a fixed point of the window and not where the row went, since that is what a
  // click would hit.
  const handBelow = () =>
    app.page.evaluate(
      (x, y) => {
        const { textContent, ariaPosInSet } = document.elementFromPoint(x, y)!.closest('li')!;
        return [textContent, Number(ariaPosInSet)] as const;
      },
      x + 40,
      y + 20,
    );
  const [meant, place] = await handBelow();
  await importHands(60);
  // The twenty new hands come in above, so the same hand is now twenty places further down, from 5
  // to 25, yet still under the pointer.
  await vi.waitFor(async () => expect(await handBelow()).toEqual([meant, place + 20]));
  await vi.waitFor(async () => expect(await story()).not.toBe(told));
  await openSession();
  // Session 2 must go, because the next test expects an empty archive after it has deleted session
  // 1.
  await app.page.evaluate(() => window.ostelvan.db.deleteSession(2));
});

test('a deleted session is gone from the archive', async () => {
  // Starts before the deletion, because a message may have vanished again by the time one looks
  // for it.
  const toasts = await recordTexts(app.page, '[aria-live]');
  await button('Delete session').click();
  await app.page.locator('[role=dialog] ::-p-aria(Delete[role="button"])').click();
  await vi.waitFor(async () => expect((await toasts()).join()).toContain('Session deleted'));
  await shows('Your sessions will appear here');
});
