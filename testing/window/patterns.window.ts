/*
 * Follows one player through a single test: the same mistake is made in two hands, found by the
 * analysis, looked at example by example and marked as reviewed. The marks must then survive a
 * restart. They show for the one who is signed in, so the test signs in again before it looks for
 * them.
 */
import { beforeAll, test } from 'vitest';
import { FOLDED_NUTS } from '../quickHands';
import { shareApplication } from '../sharedApplication';
import { type ShortHand, writeShortHand } from '../shortHand';

/**
 * SB checks the turn, UTG bets 16 and SB folds, which is the fold that the pattern is about.
 */
const FOLDED_SET: ShortHand = { ...FOLDED_NUTS, board: 'Ks7d2c5h', turn: 'SB x, UTG b16, SB f', river: '' };
/**
 * The hands differ in the turn card alone, 5♥ or 5♠, and by that card the test tells which example
 * is open.
 */
const NIGHT = [FOLDED_SET, { ...FOLDED_SET, board: 'Ks7d2c5s' }];

const { app, browser, restart, importText } = shareApplication();

beforeAll(async () => {
  await browser.signIn(app);
});

const open = (route: string) => app.page.evaluate(to => location.assign(`#${to}`), route);
const shows = (wanted: string) => app.page.waitForSelector(wanted);
const press = (button: string) => app.page.locator(`::-p-aria(${button}[role="button"])`).click();

/** The table as it was before the fold: his cards are there, and the bet lies in front of him. */
async function showsTurnBet(example: string, turn: string) {
  await shows(`[role=dialog] ::-p-text(Example ${example})`);
  await shows(`[role=dialog] .player-slot [aria-label="K♥"]`);
  await shows(`[role=dialog] [aria-label="${turn}"]`);
  await shows('[role=dialog] [aria-label=Street]::-p-text(Turn)');
}

test('who folds a strong hand twice reads so, looks at both hands, and finds them counted after a restart', async () => {
  await app.window.setViewport({ width: 1280, height: 900 });
  await open('/patterns');
  await shows('::-p-text(No patterns yet)');
  // The place becomes the last digit, 24000000000 and 24000000001, so that the two hands don't
  // share a number.
  const texts = NIGHT.map((hand, place) => writeShortHand(hand).replace('24000000001', `2400000000${place}`));
  await importText('night.txt', texts.join('\n\n\n'));
  await open('/session/1');
  await app.page.locator('header ::-p-text(Analyze Session)').click();
  await app.page.locator('[role=dialog] ::-p-aria(Analyze[role="button"])').click();
  await shows('header ::-p-text(Analyzed)');

  await open('/patterns');
  // The button must already have the focus, because the Enter that follows goes to whatever is
  // focused.
  await shows('li button:focus ::-p-text(Folding too often on the turn)');
  await app.window.keyboard.press('Enter');
  // The second hand of the night comes first.
  await showsTurnBet('1 of 2', '5♠');
  await press('Mark reviewed');
  await shows('::-p-aria(Reviewed[role="button"])');
  // Shift stays down during the arrow, and together they lead to the next example.
  await app.window.keyboard.down('Shift');
  await app.window.keyboard.press('ArrowRight');
  await app.window.keyboard.up('Shift');
  await showsTurnBet('2 of 2', '5♥');
  await press('Mark reviewed');
  await shows('::-p-aria(Reviewed[role="button"])');

  // Who types leaves the field first.
  await app.page.locator('[role=dialog] input').click();
  await app.window.keyboard.press('Escape');
  // The first Escape left the field and nothing more, so the table still stands; the second one
  // closes the dialog.
  await shows('[role=dialog] .player-slot');
  await app.window.keyboard.press('Escape');
  await app.page.waitForFunction(() => !document.querySelector('[role=dialog]'));
  await open('/');
  await shows('li ::-p-text(2/2 reviewed)');

  await restart();
  await shows('::-p-text(No repeating pattern yet)'); // nobody is signed in
  await browser.signIn(app);
  await shows('li ::-p-text(2/2 reviewed)');
});
