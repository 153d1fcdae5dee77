/*
 * Pins one hand function per row, so that a change in the order or limits of the rules shows up.
 */
import { expect, test } from 'vitest';
import { type HandFunction, handFunctionOf } from './handFunction';

// Each row is the combo, the board with spaces between its cards, and what is expected. AhKd and
// Kd6d pair the same king and differ in the kicker alone.
test.each<[string, string, HandFunction]>([
  ['7h7c', 'Ks 7d 2c', 'premium_value'],
  ['AhAd', 'Ks 7d 2c', 'overpair'],
  ['AhKd', 'Ks 7d 2c', 'strong_one_pair'],
  ['Kd6d', 'Ks 7d 2c', 'weak_top_pair'],
  ['TcTd', 'Ks 7d 2c', 'stable_bluff_catcher'],
  ['Ad2d', 'Ks 7d 2c', 'weak_bluff_catcher'],
  ['Ah7h', 'Kh 7d 2h', 'pair_with_draw'],
  ['QhJh', 'Th 9d 2h', 'high_equity_draw'],
  ['Qh3h', 'Th 9d 2h', 'leveraged_draw'],
  ['AcQd', 'Tc 7d 2h', 'overcards'],
  ['Ad8s', 'Kc Td 2h', 'low_showdown_value'],
  ['8h6h', 'Kc Td 2s Qd 3c', 'no_showdown_value'],
  // The draw has missed.
  ['QhJh', 'Th 9d 2h 4c 5s', 'no_showdown_value'],
])('%s on %s is %s', (combo, board, expected) => expect(handFunctionOf(combo, board.split(' '))).toBe(expected));
