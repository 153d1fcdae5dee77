/*
 * Follows a training plan from a refused request to its first graded hand. The mistakes a plan is
 * made from are written straight into the database of the local service, and the pages are then
 * used by their buttons. The second test drills the plan that the first one brought about, so
 * their order matters.
 */
import { join } from 'node:path';
import Database from 'better-sqlite3';
import { beforeAll, test } from 'vitest';
import { SERVICE_FILE } from '../../bridge/outside';
import { changeNext } from '../localService';
import { shareApplication } from '../sharedApplication';

const { app, userData, browser } = shareApplication({ OSTELVAN_SERVICE_TEST: '1' });

beforeAll(async () => {
  await app.window.setViewport({ width: 1280, height: 900 });
  await app.page.evaluate(() => localStorage.setItem('drillPlay.onboarding.introSeen', '1'));
});

const open = (route: string) => app.page.evaluate(to => location.assign(`#${to}`), route);
const shows = (wanted: string) => app.page.waitForSelector(wanted);
const press = (button: string) => app.page.locator(`::-p-aria(${button}[role="button"])`).click();

/**
 * Counts on over all calls, so that hand ids don't repeat: the first call writes 1001 to 1004, a
 * second would go on with 1005.
 */
let stored = 0;
/** Two hands in which a second pair was folded on the flop, and two with the lowest one. */
function foldTooOften() {
  const service = new Database(join(userData, 'service', SERVICE_FILE));
  service.exec(['Ah7h', 'Ad7d', 'Ah2h', 'Ad2d'].map(cards => foldWith(cards, ++stored)).join(''));
  service.close();
}
/**
 * The hand takes its owner from the users table, and the two gradings are selected from the rows
 * before them. So a user must exist and the order of the statements must stay; with no user these
 * three inserts would add nothing.
 */
const foldWith = (cards: string, hand: number) => `
  INSERT INTO hands (id, user_id, index_in_collection, created_at, record)
    SELECT 1000 + ${hand}, id, 0, '', '{"header":{"room":"test","handid":"${hand}"}}' FROM users;
  INSERT INTO graded_hands SELECT id, user_id, played_hand, date(), 0 FROM hands WHERE id = 1000 + ${hand};
  INSERT INTO first_gradings
    SELECT user_id, played_hand, unixepoch() * 1000 + 999 FROM graded_hands WHERE hand_id = 1000 + ${hand};
  INSERT INTO mistakes
    VALUES (1000 + ${hand}, 1, 'flop', 'F', 'C', 30, 3, 'srp', 'bet', '${cards}', 'Ks7s2c');
`;

test('a plan that can not be read says so, and who is signed out reads how one begins', async () => {
  await open('/training-plan');
  await shows('::-p-text(Your plan starts with your own hands)');
  const serviceUrl = await app.page.evaluate(() => window.ostelvanOutside!.serviceUrl!);
  // The refusal is set up before signing in, because the plan is asked for as soon as there is an
  // account. It holds for one request, so "Try again" gets a real answer.
  await changeNext(serviceUrl, 'GET /v1/training-plan', { refusal: { status: 500 } });
  await browser.signIn(app);
  await shows("::-p-text(Your plan can't be read right now)");
  foldTooOften();
  await press('Try again');
  await shows('h2 ::-p-text(Folding too often)');
});

test('two presses lead from the dashboard to the first hand of the plan, which counts once it is graded', async () => {
  await open('/');
  await press('View training plan');
  await press('Start');
  await shows('[aria-label="Training plan"] ::-p-text(Now drilling)');
  await press('Fold');
  // A drill has ten reps, so one graded fold leaves nine here and shows as 1 of 10 on the plan.
  await shows('[aria-label="Training plan"] ::-p-text(9 reps to go)');
  await open('/training-plan');
  await shows('li:first-child [title="1 of 10 hands"]');
});
