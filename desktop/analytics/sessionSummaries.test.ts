/*
 * Checks the summaries of sessions and periods against figures worked out a second time in plain
 * TypeScript. Three generated sessions are played and classified once, and the hero's decisions
 * are kept in memory; each test filters and groups these rows and compares them with the answer of
 * the service. The tests only read, so they share that library and do not depend on their order.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { type Decision, decisionsIn, openLibrary } from '../../testing/analytics';

vi.spyOn(console, 'info').mockReturnValue();
vi.setConfig({ testTimeout: 30_000, hookTimeout: 60_000 }); // thousands of hands, on a machine that may be busy

const { database, vov, play, classifyAgain } = openLibrary();
let all: Decision[];
/** The second of three sessions, each in a month of its own, begins here. */
const SECOND_NIGHT = '2024-03-01T00:00:00Z';
let late: Decision[];

beforeAll(async () => {
  // Months count from 0 in Date.UTC, so seeds 1, 2 and 3 start on the first of February, March and
  // April. Playing them one after another lets session 2 be the one that begins at SECOND_NIGHT.
  for (const seed of [1, 2, 3])
    await play({ seed, hands: 1200, isNasty: seed === 3, startedAtMs: Date.UTC(2024, seed) });
  all = decisionsIn(classifyAgain()).filter(decision => decision.actor_is_hero === 1);
  // Facts hold seconds, Date.parse gives milliseconds.
  late = all.filter(decision => decision.ts >= Date.parse(SECOND_NIGHT) / 1000);
});

/**
 * Gives a matcher, not a number, because sums of fractions may differ in the last digits. Each
 * result is first cut to the range of mostBb: with 50, a win of 80 bb counts as 50.
 */
const averageBb = (rows: Decision[], mostBb = Infinity) =>
  expect.closeTo(
    rows.reduce((sum, row) => sum + Math.max(-mostBb, Math.min(mostBb, row.result_bb_x100 / 100)), 0) / rows.length,
    9,
  );
const share = (rows: Decision[], ...actions: number[]) =>
  expect.closeTo((count(rows, ...actions) / rows.length) * 100, 9);
const count = (rows: Decision[], ...actions: number[]) =>
  rows.filter(row => actions.includes(row.taken_action_id)).length;

/**
 * Rows whose key is null belong to no group, and groups smaller than least are dropped, as the
 * queries do with rare cases.
 */
function groupsOf(rows: Decision[], keyOf: (row: Decision) => string | number | null, least = 1) {
  const groups = new Map<string | number, Decision[]>();
  for (const row of rows) {
    const key = keyOf(row);
    if (key !== null) groups.set(key, [...(groups.get(key) ?? []), row]);
  }
  return [...groups.values()].filter(({ length }) => length >= least);
}

test('the spots of a session, the most frequent first', async () => {
  const session = all.filter(row => row.session_id === 2);
  const spots = await vov.getSessionSpotSummary(2);
  const groups = groupsOf(session, row => row.spot_type_id);
  // Only the sizes are compared, so spots with equally many decisions may come in either order.
  expect(spots.map(({ opps }) => opps)).toEqual(groups.map(({ length }) => length).sort((a, b) => b - a));
  expect(spots[0]).toMatchObject({ spotDisplayName: 'Raise First In Opportunity', street: 'PREFLOP' });
  const opens = session.filter(row => row.spot_type_id === 1);
  expect(spots[0]!.actions).toContainEqual({ actionLabel: 'RAISE', count: count(opens, 5), pct: share(opens, 5) });
  expect(spots[0]!.actions[0]!.actionLabel).toBe('FOLD');
  const raised = opens.filter(row => row.taken_action_id === 5).map(row => row.hand_id);
  expect(await vov.getHandIdsForSpot(2, 1, 5)).toEqual(raised);
  // Null in place of an action asks for the hands of every action.
  expect((await vov.getHandIdsForSpot(2, 1, null)).length).toBe(opens.length);
});

