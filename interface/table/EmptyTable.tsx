/*
 * Fills the felt when no hand is loaded: a gently moving board without cards and the table's mark,
 * placed by the same `centre` of the layout that `TableCentre` uses. Unless it is hidden, a fixed
 * sample plate for the hero stands at the bottom middle, with its own place for each orientation.
 */
import { useTableTheme } from './appearance/TableThemeProvider';
import { BoardCardsRow } from './cards/BoardCardsRow';
import { TableMark } from './TableMark';
import { insetOf, type TableLayout } from './tableLayout.view';
import { shrunkTo } from './textSize';

type EmptyTableProps = { layout: TableLayout; hideHeroPlaceholder: boolean };

/** What stands on the felt while there is no hand. */
export function EmptyTable({ layout: { isVertical, centre }, hideHeroPlaceholder }: EmptyTableProps) {
  const { isLight } = useTableTheme();
  // `centre.scale` holds two factors, which the CSS `scale` property takes separated by a space.
  // The second one, for the height, also goes to `shrunkTo`.
  return (
    <>
      <div
        className="absolute flex flex-col items-center justify-center gap-5"
        style={{ inset: insetOf(centre.inset), scale: centre.scale.join(' '), ...shrunkTo(centre.scale[1]) }}
      >
        <div className="animate-[empty-board_2.5s_ease-in-out_infinite]">
          <BoardCardsRow size={centre.boardSize} tableTheme={isLight ? 'bright-green' : 'sophisticated'} />
        </div>
        <TableMark />
      </div>
      {!hideHeroPlaceholder && (
        <div
          className="absolute grid place-items-center"
          style={{ inset: isVertical ? '84% 34% 3% 34%' : '77% 40% 6% 40%' }}
        >
          <div className="rounded-xl border border-white/10 bg-[#1a1d21] px-5 py-1.5 text-center leading-tight shadow-lg">
            <div className="font-semibold text-[#34d399] text-[13px] tracking-[0.04em]">HERO</div>
            <div className="font-bold text-[15px]">
              100<span className="ml-[3px] text-[11px] text-white/45">BB</span>
            </div>
          </div>
        </div>
      )}
    </>
  );
}
