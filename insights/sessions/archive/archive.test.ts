import { expect, test } from 'vitest';
import { PLAYERS_IN_GENERAL } from '../../opponents/population';
import { type OpponentStats, readOpponent, type TendencyTag } from '../opponentRead';
import { rateTrust } from '../rateRange';
import { buildRegsLedger } from './regsLedger';
import { buildSchedule, type PlayedHour } from './schedule';
import { buildTableCountRoi } from './tableCountRoi';
import { buildTrueWinRate } from './trueWinRate';

const PLAYERS = () => PLAYERS_IN_GENERAL;

test('the true win rate lies in a band around the mean', () => {
  const results = [-1, 0, 4, 1];
  const sums = { hands: 4, sumBb: 4, sumOfSquares: results.reduce((sum, bb) => sum + bb * bb, 0) };
  const halfWidth = ((1.96 * Math.sqrt(14 / 3)) / 2) * 100;
  expect(buildTrueWinRate(sums)).toMatchObject({ bbPer100: 100, ciLow: expect.closeTo(100 - halfWidth) });
  expect(buildTrueWinRate({ hands: 1, sumBb: 0.1, sumOfSquares: 0.1 * 0.1 })).toMatchObject({ ciLow: 10, ciHigh: 10 });
  const adviceAt = (sumBb: number, hands = 10_000) =>
    buildTrueWinRate({ hands, sumBb, sumOfSquares: hands * 100 })!
      .bodyCopy.split('bb/100. ')
      .at(-1);
  expect([adviceAt(-4000), adviceAt(500), adviceAt(4000), adviceAt(1900, 1900)]).toEqual([
    expect.stringMatching(/^Even at its best end you lose/),
    "Don't move up on a hot month.",
    expect.stringMatching(/^Even at its worst end you win/),
    "Don't move up on a hot month.",
  ]);
  const confidences = [1999, 2000, 5000].map(hands => buildTrueWinRate({ ...sums, hands })?.confidence);
  expect(confidences).toEqual(['insufficient', 'medium', 'high']);
  expect(buildTrueWinRate({ hands: 0, sumBb: 0, sumOfSquares: 0 })).toBe(null);
});

test('tables are compared where there are enough hands', () => {
  const group = (tableCount: number, netBb: number, hands = 2500) => ({ tableCount, hands, netBb });
  expect(buildTableCountRoi([group(1, 50), group(2, 50, 2499)], 0)).toBe(null);
  const groups = [group(1, 100), group(2, 99), group(4, -50), group(6, -50)];
  const roi = buildTableCountRoi(groups, 0)!;
  expect(roi).toMatchObject({ peakTableCount: 1, headline: 'Your max ROI is 1 table.' });
  expect(roi.bodyCopy).toMatch(/^1 table returns \+4.0 bb\/100. At 6 tables you drop to -2.0 bb\/100./);

  const early = buildTableCountRoi(groups, 64)!;
  expect(early).toMatchObject({ peakTableCount: null, headline: 'Too early to tell.' });
  expect(early.bodyCopy).toMatch(/^1 table returns \+4.0 bb\/100 \(±31.4\), 2 tables \+4.0 bb\/100 \(±31.4\)/);
  expect(early.bars.filter(({ isPeak }) => isPeak)).toEqual([]);
});

test('the best and the worst hours, and what too few hands do not say', () => {
  const played = (hour: number, weekday: number, sumBb: number, hands = 200): PlayedHour => ({
    hour,
    weekday,
    sumBb,
    hands,
    sumOfSquares: (sumBb * sumBb) / hands,
  });
  const hours = [played(0, 0, 10), played(11, 1, -20), played(23, 1, 10), played(12, 6, 99, 199)];
  const schedule = buildSchedule(hours);
  expect(schedule.hourBody).toBe(
    '11am-12pm is your weakest window at -10.0 bb/100. 11pm-12am is where results have landed best.',
  );
  expect(schedule.weekdayBody).toMatch(/^Monday is your weakest day at -2.5 bb\/100, /);
  expect(schedule.byHour[0]).toMatchObject({ label: '12am-1am', hPct: 59, color: 'rgba(75,222,128,0.51)' });
  expect(schedule.byHour[1]).toMatchObject({ hPct: 8, color: 'rgba(255,255,255,0.06)', confidence: 'insufficient' });
  expect(schedule.byHour[12]?.hPct).toBeGreaterThan(100);
  const swinging = buildSchedule(hours.map(hour => ({ ...hour, sumOfSquares: 20_000 })));
  for (const body of [swinging.hourBody, swinging.weekdayBody]) expect(body).toMatch(/^Too early to tell/);
  expect(buildSchedule([played(1, 1, 1), played(1, 2, 40)]).weekdayBody).toBe(
    'Tuesday is your strongest weekday at +20.0 bb/100.',
  );
  expect(buildSchedule([played(1, 1, 5)])).toMatchObject({
    hasEnoughData: true,
    hourBody: expect.stringMatching(/more hands/),
  });
});

