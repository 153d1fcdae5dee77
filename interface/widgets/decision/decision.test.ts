/*
 * Holds the decision widgets' view functions to exact words and numbers, with small hand-made
 * snapshots in place of real solves. Much of the input sits right on a threshold or just beside
 * it, so a changed comparison or rounding shows up as a different sentence. The defence test
 * builds on itself: categories become classes, classes become segments, and the hero's hand is
 * then judged against those same segments. Every other test stands alone.
 */
import { expect, test } from 'vitest';
import { sumOf } from '../../../figures/sums';
import type { DecisionAction, DecisionCategory, DecisionSnapshot } from '../../../study/decisionSnapshot';
import { actionLabel } from './actionWords';
import { bettingVerdict, blockedClassName, blockerAdvice, callingVerdict, keyBlocks } from './blockers.view';
import { defenceSegments, heroDefence, shownSubClasses, strengthClasses } from './defence.view';
import { equityView, knownEquity, rangeEdgeOf, rangeEdgeView } from './equity.view';
import { situationInsights, textureHints } from './situation.view';

// An amount in the action's own text wins over its sizing: "Bet 3.3" stays 3.3 beside a sizing of
// 3.25. The sizing fills in only where the text has no amount, and a word that is not recognised,
// such as "jam", comes back as it is.
test.each<[DecisionAction, string]>([
  [{ action: 'b 5.5bb' }, 'Bet 5.5'],
  [{ action: 'Bet 3.3', sizing: { bb: '3.25' } }, 'Bet 3.3'],
  [{ displayName: 'Raise', sizing: { bb: 12 } }, 'Raise 12'],
  [{ actionType: 'x' }, 'Check'],
  [{ action: 'All-in', sizing: { bb: 97 } }, 'All-In'],
  [{ action: 'jam' }, 'jam'],
])('%j is "%s"', (action, label) => expect(actionLabel(action)).toBe(label));

// A hand equity of 0 is a known value and must not fall through to the range's 60, so the hand is
// compared with null and not tested for truth.
test.each<[string, DecisionSnapshot['solver'], object | null]>([
  ['a busted draw', { handFeatures: { equityVsRange: 0 }, rangeAdvantage: { heroEquity: 60 } }, { of: 'hand', pct: 0 }],
  ['a hand that the solve lacks', { rangeAdvantage: { heroEquity: 60 } }, { of: 'range', pct: 60 }],
  ['nothing known', {}, null],
])('the equity of %s', (_name, solver, equity) => expect(knownEquity({ solver })).toEqual(equity));

test('equity and edge in words; the edge comes under two names', () => {
  // 55, 45 and 35 are themselves the lower bounds of their verdicts, so each must still get the
  // better wording. 0 lands in the last entry, which has no lower bound.
  expect([72, 55, 45, 35, 0].map(pct => equityView({ of: 'hand', pct }).verdict)).toEqual([
    'This hand is ahead',
    'Slight edge with this hand',
    'Coin flip',
    'This hand is behind',
    'This hand is well behind',
  ]);
  // slice(7) cuts off the leading "Range: ". Exactly 10 is still a slight edge and exactly -3
  // still balanced, while 10.1 and -10.1 pass into the outer verdicts.
  expect([10.1, 10, -3, -10, -10.1].map(edge => rangeEdgeView(edge).text.slice(7))).toEqual([
    'Hero favored overall',
    'Slight hero edge',
    'Balanced',
    'Slight villain edge',
    'Villain favored overall',
  ]);
  // delta wins where both names are given. Hero equity alone gives no edge, since the villain's is
  // unknown, and a bare 0.3 is dropped because only an object is read.
  expect([{ delta: 4, equityDelta: 9 }, { equityDelta: 9 }, { heroEquity: 60 }, 0.3, null].map(rangeEdgeOf)).toEqual([
    4,
    9,
    null,
    null,
    null,
  ]);
});

const category = (
  madeTier: string,
  percentOfRange: number,
  pairSubtype?: string,
  displayName?: string,
): DecisionCategory => ({
  archetype: { madeTier, pairSubtype, displayName },
  percentOfRange,
});

