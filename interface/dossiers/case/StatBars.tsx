/*
 * Draws a player's statistics as horizontal bars in two columns, preflop and postflop. Two
 * constant tables say which column of the stats row each bar reads, its full scale and the usual
 * figure. Averages from the caller replace the usual figures where they exist, and the result goes
 * down to the single bar. There the same scale sets the width of the figure and of the average
 * behind it, and their difference sets the colour.
 */
import type { PlayerStatsRow } from '../../../classification/playerStatsRow';
import { playsUsualTables, type StatColumn } from '../../../insights/opponents/population';

/**
 * Decides which side of the average is red: above it for 'fold', below it for 'aggression'.
 * 'neutral' has neither red nor green.
 */
type Polarity = 'fold' | 'aggression' | 'neutral';
type StatBar = {
  label: string;
  column: StatColumn;
  max: number;
  /**
   * Stands in when the caller has no average for this column.
   */
  average: number;
  polarity: Polarity;
};

const PREFLOP: StatBar[] = [
  { label: 'Fold to 3-Bet', column: 'fold_to_3bet_pct', max: 100, average: 58, polarity: 'fold' },
  { label: 'Steal Attempt', column: 'steal_pct', max: 100, average: 34, polarity: 'aggression' },
  { label: 'Fold to Steal', column: 'fold_to_steal_pct', max: 100, average: 66, polarity: 'fold' },
  { label: 'Aggression', column: 'aggression_factor', max: 5, average: 2, polarity: 'aggression' },
];
const POSTFLOP: StatBar[] = [
  { label: 'C-Bet', column: 'cbet_flop_pct', max: 100, average: 62, polarity: 'aggression' },
  { label: 'Fold to C-Bet', column: 'fold_to_cbet_pct', max: 100, average: 52, polarity: 'fold' },
  { label: 'WTSD', column: 'wtsd_pct', max: 50, average: 27, polarity: 'neutral' },
  { label: 'Won at SD', column: 'wsd_pct', max: 100, average: 52, polarity: 'aggression' },
  { label: 'WWSF', column: 'wwsf_pct', max: 100, average: 45, polarity: 'aggression' },
];

type StatBarsProps = {
  player: PlayerStatsRow;
  /** Of the hero's opponents, for his own file. */
  averages?: Partial<Record<StatColumn, { avg: number }>>;
};

/** How he plays before and after the flop, each figure against what is usual. */
export const StatBars = (props: StatBarsProps) => (
  <div className="mt-5 grid gap-x-10 gap-y-4 sm:grid-cols-2">
    <Column caption="Preflop" bars={PREFLOP} {...props} />
    <Column caption="Postflop" bars={POSTFLOP} {...props} />
  </div>
);

/**
 * The average and polarity set after the spread of the bar must stay after it, or the table's own
 * values would win.
 */
const Column = ({ caption, bars, player, averages = {} }: StatBarsProps & { caption: string; bars: StatBar[] }) => (
  <div>
    <p className="mb-1.5 font-mono text-[11px] text-ink-2 uppercase tracking-[0.08em]">{caption}</p>
    {bars.map(bar => (
      <DossierStatBar
        key={bar.label}
        {...bar}
        average={averages[bar.column]?.avg ?? bar.average}
        // With two or three players other figures are usual.
        polarity={playsUsualTables(player) ? bar.polarity : 'neutral'}
        value={player[bar.column]}
      />
    ))}
  </div>
);

/** A missing figure has no row. */
function DossierStatBar({ label, column, max, average, polarity, value }: StatBar & { value: number | null }) {
  if (value === null) return null;
  // A figure beyond the scale fills the bar and no more: an aggression of 6 on a scale of 5 would
  // be 120 % and is cut to 100 %.
  const widthOf = (figure: number) => `${Math.min(100, (figure / max) * 100)}%`;
  return (
    <div className="grid grid-cols-[96px_1fr_40px] items-center gap-3 py-1 text-[12px]">
      <span className="truncate">{label}</span>
      <span className="relative h-1.5 rounded-full bg-ink/8">
        <span className="absolute inset-y-0 left-0 rounded-full bg-ink/15" style={{ width: widthOf(average) }} />
        <span
          className="absolute inset-y-0 left-0 rounded-full"
          style={{ width: widthOf(value), background: barColor(value - average, average, polarity) }}
        />
      </span>
      <span className="text-right font-bold tabular-nums">
        {column === 'aggression_factor' ? `${value.toFixed(1)}x` : `${value.toFixed(0)}%`}
      </span>
    </div>
  );
}

const RED = 'var(--color-stamp)';
const GREEN = 'var(--color-green-ink)';
const inkAt = (pct: number) => `color-mix(in srgb, var(--color-ink) ${pct}%, transparent)`;

/** Only what lies a quarter of the average away from it has a colour. */
function barColor(difference: number, average: number, polarity: Polarity): string {
  if (polarity === 'neutral') return inkAt(50);
  if (Math.abs(difference) <= average / 4) return inkAt(60);
  // The comparison with 0 binds first, then both truths are compared. Fold to 3-Bet at 73 against
  // 58 differs by 15, more than 14.5, and is red. A Steal Attempt at 45 against 34 differs by 11,
  // more than 8.5, and is green.
  return difference > 0 === (polarity === 'fold') ? RED : GREEN;
}
