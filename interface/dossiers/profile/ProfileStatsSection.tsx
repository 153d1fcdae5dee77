/*
 * Draws two columns of stat bars, preflop and postflop, from fixed tables that tie each label to a
 * column of the player's stats. Each row carries its own scale, normal range and average, so the
 * row component needs only the value and whether it may be judged. Adding a stat means adding a
 * row to a table.
 */
import type { PlayerStatsRow } from '../../../classification/playerStatsRow';
import { playsUsualTables, type StatColumn } from '../../../insights/opponents/population';

/**
 * The max is the figure that fills the bar, not a limit on the value. The normal pair is low then
 * high, in the column's own unit.
 */
type StatRow = {
  label: string;
  column: StatColumn;
  max: number;
  normal: [number, number];
  average: number;
};

const PREFLOP: StatRow[] = [
  { label: 'Fold to 3-Bet', column: 'fold_to_3bet_pct', max: 100, normal: [40, 70], average: 58 },
  { label: 'Steal Attempt', column: 'steal_pct', max: 100, normal: [20, 40], average: 34 },
  { label: 'Fold to Steal', column: 'fold_to_steal_pct', max: 100, normal: [70, 88], average: 66 },
  { label: 'Aggression', column: 'aggression_factor', max: 5, normal: [1.5, 3], average: 2 },
];
const POSTFLOP: StatRow[] = [
  { label: 'C-Bet', column: 'cbet_flop_pct', max: 100, normal: [45, 75], average: 62 },
  { label: 'Fold to C-Bet', column: 'fold_to_cbet_pct', max: 100, normal: [35, 55], average: 52 },
  { label: 'WTSD', column: 'wtsd_pct', max: 50, normal: [22, 30], average: 27 },
  { label: 'Won at SD', column: 'wsd_pct', max: 100, normal: [48, 56], average: 52 },
  { label: 'WWSF', column: 'wwsf_pct', max: 100, normal: [42, 50], average: 45 },
];

export const ProfileStatsSection = ({ player }: { player: PlayerStatsRow }) => (
  <div className="grid gap-x-12 gap-y-6 md:grid-cols-2">
    {[
      { title: 'Preflop', rows: PREFLOP },
      { title: 'Postflop', rows: POSTFLOP },
    ].map(({ title, rows }) => (
      <section key={title}>
        <h3 className="type-caption mb-2 text-text-2">{title}</h3>
        {rows.map(row => (
          // With two or three players other figures are normal.
          <StatBarRow key={row.label} {...row} value={player[row.column]} isJudged={playsUsualTables(player)} />
        ))}
      </section>
    ))}
  </div>
);

type StatBarRowProps = StatRow & { value: number | null; isJudged: boolean };

/**
 * A low value colours both bar and number, a high one only the number. The fainter bar behind
 * marks the average.
 */
function StatBarRow({ label, column, max, normal: [low, high], average, value, isJudged }: StatBarRowProps) {
  // Both bounds belong to the normal range: with 40 to 70, a value of 40 isn't low and 39.9 is. A
  // missing value is neither low nor high.
  const isLow = isJudged && value !== null && value < low;
  const isHigh = isJudged && value !== null && value > high;
  // On a scale of 5, a factor of 3 fills 60%, and 7 stops at 100% instead of running over.
  const widthOf = (figure: number) => `${Math.min(100, (figure / max) * 100)}%`;
  // The factor is a ratio, so it keeps one decimal and takes no percent sign.
  const isFactor = column === 'aggression_factor';
  return (
    <div className="grid grid-cols-[110px_1fr_48px] items-center gap-3 py-1.5 text-[13px]">
      <span className="text-text-2">{label}</span>
      <span className="relative h-1.5 overflow-hidden rounded-full bg-white/6">
        <span className="absolute inset-y-0 left-0 bg-white/10" style={{ width: widthOf(average) }} />
        <span
          className={`absolute inset-y-0 left-0 animate-[grow-right_0.7s_var(--ease-calm)] rounded-full ${isLow ? 'bg-[#E8503B]' : 'bg-accent'}`}
          style={{ width: widthOf(value ?? 0) }}
        />
      </span>
      <span
        className={`text-right font-mono tabular-nums ${isHigh ? 'text-accent' : isLow ? 'text-[#E8503B]' : 'text-text'}`}
      >
        {value === null ? '—' : value.toFixed(isFactor ? 1 : 0)}
        {value !== null && !isFactor && <span className="text-text-3">%</span>}
      </span>
    </div>
  );
}
