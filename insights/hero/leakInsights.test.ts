/*
 * Checks how the hero's spots and lines turn into ranked findings and finished texts, using small
 * hand-made rows whose figures often lie on a limit. Some rows go straight to the detectors of
 * lines or spots, so that ranking and caps don't interfere, while others take the whole path
 * through buildHeroInsights. Small builders fill in neutral defaults, and a test overrides what it
 * is about. Without tables, the findings rest on the hero's own figures alone.
 */
import { expect, test } from 'vitest';
import { besideOthers, spotRow } from '../../testing/spotRows';
import type { AtTables } from '../findings/difference';
import { makePatternRules } from '../patterns/correlationPatterns';
import { EMPTY_CONTEXT, type LineRow, type PatternsContext, type SpotRow } from '../patternsContext';
import { describeLineKey, insightMetric } from './leakFinding';
import {
  buildHeroInsights,
  heroTopLeaks,
  type LeakInsightSummary,
  rankInsights,
  stripSizeFromSpotLabel,
} from './leakInsights';
import { lineInsights } from './leakLines';
import { crossSpotInsights } from './leakSpots';

const LABELS = ['', 'FOLD', 'CHECK', 'CALL', 'BET', 'RAISE', 'JAM'];

/** A spot with the percentages of its actions by their ids. */
const spot = (spotTypeId: number, displayName: string, street: string, pcts: Record<number, number>, more = {}) =>
  ({
    spotTypeId,
    displayName,
    street,
    opps: 20,
    avgResultBbX100: 0,
    actions: Object.entries(pcts).map(([id, pct]) => ({ actionId: +id, actionLabel: LABELS[+id], count: 0, pct })),
    ...more,
  }) as SpotRow;

/**
 * These defaults pass the minimum of 15 decisions yet set off no rule: even without a single fold,
 * a wide calldown also needs a loss of more than 5 BB. The depth follows from the prefix, two for
 * "22:3>52:3", unless `more` replaces it.
 */
const line = (linePrefix: string, termSpotTypeId: number, more: Partial<LineRow> = {}): LineRow => ({
  linePrefix,
  termSpotTypeId,
  termSpotLabel: 'Facing River Bet (HU)',
  termStreet: 'RIVER',
  opps: 20,
  foldCount: 0,
  checkCount: 0,
  callCount: 0,
  betRaiseCount: 0,
  avgResultBbWinsorized: 0,
  lineDepth: linePrefix.split('>').length,
  ...more,
});
const insightsOf = (own: Partial<PatternsContext>, tables: AtTables[] = []) =>
  buildHeroInsights({ ...EMPTY_CONTEXT, ...own }, tables);
const keysOf = (findings: { key: string }[]) => findings.map(({ key }) => key);