test('a period has its bounds, and a limit counts actions by the names of the streets', async () => {
  const night = await vov.getCrossSessionSpotSummary({ startDate: SECOND_NIGHT, endDate: '2024-03-31T23:59:59Z' });
  expect(night.reduce((sum, { opps }) => sum + opps, 0)).toBe(all.filter(row => row.session_id === 2).length);
  // The limit applies to pairs of spot and action, so ten actions come back, spread over fewer
  // spots or as many.
  const limited = await vov.getCrossSessionSpotSummary({ limit: 10 });
  expect(limited.reduce((sum, { actions }) => sum + actions.length, 0)).toBe(10);
  // FLOP sorts before PREFLOP as text, which is why no preflop spot gets into the first ten.
  expect(new Set(limited.map(({ street }) => street))).toEqual(new Set(['FLOP']));
});

test('the headlines of a period', async () => {
  // The biggest win is the best average of a spot with at least ten decisions, not a single hand.
  // The sample property takes the plain number back out of the matcher.
  const averages = groupsOf(late, row => row.spot_type_id, 10).map(rows => averageBb(rows).sample as number);
  expect(await vov.getDashboardHeadlines(SECOND_NIGHT)).toEqual({
    totalHands: new Set(late.map(row => row.hand_id)).size,
    totalSessions: 2,
    biggestWin: { spotDisplayName: expect.any(String), resultBb: expect.closeTo(Math.max(...averages), 9) },
    mostCommonSpot: {
      spotDisplayName: 'Raise First In Opportunity',
      opps: late.filter(row => row.spot_type_id === 1).length,
    },
  });
  // A period without hands gives zeros and nulls rather than an error.
  expect(await vov.getDashboardHeadlines('2099-01-01')).toEqual({
    totalHands: 0,
    totalSessions: 0,
    biggestWin: null,
    mostCommonSpot: null,
  });
});

test('a spot in detail', async () => {
  const spots = await vov.getCrossSessionSpotDetails(SECOND_NIGHT);
  // Spots need five decisions to be listed. Both sides are sorted by id, so this says nothing
  // about the order of the answer.
  expect(spots.map(({ spotTypeId }) => spotTypeId).sort((a, b) => a - b)).toEqual(
    groupsOf(late, row => row.spot_type_id, 5)
      .map(rows => rows[0]!.spot_type_id)
      .sort((a, b) => a - b),
  );
  expect(spots[0]!.street).toBe('FLOP');
  // Before the flop there is no board, so the slices by board are null or empty.
  expect(spots.find(({ spotTypeId }) => spotTypeId === 1)).toMatchObject({
    byBoardTier: null,
    byBoardArchetype: null,
    byPositionBoard: [],
    byFacingSize: [],
  });

  const cbets = late.filter(row => row.spot_type_id === 20);
  const spot = spots.find(({ spotTypeId }) => spotTypeId === 20)!;
  // Board classes are numbered from 1, with 3 to an archetype and 18 to a tier: 13, 14 and 15 all
  // give archetype 5, while 18 is still tier 1 and 19 is tier 2.
  const slices: [keyof typeof spot, (row: Decision) => string | number | null][] = [
    ['byPosition', row => row.actor_pos_id],
    ['byVsPosition', row => row.vs_pos_id],
    ['byBoardTier', row => Math.ceil(row.board_class_id! / 18)],
    ['byBoardArchetype', row => Math.ceil(row.board_class_id! / 3)],
    ['byStackBucket', row => row.stack_bucket_id],
    ['byPotFamily', row => row.hand.pot_family_id],
    ['byPositionBoard', row => `${row.actor_pos_id} ${Math.ceil(row.board_class_id! / 3)}`],
  ];
  for (const [name, keyOf] of slices) {
    const opps = (spot[name] as { opps: number }[]).map(slice => slice.opps);
    // Without a comparator both sides sort as text, 10 before 9. That is enough here, since they
    // only have to be sorted alike.
    expect(opps.toSorted(), name).toEqual(
      groupsOf(cbets, keyOf, 2)
        .map(({ length }) => length)
        .sort(),
    );
  }
  const button = cbets.filter(row => row.actor_pos_id === 1);
  expect(spot.byPosition[0]).toEqual({
    posLabel: 'BTN',
    opps: button.length,
    foldPct: 0,
    avgResultBb: averageBb(button),
  });
  // These three classes form archetype 5. The slice is left out below two decisions, hence the
  // condition.
  const monotone = cbets.filter(row => [13, 14, 15].includes(row.board_class_id!));
  if (monotone.length > 1) expect(spot.byBoardArchetype![0]!.label).toBe('Ace monotone unpaired');
});

