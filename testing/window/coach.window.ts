/*
 * Tests the coach's column beside a hand: its chat, notes, comments, solver figures and ranges.
 * One hand is imported and analysed at the start, and the tests work on it in order, with the page
 * left by one being the start of the next. Expected figures aren't written down but computed from
 * the solves that the service stored, with `solvedNodes` fetching them and the project's own poker
 * functions evaluating them. The last test adds a second hand, whose comments fail at first.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import type { AnalysisSnapshot, HandSolverState } from '../../bridge/service';
import { comboEquityVsRange } from '../../poker/rangeEquity';
import { handClassOfCombo } from '../../poker/startingHands';
import { orderedCombo } from '../../solver/hands';
import type { StreetArtifact } from '../../solver/street';
import { reachOf } from '../../study/nodePolicy';
import { nodeInSuits } from '../../study/nodeSuits';
import { shareOfDeals } from '../../study/preflop/chartReading';
import { changeNext } from '../localService';
import { CHECKED_ACES } from '../quickHands';
import { shareApplication } from '../sharedApplication';
import { writeShortHand } from '../shortHand';

const { app, browser, restart, importText } = shareApplication({ OSTELVAN_SERVICE_TEST: '1' });

beforeAll(async () => {
  await browser.signIn(app);
  await importText('hand.txt', writeShortHand(CHECKED_ACES));
  await analyze(1);
  await openHand();
});

async function analyze(id: number) {
  // `void` keeps the page's promise from coming back, so the call returns at once and the loop
  // below watches the status in the database instead.
  await app.page.evaluate(hand => void window.ostelvan.analysis.analyzeHand(hand), id);
  const status = () => app.page.evaluate(async hand => (await window.ostelvan.db.getHand(hand))?.analysis_status, id);
  await vi.waitFor(async () => expect(await status()).toBe('complete'), { interval: 200 });
}

async function openHand() {
  await app.window.setViewport({ width: 1280, height: 900 });
  await app.page.evaluate(() => location.assign('#/hands'));
  await app.page.locator('tbody tr[aria-rowindex]').click();
  await app.page.waitForSelector('[aria-label=Coach]');
}

/**
 * Tabs are looked up within the column, so that a tab of the same name elsewhere isn't pressed.
 */
const tab = (name: string) => app.page.locator(`[aria-label=Coach] ::-p-aria(${name}[role="tab"])`);
const conversation = () => app.page.$eval('[role=log]', log => log.textContent!);

/** The decisions of the hand as they were solved, in the suits of the hand. */
async function solvedNodes() {
  // The fetching runs in the page, where the token is to be had. The functions imported by this
  // file don't exist there, so the suits are mapped after the nodes have come back.
  const solved = await app.page.evaluate(async () => {
    const { token } = await window.ostelvan.auth.getToken();
    // Reads the analysis of hand 1, the one imported at the start.
    const { snapshots } = (await window.ostelvan.db.getAnalysis(1))!;
    const decisions: AnalysisSnapshot[] = JSON.parse(snapshots!);
    return Promise.all(
      decisions
        .filter(({ solverRef }) => solverRef)
        .map(async ({ street, solverRef }) => {
          // Decisions without a solve were filtered out above, so each one here names its solve
          // and its node in it.
          const url = `${window.ostelvanOutside!.serviceUrl}/v1/artifacts/${solverRef!.solveKey}`;
          const solve: StreetArtifact = await (
            await fetch(url, { headers: { Authorization: `Bearer ${token}` } })
          ).json();
          return { street, node: solve.viewer.nodes[solverRef!.nodeIndex]!, suitMap: solverRef!.suitMap };
        }),
    );
  });
  return solved.map(({ street, node, suitMap }) => ({ street, node: nodeInSuits(node, suitMap) }));
}

/** How often the solver checks with a starting hand, as its solve has it. */
async function checkShares(handClass: string) {
  const decisions = await solvedNodes();
  return ['FLOP', 'TURN'].map(wanted => {
    // The frequencies of a class stand in the order of the menu, so the place of "X" in the menu
    // finds the share of checking.
    const { classes, menu } = decisions.find(({ street }) => street === wanted)!.node;
    const pct = classes[handClass]![menu.indexOf('X')]! * 100;
    // Small shares keep a decimal: 0.004 gives "0.4%" and 0.634 gives "63%". Below 0.05 per cent
    // it says "0%", as "0.0%" would tell no more.
    return `${pct >= 0.05 && pct < 1 ? pct.toFixed(1) : Math.round(pct)}%`;
  });
}

