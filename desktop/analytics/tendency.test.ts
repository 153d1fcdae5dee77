/*
 * Plays generated hands into a library and checks the answers about tendencies, exploits and
 * single spots against figures counted straight from the classified decisions. The set-up runs
 * once at the top level, and the tests share its database, decisions and winners. Expected figures
 * come from filtering and grouping those rows, so the queries are compared with a second way of
 * counting. The least group sizes are repeated here as plain numbers and have to change along with
 * those of the reports.
 */
import { expect, test, vi } from 'vitest';
import type { ExploitScope, TendencyReport } from '../../bridge/requests';
import { mean } from '../../figures/sums';
import { alike, count, type Decision, decisionsIn, groupsOf, openLibrary, pct } from '../../testing/analytics';
import { createExploitScan } from './exploitScan';

vi.spyOn(console, 'info').mockReturnValue();
vi.setConfig({ testTimeout: 60_000 }); // thousands of hands, on a machine that may be busy

const { vov, play, classifyAgain, database } = openLibrary();
await play({ seed: 1, hands: 3000, isNasty: true });
await play({ seed: 2, hands: 800, seats: 9 });
const { getGlobalExploitScan } = createExploitScan(database.connection);
/**
 * Taken after both calls of play, so that the rows cover the hands of both.
 */
const decisions = decisionsIn(classifyAgain());

/**
 * Five names with at least 300 decisions each. The next statements make them the winning players.
 */
const winners = new Set(
  groupsOf(decisions, 300, row => [row.actor_name])
    .slice(0, 5)
    .map(({ key }) => key[0] as string),
);
const crown = database
  .getDb()
  .prepare('UPDATE player_stats_v1 SET total_hands = 500, bb_per_100 = 3.1 WHERE player_name = ?');
// Has to run before the crowning: it sets everybody to 3 and would otherwise wipe out the 3.1. The
// tests expect 3.1 over 500 hands to count as winning and 3 not to.
database.getDb().exec('UPDATE player_stats_v1 SET bb_per_100 = 3');
for (const name of winners) crown.run(name);

/**
 * Results are stored in hundredths and pots in tenths: 250 is a result of 2.5 big blinds, while 65
 * is a pot of 6.5.
 */
const resultBb = (rows: Decision[]) => mean(rows.map(({ result_bb_x100 }) => result_bb_x100 / 100));
const potBb = (rows: Decision[]) => mean(rows.map(({ pot_bb_x10 }) => pot_bb_x10 / 10));
/**
 * Indexed by size bucket, so bucket 3 gives 83.5. Bucket 6 lies past the end and has no midpoint.
 */
const MIDPOINTS = [0, 16.5, 50, 83.5, 125.5, 175];
/**
 * Indexed by position id. Place 0 is filled so that BTN gets id 1.
 */
const POSITIONS = ['', 'BTN', 'CO', 'HJ', 'MP', 'LJ', 'UTG', 'UTG+1', 'UTG+2', 'SB', 'BB'];
/**
 * Active are the actions 3 to 6, which leaves out fold (1) and check (2).
 */
const figures = (rows: Decision[]) => ({
  opps: rows.length,
  activePct: pct(rows, 3, 4, 5, 6),
  foldPct: pct(rows, 1),
  avgResultBb: resultBb(rows),
});

/** The three positions with most of the decisions. Of equal ones the test can't know. */
function inBusiestPositions(rows: Decision[]) {
  const busiest = groupsOf(rows, 1, row => [row.actor_pos_id]).sort((a, b) => b.group.length - a.group.length);
  return rows.filter(row => busiest.slice(0, 3).some(({ key }) => key[0] === row.actor_pos_id));
}

/**
 * Checks one report against the rows it should cover; the counterpart inside a report goes through
 * the same checks. Labels and board words are taken out before comparing, so only ids, position
 * names and figures count here.
 */