test('lines and actions of a period', async () => {
  const { lines, lineBoardCross } = await vov.getHeroLineInsights(SECOND_NIGHT);
  const ended = late.filter(row => row.line_prefix !== null);
  // A line is grouped together with the spot in which it ends, and needs eight decisions to
  // appear.
  const ends = groupsOf(ended, row => `${row.line_prefix} ${row.spot_type_id}`, 8).sort((a, b) => b.length - a.length);
  expect(lines.map(({ opps }) => opps)).toEqual(ends.map(({ length }) => length));
  const longest = lines.find(line => line.lineDepth > 1)!;
  const rows = ended.filter(
    row => row.line_prefix === longest.linePrefix && row.spot_type_id === longest.termSpotTypeId,
  );
  // The average here is cut at 50 bb either way, so one huge pot cannot dominate a line.
  expect(longest).toMatchObject({
    opps: rows.length,
    foldCount: count(rows, 1),
    betRaiseCount: count(rows, 4, 5, 6),
    avgResultBbWinsorized: averageBb(rows, 50),
  });
  expect(lineBoardCross.every(({ opps }) => opps >= 5)).toBe(true);

  const { byActionBoard, byActionSize, byActionPosition } = await vov.getActionConditionalStats(SECOND_NIGHT);
  const postflop = late.filter(row => row.street_id > 1);
  const action = (row: Decision) => `${row.spot_type_id} ${row.taken_action_id}`;
  // The bucket is null when no bet was faced; && passes that null on as the key, and the row is
  // skipped.
  expect([byActionBoard.length, byActionSize.length, byActionPosition.length]).toEqual([
    groupsOf(postflop, row => `${action(row)} ${Math.ceil(row.board_class_id! / 18)}`, 3).length,
    groupsOf(postflop, row => row.facing_size_bucket_id && `${row.spot_type_id} ${row.facing_size_bucket_id}`, 5)
      .length,
    groupsOf(postflop, row => `${action(row)} ${row.actor_pos_id}`, 3).length,
  ]);
  const faced = postflop.filter(row => row.spot_type_id === 22 && row.facing_size_bucket_id === 2);
  expect(byActionSize).toContainEqual({
    spotTypeId: 22,
    sizeLabel: 'Medium',
    sizeBucketId: 2,
    minPct: 34,
    maxPct: 66,
    opps: faced.length,
    foldCount: count(faced, 1),
    avgResultBb: averageBb(faced),
  });
});

test('what stood out in a session', async () => {
  const cards = await vov.getSessionInsights(1);
  const wins = database
    .getDb()
    .prepare(
      'SELECT hand_id AS hand, hero_result_bb_x100 AS result FROM hand_fact_v1 WHERE session_id = 1 ORDER BY 2 DESC',
    )
    .all() as { hand: number; result: number }[];
  expect(cards.length).toBeGreaterThan(3);
  // The card names the hand in which the hero won most, first in the descending list. A result of
  // 12340 is shown as +123.4.
  expect(cards.find(({ id }) => id === 'biggest_pot')).toMatchObject({
    handIds: [wins[0]!.hand],
    metric: { value: `+${(wins[0]!.result / 100).toFixed(1)}` },
  });
  // An unknown session yields an empty list.
  expect(await vov.getSessionInsights(99)).toEqual([]);
});
