/*
 * Pins down the plain functions that turn decision data into the words and numbers of the panel,
 * from action labels to the notes for decisions without figures. Nothing is rendered: small
 * literal objects go in, and the returned text or object is compared. Many cases sit close to a
 * cut-off or a fallback, so the tables also record where wording changes. `category` builds the
 * range parts that the range tests share.
 */
import { describe, expect, test } from 'vitest';
import type { DecisionCategory, DecisionSnapshot } from '../../study/decisionSnapshot';
import type { HandAnalysisRecord } from '../replay';
import { equityOf, insightEnding, withoutFigures } from './decisionPanel.view';
import { exploitTitle } from './outlook/exploit.view';
import { averageChangeText, hasChoices, outlookSentence } from './outlook/runout.view';
import { parseActionLabel, splitActionLabel } from './play/actionLabels';
import { optimalPlay } from './play/optimalPlay.view';
import { cellTitle, heroClassOf, matchBadge, rangeFamilies, shareItems, shortStackNote } from './preflop/ranges.view';
import { compositionRows, strategyActionLabel } from './ranges/composition.view';
import { rangePlays } from './ranges/rangePlays.view';
import { actionPhrase, formatLine, poolPreview, pressureView, stripArticle } from './sections/pool.view';
import { verdictOf } from './sections/verdict.view';

// Columns are the label, the verb in a headline, the verb in a sentence and the size. The codes
// 'b' and 'x' become words in both, whereas 'r' is spelled out only in the headline. A check-raise
// counts as a raise, and 'call 4 / 10' keeps just the first number. 'All In' and 'All-in' each
// keep their own space or hyphen.
test.each([
  ['b 2.5', 'Bet', 'bet', '2.5'],
  ['x', 'Check', 'check', ''],
  ['r', 'Raise', 'r', ''],
  ['check-raise 12', 'Raise', 'raise', '12'],
  ['call 4 / 10', 'Call', 'call', '4'],
  ['All In', 'All In', 'all in', ''],
  ['All-in 100', 'All-In', 'all-in', '100'],
  ['Jam', 'Jam', 'jam', ''],
])('the action "%s" is "%s" in a headline and "%s" in a sentence', (label, shown, told, sizing) => {
  expect([splitActionLabel(label), parseActionLabel(label)]).toEqual([
    { verb: shown, sizing },
    { verb: told, sizing },
  ]);
});

// The order of the mix doesn't matter: Check stands first with 40, yet Bet wins with 59.6, which
// is rounded to 60.
test('the best play is what is done most, with its size and what the hero did', () => {
  const mix = [
    { action: 'Check', frequency: 40 },
    { action: 'Bet 3.5', frequency: 59.6, sizing: { bb: 3.5 } },
  ];
  const play = { verb: 'Bet', sizeBb: 3.5, frequencyPct: 60 };
  const mistake = null;
  expect(optimalPlay({ mix, heroAction: 'Bet 3.5', mistake })).toEqual({ ...play, isMatched: true });
  expect(optimalPlay({ mix, heroAction: 'Check', mistake })).toEqual({ ...play, isMatched: false });
  // Sharing the verb is not enough: a bet of 12.4 that was marked as a mistake is no match for the
  // bet of 3.5.
  expect(optimalPlay({ mix, heroAction: 'Bet 12.4', mistake: { severity: 'Mistake' } })?.isMatched).toBe(false);
  // With an empty mix the play comes from `action` and `freq` alone, and it is reported as
  // unmatched even though the hero folded too.
  expect(optimalPlay({ action: 'Fold', freq: 100, mix: [], heroAction: 'Fold', mistake })?.isMatched).toBe(false);
  // Without a `sizing` the size is read from the label, so 'Bet 5' gives 5, and a missing
  // frequency counts as 0.
  expect(optimalPlay({ mix: [{ action: 'Bet 5' }], mistake })).toMatchObject({ sizeBb: 5, frequencyPct: 0 });
  expect(optimalPlay({ mix: [], mistake })).toBeNull();
});

test('the verdict is left out where it was read from a single other hand', () => {
  // Holds the one action still and varies what is known about its source. The frequency goes in as
  // the fraction 0.62 and comes out as 62.
  const verdict = (strategy: object) =>
    verdictOf({ solver: { comboStrategy: { topActions: [{ action: 'Bet 3', frequency: 0.62 }], ...strategy } } }, null)
      ?.percent;
  // Low confidence hides the verdict unless more than one candidate hand backs it: no count hides
  // it, 2 brings it back. The count may also sit inside `equityWindow`, where 1 hides it again.
  expect(verdict({ confidence: 'high' })).toBe(62);
  expect(verdict({ confidence: 'low' })).toBeUndefined();
  expect(verdict({ confidence: 'low', candidateCount: 2 })).toBe(62);
  expect(verdict({ confidence: 'low', equityWindow: { candidateCount: 1 } })).toBeUndefined();
  // The equity fallback hides the verdict by itself, with no confidence given.
  expect(verdict({ equityWindow: { equityFallbackUsed: true } })).toBeUndefined();
});

