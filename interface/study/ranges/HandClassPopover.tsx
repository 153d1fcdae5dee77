/*
 * Shows a floating card for one cell of a chart, with the made hands of its combos, the combo grid
 * and the legend of the actions. Floating UI places it against a virtual box that joins the height
 * of the cell to the width of the chart. Pointing at a combo in the grid sets state here, which
 * turns the legend from the mix of the whole hand to the frequencies of that combo. Without a menu
 * there is neither legend nor hover, just the grid and the made hands.
 */
import { autoUpdate, FloatingPortal, flip, offset, shift, useFloating } from '@floating-ui/react';
import { useLayoutEffect, useState } from 'react';
import type { Card } from '../../../poker/cards';
import { comboClassCounts } from '../../../poker/comboClass';
import { countOf } from '../../../words/forms';
import { classes } from '../../look';
import { room } from '../../pieces/room';
import { ComboChip } from '../../table';
import { ActionMixLegend } from './ActionMixLegend';
import { ComboGrid } from './ComboGrid';
import type { ShownCombo } from './comboGrid.view';

export type HandClassCard = {
  handClass: string;
  combos: readonly ShownCombo[];
  board?: readonly Card[];
  menu?: readonly string[];
  /**
   * Ordered like `menu`. The legend shows it while no combo with frequencies is pointed at.
   */
  mix?: readonly number[] | null;
  subtitle?: string;
  activeCombo?: string | null;
  /**
   * Also decides whether the card takes the pointer at all. Without it, pointer events pass
   * through to what lies beneath.
   */
  onSelectCombo?: (combo: string) => void;
};

/** From the edges of the window. */
const EDGE_PX = 8;

/** All about one starting hand. It stands beside the chart of its cell, at the side that has room, and hides no hand of it. */
export function HandClassPopover(props: HandClassCard & { cell: HTMLElement }) {
  const { cell, handClass, combos, board = [], menu, mix, subtitle, activeCombo, onSelectCombo } = props;
  // The middleware runs in its order: first the gap of 6 px, then flip picks a side that fits,
  // then shift slides the card to keep 8 px from the edge of the window. `room` comes last, when
  // the position is settled.
  const { refs, floatingStyles } = useFloating({
    placement: 'right-start',
    strategy: 'fixed',
    whileElementsMounted: autoUpdate,
    middleware: [
      offset(6),
      flip({ padding: EDGE_PX, crossAxis: false, fallbackPlacements: ['left-start', 'bottom', 'top'] }),
      shift({ padding: EDGE_PX }),
      room(EDGE_PX),
    ],
  });
  const [pointed, setPointed] = useState<string | null>(null);
  // A layout effect, so that the reference is set before the browser paints. It runs again when
  // another cell is passed.
  useLayoutEffect(() => refs.setPositionReference(besideChart(cell)), [refs, cell]);
  const inRange = combos.filter(({ weight }) => weight > 0);
  // Plain equality is enough, as the grid hands back the combo text of the entry it was given. A
  // combo of weight 0, or one left over from another hand, is not found here, and the legend falls
  // back to `mix`.
  const shown = menu ? inRange.find(({ combo, frequencies }) => combo === pointed && frequencies) : undefined;
  const made = board.length > 0 ? comboClassCounts(inRange, board) : [];
  return (
    <FloatingPortal>
      <div
        ref={refs.setFloating}
        data-hand-card
        className={classes(
          'z-40 max-h-(--room) w-[296px] overflow-y-auto rounded-xl border border-line-strong bg-raised-2 p-3 text-left shadow-raised',
          !onSelectCombo && 'pointer-events-none',
        )}
        style={floatingStyles}
      >
        <p className="flex items-baseline gap-2">
          <b className="font-study text-[15px]">{handClass}</b>
          {subtitle && <span className="text-[12px] text-text-2">{subtitle}</span>}
        </p>
        {made.length > 0 && (
          <p className="mb-2 text-[12px] text-text-2 leading-[18px]">
            {made.map(({ label, count }) => (count > 1 ? `${label} ×${count}` : label)).join(' · ')}
          </p>
        )}
        <ComboGrid
          handClass={handClass}
          combos={combos}
          board={board}
          menu={menu}
          activeCombo={activeCombo}
          onSelect={onSelectCombo}
          onHover={menu && setPointed}
        />
        {menu && (
          <div className="mt-2 border-line border-t pt-2">
            <p className="mb-1 flex h-6 items-center justify-between text-[12px] text-text-2">
              {shown ? <ComboChip combo={shown.combo} /> : `All ${countOf(inRange.length, 'combo')}`}
              {onSelectCombo && <span>Click to open</span>}
            </p>
            <ActionMixLegend menu={menu} mix={shown?.frequencies ?? mix} />
          </div>
        )}
      </div>
    </FloatingPortal>
  );
}

/** As high as the cell, and as wide as its whole chart. */
const besideChart = (cell: HTMLElement) => ({
  contextElement: cell,
  // Measured anew at each call, so that the box follows scrolling and resizing. The parent of the
  // cell must be the element that spans the chart. With a chart from x 100 to 620 and a cell from
  // y 240 to 280, the box is 520 wide and 40 high, and a card on the right begins at x 626.
  getBoundingClientRect() {
    const { left, right, width, x } = cell.parentElement!.getBoundingClientRect();
    const { top, bottom, height, y } = cell.getBoundingClientRect();
    return { left, right, width, x, top, bottom, height, y };
  },
});
