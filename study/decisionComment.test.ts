import { expect, test } from 'vitest';
import { handClassOfCombo } from '../poker/startingHands';
import type { StreetNode } from '../solver/street';
import { readShortHand } from '../testing/shortHand';
import { decisionComment } from './decisionComment';
import { type FlopSpot, flopSpotOf } from './flopSpot';
import { gradeAction } from './grading';
import { heroDecisions } from './heroDecisions';
import { preflopComments } from './readDecision';
import { solverBlockOf } from './solverBlock';

type Decision = {
  cards: string;
  river?: string;
  /** Where the hand ends on the turn. */
  turn?: string;
  menu: string[];
  frequencies: number[];
  evs: number[];
  code: string;
  faced?: string;
};

/** The opponent holds sets, missed draws and top pairs; the hero is in the small blind. Pot 10 big blinds, before any bet. */
function commentOn({ cards, river, turn, menu, frequencies, evs, code, faced }: Decision): string {
  const board = ['Ks', '7d', '2c', '5h', ...(turn ? [] : ['9s'])];
  const hand = readShortHand({
    hero: 'SB',
    cards,
    board: board.join(''),
    preflop: 'BTN r4.5, SB c',
    flop: 'SB x, BTN x',
    turn: turn ?? 'SB x, BTN x',
    ...(river && { river }),
  });
  const decision = heroDecisions(hand).at(-1)!;
  const combo = { combo: cards, frequencies, action_ev: evs, input_weight: 1 };
  const reach = (...combos: string[]) => combos.map(one => ({ combo: one, reach: 1, root_weight: 1 }));
  const node: StreetNode = {
    node_index: 0,
    history: [],
    menu,
    edges: [],
    actor: 'oop',
    board,
    pot: decision.input.potOdds.potBB * 10,
    stack_oop: 955,
    stack_ip: 955,
    combos: { [handClassOfCombo(cards)]: [combo] },
    classes: {},
    aggregate: [],
    range_oop: reach(cards),
    range_ip: reach('7c7h', 'QhJh', 'QcJc', 'KcQd'),
  };
  const grade = gradeAction(node, combo, { code }, 1)!;
  const row = {
    street: 'river',
    heroOrdinal: 0,
    actionIndex: 0,
    graded: true,
    played: decision.action.type,
    playedActionId: code,
  };
  const block = solverBlockOf(node, { oop: 'SB', ip: 'BTN' }, cards);
  return decisionComment({ row, grade, block, input: decision.input, isNearest: false, faced });
}

const FACING_BET = { river: 'SB x, BTN b5, SB f', menu: ['F', 'C', 'A 955'] };

test('a fold at a good price reads its price, and a good fold another lesson', () => {
  const wrong = commentOn({ cards: '8c8d', ...FACING_BET, frequencies: [0, 1, 0], evs: [0, 50, -100], code: 'F' });
  expect(wrong).toMatch(/^With a middle pocket pair you folded to a bet of 5bb\. The solver would call every time\.\n/);
  expect(wrong).toContain('**Math:** Calling 5bb takes 25% equity, and you have 50% against the hands');
  expect(wrong).toContain(
    '\n\n---\n\n> **Takeaway:** The price asked for 25% and you had 50%. The fold gave up 5bb, 33.3% of the pot.',
  );

  const right = commentOn({ cards: '3c4d', ...FACING_BET, frequencies: [1, 0, 0], evs: [0, -50, -300], code: 'F' });
  expect(right).toContain('you have only 0% against');
  expect(right).toMatch(/Takeaway:\*\* A clear one: a fold wins 5bb more than a call, the next best\.$/);
});

test.each([
  [[0.54, 0.46, 0], [0, -15, -300], 'A close one: a fold and a call are 1.5bb apart.'],
  [[0.8, 0.2, 0], [0, -15, -300], 'The solver leans to it: a fold wins 1.5bb more than a call, the next best.'],
  [[0.95, 0.05, 0], [0, -15, -300], 'A clear one: a fold wins 1.5bb more than a call, the next best.'],
  [[0.97, 0.03, 0], [0, -1, -300], 'A clear one: the solver almost always folds.'],
  [[0.97, 0.03, 0], [0, 0, 0], 'A clear one: the solver almost always folds.'],
  [[0.95, 0.05, 0], [0, 0, -300], 'A call is worth as much, but the solver almost always folds.'],
  [[0.6, 0.4, 0], [0, 0, -300], 'More than one play is fine: a call is worth as much.'],
])('a play is as clear as the solver makes it: %j, %j', (frequencies, evs, takeaway) => {
  const comment = commentOn({ cards: '3c4d', ...FACING_BET, frequencies, evs, code: 'F' });
  expect(comment.split('**Takeaway:** ')[1]).toBe(takeaway);
});

