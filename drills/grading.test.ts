/*
 * Checks how answers are graded, worded and priced, and how spots are keyed. Two helpers turn a
 * short text into a spot: one gives frequencies alone, the other adds what each play gives up. The
 * tables then send an answer through gradeSpotAnswer and hand its grade to drillVerdict, and in
 * the second table to lossOfAnswer too, so grade, words and price are tested on the same input.
 */
import { expect, test } from 'vitest';
import { lossOfAnswer } from './answerPrice';
import type { DrillSpot, SpotStreet } from './drillSpot';
import { boardKeyOf } from './grading';
import { drillVerdict, gradeSpotAnswer } from './verdict';

/** "bet 45: 60, check: 40" is the solver's mix. */
function spotWith(mix: string, street: SpotStreet = 'FLOP') {
  // "bet 45: 60" becomes the action "bet 45" with a frequency of 60. The texts must keep to ", "
  // and ": " exactly, since nothing here trims them.
  const topActions = mix.split(', ').map(part => {
    const [action, freq] = part.split(': ') as [string, string];
    return { action, freq: Number(freq) };
  });
  // With 10 chips to the big blind, "bet 45" is 4.5bb. No action has an ev or a loss, so these
  // spots are graded without prices.
  return { _id: 's', street, stackBB: 100, bbSizeChips: 10, comboStrategy: { topActions } };
}

const BETS = 'bet 45: 60, check: 40';
const CHECKS = 'check: 70, bet 45: 30';
const JAMS = 'all-in: 55, check: 25, bet 30: 20';

// Sizes are measured against the solver's. Beside a bet of 45, 55 is 22% away and "close", 65 is
// 44% away and "off", 70 is 56% away and "wrong"; 69 beside 60 is exactly 15% away and still
// "correct". The sizes of a bet count together: with 35 and 25 against a check of 40, betting is
// the main play at 60%. A share of 12% is enough for a raise before the flop, but not for a call
// after it.
test.each<[string, string, SpotStreet, string, number | null, string, string | null, string]>([
  ['the solver`s size', BETS, 'FLOP', 'Bet 45', 4.5, 'correct', 'correct', 'Correct!'],
  [
    'exactly 15% away, at exactly 30%',
    'bet 60: 30, check: 30',
    'FLOP',
    'Bet 69',
    6.9,
    'correct',
    'correct',
    'Correct!',
  ],
  ['a bit off', BETS, 'FLOP', 'Bet 55', 5.5, 'acceptable', 'close', 'Right Idea'],
  ['off', BETS, 'FLOP', 'Bet 65', 6.5, 'incorrect', 'off', 'Check your sizing'],
  ['far off', BETS, 'FLOP', 'Bet 70', 7, 'incorrect', 'wrong', 'Way off on sizing'],
  [
    'a bet in one of three sizes',
    'check: 40, bet 45: 35, bet 30: 25',
    'FLOP',
    'Bet 45',
    4.5,
    'correct',
    'correct',
    'Correct!',
  ],
  ['a check that is mixed in', BETS, 'FLOP', 'Check', null, 'acceptable', null, 'In the Mix'],
  ['a bet where the solver mostly checks', CHECKS, 'TURN', 'Bet 45', 4.5, 'acceptable', null, 'In the Mix'],
  ['near a small size of a solver that mostly jams', JAMS, 'FLOP', 'Bet 35', 3.5, 'acceptable', 'mix', 'In the Mix'],
  ['no size of a solver that mostly jams', JAMS, 'FLOP', 'Bet 200', 20, 'incorrect', 'wrong', 'Way off on sizing'],
  ['the whole stack', JAMS, 'FLOP', 'Bet 1000', 100, 'correct', 'correct', 'Correct!'],
  [
    'a size that is rarely played',
    'bet 45: 50, check: 43, bet 100: 7',
    'FLOP',
    'Bet 105',
    10.5,
    'incorrect',
    'off',
    'Check your sizing',
  ],
  [
    'a raise mixed in before the flop',
    'fold: 88, raise 25: 12',
    'PREFLOP',
    'Raise 25',
    2.5,
    'acceptable',
    null,
    'In the Mix',
  ],
  ['a call at 12% after the flop', 'bet 45: 88, call: 12', 'FLOP', 'Call', null, 'incorrect', null, 'Not Optimal'],
])('%s', (_name, mix, street, text, sizeBB, result, sizingResult, message) => {
  const spot = spotWith(mix, street);
  const grade = gradeSpotAnswer(spot, text, sizeBB);
  // Only these two fields are compared; the grade may carry more.
  expect(grade).toMatchObject({ result, sizingResult });
  expect(drillVerdict(spot, grade)!.message).toBe(message);
});

