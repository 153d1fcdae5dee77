/*
 * Places the pot and the board in the middle of the felt, from what `tableView` says of the moment
 * and where the layout puts the centre. The pot comes first in the markup: it stands above the
 * board on the upright table, and the reversed column puts it below on the wide one.
 */
import { useTableTheme } from './appearance/TableThemeProvider';
import { BoardCardsRow } from './cards/BoardCardsRow';
import { PotPill } from './PotPill';
import { TableMark } from './TableMark';
import type { tableView } from './table.view';
import { insetOf, type TableLayout } from './tableLayout.view';
import { shrunkTo } from './textSize';

type TableCentreProps = {
  table: ReturnType<typeof tableView>;
  layout: TableLayout;
};

/** Pot and board. Below the flop the upright table shows its mark in place of empty card places. */
export function TableCentre({ table: { pot, board, isShowdown }, layout }: TableCentreProps) {
  const { playerStackStyle, isLight } = useTableTheme();
  const { isVertical, centre } = layout;
  // The pot's row keeps its 31 px without a pot, so the board doesn't jump when one appears. Empty
  // card places vanish at the showdown, even where the layout has them.
  return (
    <div
      className={`center-area absolute flex items-center justify-center gap-2.5 ${isVertical ? 'flex-col' : 'flex-col-reverse'}`}
      style={{ inset: insetOf(centre.inset), scale: centre.scale.join(' '), ...shrunkTo(centre.scale[1]) }}
    >
      <div className="flex h-[31px] items-center">{pot && <PotPill pot={pot} />}</div>
      {isVertical && board.length === 0 ? (
        <div data-chip-pass>
          <TableMark />
        </div>
      ) : (
        <BoardCardsRow
          cards={board}
          size={centre.boardSize}
          showPlaceholders={centre.hasPlaceholders && !isShowdown}
          variant={playerStackStyle === 'review' ? 'review' : 'default'}
          tableTheme={isLight ? 'bright-green' : 'sophisticated'}
        />
      )}
    </div>
  );
}
