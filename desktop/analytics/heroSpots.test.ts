/*
 * Checks the answers about the hero's spots against a second, plain count of the same decisions.
 * Three sessions are played into one library and classified again into an array, of which the
 * hero's decisions are kept. The tests filter that array by hand and expect the service to reach
 * the same figures. They share the library and the array, so both are filled before the first
 * test.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import type { HeroSpotFilter } from '../../bridge/requests';
import { type Decision, decisionsIn, openLibrary } from '../../testing/analytics';

vi.spyOn(console, 'info').mockReturnValue();
vi.setConfig({ testTimeout: 30_000, hookTimeout: 60_000 }); // thousands of hands, on a machine that may be busy

const { database, vov, play, classifyAgain } = openLibrary();
let decisions: Decision[];
beforeAll(async () => {
  // The sessions differ in their number of seats, so that tables of two and of nine take part as
  // well.
  await play({ seed: 1, hands: 1500 });
  await play({ seed: 2, hands: 800, seats: 2, isNasty: true });
  await play({ seed: 3, hands: 900, seats: 9, isNasty: true });
  // Only the hero's decisions stay at the top level. Those of his opponents can still be reached
  // through `others`, which the tests on follow-ups need.
  decisions = decisionsIn(classifyAgain()).filter(decision => decision.actor_is_hero === 1);
});

/**
 * Bet, raise and all-in, by the action ids that the service uses too.
 */
const AGGRESSIVE = [4, 5, 6];
const BTN = 1;
/**
 * The blinds have the highest position ids, so `>= SB` below means both of them and `< SB`
 * everybody else.
 */
const [SB, BB] = [9, 10];

/** One of each kind of filter, alone and together. */
const FILTERS: [string, HeroSpotFilter, (decision: Decision) => boolean][] = [
  ['none', [[1]], () => true],
  ['several spots', [[20, 21, 50], null, null, null, null, null], () => true],
  ['a position', [[1, 2], BTN], d => d.actor_pos_id === BTN],
  ['some positions', [[2, 9], null, [SB, BB], []], d => d.actor_pos_id >= SB],
  ['other positions', [[1], null, [], [SB, BB]], d => d.actor_pos_id < SB],
  ['one opponent', [[1, 2, 22, 23], null, null, null, 0], d => d.topology === 0],
  ['several opponents', [[1, 2, 22, 23], null, null, null, 1], d => d.topology === 1],
  ['stacks', [[20, 21, 22, 23, 24], null, null, null, null, [1, 2, 3]], d => d.hand.stack_bucket_id <= 3],
  [
    'all together',
    [[1, 2, 7], BTN, [BTN, SB], [SB], 1, [4, 5, 6, 7]],
    d => d.actor_pos_id === BTN && d.topology === 1 && d.hand.stack_bucket_id >= 4,
  ],
];

/**
 * Looks at the spot types alone; the remaining parts of a filter are covered by the predicate
 * written beside it in FILTERS.
 */
const isIn =
  ([spotTypeIds]: HeroSpotFilter) =>
  (decision: Decision) =>
    spotTypeIds.includes(decision.spot_type_id);
const count = (rows: Decision[], holds: (decision: Decision) => boolean) => rows.filter(holds).length;
/**
 * A percentage: 3 of 8 rows give 37.5. Without rows it is null, whereas averageBb gives 0. The
 * match is approximate because sums of fractions may differ in their last digits.
 */
const share = (rows: Decision[], holds: (decision: Decision) => boolean) =>
  rows.length === 0 ? null : expect.closeTo((count(rows, holds) / rows.length) * 100, 9);
/**
 * Results are stored in hundredths of a big blind: 250 and -100 add up to 1.5.
 */
const resultBb = (rows: Decision[]) => rows.reduce((sum, row) => sum + row.result_bb_x100, 0) / 100;
const averageBb = (rows: Decision[]) => expect.closeTo(rows.length === 0 ? 0 : resultBb(rows) / rows.length, 9);
const took = (actions: number[]) => (decision: Decision) => actions.includes(decision.taken_action_id);

