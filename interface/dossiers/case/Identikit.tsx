import type { PlayerStatsRow } from '../../../classification/playerStatsRow';
import { type Population, type StatColumn, sideOfPlayer } from '../../../insights/opponents/population';
import { identikitView } from './identikit.view';
import { DossierPanel } from './paper';

const ROWS: { stat: StatColumn; label: string; above: string; below: string }[] = [
  { stat: 'vpip_pct', label: 'VPIP', above: 'LOOSE', below: 'TIGHT' },
  { stat: 'pfr_pct', label: 'PFR', above: 'AGGRO', below: 'PASSIVE' },
  { stat: 'three_bet_pct', label: '3-bet', above: 'AGGRO', below: 'PASSIVE' },
  { stat: 'fold_to_3bet_pct', label: 'Fold 3-bet', above: 'OVERFOLDS', below: 'STICKY' },
  { stat: 'cbet_flop_pct', label: 'C-bet', above: 'BARREL', below: 'SELECTIVE' },
  { stat: 'wtsd_pct', label: 'WTSD', above: 'STATION', below: 'FOLDER' },
  { stat: 'aggression_factor', label: 'Aggression', above: 'AGGRO', below: 'PASSIVE' },
];
const TONES = { high: 'text-stamp', low: 'text-green-ink', normal: 'text-ink/55' };
/** What is not known yet has no colour. */
const BAR_TONES = { high: 'bg-stamp', low: 'bg-green-ink', normal: 'bg-ink/40', unknown: 'bg-ink/40' };

/** Where he stands among the others. Without them there is nothing to show. */
export function Identikit({ player, population }: { player: PlayerStatsRow; population: Population }) {
  const { stats, sampleSize } = population;
  if (!stats) return null;
  const whom = sampleSize === null ? 'population' : `${sampleSize.toLocaleString()} tracked players`;
  return (
    <DossierPanel kicker={`Identikit · vs ${whom}`}>
      {ROWS.map(({ stat, label, above, below }) => {
        const { avg, range } = stats[stat];
        const value = player[stat];
        if (value === null) return null;
        const { shown, deviation, fillPct } = identikitView(value, {
          avg,
          range,
          isFactor: stat === 'aggression_factor',
        });
        const side = sideOfPlayer(player, stat, population);
        return (
          <div
            key={stat}
            className="grid grid-cols-[76px_36px_1fr_46px_72px] items-center gap-2 py-1 text-[12px] tabular-nums"
          >
            <span>{label}</span>
            <span className="text-right font-bold">{shown}</span>
            <span className="relative h-2 rounded-full bg-ink/8">
              <span className="-inset-y-0.5 absolute left-1/2 w-px bg-ink/40" />
              <span
                className={`absolute inset-y-0 ${value > avg ? 'left-1/2 rounded-r-full' : 'right-1/2 rounded-l-full'} ${BAR_TONES[side ?? 'unknown']}`}
                style={{ width: `${fillPct}%` }}
              />
            </span>
            <span className="text-right text-[11px] text-ink-2">{deviation}</span>
            <span className={`text-right font-mono text-[11px] tracking-[0.04em] ${side && TONES[side]}`}>
              {side && { high: above, low: below, normal: 'NORMAL' }[side]}
            </span>
          </div>
        );
      })}
      <p className="mt-2 flex justify-between border-ink/15 border-t border-dashed pt-2 font-mono text-[11px] text-ink-2">
        <span>◀ Tighter / Passive</span>
        <span>Pop Avg</span>
        <span>Looser / Aggro ▶</span>
      </p>
    </DossierPanel>
  );
}
