/*
 * Pins down the texts and thresholds of the archive reports with small sums that can be worked out
 * by hand. Most inputs sit right at a limit, such as 1999 and 2000 hands, or make two rates equal,
 * so that a changed comparison or tie rule shows up. The builders are called directly on plain
 * records. Opponents are tested twice: through `readOpponent` alone, and through the ledger that
 * turns its answer into a note.
 */
import { expect, test } from 'vitest';
import { type OpponentStats, readOpponent, type TendencyTag } from '../opponentRead';
import { buildRegsLedger } from './regsLedger';
import { buildSchedule, type PlayedHour } from './schedule';
import { buildTableCountRoi } from './tableCountRoi';
import { buildTrueWinRate } from './trueWinRate';

test('the true win rate lies in a band around the mean', () => {
  const results = [-1, 0, 4, 1];
  const sums = { hands: 4, sumBb: 4, sumOfSquares: results.reduce((sum, bb) => sum + bb * bb, 0) };
  // The four results have a mean of 1 and squares adding up to 18, so the variance is (18 - 4² /
  // 4) / 3 = 14 / 3. Dividing by 2 is dividing by the root of four hands, and the factor 100
  // brings it to 100 hands: about 211.7.
  const halfWidth = ((1.96 * Math.sqrt(14 / 3)) / 2) * 100;
  expect(buildTrueWinRate(sums)).toMatchObject({ bbPer100: 100, ciLow: expect.closeTo(100 - halfWidth) });
  // One hand shows no spread, so the band shrinks to the rate itself. The square is written as a
  // product to carry the same binary rounding as the code's own.
  expect(buildTrueWinRate({ hands: 1, sumBb: 0.1, sumOfSquares: 0.1 * 0.1 })).toMatchObject({ ciLow: 10, ciHigh: 10 });
  // The rate is 40 and the variance about 99.85, which makes the half width 1.96 × 9.99 / 100 ×
  // 100, or about 19.6.
  const ofWinner = buildTrueWinRate({ hands: 10_000, sumBb: 4000, sumOfSquares: 1e6 })!;
  expect(ofWinner.bodyCopy).toMatch(/between \+20.4 and \+59.6 bb\/100. Don't move up on a hot month.$/);
  const confidences = [1999, 2000, 5000].map(hands => buildTrueWinRate({ ...sums, hands })?.confidence);
  expect(confidences).toEqual(['insufficient', 'medium', 'high']);
  expect(buildTrueWinRate({ hands: 0, sumBb: 0, sumOfSquares: 0 })).toBe(null);
});

test('tables are compared where there are enough hands', () => {
  const group = (tableCount: number, netBb: number, hands = 2500) => ({ tableCount, hands, netBb });
  // One hand short, the second group drops out, and a single group has nothing to be compared
  // with.
  expect(buildTableCountRoi([group(1, 50), group(2, 50, 2499)])).toBe(null);
  // The rates are 4, 4, -2 and -2. Both ties matter: the peak goes to the fewest tables and the
  // worst rate to the most.
  const roi = buildTableCountRoi([group(1, 100), group(2, 100), group(4, -50), group(6, -50)])!;
  expect(roi).toMatchObject({ peakTableCount: 1, headline: 'Your max ROI is 1 table.' });
  expect(roi.bodyCopy).toBe(
    '1 table returns +4.0 bb/100. At 6 tables you drop to -2.0 bb/100. Extra volume may not pay for the lost edge.',
  );
  // Who earns more at more tables has lost nothing by the volume.
  expect(buildTableCountRoi([group(1, 60, 3000), group(2, 150, 3000)])).toMatchObject({
    headline: 'Your max ROI is 2 tables.',
    bodyCopy: '2 tables return +5.0 bb/100. At 1 table you drop to +2.0 bb/100.',
    confidenceLabel: 'High confidence · 6,000 hands across table counts',
  });
});

test('the best and the worst hours, and what too few hands do not say', () => {
  const played = (hour: number, weekday: number, sumBb: number, hands = 200): PlayedHour => ({
    hour,
    weekday,
    sumBb,
    hands,
  });
  // The rates are 5 at midnight, -10 at eleven and 5 at 23 hours, where the tie goes to the later
  // hour. Noon has the highest rate, but at 199 hands it is one short of being compared.
  const schedule = buildSchedule([played(0, 0, 10), played(11, 1, -20), played(23, 1, 10), played(12, 6, 99, 199)]);
  expect(schedule.hourBody).toBe(
    '11am-12pm is your weakest window at -10.0 bb/100. 11pm-12am is where results have landed best.',
  );
  // Monday adds up two hours: -10 bb over 400 hands.
  expect(schedule.weekdayBody).toMatch(/^Monday is your weakest day at -2.5 bb\/100, /);
  // The scale is 10, the largest telling rate, so the share is one half: 18 + 41 = 59 percent
  // high, and 0.12 + 0.39 = 0.51 opaque.
  expect(schedule.byHour[0]).toMatchObject({ label: '12am-1am', hPct: 59, color: 'rgba(75,222,128,0.51)' });
  expect(schedule.byHour[1]).toMatchObject({ hPct: 8, color: 'rgba(255,255,255,0.06)', confidence: 'insufficient' });
  // Noon doesn't set the scale, yet it is drawn against it, at almost five times its size.
  expect(schedule.byHour[12]?.hPct).toBeGreaterThan(100);
  // With both days winning, the text names the best one and calls no day weak.
  expect(buildSchedule([played(1, 1, 1), played(1, 2, 2)]).weekdayBody).toBe(
    'Tuesday is your strongest weekday at +1.0 bb/100.',
  );
  // One telling hour is enough for `hasEnoughData`, while the text needs two to compare.
  expect(buildSchedule([played(1, 1, 5)])).toMatchObject({
    hasEnoughData: true,
    hourBody: expect.stringMatching(/more hands/),
  });
});

// The first rows fix the order of the tags: folding to 3-bets wins over 3-betting, and that over
// aggression. Neighbouring rows differ by a single step, such as 44 and 45, to hold a limit from
// both sides. In the heads-up rows all 12 hands are heads-up, where wide play gives no tag but
// folding to 3-bets still does.
test.each<[string, Omit<OpponentStats, 'total_hands'>, TendencyTag | null]>([
  ['folds to 3-bets', { fold_to_3bet_pct: 65, three_bet_pct: 12, aggression_factor: 4 }, 'Over-folds to 3-bets'],
  ['3-bets', { fold_to_3bet_pct: 44, three_bet_pct: 12, aggression_factor: 4 }, '3-bets relentlessly'],
  ['3-bets, and folds to many himself', { fold_to_3bet_pct: 45, three_bet_pct: 12, aggression_factor: 1 }, null],
  ['bets and raises', { aggression_factor: 3 }, 'Aggressive postflop'],
  ['wins many pots', { wwsf_pct: 48, aggression_factor: 1 }, 'Aggressive postflop'],
  ['wins many pots, but by calling', { wwsf_pct: 48, aggression_factor: 0.9 }, null],
  ['calls with much', { vpip_pct: 35, aggression_factor: 1.9 }, 'Calls down wide'],
  ['plays much, and has never called', { vpip_pct: 60, aggression_factor: null }, null],
  ['folds to 3-bets heads-up', { fold_to_3bet_pct: 65, hands_heads_up: 12 }, 'Over-folds to 3-bets'],
  ['plays much heads-up', { vpip_pct: 60, aggression_factor: 1, hands_heads_up: 12 }, null],
  ['wins his showdowns', { wsd_pct: 60, vpip_pct: 34, aggression_factor: 1.9 }, null],
])('a few hands give a tag: who %s', (_name, stats, tag) => {
  expect(readOpponent({ total_hands: 12, ...stats }).tendencyTag).toBe(tag);
});

test('what kind of player he is, and what to do against him, takes 100 hands', () => {
  const stats = { vpip_pct: 41, pfr_pct: 8, aggression_factor: 1 };
  const read = (total_hands: number) => readOpponent({ ...stats, total_hands });
  // `toEqual` is deliberate: at 99 hands the tag is there, and both other fields must be null.
  expect(read(99)).toEqual({ tendencyTag: 'Calls down wide', archetype: null, exploit: null });
  expect(read(100)).toMatchObject({ archetype: 'Fish', exploit: expect.stringMatching(/^[A-Z].*[^.]\.$/) });
});

test('of whom nothing else is known, the result alone is told, without what his figures deny', () => {
  const noteOn = (netBb: number, stats: OpponentStats | null = null) =>
    buildRegsLedger([{ villainName: 'Joe', roomId: 1, hands: 60, netBb, stats }]).entries[0]!.note;
  // The limits of 20 and -20 belong to the outer notes, so -20 already counts as a loss.
  expect([25, 19, -20].map(netBb => noteOn(netBb))).toEqual([
    'Your best customer. Seek this table; she calls down too wide vs your value bets.',
    'A familiar regular in your pool.',
    'Wins the big pots. You may be stacking off too light, so pick smaller fights.',
  ]);
  // Both styles must get neither an exploit nor a tag from `readOpponent`, since either would
  // replace the note on the result. The case with 90 hands has no archetype yet and reaches the
  // shorter note by its 19 percent of showdowns.
  const tight = { total_hands: 900, vpip_pct: 20, pfr_pct: 17, three_bet_pct: 7, aggression_factor: 2.5 };
  const maniac = { total_hands: 900, vpip_pct: 50, pfr_pct: 30, three_bet_pct: 10, aggression_factor: 2.5 };
  expect([noteOn(25, tight), noteOn(25, { total_hands: 90, wtsd_pct: 19 })]).toEqual([
    'Your best customer. Seek this table.',
    'Your best customer. Seek this table.',
  ]);
  // Nobody is told to fold more to a maniac.
  expect([noteOn(-20, tight), noteOn(-20, maniac)]).toEqual([
    expect.stringMatching(/smaller fights/),
    'Wins the big pots.',
  ]);
});

test('a regular is well known from 150 hands on', () => {
  // The name is a special key on plain objects and starts with underscores; the initial has to be
  // its first letter.
  const record = { villainName: '__proto__', roomId: 1, netBb: 0, stats: null };
  const records = [149, 150].map(hands => ({ ...record, hands }));
  expect(buildRegsLedger(records).entries).toMatchObject([
    { confidence: 'medium', initial: 'P' },
    { confidence: 'high', initial: 'P' },
  ]);
});
