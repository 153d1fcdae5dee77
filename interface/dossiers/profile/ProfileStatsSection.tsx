import type { PlayerStatsRow } from '../../../classification/playerStatsRow';
import type { Side } from '../../../insights/findings/difference';
import { type Population, type StatColumn, sideOfPlayer, type UsualStat } from '../../../insights/opponents/population';

type StatRow = {
  label: string;
  column: StatColumn;
  max: number;
};

const PREFLOP: StatRow[] = [
  { label: 'Fold to 3-Bet', column: 'fold_to_3bet_pct', max: 100 },
  { label: 'Steal Attempt', column: 'steal_pct', max: 100 },
  { label: 'Fold to Steal', column: 'fold_to_steal_pct', max: 100 },
  { label: 'Aggression', column: 'aggression_factor', max: 5 },
];
const POSTFLOP: StatRow[] = [
  { label: 'C-Bet', column: 'cbet_flop_pct', max: 100 },
  { label: 'Fold to C-Bet', column: 'fold_to_cbet_pct', max: 100 },
  { label: 'WTSD', column: 'wtsd_pct', max: 50 },
  { label: 'Won at SD', column: 'wsd_pct', max: 100 },
  { label: 'WWSF', column: 'wwsf_pct', max: 100 },
];

type ProfileStatsSectionProps = { player: PlayerStatsRow; population: Population };

export const ProfileStatsSection = ({ player, population }: ProfileStatsSectionProps) => (
  <div className="grid gap-x-12 gap-y-6 md:grid-cols-2">
    {[
      { title: 'Preflop', rows: PREFLOP },
      { title: 'Postflop', rows: POSTFLOP },
    ].map(({ title, rows }) => (
      <section key={title}>
        <h3 className="type-caption mb-2 text-text-2">{title}</h3>
        {rows.map(row => (
          <StatBarRow
            key={row.label}
            {...row}
            value={player[row.column]}
            usual={population.stats?.[row.column]}
            side={sideOfPlayer(player, row.column, population)}
          />
        ))}
      </section>
    ))}
  </div>
);

type StatBarRowProps = StatRow & { value: number | null; usual: UsualStat | undefined; side: Side | null };

function StatBarRow({ label, column, max, usual, value, side }: StatBarRowProps) {
  const widthOf = (figure: number) => `${Math.min(100, (figure / max) * 100)}%`;
  const isFactor = column === 'aggression_factor';
  return (
    <div className="grid grid-cols-[110px_1fr_48px] items-center gap-3 py-1.5 text-[13px]">
      <span className="text-text-2">{label}</span>
      <span className="relative h-1.5 overflow-hidden rounded-full bg-white/6">
        <span className="absolute inset-y-0 left-0 bg-white/10" style={{ width: widthOf(usual?.avg ?? 0) }} />
        <span
          className={`absolute inset-y-0 left-0 animate-[grow-right_0.7s_var(--ease-calm)] rounded-full ${side === 'low' ? 'bg-[#E8503B]' : 'bg-accent'}`}
          style={{ width: widthOf(value ?? 0) }}
        />
      </span>
      <span
        className={`text-right font-mono tabular-nums ${side === 'high' ? 'text-accent' : side === 'low' ? 'text-[#E8503B]' : 'text-text'}`}
      >
        {value === null ? '—' : value.toFixed(isFactor ? 1 : 0)}
        {value !== null && !isFactor && <span className="text-text-3">%</span>}
      </span>
    </div>
  );
}
