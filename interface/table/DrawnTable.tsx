/*
 * Draws one poker table from the replay around it. The measured width, and the height where it
 * counts, go to `tableLayoutView`. Its layout then feeds `seatPositionsView`, the felt, the centre
 * and the size of each slot. Seats and bets are two passes over the same positions, and both use
 * the index of a position as the player index. Once React has updated the page, `useClearChips`
 * moves the bets on the real elements, so that step depends on everything else being in place.
 * Without a hand only the felt and `EmptyTable` are drawn.
 */
import { Settings } from 'lucide-react';
import { type ReactNode, type RefObject, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { classes } from '../look/classes';
import { useSize } from '../look/useSize';
import { IconButton } from '../pieces/IconButton';
import { useReplayPosition } from '../replay/useReplayPosition';
import { useTableTheme } from './appearance/TableThemeProvider';
import { placeBetChips } from './chips/placeBetChips';
import { SeatBets } from './chips/SeatBets';
import { EmptyTable } from './EmptyTable';
import { SeatPlate } from './seats/SeatPlate';
import { seatPositionsView } from './seats/seatPositions.view';
import type { SeatScale } from './seats/seatScales';
import type { SlotPosition } from './seats/seatSlots';
import { useHudStats } from './seats/useHudStats';
import { TableSettings } from './settings/TableSettings';
import { TableCentre } from './TableCentre';
import { TableFelt } from './TableFelt';
import { tableView } from './table.view';
import { tableLayoutView } from './tableLayout.view';
import { shrunkTo } from './textSize';
import './table.css';

export type DrawnTableProps = {
  /** The table is no higher than the element around it. Without this it takes the height that its width asks for. */
  fitsHeight?: boolean;
  /**
   * Reaches both the layout and the seat positions, so the two have to be given the same value.
   */
  widePlayerPositions?: boolean;
  /**
   * Has an effect only while there is no hand, since only `EmptyTable` reads it.
   */
  hideHeroPlaceholder?: boolean;
  forceVertical?: boolean;
  /** Wins over `forceVertical`. */
  forceHorizontal?: boolean;
  /** Marks the player whose decision is being discussed. */
  showDecisionBadge?: boolean;
  /**
   * An index into the hand's `playerChips`. Null equals no index, so no seat gets the badge, even
   * with `showDecisionBadge` set.
   */
  decisionPlayerIndex?: number | null;
  /**
   * The size that is asked for. The plates are drawn with `layout.seatScale`, which the layout
   * gives back.
   */
  playerScale?: SeatScale;
  /** Stands in the corner, before the settings. */
  corner?: ReactNode;
};

/** The hand of the replay around it, at the moment where that replay stands. */
export function DrawnTable({
  fitsHeight = false,
  widePlayerPositions = false,
  hideHeroPlaceholder = false,
  forceVertical = false,
  forceHorizontal = false,
  showDecisionBadge = false,
  decisionPlayerIndex = null,
  playerScale = 'large',
  corner,
}: DrawnTableProps) {
  const view = useRef<HTMLDivElement>(null);
  const grid = useRef<HTMLDivElement>(null);
  const size = useSize(view);
  // Without `fitsHeight` the outer element is as high as the table inside it. Its measured height
  // would then bind the table to the size it already has, so the height counts as unlimited.
  const roomHeightPx = fitsHeight ? size.heightPx : Number.POSITIVE_INFINITY;
  const replay = useReplayPosition();
  const { hand } = replay;
  const { displayAsBB, heroSeatPosition, playerStackStyle, showHud } = useTableTheme();
  const players = hand?.playerChips ?? [];
  // Eight players or more, and only while their statistics are shown.
  const isCrowded = showHud && players.length > 7;
  // `TableFelt` is memoized on this object, so a layout that is kept between renders spares
  // drawing the felt again.
  const layout = useMemo(
    () =>
      tableLayoutView({
        widthPx: size.widthPx,
        heightPx: roomHeightPx,
        forceVertical,
        forceHorizontal,
        widePlayerPositions,
        playerScale,
        isCrowded,
      }),
    [size.widthPx, roomHeightPx, forceVertical, forceHorizontal, widePlayerPositions, playerScale, isCrowded],
  );
  const { isVertical, isCompact, widthPx, scale } = layout;
  const positions = useMemo(
    () =>
      hand &&
      seatPositionsView(hand, isVertical, {
        heroSeatPosition,
        playerStackStyle,
        widePlayerPositions,
        // Seats shrink with their table, so at a small one they stand as far apart.
        windowWidth: Math.max(widthPx, 768),
      }),
    [hand, isVertical, heroSeatPosition, playerStackStyle, widePlayerPositions, widthPx],
  );
  // The hero gets no statistics. With the HUD off the hook is still called, with an empty list,
  // because hooks must run in the same order at every render.
  const hudStats = useHudStats(showHud ? players.filter(({ hero }) => !hero).map(({ name }) => name) : []);
  const table = tableView(replay, displayAsBB);
  useClearChips(grid);

  // Centres an element on its point: the shift is half of its own size, and scaling happens around
  // its middle, so a smaller scale doesn't move it off the point.
  const slot = ({ left, top }: SlotPosition) => ({
    left: `${left}%`,
    top: `${top}%`,
    transform: `translate(-50%, -50%) scale(${scale})`,
    ...shrunkTo(scale),
  });
  // Turns a distance in percent into pixels. The height is `widthPx * heightPct / 100`, hence the
  // second division by 100. With a width of 800 and a `heightPct` of 50 the table is 400 high, and
  // 20 percent down gives 20 * 800 * 50 / 10000 = 80.
  const way = (from: SlotPosition, to: SlotPosition) => ({
    x: ((to.left - from.left) * widthPx) / 100,
    y: ((to.top - from.top) * widthPx * layout.heightPct) / 10_000,
  });
  // `w-max` keeps slots near the right edge from being squeezed. `backwards` holds the first frame
  // of the animation during its delay, so nothing flashes up before it arrives.
  const slotLook = 'absolute w-max animate-[seats-arrive_0.15s_0.15s_backwards]';
  // The outer element is drawn even while the grid is hidden, since its measured size is what
  // gives the grid a width.
  return (
    <div ref={view} className={fitsHeight ? 'flex min-h-0 flex-1 flex-col justify-center' : undefined}>
      <div
        ref={grid}
        hidden={widthPx <= 0}
        className={classes('relative mx-auto shrink-0', isCompact && scale < 1 && 'table-tight')}
        style={{ width: widthPx, aspectRatio: `100 / ${layout.heightPct}` }}
      >
        <TableFelt layout={layout} />
        {hand && positions ? (
          <>
            <TableCentre table={table} layout={layout} />
            {positions.map(({ seat }, player) => (
              <div
                key={`${hand._id} ${players[player]!.name}`}
                className={`player-slot ${slotLook}`}
                style={slot(seat)}
              >
                <SeatPlate
                  playerIndex={player}
                  showDecisionBadge={showDecisionBadge && player === decisionPlayerIndex}
                  showDealerButton={player === table.dealer?.playerIndex}
                  dealerButtonDimmed={table.dealer?.isDimmed}
                  playerScale={layout.seatScale}
                  hudStats={showHud ? hudStats : undefined}
                  isNarrow={isCompact}
                />
              </div>
            ))}
            {positions.map(({ bet, seat }, player) => {
              // Three tenths of the way from the bet's place to the seat: a bet at 50 and a seat
              // at 80 give 59. Both ways below start from this point, so they fit where the slot
              // is drawn.
              const chips = nearer(bet, seat);
              // The hand's id in the key makes new slots for a new hand, which plays the arrival
              // again. The name tells players of one hand apart, so it has to be unique among
              // them.
              return (
                <div
                  key={`${hand._id} ${players[player]!.name}`}
                  className={`chip-slot ${slotLook}`}
                  style={slot(chips)}
                >
                  <SeatBets
                    playerIndex={player}
                    wayToSeat={way(chips, seat)}
                    wayToPot={way(chips, { left: 50, top: 50 })}
                    compact={isCompact}
                  />
                </div>
              );
            })}
            {/* Seats of the upright table reach far into its corners. */}
            <div className={classes('absolute flex gap-1', isVertical ? 'top-0 right-0' : 'top-[5%] right-[5%]')}>
              {corner}
              {!isVertical && <SettingsButton />}
            </div>
          </>
        ) : (
          <EmptyTable layout={layout} hideHeroPlaceholder={hideHeroPlaceholder} />
        )}
      </div>
    </div>
  );
}

/** Chips lie where nobody wonders whose they are. */
const nearer = (bet: SlotPosition, seat: SlotPosition): SlotPosition => ({
  left: bet.left + (seat.left - bet.left) * 0.3,
  top: bet.top + (seat.top - bet.top) * 0.3,
});

// By then everything that appears has its final size.
const SETTLED_MS = 450;

/** Keeps bets off seats, cards and pot after every drawing, before it is painted. */
function useClearChips(grid: RefObject<HTMLElement | null>) {
  // There is no dependency list on purpose of timing: any render may move or resize what the chips
  // must avoid.
  useLayoutEffect(() => {
    placeBetChips(grid.current);
    // Slots arrive after a delay of 150 ms and an animation of 150 ms, so a pass at 450 ms
    // measures them at rest.
    const later = setTimeout(() => placeBetChips(grid.current), SETTLED_MS);
    // Runs before the next pass and at unmounting, so at most one late pass is waiting. Renders in
    // quick succession keep pushing it back.
    return () => clearTimeout(later);
  });
}

/**
 * The open state lives here and not in `DrawnTable`, so opening the settings doesn't render the
 * whole table again or place its chips anew.
 */
function SettingsButton() {
  const [isOpen, setIsOpen] = useState(false);
  return (
    <div className="max-lg:hidden">
      <IconButton icon={Settings} label="Table Settings" onClick={() => setIsOpen(true)} />
      <TableSettings isOpen={isOpen} onClose={() => setIsOpen(false)} />
    </div>
  );
}