test.each(FILTERS)('a spot is counted as it was played: %s', async (_name, filter, isMeant) => {
  const meant = decisions.filter(isIn(filter)).filter(isMeant);
  const raises = meant.filter(took(AGGRESSIVE));
  // A filter that hits next to nothing would let the comparisons below pass without proving much.
  expect(raises.length).toBeGreaterThan(5);
  const [spotTypeIds, positionId, spotPositionFilter, spotExcludePositions, topologyFilter, stackBucketIds] = filter;
  const figures = {
    opps: meant.length,
    actions: raises.length,
    avgResultBb: averageBb(raises),
    frequency: share(meant, took(AGGRESSIVE)),
  };

  const spot = { spotTypeIds, primaryActions: AGGRESSIVE, spotPositionFilter, spotExcludePositions, topologyFilter };
  // The second spot names no spot types. It must come back as zeros in its own place, which also
  // shows that the answers keep the order of the questions.
  expect(
    await vov.getHeroSpotCounts([spot, { spotTypeIds: [], primaryActions: [4] }], positionId, stackBucketIds),
  ).toEqual([figures, { opps: 0, actions: 0, frequency: 0, avgResultBb: 0 }]);
  // The field foldPct carries the share of whichever actions were asked about, here the aggressive
  // ones. The totals count the results of those actions only.
  expect(await vov.getHeroSpotAnalytics(spotTypeIds, AGGRESSIVE, 'defender_action', ...rest(filter))).toMatchObject({
    ...figures,
    totalResultBb: expect.closeTo(resultBb(raises), 6),
    byPosition: [...new Set(meant.map(d => d.actor_pos_id))]
      .sort((a, b) => a - b)
      .map(posId => meant.filter(d => d.actor_pos_id === posId))
      .map(rows => ({ posId: rows[0]!.actor_pos_id, opps: rows.length, foldPct: share(rows, took(AGGRESSIVE)) })),
  });

  const range = await vov.getHeroSpotRange(...filter);
  // Decisions without a known hand class have no place in the range, so they are left out of the
  // expected sum.
  expect(range.reduce((sum, row) => sum + row.total, 0)).toBe(count(meant, d => d.hand_class_id !== null));
  expect(range[0]!.total).toBeGreaterThanOrEqual(range.at(-1)!.total);
  for (const { handLabel, total, fold, raise, jam } of range.slice(0, 5)) {
    const { id } = database.getDb().prepare('SELECT id FROM dim_hand_class WHERE label = ?').get(handLabel) as {
      id: number;
    };
    // The range names its classes by label while the decisions hold ids, hence the lookup before
    // this count.
    const held = meant.filter(d => d.hand_class_id === id);
    expect([total, fold, raise, jam]).toEqual([held.length, ...[1, 5, 6].map(action => count(held, took([action])))]);
  }

  // With a limit of 10 and an offset of 5 the answer must hold the sixth to the fifteenth newest
  // decision, as slice(5, 15) does below.
  const { rows, rowsTotal, spotFactTotal } = await vov.getHeroSpotHands(
    spotTypeIds,
    AGGRESSIVE,
    positionId,
    spotPositionFilter,
    spotExcludePositions,
    null,
    10,
    5,
    topologyFilter,
    stackBucketIds,
  );
  expect([rowsTotal, spotFactTotal]).toEqual([raises.length, raises.length]);
  // The sort is stable, so after the reversal decisions of the same time stay with the last stored
  // one first.
  const newest = raises.toReversed().sort((a, b) => b.ts - a.ts);
  expect(rows.map(row => [row.handId, row.resultBb])).toEqual(
    newest.slice(5, 15).map(d => [d.hand_id, d.result_bb_x100 / 100]),
  );
});

/**
 * Drops the spot types, which the analytics take as a separate argument. The test above may use it
 * although it is declared here, since test bodies run after the module has loaded.
 */
