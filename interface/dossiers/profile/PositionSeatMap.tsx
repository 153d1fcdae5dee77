/*
 * Places a button for each seat around a drawn table, showing VPIP, PFR and 3-bet, with the hand
 * count on hover or focus. Seats are put in table order first, because a seat's index in that
 * order decides its spot on the ellipse. Pressing one hands its whole row to the caller.
 */
import type { PositionRow } from '../../../insights/patternsContext';
import { countOf } from '../../../words/forms';
import { TableMark } from '../../table';

/**
 * The order in which seats are dealt around the table. A label that isn't listed gets place 10,
 * behind all the others.
 */
const PROFILE_SEAT_ORDER = ['BTN', 'SB', 'BB', 'UTG', 'UTG+1', 'UTG+2', 'LJ', 'MP', 'HJ', 'CO'];
const placeOf = ({ posLabel }: PositionRow) =>
  PROFILE_SEAT_ORDER.includes(posLabel) ? PROFILE_SEAT_ORDER.indexOf(posLabel) : PROFILE_SEAT_ORDER.length;

/** Clockwise around the table, the first at the upper right. */
function seatPlace(index: number, seats: number) {
  // Starts at -60 degrees and shares the circle evenly. Since top grows downwards, a growing angle
  // runs clockwise. With six seats the first lands at left 71%, top 13%, and the second, at 0
  // degrees, at left 92%, top 46%.
  const angle = ((-60 + (index / seats) * 360) * Math.PI) / 180;
  return { left: `${50 + 42 * Math.cos(angle)}%`, top: `${46 + 38 * Math.sin(angle)}%` };
}

/** In points. Who plays so many more hands than he raises mostly calls. */
const WIDE_GAP = 15;

type PositionSeatMapProps = { positions: PositionRow[]; onPositionClick: (position: PositionRow) => void };

/** How much he plays from each seat. The brighter, the more. */
export function PositionSeatMap({ positions, onPositionClick }: PositionSeatMapProps) {
  // Sorts a copy, so the caller's array keeps its order. Seats with unlisted labels stay in the
  // order they came in.
  const seats = positions.toSorted((a, b) => placeOf(a) - placeOf(b));
  // At least 1, so that the shade below never divides by zero. If the highest VPIP is 40, that
  // seat gets 10% white and one with 20 gets 7%.
  const most = Math.max(1, ...seats.map(({ vpipPct }) => vpipPct));
  return (
    <div className="@container mx-auto max-w-[640px]">
      <div className="relative aspect-[16/9] min-h-[280px] w-full">
        <div className="absolute inset-x-[14%] top-[10%] bottom-[14%] [perspective:900px]" aria-hidden>
          <div className="grid size-full place-items-center rounded-[50%] border-[#1c1a17] border-[10px] bg-[radial-gradient(circle_at_50%_35%,#1f5a3a,#12331f)] opacity-80 [transform:rotateX(25deg)]">
            <span className="w-16 opacity-30">
              <TableMark />
            </span>
          </div>
        </div>
        {seats.map((seat, index) => (
          <button
            key={seat.posId}
            type="button"
            onClick={() => onPositionClick(seat)}
            aria-label={`${seat.posLabel}: VPIP ${seat.vpipPct.toFixed(0)}, PFR ${seat.pfrPct.toFixed(0)}, 3-bet ${seat.threeBetPct.toFixed(0)}`}
            className="group -translate-x-1/2 -translate-y-1/2 absolute text-center"
            style={seatPlace(index, seats.length)}
          >
            <span className="type-caption block text-text-2">{seat.posLabel}</span>
            <span
              className="block whitespace-nowrap rounded-lg border border-line-strong px-2.5 py-1.5 font-mono text-[13px] tabular-nums ring-white/30 transition group-hover:ring-1 @max-[520px]:px-1.5 @max-[520px]:text-[11px]"
              style={{
                background: `color-mix(in srgb, white ${4 + (6 * seat.vpipPct) / most}%, var(--color-raised))`,
              }}
            >
              {seat.vpipPct.toFixed(0)}/{seat.pfrPct.toFixed(0)}/
              <span className="text-accent">{seat.threeBetPct.toFixed(0)}</span>
            </span>
            <span className="absolute inset-x-0 top-full whitespace-nowrap text-[11px] text-text-2 opacity-0 transition group-hover:opacity-100 group-focus-visible:opacity-100">
              {countOf(seat.hands, 'hand')}
              {seat.vpipPct - seat.pfrPct > WIDE_GAP && ' · passive'}
            </span>
          </button>
        ))}
      </div>
      <p className="mt-3 flex flex-wrap justify-center gap-x-3 text-[11px] text-text-2">
        <span>V VPIP</span>
        <span>P PFR</span>
        <span>
          <span className="text-accent">3</span> 3-Bet
        </span>
        <span aria-hidden>|</span>
        <span>click seat to view range</span>
      </p>
    </div>
  );
}
