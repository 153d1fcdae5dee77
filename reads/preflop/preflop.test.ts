/*
 * Checks the path from a hand written in shorthand to the range rows shown for its players. The
 * hand is read into a record, a line is derived after a chosen entry of its script, the line
 * becomes rows with chart requests, and each row is resolved with an answer. Some tests take the
 * answer from the real chart lookup, others hand in a made-up one to reach the fallbacks. Rows
 * built without a replay are covered, too.
 */
import { describe, expect, test } from 'vitest';
import { type ChartDecision, chartDecision } from '../../study/preflop/chartDecision';
import { readShortHand, type ShortHand } from '../../testing/shortHand';
import { derivePreflopLine } from './preflopLine';
import { chartRequestBase, type PlayerRanges, preflopRows, resolveRow } from './rangeRows';

const BASE: ShortHand = { hero: 'BB', cards: 'KhJd', board: 'Js7d2c', preflop: '', flop: '' };

/** What is told at each step of a hand: whose turn it is, and who is in with which hands. */
function walk(hand: ShortHand): string[] {
  const record = readShortHand({ ...BASE, ...hand });
  // The line is derived anew for each entry, so a step shows the state after that entry together
  // with the next turn that matters.
  const steps = record.actionScript.map((_, index) => {
    const { acting, held } = derivePreflopLine(record, index)!;
    const lines = held.map(({ seat, decision, action }) => `${seat} ${decision} ${action}`);
    const turn = acting && `${acting.seat} ${acting.decision}${acting.versus ? ` vs ${acting.versus}` : ''}?`;
    // Someone whose turn has no chart leaves acting null, and the filter drops it. With nobody
    // held either, the step is an empty text, as in the limped pot.
    return [turn, ...lines].filter(Boolean).join(', ');
  });
  // Entries that change nothing, such as play after the flop, repeat the text before them. Only
  // neighbours are compared, so a state that came back later would still be listed.
  return steps.filter((text, i) => text !== steps[i - 1]);
}

describe('the play before the flop', () => {
  // Held players come in the order of their player index, not of their actions, which is why the
  // BB stands before the CO who opened. A limp doesn't count as a raise, so the BTN behind a
  // limper still has an rfi decision. A caller facing a 3-bet is neither opener nor 3-bettor: he
  // has no turn in the charts, but his old call stays listed until he calls again.
  test.each<[string, ShortHand, string[]]>([
    [
      'who only folds has no turn',
      { ...BASE, preflop: 'BTN r2.5, BB c', flop: 'BB x, BTN b3, BB f' },
      ['BTN rfi?', 'BB open vs BTN?, BTN rfi raise', 'BB open call, BTN rfi raise'],
    ],
    [
      'a 4-bet pot',
      { ...BASE, preflop: 'CO r2.5, BB r11, CO r24, BB c', flop: 'BB x, CO x' },
      [
        'CO rfi?',
        'BB open vs CO?, CO rfi raise',
        'CO 3bet vs BB?, BB open raise',
        'BB 4bet vs CO?, CO 3bet raise',
        'BB 4bet call, CO 3bet raise',
      ],
    ],
    [
      'a limper has no chart, also when he calls later',
      { ...BASE, preflop: 'UTG c, BTN r5, BB f, UTG c', flop: 'UTG x, BTN x' },
      ['', 'BTN rfi?', 'BB open vs BTN?, BTN rfi raise', 'BTN rfi raise'],
    ],
    ['a limped pot', { ...BASE, preflop: 'SB c, BB x', flop: 'SB x, BB x' }, ['']],
    [
      'a caller who calls again leaves the charts, a hero who folds had his turn',
      { ...BASE, hero: 'SB', preflop: 'UTG r2.5, BTN c, SB f, BB r12, UTG c, BTN c', flop: 'BB x, UTG x, BTN x' },
      [
        'UTG rfi?',
        'BTN open vs UTG?, UTG rfi raise',
        'SB open vs UTG?, UTG rfi raise, BTN open call',
        'BB open vs UTG?, UTG rfi raise, BTN open call',
        'UTG 3bet vs BB?, BB open raise, BTN open call',
        'BB open raise, UTG 3bet call, BTN open call',
        'BB open raise, UTG 3bet call',
      ],
    ],
  ])('%s', (_name, hand, steps) => expect(walk(hand)).toEqual(steps));

  test('an all-in is a jam, and nobody acts in an empty hand', () => {
    const record = readShortHand({ ...BASE, preflop: 'CO r2.5, BB r100, CO c', flop: undefined });
    // An index beyond the script plays the whole hand. The BB's raise becomes "jam" through its
    // all-in flag, and he comes first by player index.
    expect(derivePreflopLine(record, 99)!.held.map(({ action }) => action)).toEqual(['jam', 'call']);
    expect(derivePreflopLine({}, 0)).toBeNull();
  });
});