test('a question typed below the table is answered beside it, for each decision with its own figure', async () => {
  await app.page
    .locator('input[placeholder="Ask about this spot..."]')
    .fill('How often do I check with KK on the flop and on the turn?');
  await app.window.keyboard.press('Enter');
  await app.page.waitForSelector('::-p-aria(Good answer[role="button"])');
  // Picks the percentage after each "check" in the order of the answer. The question names the
  // flop first, and so does `checkShares`.
  const shares = [...(await conversation()).matchAll(/check ([\d.]+%)/g)].map(([, share]) => share);
  expect(shares).toEqual(await checkShares('KK'));
});

test('the conversation is there after a restart, and goes on', async () => {
  const before = await conversation();
  await restart();
  await browser.signIn(app);
  await openHand();
  await tab('Chat').click();
  await app.page.waitForSelector('::-p-aria(Good answer[role="button"])');
  // Line breaks and spacing may differ after the restart, so runs of white space are made equal
  // before comparing.
  const words = (text: string) => text.replace(/\s+/g, ' ');
  expect(words(await conversation())).toBe(words(before));

  await app.page.locator('[aria-label=Coach] input').fill('And with AKs?');
  await app.window.keyboard.press('Enter');
  await vi.waitFor(async () => expect(await conversation()).toContain('With AKs: '));
});

test('the decision in view has its comment, and its notes stay while the player looks at something else', async () => {
  await tab('Notes').click();
  await app.page.locator('[aria-label=Coach] .tiptap').click();
  await app.window.keyboard.type('Ask him again');
  await tab('Insight').click();
  // Going to the turn takes the view away from the notes, and the last lines come back to see that
  // they are still there.
  await app.window.keyboard.press('3');
  await app.page.waitForSelector('[aria-label=Coach] ::-p-text(SB decision · Turn)');
  await app.page.locator('[aria-label=Coach] ::-p-text(Go to your decision)').click();
  await app.page.waitForSelector('[aria-label=Coach] ::-p-text(Takeaway)');
  await tab('Notes').click();
  expect(await app.page.$eval('.tiptap', editor => editor.textContent)).toBe('Ask him again');
});

/** The texts of what is found in the coach's column. */
const textsOf = (selector: string) =>
  app.page.$$eval(`[aria-label=Coach] ${selector}`, all => all.map(element => element.textContent));

test('beside each decision stand the figures of its solve for the cards that the player had', async () => {
  await tab('Solver').click();
  // The solver lists a combo with its cards in a fixed order, and the search below needs that
  // spelling.
  const aces = orderedCombo('AhAd');
  const decisions = await solvedNodes();
  expect(decisions.map(({ street }) => street)).toEqual(['FLOP', 'TURN', 'RIVER']);
  for (const [place, { node }] of decisions.entries()) {
    // The keys 2, 3 and 4 lead to the flop, the turn and the river, so the first decision, at
    // place 0, gets "2".
    await app.window.keyboard.press(`${place + 2}` as '2');
    await app.page.locator('[aria-label=Coach] ::-p-text(Go to your decision)').click();
    // The aces are measured against the range with which the player out of position arrives at
    // this node, so the figure changes from street to street.
    const equity = comboEquityVsRange(aces, reachOf(node, 'oop'), node.board)!.equity * 100;
    await app.page.waitForSelector(`[aria-label=Coach] ::-p-text(${equity.toFixed(1)}%)`);

    const { frequencies } = node.combos.AA!.find(({ combo }) => combo === aces)!;
    // Sorted from the most frequent action down, in a copy that leaves the node as it is. Shares
    // of 0.62, 0.3 and 0.08 leave "62%" and "30%" as the two expected.
    const mix = frequencies.toSorted((a, b) => b - a).map(share => `${Math.round(share * 100)}%`);
    expect(await textsOf('[aria-label="Action Mix"] li > span:nth-of-type(2)')).toEqual(mix.slice(0, 2));
  }

  const mixOf = (name: string) => app.page.locator(`[aria-label="Action Mix"] [role=radio] ::-p-text(${name})`);
  // The choice of "Range" has to hold when another decision comes into view. "Hand" is chosen
  // again at the end for the tests that follow.
  await mixOf('Range').click();
  await app.window.keyboard.press('3');
  await app.page.locator('[aria-label=Coach] ::-p-text(Go to your decision)').click();
  await app.page.waitForSelector('[aria-label="Action Mix"] [aria-checked=true] ::-p-text(Range)');
  await mixOf('Hand').click();
});

