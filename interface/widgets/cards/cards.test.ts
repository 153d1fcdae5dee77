/*
 * Checks the texts and figures that the card views derive from a decision, mostly at the edges
 * where one wording gives way to the next. The snapshots hold just the fields that a case needs,
 * so the tests also show which fields a view can do without.
 */
import { expect, test } from 'vitest';
import type { DecisionSnapshot } from '../../../study/decisionSnapshot';
import { boardView, equityHeadline, potOddsCardView, rangeFitView, sprView } from './cards.view';

/**
 * The solver is written after the spread, so a solver inside `more` would be replaced.
 */
const withEquity = (equityVsRange: number, more: DecisionSnapshot = {}): DecisionSnapshot => ({
  ...more,
  solver: { handFeatures: { equityVsRange }, comboStrategy: { archetype: { displayName: 'Top pair' } } },
});

test('an equity is told in percent, however it comes', () => {
  // 0.62 and 62 both mean 62%, which lies from 55 up to 70 and so reads as a slight edge.
  expect([0.62, 62].map(equity => equityHeadline(withEquity(equity)))).toEqual(
    Array(2).fill("You're in a slight edge with 62% equity holding Top pair"),
  );
  expect(equityHeadline({ solver: {} })).toBeNull();
  // A missed draw, and one that is ahead of a river bluff in 250.
  for (const equity of [0, 0.4]) expect(equityHeadline(withEquity(equity))).toContain('with 0% equity');
});

test('the card of both ranges', () => {
  const category = (madeTier: string, percentOfRange: number) => ({ archetype: { madeTier }, percentOfRange });
  // A lead of exactly 5 is not yet an edge, and a lead alone gives no pair of equities to show.
  expect(rangeFitView({ solver: { rangeAdvantage: { equityDelta: 5 } } })).toMatchObject({
    headline: 'Neither range has a clear structural edge',
    rows: [],
    equities: null,
  });
  // The two entries of two pair add up to 10 + 5 = 15 in one row.
  const view = rangeFitView({
    solver: {
      rangeAdvantage: { heroEquity: 55, villainEquity: 45 },
      heroRange: { categories: [category('TwoPair', 10), category('TwoPair', 5), category('HighCard', 20)] },
      villainRange: { categories: [category('HighCard', 40), category('Trips', 2)] },
    },
  });
  // Rows go by both shares together: 20 + 40 = 60, then 15, then 2.
  expect(view!.rows).toEqual([
    { label: 'High Card', hero: 20, villain: 40 },
    { label: 'Two Pair', hero: 15, villain: 0 },
    { label: 'Set/Trips', hero: 0, villain: 2 },
  ]);
  // Villain also leads in trips, but only the first row that a side leads is named.
  expect(view!.footnote).toBe('Hero has more two pair · Villain has more high card');
});

// In the first case 40 - 25 = 15 is not above 15, so the call is profitable and not yet clear. The
// bet is 3 into 9 - 3 = 6, or 50%. In the second, a required equity of 0 counts as no price, so
// the ratio makes the headline.
test.each<[string, number, DecisionSnapshot['snapshotInput'], object]>([
  [
    'enough equity against a raise',
    40,
    {
      potOdds: {
        requiredEquity: 0.25,
        betAmountBB: 3,
        potBB: 9,
        raiseToBB: 5,
        isFacingRaise: true,
        mdf_if_heads_up: 0.665,
      },
    },
    {
      headline: 'Profitable call — equity comfortably exceeds the price',
      bet: 'Half pot · raise to 5.0bb, call 3.0bb to win 9.0bb',
      defence: '67%',
    },
  ],
  [
    'no price',
    40,
    { potOdds: { requiredEquity: 0, potOddsRatio: '3.0:1', betPctOfPot: 35, betAmountBB: 1, potBB: 4 } },
    { headline: 'Pot odds at 3.0:1', comparison: null, bet: 'Small · 1.0bb to win 4.0bb', defence: null },
  ],
  ['the bare minimum', 0, { potOdds: {} }, { headline: 'Pot odds for this decision', bet: null }],
])('the price of a call with %s', (_name, equity, snapshotInput, view) => {
  expect(potOddsCardView(withEquity(equity, { snapshotInput }))).toMatchObject(view);
});

// The same board loses its draw tags on the river, and its advice turns from the range edge to the
// pair.
test('boards on the flop and on the river', () => {
  const boardAnalysis = { wetness: 'Dry', flushPossible: true, flushSuit: 'h', straightPossible: true, isPaired: true };
  const board = (street: string) =>
    boardView({ street, solver: { boardAnalysis, rangeAdvantage: { equityDelta: 6 } } })!;
  expect(board('flop')).toMatchObject({
    character: 'Static',
    tags: ['Paired', '♥ flush draws', 'Straight draws'],
    advice: 'Static + range advantage — ideal for c-betting at high frequency',
  });
  expect(board('river')).toMatchObject({
    tags: ['Paired', 'Flush possible'],
    advice: expect.stringMatching(/^Paired board/),
  });
});

// 15 / 10 is exactly 1.5 and so no longer committed: 15bb over three streets is 5bb each. On the
// river one street is left, so there is nothing to plan.
test.each([
  [15, 10, 'FLOP', 'Shallow', '5.0bb (50% pot)'],
  [80, 10, 'TURN', 'Deep', '40.0bb (400% pot)'],
  [14, 10, 'FLOP', 'Committed', undefined],
  [60, 10, 'RIVER', 'Medium', undefined],
])('a stack of %d in a pot of %d on the %s is %s', (stack_bb, pot_bb, street, band, average) => {
  const view = sprView({ snapshotInput: { stack_bb, pot_bb, street } });
  expect([view?.band, view?.plan?.average]).toEqual([band, average]);
});

test('without its data no card has anything to say', () => {
  for (const view of [rangeFitView, equityHeadline, potOddsCardView, boardView, sprView]) {
    expect([view(null), view({}), view({ solver: null, snapshotInput: null })]).toEqual([null, null, null]);
  }
});