/**
 * The trailing arguments are pairs of action and frequency. Left out, they give a part of the
 * range without a strategy.
 */
const category = (
  archetype: DecisionCategory['archetype'],
  percentOfRange: number,
  ...actions: [string, number][]
) => ({
  archetype,
  percentOfRange,
  strategyActions: actions.map(([action, frequency]) => ({ action, frequency })),
  combos: [],
});

describe('ranges', () => {
  test('stand side by side, the strongest hands first under any name', () => {
    const made = (madeTier: string, pairSubtype?: string) => ({ madeTier, pairSubtype });
    // Deliberately out of order, and with Top Pair twice. The two parts must merge into one row of
    // 12 + 20 = 32.
    const hero = [
      category(made('HighCard'), 30),
      category(made('Pair', 'WeakPair'), 5),
      category(made('Pair', 'TopPair'), 12, ['Check', 90]),
      category(made('Pair', 'TopPair'), 20, ['Bet 3.3', 80]),
      category(made('Pair', 'OverPair'), 6),
      category(made('Quads'), 1),
    ];
    // Rows go by strength and not by share, so Quads with 1 percent stand above Top Pair with 32.
    // A hand that only one side holds gets 0 on the other, and the villain's Straight at 0.4
    // percent gets no row.
    const rows = compositionRows(hero, [category(made('Flush'), 15), category(made('Straight'), 0.4)], 8);
    expect(rows.map(({ name, heroPct, villainPct }) => [name, heroPct, villainPct])).toEqual([
      ['Quads', 1, 0],
      ['Flush', 0, 15],
      ['Top Pair', 32, 0],
      ['Over Pair', 6, 0],
      ['Weak Pair', 5, 0],
      ['High Card', 30, 0],
    ]);
    // The merged row leads with the bet of the 20 percent part, not with the check of the 12
    // percent part, although the check has the higher frequency.
    expect(rows[2]!.heroStrategy[0]!.action).toBe('Bet 3.3');
    // The last argument limits the number of rows. The largest shares stay, 32 and 30, and are
    // still listed by strength.
    expect(compositionRows(hero, [], 2).map(({ name }) => name)).toEqual(['Top Pair', 'High Card']);
  });

  test('a size is a size without "bb", and a name that has one gets no second', () => {
    const sizing = { bb: 4 };
    expect(strategyActionLabel({ action: 'Bet 4', sizing, isAggressive: true })).toBe('Bet 4');
    // A bare name gets the size with one decimal and its unit, so 4 becomes '4.0BB'. A null sizing
    // adds nothing.
    expect(strategyActionLabel({ action: 'Bet', sizing, isAggressive: true })).toBe('Bet 4.0BB');
    expect(strategyActionLabel({ action: 'Check', sizing: null })).toBe('Check');
  });

  // The wording weakens as the leading action gets rarer: 92 is 'always', 75 is 'mostly', and 28
  // against 25 is only 'prefers'. An even 50 to 50 names both actions. A lone bet at 65 yields no
  // entry at all, which the null stands for.
  test.each<[[string, number][], string | null]>([
    [[['Bet 3.3', 92]], 'always bets 92%'],
    [[['Check', 75]], 'mostly checks 75%'],
    [
      [
        ['Bet 3bb', 50],
        ['Check', 50],
      ],
      'bet/check 50%',
    ],
    [
      [
        ['Check', 28],
        ['Bet 2.5bb', 25],
      ],
      'prefers checking 28%',
    ],
    [[['Bet 2', 65]], null],
  ])('a part of the range that plays %j', (actions, expected) => {
    // `rangePlays` may return an empty list, which leaves `play` undefined; hence the null in the
    // comparison and the condition before the text is checked.
    const [play] = rangePlays([category({ displayName: 'Top Pair w/ Flush Draw' }, 10, ...actions)]);
    expect(play ? `${play.action} ${play.freq}` : null).toBe(expected);
    if (play) expect(play.text).toBe('Top Pair + Flush Draw');
  });
});

// Each row adds up to 46 cards. In the second, 24 of 46 is 52 percent, just over half. In the
// third, 19 + 14 = 33 cards move the equity, about 72 percent, while in the fourth 30 of 46 leave
// it nearly alone. The last row has 31 moving cards, about 67 percent, and falls to the general
// sentence with its counts.
test.each([
  [30, 10, 6, 'Most cards improve your hand. Favorable to see another card.'],
  [10, 12, 24, 'Over half the deck hurts your equity. Protect your hand or proceed carefully.'],
  [19, 13, 14, 'High-variance spot — many cards swing equity significantly.'],
  [8, 30, 8, "Stable runout — most cards don't change much."],
  [15, 15, 16, 'Mixed runout with 15 improving and 16 hurting cards.'],
])('%i cards that improve, %i neutral, %i that hurt', (gains, neutral, losses, sentence) => {
  expect(outlookSentence({ gains, neutral, losses }, true)).toBe(sentence);
});

