/*
 * Checks the hand library: search, filters, loading while scrolling, deletion and notes. One
 * generated session is cut into an old and a later part, and both are imported into one shared
 * application. The expected counts are worked out from the same generated hands, so the page is
 * compared with its source. The tests build on each other: later ones need the hands imported and
 * the filters cleared by earlier ones.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import type { PlayedHand } from '../hands/playedHand';
import { generateSession } from '../hands/sessions';
import { writeFile } from '../hands/writers';
import { shareApplication } from '../sharedApplication';

const { app, restart, importText } = shareApplication();

/** 130 hands of which only the oldest is a pair, and 60 more that come later. */
const { hands: played } = generateSession({ seed: 4, hands: 500 });
const heroOf = (hand: PlayedHand) => hand.players.find(({ seat }) => seat === hand.hero)!;
/**
 * A card is written as rank and suit, so its first character is the rank.
 */
const ranksOf = (hand: PlayedHand) => heroOf(hand).cards!.map(card => card[0]);
/**
 * Two equal ranks collapse into one entry of the set.
 */
const isPair = (hand: PlayedHand) => new Set(ranksOf(hand)).size === 1;
const firstPair = played.findIndex(isPair);
/**
 * The search starts behind the first pair and drops the other pairs, so that one stays the only
 * pair.
 */
const others = played.slice(firstPair + 1).filter(hand => !isPair(hand));
/**
 * The pair and 129 others make 130 hands. The next slice starts at 129, where this one ends, and
 * takes 60 more, so no hand is in both parts.
 */
const old = [played[firstPair]!, ...others.slice(0, 129)];
const later = others.slice(129, 189);

beforeAll(async () => {
  await importHands('old.txt', old);
  await app.reload();
  await openLibrary();
});

const button = (name: string) => app.page.locator(`::-p-aria(${name}[role="button"])`);
const shows = (wanted: string) => app.page.waitForSelector(`::-p-text(${wanted})`);
const press = (key: Parameters<typeof app.window.keyboard.press>[0]) => app.window.keyboard.press(key);
/**
 * The notes can also stand in front as a fixed section without the dialog role, so that form is
 * counted too.
 */
const dialogs = () => app.page.$$eval('[role=dialog], section[aria-label=Notes].fixed', found => found.length);

const importHands = (name: string, hands: PlayedHand[]) => importText(name, writeFile(hands, 'pokerstars'));

async function openLibrary() {
  await app.window.setViewport({ width: 1280, height: 900 });
  await app.page.evaluate(() => location.assign('#/hands'));
  await app.page.waitForSelector('tbody tr');
}

async function search(text: string) {
  await app.page.locator('input[placeholder="AK, QQ, JTs..."]').fill(text);
}

// The list starts with 50 of the 130 hands, and the pair is the oldest. A search through the
// loaded rows alone would miss it.
test('the only pair is found, however old it is', async () => {
  await search('pocket pairs');
  await shows('1 hand loaded (filtered)');
  await button('Clear search').click();
});

test('in a small window the last tag of the filter can be reached', async () => {
  await app.window.setViewport({ width: 800, height: 600 });
  await button('Tags').click();
  await app.page.waitForSelector('[role=dialog]');
  const isInSight = () =>
    app.page.$$eval('[role=dialog] label, [role=dialog] button', tags => {
      // Scrolls the last tag into view and then checks that its lower edge lies within the window.
      // A list that is cut off without being scrollable would fail here.
      const last = tags.at(-1)!;
      last.scrollIntoView();
      return last.getBoundingClientRect().bottom <= innerHeight;
    });
  await vi.waitFor(async () => expect(await isInSight()).toBe(true));
  await press('Escape');
  await app.window.setViewport({ width: 1280, height: 900 });
});

