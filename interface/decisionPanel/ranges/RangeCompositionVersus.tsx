/*
 * Sets the hero's and the villain's shares of each hand category against each other, as bars on
 * both sides of the category's name. compositionRows merges, cuts and orders the categories; the
 * component scales the bars to one common measure and wraps each row in a floating card, whose
 * content CategoryDetails writes from the same row. Without rows the whole section is left out.
 */
import { useMemo } from 'react';
import { roundTo } from '../../../figures/rounding';
import type { DecisionCategory } from '../../../study/decisionSnapshot';
import { FloatingCard } from '../../pieces/FloatingCard';
import { type CompositionRow, compositionRows, strategyActionColor, strategyActionLabel } from './composition.view';

/**
 * Categories may be missing or null on either side: that side then counts as 0% in each row, and
 * the other is still shown.
 */
type RangeCompositionVersusProps = {
  heroCategories?: readonly DecisionCategory[] | null;
  villainCategories?: readonly DecisionCategory[] | null;
  title?: string;
  maxRows?: number;
  showTitle?: boolean;
};

/** What both ranges are made of, side by side. */
export function RangeCompositionVersus({
  heroCategories,
  villainCategories,
  title = 'Range Composition',
  maxRows = 8,
  showTitle = true,
}: RangeCompositionVersusProps) {
  // The memo goes by the identity of the arrays, so a caller that builds them anew on each render
  // has the rows worked out each time.
  const rows = useMemo(
    () => compositionRows(heroCategories, villainCategories, maxRows),
    [heroCategories, villainCategories, maxRows],
  );
  if (rows.length === 0) return null;
  // Both sides share one scale, so that their bars can be compared: with 40% as the largest share,
  // a 20% share fills half its column. The floor of 1 keeps a lone tiny share from looking large;
  // 0.6% fills 60%, not all of it.
  const scale = Math.max(1, ...rows.flatMap(({ heroPct, villainPct }) => [heroPct, villainPct]));
  return (
    <section>
      <header className="mb-2 flex flex-wrap items-center justify-between gap-x-4">
        {showTitle && <h3 className="type-small font-semibold">{title}</h3>}
        <p className="flex items-center gap-2 text-[12px] text-text-2 leading-[18px]">
          <Swatch className="bg-accent" /> Hero
          <span>vs</span>
          <Swatch className="bg-white/40" /> Villain
        </p>
      </header>
      <ul>
        {rows.map(row => (
          <li key={row.name}>
            <FloatingCard
              placement="top"
              isUntouchable
              hasArrow
              className="w-max min-w-[220px] max-w-[280px] p-4"
              content={<CategoryDetails row={row} />}
            >
              <button
                type="button"
                className="-outline-offset-2 grid h-8 w-full cursor-default grid-cols-[32px_1fr_92px_1fr_32px] items-center gap-2 rounded-md text-[12px] transition hover:bg-card-hover"
              >
                <span className="text-right">{roundTo(row.heroPct, 0)}%</span>
                <Share pct={(row.heroPct / scale) * 100} className="ml-auto bg-accent" />
                <span className="truncate text-center text-text-2">{row.name}</span>
                <Share pct={(row.villainPct / scale) * 100} className="bg-white/40" />
                <span className="text-left text-text-2">{roundTo(row.villainPct, 0)}%</span>
              </button>
            </FloatingCard>
          </li>
        ))}
      </ul>
    </section>
  );
}

/**
 * Gives the key to the bar colours, accent for the hero and pale white for the villain. It is
 * hidden from screen readers, for whom a coloured dot says nothing.
 */
const Swatch = ({ className }: { className: string }) => (
  <span aria-hidden className={`size-2 shrink-0 rounded-full ${className}`} />
);

/**
 * `pct` is the part of the surrounding column, not of the range. Nothing is capped here, so
 * callers must keep it within 100: the rows divide by the largest share, the details use Math.min.
 */
const Share = ({ pct, className }: { pct: number; className: string }) => (
  <span aria-hidden className={`block h-1.5 rounded-full ${className}`} style={{ width: `${pct}%` }} />
);

/**
 * Actions past the fourth are dropped without a sign, so the frequencies shown may add up to less
 * than 100%.
 */
const MOST_ACTIONS = 4;
/**
 * Combos past the sixth are counted instead. Repeats are taken out first, so nine different combos
 * show six and "+3", however often each occurs.
 */
const MOST_COMBOS = 6;

/**
 * Strategy and combos are the hero's alone. A category that only the villain holds therefore shows
 * both percentages and "No strategy data".
 */
function CategoryDetails({ row }: { row: CompositionRow }) {
  const { name, heroPct, villainPct, heroStrategy, heroCombos } = row;
  // Sorted as a copy, because the row belongs to the memoized list and must not be reordered. An
  // action without a frequency counts as 0 and goes last.
  const actions = heroStrategy.toSorted((a, b) => (b.frequency ?? 0) - (a.frequency ?? 0)).slice(0, MOST_ACTIONS);
  return (
    <div className="space-y-2 text-[12px] text-text-2 leading-[18px]">
      <p className="type-small font-semibold text-text">{name}</p>
      <p className="flex items-center gap-2">
        <Swatch className="bg-accent" /> {roundTo(heroPct, 1).toFixed(1)}%
        <Swatch className="ml-2 bg-white/40" /> {roundTo(villainPct, 1).toFixed(1)}%
      </p>
      {actions.length === 0 ? (
        <p>No strategy data</p>
      ) : (
        <div>
          <p className="type-caption mb-1">Hero Strategy</p>
          {actions.map(action => (
            <p key={strategyActionLabel(action)} className="grid grid-cols-[56px_1fr_auto] items-center gap-2">
              <span className="h-1.5 rounded-full bg-white/8">
                <Share pct={Math.min(100, action.frequency ?? 0)} className={strategyActionColor(action)} />
              </span>
              <span className="truncate">{strategyActionLabel(action)}</span>
              <span className="text-text">{roundTo(action.frequency ?? 0, 0)}%</span>
            </p>
          ))}
        </div>
      )}
      {heroCombos.length > 0 && (
        <p className="flex flex-wrap gap-1">
          {[...new Set(heroCombos)].slice(0, MOST_COMBOS).map(combo => (
            <span key={combo} className="rounded bg-white/8 px-1.5 text-[11px]">
              {combo}
            </span>
          ))}
          {new Set(heroCombos).size > MOST_COMBOS && <span>+{new Set(heroCombos).size - MOST_COMBOS}</span>}
        </p>
      )}
    </div>
  );
}
