/*
 * Checks the tiles together with their notes, from the raw figures to the text on screen.
 */
import { expect, test } from 'vitest';
import type { TournamentStats } from '../../bridge/requests';
import { tournamentCountNote, tournamentStatTiles } from './tournamentStats.view';

const stats: TournamentStats = {
  currency: '$',
  abi: 11.5,
  abiTournaments: 12,
  abiRooms: ['PokerStars', 'GGPoker'],
  roi: 0,
  roiTournaments: 1,
  roiRooms: [],
  roiBuyins: 0,
  roiWon: 0,
  otherCurrencyTournaments: 3,
};
const read = (changes: Partial<TournamentStats>) =>
  tournamentStatTiles({ ...stats, ...changes }).map(({ value, note }) => [value, tournamentCountNote(note)]);

test('each figure says over how many tournaments, and a return of nothing is still one', () => {
  // A return of 0 gets its tile, and an empty list of rooms leaves no gap between the dots.
  expect(read({})).toEqual([
    ['$11.50', '12 tournaments · PokerStars, GGPoker · $\u00a0only'],
    ['+0%', '1 finished · $\u00a0only'],
  ]);
  // Null means no return is known, so that the second tile is missing altogether.
  expect(read({ roi: null, abiTournaments: 1, abiRooms: [], otherCurrencyTournaments: 0 })).toEqual([
    ['$11.50', '1 tournament'],
  ]);
});