// Advice needs both a bet among the actions and enough equity. At 45 percent, Check or Bet
// qualifies but Call or Fold does not; at 4 percent even Check or Bet fails.
test.each([
  ['can bet', 45, ['Check', 'Bet 3.3bb'], true],
  ['answers an all-in', 45, ['Call', 'Fold'], false],
  ['is lost', 4, ['Check', 'Bet 3.3bb'], false],
])('a hand that %s', (_name, equity, actions, isAdvised) => {
  const solver = { optimalStrategy: { actionFrequencies: actions.map(action => ({ action })) } };
  expect(hasChoices(equity, solver)).toBe(isAdvised);
});

test('changes and opponents in words', () => {
  // Small changes keep one decimal and larger ones are whole: 0.4 stays '+0.4' while 2.6 becomes
  // '+3'. What would round to nothing, like 0.04, gets '±0' instead of a signed zero.
  expect([0.04, 0.4, -0.6, 2.6, -2.4].map(averageChangeText)).toEqual(['±0', '+0.4', '-0.6', '+3', '-2']);
  const titles = ['Loose-Aggressive', 'Tight', 'Calling Station'].map(versus => exploitTitle(versus).title);
  expect(titles).toEqual(['vs Aggressive', 'vs Passive', 'vs Calling Station']);
});

test('charts before the flop in words', () => {
  // Ranks must be single capital letters or digits, so 'kd9d' and '10d9d' give null. The higher
  // rank comes first whatever the order of the cards, as in '9cQh' to 'Q9o', and a pair has no
  // suffix.
  expect(['Kd9d', 'kd9d', '10d9d', 'AhKd', '9cQh', '5c5d'].map(heroClassOf)).toEqual([
    'K9s',
    null,
    null,
    'AKo',
    'Q9o',
    '55',
  ]);
  // The decision is one against a 3-bet, which is why the raise share below is named '4-bet'.
  const row = { key: '', mode: 'decision', position: 'CO', decision: '3bet' } as const;
  // A share above zero that would round to 0 reads '<1%', so 0.3 doesn't vanish, while 91.7
  // becomes 92.
  expect(
    shareItems({ ...row, shares: { raise: 8, call: 0.3, fold: 91.7 } }).map(({ name, share }) => name + share),
  ).toEqual(['4-bet8%', 'Call<1%', 'Fold92%']);
  // The percentages are parts of the hand's weight and not of 1: 0.375 / 0.5 is 75 percent and
  // 0.125 / 0.5 is 25.
  expect(cellTitle('AKs', { weight: 0.5, raise: 0.375, call: 0.125 })).toBe('AKs: raise 75%, call 25%');
  // The second code carries its own detail after the colon, and it must reach the text even when a
  // plainer code stands before it.
  expect(shortStackNote(['shortstack_uncovered', 'shortstack_pivot:from=A->B'])!.detail).toContain('from A to B');
  expect([matchBadge(false), matchBadge(true, 'partial')].map(({ mark, text }) => mark + text)).toEqual([
    '✕No Match',
    'partial',
  ]);
  // Fractions are of the total, here 16: 12 / 16 = 0.75 and 4 / 16 = 0.25. A family with 0 is
  // dropped.
  expect(rangeFamilies({ broadway: 4, pairs: 12, SCs: 0 }).map(({ key, fraction }) => [key, fraction])).toEqual([
    ['pairs', 0.75],
    ['broadway', 0.25],
  ]);
});

test('the pool in words', () => {
  // 'small' after an action turns into a share of the pot, a lone word is just capitalised, and an
  // empty string still gives a usable 'bet'.
  expect(['continue bet small', 'big', ''].map(actionPhrase)).toEqual(['Continue bet ⅓ pot', 'Big', 'bet']);
  // A line needs at least two steps to be worth telling; the single 'b' gives an empty string.
  expect([stripArticle('the turn pairs the board'), formatLine('x>xr'), formatLine('b')]).toEqual([
    'Turn pairs the board',
    'check › check-raise',
    '',
  ]);
  const slice = (foldPct: number, dim: string, conf: string) => ({ foldPct, dim, cut: `a ${dim} flop`, conf });
  const onThisBoard = [slice(41, 'board', 'low'), slice(47, 'suit', 'med'), slice(52, 'archetype', 'unknown')];
  // The range runs from the lowest to the highest fold rate, 41 to 52, with the bar at 47. Only
  // two of the three cuts are named, and the confidence is the best one among low, med and
  // unknown.
  expect(pressureView({ onThisBoard })).toEqual({
    barPct: 47,
    range: '41–52%',
    cuts: ['Board flop', 'Suit flop'],
    confidence: 'Med',
  });
  expect(pressureView({ onThisBoard: [] })).toBeNull();
  expect(poolPreview({ pressure: { stance: 'overfolds', action: 'c-bet small' } }, null)).toBe(
    'Over-folds your C-bet ⅓ pot',
  );
  expect(poolPreview({ checkRaise: { stance: 'sticky' } }, null)).toBe('Check-raise — calls too wide');
});