/** "check: 70 -0, bet 18: 30 -0.1" is the mix with what each play gives up. */
function pricedSpot(mix: string, spot: Partial<DrillSpot>): DrillSpot {
  const topActions = mix.split(', ').map(part => {
    // The minus belongs to the notation and stays outside the group, so "bet 41: 0 -0.3" gives a
    // loss of +0.3. The hyphen of "all-in" does no harm, as the action runs up to the colon.
    const [, action, freq, lossBb] = /^(.+): (\d+) -(.+)$/.exec(part)!;
    // The ev is the loss with its sign turned, so the best play stands at 0 and the others below
    // it.
    return { action: action!, freq: Number(freq), ev: -Number(lossBb), lossBb: Number(lossBb) };
  });
  // The given fields come last and can replace the street or the mix.
  return { _id: 's', street: 'FLOP', comboStrategy: { topActions }, ...spot };
}
/**
 * Sizes between two solved ones are priced along a straight line: 51.05 lies halfway between 4.1
 * and 98, so it costs 0.3 + 0.5 × 4.7 = 2.65.
 */
const MOSTLY_CHECKS = pricedSpot('check: 77 -0, bet 18: 23 -0, bet 41: 0 -0.3, all-in: 0 -5', {
  potBB: 5.5,
  stackBB: 98,
});
const FACING_BET = pricedSpot('call: 80 -0, raise 54: 20 -0, fold: 0 -3, all-in: 0 -7', {
  potBB: 7.3,
  stackBB: 98,
  actionHistory: ['bet 18'],
});
/**
 * The call is made 45% of the time but costs 7.4, and the price outweighs the frequency.
 */
const LOSING_CALL = pricedSpot('fold: 55 -0, call: 45 -7.4, all-in: 0 -18', { potBB: 96, actionHistory: ['bet 412'] });
/**
 * 12.5 lies between the bet of 5, which costs 0.1, and the stack of 14, which costs nothing: 0.1 ×
 * 1.5 / 9 is about 0.02.
 */
const SHORT = pricedSpot('all-in: 60 -0, bet 50: 40 -0.1, check: 0 -4', { potBB: 15, stackBB: 14 });
const BETS_BIG = pricedSpot('bet 55: 70 -0, bet 18: 30 -0, check: 0 -1', { potBB: 5.5, stackBB: 98 });
/** Who only called before the flop has one size there. */
const LEADS = pricedSpot('bet 18: 60 -0, check: 40 -0', { potBB: 5.5, stackBB: 98 });
const SELDOM_LEADS = pricedSpot('check: 88 -0, bet 18: 12 -0', { potBB: 5.5, stackBB: 98 });
const NEVER_LEADS = pricedSpot('check: 100 -0, bet 20: 0 -0.05', { potBB: 6, stackBB: 97 });
/**
 * Bets make up 35% here, but all of that is the big size. The one of 183 costs 0.9, so the
 * frequency of betting doesn't excuse it.
 */
const OVERBETS_SOMETIMES = pricedSpot('check: 65 -0, bet 548: 35 -0, bet 183: 0 -0.9', { potBB: 36.5, stackBB: 82 });
/**
 * The bet of 83 is itself never played, yet its verdict names 31%, which is 16 + 15 + 0 over all
 * sizes.
 */
const BETS_SMALL_OR_BIG = pricedSpot('check: 69 -0, bet 167: 16 -0.05, bet 56: 15 -0, bet 83: 0 -0.05', {
  potBB: 11.1,
});
/**
 * Both plays are bets, so an answer of 41 can only be wrong in its size.
 */
const LOSING_BET = pricedSpot('bet 18: 60 -0, bet 41: 40 -0.6', { potBB: 5.5, stackBB: 98 });
/**
 * There is no lossBb here, so the price of folding has to come from the evs: 0.03 - 0.
 */
const JAM_OR_FOLD: DrillSpot = {
  _id: 's',
  street: 'PREFLOP',
  stackBB: 10,
  potBB: 2.5,
  comboStrategy: {
    topActions: [
      { action: 'all-in', freq: 100, ev: 0.03 },
      { action: 'fold', freq: 0, ev: 0 },
    ],
  },
};