function expectReport(report: TendencyReport, rows: Decision[]) {
  const faced = rows.filter(row => row.facing_size_bucket_id);
  // Bucket 6 would find no midpoint and turn the mean into NaN.
  const sized = faced.filter(row => row.facing_size_bucket_id! < 6);
  expect(alike([report.responseProfile])).toEqual(
    alike([
      {
        foldPct: pct(rows, 1),
        callPct: pct(rows, 3),
        raisePct: pct(rows, 5, 6),
        betPct: pct(rows, 4),
        checkPct: pct(rows, 2),
        avgPotBb: potBb(rows),
        avgFacingSizePctMidpoint: sized.length ? mean(sized.map(row => MIDPOINTS[row.facing_size_bucket_id!]!)) : null,
      },
    ]),
  );
  expect(report.totalOpps).toBe(rows.length);

  const sizes = groupsOf(faced, 20, row => [row.facing_size_bucket_id]);
  // The report itself tells whether the spot faces a bet. If it does not, both sides of the two
  // comparisons by size are empty lists.
  const isFacing = report.foldByFacingSizing !== null;
  expect(alike((report.foldByFacingSizing ?? []).map(({ sizeBucketLabel, ...size }) => size))).toEqual(
    alike(
      (isFacing ? sizes : []).map(({ key: [sizeBucketId], group }) => ({
        sizeBucketId,
        sizeBucketMidpointPct: MIDPOINTS[sizeBucketId] ?? 0,
        opps: group.length,
        foldPct: pct(group, 1),
        callPct: pct(group, 3),
        raisePct: pct(group, 5, 6),
        avgResultBb: resultBb(group),
      })),
    ),
  );
  // The positions are ranked among decisions that face a bet, not among all, just as the report
  // does it.
  const spread = groupsOf(inBusiestPositions(faced), 10, row => [row.facing_size_bucket_id, row.actor_pos_id]);
  expect(alike(report.foldBySizingByPosition ?? [])).toEqual(
    alike(
      (isFacing ? spread : []).map(({ key: [sizeBucketId, position], group }) => ({
        sizeBucketId,
        actorPosLabel: POSITIONS[position],
        opps: group.length,
        foldPct: pct(group, 1),
      })),
    ),
  );

  // Only decisions with a size count as the whole for pctOfBets, so the shares of the sizes add up
  // to 100.
  const bets = rows.filter(row => row.taken_size_bucket_id);
  expect(alike(report.sizingEfficiency.map(({ sizeBucketLabel, ...size }) => size))).toEqual(
    alike(
      groupsOf(bets, 1, row => [row.taken_size_bucket_id]).map(({ key: [sizeBucketId], group }) => ({
        sizeBucketId,
        opps: group.length,
        pctOfBets: (group.length / bets.length) * 100,
        avgResultBb: resultBb(group),
        avgSizePctPot: mean(group.map(row => (row.taken_size_pct_x100 ?? 0) / 100)),
      })),
    ),
  );

  // Three neighbouring board classes make a family: 1 to 3 give 1, and 4 gives 2. Null and 0 pass
  // through unchanged.
  const family = (id: number | null) => id && Math.ceil(id / 3);
  const boards = groupsOf(rows, 15, row => [family(row.board_class_id)]).map(({ group }) => figures(group));
  const told = (report.boardSensitivity ?? []).map(({ boardTier, texture, paired, archetype, ...board }) => board);
  expect(alike(told)).toEqual(alike(boards));
  // Here the three positions are the busiest among rows with a board, and a pair of family and
  // position needs only 8 decisions.
  const seats = groupsOf(inBusiestPositions(rows.filter(row => row.board_class_id)), 8, row => [
    family(row.board_class_id),
    row.actor_pos_id,
  ]);
  expect(alike((report.boardByPosition ?? []).map(({ boardTier, ...board }) => board))).toEqual(
    alike(
      seats.map(({ key, group }) => ({
        actorPosLabel: POSITIONS[key[1]],
        opps: group.length,
        activePct: pct(group, 3, 4, 5, 6),
      })),
    ),
  );

  expect(alike(report.positionMatchups.map(({ vsPos, ...position }) => position))).toEqual(
    alike(
      groupsOf(rows, 20, row => [row.actor_pos_id]).map(({ key, group }) => ({
        actorPos: POSITIONS[key[0]],
        ...figures(group),
      })),
    ),
  );
  expect(alike(report.stackSensitivity.map(({ stackBucketLabel, ...stack }) => stack))).toEqual(
    alike(
      groupsOf(rows, 20, row => [row.stack_bucket_id]).map(({ key, group }) => ({
        stackBucketId: key[0],
        ...figures(group),
      })),
    ),
  );
}

const EVERYBODY = () => true;
// Each case pairs a question with the rows that should count. The word 'winning' and a null stack
// are expected not to narrow this report, whereas 'winning_players' is. Spot 9 stands for those
// without a counterpart.
test.each<[object, (decision: Decision) => boolean]>([
  [{ spotTypeId: 1, cohort: 'winning' }, EVERYBODY],
  [{ spotTypeId: 9, cohort: 'hero' }, row => row.actor_is_hero === 1],
  [{ spotTypeId: 22, actorIsHero: false, stackBucketId: null }, row => row.actor_is_hero === 0],
  [{ spotTypeId: 20, cohort: 'winning_players' }, row => winners.has(row.actor_name)],
  [{ spotTypeId: 2, stackBucketId: 6 }, row => row.stack_bucket_id === 6],
])('the tendency report for %o', async (question, isMeant) => {
  const report = vov.getTendencyReport(question as { spotTypeId: number })!;
  const rowsOf = (spot: number) => decisions.filter(row => row.spot_type_id === spot).filter(isMeant);
  expectReport(report, rowsOf(report.spotTypeId));
  const { responseReport, initiatorReport } = report;
  // Undefined for spot 9, which then must have neither of the two inner reports.
  const counterpart = { 1: 2, 20: 22, 22: 20, 2: 1 }[report.spotTypeId];
  expect((responseReport ?? initiatorReport)?.spotTypeId).toBe(counterpart);
  // Spots 1 and 20 carry the response to them; 2 and 22 carry the report of the one who started.
  expect(Boolean(responseReport)).toBe([1, 20].includes(report.spotTypeId));
  if (counterpart) expectReport((responseReport ?? initiatorReport)!, rowsOf(counterpart));
  // Nesting ends after one level, although the two spots point at each other.
  expect([responseReport?.initiatorReport, initiatorReport?.responseReport]).toEqual([undefined, undefined]);
});

