/*
 * Draws one row of the players table and holds the column layout and row height that the table
 * shares with it. Rows are placed absolutely at the top they are given, so they rely on the body
 * having its full height set. The row keeps no state: opening and focus go out through the two
 * callbacks.
 */
import { memo } from 'react';
import { PlayerFace } from '../../avatars/PlayerFace';
import { isWinning, signedRate } from '../../caseFiles';
import { rowHandlers } from '../../kit/rows';
import { classes } from '../../look/classes';
import { type ListedPlayer, wholePct } from '../playersList';
import { archetypeDotColor } from './archetypeDotColor';

type PlayerTableRowProps = {
  player: ListedPlayer;
  /** Its place in the list, in pixels. */
  top: number;
  /**
   * True for one row at a time, so that Tab stops once in the table and not at every player.
   */
  isTabStop: boolean;
  /**
   * Takes the name alone, since the file adds up all rooms.
   */
  onOpen: (name: string) => void;
  /**
   * Takes the key, which holds the room too: the same name may stand in the list twice. It is
   * called at any focus, also by a click.
   */
  onReached: (key: string) => void;
};

/** The columns that head and rows share. Who sits narrow sees the figures that tell most. */
export const PLAYER_COLUMNS =
  'grid items-center gap-x-3 px-3 grid-cols-[minmax(140px,1fr)_repeat(4,44px)_72px_64px] ' +
  '@min-[900px]:grid-cols-[minmax(220px,1fr)_repeat(4,72px)_96px_96px]';
/**
 * Used for the drawn height and for reckoning each top, so the two can't drift apart. The row at
 * index 3 starts at 3 × 56 = 168; a taller row would cover the next one.
 */
export const ROW_HEIGHT = 56;
const FIGURE = 'text-right font-mono text-[13px] tabular-nums';

/** One opponent with his main figures. The whole row opens his file. */
export const PlayerTableRow = memo(({ player, top, isTabStop, onOpen, onReached }: PlayerTableRowProps) => {
  // An unknown win rate is already 0 in bbPer100. The other figures come straight from stats,
  // where a missing percentage or aggression factor shows as a dash.
  const { stats, room, archetype, bbPer100 } = player;
  const name = stats.player_name;
  return (
    <tr
      tabIndex={isTabStop ? 0 : -1}
      onFocus={() => onReached(player.key)}
      {...rowHandlers({ open: () => onOpen(name) })}
      className={classes(
        '-outline-offset-2 absolute inset-x-0 scroll-mt-28 cursor-pointer rounded-lg border-line border-b transition-colors hover:bg-card-hover',
        PLAYER_COLUMNS,
      )}
      style={{ top, height: ROW_HEIGHT }}
    >
      <td className="flex min-w-0 items-center gap-3">
        <PlayerFace name={name} className="size-[34px] rounded-full" />
        <span className="min-w-0">
          <span className="block truncate font-medium text-[14px]" title={name}>
            {name}
          </span>
          <span className="flex gap-2.5 whitespace-nowrap text-[11px] text-text-2 leading-4">
            {archetype && (
              <span
                className="flex items-center gap-1.5 font-semibold uppercase tracking-[0.06em]"
                style={{ color: archetypeDotColor(archetype) }}
              >
                <span className="size-1.5 rounded-full bg-current" aria-hidden />
                {archetype}
              </span>
            )}
            <span className="truncate">{room}</span>
          </span>
        </span>
      </td>
      <td className={FIGURE}>{wholePct(stats.vpip_pct)}</td>
      <td className={FIGURE}>{wholePct(stats.pfr_pct)}</td>
      <td className={FIGURE}>{wholePct(stats.three_bet_pct)}</td>
      <td className={FIGURE}>{stats.aggression_factor?.toFixed(1) ?? '—'}</td>
      <td className={classes(FIGURE, 'font-bold', isWinning(bbPer100) ? 'text-[#19A84E]' : 'text-[#E8503B]')}>
        {signedRate(bbPer100)}
      </td>
      <td className={classes(FIGURE, 'text-text-2')}>{stats.total_hands.toLocaleString()}</td>
    </tr>
  );
});