test.each<[string, DrillSpot, string, number | null, string, number]>([
  ['the solver`s size', MOSTLY_CHECKS, 'Bet 18', 1.8, 'Solver plays this 23% of the time', 0],
  ['an all-in where he bets little', MOSTLY_CHECKS, 'Bet 980', 98, 'Solver prefers Check', 5],
  ['a size that he never bets', MOSTLY_CHECKS, 'Bet 41', 4.1, 'Solver prefers Check', 0.3],
  ['half of his size', MOSTLY_CHECKS, 'Bet 9', 0.9, 'Solver plays this 23% of the time', 0],
  ['far more than the pot', MOSTLY_CHECKS, 'Bet 511', 51.05, 'Solver prefers Check', 2.65],
  ['a raise like his', FACING_BET, 'Raise 54', 5.4, 'Solver plays this 20% of the time', 0],
  ['all-in over a bet', FACING_BET, 'Raise 980', 98, 'Solver prefers Call', 7],
  ['a call that is a mistake, though he often makes it', LOSING_CALL, 'Call', null, 'Solver prefers Fold', 7.4],
  ['all of a short stack', SHORT, 'Bet 140', 14, 'Right action, right size', 0],
  ['nearly all of it', SHORT, 'Bet 125', 12.5, "As good as the solver's choice", 0.02],
  ['a size between two, which costs nothing', BETS_BIG, 'Bet 30', 3, "As good as the solver's choice", 0],
  [
    'a bit more than his size, which costs nothing either',
    BETS_BIG,
    'Bet 66',
    6.6,
    "As good as the solver's choice",
    0,
  ],
  ['a size between two of his', BETS_SMALL_OR_BIG, 'Bet 83', 8.3, 'Solver plays this 31% of the time', 0.05],
  ['less than he often bets', OVERBETS_SOMETIMES, 'Bet 183', 18.3, 'Solver prefers Check', 0.9],
  [
    'a bet that he often makes, though it is a mistake',
    LOSING_BET,
    'Bet 41',
    4.1,
    'Right play, but the size needs some work',
    0.6,
  ],
  ['half the pot, where he knows a third', LEADS, 'Bet 28', 2.8, "As good as the solver's choice", 0],
  ['the same where he mostly checks', SELDOM_LEADS, 'Bet 28', 2.8, "As good as the solver's choice", 0],
  ['a third of the pot, which his size is but for a chip', NEVER_LEADS, 'Bet 19.8', 1.98, 'Solver prefers Check', 0.05],
  ['a fold that costs no chip', JAM_OR_FOLD, 'Fold', null, "As good as the solver's choice", 0.03],
])('nothing dear is right, and nothing free is wrong: %s', (_name, spot, text, sizeBB, subtext, lossBb) => {
  const grade = gradeSpotAnswer(spot, text, sizeBB);
  expect(drillVerdict(spot, grade)!.subtext).toBe(subtext);
  // One digit means that a difference below 0.05 passes.
  expect(lossOfAnswer(spot, grade)).toBeCloseTo(lossBb, 1);
});

test('who waits with a strong hand is right, and reads why', () => {
  // By ev the call is 2 behind the raise, and it is never played. Only its loss of 0 and the
  // slow-play mark make it acceptable.
  const topActions = [
    { action: 'raise 54', freq: 100, ev: 13, lossBb: 0 },
    { action: 'call', freq: 0, ev: 11, lossBb: 0, isSlowPlay: true } as const,
    { action: 'fold', freq: 0, ev: 0, lossBb: 13 },
  ];
  const spot: DrillSpot = { _id: 's', street: 'FLOP', potBB: 7.3, comboStrategy: { topActions } };
  expect(gradeSpotAnswer(spot, 'Call', null).result).toBe('acceptable');
  // A bare button text does as well as a grade.
  expect(drillVerdict(spot, 'Call')!.subtext).toContain('A call is no mistake either: strong hands');
  expect(gradeSpotAnswer(spot, 'Fold', null).result).toBe('incorrect');
});

test('the verdict names what the solver prefers, and says when there is none', () => {
  expect(drillVerdict(spotWith(BETS), 'Fold')!.subtext).toBe('Solver prefers Bet 4.5bb');
  // 18 + 12 makes the 30% of the verdict, though the size that was bet has only 12.
  const inSizes = spotWith('check: 70, bet 60: 18, bet 45: 12');
  expect(drillVerdict(inSizes, gradeSpotAnswer(inSizes, 'Bet 45', 4.5))!.subtext).toBe(
    'Solver plays this 30% of the time',
  );
  // A spot without a strategy still gets a verdict, and its answer is neither correct nor
  // acceptable.
  expect(drillVerdict({ _id: 's' }, 'Fold')!.message).toBe('No solver data');
  expect(gradeSpotAnswer({ _id: 's' }, 'Fold', null)).toMatchObject({ isCorrect: false, isAcceptable: false });
});

test('boards are known by their signature, hands before the flop by their cards and seats', () => {
  const seats = { heroCards: 'AhKd', heroPosition: 'BB', villainPosition: 'BTN', concept: 'preflop-3bet-vs-open' };
  expect(boardKeyOf({ _id: '', street: 'PREFLOP', ...seats })).toBe('preflop:AhKd:BB:BTN:preflop-3bet-vs-open');
  // The signature goes before the dealt cards, which would give "Kh7d2c".
  expect(boardKeyOf({ _id: '', street: 'FLOP', board: ['Kh', '7d', '2c'], boardSig: 'Ks7h2d' })).toBe('Ks7h2d');
});