test.each<[string, Omit<OpponentStats, 'total_hands'>, TendencyTag | null]>([
  ['folds to 3-bets', { fold_to_3bet_pct: 65, three_bet_pct: 12, aggression_factor: 4 }, 'Over-folds to 3-bets'],
  ['3-bets', { fold_to_3bet_pct: 44, three_bet_pct: 12, aggression_factor: 4 }, '3-bets relentlessly'],
  ['3-bets, and folds to many himself', { fold_to_3bet_pct: 45, three_bet_pct: 12, aggression_factor: 1 }, null],
  ['bets and raises', { aggression_factor: 3 }, 'Aggressive postflop'],
  ['wins many pots', { wwsf_pct: 48, aggression_factor: 1 }, 'Aggressive postflop'],
  ['wins many pots, but by calling', { wwsf_pct: 48, aggression_factor: 0.9 }, null],
  ['calls with much', { vpip_pct: 35, aggression_factor: 1.9 }, 'Calls down wide'],
  ['plays much, and has never called', { vpip_pct: 60, aggression_factor: null }, null],
  ['wins his showdowns', { wsd_pct: 60, vpip_pct: 34, aggression_factor: 1.9 }, null],
])('a few hands give a tag: who %s', (_name, stats, tag) => {
  expect(readOpponent({ total_hands: 12, ...stats }, PLAYERS).tendencyTag).toBe(tag);
});

test('what kind of player he is, and what to do against him, takes 100 hands', () => {
  const stats = { vpip_pct: 41, pfr_pct: 8, aggression_factor: 1 };
  const read = (total_hands: number) => readOpponent({ ...stats, total_hands }, PLAYERS);
  expect(read(99)).toEqual({ tendencyTag: 'Calls down wide', archetype: null, exploit: null });
  expect(read(100)).toMatchObject({ archetype: 'Fish', exploit: expect.stringMatching(/^[A-Z].*[^.]\.$/) });
});

test('a regular without statistics is judged by the result alone, once that says something', () => {
  const record = { villainName: '__proto__', roomId: 1, hands: 150, netBb: 25, stats: null };
  const records = [
    { ...record, netBb: 80 },
    { ...record, netBb: -70 },
  ];
  expect(buildRegsLedger(records, PLAYERS, 1).entries).toMatchObject([
    { isTelling: true, initial: 'P', note: expect.stringMatching(/^Your best customer/) },
    { isTelling: false, note: expect.stringMatching(/^Too early to tell/) },
  ]);
  // Nobody is told to fold more to a maniac.
  const noteOn = (stats: OpponentStats) =>
    buildRegsLedger([{ ...record, netBb: -200, stats }], PLAYERS, 1).entries[0]!.note;
  expect(noteOn({ total_hands: 90, vpip_pct: 22, pfr_pct: 18 })).toMatch(/smaller fights/);
  expect(noteOn({ total_hands: 90, vpip_pct: 50, pfr_pct: 30 })).toBe('Wins the big pots.');
});

test('a rate is trusted from 200 hands on, if luck alone would hardly bring it', () => {
  const isReliable = (bbPer100: number, hands: number) => rateTrust(bbPer100, hands) === 'reliable';
  expect([isReliable(1142.6, 5), isReliable(-1142.6, 199), isReliable(1142.6, 200)]).toEqual([false, false, true]);
  // Of hundreds of opponents one has such a result after 311 hands.
  expect([isReliable(146, 311), isReliable(-60, 3000)]).toEqual([false, true]);
  expect([isReliable(4, 20_000), isReliable(15, 20_000)]).toEqual([false, true]);
});