// A requested stack of 0 still wins over stackBB, because only a missing one falls through, and
// then becomes the default of 100. 37.6 is rounded to 38. A guessed game type replaces both the
// game type and the number of players, so cash with 6 turns into mtt with 8.
test.each([
  [
    { requestedStack: 0, stackBB: 40 },
    { stackBB: 100, gameType: 'cash', players: undefined },
  ],
  [{ requestedStack: 37.6 }, { stackBB: 38, gameType: 'cash', players: undefined }],
  [
    { gameType: 'cash', gameTypeFallback: true, players: 6, stackBB: 20 },
    { stackBB: 20, gameType: 'mtt', players: 8 },
  ],
])('charts are asked for the depth and the table of an entry', (entry, base) => {
  expect(chartRequestBase({ position: 'CO', scenario: 'RFI', ...entry })).toEqual(base);
});

/**
 * The entries say 50bb, and that depth goes into the requests. An answer from a 100bb chart
 * therefore gets a note and counts as approximate.
 */
const RANGES: PlayerRanges = {
  CO: { position: 'CO', scenario: 'RFI', rangeObject: { AA: 1 }, stackBB: 50, players: 6 },
  BB: { position: 'BB', scenario: '3BET_VS_OPEN', versus: 'CO', rangeObject: { KK: 1 }, stackBB: 50, players: 6 },
};
const record = readShortHand({ ...BASE, preflop: 'CO r2.5, BB r11, CO c', flop: 'BB x, CO x' });
/**
 * An answer left out is looked up in the charts, while null stands for a service that had none.
 * Undefined can't get through to resolveRow here, so the loading state is tested by a direct call.
 */
const rowsAt = (actionIndex: number, answers: (ChartDecision | null | undefined)[]) =>
  preflopRows({ playerRanges: RANGES, line: derivePreflopLine(record, actionIndex), heroPos: 'BB' }).map((row, i) =>
    resolveRow(row, answers[i] === undefined ? chartDecision(row.request!) : answers[i], RANGES),
  );

test('a row tells what a player can do, and afterwards the hands with which he went on', () => {
  // Rows come as BB, CO; reversed, the caller is first and the 3-bettor second.
  const [facing, threeBettor] = rowsAt(record.actionScript.length, []).reverse();
  expect(facing).toMatchObject({
    mode: 'held',
    label: 'call vs BB 3-bet',
    priorName: 'open',
    chartNote: '100bb chart',
  });
  expect(threeBettor).toMatchObject({ label: '3-bet vs CO', priorName: 'hands', matchQuality: 'approximate' });
  // One figure is computed from the hands in the row, the other is taken from the chart's shares,
  // so they must agree to within 0.05.
  expect(threeBettor!.rangeSummary!.vpip).toBeCloseTo(threeBettor!.heldShare!, 1);
  expect(threeBettor!.cells!.AA).toEqual({ weight: 1, raise: 1 });
  // After entry 0 the CO has yet to open, so his decision is the only row.
  const [decision] = rowsAt(0, []);
  expect(decision).toMatchObject({ mode: 'decision', label: 'open', priorName: 'hands', chartNote: '100bb chart' });
});