test('while the service has no charts, the ranges that the hand was solved with stand in for them', async () => {
  const serviceUrl = await app.page.evaluate(() => window.ostelvanOutside!.serviceUrl!);
  // Takes the ranges from the service's solver state of this hand, found through the remote id
  // that the database keeps.
  const { player_ranges } = await app.page.evaluate(async url => {
    const { token } = await window.ostelvan.auth.getToken();
    const { remote_id } = (await window.ostelvan.db.getHand(1))!;
    const answer = await fetch(`${url}/v1/hands/${remote_id}/solver`, {
      headers: { Authorization: `Bearer ${token}` },
    });
    return (await answer.json()) as HandSolverState;
  }, serviceUrl);
  // Turns a range into its share of the dealt hands: 0.053 is shown as "5%".
  const shares = ['UTG', 'SB'].map(seat => `${Math.round(shareOfDeals(player_ranges[seat]!.rangeObject) * 100)}%`);

  // Refuses the next three requests for charts. The page is loaded anew after this, so that it has
  // to ask for them again.
  await changeNext(serviceUrl, 'GET /v1/drill/preflop-decision', { times: 3, refusal: { status: 503 } });
  await app.reload();
  await openHand();
  await app.page.waitForSelector('[aria-label="Preflop Ranges"]');
  await app.window.keyboard.press('2');
  const ranges = () => textsOf('[aria-label="Preflop Ranges"] li');
  const labels = ['UTG', 'SB'].map(seat => player_ranges[seat]!.label);
  // The text of an entry runs together without spaces: role, seat, label, share.
  const given = [`HeroUTG${labels[0]}${shares[0]}`, `VillainSB${labels[1]}${shares[1]}`];
  await vi.waitFor(async () => expect(await ranges()).toEqual(given));

  await tab('Solver').click();
  await app.page.locator('[aria-label=Coach] ::-p-text(Go to your decision)').click();
  // With the refusals limited to three, charts can be had again, and the labels are now those of
  // the charts. The shares are expected to stay.
  const fromCharts = [`HeroUTG4-bet vs SB${shares[0]}`, `VillainSBcall vs UTG 4-bet${shares[1]}`];
  await vi.waitFor(async () => expect(await ranges()).toEqual(fromCharts));
});

const SCREEN = '[data-range-screen]';
/** Whether the ranges lie over the table. They are drawn before, too. */
const hasRanges = () => app.page.$eval(SCREEN, screen => screen.checkVisibility()).catch(() => false);
/**
 * Hands that aren't lit are still in the grid but faint, so the opacity tells them apart.
 */
const litHands = () =>
  app.page.$$eval(`${SCREEN} [data-hand]`, cells =>
    cells.filter(cell => Number(getComputedStyle(cell).opacity) > 0.5).map(cell => (cell as HTMLElement).dataset.hand),
  );
const column = () => app.page.$eval('[aria-label=Coach]', element => element.textContent);

async function goToTurn(name: 'Insight' | 'Solver') {
  await tab(name).click();
  await app.window.keyboard.press('3');
  await app.page.locator('[aria-label=Coach] ::-p-text(Go to your decision)').click();
}

