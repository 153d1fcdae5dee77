import { expect, test } from 'vitest';
import type { SpotStreet } from './drillSpot';
import { boardKeyOf } from './grading';
import { drillVerdict, gradeSpotAnswer } from './verdict';

/** "bet 45: 60, check: 40" is the solver's mix. */
function spotWith(mix: string, street: SpotStreet = 'FLOP') {
  const topActions = mix.split(', ').map(part => {
    const [action, freq] = part.split(': ') as [string, string];
    return { action, freq: Number(freq) };
  });
  return { _id: 's', street, stackBB: 100, bbSizeChips: 10, comboStrategy: { topActions } };
}

const BETS = 'bet 45: 60, check: 40';
const CHECKS = 'check: 70, bet 45: 30';
const JAMS = 'all-in: 55, check: 25, bet 30: 20';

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
  expect(grade).toMatchObject({ result, sizingResult });
  expect(drillVerdict(spot, grade)!.message).toBe(message);
});

test.each<[string, string, number | null, string]>([
  ['a size that costs nothing', 'Bet 30', 3, 'Correct!'],
  ['one between two of them', 'Bet 40', 4, 'Correct!'],
  ['one that costs next to nothing', 'Bet 55', 5.5, 'Correct!'],
  ['one that costs something', 'Bet 75', 7.5, 'Check your sizing'],
  ['one beyond all that the solver knows', 'Bet 120', 12, 'Way off on sizing'],
  ['an all-in, which is no neighbour of theirs', 'Bet 1000', 100, 'Way off on sizing'],
  ['a rare check that is as good', 'Check', null, 'In the Mix'],
])('where the solve can tell little apart: %s', (_name, text, sizeBB, message) => {
  const spot = spotWith('bet 50: 88, check: 5, bet 30: 4, bet 75: 2, all-in: 1');
  const lossesBb = [0, 0, 0, 0.4, 3];
  const topActions = spot.comboStrategy.topActions.map((action, i) => ({ ...action, lossBb: lossesBb[i]! }));
  const priced = { ...spot, potBB: 10, comboStrategy: { topActions } };
  expect(drillVerdict(priced, gradeSpotAnswer(priced, text, sizeBB))!.message).toBe(message);
});

test('a bet where the solver checks is in the mix by its size, too', () => {
  const topActions = [
    { action: 'check', freq: 90, lossBb: 0 },
    { action: 'bet 30', freq: 10, lossBb: 0 },
    { action: 'bet 75', freq: 0, lossBb: 1 },
  ];
  const spot = { ...spotWith(BETS), comboStrategy: { topActions } };
  const told = [3, 7.5].map(sizeBB => drillVerdict(spot, gradeSpotAnswer(spot, `Bet ${sizeBB * 10}`, sizeBB))!.message);
  expect(told).toEqual(['In the Mix', 'Not Optimal']);
});

test('the verdict names what the solver prefers, and says when there is none', () => {
  expect(drillVerdict(spotWith(BETS), 'Fold')!.subtext).toBe('Solver prefers Bet 4.5bb');
  const inSizes = spotWith('check: 70, bet 60: 18, bet 45: 12');
  expect(drillVerdict(inSizes, gradeSpotAnswer(inSizes, 'Bet 45', 4.5))!.subtext).toBe('Solver bets 30% of the time');
  expect(drillVerdict({ _id: 's' }, 'Fold')!.message).toBe('No solver data');
  expect(gradeSpotAnswer({ _id: 's' }, 'Fold', null)).toMatchObject({ isCorrect: false, isAcceptable: false });
});

test('boards are known by their signature, hands before the flop by their cards and seats', () => {
  const seats = { heroCards: 'AhKd', heroPosition: 'BB', villainPosition: 'BTN', concept: 'preflop-3bet-vs-open' };
  expect(boardKeyOf({ _id: '', street: 'PREFLOP', ...seats })).toBe('preflop:AhKd:BB:BTN:preflop-3bet-vs-open');
  expect(boardKeyOf({ _id: '', street: 'FLOP', board: ['Kh', '7d', '2c'], boardSig: 'Ks7h2d' })).toBe('Ks7h2d');
});
