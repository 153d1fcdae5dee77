/*
 * Checks the short class of a hole hand on a board, its cache, the counts built from it and the
 * width of a combo grid. Hand-picked examples fix the names, and a last test runs through the
 * possible holes of four boards to compare each class with the full facts returned beside it.
 */
import { expect, test } from 'vitest';
import { remainingDeck } from './cards';
import { classifyCombo, comboClassCounts, comboGridColumns } from './comboClass';

/**
 * Cuts after two characters, so a ten must be written "T".
 */
const cardsOf = (text: string) => text.match(/../g)!;

// A pair or two pair that lies on the board alone is air. With 5c5d on KhKs9d9c2h the fives do not
// play, so the hand is no better than the board's two pair.
test.each([
  ['AhKh', 'Kd7h2h', 'pair', 'top_pair+nut_flush_draw'],
  ['JhTh', '9c8d2s', 'draw', 'jack_high+open_ended'],
  ['Jh3h', '9h8d2s', 'air', 'jack_high'],
  ['AcAd', '7h7s3h', 'pair', 'overpair'],
  ['5c5d', '7h7s3h', 'pair', 'pocket_pair_between_board_ranks'],
  ['6c6d', 'KhQs5h5s', 'pair', 'underpair'],
  ['AcKd', 'Ah7s7h', 'pair', 'top_pair'],
  ['7c4d', 'KhKs7h', 'pair', 'second_pair'],
  ['Ac3d', '5s5h3h8s', 'pair', 'bottom_pair'],
  ['5c4d', 'Ah9s9h5s2h', 'pair', 'second_pair'],
  ['5c5d', 'KhKs9d9c2h', 'air', 'board_two_pair'],
  ['Kc7d', 'Kh7s2h', 'strong', 'two_board_ranks_paired'],
  ['Kc7d', 'Kh9s9h7s2h', 'pair', 'top_pair'],
  ['Ac3d', 'KhKs9d9c2h', 'air', 'board_two_pair'],
  ['Ac3d', 'KhKs9d', 'air', 'board_pair'],
  ['2c3d', '9c9d9h', 'air', 'board_trips'],
])('%s on %s', (hole, board, tier, desc) => {
  expect(classifyCombo(cardsOf(hole), cardsOf(board))).toMatchObject({ tier, desc });
});

test('answers are remembered for the last 64 boards', () => {
  const hole = ['Ah', 'Kh'];
  const deck = remainingDeck([...hole, 'Ad', 'Kd']);
  // Cards two places apart in the deck give 46 boards for each ace or king, 92 different ones,
  // more than the cache holds.
  const boards = ['Ad', 'Kd'].flatMap(card => deck.slice(2).map((next, i) => [card, deck[i]!, next]));
  const [first, ...others] = boards.map(board => () => classifyCombo(hole, board));

  const answer = first!();
  for (const ask of others.slice(0, 63)) ask();
  // Still the same object, as 64 boards are stored. Asking again does not renew its place: the
  // next new board pushes it out although it was used last.
  expect(first!()).toBe(answer);
  others[63]!();
  expect(first!()).not.toBe(answer);
});

test('classes are counted without the combos that can’t be there', () => {
  // A missing weight counts as present, a weight of 0 does not, and KhQh is blocked by the board.
  // KsQs and KcJc make 2, because combos are counted and weights not added up.
  const items = [
    { combo: 'AhQh' },
    { combo: 'KsQs', weight: 1 },
    { combo: 'KcJc', weight: 0.2 },
    { combo: 'KhQh' },
    { combo: 'KdTd', weight: 0 },
  ];
  expect(comboClassCounts(items, ['Kh', '7c', '2s'])).toEqual([
    { label: 'Top pair', count: 2 },
    { label: 'Ace high', count: 1 },
  ]);
});

test('a grid of combos is as wide as its starting hand asks', () => {
  expect([0, 1, 2, 3, 4, 6, 9, 12].map(comboGridColumns)).toEqual([1, 1, 2, 3, 4, 3, 3, 4]);
});

test.each(['Kh7h2s', '9c8d7s', 'KhKs7h2h', 'ThJhQhKh2c'])('on %s a class agrees with the whole analysis', text => {
  const board = cardsOf(text);
  const deck = remainingDeck(board);
  // Takes each pair of unseen cards once, 1176 on a flop, with the later card of the deck first.
  for (const hole of deck.flatMap((card, i) => deck.slice(i + 1).map(other => [other, card]))) {
    const { facts, ...comboClass } = classifyCombo(hole, board);
    // Flush draws of another type are left out of the description, and a missing straight draw
    // adds nothing to it.
    const draws = [...facts.draws.flushDraws.filter(({ type }) => type === 'flush_draw'), facts.draws.straightDraw];
    const lead = facts.highCard.holeHighClass ?? facts.made.subtype;
    expect(comboClass).toMatchObject({
      cls: facts.made.category,
      pair: facts.pair,
      pct: facts.relative!.percentile,
      desc: [lead, ...draws.flatMap(draw => draw?.label ?? [])].join('+'),
    });
  }
});
