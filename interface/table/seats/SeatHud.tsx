/*
 * Draws three rounded percentages below a seat, looked up by the player's name. For an opponent
 * with statistics the row becomes the trigger of PlayerStatsPopover.
 */
import { classes } from '../../look/classes';
import { textSize } from '../textSize';
import { type HudStat, type HudTone, hudTone } from './hudStats';
import { PlayerStatsPopover } from './PlayerStatsPopover';
import { ROOM_FOR_BADGE } from './SeatActionBadge';
import type { SeatData, SeatProps } from './useSeatData';

const TONES: Record<HudTone, string> = {
  dim: 'text-white/40',
  red: 'text-[#ff8a7d]',
  green: 'text-good',
  white: 'text-white',
};

const FIGURES: HudStat[] = ['vpip_pct', 'pfr_pct', 'three_bet_pct'];

type SeatHudProps = { seat: SeatData; hudStats: SeatProps['hudStats']; isPlain?: boolean };

/** VPIP, PFR and 3-bet of an opponent below his plate. The hero's row is empty, but keeps the seats in line. */
export function SeatHud({ seat: { name, isHero, folded }, hudStats, isPlain = false }: SeatHudProps) {
  // Without a map there is neither row nor reserved space. A map that lacks this name still gives
  // a row of dashes.
  if (!hudStats) return null;
  const stats = hudStats.get(name);
  // The tone comes from the unrounded value: a VPIP of 34.9 reads 35 but stays white, as red
  // begins at 35.
  const row = (
    <span
      className={classes(
        'block whitespace-nowrap rounded-full bg-black/55 px-2 font-semibold leading-[1.5] transition-opacity',
        isHero && 'invisible',
        folded ? 'opacity-12' : isPlain && 'opacity-50',
      )}
      style={{ fontSize: textSize(11) }}
    >
      {FIGURES.map((stat, place) => (
        <span key={stat}>
          {place > 0 && <span className="text-white/30">/</span>}
          <span className={isPlain ? 'text-white' : TONES[hudTone(stats?.[stat], stat)]}>
            {typeof stats?.[stat] === 'number' ? Math.round(stats[stat]) : '--'}
          </span>
        </span>
      ))}
    </span>
  );
  // The hero's row is hidden yet keeps its height, and it gets no button that the focus could
  // reach.
  return (
    <span className="flex justify-center" style={{ marginTop: ROOM_FOR_BADGE }}>
      {stats && !isHero ? <PlayerStatsPopover stats={stats}>{row}</PlayerStatsPopover> : row}
    </span>
  );
}