test.each([
  ['8c8d', 45, 'and you have 45.5% against the hands that BTN bets here with.'],
  ['8c8d', 0, 'With the bets that follow, a call is worth about as much as a fold.'],
  ['8c8d', -15, 'Later bets make the call lose 1.5bb all the same.'],
  ['6c3d', -15, 'and you have only 15.9% against the hands that BTN bets here with.'],
  ['6c3d', -43, 'Later bets make the call lose 4.3bb.'],
  ['6c3d', 20, 'Later bets make the call win 2bb all the same.'],
])('before the river the price of a call tells less than its worth: %s, %i', (cards, ev, reason) => {
  const frequencies = ev > 0 ? [0, 1, 0] : [1, 0, 0];
  const call = { turn: 'SB x, BTN b5, SB c', menu: FACING_BET.menu, frequencies, evs: [0, ev, -300], code: 'C' };
  const math = commentOn({ cards, ...call })
    .split('\n')
    .find(line => line.startsWith('**Math:**'));
  expect(math?.slice(-reason.length)).toBe(reason);
});

test('a bet that the solver reads in another size is told in both', () => {
  const call = { cards: '8c8d', ...FACING_BET, frequencies: [0, 1, 0], evs: [0, 50, -100], code: 'C' };
  expect(commentOn({ ...call, faced: 'B 75' })).toContain(
    "The solver doesn't know a bet of 5bb, and reads it as 7.5bb.",
  );
  expect(commentOn({ ...call, faced: 'B 51' })).not.toContain('reads it as');
});

test('only what stands out is told', () => {
  const menu = ['X', 'B 33', 'B 66'];
  const river = 'SB x, BTN x';
  const bet = commentOn({ cards: 'KhKd', menu, river, frequencies: [0, 0.1, 0.9], evs: [60, 80, 90], code: 'X' });
  expect(bet).toContain(
    '**Sizing:** Of the sizes, a bet of 6.6bb wins most with your hand, 0.3bb more than a bet of 3.3bb.',
  );
  expect(bet).toContain('The solver would bet 6.6bb 90% of the time.');
  const bluff = commentOn({ cards: '3c4d', menu, river, frequencies: [0.9, 0.1, 0], evs: [0, -10, -30], code: 'B 66' });
  expect(bluff).toContain('a bet of 3.3bb loses least with your hand, 2bb less than a bet of 6.6bb.');
  const check = commentOn({ cards: '8c8d', menu, river, frequencies: [1, 0, 0], evs: [50, 49, 49], code: 'X' });
  expect(check).not.toContain('**Sizing:**');
  const rare = commentOn({ cards: 'KhKd', menu, river, frequencies: [0, 0.01, 0.99], evs: [60, 20, 90], code: 'X' });
  expect(rare).not.toContain('**Sizing:**');
  // The smaller bet is forgiven what it gives up, and wins less than the larger one all the same.
  const own = { frequencies: [0.6, 0.3, 0.1], evs: [90, 86, 88], code: 'B 33' };
  expect(commentOn({ cards: 'KhKd', menu, river: 'SB b3.3, BTN f', ...own })).not.toContain('**Sizing:**');
  // No card comes after the river, and no draw is left.
  for (const comment of [bet, check]) expect(comment).not.toMatch(/Plan|draw/);
});

test('size and play are two things', () => {
  const bet = { cards: 'KhKd', menu: ['X', 'B 33', 'B 66'], river: 'SB b3.3, BTN f', code: 'B 33' };
  const comment = commentOn({ ...bet, frequencies: [0.01, 0.01, 0.98], evs: [60, 90, 90] });
  expect(comment).toContain('The solver bets every time too, mostly in another size, and yours gives nothing up.');
});

test('before the flop each decision has its comment, and every seat the name that its table uses', () => {
  const hand = readShortHand({
    seats: ['UTG', 'MP', 'HJ', 'CO', 'BTN', 'SB', 'BB'],
    hero: 'HJ',
    cards: 'AhQh',
    board: 'Ks7d2c',
    preflop: 'HJ r2.5, BTN r8, HJ c',
    flop: 'HJ x, BTN x',
  });
  const [open, call] = preflopComments(hand, flopSpotOf(hand) as FlopSpot);
  expect(open).toContain('With AQs from the HJ the charts raise 100% of the time.');
  expect(call).toContain('With AQs from the HJ against the BTN the charts call 100% of the time.');
  expect(call).not.toContain('MP');
});

test('a range that comes from the chart of another seat is told so', () => {
  const hand = readShortHand({
    hero: 'SB',
    cards: 'KhQd',
    board: 'Ks7d2c',
    preflop: 'BTN r2.5, SB c',
    flop: 'SB x, BTN x',
  });
  const [call] = preflopComments(hand, flopSpotOf(hand) as FlopSpot);
  expect(call).toMatch(/the SB comes to this flop with .* There is no chart for a call from this seat, /);
  expect(call).toMatch(/Takeaway:\*\* The charts 3-bet KQo here\.$/);
});