const rest = ([, ...filter]: HeroSpotFilter) => filter;

test.each([
  ['flop', [20, 21]],
  ['turn', [50, 51, 54, 55]],
  ['river', [80, 81, 84, 85]],
  ['check-raise', [24, 25, 62, 63]],
])('what followed a bet: %s', async (street, spotTypeIds) => {
  const bets = decisions.filter(isIn([spotTypeIds])).filter(took(AGGRESSIVE));
  // What the opponents did in the same hand on the street of the bet.
  const others = ({ others, street_id }: Decision) => others.filter(d => !d.actor_is_hero && d.street_id === street_id);
  // Shares of sizes are taken from bets with a known size, so the others do not lower them.
  const sized = bets.filter(bet => bet.taken_size_bucket_id !== null);
  const analytics = await vov.getHeroSpotAnalytics(spotTypeIds, AGGRESSIVE, 'aggressor');
  // A bet counts as folded to when no opponent after it on that street called, raised or went
  // all-in, which are the actions 3, 5 and 6. Decisions before the bet are told apart by their
  // place in the hand. After the river no street follows, so there the follow-through is null.
  expect(analytics).toMatchObject({
    kind: 'aggressor',
    foldElicitedPct: share(
      bets,
      bet => !others(bet).some(d => bet.others.indexOf(d) > bet.place && [3, 5, 6].includes(d.taken_action_id)),
    ),
    raiseAgainstPct: share(bets, bet => others(bet).some(d => d.taken_action_id >= 5)),
    followThroughPct:
      street === 'river'
        ? null
        : share(bets, bet =>
            bet.others.some(d => d.actor_is_hero && d.street_id === bet.street_id + 1 && d.taken_action_id >= 4),
          ),
    sizeDistribution: [1, 2, 3, 4, 5, 6]
      .map(bucketId => ({ bucketId, count: count(sized, bet => bet.taken_size_bucket_id === bucketId) }))
      .filter(size => size.count > 0)
      .map(size => ({ ...size, pct: expect.closeTo((size.count / sized.length) * 100, 9) })),
  });
  // At 100 no bet would have been called or raised, and the comparison above would say little
  // about such answers.
  expect((analytics as { foldElicitedPct: number }).foldElicitedPct).toBeLessThan(100);
});

test('what followed an open raise', async () => {
  const raises = decisions.filter(isIn([[1]])).filter(took([5, 6]));
  // A reraise is recognised by the hero's own later decision in the same hand: spot type 4 when he
  // faces a three-bet, 6 when he faces a four-bet.
  const faced = (spotType: number) => (raise: Decision) =>
    raise.others.some(d => d.actor_is_hero && d.spot_type_id === spotType);
  // Wins are measured against the raises that saw a flop, not against all raises. A result of
  // exactly 0 is no win.
  const flops = raises.filter(raise => raise.hand.saw_flop);
  expect(await vov.getHeroSpotAnalytics([1], [5, 6], 'preflop')).toMatchObject({
    kind: 'preflop',
    threeBetAgainstPct: share(raises, faced(4)),
    fourBetAgainstPct: share(raises, faced(6)),
    wonWhenSawFlopPct: share(flops, raise => raise.hand.hero_result_bb_x100 > 0),
    foldElicitedPct: null,
  });
});