test('without decisions or a known spot there is no report', () => {
  // Two ways to null: spot 3 never came up in these hands, and 9999 is no spot at all.
  expect([3, 9999].map(spotTypeId => vov.getTendencyReport({ spotTypeId }))).toEqual([null, null]);
});

/**
 * Whoever has the most decisions apart from the hero, so that enough spots pass the lower limit
 * for a single player.
 */
const [opponent] = groupsOf(decisions, 1, row => [row.actor_name])
  .filter(({ key }) => key[0] !== 'Hero')
  .sort((a, b) => b.group.length - a.group.length)
  .map(({ key }) => key[0] as string);
test.each<[ExploitScope | null, (decision: Decision) => boolean]>([
  [null, EVERYBODY],
  [{ cohort: 'all_players', actorName: opponent, actorIsHero: 0 }, row => row.actor_name === opponent],
  [{ cohort: 'winning_players' }, row => winners.has(row.actor_name)],
  [{ potFamilyId: 2, actorIsHero: 0 }, row => row.hand.pot_family_id === 2 && row.actor_is_hero === 0],
  [{ sizeBucketId: 5, stackBucketId: 6 }, row => row.facing_size_bucket_id === 5 && row.stack_bucket_id === 6],
])('the exploit scan of %o', (scope, isMeant) => {
  // Counted over all decisions whatever the scope, since the usual size is expected to be that of
  // everybody. Sizes that tie are all returned, and the scan may name whichever it likes.
  const usualSize = (spot: number) => {
    const faced = decisions.filter(row => row.spot_type_id === spot);
    const sizes = groupsOf(faced, 1, row => [row.facing_size_bucket_id]);
    const most = Math.max(...sizes.map(({ group }) => group.length));
    return sizes.filter(({ group }) => group.length === most).map(({ key }) => key[0]);
  };
  const rows = getGlobalExploitScan(scope);
  // Without this, an empty scan would pass the loop below unchecked.
  expect(rows.length).toBeGreaterThan(3);
  for (const { spotTypeId, modalSizeBucketId } of rows) {
    const sizes = usualSize(spotTypeId);
    expect(sizes.length === 0 ? [null] : sizes).toContain(modalSizeBucketId);
  }
  // A named player needs 5 decisions in a spot, a whole group 30.
  const spots = groupsOf(decisions.filter(isMeant), scope?.actorName ? 5 : 30, row => [row.spot_type_id]);
  const told = rows.map(({ spotTypeId, opps, foldPct, activePct, avgResultBb, avgPotBb }) => ({
    spotTypeId,
    opps,
    foldPct,
    activePct,
    avgResultBb,
    avgPotBb,
  }));
  // Calls are not active here, unlike in the tendency report: only actions 4 to 6 count.
  expect(alike(told)).toEqual(
    alike(
      spots.map(({ key: [spotTypeId], group }) => ({
        spotTypeId,
        opps: group.length,
        foldPct: pct(group, 1),
        activePct: pct(group, 4, 5, 6),
        avgResultBb: resultBb(group),
        avgPotBb: potBb(group),
      })),
    ),
  );
  expect(rows.map(({ opps }) => opps)).toEqual(rows.map(({ opps }) => opps).sort((a, b) => b - a));
});