test('the share to defend is laid over the range, strongest hands first', () => {
  // Quads at 0.4 fall under the least share of 0.5 and vanish, so the classes add up to 99.8.
  // "WeakPair" has no words of its own and is named by its tier, "Pair".
  const classes = strengthClasses([
    category('HighCard', 15),
    category('Pair', 10, 'WeakPair'),
    category('Pair', 25, 'TopPair'),
    category('Trips', 20),
    category('StraightFlush', 29.8),
    category('Quads', 0.4),
  ]);
  expect(classes.map(({ name }) => name)).toEqual(['StraightFlush', 'Set/Trips', 'Top Pair', 'Pair', 'Air']);
  // A share of 0.6 ends at 60. The first two classes reach 49.8 and Top Pair runs on to 74.8, so
  // it is cut into 10.2 to defend and 14.8 to fold.
  const segments = defenceSegments(classes, 0.6);
  expect(segments.map(({ strength, zone, percent }) => `${strength.name} ${zone} ${percent.toFixed(1)}`)).toEqual([
    'StraightFlush defend 29.8',
    'Set/Trips defend 20.0',
    'Top Pair defend 10.2',
    'Top Pair fold 14.8',
    'Pair fold 10.0',
    'Air fold 15.0',
  ]);
  // Widths come from square roots divided by their own sum, so they fill the bar although the
  // shares stop at 99.8.
  expect(sumOf(segments, ({ widthPct }) => widthPct)).toBeCloseTo(100);
  expect(defenceSegments(classes, 0.498).filter(({ isSplit }) => isSplit)).toEqual([]); // a class that ends there is whole

  // The fold frequency is in percent. No handFeatures are given, so the class is found through the
  // archetype.
  const hero = (pairSubtype: string, fold: number) =>
    heroDefence(segments, {
      heroHand: 'KdAh',
      archetype: { madeTier: 'Pair', pairSubtype },
      topActions: [{ action: 'Call' }, { action: 'Fold', frequency: fold }],
    }).text;
  // Top Pair has a defend part and a fold part. The first match decides, and the defend part comes
  // first.
  expect(hero('TopPair', 10)).toBe(': In defend zone — should continue'); // its class is split
  expect(hero('TopPair', 62.5)).toContain('prefers to fold (63%)');
  // Pair lies wholly in the fold zone, so a hand that rarely folds is told of the conflict, and
  // one that folds 90% is told that both agree.
  expect(hero('WeakPair', 10)).toContain('is in the fold zone');
  expect(hero('WeakPair', 90)).toBe(': In fold zone — can fold');
});

test('on the river draws no longer tell hands apart', () => {
  // Two kinds of one class, weighted 30 to 10. Cutting the draw from the second name makes both
  // "Top pair".
  const [strength] = strengthClasses([
    { ...category('Pair', 30, 'TopPair', 'Top pair'), strategyActions: [{ actionType: 'call', frequency: 100 }] },
    {
      ...category('Pair', 10, 'TopPair', 'Top pair + flush draw'),
      strategyActions: [
        { actionType: 'fold', frequency: 60 },
        { actionType: 'call', frequency: 40 },
      ],
    },
  ]);
  expect(shownSubClasses(strength!, 'TURN')).toHaveLength(2);
  // Call is (100 × 30 + 40 × 10) / 40 = 85 and fold is 60 × 10 / 40 = 15.
  expect(shownSubClasses(strength!, 'RIVER')).toEqual([
    {
      displayName: 'Top pair',
      percentOfRange: 40,
      strategyActions: [
        { actionType: 'call', frequency: 85 },
        { actionType: 'fold', frequency: 15 },
      ],
    },
  ]);
});

test('what blockers are good for', () => {
  const lineOf = ({ line }: ReturnType<typeof bettingVerdict>) => line.map(({ text }) => text).join('');
  const catching = { solverTags: ['[ACTION:CALL:BLUFF_CATCH]'] };
  const folding = { solverTags: ['[ACTION:FOLD:100%]'] };
  const calling = (valueBlockedPct: number, bluffsUnblockedPct: number, snapshot: DecisionSnapshot = {}) =>
    lineOf(callingVerdict({ valueBlockedPct, bluffsUnblockedPct }, snapshot));
  // A fold tag takes the bluff-catcher praise away from the same 10 and 70, and so does one point
  // fewer of unblocked bluffs. The 41% is 100 less the 59 that remain.
  expect([
    calling(10, 70),
    calling(10, 70, catching),
    calling(10, 70, folding),
    calling(10, 69),
    calling(9, 59),
    calling(9, 60),
  ]).toEqual([
    'Excellent bluff-catcher — blocks 10% of value, bluffs remain',
    'Excellent bluff-catcher — blocks 10% of value, bluffs remain',
    "Blocks 10% of villain's value range",
    "Blocks 10% of villain's value range",
    'Blocking 41% of bluffs — calling less attractive',
    'Minor blocker effects for this call',
  ]);
  const verdicts = [
    'Unblocks calling hands — good for value, poor for bluffing',
    'Neutral card removal — neither helps nor hurts significantly',
    'Blocks calling hands — good for bluffing, poor for value',
  ];
  const shares = [7.9, 8, 15];
  expect(shares.map(valueBlockedPct => lineOf(bettingVerdict({ valueBlockedPct })))).toEqual(verdicts);
  // valueBlockedPct is held at 20, so verdicts that still change can only follow callsBlockedPct.
  const known = shares.map(callsBlockedPct => bettingVerdict({ valueBlockedPct: 20, callsBlockedPct }));
  expect(known.map(lineOf)).toEqual(verdicts); // who is known to call counts, not who holds value
  expect(blockedClassName({ name: 'Pair w/ FD', archetype: { drawFlags: ['FLUSH_DRAW', 'GUTSHOT'] } })).toBe(
    'Pair with FD + FD+GS',
  );

  const archetype = { madeTier: 'Pair', pairSubtype: 'TopPair' };
  // Percentages come as text or as numbers. Both entries share an archetype and must merge into
  // one, with 2 + 1 combos and 16.67 + 8.33 percent.
  const topBlocked = [
    { archetype, combosBlocked: 2, percentage: '16.67' },
    { archetype, combosBlocked: 1, percentage: 8.33 },
  ];
  expect(keyBlocks(topBlocked)).toMatchObject([{ label: 'Top Pair', combos: 3, percentage: 25 }]);
  const trips = [{ archetype: { madeTier: 'Trips' } }];
  const on = (wetness: string) => ({ solver: { boardAnalysis: { wetness } } });
  expect(blockerAdvice({ valueBlockedPct: 25, topBlocked: trips }, {})).toMatch(/^Blocking sets on this board -/);
  // The same blockers earn the advice on a wet board, but not with a fold tag added and not on a
  // dry board.
  const bluffCatcher = { valueBlockedPct: 12, bluffsUnblockedPct: 90, topBlocked };
  expect(blockerAdvice(bluffCatcher, on('Wet'))).toMatch(/excellent bluff-catching spot$/);
  expect(blockerAdvice(bluffCatcher, { ...on('Wet'), ...folding })).toBeNull();
  expect(blockerAdvice(bluffCatcher, on('Dry'))).toBeNull();
});

