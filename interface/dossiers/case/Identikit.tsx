/*
 * Compares an opponent's main figures with the population average, one row per figure. Each bar
 * starts at the middle of its track, which stands for the average, and grows right for a higher
 * value or left for a lower one. The numbers come from the population and are turned into text,
 * width and side by the view helper.
 */
import type { PlayerStatsRow } from '../../../classification/playerStatsRow';
import { playsUsualTables } from '../../../insights/opponents/population';
import type { DossierPopulation, DossierStat } from './dossierPopulation';
import { identikitView } from './identikit.view';
import { DossierPanel } from './paper';

/**
 * The stat indexes both the player's row and the population's figures. The two words tell what a
 * value clearly above or below average says of him.
 */
const ROWS: { stat: DossierStat; label: string; above: string; below: string }[] = [
  { stat: 'vpip_pct', label: 'VPIP', above: 'LOOSE', below: 'TIGHT' },
  { stat: 'pfr_pct', label: 'PFR', above: 'AGGRO', below: 'PASSIVE' },
  { stat: 'three_bet_pct', label: '3-bet', above: 'AGGRO', below: 'PASSIVE' },
  { stat: 'fold_to_3bet_pct', label: 'Fold 3-bet', above: 'OVERFOLDS', below: 'STICKY' },
  { stat: 'cbet_flop_pct', label: 'C-bet', above: 'BARREL', below: 'SELECTIVE' },
  { stat: 'wtsd_pct', label: 'WTSD', above: 'STATION', below: 'FOLDER' },
  { stat: 'aggression_factor', label: 'Aggression', above: 'AGGRO', below: 'PASSIVE' },
];
/**
 * Keyed by the side that the view helper returns.
 */
const TONES = { high: 'text-stamp', low: 'text-green-ink', normal: 'text-ink/55' };

/** Where he stands among the others. With two or three players nearly everybody is loose and aggressive: nobody is called so. */
export function Identikit({ player, population }: { player: PlayerStatsRow; population: DossierPopulation }) {
  const { stats, measured } = population;
  const whom = measured ? `${measured.sampleSize.toLocaleString()} tracked players` : 'population';
  // When false, bars and numbers stay but the bars turn neutral and the words at the end are left
  // out.
  const isJudged = playsUsualTables(player);
  return (
    <DossierPanel kicker={`Identikit · vs ${whom}`}>
      {ROWS.map(({ stat, label, above, below }) => {
        const { avg, range } = stats[stat];
        // Null means there is no figure, and the row is dropped. A value of 0 is real and keeps
        // its row.
        const value = player[stat];
        if (value === null) return null;
        const { shown, deviation, fillPct, side } = identikitView(value, {
          avg,
          range,
          isFactor: stat === 'aggression_factor',
        });
        // Direction depends on the bare comparison and not on the side. With an average of 24, a
        // value of 25 leans right even if its word is NORMAL. A value equal to the average takes
        // the left branch.
        const [place, tone] =
          value > avg ? ['left-1/2 rounded-r-full', 'bg-stamp'] : ['right-1/2 rounded-l-full', 'bg-green-ink'];
        // The width is a share of the whole track, so 50% already reaches from the middle to the
        // edge.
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
                className={`absolute inset-y-0 ${place} ${isJudged ? tone : 'bg-ink/40'}`}
                style={{ width: `${fillPct}%` }}
              />
            </span>
            <span className="text-right text-[11px] text-ink-2">{deviation}</span>
            <span className={`text-right font-mono text-[11px] tracking-[0.04em] ${TONES[side]}`}>
              {isJudged && { high: above, low: below, normal: 'NORMAL' }[side]}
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