test('every other question about a spot', async () => {
  const spot = (id: number) => decisions.filter(row => row.spot_type_id === id);
  const flop = spot(22);
  // The percentages are shares of the hero's decisions with actions 1 to 6, not of everybody's.
  expect(alike(vov.getSpotFrequencies({ spotTypeId: 22, actorIsHero: 1 }))).toEqual(
    alike(
      groupsOf(
        flop.filter(row => row.actor_is_hero),
        1,
        row => [row.taken_action_id],
      ).map(({ key: [id], group }) => ({
        action_label: ['', 'FOLD', 'CHECK', 'CALL', 'BET', 'RAISE', 'JAM'][id],
        count: group.length,
        pct:
          (group.length /
            count(
              flop.filter(row => row.actor_is_hero),
              1,
              2,
              3,
              4,
              5,
              6,
            )) *
          100,
        avg_result_bb: resultBb(group),
      })),
    ),
  );
  expect(vov.getSpotFrequencies({ spotTypeId: 3 })).toEqual([]);

  const multiway = decisions.filter(row => row.spot_type_id === 21);
  // A missing opponent position becomes 0, the id under which the matrix lists its N/A row.
  const cells = groupsOf(multiway, 1, row => [row.vs_pos_id ?? 0, row.actor_pos_id]);
  const matrix = vov.getPositionMatrix({ spotTypeId: 21 });
  expect(alike(matrix.map(({ rowKeyId, colKeyId, count: opps }) => ({ key: [rowKeyId, colKeyId], opps })))).toEqual(
    alike(cells.map(({ key, group }) => ({ key, opps: group.length }))),
  );
  expect(matrix.some(({ rowKey, rowKeyId }) => rowKey === 'N/A' && rowKeyId === 0)).toBe(true);
  const data = vov.getMatrixData({ spotTypeId: 21, rowDimension: 'vs_pos', colDimension: 'hero_pos' });
  // The general matrix gives the same cells, but its N/A row has the id null instead of 0.
  expect(alike(data)).toEqual(alike(matrix.map(cell => ({ ...cell, rowKeyId: cell.rowKeyId || null }))));
  // With one dimension on both sides, a row has a single cell, which therefore holds 100 percent.
  const pots = vov.getMatrixData({ spotTypeId: 22, rowDimension: 'pot_family', colDimension: 'pot_family' });
  expect(pots.map(({ pct: share }) => share)).toEqual(pots.map(() => 100));
  // Unknown dimensions must not throw: they give an empty list and a warning, caught here to
  // compare its text.
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  expect(vov.getMatrixData({ spotTypeId: 22, rowDimension: 'seat', colDimension: 'street' })).toEqual([]);
  expect(warn).toHaveBeenCalledWith('[VovRepository] Unknown dimension key: row=seat, col=street');

  // Position 0 is expected not to narrow, so the figures are compared with the whole spot.
  const drill = vov.getDrillDownData({ spotTypeId: 20, actorPosId: 0 });
  const bets = spot(20).filter(row => row.taken_action_id >= 4);
  expect(drill.sizingDistribution.reduce((sum, size) => sum + size.count, 0)).toBe(bets.length);
  expect(drill.resultSummary.avgResultWhenBet).toBeCloseTo(resultBb(bets), 6);
  // The ten hands with the largest swings, won or lost: a loss of 40 comes before a win of 35.
  const largest = spot(20).map(row => Math.abs(row.result_bb_x100) / 100);
  expect(drill.sampleHands.map(hand => Math.abs(hand.resultBb))).toEqual(largest.sort((a, b) => b - a).slice(0, 10));

  const hands = vov.getHandClassDistribution({ spotTypeId: 1, cohort: 'winning' });
  // For this question 'winning' does narrow to the five winners.
  const opens = spot(1).filter(row => winners.has(row.actor_name));
  expect(hands[0]).toMatchObject({
    knownCardTotal: opens.filter(row => row.hand_class_id).length,
    totalOpportunities: opens.length,
  });
  // With 0 the hero's own decisions are left out, and the spots come in the order of their ids.
  const available = vov.getAvailableSpots(0).map(({ id, count: opps }) => [id, opps]);
  const others = groupsOf(
    decisions.filter(row => !row.actor_is_hero),
    1,
    row => [row.spot_type_id],
  );
  expect(available).toEqual(others.map(({ key, group }) => [key[0], group.length]).sort((a, b) => a[0] - b[0]));
  const heroFlop = flop.filter(row => row.actor_is_hero);
  const summary = (await vov.getHeroStatsSummary()).FLOP_FACING_CBET_HU!;
  expect(alike([summary])).toEqual(
    alike([{ opps: heroFlop.length, frequency: pct(heroFlop, 3, 4, 5, 6), avgResult: resultBb(heroFlop) }]),
  );

  const { boardTierBreakdown, positionBreakdown } = vov.getSpotInsights({ spotTypeId: 22 });
  // Ordered by position id, not by the number of decisions.
  expect(positionBreakdown.map(({ opps }) => opps)).toEqual(
    groupsOf(flop, 20, row => [row.actor_pos_id])
      .sort((a, b) => a.key[0] - b.key[0])
      .map(({ group }) => group.length),
  );
  // The id of a tier row is that of a board class, and each tier spans 18 of them: 19 to 36 is the
  // second.
  expect(boardTierBreakdown!.every(({ id }) => [1, 19, 37, 55].some(first => id >= first && id < first + 18))).toBe(
    true,
  );
  expect(vov.getSpotInsights({ spotTypeId: 1 }).boardTierBreakdown).toBe(null);
});