test.each([
  [10, 'Very Wet'],
  [-10, 'Wet'],
])('who answers a bet is not told to make one, with an edge of %i on a board that is %s', (edge, wetness) => {
  const solver = { rangeAdvantage: { equityDelta: edge }, boardAnalysis: { wetness } };
  // The street must not be the river, where the board insight is left out and the last expectation
  // would find nothing.
  const told = (isFacingBet: boolean) =>
    situationInsights(solver, { street: 'FLOP', snapshotInput: { potOdds: { isFacingBet } } }).map(one => one.detail);
  expect(told(true).join()).not.toMatch(/you can bet|- bet |check/i);
  expect(told(false).join()).toMatch(/bet for protection or check/);
});

// 20 and 10 reach the needed 30 exactly, one of them given as freq, while 29 falls short. The
// raise of 40 would be enough, but whoever faces a bet is not told to bet.
test.each<[string, actions: DecisionAction[], isFacingBet: boolean, told: RegExp]>([
  [
    'bets with much of the range',
    [
      { action: 'Bet 3.3', frequency: 20 },
      { action: 'All-in', freq: 10 },
    ],
    false,
    /^You can bet/,
  ],
  [
    'mostly checks',
    [
      { action: 'Check', frequency: 71 },
      { action: 'Bet 3.3', frequency: 29 },
    ],
    false,
    /^All your/,
  ],
  ['raises a bet', [{ action: 'Raise 12', frequency: 40 }], true, /^All your/],
])('a range advantage where the solver %s', (_name, actionFrequencies, isFacingBet, told) => {
  const solver = { rangeAdvantage: { delta: 10 }, optimalStrategy: { actionFrequencies } };
  const [insight] = situationInsights(solver, { snapshotInput: { potOdds: { isFacingBet } } });
  expect(insight).toMatchObject({ title: 'Range Advantage', metric: '+10%', detail: expect.stringMatching(told) });
});

test('what matters in a spot, from a decision or from a drill', () => {
  const solver = { rangeAdvantage: { equityDelta: -10 }, boardAnalysis: { wetness: 'Semi-Wet' } };
  const metricsOf = (snapshot: Parameters<typeof situationInsights>[1]) =>
    situationInsights(solver, snapshot).map(({ metric }) => metric);
  // "Semi-Wet" counts as neither wet nor dry, so only the range and the stack speak: 3 / 2 is 1.5.
  expect(metricsOf({ snapshotInput: { stack_bb: 3, pot_bb: 2 } })).toEqual(['-10%', '1.5 SPR']);
  const wet = { boardAnalysis: { wetness: 'Wet' } };
  expect(['TURN', 'RIVER'].map(street => situationInsights(wet, { street }).length)).toEqual([1, 0]);
  // The drill's own 4 and 2 go before the snapshot's 3 and 2. Their ratio of 2 is no longer low,
  // so the stack insight disappears.
  expect(metricsOf({ heroStackBB: 4, potBB: 2, snapshotInput: { stack_bb: 3, pot_bb: 2 } })).toEqual(['-10%']);
  // "unpaired" contains "paired" but must not match it, and stays as written. Duplicates are
  // dropped before case is levelled, so "Paired" counts as a third tag and "wet" is cut off as the
  // fourth.
  expect(textureHints(['unpaired', 'paired', 'Paired', 'wet']).map(({ text }) => text)).toEqual([
    'unpaired',
    'Trips/boats possible',
    'Trips/boats possible',
  ]);
});