test('a row knows the price of a call', () => {
  const cheap = readShortHand({ ...BASE, preflop: 'BTN r2, BB c', flop: 'BB x, BTN x', anteBb: 1 });
  const isBigBlindNext = (step: number) => derivePreflopLine(cheap, step)!.acting?.seat === 'BB';
  const turn = cheap.actionScript.findIndex((_, step) => isBigBlindNext(step));
  const [row] = preflopRows({ playerRanges: RANGES, line: derivePreflopLine(cheap, turn), heroPos: 'BB' });
  expect(chartDecision(row!.request!)!.hands.K5o).toEqual({ weight: 1, call: 1 });
  // The same request without its price folds K5o, so the call above depends on the price being
  // passed on.
  expect(chartDecision({ ...row!.request!, price: undefined })!.hands.K5o).toEqual({ weight: 1, fold: 1 });
  // One entry later the BB has called. His row must keep the price, or the chart would no longer
  // hold K5o among his calls.
  const after = preflopRows({ playerRanges: RANGES, line: derivePreflopLine(cheap, turn + 1), heroPos: 'BB' });
  const called = after.find(({ action }) => action === 'call')!;
  expect(chartDecision(called.request!)!.hands.K5o).toEqual({ weight: 1, call: 1 });
});

test('without its chart a row says why, or shows the range of the analysis', () => {
  // Empty hands still count as an answer, so the rows go to buildHeldRow. There an uncharted
  // branch is reported before the hands are looked at, and without a branch the empty range gives
  // offChart.
  const answer: ChartDecision = { hands: {}, shares: {}, missing: [], rangePct: 0, stackBB: 100 };
  const branch = { charted: false, action: 'raise', stackBB: 100 } as const;
  expect(rowsAt(99, [{ ...answer, branch }, answer]).map(({ state }) => state)).toEqual(['notCharted', 'offChart']);
  // With no answer at all, each row falls back to the given range of the same seat: KK for the BB,
  // AA for the CO.
  expect(rowsAt(99, [null, null])).toMatchObject([
    { mode: 'static', rangeObject: { KK: 1 } },
    { rangeObject: { AA: 1 } },
  ]);
  const [row] = preflopRows({ playerRanges: RANGES, line: derivePreflopLine(record, 99) });
  expect(resolveRow(row!, null, {}).state).toBe('missingChart');
  expect(resolveRow(row!, undefined, RANGES).state).toBe('loading');
});

test('without a replay the rows are the given ranges, but the hero decides', () => {
  const modes = (heroPos: string, heroDecides?: boolean) =>
    preflopRows({ playerRanges: RANGES, line: null, heroPos, heroDecides }).map(({ mode }) => mode);
  // The seat name is normalized before it is compared, so "Big Blind" finds the BB entry. The CO's
  // first decision stays static unless heroDecides is set.
  expect(modes('Big Blind')).toEqual(['static', 'decision']);
  expect(modes('CO')).toEqual(['static', 'static']);
  expect(modes('CO', true)).toEqual(['decision', 'static']);
});

test('a range for the very spot is shown like a chart, unless a chart says more', () => {
  const shove = {
    position: 'SB',
    scenario: 'SHOVE',
    stackBB: 10,
    matchQuality: 'exact',
    rangeObject: { AA: 1, K2s: 0.5 },
  };
  const answer: ChartDecision = {
    hands: { AA: { weight: 1, raise: 1 } },
    shares: { raise: 1 },
    missing: [],
    rangePct: 1,
    stackBB: 100,
  };
  // The answer is always a 100bb chart. Asked for 10bb, the exact given range is nearer and is
  // shown as a held jam; asked for 100bb, the depths agree and the chart wins, which also clears
  // the entry's own action.
  const rowAt = (stackBB: number) => {
    const playerRanges = { 0: { ...shove, stackBB, action: 'jam' as const } };
    const [row] = preflopRows({ playerRanges, line: null, heroPos: 'SB', heroDecides: true });
    return resolveRow(row!, answer, playerRanges);
  };
  expect(rowAt(10)).toMatchObject({ mode: 'held', label: 'open all-in', cells: { K2s: { weight: 0.5, jam: 0.5 } } });
  expect(rowAt(100)).toMatchObject({ mode: 'decision', label: 'open', shares: { raise: 1 }, action: undefined });
});
