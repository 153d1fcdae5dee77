import type { TournamentStats } from '../../bridge/requests';
import { StatTile } from '../pieces/StatTile';
import { tournamentCountNote, tournamentStatTiles } from './tournamentStats.view';

/** What tournaments cost on average and what they gave back, once one has finished. */
export const TournamentStatTiles = ({ t }: { t: TournamentStats }) =>
  tournamentStatTiles(t).map(({ label, value, note }) => (
    <StatTile key={label} label={label} value={value} note={tournamentCountNote(note)} />
  ));
