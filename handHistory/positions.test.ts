import { expect, test } from 'vitest';
import { inPosition } from './positions';

/**
 * A table as its seats, from 1 on: "-" is empty, "." a player without a blind, "s" and "b" those who posted the small and
 * the big blind. The order of play is the order of the seats.
 */
const positionsAt = (table: string, button?: number) => {
  const players = [...table]
    .map((mark, index) => ({ mark, seatno: index + 1 }))
    .filter(({ mark }) => mark !== '-')
    .map(({ mark, seatno }, firstTurn) => ({
      seatno,
      postedSb: mark === 's' ? 1 : 0,
      postedBb: mark === 'b' ? 2 : 0,
      firstTurn,
    }));
  return inPosition(players, button)
    .map(({ player, pos }) => `${player.seatno} ${pos}`)
    .join(', ');
};

test.each([
  ['six players', '.sb...', 1, '2 SB, 3 BB, 4 UTG, 5 UTG+1, 6 CO, 1 BU'],
  ['the button on an empty seat', '-sb...', 1, '2 SB, 3 BB, 4 UTG, 5 CO, 6 BU'],
  ['two players, whatever the room calls the button', 's--b', 4, '4 BB, 1 SB'],
  ['a second big blind, posted late', '.sb.b', 1, '2 SB, 3 BB, 4 UTG, 5 CO, 1 BU'],
  ['nobody owes the small blind', '.b...', 1, '2 BB, 3 UTG, 4 UTG+1, 5 CO, 1 BU'],
  ['the small blind came too late to post', '..b..', 1, '2 SB, 3 BB, 4 UTG, 5 CO, 1 BU'],
  ['the button where nobody can have it', '...sb.', 1, '4 SB, 5 BB, 6 UTG, 1 UTG+1, 2 CO, 3 BU'],
  ['no button, but a small blind', '.sb..', undefined, '2 SB, 3 BB, 4 UTG, 5 CO, 1 BU'],
  ['two small blinds: the order of play decides', '...ss', 2, '4 SB, 5 BB, 1 UTG, 2 CO, 3 BU'],
  ['antes instead of blinds', '.-...', 3, '4 SB, 5 BB, 1 CO, 3 BU'],
  ['neither button nor blinds', '......', undefined, '5 SB, 6 BB, 1 UTG, 2 UTG+1, 3 CO, 4 BU'],
])('%s', (_name, table, button, positions) => {
  expect(positionsAt(table, button)).toBe(positions);
});

test('more than ten players have no positions', () => {
  expect(() => positionsAt('.sb........', 1)).toThrow('No positions for 11 players');
});
