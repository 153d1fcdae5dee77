/*
 * Deals real spots from the stock into a database in memory and compares them with the solves they
 * came from. The dealer, boards, solves and study work are the real ones, and only the solve queue
 * is replaced. The tests share these parts, while each call of the dealing helper starts its own
 * drill. The later tests check filters and the order in which known boards return, partly without
 * dealing.
 */
import Database from 'better-sqlite3';
import { expect, test, vi } from 'vitest';
import type { DrillSpot, SolverRef } from '../../bridge/service';
import { CONCEPT_SPOTS } from '../../drills/conceptSpots';
import { DRILL_CONCEPTS, defaultDrillPool } from '../../drills/concepts';
import { boardKeyOf, solverChoiceOf } from '../../drills/grading';
import { flopFits } from '../../drills/spotFilters';
import { drillSpotToReplayHand } from '../../drills/spotHand';
import { chipsToBb } from '../../poker/numberFormats';
import { canonicalBoard, reverseSuits } from '../../solver/suits';
import { findCombo } from '../../study/nodePolicy';
import { comboInSuits } from '../../study/nodeSuits';
import { openArtifact } from '../solving/packedSolve';
import type { SolveQueue } from '../solving/solveQueue';
import { openSolves } from '../solving/solves';
import type { StudyCalls } from '../solving/studyCalls';
import { studyWork } from '../solving/studyWork';
import { updateTables } from '../tables/updateTables';
import { openBoards } from './boards';
import { createDealer, leastKnownBoards, newFitsOf } from './dealing';
import { openJams } from './jams';
import { createSpotStudy } from './spotStudy';
import { readWish } from './wishes';

const state = new Database(':memory:');
// The database starts empty, and `openBoards` prepares its statements on `drill_boards` at once,
// so the tables must be there first.
updateTables(state);
const solves = openSolves(state);
/** The same work without the thread. */
const calls = Object.fromEntries(
  Object.entries(studyWork).map(([name, work]) => [
    name,
    async (...args: unknown[]) => (work as (...args: unknown[]) => unknown)(...args),
  ]),
) as StudyCalls;
/**
 * `solveOne` asks the queue only when a board has to be solved. Throwing makes such a test fail at
 * once, where it would otherwise wait for a solve that nobody does.
 */
const request = vi.fn(() => {
  throw new Error('The stock has no such flop');
});
const boards = openBoards({ state, solves, queue: { request } as unknown as SolveQueue, calls });
const deal = createDealer({ boards, solves, calls, jams: openJams(calls), study: createSpotStudy({ solves, calls }) });

/**
 * Plays one drill: `before` is shared by its spots, so concepts take turns and boards aren't shown
 * twice in the same suits if that can be avoided. It returns fewer spots than asked for when the
 * dealer has none left.
 */
async function dealSpots(query: string, count: number): Promise<DrillSpot[]> {
  const before = { counts: new Map(), boards: new Set<string>() };
  const spots: DrillSpot[] = [];
  for (let i = 0; i < count; i++) {
    // Only the last four boards are excluded. Each was had at most 4 spots ago, short of the 8
    // after which `leastKnownBoards` lets a board return.
    const excludeBoards = spots.slice(-4).map(boardKeyOf).join(',');
    const wish = readWish(new URLSearchParams(`${query}&excludeBoards=${excludeBoards}`));
    const dealt = await deal(wish, before);
    if (!dealt) break;
    spots.push(dealt.spot);
  }
  return spots;
}

/** It speaks of the play that the answer is measured by: "The best play is to bet 3.3bb". */
const lessonOn = (action: string) => new RegExp(`^The [^,:]+ is to (go )?${action.split(' ')[0]}\\b`);

const FLOP_CONCEPTS =
  'cbet-ip cbet-oop facing-cbet facing-cbet-ip check-raise-flop facing-check-raise donk-bet-flop 3bp-called-oop 3bp-ip-aggressor 4bp-ip-aggressor bvb-postflop-bb';

test('every spot is what its solve says, and the table gets to the same pot', { timeout: 200_000 }, async () => {
  const concepts = FLOP_CONCEPTS.split(' ');
  const spots = await dealSpots(`concepts=${concepts.join(',')}`, 8 * concepts.length);
  // `dealInTurn` counts a turn before it deals. Eight spots for each concept therefore also show
  // that no turn came back empty.
  for (const concept of concepts) expect(spots.filter(spot => spot.concept === concept)).toHaveLength(8);
  for (const spot of spots) {
    const { solveKey, nodeIndex, suitMap, heroSeat } = spot.solverRef as SolverRef;
    const node = openArtifact(solves.readArtifact(solveKey)!.artifact).viewer.nodes[nodeIndex]!;
    // The spot is shown in other suits than its solve, so the hand is turned back before it is
    // looked up.
    const solved = findCombo(node, comboInSuits(spot.heroCards!, reverseSuits(suitMap)))!;
    expect(solved.input_weight).toBeGreaterThan(0);
    expect(node.actor).toBe(heroSeat);
    expect([spot.potBB, spot.stackBB]).toEqual([chipsToBb(node.pot), chipsToBb(node[`stack_${node.actor}`])]);

    // Both sides are brought to pairs of size and percentage. An answer of "bet 3.3" leaves "3.3",
    // and one without a size leaves an empty text, as does a code of one letter.
    const shares = node.menu.map((code, i) => [
      code[0] === 'A' ? 'all-in' : code.slice(1).trim(),
      solved.frequencies[i]! * 100,
    ]);
    const answers = spot.comboStrategy!.topActions!.map(({ action, freq }) => [
      action.split(' ')[1] ?? (action === 'all-in' ? action : ''),
      freq,
    ]);
    // Sorting makes the order of the actions irrelevant. Shares are compared to a tenth of a
    // percent: 41.26 becomes 413.
    const inOrder = (rows: unknown[][]) =>
      rows.map(([size, share]) => `${size} ${Math.round(10 * Number(share))}`).sort();
    expect(inOrder(answers)).toEqual(inOrder(shares));

    // An explanation without a takeaway gives undefined here and isn't checked.
    const lesson = spot.coachExplanation?.explanation?.split('**Takeaway:** ')[1];
    if (lesson) expect(lesson).toMatch(lessonOn(solverChoiceOf(spot)!.action));

    // Entries that open a street carry no action, so the last real action is sought. The repeated
    // check of `isNewStreet` below is for the type, which `findLast` doesn't narrow.
    const last = drillSpotToReplayHand(spot).actionScript!.findLast(entry => !entry.isNewStreet)!;
    expect(!last.isNewStreet && last.action.potAfter).toBeCloseTo(spot.potBB!);
  }
  expect(request).not.toHaveBeenCalled();
});

