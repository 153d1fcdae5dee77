/*
 * Shows the tiles of a statistics grid, with values that come as finished text, while the
 * tournament tiles get plain figures.
 */
import { StatGrid, StatTile } from '../../../interface/pieces/StatTile';
import { CashOutNote } from '../../../interface/sessions/CashOutNote';
import { TournamentStatTiles } from '../../../interface/sessions/TournamentStatTiles';

export const room = 'width';

/**
 * Average and return rest on different sets, 12 tournaments in two rooms against 9 in one, so
 * their counts differ.
 */
const TOURNAMENTS = {
  currency: '$',
  abi: 11.5,
  abiTournaments: 12,
  abiRooms: ['PokerStars', 'GGPoker'],
  roi: 34.2,
  roiTournaments: 9,
  roiRooms: ['PokerStars'],
  roiBuyins: 0,
  roiWon: 0,
  otherCurrencyTournaments: 2,
};

/** The last two are for those who play tournaments. */
export const Scene = () => (
  <StatGrid tiles={6}>
    <StatTile label="Total hands" value="1,204,512" />
    <StatTile label="Sessions" value="5,031" />
    <StatTile label="Profit" value="+$12,408.50" note="+10,412.4 BB" />
    <StatTile label="BB/100" value="+4.21" note={<CashOutNote />} />
    <TournamentStatTiles t={TOURNAMENTS} />
  </StatGrid>
);
