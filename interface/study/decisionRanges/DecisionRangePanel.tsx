/*
 * Turns the class grid of one seat into a heading and a grid of starting hands. Each hand's weight
 * sets the height of its bar, and its mix, if it has one, sets the colors. An empty menu marks a
 * seat that only arrives here, so its count of combos takes the place of the color key.
 */
import { orderActionMenu } from '../../../poker/actionCodes';
import { formatPctShort } from '../../../poker/numberFormats';
import type { ClassGrid } from '../../../study/rangeGrid';
import { mixBackground } from '../actionMix';
import { ColorKey } from '../grids/ColorKey';
import { reachFill } from '../grids/cellFill';
import { PanelHeading } from '../grids/PanelHeading';
import { type StudyCell, StudyGrid } from '../grids/StudyGrid';

type DecisionRangePanelProps = { grid: ClassGrid & { seat: string }; eyebrow: string };

const ARRIVAL_COLOR = 'rgb(75 222 128 / 45%)';

/** What one player can hold at a decision and, where he acts, what he does with it. */
export function DecisionRangePanel({ grid, eyebrow }: DecisionRangePanelProps) {
  const { seat, menu, classes, shareOfRange, combos } = grid;
  // The closing 0 covers an empty range, for which `Math.max` would give -Infinity.
  const largest = Math.max(...Object.values(classes).map(({ weight }) => weight), 0);
  const cellOf = (hand: string): StudyCell => {
    const cell = classes[hand];
    if (!cell) return { label: `${hand}: not in range`, title: `${hand}: not in range`, isEmpty: true };
    const { weight, mix } = cell;
    // Shares are stored by place in `menu`, so the display order sorts places and not shares. A
    // missing share reads as 0, and without a mix the label ends after the reach.
    const played = mix && orderActionMenu(menu).map(place => `${menu[place]} ${formatPctShort(mix[place] ?? 0)}`);
    const label = [`${hand} · ${formatPctShort(weight)} reach`, ...(played ?? [])].join(' · ');
    return {
      label,
      title: label,
      bar: { height: reachFill(weight, largest, true), background: mix ? mixBackground(menu, mix) : ARRIVAL_COLOR },
    };
  };
  return (
    <section aria-label={`${seat} range`}>
      <PanelHeading title={`${seat} range`} eyebrow={eyebrow}>
        {menu.length > 0 ? (
          <ColorKey label="Action color key" menu={menu} mix={shareOfRange} />
        ) : (
          <p className="text-[12px] text-text-2">{Math.round(combos).toLocaleString()} combos</p>
        )}
      </PanelHeading>
      <StudyGrid label={`${seat} range, ${eyebrow}`} cellOf={cellOf} />
    </section>
  );
}