test('a class in "Solver" lights its hands over the table, a press keeps them, and T leads back', async () => {
  await goToTurn('Solver');
  const row = await app.page.waitForSelector('[aria-label=Coach] [data-claim=class-set]');
  await row!.scrollIntoView();
  await row!.hover();
  await vi.waitFor(async () => expect(await hasRanges()).toBe(true));
  const { node } = (await solvedNodes()).find(({ street }) => street === 'TURN')!;
  const sets = ['QQ', '77', '55', '22'];
  // Works out which of these pairs a side still has on the turn, from the combos that reach this
  // node.
  const held = (side: 'oop' | 'ip') => {
    const classes = new Set(reachOf(node, side).map(({ combo }) => handClassOfCombo(combo)));
    return sets.filter(hand => classes.has(hand));
  };
  // Both grids are read at once, so a pair that both sides hold is expected twice. Sorting makes
  // the order irrelevant.
  await vi.waitFor(async () => expect((await litHands()).sort()).toEqual([...held('oop'), ...held('ip')].sort()));

  const { x, y, width, height } = (await (await app.page.$(SCREEN))!.boundingBox())!;
  await app.window.mouse.move(x + width / 2, y + height / 2); // in one movement, and then it rests
  // Half a second gives the ranges time to close, so that finding them open afterwards means
  // something.
  await new Promise(resolve => setTimeout(resolve, 500));
  expect(await hasRanges()).toBe(true);
  await row!.hover();
  await row!.click();
  // Moves the pointer off the row. Without the press the light would depend on the pointer, and
  // now it has to stay.
  await app.page.locator('[aria-label=Coach] ::-p-aria(Filters[role="tab"])').hover();
  await new Promise(resolve => setTimeout(resolve, 500));
  expect([await hasRanges(), (await litHands()).length]).toEqual([true, held('oop').length + held('ip').length]);
  await app.window.keyboard.press('t');
  await vi.waitFor(async () => expect(await hasRanges()).toBe(false));
});

/** A pointer would look for it only once, and what still comes into the column moves it on. */
/** In one step: the column places its parts anew while reads arrive, and a button that was found before is gone then. */
async function pressInColumn(text: string) {
  // Runs again until a button that can be pressed is found. Finding and pressing happen in one
  // call, so nothing can replace the button in between.
  await app.page.waitForFunction(
    name => {
      const buttons = [...document.querySelectorAll<HTMLButtonElement>('[aria-label=Coach] button:not(:disabled)')];
      const found = buttons.find(({ textContent }) => textContent.includes(name));
      found?.click();
      return found !== undefined;
    },
    {},
    text,
  );
}

test('who looks at the opponent in the ranges finds his own decision beside the table as it was', async () => {
  await goToTurn('Insight');
  await app.page.waitForSelector('[aria-label=Coach] ::-p-text(Your range here)');
  // The whole text of the column is kept, to compare it with what stands there after the way into
  // the ranges and back.
  const before = await column();
  await pressInColumn('Open ranges');
  await app.page.waitForSelector('[aria-label=Coach] ::-p-text(Your decision)');
  // Leads on to the opponent's decision, so that the column shows something other than the
  // player's own.
  await app.page.locator(`${SCREEN} ::-p-text(Call)`).click();
  await app.page.waitForSelector('[aria-label=Coach] ::-p-text(Back to your decision)');
  await app.window.keyboard.press('t');
  await vi.waitFor(async () => expect(await column()).toBe(before));
});

test('comments that failed are written again at a press, and the hand of a session stands whole all the time', async () => {
  const serviceUrl = await app.page.evaluate(() => window.ostelvanOutside!.serviceUrl!);
  // Has the service fail one comment, which leaves the retry button to be found below.
  await fetch(`${serviceUrl}/test/comments`, { method: 'POST', body: JSON.stringify({ failures: 1 }) });
  const hand = writeShortHand({ ...CHECKED_ACES, cards: 'AcAs' });
  // A different number and a later time make this another hand and not a repetition of the first.
  // It is the second in the database, hence the id 2 from here on.
  await importText('other.txt', hand.replace('24000000001', '24000000002').replace('20:15:00', '20:45:00'));
  await analyze(2);
  await app.page.evaluate(() => location.assign('#/session/2'));
  await app.reload();
  await app.page.locator('li button').click();
  const cardsOfTable = () => app.page.$$eval('.player-slot [role=img]', cards => cards.map(card => card.ariaLabel));
  // The ace of clubs belongs to this hand alone, so its appearance shows that the table no longer
  // waits for the hand.
  await vi.waitFor(async () => expect(await cardsOfTable()).toContain('A♣'));
  const whole = await cardsOfTable();

  await goToTurn('Insight');
  const retry = '[aria-label=Coach] ::-p-aria(Retry[role="button"]):not(:disabled)';
  await app.page.waitForSelector(retry);
  // Compared both with the failed comment in view and after the new one has arrived: neither may
  // take cards from the table.
  expect(await cardsOfTable()).toEqual(whole);
  await pressInColumn('Retry');
  await app.page.waitForSelector('[aria-label=Coach] ::-p-text(Takeaway)');
  expect(await cardsOfTable()).toEqual(whole);
});
