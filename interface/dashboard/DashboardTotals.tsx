/*
 * Draws a tile for each entry of totalsView, and after them the tournament tiles if the stats have
 * any.
 */
import type { DashboardStats } from '../../bridge/requests';
import { classes } from '../look/classes';
import { StatGrid, StatTile } from '../pieces/StatTile';
import { CashOutNote } from '../sessions/CashOutNote';
import { TournamentStatTiles } from '../sessions/TournamentStatTiles';
import { totalsView } from './totals.view';

/**
 * The grid is told how many tiles to expect: 4 without tournaments, 5 when their ROI is null, 6
 * otherwise. An ROI of 0 is a value too and gives 6, which is why it is compared with null. In a
 * low window `counted` gives way, but only where another note stands above it.
 */
export const DashboardTotals = ({ stats }: { stats: DashboardStats }) => (
  <StatGrid tiles={!stats.tournaments ? 4 : stats.tournaments.roi === null ? 5 : 6}>
    {totalsView(stats).map(({ hasCashOuts, note, counted, ...tile }) => (
      <StatTile
        key={tile.label}
        {...tile}
        note={
          (hasCashOuts || note || counted) && (
            <>
              {hasCashOuts && <CashOutNote />}
              {note && <Amounts note={note} />}
              {counted && <span className={classes('block', (hasCashOuts || note) && 'low:hidden')}>{counted}</span>}
            </>
          )
        }
      />
    ))}
    {stats.tournaments && <TournamentStatTiles t={stats.tournaments} />}
  </StatGrid>
);

/** A line may end between two amounts, but not behind a sign. */
const Amounts = ({ note }: { note: string }) =>
  note.split(/(?<= · )/).map(amount => (
    <span key={amount} className="inline-block whitespace-pre">
      {amount}
    </span>
  ));
