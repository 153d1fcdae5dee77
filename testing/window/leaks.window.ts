/*
 * Checks the pages for leaks and spots against hands whose frequencies are fixed in advance. Short
 * descriptions are turned into full texts, given a hero, opponents and numbers, and imported as
 * one night. The tests then look for the percentages and amounts that follow from these counts.
 * The constants at the top feed both the hands and the expectations, so they change together. The
 * second and third tests use the data and the window that the earlier steps left.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { shareApplication } from '../sharedApplication';
import { type ShortHand, writeShortHand } from '../shortHand';

const { app, importText } = shareApplication();
const GIVEN_UP = 42;
const RAISED_AGAIN = 6;

/** Whoever has the button calls two bets. */
const callDown = (hero: string, folds: boolean): ShortHand => {
  const cards = { hero, cards: 'QhJh', board: 'Ks7d2c5h9s' };
  const river = `UTG b20, BTN ${folds ? 'f' : 'c'}`;
  return { ...cards, preflop: 'UTG r2.5, BTN c', flop: 'UTG b6, BTN c', turn: 'UTG b12, BTN c', river };
};
/** The hero then folds most rivers, the others a third. From the big blind he raises a quarter of the hands. */
const rivers = Array.from({ length: 60 }, (_, place) => callDown('BTN', place < GIVEN_UP));
/**
 * Places 0, 3, 6 and so on fold, which is 10 of 30.
 */
const others = Array.from({ length: 30 }, (_, place) => callDown('SB', place % 3 === 0));
const blinds = Array.from({ length: 24 }, (_, place): ShortHand => {
  // The first 6 of 24 hands raise again with AKs, and the other 18 fold 72o.
  const again = place < RAISED_AGAIN;
  return { hero: 'BB', cards: again ? 'AsKs' : '7h2c', preflop: `CO r2.5, BB ${again ? 'r11, CO f' : 'f'}` };
});
const hands = [...rivers, ...others, ...blinds];

beforeAll(async () => {
  // The order of the replacements matters. Where the hero has the button, his name must be put in
  // first, or he would become a villain as well. The remaining button players share 15 names:
  // places 60 and 75 both give Villain 0. The numbers run on from 24000000001, one for each hand.
  const texts = hands.map((hand, place) =>
    writeShortHand(hand)
      .replaceAll(hand.hero, 'Hero')
      .replaceAll(/\bBTN\b/g, `Villain ${place % 15}`)
      .replace('#24000000001', `#${24_000_000_001 + place}`),
  );
  await importText('night.txt', texts.join('\n\n\n'));
  // The page is loaded anew after the import, and only then opened at the leaks.
  await app.reload();
  await goTo('#/leaks');
});

const goTo = (hash: string) =>
  app.page.evaluate(address => {
    location.hash = address;
  }, hash);
const press = (selector: string) => app.page.locator(selector).click();

test('a newcomer reads what his play costs him, and sees the hands behind it', async () => {
  await press('::-p-aria(Enable Analysis[role="button"])');
  await press('::-p-text(All Time)');
  await press('::-p-text(Investing then giving up)');
  // 42 folds in 60 rivers give 70%.
  await app.page.waitForSelector(`::-p-text(${(GIVEN_UP * 100) / rivers.length}%)`);
  await app.page.waitForSelector('[aria-label="Example hands"] button');
  const examples = await app.page.$$eval('[aria-label="Example hands"] button', found =>
    found.map(el => el.textContent),
  );
  expect(examples).toHaveLength(3);
  // The hero calls 2.5, 6 and 12 big blinds and folds the river, which adds nothing: 20.5 lost in
  // each of these hands.
  for (const example of examples) expect(example).toContain('-20.5 bb');
  // Until all of it has unfolded, a pointer could meet what still lies below.
  await app.page.$eval('[aria-label="Example hands"] button', example => (example as HTMLElement).click());
  await app.page.waitForSelector('[role=dialog] ::-p-text(Fold)');
  await app.window.keyboard.press('Escape');
  // The dialog must be gone before the next test reads the open file behind it.
  await vi.waitFor(async () => expect(await app.page.$('[role=dialog]')).toBeNull());
});

test('hands that are imported meanwhile come into the open file', async () => {
  const opened = writeShortHand({ hero: 'UTG', cards: 'AsKs', preflop: 'UTG r2.5' }).replaceAll('UTG', 'Hero');
  // The night's 60 + 30 + 24 = 114 hands end at number 24000000114, so 999 at the end belongs to
  // none of them. The open file must then count 115, without a reload.
  await importText('later.txt', opened.replace('#24000000001', '#24000000999'));
  const file = () => app.page.$eval('article', ({ textContent }) => textContent);
  await vi.waitFor(async () => expect(await file()).toContain(`${hands.length + 1} hands`));
});

test('a spot tells how often he plays it and with what, and a note written there stays with its hand', async () => {
  await goTo('#/spots');
  await press('main button[aria-label^="3-Bet."]');
  await app.page.select('select', '10');
  // 6 raises in 24 hands give 25.0%, with the one decimal that the label shows.
  await app.page.waitForSelector(`::-p-aria(${((RAISED_AGAIN * 100) / blinds.length).toFixed(1)}%)`);
  await press('button[aria-label^=AKs]');
  // AKs was dealt only in the hands that raise again, so it is played this way 6 times of 6.
  await app.page.waitForSelector(`::-p-text(${RAISED_AGAIN} of ${RAISED_AGAIN})`);

  await press('[aria-label="Hands"] button');
  await press('::-p-aria(Notes[role="tab"])');
  await press('[role=dialog] [contenteditable]');
  await app.window.keyboard.type('Thin');
  await press('[role=dialog] [aria-label="Next Hand"]');
  await press('::-p-aria(Notes[role="tab"])');
  // The next hand has no note, so its field must become empty. Text left over from the hand before
  // would keep this waiting.
  await app.page.waitForFunction(() => document.querySelector('[role=dialog] [contenteditable]')?.textContent === '');
  const notes = await app.page.evaluate(async () => {
    // Hands whose notes are null drop out, so the list below has an entry only where something was
    // stored. Exactly one entry shows that the note did not move on to the next hand.
    const hands = await window.ostelvan.db.getHands();
    return hands.flatMap(({ notes }) => notes ?? []);
  });
  expect(notes).toEqual([expect.stringContaining('Thin')]);
});
