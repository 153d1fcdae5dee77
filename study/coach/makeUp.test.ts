/*
 * Checks how weighted hands are put into words: by kind, by part, and by the suit that splits them
 * best.
 */
import { expect, test } from 'vitest';
import type { StreetNode } from '../../solver/street';
import { beside, listKinds, partsWords, playedBySuits } from './makeUp';

const FLOP = ['Ts', '6d', '2s'];
const hands = [
  { combo: 'TcTd', weight: 0.2 },
  { combo: 'AhKh', weight: 1 },
  { combo: 'AhQh', weight: 0.5 },
  { combo: '9s7s', weight: 0.3 },
  { combo: '8s7s', weight: 1 },
  { combo: 'AcAs', weight: 0.01 },
];

// 9s7s shares a card with the player and goes, which leaves a weight of 2.71. Ace high has 1.5 of
// it, or 55%; AcAs with 0.01 is under the 1% that a listed kind needs.
test('what a bet is made of is told by its share, without the hands that the player rules out', () => {
  const possible = beside('9s8h', hands);
  expect(listKinds(possible, FLOP)).toEqual([
    '- Ace high: 55% (AKs, AQs)',
    expect.stringMatching(/^- Eight high \+ .*: 37% \(87s\)$/),
    '- Sets: 7% (TT)',
  ]);
  // Here AcAs does count: 0.21 of 2.71 is 8%, where the sets alone have 7%.
  expect(partsWords(possible, FLOP)).toBe('8% is top pair or better, 37% a draw, 55% a hand with nothing');
});

test('beside a pair on the board, hands without one go by their high card', () => {
  expect(listKinds([{ combo: 'AhKh', weight: 1 }], ['Ts', 'Td', '2s'])).toEqual(['- Ace high: 100% (AKs)']);
});

test('which combos of a hand are played so is told by the suit that makes the difference', () => {
  const bets = (combo: string, share: number) => ({ combo, input_weight: 1, frequencies: [1 - share, share] });
  const told = (...hands: ReturnType<typeof bets>[]) =>
    playedBySuits({ menu: ['X', 'b50'], board: FLOP, combos: { A: hands } } as unknown as StreetNode, ['b50'], '87');
  // Suited against offsuit differs too, 100% to 37%, but the spade parts the four combos evenly
  // and further, so its spread is larger.
  expect(told(bets('7s8s', 1), bets('7s8h', 0.9), bets('7c8h', 0.2), bets('7d8h', 0))).toBe(
    '95% with a spade, and 10% without',
  );
  expect(told(bets('7c8c', 1), bets('7d8d', 1), bets('7c8d', 0), bets('7d8h', 0))).toBe('100% suited, and 0% offsuit');
  expect(told(bets('7s8s', 0.5), bets('7c8h', 0.5))).toBeNull();
});
