/*
 * Pins down the habit detectors with small made-up rows: when a habit is told, under which key,
 * with which figure and score. Most cases sit close to a limit, with a neighbour that just fails
 * it, so a changed threshold shows up here. Expected scores are often written as their factors, a
 * deviation times the square root of the decisions times any bonus, which keeps the formula
 * readable.
 */
import { expect, test } from 'vitest';
import { side, spotRow } from '../../testing/spotRows';
import type { InsightFinding } from '../findings/finding';
import type { HandCategory, LineBoardRow, LineRow } from '../patternsContext';
import { detectBoardTextureShifts } from './boardHabits';
import { detectCrossSpotTendencies, detectStreetAggressionShifts } from './crossSpotHabits';
import { detectLineFloatFold, detectLineGiveUp } from './lineHabits';
import type { BoardRow } from './opponentRows';
import { detectShowdownQuality } from './showdownQuality';
import { detectCallingStation, detectHyperAggression, detectOverfold, detectPassivity } from './spotHabits';

const { sqrt } = Math;
/**
 * Reduces a finding to key, shown figure and score. Null and undefined pass through, and scores
 * are rounded to three decimals so that floating point noise doesn't matter.
 */
const tell = (finding: InsightFinding | null | undefined) =>
  finding && [finding.key, finding.evidence.primaryMetric.displayValue, Number(finding.score.toFixed(3))];

/**
 * Name and street come from a throwaway spot row, so they agree with the spot's id. The active
 * rate follows from the folds unless the case gives its own.
 */
function board(spotTypeId: number, opps: number, row: Partial<BoardRow>): BoardRow {
  const { displayName, street } = spotRow(spotTypeId, { FOLD: 1 });
  return {
    spotTypeId,
    displayName,
    street,
    boardTier: 'A',
    texture: 'rainbow',
    paired: 0,
    opps,
    foldPct: 0,
    callPct: 0,
    raisePct: 0,
    activePct: 100 - (row.foldPct ?? 0),
    ...row,
  };
}

test('too many folds in one spot', () => {
  // 7 of 8 is 87.5%, shown as 88%. The score is (87.5 - 45) / 100 * √8 = 1.202.
  expect(tell(detectOverfold(spotRow(22, { FOLD: 7, CALL: 1 })))).toEqual(['overfold-22', '88%', 1.202]);
  expect(detectOverfold(spotRow(22, { FOLD: 6, CALL: 2 }))).toBe(null);
  // He folds every time, but seven decisions are too few.
  expect(detectOverfold(spotRow(22, { FOLD: 7 }))).toBe(null);

  const turn = spotRow(52, { FOLD: 28, CALL: 12 });
  // Only the king-high and ace-high rows should matter. The low row of this spot has just 4
  // decisions, and the last row belongs to another spot; either would otherwise be the strongest
  // with 100%.
  const boards = (weakest: number) => [
    board(52, 5, { boardTier: 'K', foldPct: 80 }),
    board(52, 9, { foldPct: weakest }),
    board(52, 4, { boardTier: 'low', foldPct: 100 }),
    board(50, 9, { boardTier: 'low', foldPct: 100 }),
  ];
  // 80% against 50% is a wide enough gap for a conditional habit with its own key. At 61% the gap
  // shrinks to 19 points and the plain habit is told, though it still keeps the king-high flops as
  // support.
  expect(tell(detectOverfold(turn, boards(50)))).toEqual(['overfold-cond-52', '80% vs 50%', 1.48]);
  const plain = detectOverfold(turn, boards(61))!;
  expect(tell(plain)).toEqual(['overfold-52', '70%', Number((0.25 * sqrt(40) * 1.2).toFixed(3))]);
  expect(plain.evidence.supportingSlices).toMatchObject([{ bucketLabel: 'king-high', opps: 5 }]);
});

test('too much of anything else in one spot', () => {
  const boards = [
    board(20, 9, { texture: 'twotone', paired: 1, foldPct: 0, activePct: 90 }),
    board(20, 9, { activePct: 40 }),
  ];
  const station = detectCallingStation(
    spotRow(23, { CALL: 30, FOLD: 10 }, [side({ isIP: true }, 20, { callPct: 90 }), side({}, 20, { callPct: 60 })]),
  )!;
  // 30 calls of 40 are 75%, and the 0.35 is their distance from 40%.
  expect(tell(station)).toEqual(['callstation-23', '75%', Number((0.35 * sqrt(40)).toFixed(3))]);
  expect(station.target).toMatchObject({ spotLabel: 'C-Bet multiway', isFacing: true, ipOopSplit: { ipRate: 90 } });

  const aggressive = detectHyperAggression(spotRow(20, { BET: 30, CHECK: 10 }), boards)!;
  expect(tell(aggressive)).toEqual(['hyperaggro-cond-20', '90% vs 40%', Number((0.25 * sqrt(40) * 1.3).toFixed(3))]);
  // The bucket key joins tier, texture and pairing with colons, in the order in which
  // `habitRates.ts` splits it again to find the same flops for others.
  expect(aggressive.evidence.supportingSlices[0]).toMatchObject({
    bucketKey: 'A:twotone:1',
    bucketLabel: 'ace-high two-tone paired',
  });
  // He moved all-in, which is no ordinary bet, or had nobody's lead to keep.
  expect(detectHyperAggression(spotRow(20, { BET: 15, JAM: 15, CHECK: 10 }))).toBe(null);
  expect(detectHyperAggression(spotRow(28, { BET: 40 }))).toBe(null);
  // The flop rows belong to spot 20, so they must not make this habit conditional.
  expect(tell(detectPassivity(spotRow(80, { CHECK: 30, BET: 10 }), boards))?.[0]).toBe('passive-80');
  expect(detectPassivity(spotRow(22, { CHECK: 40 }))).toBe(null);
});