describe('a decision without figures says why', () => {
  // Both hands are flagged to be skipped, but one brings a written reason from the study and the
  // other only a code that has to be looked up.
  const straddled = { studyUnsupported: { reason: 'There was a straddle.' }, meta: { shouldSkipSolver: true } };
  const limped = { meta: { shouldSkipSolver: true, solverSkipReason: 'limped_pot' } };
  // Columns are the name, the analysis, the snapshot, the exact title and a piece of the text. The
  // rows follow the order of precedence: a skipped hand beats the hint to navigate, a reason from
  // the study beats the general text, and a known skip code beats the sentence about leaving the
  // solve. An empty `studyUnsupported` object still counts as unsupported, which gives the coach
  // notes line. Before the flop it also replaces the hint to navigate.
  test.each<[string, HandAnalysisRecord, DecisionSnapshot | null, string, string]>([
    ['no decision', {}, null, 'Navigate to a decision point', 'Use the timeline to select'],
    ['a limped pot', limped, null, 'Solver data unavailable', 'Limped pots do not'],
    ['a straddle', straddled, { street: 'FLOP' }, 'No solver data available', 'There was a straddle.'],
    [
      'coach notes',
      { studyUnsupported: {} },
      { street: 'FLOP' },
      'No solver data available',
      'Coach notes only for this hand.',
    ],
    ['a line of his own', {}, { street: 'TURN', ungraded: true }, 'Not graded', 'This hand left the solve'],
    ['a limped pot of his own', limped, { street: 'TURN', ungraded: true }, 'Not graded', 'Limped pots do not'],
    [
      'before the flop of a straddle',
      { studyUnsupported: { reason: 'There was a straddle.' } },
      { street: 'PREFLOP' },
      'No solver data available',
      'There was a straddle.',
    ],
    ['before the flop', {}, { street: 'PREFLOP' }, 'Navigate through decision points', 'Use the timeline below'],
    [
      'nothing known',
      {},
      { street: 'FLOP' },
      'Solver data unavailable',
      "This spot doesn't have solver analysis. This",
    ],
  ])('%s', (_name, analysis, snapshot, title, text) => {
    expect(withoutFigures(analysis, snapshot)).toMatchObject({ title, text: expect.stringContaining(text) });
  });

  test('ranges are enough before the flop, a solve anywhere', () => {
    // One position is enough, even with an empty chart, because only the keys are counted.
    expect(withoutFigures({ playerRanges: { CO: {} } }, { street: 'PREFLOP' })).toBeNull();
    // A reference to a solve outweighs the skip flags of the hand.
    expect(withoutFigures(limped, { street: 'FLOP', solverRef: {} })).toBeNull();
  });

  test('below the coach stands a note or an approximation, never both', () => {
    const multiWay = { meta: { isMultiWay: true, maxActivePlayers: 3 } };
    // As JSON, a note, an approximation and null can all be checked by one string comparison.
    const ending = (analysis: HandAnalysisRecord, snapshot: DecisionSnapshot = {}) =>
      JSON.stringify(insightEnding(analysis, snapshot));
    expect(ending(multiWay)).toContain('3-player pot');
    expect(ending(multiWay, { solverRef: {} })).toBe('null');
    expect(ending(limped)).toContain('Limped pot: Solver data unavailable');
    // The quote that closes the expected text proves that no full stop follows. The limped code is
    // passed over here because the study itself is unsupported.
    expect(ending({ ...limped, studyUnsupported: {} })).toContain('Coach notes only for this hand"');
    expect(ending({})).toContain('This spot doesn\'t have solver analysis available"');
  });
});

test('a range that beats everything is no equity', () => {
  const equity = (rangeAdvantage: object) =>
    equityOf({ solver: { rangeAdvantage: { heroEquity: 55, ...rangeAdvantage } } });
  expect(equity({})).toMatchObject({ equity: { of: 'range', pct: 55 } });
  // An `equityVsRange` of 100 discards the whole result, even though `heroEquity` still holds a
  // believable 55.
  expect(equity({ equityVsRange: 100 })).toBeNull();
});
