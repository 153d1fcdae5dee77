import { expect, test } from 'vitest';
import { beside, listKinds, partsWords } from './makeUp';

const FLOP = ['Ts', '6d', '2s'];
const hands = [
  { combo: 'TcTd', weight: 0.2 },
  { combo: 'AhKh', weight: 1 },
  { combo: 'AhQh', weight: 0.5 },
  { combo: '9s7s', weight: 0.3 },
  { combo: '8s7s', weight: 1 },
  { combo: 'AcAs', weight: 0.01 },
];

test('what a bet is made of is told by its share, without the hands that the player rules out', () => {
  const possible = beside('9s8h', hands);
  expect(listKinds(possible, FLOP)).toEqual([
    '- Ace high: 55% (AKs, AQs)',
    expect.stringMatching(/^- Eight high \+ .*: 37% \(87s\)$/),
    '- Sets: 7% (TT)',
  ]);
  expect(partsWords(possible, FLOP)).toBe('8% is top pair or better, 37% a draw, 55% a hand with nothing');
});

test('beside a pair on the board, hands without one go by their high card', () => {
  expect(listKinds([{ combo: 'AhKh', weight: 1 }], ['Ts', 'Td', '2s'])).toEqual(['- Ace high: 100% (AKs)']);
});
