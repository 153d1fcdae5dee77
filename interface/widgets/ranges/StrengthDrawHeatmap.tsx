import { useMemo } from 'react';
import type { DecisionCategory } from '../../../study/decisionSnapshot';
import { classes } from '../../look';
import { moveByArrows } from '../../pieces/chooseByArrows';
import { FloatingCard } from '../../pieces/FloatingCard';
import { frequencyOf } from '../decision/actionWords';
import { tenths, whole } from '../decision/figures';
import { DRAWS, type HeatmapCell, STRENGTHS, strengthDrawHeatmap } from './strengthDrawHeatmap.view';

type StrengthDrawHeatmapProps = { categories?: DecisionCategory[] | null; title?: string; showTitle?: boolean };

const LEVELS = ['', 'bg-white/6', 'bg-accent/8', 'bg-accent/15', 'bg-accent/25', 'bg-accent/40', 'bg-accent/55'];
const nameOf = (draw: string) => (draw === 'None' ? 'No Draw' : draw);

/** Made hands by draws: the fuller a cell, the more of the range lies there. */
export function StrengthDrawHeatmap({
  categories,
  title = 'Strength × Draw Heatmap',
  showTitle = true,
}: StrengthDrawHeatmapProps) {
  const { maximum, rows } = useMemo(() => strengthDrawHeatmap(categories ?? []), [categories]);
  if (!categories?.length) return null;
  const firstCell = rows.flat().find(({ percent }) => percent > 0);
  return (
    <figure>
      {showTitle && <figcaption className="type-small mb-3 font-semibold">{title || 'Composition'}</figcaption>}
      <table className="w-full table-fixed border-separate border-spacing-0.5 text-[12px] leading-4">
        <thead className="text-[11px] text-text-2">
          <tr>
            <td className="w-[84px]" />
            {DRAWS.map(draw => (
              <th key={draw} scope="col" className="pb-1 font-normal">
                {nameOf(draw)}
              </th>
            ))}
          </tr>
        </thead>
        <tbody onKeyDown={moveByArrows}>
          {rows.map((cells, row) => (
            <tr key={STRENGTHS[row]}>
              <th scope="row" className="whitespace-nowrap pr-2 text-left font-normal text-text-2">
                {STRENGTHS[row]}
              </th>
              {cells.map((cell, column) => (
                <td key={DRAWS[column]} className="h-7 p-0 text-center">
                  <Cell
                    cell={cell}
                    isTabStop={cell === firstCell}
                    maximum={maximum}
                    name={`${STRENGTHS[row]} + ${nameOf(DRAWS[column]!)}`}
                  />
                </td>
              ))}
            </tr>
          ))}
        </tbody>
      </table>
      <div className="mt-3 grid grid-cols-[auto_1fr] gap-x-4 text-[11px] text-text-2 leading-4">
        <span>Frequency</span>
        <span className="text-right">{whole(maximum)}% max</span>
        <span aria-hidden className="col-span-2 my-1 flex gap-0.5">
          {LEVELS.slice(1).map(level => (
            <span key={level} className={classes('h-1.5 flex-1 rounded-sm', level)} />
          ))}
        </span>
        <span className="col-span-2 flex justify-between">
          {[0, maximum / 2, maximum].map((mark, place) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: three marks that don't move
            <span key={place}>{whole(mark)}%</span>
          ))}
        </span>
      </div>
    </figure>
  );
}

type CellProps = { cell: HeatmapCell; isTabStop: boolean; maximum: number; name: string };

function Cell({ cell, isTabStop, maximum, name }: CellProps) {
  const { percent, topAction, examples, level } = cell;
  if (percent === 0)
    return <span className="block h-full rounded-sm ring-1 ring-line ring-inset hover:ring-white/25" />;
  return (
    <FloatingCard
      placement="top"
      openAfterMs={0}
      isUntouchable
      className="w-56 px-3 py-2 text-[12px] text-text-2 leading-[18px]"
      content={
        <>
          <p className="font-semibold text-text">{name}</p>
          <p>{tenths(percent)}%</p>
          {topAction && (
            <p>
              Top Action {topAction.action} @ {whole(frequencyOf(topAction))}%
            </p>
          )}
          {examples.length > 0 && <p>Examples {examples.slice(0, 2).join(', ')}</p>}
        </>
      }
    >
      <button
        type="button"
        aria-label={`${name}: ${tenths(percent)}%`}
        tabIndex={isTabStop ? 0 : -1}
        className={classes(
          'block size-full cursor-default rounded-sm hover:text-text hover:ring-1 hover:ring-white/60',
          LEVELS[level],
          percent / maximum > 0.5 ? 'font-semibold text-text' : 'text-text-2',
        )}
      >
        {whole(percent)}
      </button>
    </FloatingCard>
  );
}