test('answers to a c-bet, by its size and by the flop', async () => {
  const faced = decisions.filter(isIn([[22, 23]]));
  const analytics = await vov.getHeroSpotAnalytics([22, 23], [3], 'defender_action');
  const sizes = [1, 2, 3, 4, 5, 6].map(size => faced.filter(d => d.facing_size_bucket_id === size));
  expect(analytics).toMatchObject({
    byFacingSize: sizes
      .filter(rows => rows.length > 0)
      .map(rows => ({ bucketId: rows[0]!.facing_size_bucket_id, opps: rows.length, foldPct: share(rows, took([3])) })),
  });

  const boards = await vov.getHeroSpotBoardBreakdown([22, 23]);
  // Three board classes in a row make one family, counted from 1: 43, 44 and 45 all give 14. A
  // missing class gives -1 and falls into none. Families with fewer than three decisions are left
  // out, as the service does.
  const families = Array.from({ length: 24 }, (_, family) =>
    faced.filter(d => Math.floor((d.board_class_id! - 1) / 3) === family),
  ).filter(rows => rows.length >= 3);
  // Only the counts are compared, so the order among families of equal size does not matter.
  expect(boards.map(({ opps }) => opps)).toEqual(families.map(({ length }) => length).sort((a, b) => b - a));
  const broadway = faced.filter(d => [43, 44, 45].includes(d.board_class_id!));
  expect(boards).toContainEqual({
    tier: 'QJT',
    texture: 'twotone',
    paired: 0,
    archetypeLabel: 'Broadway two-tone unpaired',
    opps: broadway.length,
    foldCount: count(broadway, took([1])),
    checkCount: 0,
    callCount: count(broadway, took([3])),
    aggressCount: count(broadway, took(AGGRESSIVE)),
    avgResultBb: averageBb(broadway),
  });
});

test('the hands of a spot, and how the hero plays as a whole', async () => {
  database.getDb().exec("UPDATE sessions SET title = 'Late night' WHERE id = 1");
  const { rows } = await vov.getHeroSpotHands([1], [5], null, null, null, 'AA', 100);
  expect(rows.length).toBeGreaterThan(3);
  for (const row of rows) expect(row.heroCards).toMatch(/^A.A.$/);
  expect(rows.at(-1)).toMatchObject({ takenAction: 'Raise', sessionId: 1, sessionTitle: 'Late night' });
  // An empty list of actions means any action here, so hands that ended before the flop come
  // along, with null as their board.
  const boards = (await vov.getHeroSpotHands([1], [], null, null, null, null, 500)).rows.map(row => row.board);
  expect(boards).toContain(null);
  // Matches exactly three cards: a hand that ended on the flop.
  expect(boards).toContainEqual(expect.stringMatching(/^(\w\w ){2}\w\w$/));

  const opens = decisions.filter(isIn([[1]]));
  // Unlike the analytics, the summary takes its average and total over every decision in the spot,
  // whichever action was chosen.
  expect(await vov.getHeroSpotSummary(1, [5, 6])).toMatchObject({
    opps: opens.length,
    actions: count(opens, took([5, 6])),
    avgResultBb: averageBb(opens),
    totalResultBb: expect.closeTo(resultBb(opens), 6),
    vpipPct: (await vov.getHeroPlayerStats())!.vpip_pct,
    bbPer100: (await vov.getHeroPlayerStats())!.bb_per_100,
  });
});

test('who asks about no spot gets an empty answer', async () => {
  // Spot type 1 has decisions, but without actions the question counts as not asked, so even the
  // overall statistics are 0.
  expect(await vov.getHeroSpotSummary(1, [])).toMatchObject({ opps: 0, frequency: 0, totalResultBb: 0, vpipPct: 0 });
  expect(await vov.getHeroSpotRange([])).toEqual([]);
  expect(await vov.getHeroSpotBoardBreakdown([])).toEqual([]);
  expect(await vov.getHeroSpotHands([], [5])).toEqual({ rows: [], spotFactTotal: 0, rowsTotal: 0 });
  const none = { opps: 0, players: 0, actions: 0, frequency: 0, avgResultBb: 0, totalResultBb: 0 };
  // Here toEqual is used because it also fails on additional fields, which toMatchObject would let
  // pass.
  expect(await vov.getHeroSpotAnalytics([], [5], 'aggressor')).toEqual({
    ...none,
    kind: 'aggressor',
    sizeDistribution: [],
    foldElicitedPct: null,
    raiseAgainstPct: null,
    followThroughPct: null,
  });
});