test('the same habit in several spots', () => {
  const spots = [spotRow(22, { FOLD: 12, CALL: 8 }), spotRow(52, { FOLD: 21, CALL: 9 })];
  // The spots fold 60% and 70%, which averages 65%: (65 - 45) / 100 * √50 * 1.3 = 1.838.
  expect(detectCrossSpotTendencies(spots).map(tell)).toEqual([['cross-overfold', '65%', 1.838]]);
  // The second spot has too few decisions, which leaves one, and one spot is no cross habit.
  expect(detectCrossSpotTendencies([spots[0]!, spotRow(82, { FOLD: 7 })])).toEqual([]);
  const boards = [22, 52].flatMap(spot => [
    board(spot, 5, { boardTier: 'K', foldPct: 80 }),
    board(spot, 5, { foldPct: 60 }),
  ]);
  // Pooled over both spots, king-high flops reach 80% and ace-high ones 60%. The gap of 20 points
  // lifts the score by 1.2, from 1.838 to 2.206. The low row is large and extreme but comes from
  // one spot only, so it must not become the strongest.
  const [finding] = detectCrossSpotTendencies(spots, [...boards, board(22, 90, { boardTier: 'low', foldPct: 99 })]);
  expect(tell(finding)![2]).toBe(2.206);
  expect(finding!.evidence.supportingSlices).toMatchObject([{ bucketLabel: 'king-high', opps: 10 }]);
  // Exactly 50% calls is just enough, while 50% folds stay below the 55% needed, so one habit is
  // told and not both.
  const callers = [spotRow(22, { FOLD: 10, CALL: 10 }), spotRow(52, { FOLD: 10, CALL: 10 })];
  expect(detectCrossSpotTendencies(callers).map(tell)).toEqual([
    ['cross-callstation', '50%', Number((0.1 * sqrt(40) * 1.3).toFixed(3))],
  ]);
});

// The second row misses on both counts: the drop is only 0.9, and 0.8 is not yet passive. The last
// has an aggressive river with one action too few.
test.each<[flop: number | null, turn: number | null, river: number | null, rivers: number, found: string[]]>([
  [2, 1, 2, 10, ['street-flop-turn-drop 2.0 → 1.0']],
  [2, 1.1, 0.8, 10, []],
  [3, 0.5, 0.7, 10, ['street-flop-turn-drop 3.0 → 0.5', 'street-river-passive 0.7 AF']],
  [null, 0.5, 3, 10, ['street-river-aggro 3.0 AF']],
  [null, null, 3, 9, []],
])('aggression of %f, %f and %f', (flop, turn, river, rivers, found) => {
  // The detector reads the given factor and doesn't work it out again, so the counts of bets and
  // calls can stay zero.
  const street = (name: string, streetId: number, aggressionFactor: number | null, totalActions = 50) => ({
    street: name,
    streetId,
    aggressionFactor,
    totalActions,
    betsAndRaises: 0,
    calls: 0,
  });
  const streets = [street('Flop', 2, flop), street('Turn', 3, turn), street('River', 4, river, rivers)];
  const findings = detectStreetAggressionShifts(streets);
  expect(findings.map(({ key, evidence }) => `${key} ${evidence.primaryMetric.displayValue}`)).toEqual(found);
  // With the river alone nothing is told, even in the rows where it is passive or aggressive
  // enough.
  expect(detectStreetAggressionShifts(streets.slice(2))).toEqual([]);
});