test('each hand comes once, also those that arrive meanwhile', async () => {
  await shows('50+ hands');
  // The 60 hands arrive while the list has loaded only its first part, which is when a shifted
  // page could bring a hand twice or leave one out.
  await importHands('later.txt', later);
  const count = `${old.length + later.length} hands loaded`;
  await vi.waitFor(async () => {
    // Each try scrolls the last row into view, which makes the list load more. The count must come
    // to exactly 130 + 60 = 190.
    const shown = await app.page.evaluate(() => {
      [...document.querySelectorAll('tbody tr')].at(-1)!.scrollIntoView();
      return [...document.querySelectorAll('[role=status]')].map(status => status.textContent);
    });
    expect(shown).toContain(count);
  });
  await shows('All hands loaded');
});

test('a search and a filter list what the database holds, and deleted hands leave their session', async () => {
  const total = async () => (await app.page.evaluate(() => window.ostelvan.db.getSession(1)))!.hand_count;
  const lostWith = (rank: string) =>
    [...old, ...later].filter(hand => ranksOf(hand).includes(rank) && heroOf(hand).net < 0).length;
  // Takes the first rank, from the ace down, with more than 3 lost hands. Even with 4, deleting
  // two leaves 2, so the text below still reads "hands" in the plural.
  const [rank, lost] = [...'AKQJT98765432']
    .map(rank => [rank, lostWith(rank)] as const)
    .find(([, count]) => count > 3)!;
  await search(rank);
  await app.page.locator('::-p-text(Lost)').click();
  await shows(`${lost} hands loaded (filtered)`);

  const before = await total();
  for (const row of [1, 2]) await app.page.locator(`tbody tr:nth-child(${row}) [role=checkbox]`).click();
  await press('Delete');
  await shows('Delete 2 hands?');
  await app.page.locator('[role=dialog] footer button:last-child').click();
  await shows(`${lost - 2} hands loaded (filtered)`);
  const sessions = await app.page.evaluate(() => window.ostelvan.db.getSessions());
  // The old hands are in session 1 and the later ones in others. With 130 before, the sum over all
  // sessions must be 130 + 60 - 2 = 188.
  expect(sessions.reduce((sum, { hand_count }) => sum + hand_count, 0)).toBe(before + later.length - 2);
  // The next test waits for the unfiltered list.
  await button('Clear').click();
});

test('a painted range stands in the notes after a restart, here and in the session', async () => {
  await shows('50+ hands');
  await press('ArrowDown');
  await shows('1/50');
  await press('ArrowDown');
  await shows('2/50');
  await press('3');
  const street = () => app.page.$eval('[aria-label=Street]', element => element.textContent);
  // The street is noted before anything is typed. The text below contains letters and a digit that
  // could also act as keys for the hand, and the street must be the same afterwards.
  const before = await street();

  await app.page.locator('::-p-aria(Notes[role="tab"])').click();
  await app.page.locator('.notes-text').click(); // far below the first line
  await app.window.keyboard.type('Opens too much, 5 times');
  await button('Range').click();
  await button('Load Preset').click();
  await app.page.locator('input[placeholder="Search ranges..."]').fill('rfi > utg');
  await app.page.locator('::-p-text(RFI > UTG)').click();
  await app.page.locator('[data-hand="72o"]').click();
  await button('Save Range').click();
  await shows('Range: 26%');
  await button('Tag').click();
  await button('Tilt').click();
  expect(await street()).toBe(before);

  // One layer for each press.
  await press('Escape');
  await button('Full screen').click();
  await button('Insert poker range').click();
  // All three layers have to be open before the first Escape, or the countdown from 2 to 0 would
  // prove nothing.
  await vi.waitFor(async () => expect(await dialogs()).toBe(3));
  for (const left of [2, 1, 0]) {
    await press('Escape');
    await vi.waitFor(async () => expect(await dialogs()).toBe(left));
  }

  await restart();
  // Sets the window size again too, which the restarted window does not bring along.
  await openLibrary();
  await shows('Opens too much');
  await app.page.locator('tbody ::-p-text(Opens too much)').click();
  await app.page.locator('::-p-aria(Notes[role="tab"])').click();
  await shows('Range: 26%');
  // Leads from the hand to its session, so the stored note is not tied to the library's list.
  await app.page.locator('[title="Open the session"]').click();
  await shows('Session Progression');
});