test('who calls twice and folds 14 of 20 rivers reads so, with his own figures', () => {
  // Wraps one row as line data, for the hero and for the others alike. They fold 630 of 900, the
  // same 70 % as his 14 of 20, so the last check finds no habit of his own.
  const of = (row: LineRow) => ({ lineData: { lines: [row], lineBoardCross: [] } });
  const own = of(line('22:3>52:3', 82, { foldCount: 14, avgResultBbWinsorized: -7 }));
  const insights = insightsOf(own);
  // Both kinds come from the same 70 % of folds. The give-up scores (70/15 + 7) × log10(21) × 4/4,
  // about 15.4, the calldown 70/15 × log10(21) × 3/4, about 4.6, and both get the same bonus for
  // the tier "plan".
  expect(keysOf(insights)).toEqual(['line-giveup-22:3>52:3', 'line-calldown-22:3>52:3']);
  expect(insights[1]).toMatchObject({ kind: 'leak', opps: 20, spotTypeId: -1 });
  expect(insights[1]!.narrative).toMatch(/^You're calling multiple streets then folding at the end/);
  // All others do the same.
  expect(insightsOf(own, besideOthers(own, of(line('22:3>52:3', 82, { opps: 900, foldCount: 630 }))))).toEqual([]);
});

// The kinds come in the order in which lineInsights tries them, not by score, so calldown stands
// before giveup. Limits that still count are met exactly: 11 checks of 20 are 55 %, and 8 bets or
// raises of 20 are 40 %.
test.each<[string, LineRow, string[]]>([
  [
    '9 of 15 folds are sure enough',
    line('22:3>52:3', 82, { opps: 15, foldCount: 9, avgResultBbWinsorized: -1 }),
    ['calldown', 'giveup'],
  ],
  ['8 of 15 are not', line('22:3>52:3', 82, { opps: 15, foldCount: 8, avgResultBbWinsorized: -1 }), []],
  ['he never folds, and loses much', line('22:3>52:3', 82, { avgResultBbWinsorized: -6 }), ['callwide']],
  ['he bets and gives up', line('20:4>50:4', 80, { checkCount: 11 }), ['barrel']],
  ['he checked before, so there is nothing to go on with', line('20:4>50:2', 80, { checkCount: 20 }), []],
  ['aggression pays', line('20:4>50:4', 80, { betRaiseCount: 8, avgResultBbWinsorized: 2 }), ['profit']],
])('a line: %s', (_name, row, kinds) => {
  expect(keysOf(lineInsights({ lines: [row], lineBoardCross: [] }, []))).toEqual(
    kinds.map(kind => `line-${kind}-${row.linePrefix}`),
  );
});

test('a line is split by boards that are defended differently', () => {
  const lines = [line('22:3', 52, { avgResultBbWinsorized: -1 })];
  // Five decisions are the least for a board to be compared. 4 folds of 5 against 1 of 5 is 80 %
  // against 20 %, hence 60 points, and a leak because the higher rate reaches 50 %. The prefix has
  // a single step, which rules out the kinds that need two.
  const board = (boardTier: 'A' | 'low', foldCount: number) => ({
    linePrefix: '22:3',
    termSpotTypeId: 52,
    boardTier,
    opps: 5,
    foldCount,
    checkCount: 0,
    betRaiseCount: 0,
    avgResultBbWinsorized: 0,
  });
  const [split] = lineInsights({ lines, lineBoardCross: [board('A', 4), board('low', 1)] }, []);
  expect(split).toMatchObject({
    key: 'line-board-22:3',
    kind: 'leak',
    target: { isFacing: true, spotLabel: 'River Bet' },
    evidence: { primaryMetric: { displayValue: '60pp spread' }, supportingSlices: [{ bucketLabel: 'ace-high' }] },
  });
});

test('a chance to take the lead is no lead: who bets most c-bets and barrels misses none', () => {
  const checks = (pct: number) => ({ 2: pct, 4: 100 - pct });
  const leads = [
    spot(20, 'C-Bet Opportunity (HU)', 'FLOP', checks(40)),
    spot(50, 'Turn Barrel Opportunity (HU)', 'TURN', checks(40)),
  ];
  // Probes are checked 90 % of the time but aren't lead spots. If they counted, three checkers of
  // five would be a majority and bring the finding.
  const others = [28, 58, 86].map(id => spot(id, 'Probe Opportunity (HU)', 'TURN', checks(90)));
  expect(keysOf(crossSpotInsights([...leads, ...others]))).not.toContain('cross-passive');
  const checked = leads.map(lead => ({ ...lead, actions: others[0]!.actions }));
  expect(keysOf(crossSpotInsights([...checked, ...others]))).toContain('cross-passive');
});

test('the weakest street is told by its name', () => {
  // +1 BB and −2.1 BB lie 3.1 apart, where 1.5 is enough, and a loss beyond 1 BB makes it a leak
  // with a recommendation. Without actions the other two habits can't appear.
  const spots = [
    spot(20, 'C-Bet Opportunity (HU)', 'FLOP', {}, { avgResultBbX100: 100 }),
    spot(82, 'Facing River Bet (HU)', 'RIVER', {}, { avgResultBbX100: -210 }),
  ];
  expect(crossSpotInsights(spots)).toMatchObject([
    {
      key: 'cross-street',
      kind: 'leak',
      recommendation: 'studying river ranges and sizing',
      evidence: { primaryMetric: { value: -2.1, displayValue: 'River' } },
    },
  ]);
});

test('every pattern can be told of the hero, in words without gaps', () => {
  // All rates at once are absurd, but nearly every rule finds what it looks for.
  const ids = [1, 2, 3, 4, 5, 6, 7, 9, 10, 20, 22, 23, 24, 26, 28, 50, 52, 53, 54, 58, 62, 66, 80, 82, 84, 86, 88, 92];
  const seats = [true, false].flatMap(isIP =>
    [true, false].map(hasInitiative => ({
      isIP,
      hasInitiative,
      opps: 20,
      callPct: 0,
      checkPct: 0,
      betPct: 0,
      raisePct: 0,
      foldPct: hasInitiative ? 90 : 40,
      betRaisePct: isIP ? 90 : 20,
    })),
  );
  const told = [0, 60].flatMap(checkPct => {
    const spots = ids.map(id =>
      spot(id, '', 'FLOP', { 1: 60, 2: checkPct, 3: 60, 4: 70 }, { opps: 60, positionSlices: seats }),
    );
    return insightsOf({ spots });
  });
  expect(told.length).toBeGreaterThan(3);
  const texts = told.flatMap(({ narrative, headline, metricDisplay, detailSections = [] }) => [
    narrative,
    headline,
    metricDisplay,
    ...detailSections.map(({ body }) => body),
  ]);
  expect(texts.filter(text => /[{}]|undefined|NaN/.test(text ?? ''))).toEqual([]);
  // Rules are checked while they are built. leakInsights builds the hero's on loading, so an id
  // that nothing decides fails at import and not at first use.
  expect(() => makePatternRules([{ id: 'unknown' } as never])).toThrow('nothing decides');
});

test('a pattern is ranked before a habit with a higher score, and a key is told once', () => {
  // Holds the fields that ranking reads. The family equals the key, with a hyphen, and so has the
  // usual cap of two: the second line-barrel can go because of its key alone, not because of a
  // cap.
  const finding = (key: string, score: number, assertionTier: string) =>
    ({ key, score, assertionTier, family: key, evidence: { primaryMetric: { value: 0 } } }) as never;
  // With the bonus of its tier the pattern has 2 + 3 = 5, and the habit 5.5 − 1 = 4.5. The scores
  // themselves are returned unchanged.
  const ranked = rankInsights([
    finding('line-barrel', 5.5, 'exploitability'),
    finding('line-barrel', 4, 'exploitability'),
    finding('correlation', 2, 'composite'),
  ]);
  expect(ranked.map(({ key, score }) => [key, score])).toEqual([
    ['correlation', 2],
    ['line-barrel', 5.5],
  ]);
});

test.each<[string, SpotRow[], string[]]>([
  [
    'c-bets 75 % and folds 65 % to check-raises',
    [spotRow(20, { BET: 15, CHECK: 5 }), spotRow(26, { FOLD: 13, CALL: 7 })],
    ['A2_one_and_done'],
  ],
  [
    'opens 30 % and folds 75 % to 3-bets',
    [spotRow(1, { RAISE: 30, FOLD: 70 }), spotRow(4, { FOLD: 15, CALL: 5 })],
    ['C3_rfi_fold_3bet'],
  ],
  [
    'folds wherever he faces a bet: that alone is no news',
    [22, 52].map(id => ({ ...spotRow(id, { FOLD: 70, CALL: 30 }), avgResultBbX100: -100 })),
    [],
  ],
])('who %s', (_name, spots, ids) => {
  expect(keysOf(insightsOf({ spots }))).toEqual(ids.map(id => `correlation-${id}`));
});

test('his own file names leaks before tendencies, and no strength', () => {
  const summary = (kind: string, score: number) => ({ kind, score }) as LeakInsightSummary;
  // The kind counts before the score, so a leak with 1 stands before a tendency with 8.
  const top = heroTopLeaks([summary('strength', 9), summary('tendency', 8), summary('leak', 1), summary('leak', 2)]);
  expect(top.map(({ kind, score }) => `${kind} ${score}`)).toEqual(['leak 2', 'leak 1', 'tendency 8']);
});

test('the words of the sheet', () => {
  expect(describeLineKey('22:3>52:3', 'Facing River Bet (HU)')).toBe('call c-bet → call barrel → river bet decision');
  expect(describeLineKey('20:4>50:4', 'Triple Barrel Opportunity (HU)')).toBe(
    'c-bet → barrel → triple barrel decision',
  );
  expect(describeLineKey('10:5>20:4', 'Double Barrel')).toBe('iso-raise → c-bet → double barrel decision');
  expect(describeLineKey('1:3>28:2', 'Probe')).toMatch(/^limp → /);
  // Accepts −1.2 and −1.3, so that it doesn't matter which way a half is rounded.
  expect(insightMetric('avg_result_bb', '', -1.25, 9).displayValue).toMatch(/^-1\.[23] BB$/);
  expect(stripSizeFromSpotLabel('Folds vs small (33%) bets (33–50% pot)')).toBe('Folds vs small bets');
});