test('folds and raises that depend on the flop', () => {
  const boards = [
    // By the highest card: folds.
    board(22, 15, { foldPct: 80 }),
    board(22, 15, { boardTier: 'K', foldPct: 55, callPct: 45 }),
    // Folds hardly differ, but raises do.
    board(52, 20, { foldPct: 54, raisePct: 5 }),
    board(52, 20, { boardTier: 'low', foldPct: 30, raisePct: 30 }),
    // Only all flops of one suit together are enough.
    board(82, 14, { texture: 'monotone', foldPct: 90 }),
    board(82, 14, { foldPct: 50, raisePct: 10 }),
  ];
  const findings = detectBoardTextureShifts(boards);
  // The first figure is 93% although the row says 90%: 90% of 14 is 12.6, which makes 13 whole
  // folds, and 13 of 14 is 93%. The two scores spelled out are 0.854 and 0.685, so the stronger
  // comes first.
  expect(findings.map(tell)).toEqual([
    ['board-texture-suit-82', '93% vs 50%', expect.any(Number)],
    ['board-texture-raise-52', '30% vs 5%', Number((0.125 * sqrt(40) * 1.2 * 0.9).toFixed(3))],
    ['board-texture-22', '80% vs 55%', Number((0.125 * sqrt(30)).toFixed(3))],
  ]);
  // The order matters: `habitRates.ts` looks at the first metric of a slice to decide whether
  // folds or raises are compared.
  expect(findings[2]!.evidence.counterSlices[0]!.metrics.map(({ key }) => key)).toEqual(['fold_pct', 'call_pct']);
  // Another spot with a still larger contrast, 100% against 0%, doesn't bring the list above
  // three.
  const [more] = [[...boards, board(26, 30, { foldPct: 100 }), board(26, 30, { boardTier: 'K' })]];
  expect(detectBoardTextureShifts(more!)).toHaveLength(3);
});

// Seven hands are too few, though 3 of them are weak. Of ten, 4 weak ones are enough for one habit
// and 7 strong ones for the other; with 3 weak and 6 strong neither is told.
test.each<[weak: number, strong: number, medium: number, found: string | undefined]>([
  [3, 4, 0, undefined],
  [4, 6, 0, 'showdown-weak'],
  [3, 7, 0, 'showdown-strong'],
  [3, 6, 1, undefined],
])('%d weak, %d strong and %d other hands shown', (weak, strong, medium, found) => {
  const shown = (category: HandCategory, showdowns: number) => ({ category, showdowns, wins: 0, avgResultBb: 0 });
  const profile = [shown('offsuit_other', weak), shown('pocket_pair', strong), shown('suited_ace', medium)];
  expect(detectShowdownQuality(profile)?.key).toBe(found);
});

test('what he does after he has bet or called', () => {
  const line = (linePrefix: string, opps: number, counts: Partial<LineRow>): LineRow => ({
    linePrefix,
    opps,
    termSpotTypeId: 50,
    termSpotLabel: '',
    termStreet: 'TURN',
    avgResultBbWinsorized: 0,
    foldCount: 0,
    checkCount: 0,
    callCount: 0,
    betRaiseCount: 0,
    lineDepth: linePrefix.split('>').length,
    ...counts,
  });
  // The same beginning with five different ends, checked 60%, 65%, 70%, 75% and 80% of the time.
  // The three highest are expected, from the most checks down.
  const giveUps = [20, 21, 28, 29, 54].map((spot, place) => line(`1:5>${spot}:4`, 20, { checkCount: 12 + place }));
  const boards = [
    { ...giveUps[4]!, boardTier: 'K', opps: 4, checkCount: 4 },
    { ...giveUps[4]!, boardTier: 'A', opps: 4, betRaiseCount: 4 },
  ] satisfies LineBoardRow[];
  // Both added lines are checked every time and still must not appear: one has a single step, the
  // other ends in a different action.
  const found = detectLineGiveUp(
    [...giveUps, line('20:4', 20, { checkCount: 20 }), line('1:5>20:2', 20, { checkCount: 20 })],
    boards,
  );
  expect(found.map(({ target }) => target.spotLabel)).toEqual([
    'open-raise → delayed c-bet',
    'open-raise → donk bet MW',
    'open-raise → donk bet',
  ]);
  expect(found[0]!.evidence.supportingSlices).toMatchObject([{ bucketLabel: 'king-high', opps: 4 }]);

  // Told are 8 of 8 and 6 of 8 folds. Half is not enough, seven decisions are too few, and the
  // fourth line stays out although he folds there every time.
  const floats = detectLineFloatFold([
    line('2:3>22:3', 8, { foldCount: 4 }),
    line('9:3>22:3', 8, { foldCount: 8 }),
    line('2:3>23:3', 8, { foldCount: 6 }),
    line('1:5>4:3', 20, { foldCount: 20 }),
    line('2:3>22:3', 7, { foldCount: 7 }),
  ]);
  // The key ends with the whole line, by which `habitRates.ts` finds the row again. The scores
  // start from 40%: 100% gives 0.6 and 75% gives 0.35.
  expect(floats.map(tell)).toEqual([
    ['villain-line-float-50-9:3>22:3', '100%', Number((0.6 * sqrt(8) * 1.2).toFixed(3))],
    ['villain-line-float-50-2:3>23:3', '75%', Number((0.35 * sqrt(8) * 1.2).toFixed(3))],
  ]);
});
