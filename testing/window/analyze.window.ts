/*
 * Tests the page that analyses a hand given in words or as a picture, in one shared application
 * with a signed-in user. The first test carries a told hand from the text through corrections by
 * click and by sentence to its grade, and leaves it in the list for the second. The third draws a
 * hand history as an image and checks that its first card is read. The tests run in order on the
 * same page.
 */
import { beforeAll, expect, test } from 'vitest';
import { shareApplication } from '../sharedApplication';
import { writeShortHand } from '../shortHand';

const { app, browser } = shareApplication();

/** Few hands and short stacks, so that a street is solved in a second or two. */
const TOLD =
  '50bb deep. I raised AsAd from UTG to 2.5BB, SB 3-bet to 11BB, I 4-bet to 24BB, he called. ' +
  'Flop Qs7s2c, we both checked. Turn 5h, he checked, I bet 16BB, he called. River 9d, we both checked.';

beforeAll(async () => {
  await browser.signIn(app);
  await app.window.setViewport({ width: 1280, height: 900 });
  await app.page.evaluate(() => location.assign('#/analyze'));
});

test('a hand told in words is checked, mended by hand and in words, and graded', async () => {
  await app.page.locator('#told-hand').click();
  // Whoever corrects something is shown what became of it, however sure the reader is.
  await app.window.keyboard.sendCharacter(`${TOLD}\n\nCorrection: it was 50bb deep`);
  await app.window.keyboard.press('Enter');
  await app.page.locator('::-p-text(You raise to 2.5bb, SB 3-bets to 11bb, you 4-bet to 24bb, SB calls; flop:)').wait();
  await app.page.locator('::-p-aria(Your second card: Ad. Change it)').click();
  await app.page.waitForSelector('::-p-aria(A of diamonds):focus');
  // The ace of spades is the other card, so the keys pass it.
  for (const key of ['ArrowLeft', 'Enter']) await app.window.keyboard.press(key as 'Enter');
  // From the ace of diamonds, one step to the left passes the spade and lands on the heart.
  await app.page.locator('::-p-aria(Your second card: Ah. Change it)').wait();
  // What he has set by hand holds when he goes on in words.
  await app.page.locator('::-p-aria(The turn: 5h. Change it)').click();
  await app.page.locator('::-p-aria(6 of hearts)').click();
  await app.page.locator('::-p-aria(Something wrong?)').click();
  await app.window.keyboard.sendCharacter('the river was the 8 of diamonds');
  await app.page.locator('::-p-text(Read it again with this fix)').click();
  // The new reading has to be there before the hand is sent off, or the analysis would begin
  // without the fix.
  await app.page.locator('::-p-aria(The river: 8d. Change it)').wait();
  await app.page.locator('::-p-aria(Analyze hand)').click();

  await app.page.waitForSelector('aside[aria-label=Hands] ::-p-text(1 hand · average)');
  // Asks the service for the hand that it stored, so that the corrections are checked beyond what
  // the page shows.
  const hand = await app.page.evaluate(async () => {
    const { token } = await window.ostelvan.auth.getToken();
    const url = `${window.ostelvanOutside!.serviceUrl}/v1/my-analyzed-hands?limit=50&offset=0`;
    const { data } = await (await fetch(url, { headers: { Authorization: `Bearer ${token}` } })).json();
    return data.hands[0];
  });
  expect(hand.preflopSummary.cards).toEqual({ card1: 'As', card2: 'Ah' });
  // The turn was set by click and the river by words, and both must survive: 5h has become 6h, and
  // 9d has become 8d.
  expect(Object.values(hand.board)).toEqual(['Qs', '7s', '2c', '6h', '8d']);
  await app.page.waitForSelector(`::-p-aria(Coach)`);
});

test('a hand in the list tells how long ago it was, however long the page stays open', async () => {
  // Moves the page's clock by wrapping the current `Date.now`: three hours add 10,800,000 ms. A
  // call with -3 wraps it once more, and the two shifts cancel out.
  const passHours = (hours: number) =>
    app.page.evaluate(ms => {
      const { now } = Date;
      Date.now = () => now() + ms;
    }, hours * 3600_000);
  await passHours(3);
  await app.page.locator('aside[aria-label=Hands] section button').click();
  await app.page.waitForSelector('aside[aria-label=Hands] section ::-p-text(3h)');
  await passHours(-3);
});

test('a picture of a hand history is read like its text', async () => {
  await app.page.locator('::-p-aria(New hand)').click();
  const text = writeShortHand({
    hero: 'BTN',
    cards: 'KhQh',
    board: 'Ks7d2c',
    preflop: 'BTN r2.5, BB c',
    flop: 'BB x, BTN b3, BB f',
  });
  await app.page.waitForSelector('input[type=file]');
  await app.page.evaluate(async lines => {
    // Lines stand 24 pixels apart: ten lines give a height of 260, with the last baseline at 240.
    const canvas = Object.assign(document.createElement('canvas'), { width: 900, height: lines.length * 24 + 20 });
    const pen = canvas.getContext('2d')!;
    // A new canvas is transparent, so the paper is painted before the text.
    pen.fillStyle = 'white';
    pen.fillRect(0, 0, canvas.width, canvas.height);
    pen.fillStyle = 'black';
    pen.font = '16px Inter';
    for (const [place, line] of lines.entries()) pen.fillText(line, 10, place * 24 + 24);
    const picture = await new Promise<Blob>(resolve => canvas.toBlob(blob => resolve(blob!)));
    // An input takes no plain array as its files, but a `DataTransfer` supplies the `FileList`
    // that it needs.
    const chosen = new DataTransfer();
    chosen.items.add(new File([picture], 'hand.png', { type: 'image/png' }));
    const input = document.querySelector<HTMLInputElement>('input[type=file]')!;
    input.files = chosen.files;
    // Setting the files from a script fires no event, so the page is told of the choice here.
    input.dispatchEvent(new Event('change', { bubbles: true }));
  }, text.split('\n'));
  // The preview shows that the page has taken the picture in, before Enter sends it.
  await app.page.waitForSelector('img[alt="Hand screenshot 1"]');
  await app.page.locator('#told-hand').click();
  await app.window.keyboard.press('Enter');
  // Reading a picture may take longer than Puppeteer's usual limit, hence a minute.
  await app.page.locator('::-p-aria(Your first card: Kh. Change it)').setTimeout(60_000).wait();
});
