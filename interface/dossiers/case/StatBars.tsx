import type { PlayerStatsRow } from '../../../classification/playerStatsRow';
import type { Side } from '../../../insights/findings/difference';
import { type Population, type StatColumn, sideOfPlayer, type UsualStat } from '../../../insights/opponents/population';

type Polarity = 'fold' | 'aggression' | 'neutral';
type StatBar = {
  label: string;
  column: StatColumn;
  max: number;
  polarity: Polarity;
};

const PREFLOP: StatBar[] = [
  { label: 'Fold to 3-Bet', column: 'fold_to_3bet_pct', max: 100, polarity: 'fold' },
  { label: 'Steal Attempt', column: 'steal_pct', max: 100, polarity: 'aggression' },
  { label: 'Fold to Steal', column: 'fold_to_steal_pct', max: 100, polarity: 'fold' },
  { label: 'Aggression', column: 'aggression_factor', max: 5, polarity: 'aggression' },
];
const POSTFLOP: StatBar[] = [
  { label: 'C-Bet', column: 'cbet_flop_pct', max: 100, polarity: 'aggression' },
  { label: 'Fold to C-Bet', column: 'fold_to_cbet_pct', max: 100, polarity: 'fold' },
  { label: 'WTSD', column: 'wtsd_pct', max: 50, polarity: 'neutral' },
  { label: 'Won at SD', column: 'wsd_pct', max: 100, polarity: 'aggression' },
  { label: 'WWSF', column: 'wwsf_pct', max: 100, polarity: 'aggression' },
];

type StatBarsProps = { player: PlayerStatsRow; population: Population };

/** How he plays before and after the flop, each figure against what is usual. */
export const StatBars = (props: StatBarsProps) => (
  <div className="mt-5 grid gap-x-10 gap-y-4 sm:grid-cols-2">
    <Column caption="Preflop" bars={PREFLOP} {...props} />
    <Column caption="Postflop" bars={POSTFLOP} {...props} />
  </div>
);

const Column = ({ caption, bars, player, population }: StatBarsProps & { caption: string; bars: StatBar[] }) => (
  <div>
    <p className="mb-1.5 font-mono text-[11px] text-ink-2 uppercase tracking-[0.08em]">{caption}</p>
    {bars.map(bar => (
      <DossierStatBar
        key={bar.label}
        {...bar}
        usual={population.stats?.[bar.column]}
        value={player[bar.column]}
        side={sideOfPlayer(player, bar.column, population)}
      />
    ))}
  </div>
);

/** A missing figure has no row. */
function DossierStatBar({
  label,
  column,
  max,
  usual,
  polarity,
  value,
  side,
}: StatBar & { usual: UsualStat | undefined; value: number | null; side: Side | null }) {
  if (value === null) return null;
  const widthOf = (figure: number) => `${Math.min(100, (figure / max) * 100)}%`;
  return (
    <div className="grid grid-cols-[96px_1fr_40px] items-center gap-3 py-1 text-[12px]">
      <span className="truncate">{label}</span>
      <span className="relative h-1.5 rounded-full bg-ink/8">
        <span
          className="absolute inset-y-0 left-0 rounded-full bg-ink/15"
          style={{ width: widthOf(usual?.avg ?? 0) }}
        />
        <span
          className="absolute inset-y-0 left-0 rounded-full"
          style={{ width: widthOf(value), background: barColor(side, polarity) }}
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

/** Only what differs from the others has a colour. */
function barColor(side: Side | null, polarity: Polarity): string {
  if (polarity === 'neutral') return inkAt(50);
  if (side === null || side === 'normal') return inkAt(60);
  return (side === 'high') === (polarity === 'fold') ? RED : GREEN;
}