/**
 * The set has a concept of both pools only once, so it is tested once.
 */
const OFFERED = new Set([...defaultDrillPool('spot-trainer', new Set()), ...defaultDrillPool('full-hand', new Set())]);

/** Whole hands begin at the same places. */
test.each([...OFFERED])('%s is offered, and can be dealt', { timeout: 100_000 }, async concept => {
  // A concept without an entry is one before the flop. These defaults serve only the message of a
  // failure.
  const { line = 'before the flop', before = [], played = '' } = CONCEPT_SPOTS.get(concept) ?? {};
  const place = `${line} ${[...before, played].join('/')}`;
  expect(await dealSpots(`concept=${concept}`, 1), `no hand in the stock gets to ${place}`).toMatchObject([
    { concept },
  ]);
});

test('on every second spot the hand does what the concept is named for', { timeout: 100_000 }, async () => {
  const spots = await dealSpots('concept=check-raise-flop', 10);
  const raising = spots.filter(({ comboStrategy }) =>
    comboStrategy!.topActions!.some(({ action, freq }) => action.startsWith('raise') && freq! > 0),
  );
  // The dealer asks for the named play whenever the count so far is odd. In ten turns that is at
  // 1, 3, 5, 7 and 9, so five spots are sure to have it, and chance may add more.
  expect(raising.length).toBeGreaterThanOrEqual(5);
});

test.each([
  [
    'concepts=3bp-ip-aggressor,cbet-oop&boardTexture=monotone',
    (spot: DrillSpot) => flopFits(spot.board!, { boardTexture: 'monotone', highCard: null }),
  ],
  [
    'heroPos=bb&startStreet=preflop&format=cash',
    ({ heroPosition, street }: DrillSpot) => heroPosition === 'BB' && street === 'PREFLOP',
  ],
  [
    'stackDepth=short&concept=random',
    ({ effectiveStackBB, gameType }: DrillSpot) => effectiveStackBB! <= 25 && gameType === 'mtt',
  ],
])('every spot fits %s', { timeout: 100_000 }, async (query, fits) => {
  const spots = await dealSpots(query, 2);
  // Without this an empty drill would pass, since no spot in it could fail to fit.
  expect(spots).toHaveLength(2);
  expect(spots.filter(spot => !fits(spot))).toEqual([]);
});

test('a board that is solved for the player is none that he has had', () => {
  const wish = readWish(new URLSearchParams('concept=cbet-ip&highCard=K&excludeBoards=KsJh9d'));
  const fits = newFitsOf(CONCEPT_SPOTS.get('cbet-ip')!, wish);
  // The first flop is the excluded one in other suits. The second has a new card, and the third
  // lacks the king that the wish asks for.
  expect(
    [
      ['Kc', 'Jd', '9h'],
      ['Kc', 'Jd', '8h'],
      ['Qc', 'Jd', '9h'],
    ].map(fits),
  ).toEqual([false, true, false]);
});

test('a known board comes back late, and a new turn on a known flop before it', () => {
  const boardOf = (text: string) => ({ board: text.match(/../g)!, codes: [], solveKeys: [text] });
  const ready = ['Ks7h2dAs', 'Ks7h2d3c', 'QsJh9dAs'].map(boardOf);
  const dealtAfter = (...seen: string[]) => {
    const wish = readWish(new URLSearchParams({ excludeBoards: seen.join() }));
    return leastKnownBoards(ready, wish).map(({ solveKeys }) => solveKeys[0]);
  };
  const signature = (text: string) => canonicalBoard(boardOf(text).board).board.join('');
  const [ace, three, queen] = ready.map(({ solveKeys }) => signature(solveKeys[0]!)) as [string, string, string];
  // Boards are excluded by their canonical suits, so the fillers need the same form. They only
  // push the three boards further back.
  const others = (count: number) => Array<string>(count).fill(signature('8s7h6d2c'));
  expect(dealtAfter(ace)).toEqual(['QsJh9dAs']);
  expect(dealtAfter(ace, queen)).toEqual(['Ks7h2d3c']);
  expect(dealtAfter(ace, three, queen)).toEqual([]);
  // With eight boards in the list, the ace was had 8 spots ago and may return. The other two were
  // had 7 and 6 spots ago and still rest.
  expect(dealtAfter(ace, three, queen, ...others(5))).toEqual(['Ks7h2dAs']);
});

test('what nothing fits has no spot', async () => {
  expect(await dealSpots('concept=cbet-ip&heroPos=UTG', 1)).toEqual([]);
  expect(await dealSpots('concept=facing-overbet', 1)).toEqual([]);
  // The concept is known, so the empty result above doesn't come from a wrong name.
  expect(DRILL_CONCEPTS.has('facing-overbet')).toBe(true);
});
